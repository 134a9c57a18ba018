import { SM } from '../../src/defs/ids';
import { THumFeature } from '../../src/defs/records/actor';
import { TUserStateInfo } from '../../src/defs/records/user-state';
import { packet } from '../../src/net/message';
import { refuse, silence } from '../answers';
import { itemRecord } from '../items/item';
import type { Requests } from '../world/ask';
import { Character } from '../world/character';
import { packed } from '../world/packed';

const SLOTS = 53;

export const lookingAnswers: Requests = {
  /** How another player is dressed. */
  QUERYUSERSTATE: {
    grant: ({ realm, character, message: { record } }) => {
      const other = realm.actors.get(record);
      if (!(other instanceof Character) || (other !== character && !character.seen.has(record))) refuse();
      const { worn, titles } = other.items;
      const state = TUserStateInfo.write({
        ...{ UserName: other.name, Feature: { look: THumFeature.read(other.look) } },
        UseItems: Array.from({ length: SLOTS }, (_, slot) => (worn[slot] ? itemRecord(worn[slot]) : {})),
        UserIconList: titles.map(itemRecord),
      });
      const raw = packed(state);
      character.send(packet(SM.SENDUSERSTATE, { param: raw.length, raw }));
    },
    refusal: silence,
  },
};
