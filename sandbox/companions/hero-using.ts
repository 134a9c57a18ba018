import { BOOK, BUNDLE, POTION, PROVISIONS } from '../../src/defs/item-kinds';
import { refuse } from '../answers';
import { takeOut } from '../items/belongings';
import { countOf, isStack, setCount } from '../items/counts';
import { makeItem, ownItem, returned, updated } from '../items/handing';
import { type Item, kindOf } from '../items/item';
import { EXPERIENCE, packContents } from '../items/using';
import { study, whyUnread } from '../play/learning';
import { skillRecord } from '../play/skills';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Hero } from './hero';
import { heroHolder, heroOf } from './hero-holder';

type Use = (hero: Hero, item: Item, ask: Ask) => void;

const drink: Use = (hero, item) => {
  const { AC = 0, MAC = 0 } = kindOf(item);
  hero.recover(AC, MAC);
};

const read: Use = ({ state }, { name }, { character }) =>
  character.send(tell('HEROADDMAGIC', { body: skillRecord(study(state, name)) }));

/** What heroes can use, by `StdMode`. Scrolls are for players. */
const uses = new Map<number, Use>([
  [POTION, drink],
  [PROVISIONS, (hero) => hero.recover(0, 50)],
  [BOOK, read],
  [
    BUNDLE,
    (hero, { name }) => {
      // `HEROEAT` unpacks a pack. Only the scrolls of this kind give experience.
      if (!packContents.has(name)) hero.gain(EXPERIENCE);
    },
  ],
]);

export const heroUsing: Requests = {
  HEROEAT: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const item = ownItem(character, message.record, heroHolder);
      const hero = heroOf(character);
      const { bag } = hero.state;
      const use = uses.get(kindOf(item).StdMode) ?? refuse();
      use(hero, item, ask);
      const eaten = tell('HEROEAT_OK', { record: item.id });
      if (isStack(item) && countOf(item) > 1) {
        setCount(item, countOf(item) - 1);
        // The rest is sent before `eaten`: on that message the client looks whether anything is left.
        return character.send(returned(item, heroHolder), eaten, updated(item, heroHolder));
      }
      takeOut(bag, item.id);
      const content = packContents.get(item.name);
      if (content) {
        const [name, count] = content;
        const unpacked = makeItem(realm, name, count);
        bag.push(unpacked);
        character.send(returned(unpacked, heroHolder));
      }
      character.send(eaten);
    },
    refusal: ({ message: { record } }) => tell('HEROEAT_FAIL', { record }),
    excuse: ({ character: { parts }, message: { record } }) => {
      const { companions: state } = parts;
      const item = state.bag.find(({ id }) => id === record);
      const why = item && kindOf(item).StdMode === BOOK && whyUnread(state, item.name);
      return [notice('你的英雄用不了它。'), ...(why ? [notice(why)] : [])];
    },
  },
};
