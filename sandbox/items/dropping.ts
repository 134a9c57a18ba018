import type { MessageName } from '../../src/defs/bodies';
import { noReply, type RequestHandler, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { type BagOwner, goldMessage, itemReturnedMessage, makeItem, payGold, playerBag, requireItem } from './bag';
import { giveAndStack, requireSpaceFor } from './bag-stacks';
import { countOf, isStack, setCount } from './counts';
import { dropOnGround } from './ground';
import { GroundItem } from './ground-item';
import { removeById } from './inventory';

/** Lays an item, or some pieces of a stack, on the ground. */
export const dropHandler = (
  holder: BagOwner,
  successMessage: MessageName,
  failureMessage: MessageName,
): RequestHandler<WorldRequest> => ({
  handle: ({ realm, character, message: { record: itemId, param: count } }) => {
    const item = requireItem(character, itemId, holder);
    const isPartOfStack = isStack(item) && count < countOf(item);
    if (count < 1 || (isStack(item) && count > countOf(item))) refuse();
    character.send(serverPacket(successMessage, { record: itemId }));
    // On that message, the client removes the whole stack.
    if (isPartOfStack) {
      setCount(item, countOf(item) - count);
      character.send(itemReturnedMessage(item, holder));
    } else removeById(holder.itemsOf(character), itemId);
    dropOnGround(realm, character.map, character, isPartOfStack ? makeItem(realm, item.name, count) : item);
  },
  refusal: ({ message: { record: itemId } }) => serverPacket(failureMessage, { record: itemId }),
});

/** Picking items up, and dropping them. */
export const droppingAnswers: WorldHandlers = {
  PICKUP: {
    handle: ({ realm, character, message: { param: x, tag: y } }) => {
      const isOnCell = character.x === x && character.y === y && !character.dead;
      const groundItem = [...realm.groundObjects.values()].find(
        (thing): thing is GroundItem =>
          thing instanceof GroundItem && thing.map === character.map && thing.x === x && thing.y === y,
      );
      if (!groundItem || !isOnCell) refuse();
      const { itemOrGold } = groundItem;
      if (typeof itemOrGold === 'number') {
        character.items.gold += itemOrGold;
        character.send(goldMessage(character));
      } else {
        requireSpaceFor(character, itemOrGold);
        giveAndStack(character, itemOrGold);
      }
      realm.removeGroundObject(groundItem, groundItem.hideMessage(character.id));
    },
    refusal: noReply,
  },

  DROPITEM: dropHandler(playerBag, 'DROPITEM_SUCCESS', 'DROPITEM_FAIL'),

  DROPGOLD: {
    handle: ({ realm, character, message: { record: amount } }) => {
      if (amount <= 0 || character.dead) refuse();
      payGold(character, amount);
      dropOnGround(realm, character.map, character, amount);
    },
    refusal: noReply,
  },

  /** Asks whether an item that the client shows is still there. */
  CHECK_MAP_ITEM: {
    handle: ({ realm, character, message: { record: itemId } }) => {
      if (!realm.groundObjects.has(itemId)) character.send(serverPacket('IS_FALSE_ARTICLE', { record: itemId }));
    },
    refusal: noReply,
  },
};
