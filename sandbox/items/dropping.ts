import type { MessageName } from '../../src/defs/bodies';
import { type Row, refuse, silence } from '../answers';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { takeOut } from './belongings';
import { collect, needRoomFor } from './collecting';
import { countOf, isStack, setCount } from './counts';
import { drop } from './ground';
import { GroundItem } from './ground-item';
import { goldChanged, type Holder, makeItem, ownItem, pay, playerHolder, returned } from './handing';

/** Lays an item, or some pieces of a stack, on the ground. */
export const dropping = (holder: Holder, done: MessageName, failed: MessageName): Row<Ask> => ({
  grant: ({ realm, character, message: { record, param: count } }) => {
    const item = ownItem(character, record, holder);
    const isPart = isStack(item) && count < countOf(item);
    if (count < 1 || (isStack(item) && count > countOf(item))) refuse();
    character.send(tell(done, { record }));
    if (isPart) {
      setCount(item, countOf(item) - count);
      character.send(returned(item, holder));
    } else takeOut(holder.bagOf(character), record);
    drop(realm, character.map, character, isPart ? makeItem(realm, item.name, count) : item);
  },
  refusal: ({ message: { record } }) => tell(failed, { record }),
});

/** Picking items up, and dropping them. */
export const droppingAnswers: Requests = {
  PICKUP: {
    grant: ({ realm, character, message: { param: x, tag: y } }) => {
      const isHere = character.x === x && character.y === y && !character.dead;
      const found = [...realm.things.values()].find(
        (one): one is GroundItem =>
          one instanceof GroundItem && one.map === character.map && one.x === x && one.y === y,
      );
      if (!found || !isHere) refuse();
      const { what } = found;
      if (typeof what === 'number') {
        character.items.gold += what;
        character.send(goldChanged(character));
      } else {
        needRoomFor(character, what);
        collect(character, what);
      }
      realm.clear(found, found.hidden(character.id));
    },
    refusal: silence,
  },

  DROPITEM: dropping(playerHolder, 'DROPITEM_SUCCESS', 'DROPITEM_FAIL'),

  DROPGOLD: {
    grant: ({ realm, character, message: { record: amount } }) => {
      if (amount <= 0 || character.dead) refuse();
      pay(character, amount);
      drop(realm, character.map, character, amount);
    },
    refusal: silence,
  },

  CHECK_MAP_ITEM: {
    grant: ({ realm, character, message: { record } }) => {
      if (!realm.things.has(record)) character.send(tell('IS_FALSE_ARTICLE', { record }));
    },
    refusal: silence,
  },
};
