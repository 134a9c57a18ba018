import { directionIn } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { collect } from '../items/collecting';
import { makeItem, needRoom } from '../items/handing';
import { MADE } from '../items/item';
import { notice } from '../social/speech';
import type { Requests } from '../world/ask';
import { distance } from '../world/directions';
import { Monster } from '../world/monsters';
import { petsOf } from './pets';
import { canHarm } from './rights';

export const huntingAnswers: Requests = {
  /** Cuts something off a dead animal. */
  BUTCH: {
    grant: ({ realm, character, message: { record, series } }) => {
      character.dir = directionIn(series);
      realm.tell(character, character.action('BUTCH'));
      const corpse = realm.actors.get(record);
      if (!(corpse instanceof Monster) || !corpse.dead || distance(character, corpse) > 1) refuse();
      needRoom(character);
      const meat = corpse.cutUp() ?? refuse();
      collect(character, makeItem(realm, meat, 1, { how: MADE.monster, what: corpse.name, whose: character.name }));
    },
    refusal: silence,
  },

  /** Sets the player's pets on somebody. */
  SLAVETARGET: {
    grant: ({ realm, character, message: { record } }) => {
      const prey = realm.actors.get(record);
      if (!prey || !canHarm(character, prey)) refuse();
      for (const pet of petsOf(realm, character)) pet.prey = prey;
    },
    refusal: silence,
    excuse: () => notice('你的宠物现在不能攻击对方。'),
  },
};
