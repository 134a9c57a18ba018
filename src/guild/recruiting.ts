import { Config } from '../defs/config';
import { storage } from '../engine/device/storage';
import { levelText, levelTexts } from './levels';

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
export const recruiting = (autoAgree: boolean, level: number | undefined) => {
  if (!autoAgree) return { mode: MODE.ASK, level: NO_LIMIT };
  return level === undefined ? { mode: MODE.ALL, level: NO_LIMIT } : { mode: MODE.FROM_LEVEL, level: `${level}` };
};

export function keepRecruiting({ mode, level }: ReturnType<typeof recruiting>) {
  storage.set(KEYS.level, level);
  storage.set(KEYS.mode, `${mode}`);
  storage.set(KEYS.guild, Config.G_Guild_Name);
}

/** What was chosen last for this guild; a part that is missing stays as it is. */
export function keptRecruiting(): { autoAgree?: boolean; levelIndex?: number } {
  const guild = storage.get(KEYS.guild);
  const mode = storage.get(KEYS.mode);
  const isKnown = [MODE.ASK, MODE.ALL, MODE.FROM_LEVEL].some((one) => `${one}` === mode);
  if ((guild && guild !== Config.G_Guild_Name) || !isKnown) return {};
  const autoAgree = mode !== `${MODE.ASK}`;
  const levelIndex = mode === `${MODE.ALL}` ? -1 : levelTexts.indexOf(levelText(storage.get(KEYS.level) ?? ''));
  return levelIndex < 0 ? { autoAgree } : { autoAgree, levelIndex };
}
