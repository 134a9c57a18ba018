import { refuse, silence } from '../answers';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { knownPlayers, stateOf } from './known-players';

const NEAR = 0;
const RANKED = 1;
const PLACES = 50;

type TakesPart = (who: { job: number; sex: number }) => boolean;
const isWarrior: TakesPart = ({ job }) => job === 0;
const isWizard: TakesPart = ({ job }) => job === 1;
const isTaoist: TakesPart = ({ job }) => job === 2;

/** Who takes part in each ranking, by its number. */
const rankings = new Map<number, TakesPart>([
  [0, () => true],
  [1, isWarrior],
  [2, isWizard],
  [3, isTaoist],
  [5, isWarrior],
  [6, isWizard],
  [7, isTaoist],
  [8, ({ sex }) => sex === 0],
  [9, ({ sex }) => sex === 1],
]);

export const lookingAnswers: Requests = {
  /** How another player nearby is dressed. */
  QUERYUSERSTATE: {
    grant: ({ realm, character, message: { record } }) => {
      const other = realm.actors.get(record);
      if (!other || (other !== character && !character.seen.has(record))) refuse();
      const known = knownPlayers(realm).find(({ name }) => name === other.name) ?? refuse();
      character.send(tell('SENDUSERSTATE', { series: NEAR, body: stateOf(known) }));
    },
    refusal: silence,
  },

  NEWRANKING: {
    grant: ({ realm, character, message: { record } }) => {
      const takesPart = rankings.get(record) ?? refuse();
      const best = knownPlayers(realm)
        .filter(takesPart)
        .toSorted((a, b) => b.level - a.level)
        .slice(0, PLACES);
      const body = best.map(({ name, level, guild }) => ({ name, level, guildName: guild }));
      character.send(tell('NEWRANKING', { record, body }));
    },
    refusal: ({ message: { record } }) => tell('NEWRANKING', { record, body: [] }),
  },

  RANKINGUSERSTATE: {
    grant: ({ realm, character, message }) => {
      const name = message.text();
      const known = knownPlayers(realm).find((one) => one.name === name) ?? refuse();
      character.send(tell('SENDUSERSTATE', { series: RANKED, body: stateOf(known) }));
    },
    refusal: silence,
  },
};
