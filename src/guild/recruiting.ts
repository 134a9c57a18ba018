import { Config } from '../defs/config';
import { GUILD_OPERATION_TYPE } from '../defs/enums';
import { storage } from '../engine/device/storage';
import { worldGuilds } from './world-list';

/** How applicants are treated: the leader decides, all are accepted, or all from a level on. */
export enum RECRUITING_MODE {
  ASK = 0,
  ALL = 1,
  FROM_LEVEL = 2,
}
/** The minimum level that is sent and stored if there is none. */
const NO_MIN_LEVEL = '1';

const STORAGE_KEYS = {
  mode: 'guild_join_autoAgree',
  level: 'guild_join_limitLevel',
  guild: 'guild_join_guild_name',
} as const;

/** How the leader wants applicants to be treated, as it is sent and stored. No `level` accepts all of them. */
export const makeRecruitingChoice = (autoAgree: boolean, level: number | undefined) => {
  if (!autoAgree) return { mode: RECRUITING_MODE.ASK, level: NO_MIN_LEVEL };
  if (level === undefined) return { mode: RECRUITING_MODE.ALL, level: NO_MIN_LEVEL };
  return { mode: RECRUITING_MODE.FROM_LEVEL, level: `${level}` };
};

/** Stores on this device how applicants are treated, to show it when the form is opened again. */
export function saveRecruitingChoice({ mode, level }: ReturnType<typeof makeRecruitingChoice>) {
  storage.set(STORAGE_KEYS.level, level);
  storage.set(STORAGE_KEYS.mode, `${mode}`);
  storage.set(STORAGE_KEYS.guild, Config.G_Guild_Name);
}

/** Whether a guild accepts applicants automatically, and from which level on. Unknown parts are left out. */
interface RecruitingRules {
  readonly autoAgree?: boolean;
  readonly level?: number;
}

/** The rules of a guild for applicants. A minimum level of 1 is none, and is left out. */
function toRecruitingRules(autoAgree: boolean, levelText: string | null): RecruitingRules {
  const level = Number(levelText);
  return level > Number(NO_MIN_LEVEL) ? { autoAgree, level } : { autoAgree };
}

/** How the player's own guild treats applicants, according to the list of all guilds. */
function rulesFromWorldList(): RecruitingRules {
  const ownGuild = worldGuilds().find(({ name }) => name === Config.G_Guild_Name);
  if (!ownGuild) return {};
  const autoAgree = Number(ownGuild.operation) === GUILD_OPERATION_TYPE.join;
  return toRecruitingRules(autoAgree, autoAgree ? ownGuild.level : NO_MIN_LEVEL);
}

/**
 * How the player's guild treats applicants: what its leader last chose on this device, or else what the list of all
 * guilds says.
 */
export function loadRecruitingRules(): RecruitingRules {
  const guild = storage.get(STORAGE_KEYS.guild);
  const mode = storage.get(STORAGE_KEYS.mode);
  const isOfOtherGuild = guild && guild !== Config.G_Guild_Name;
  const isKnownMode = [RECRUITING_MODE.ASK, RECRUITING_MODE.ALL, RECRUITING_MODE.FROM_LEVEL].some(
    (knownMode) => `${knownMode}` === mode,
  );
  if (isOfOtherGuild || !isKnownMode) return rulesFromWorldList();
  const level = mode === `${RECRUITING_MODE.ALL}` ? NO_MIN_LEVEL : storage.get(STORAGE_KEYS.level);
  return toRecruitingRules(mode !== `${RECRUITING_MODE.ASK}`, level);
}
