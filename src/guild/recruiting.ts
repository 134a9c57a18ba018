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

/** The leader's choice for new members, as it is sent and stored. */
export const makeRecruitingChoice = (autoAgree: boolean, level: number | undefined) => {
  if (!autoAgree) return { mode: RECRUITING_MODE.ASK, level: NO_MIN_LEVEL };
  if (level === undefined) return { mode: RECRUITING_MODE.ALL, level: NO_MIN_LEVEL };
  return { mode: RECRUITING_MODE.FROM_LEVEL, level: `${level}` };
};

/** Stores the choice on this device, for the next time that the form is opened. */
export function saveRecruitingChoice({ mode, level }: ReturnType<typeof makeRecruitingChoice>) {
  storage.set(STORAGE_KEYS.level, level);
  storage.set(STORAGE_KEYS.mode, `${mode}`);
  storage.set(STORAGE_KEYS.guild, Config.G_Guild_Name);
}

/** A guild's choice for new members. Unknown parts are left out. */
interface PartialChoice {
  readonly autoAgree?: boolean;
  readonly level?: number;
}

function readChoice(autoAgree: boolean, levelText: string | null): PartialChoice {
  const level = Number(levelText);
  return level > Number(NO_MIN_LEVEL) ? { autoAgree, level } : { autoAgree };
}

/** The choice of the player's own guild in the world list. */
function choiceFromWorldList(): PartialChoice {
  const ownGuild = worldGuilds().find(({ name }) => name === Config.G_Guild_Name);
  if (!ownGuild) return {};
  const autoAgree = Number(ownGuild.operation) === GUILD_OPERATION_TYPE.join;
  return readChoice(autoAgree, autoAgree ? ownGuild.level : NO_MIN_LEVEL);
}

/** The last choice for this guild, from this device or else from the world list. Unknown parts are left out. */
export function loadRecruitingChoice(): PartialChoice {
  const guild = storage.get(STORAGE_KEYS.guild);
  const mode = storage.get(STORAGE_KEYS.mode);
  const isOfOtherGuild = guild && guild !== Config.G_Guild_Name;
  const isKnownMode = [RECRUITING_MODE.ASK, RECRUITING_MODE.ALL, RECRUITING_MODE.FROM_LEVEL].some(
    (knownMode) => `${knownMode}` === mode,
  );
  if (isOfOtherGuild || !isKnownMode) return choiceFromWorldList();
  const level = mode === `${RECRUITING_MODE.ALL}` ? NO_MIN_LEVEL : storage.get(STORAGE_KEYS.level);
  return readChoice(mode !== `${RECRUITING_MODE.ASK}`, level);
}
