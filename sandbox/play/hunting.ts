import { readDirection } from '../../src/net/words';
import { noReply, refuse } from '../answers';
import { makeItem, requireBagSpace } from '../items/bag';
import { giveAndStack } from '../items/bag-stacks';
import { ITEM_ORIGIN } from '../items/item';
import { systemMessage } from '../social/chat-messages';
import { distance } from '../world/directions';
import { Monster } from '../world/monsters';
import type { WorldHandlers } from '../world/request';
import { petsOf } from './pets';
import { canHarm } from './rights';

export const huntingAnswers: WorldHandlers = {
  /** Cuts something off a dead animal. */
  BUTCH: {
    handle: ({ realm, character, message: { record: corpseId, series: direction } }) => {
      character.dir = readDirection(direction);
      realm.broadcastToOthers(character, character.actionMessage('BUTCH'));
      const corpse = realm.actors.get(corpseId);
      if (!(corpse instanceof Monster) || !corpse.dead || distance(character, corpse) > 1) refuse();
      requireBagSpace(character);
      const meat = corpse.butcher() ?? refuse();
      giveAndStack(
        character,
        makeItem(realm, meat, 1, { how: ITEM_ORIGIN.monster, what: corpse.name, whose: character.name }),
      );
    },
    refusal: noReply,
  },

  /** Sets the player's pets on somebody. */
  SLAVETARGET: {
    handle: ({ realm, character, message: { record: targetId } }) => {
      const target = realm.actors.get(targetId);
      if (!target || !canHarm(character, target)) refuse();
      for (const pet of petsOf(realm, character)) pet.target = target;
    },
    refusal: noReply,
    explanation: () => systemMessage('你的宠物现在不能攻击对方。'),
  },
};
