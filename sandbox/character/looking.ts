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

/** Who takes part in each ranking, by its number. The alternate set has numbers of its own, from 5 on. */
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
    handle: ({ realm, character, message: { record } }) => {
      const other = realm.actors.get(record);
      if (!other || (other !== character && !character.visibleIds.has(record))) refuse();
      const player = knownPlayers(realm).find(({ name }) => name === other.name) ?? refuse();
      character.send(serverPacket('SENDUSERSTATE', { series: NEARBY_PLAYER, body: userStateRecord(player) }));
    },
    refusal: noReply,
  },

  NEWRANKING: {
    handle: ({ realm, character, message: { record } }) => {
      const isInRanking = rankingFilters.get(record) ?? refuse();
      const topPlayers = knownPlayers(realm)
        .filter(isInRanking)
        .toSorted((a, b) => b.level - a.level)
        .slice(0, MAX_RANKING_ROWS);
      const body = topPlayers.map(({ name, level, guild }) => ({ name, level, guildName: guild }));
      character.send(serverPacket('NEWRANKING', { record, body }));
    },
    refusal: ({ message: { record } }) => serverPacket('NEWRANKING', { record, body: [] }),
  },

  RANKINGUSERSTATE: {
    handle: ({ realm, character, message }) => {
      const name = message.decodeText();
      const player = knownPlayers(realm).find((candidate) => candidate.name === name) ?? refuse();
      character.send(serverPacket('SENDUSERSTATE', { series: RANKED_PLAYER, body: userStateRecord(player) }));
    },
    refusal: noReply,
  },
};
