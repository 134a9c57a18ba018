import { THumFeature } from '../../src/defs/records/actor';
import { refuse, silence } from '../answers';
import { itemRecord } from '../items/item';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { Character } from '../world/character';

const SLOTS = 53;

export const lookingAnswers: Requests = {
  /** How another player is dressed. */
  QUERYUSERSTATE: {
    grant: ({ realm, character, message: { record } }) => {
      const other = realm.actors.get(record);
      if (!(other instanceof Character) || (other !== character && !character.seen.has(record))) refuse();
      const { worn, titles } = other.items;
      const state = {
        ...{ UserName: other.name, Feature: { look: THumFeature.read(other.look) } },
        UseItems: Array.from({ length: SLOTS }, (_, slot) => (worn[slot] ? itemRecord(worn[slot]) : {})),
        UserIconList: titles.map(itemRecord),
      };
      character.send(tell('SENDUSERSTATE', { body: state }));
    },
    refusal: silence,
  },
};
