import { SM } from '../../src/defs/ids';
import { TClientItem } from '../../src/defs/records/item';
import { packet } from '../../src/net/message';
import { _MAKELONG } from '../../src/net/words';
import { refuse } from '../answers';
import type { Ask, Requests } from '../world/ask';
import { takeOut } from './belongings';
import { countOf, mostOf, setCount } from './counts';
import { makeItem, needRoom, ownItem, returned, updated } from './handing';
import { itemRecord } from './item';

/** Puts one stack onto another; what finds no place on it stays a stack of its own. */
const merge =
  (done: number) =>
  ({ character, message: { record, param, tag } }: Ask) => {
    const [source, target] = [ownItem(character, record), ownItem(character, _MAKELONG(param, tag))];
    const [most, count] = [mostOf(target), countOf(target)];
    if (source === target || source.name !== target.name || count >= most) refuse();
    const moved = Math.min(countOf(source), most - count);
    const left = countOf(source) - moved;
    setCount(target, count + moved);
    if (left) setCount(source, left);
    else takeOut(character.items.bag, record);
    character.send(packet(done, { record }), updated(target));
    if (left) character.send(returned(source));
  };

export const stackingAnswers: Requests = {
  OVERLAPITEM: { grant: merge(SM.OVERLAPITEM_OK), refusal: () => packet(SM.OVERLAPITEM_FAIL) },
  OVERLAPDRUG: { grant: merge(SM.OVERLAPDRUG_OK), refusal: () => packet(SM.OVERLAPDRUG_FAIL) },

  /** Takes some pieces off a stack, or a charm out of its box. */
  PACKAGEITEM: {
    grant: ({ realm, character, message: { record, param: count } }) => {
      const item = ownItem(character, record);
      if (count < 1 || count >= countOf(item)) refuse();
      needRoom(character);
      const taken = makeItem(realm, item.name, count);
      setCount(item, countOf(item) - count);
      character.items.bag.push(taken);
      character.send(returned(item), packet(SM.PACKAGEITEM_OK, { bytes: TClientItem.write(itemRecord(taken)) }));
    },
    refusal: ({ message: { record } }) => packet(SM.PACKAGEITEM_FAIL, { record }),
  },
};
