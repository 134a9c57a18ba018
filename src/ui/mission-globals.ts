import { Config } from '../defs/config';

// Mission globals are named values that the server keeps for the player. Its texts set them, and dialogs show them.

/** A part of a text that sets a mission global: "{#NEW(name)value}". */
const SETTING_PATTERN = /\{#NEW\(([^)]+)\)([^}]+)\}/gi;

/** A mission global: a value that the server's texts set. An unknown one is added with an empty value. */
export function getMissGloba(name: string): string {
  const existing = Config.g_GlobalList.find(({ sName }) => sName === name);
  if (existing) return existing.nCount;
  Config.g_GlobalList.push({ sName: name, nCount: '' });
  return '';
}

function setMissGloba(name: string, value: string) {
  const existing = Config.g_GlobalList.find(({ sName }) => sName === name);
  if (existing) existing.nCount = value;
  else Config.g_GlobalList.push({ sName: name, nCount: value });
}

/** Takes the mission globals that a text of the server sets: "{#NEW(name)value}". */
export function UpGlobaInf(text: string) {
  for (const [, name = '', value = ''] of text.matchAll(SETTING_PATTERN)) setMissGloba(name, value);
}

/**
 * Replaces the settings in a chat text by their values. If that gives "0" or a text with "222", the values are not
 * meant for the player, and the settings are removed.
 */
export function replaceSettings(text: string): string {
  const withValues = text.replace(SETTING_PATTERN, '$2');
  const isHidden = withValues === '0' || withValues.includes('222');
  return isHidden ? text.replace(SETTING_PATTERN, '') : withValues;
}
