import { canHeroWearAt } from '../../src/items/rules/slots';
import { noReply, refuse } from '../answers';
import { canStand } from '../data/maps';
import { itemReturnedMessage, requireBagSpace, requireItem, restoreItemMessages } from '../items/bag';
import { dropHandler } from '../items/dropping';
import { checkWearable, explainNotWearable } from '../items/fitting';
import { removeById } from '../items/inventory';
import { mergeHandler, splitHandler } from '../items/stacking';
import { canHarm } from '../play/rights';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { WorldHandlers } from '../world/request';
import { toggleHero } from './calling';
import { Hero, SWITCHED_OFF_KEY } from './hero';
import { heroBagOwner, requireHero } from './hero-holder';

/** Orders of a player to his hero. */
const orderAnswers: WorldHandlers = {
  HEROLOGON: {
    handle: ({ realm, character }) => toggleHero(realm, character),
    refusal: () => systemMessage('你现在不能召唤英雄。'),
  },

  HEROTARGET: {
    handle: ({ realm, character, message: { record: targetId } }) => {
      const target = realm.actors.get(targetId);
      const hero = requireHero(character);
      if (!target || !canHarm(character, target)) refuse();
      hero.attackTarget(target);
    },
    refusal: noReply,
    explanation: () => systemMessage('你的英雄现在不能攻击对方。'),
  },

  /** He stands guard on a cell, until he is told to do something else. */
  HEROPROTECT: {
    handle: ({ character, message: { param: x, tag: y } }) => {
      const hero = requireHero(character);
      if (!canStand(character.map, x, y)) refuse();
      hero.guard({ x, y });
    },
    refusal: noReply,
    explanation: () => systemMessage('你的英雄去不了那里。'),
  },

  /** The joint blow of a player and his hero. */
  HEROGROUPATTACK: {
    handle: ({ character }) => {
      const hero = requireHero(character);
      const target = hero.target ?? character.currentOpponent ?? refuse();
      if (!hero.strikeTogether(target)) refuse();
    },
    refusal: noReply,
    explanation: () => systemMessage('英雄怒气满了，敌人又在近旁，才能合击。'),
  },

  /** Switches one of the hero's skills off, or on again. */
  HEROMAGICKEYCHANGE: {
    handle: ({ character, message: { record: skillId } }) => {
      const learnedSkill = character.savedData.companions.skills.find(({ id }) => id === skillId) ?? refuse();
      learnedSkill.key = learnedSkill.key === SWITCHED_OFF_KEY ? 0 : SWITCHED_OFF_KEY;
    },
    refusal: noReply,
  },
};

/** Moving items between the player, his hero and the ground. */
const itemAnswers: WorldHandlers = {
  MASTERBAGTOHEROBAG: {
    handle: ({ character, message: { record: itemId } }) => {
      const item = requireItem(character, itemId);
      requireBagSpace(character, { holder: heroBagOwner });
      removeById(character.items.bag, itemId);
      requireHero(character).state.bag.push(item);
      character.send(serverPacket('MASTERBAGTOHEROBAG_OK'), itemReturnedMessage(item, heroBagOwner));
    },
    /** The client has moved the item already. */
    refusal: ({ character, message: { record: itemId } }) => [
      serverPacket('MASTERBAGTOHEROBAG_FAIL'),
      ...restoreItemMessages(character, itemId),
    ],
  },

  HEROBAGTOMASTERBAG: {
    handle: ({ character, message: { record: itemId } }) => {
      const item = requireItem(character, itemId, heroBagOwner);
      requireBagSpace(character);
      removeById(requireHero(character).state.bag, itemId);
      character.items.bag.push(item);
      character.send(serverPacket('HEROBAGTOMASTERBAG_OK'), itemReturnedMessage(item));
    },
    refusal: () => serverPacket('HEROBAGTOMASTERBAG_FAIL'),
  },

  HEROTAKEONITEM: {
    handle: ({ character, message: { record: itemId, param: wantedSlot } }) => {
      const item = requireItem(character, itemId, heroBagOwner);
      const hero = requireHero(character);
      const { worn, bag } = hero.state;
      const wearability = checkWearable(hero, item, wantedSlot);
      if ('why' in wearability || !canHeroWearAt(wearability.slot)) return refuse();
      const { slot } = wearability;
      const previousItem = worn[slot];
      removeById(bag, itemId);
      worn[slot] = item;
      if (previousItem) bag.push(previousItem);
      // The new abilities are sent first: the client redraws the hero's window when the answer comes.
      hero.onEquipmentChange();
      character.send(
        serverPacket('HEROTAKEON_OK', { record: itemId }),
        ...(previousItem ? [itemReturnedMessage(previousItem, heroBagOwner)] : []),
      );
    },
    refusal: ({ message: { record: itemId } }) => serverPacket('HEROTAKEON_FAIL', { record: itemId }),
    explanation: ({ character: { hero, savedData }, message: { record: itemId, param: wantedSlot } }) => {
      const item = savedData.companions.bag.find(({ id }) => id === itemId);
      const reason = hero instanceof Hero ? explainNotWearable(hero, item, wantedSlot) : [];
      return [systemMessage('你的英雄穿不上它。'), ...reason];
    },
  },

  HEROTAKEOFFITEM: {
    handle: ({ character, message: { record: itemId, param: slot } }) => {
      const hero = requireHero(character);
      const { worn, bag } = hero.state;
      const item = worn[slot];
      if (item?.id !== itemId) refuse();
      requireBagSpace(character, { holder: heroBagOwner });
      delete worn[slot];
      bag.push(item);
      hero.onEquipmentChange();
      character.send(serverPacket('HEROTAKEOFF_OK', { record: itemId }), itemReturnedMessage(item, heroBagOwner));
    },
    refusal: ({ message: { record: itemId } }) => serverPacket('HEROTAKEOFF_FAIL', { record: itemId }),
  },

  HERODROPITEM: dropHandler(heroBagOwner, 'HERODROPITEM_SUCCESS', 'HERODROPITEM_FAIL'),
  HEROPACKAGEITEM: splitHandler(heroBagOwner, 'HEROPACKAGEITEM_OK', 'HEROPACKAGEITEM_FAIL'),
  HEROOVERLAPITEM: mergeHandler(heroBagOwner, 'HEROOVERLAPITEM_OK', 'HEROOVERLAPITEM_FAIL'),
};

export const heroAnswers: WorldHandlers = { ...orderAnswers, ...itemAnswers };
