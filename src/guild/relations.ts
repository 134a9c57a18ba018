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

// An entry of the diplomacy text is the name of a guild or, in some groups, "name|…".
const wholeEntry = (entry: string) => entry;
const textBeforeBar = (entry: string) => entry.split('|')[0] ?? '';

/** The groups of the diplomacy text, in their order, and how to read a guild's name from an entry. */
const relationGroups = [
  { relation: RELATION_TYPE.FOLLOW, guildOf: textBeforeBar },
  { relation: RELATION_TYPE.APPLY_ALLIACE, guildOf: wholeEntry },
  { relation: RELATION_TYPE.WAR, guildOf: textBeforeBar },
  { relation: RELATION_TYPE.ALLIANCE, guildOf: wholeEntry },
] as const;

/**
 * The relation of the player's guild to another one. The server's diplomacy text lists the guilds in one group for each
 * relation. If several groups list the guild, the first decides.
 */
export function getRelation(guild: string): RELATION_TYPE {
  const { G_WaiJiaoStr: diplomacyText } = Config;
  const groupEntries = diplomacyText.split('/').map((groupText) => groupText.split(','));
  const matchingGroup = relationGroups.find(({ guildOf }, groupIndex) =>
    groupEntries[groupIndex]?.some((entry) => guildOf(entry) === guild),
  );
  return matchingGroup?.relation ?? RELATION_TYPE.NEUTRAL;
}

/** All other guilds, or only the one that is searched for. */
export const findOtherGuilds = (searchedGuild = ALL_GUILDS): GuildRelationData[] =>
  worldGuilds()
    .map((guild, index) => ({
      num: index + 1,
      name: guild.name,
      presidentName: guild.presidentName,
      state: getRelation(guild.name),
      peopleCur: guild.memberCount,
      peopleMax: guild.maxMembers,
    }))
    .filter(({ name }) => name !== Config.G_Guild_Name)
    .filter(({ name }) => searchedGuild === ALL_GUILDS || name === searchedGuild);
