import { refuse, silence } from '../answers';
import { takeOut } from '../items/belongings';
import { countOf, isStack, setCount } from '../items/counts';
import { dropping } from '../items/dropping';
import { placeFor } from '../items/fitting';
import { givenBack, type Holder, needRoom, ownItem, returned } from '../items/handing';
import { kindOf } from '../items/item';
import { merging, splitting } from '../items/stacking';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import { HERO_BAG } from './belongings';
import { Hero, presentation } from './hero';

/** The hero of a player, when he is there and well. */
const present = ({ hero, dead }: Character) => (hero && !hero.dead && !dead ? hero : refuse());

const hero: Holder = {
  bagOf: (character) => {
    present(character);
    return character.parts.companions.bag;
  },
  size: () => HERO_BAG,
  ...{ ADDITEM: 'HEROADDITEM', UPDATEITEM: 'HEROUPDATEITEM' },
};

const DRUG = 0;

export const heroAnswers: Requests = {
  /** Calls him out, or sends him away. */
  HEROLOGON: {
    grant: ({ realm, character }) => {
      if (character.dead) refuse();
      if (character.hero) {
        realm.remove(character.hero);
        character.hero = undefined;
        return character.send(tell('HEROLOGOUT_OK'));
      }
      const called = new Hero(realm, character);
      character.hero = called;
      realm.add(called);
      character.send(...presentation(called, character));
    },
    refusal: silence,
  },

  MASTERBAGTOHEROBAG: {
    grant: ({ character, message: { record } }) => {
      const item = ownItem(character, record);
      needRoom(character, 1, undefined, hero);
      takeOut(character.items.bag, record);
      character.parts.companions.bag.push(item);
      character.send(tell('MASTERBAGTOHEROBAG_OK'), returned(item, hero));
    },
    /** The client has moved it already. */
    refusal: ({ character, message: { record } }) => [tell('MASTERBAGTOHEROBAG_FAIL'), ...givenBack(character, record)],
  },

  HEROBAGTOMASTERBAG: {
    grant: ({ character, message: { record } }) => {
      const item = ownItem(character, record, hero);
      needRoom(character);
      takeOut(character.parts.companions.bag, record);
      character.items.bag.push(item);
      character.send(tell('HEROBAGTOMASTERBAG_OK'), returned(item));
    },
    refusal: () => tell('HEROBAGTOMASTERBAG_FAIL'),
  },

  HEROTAKEONITEM: {
    grant: ({ character, message: { record, param } }) => {
      const { worn, bag } = character.parts.companions;
      const item = ownItem(character, record, hero);
      const slot = placeFor(worn, kindOf(item), param) ?? refuse();
      const former = worn[slot];
      takeOut(bag, record);
      worn[slot] = item;
      if (former) bag.push(former);
      character.send(tell('HEROTAKEON_OK', { record }), ...(former ? [returned(former, hero)] : []));
    },
    refusal: ({ message: { record } }) => tell('HEROTAKEON_FAIL', { record }),
  },

  HEROTAKEOFFITEM: {
    grant: ({ character, message: { record, param: slot } }) => {
      const { worn, bag } = character.parts.companions;
      const item = worn[slot];
      if (item?.id !== record) refuse();
      needRoom(character, 1, undefined, hero);
      delete worn[slot];
      bag.push(item);
      character.send(tell('HEROTAKEOFF_OK', { record }), returned(item, hero));
    },
    refusal: ({ message: { record } }) => tell('HEROTAKEOFF_FAIL', { record }),
  },

  HEROEAT: {
    grant: ({ character, message: { record } }) => {
      const eater = present(character);
      const item = ownItem(character, record, hero);
      const { StdMode, AC = 0 } = kindOf(item);
      if (StdMode !== DRUG) refuse();
      eater.recover(AC);
      character.send(tell('HEROEAT_OK', { record }));
      if (isStack(item) && countOf(item) > 1) {
        setCount(item, countOf(item) - 1);
        character.send(returned(item, hero));
      } else takeOut(character.parts.companions.bag, record);
    },
    refusal: ({ message: { record } }) => tell('HEROEAT_FAIL', { record }),
  },

  HERODROPITEM: dropping(hero, 'HERODROPITEM_SUCCESS', 'HERODROPITEM_FAIL'),
  HEROPACKAGEITEM: splitting(hero, 'HEROPACKAGEITEM_OK', 'HEROPACKAGEITEM_FAIL'),
  HEROOVERLAPITEM: merging(hero, 'HEROOVERLAPITEM_OK', 'HEROOVERLAPITEM_FAIL'),
};
