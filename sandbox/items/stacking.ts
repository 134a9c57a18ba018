import type { MessageName } from '../../src/defs/bodies';
import { _MAKELONG } from '../../src/net/words';
import { type Row, refuse } from '../answers';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { takeOut } from './belongings';
import { countOf, isBox, mostOf, setCount } from './counts';
import { type Holder, makeItem, needRoom, ownItem, playerHolder, returned, updated } from './handing';
import { itemRecord } from './item';

/** Merges one stack into another. Pieces that don't fit stay in a stack of their own. */
export const merging = (holder: Holder, done: MessageName, failed: MessageName): Row<Ask> => ({
  grant: ({ character, message: { record, param, tag } }) => {
    const source = ownItem(character, record, holder);
    const target = ownItem(character, _MAKELONG(param, tag), holder);
    const most = mostOf(target);
    const count = countOf(target);
    if (source === target || source.name !== target.name || count >= most) refuse();
    const moved = Math.min(countOf(source), most - count);
    const left = countOf(source) - moved;
    setCount(target, count + moved);
    if (left) setCount(source, left);
    else takeOut(holder.bagOf(character), record);
    character.send(tell(done, { record }), updated(target, holder));
    if (left) character.send(returned(source, holder));
  },
  refusal: ({ message: { record } }) => tell(failed, { record }),
});

const CHARM = '护身符';

/** Takes some pieces off a stack, or a charm out of its box. The client has removed the whole stack already. */
export const splitting = (
  holder: Holder,
  done: 'PACKAGEITEM_OK' | 'HEROPACKAGEITEM_OK',
  failed: MessageName,
): Row<Ask> => ({
  grant: ({ realm, character, message: { record, param: count } }) => {
    const item = ownItem(character, record, holder);
    const fromBox = isBox(item);
    const left = countOf(item) - count;
    const isPossible = fromBox ? count === 1 && left >= 0 : count >= 1 && left >= 1;
    if (!isPossible) refuse();
    if (left) needRoom(character, { holder });
    else takeOut(holder.bagOf(character), record);
    const taken = makeItem(realm, fromBox ? CHARM : item.name, count);
    setCount(item, left);
    holder.bagOf(character).push(taken);
    if (left) character.send(returned(item, holder));
    character.send(tell(done, { record, body: itemRecord(taken) }));
  },
  refusal: ({ message: { record } }) => tell(failed, { record }),
});

export const stackingAnswers: Requests = {
  OVERLAPITEM: merging(playerHolder, 'OVERLAPITEM_OK', 'OVERLAPITEM_FAIL'),
  OVERLAPDRUG: merging(playerHolder, 'OVERLAPDRUG_OK', 'OVERLAPDRUG_FAIL'),
  PACKAGEITEM: splitting(playerHolder, 'PACKAGEITEM_OK', 'PACKAGEITEM_FAIL'),
};
