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

const whole = (entry: string) => entry;
const beforeBar = (entry: string) => entry.split('|')[0] ?? '';

/** The groups of the diplomacy text, in their order, and how an entry names its guild. The first match decides. */
const groups = [
  [RELATION_TYPE.FOLLOW, beforeBar],
  [RELATION_TYPE.APPLY_ALLIACE, whole],
  [RELATION_TYPE.WAR, beforeBar],
  [RELATION_TYPE.ALLIANCE, whole],
] as const;

export function getRelation(guild: string): RELATION_TYPE {
  const lists = Config.G_WaiJiaoStr.split('/').map((list) => list.split(','));
  const found = groups.find(([, nameOf], index) => lists[index]?.some((entry) => nameOf(entry) === guild));
  return found?.[0] ?? RELATION_TYPE.NEUTRAL;
}

/** The other guilds of the world, or the one of them that is looked for. */
export const relations = (wanted = ALL_GUILDS): GuildRelationData[] =>
  worldGuilds()
    .map(({ name, president, members, most }, index) => ({
      ...{ num: index + 1, name, presidentName: president, state: getRelation(name) },
      ...{ peopleCur: members, peopleMax: most },
    }))
    .filter(({ name }) => name !== Config.G_Guild_Name && (wanted === ALL_GUILDS || name === wanted));
