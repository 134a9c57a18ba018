import type { MessageName } from '../../src/defs/bodies';
import { _MAKELONG } from '../../src/net/words';
import { type RequestHandler, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { WorldHandlers, WorldRequest } from '../world/request';
import {
  type BagOwner,
  itemReturnedMessage,
  itemUpdatedMessage,
  makeItem,
  playerBag,
  requireBagSpace,
  requireItem,
} from './bag';
import { countOf, isCharmBox, maxCountOf, setCount } from './counts';
import { removeById } from './inventory';
import { itemRecord } from './item';

/** Merges one stack into another. Pieces that don't fit stay in a stack of their own. */
export const mergeHandler = (
  holder: BagOwner,
  successMessage: MessageName,
  failureMessage: MessageName,
): RequestHandler<WorldRequest> => ({
  handle: ({ character, message: { record: sourceId, param, tag } }) => {
    const targetId = _MAKELONG(param, tag);
    const source = requireItem(character, sourceId, holder);
    const target = requireItem(character, targetId, holder);
    const maxCount = maxCountOf(target);
    const count = countOf(target);
    if (source === target || source.name !== target.name || count >= maxCount) refuse();
    const movedCount = Math.min(countOf(source), maxCount - count);
    const remaining = countOf(source) - movedCount;
    setCount(target, count + movedCount);
    if (remaining) setCount(source, remaining);
    else removeById(holder.itemsOf(character), sourceId);
    character.send(serverPacket(successMessage, { record: sourceId }), itemUpdatedMessage(target, holder));
    if (remaining) character.send(itemReturnedMessage(source, holder));
  },
  refusal: ({ message: { record: sourceId } }) => serverPacket(failureMessage, { record: sourceId }),
});

const CHARM_NAME = '护身符';

/** Takes some pieces off a stack, or a charm out of its box. The client has removed the whole stack already. */
export const splitHandler = (
  holder: BagOwner,
  successMessage: 'PACKAGEITEM_OK' | 'HEROPACKAGEITEM_OK',
  failureMessage: MessageName,
): RequestHandler<WorldRequest> => ({
  handle: ({ realm, character, message: { record: itemId, param: count } }) => {
    const item = requireItem(character, itemId, holder);
    const isFromBox = isCharmBox(item);
    const remaining = countOf(item) - count;
    const isValidCount = isFromBox ? count === 1 && remaining >= 0 : count >= 1 && remaining >= 1;
    if (!isValidCount) refuse();
    if (remaining) requireBagSpace(character, { holder });
    else removeById(holder.itemsOf(character), itemId);
    const takenItem = makeItem(realm, isFromBox ? CHARM_NAME : item.name, count);
    setCount(item, remaining);
    holder.itemsOf(character).push(takenItem);
    if (remaining) character.send(itemReturnedMessage(item, holder));
    character.send(serverPacket(successMessage, { record: itemId, body: itemRecord(takenItem) }));
  },
  refusal: ({ message: { record: itemId } }) => serverPacket(failureMessage, { record: itemId }),
});

export const stackingAnswers: WorldHandlers = {
  OVERLAPITEM: mergeHandler(playerBag, 'OVERLAPITEM_OK', 'OVERLAPITEM_FAIL'),
  OVERLAPDRUG: mergeHandler(playerBag, 'OVERLAPDRUG_OK', 'OVERLAPDRUG_FAIL'),
  PACKAGEITEM: splitHandler(playerBag, 'PACKAGEITEM_OK', 'PACKAGEITEM_FAIL'),
};
