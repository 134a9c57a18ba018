import { noReply, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { WorldHandlers } from '../world/request';
import { knownPlayers, userStateRecord } from './known-players';

const NEARBY_PLAYER = 0;
const RANKED_PLAYER = 1;
const MAX_RANKING_ROWS = 50;

type RankingFilter = (player: { job: number; sex: number }) => boolean;
const isWarrior: RankingFilter = ({ job }) => job === 0;
const isWizard: RankingFilter = ({ job }) => job === 1;
const isTaoist: RankingFilter = ({ job }) => job === 2;

/** Who takes part in each ranking, by its number. The client's alternate set of windows asks for the numbers from 5 on. */
const rankingFilters = new Map<number, RankingFilter>([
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

export const lookingAnswers: WorldHandlers = {
  /** How another player nearby is dressed. */
  QUERYUSERSTATE: {
    handle: ({ realm, character, message: { record: playerId } }) => {
      const other = realm.actors.get(playerId);
      if (!other || (other !== character && !character.visibleIds.has(playerId))) refuse();
      const player = knownPlayers(realm).find(({ name }) => name === other.name) ?? refuse();
      character.send(serverPacket('SENDUSERSTATE', { series: NEARBY_PLAYER, body: userStateRecord(player) }));
    },
    refusal: noReply,
  },

  /** The players of the highest levels, of all jobs or of one. */
  NEWRANKING: {
    handle: ({ realm, character, message: { record: ranking } }) => {
      const isInRanking = rankingFilters.get(ranking) ?? refuse();
      const topPlayers = knownPlayers(realm)
        .filter(isInRanking)
        .toSorted((a, b) => b.level - a.level)
        .slice(0, MAX_RANKING_ROWS);
      const body = topPlayers.map(({ name, level, guild }) => ({ name, level, guildName: guild }));
      character.send(serverPacket('NEWRANKING', { record: ranking, body }));
    },
    refusal: ({ message: { record: ranking } }) => serverPacket('NEWRANKING', { record: ranking, body: [] }),
  },

  /** How a player of a ranking is dressed. */
  RANKINGUSERSTATE: {
    handle: ({ realm, character, message }) => {
      const name = message.decodeText();
      const player = knownPlayers(realm).find((candidate) => candidate.name === name) ?? refuse();
      character.send(serverPacket('SENDUSERSTATE', { series: RANKED_PLAYER, body: userStateRecord(player) }));
    },
    refusal: noReply,
  },
};
