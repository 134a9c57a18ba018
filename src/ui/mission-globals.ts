import { Config } from '../defs/config';

// Mission globals are named values that the server keeps for the player. Its texts set them, and dialogs show them.

/** A part of a text that sets a mission global: "{#NEW(name)value}". */
const SETTING_PATTERN = /\{#NEW\(([^)]+)\)([^}]+)\}/gi;

/**
 * The value of a mission global, which NPC dialogs show. The server's texts set it. An unknown one is added with an
 * empty value.
 */
export function getMissGloba(name: string): string {
  const existing = Config.g_GlobalList.find(({ sName }) => sName === name);
  if (existing) return existing.nCount;
  Config.g_GlobalList.push({ sName: name, nCount: '' });
  return '';
}

/** Stores a mission global: a named value that the server's texts set, and NPC dialogs show. */
function setMissGloba(name: string, value: string) {
  const existing = Config.g_GlobalList.find(({ sName }) => sName === name);
  if (existing) existing.nCount = value;
  else Config.g_GlobalList.push({ sName: name, nCount: value });
}

/** Stores the mission globals that a text of the server sets by "{#NEW(name)value}". NPC dialogs show these values. */
export function UpGlobaInf(text: string) {
  for (const [, name = '', value = ''] of text.matchAll(SETTING_PATTERN)) setMissGloba(name, value);
}

/** In a chat text, marks values that are not meant for the player. */
const HIDDEN_VALUE_MARK = '222';

/**
 * Makes a chat text readable in which the server sets values by "{#NEW(name)value}": only the value stays. If the text
 * is then "0" or has the mark of hidden values, the values are removed too.
 */
export function replaceSettings(text: string): string {
  const withValues = text.replace(SETTING_PATTERN, '$2');
  const isHidden = withValues === '0' || withValues.includes(HIDDEN_VALUE_MARK);
  return isHidden ? text.replace(SETTING_PATTERN, '') : withValues;
}
