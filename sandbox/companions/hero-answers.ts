import { canHeroWearAt } from '../../src/items/rules/slots';
import { refuse, silence } from '../answers';
import { canStand } from '../data/maps';
import { takeOut } from '../items/belongings';
import { dropping } from '../items/dropping';
import { reasonFor, tryOn } from '../items/fitting';
import { givenBack, needRoom, ownItem, returned } from '../items/handing';
import { merging, splitting } from '../items/stacking';
import { canHarm } from '../play/rights';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { callOrRecall } from './coming';
import { Hero, OFF } from './hero';
import { heroHolder, heroOf } from './hero-holder';

/** Orders of a player to his hero. */
const orders: Requests = {
  HEROLOGON: {
    grant: ({ realm, character }) => callOrRecall(realm, character),
    refusal: () => notice('你现在不能召唤英雄。'),
  },

  HEROTARGET: {
    grant: ({ realm, character, message: { record } }) => {
      const prey = realm.actors.get(record);
      const hero = heroOf(character);
      if (!prey || !canHarm(character, prey)) refuse();
      hero.setOn(prey);
    },
    refusal: silence,
    excuse: () => notice('你的英雄现在不能攻击对方。'),
  },

  /** He stands guard on a cell, until he is told to do something else. */
  HEROPROTECT: {
    grant: ({ character, message: { param: x, tag: y } }) => {
      const hero = heroOf(character);
      if (!canStand(character.map, x, y)) refuse();
      hero.guarded = { x, y };
    },
    refusal: silence,
    excuse: () => notice('你的英雄去不了那里。'),
  },

  HEROGROUPATTACK: {
    grant: ({ character }) => {
      const hero = heroOf(character);
      const target = hero.prey ?? character.foe ?? refuse();
      if (!hero.strikeTogether(target)) refuse();
    },
    refusal: silence,
    excuse: () => notice('英雄怒气满了，敌人又在近旁，才能合击。'),
  },

  /** Switches one of the hero's skills off, or on again. */
  HEROMAGICKEYCHANGE: {
    grant: ({ character, message: { record } }) => {
      const learned = character.parts.companions.skills.find(({ id }) => id === record) ?? refuse();
      learned.key = learned.key === OFF ? 0 : OFF;
    },
    refusal: silence,
  },
};

/** Moving items between the player, his hero and the ground. */
const belongings: Requests = {
  MASTERBAGTOHEROBAG: {
    grant: ({ character, message: { record } }) => {
      const item = ownItem(character, record);
      needRoom(character, { holder: heroHolder });
      takeOut(character.items.bag, record);
      heroOf(character).state.bag.push(item);
      character.send(tell('MASTERBAGTOHEROBAG_OK'), returned(item, heroHolder));
    },
    /** The client has moved the item already. */
    refusal: ({ character, message: { record } }) => [tell('MASTERBAGTOHEROBAG_FAIL'), ...givenBack(character, record)],
  },

  HEROBAGTOMASTERBAG: {
    grant: ({ character, message: { record } }) => {
      const item = ownItem(character, record, heroHolder);
      needRoom(character);
      takeOut(heroOf(character).state.bag, record);
      character.items.bag.push(item);
      character.send(tell('HEROBAGTOMASTERBAG_OK'), returned(item));
    },
    refusal: () => tell('HEROBAGTOMASTERBAG_FAIL'),
  },

  HEROTAKEONITEM: {
    grant: ({ character, message: { record, param: wantedSlot } }) => {
      const item = ownItem(character, record, heroHolder);
      const hero = heroOf(character);
      const { worn, bag } = hero.state;
      const fit = tryOn(hero, item, wantedSlot);
      if ('why' in fit || !canHeroWearAt(fit.slot)) return refuse();
      const { slot } = fit;
      const former = worn[slot];
      takeOut(bag, record);
      worn[slot] = item;
      if (former) bag.push(former);
      // The new abilities are sent first: the client redraws the hero's window when the answer comes.
      hero.changed();
      character.send(tell('HEROTAKEON_OK', { record }), ...(former ? [returned(former, heroHolder)] : []));
    },
    refusal: ({ message: { record } }) => tell('HEROTAKEON_FAIL', { record }),
    excuse: ({ character: { hero, parts }, message: { record, param: wantedSlot } }) => {
      const item = parts.companions.bag.find(({ id }) => id === record);
      const reason = hero instanceof Hero ? reasonFor(hero, item, wantedSlot) : [];
      return [notice('你的英雄穿不上它。'), ...reason];
    },
  },

  HEROTAKEOFFITEM: {
    grant: ({ character, message: { record, param: slot } }) => {
      const hero = heroOf(character);
      const { worn, bag } = hero.state;
      const item = worn[slot];
      if (item?.id !== record) refuse();
      needRoom(character, { holder: heroHolder });
      delete worn[slot];
      bag.push(item);
      hero.changed();
      character.send(tell('HEROTAKEOFF_OK', { record }), returned(item, heroHolder));
    },
    refusal: ({ message: { record } }) => tell('HEROTAKEOFF_FAIL', { record }),
  },

  HERODROPITEM: dropping(heroHolder, 'HERODROPITEM_SUCCESS', 'HERODROPITEM_FAIL'),
  HEROPACKAGEITEM: splitting(heroHolder, 'HEROPACKAGEITEM_OK', 'HEROPACKAGEITEM_FAIL'),
  HEROOVERLAPITEM: merging(heroHolder, 'HEROOVERLAPITEM_OK', 'HEROOVERLAPITEM_FAIL'),
};

export const heroAnswers: Requests = { ...orders, ...belongings };
