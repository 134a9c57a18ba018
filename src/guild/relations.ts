import { Config } from '../defs/config';
import { RELATION_TYPE } from '../defs/enums';
import type { GuildRelationData } from '../defs/records/guild';
import { worldGuilds } from './world-list';

export const ALL_GUILDS = '所有行会';

export const relationTexts: Readonly<Record<RELATION_TYPE, string>> = {
  [RELATION_TYPE.NEUTRAL]: '中立',
  [RELATION_TYPE.FOLLOW]: '关注',
  [RELATION_TYPE.WAR]: '宣战',
  [RELATION_TYPE.ALLIANCE]: '联盟',
  [RELATION_TYPE.APPLY_ALLIACE]: '申请联盟',
};

const wholeEntry = (entry: string) => entry;
const beforeBar = (entry: string) => entry.split('|')[0] ?? '';

/** The groups of the diplomacy text, in their order, and how an entry names its guild. The first match decides. */
const groups = [
  { relation: RELATION_TYPE.FOLLOW, guildOf: beforeBar },
  { relation: RELATION_TYPE.APPLY_ALLIACE, guildOf: wholeEntry },
  { relation: RELATION_TYPE.WAR, guildOf: beforeBar },
  { relation: RELATION_TYPE.ALLIANCE, guildOf: wholeEntry },
] as const;

export function getRelation(guild: string): RELATION_TYPE {
  const lists = Config.G_WaiJiaoStr.split('/').map((list) => list.split(','));
  const group = groups.find(({ guildOf }, index) => lists[index]?.some((entry) => guildOf(entry) === guild));
  return group?.relation ?? RELATION_TYPE.NEUTRAL;
}

/** The other guilds of the world, or the one of them that is looked for. */
export const relations = (wanted = ALL_GUILDS): GuildRelationData[] =>
  worldGuilds()
    .map(({ name, president, members, most }, index) => ({
      num: index + 1,
      name,
      presidentName: president,
      state: getRelation(name),
      peopleCur: members,
      peopleMax: most,
    }))
    .filter(({ name }) => name !== Config.G_Guild_Name)
    .filter(({ name }) => wanted === ALL_GUILDS || name === wanted);
