import { Config } from '../defs/config';
import { GUILD_OPERATION_TYPE } from '../defs/enums';
import { storage } from '../engine/device/storage';
import { worldGuilds } from './world-list';

/** How applicants are treated: the leader decides, all may come in, or all from a level on. */
export enum MODE {
  ASK = 0,
  ALL = 1,
  FROM_LEVEL = 2,
}
const NO_LIMIT = '1';

const KEYS = {
  mode: 'guild_join_autoAgree',
  level: 'guild_join_limitLevel',
  guild: 'guild_join_guild_name',
} as const;

/** The choice as it is sent and kept. */
export const recruitingChoice = (autoAgree: boolean, level: number | undefined) => {
  if (!autoAgree) return { mode: MODE.ASK, level: NO_LIMIT };
  if (level === undefined) return { mode: MODE.ALL, level: NO_LIMIT };
  return { mode: MODE.FROM_LEVEL, level: `${level}` };
};

export function keepChoice({ mode, level }: ReturnType<typeof recruitingChoice>) {
  storage.set(KEYS.level, level);
  storage.set(KEYS.mode, `${mode}`);
  storage.set(KEYS.guild, Config.G_Guild_Name);
}

/** What is known of a guild's choice. */
interface KnownChoice {
  readonly autoAgree?: boolean;
  readonly level?: number;
}

function knownChoice(autoAgree: boolean, levelText: string | null): KnownChoice {
  const level = Number(levelText);
  return level > Number(NO_LIMIT) ? { autoAgree, level } : { autoAgree };
}

/** The choice of the player's own guild in the world list. */
function choiceInWorldList(): KnownChoice {
  const own = worldGuilds().find(({ name }) => name === Config.G_Guild_Name);
  if (!own) return {};
  const autoAgree = Number(own.operation) === GUILD_OPERATION_TYPE.join;
  return knownChoice(autoAgree, autoAgree ? own.level : NO_LIMIT);
}

/** The last choice for this guild, from this device or else from the world list. Unknown parts are left out. */
export function lastChoice(): KnownChoice {
  const guild = storage.get(KEYS.guild);
  const mode = storage.get(KEYS.mode);
  const isOfOtherGuild = guild && guild !== Config.G_Guild_Name;
  const isKnownMode = [MODE.ASK, MODE.ALL, MODE.FROM_LEVEL].some((one) => `${one}` === mode);
  if (isOfOtherGuild || !isKnownMode) return choiceInWorldList();
  const level = mode === `${MODE.ALL}` ? NO_LIMIT : storage.get(KEYS.level);
  return knownChoice(mode !== `${MODE.ASK}`, level);
}
