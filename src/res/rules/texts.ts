import { OBJECT_Type } from '../../defs/enums';

/** Pads a value with leading zeros to `width` characters. Of a longer value, only the last characters are kept. */
export const getprefixname = (value: number | string, width: number) =>
  width > 0 ? `${value}`.padStart(width, '0').slice(-width) : `${value}`;

/** A pack with more pictures has further folders, such as "items", "items1" and "items2". */
export const PICTURES_PER_FOLDER = 10_000;

/** Names of `count` pictures of a pack, in six digits. */
export function frameNames(firstNumber: number, count: number): string[] {
  // Ranges also come from servers, and a longer one is a mistake or an attack.
  if (count < 0 || count > PICTURES_PER_FOLDER) return [];
  return Array.from({ length: count }, (_none, index) => getprefixname(firstNumber + index, 6));
}

/** Puts the value in the place of the first "|". */
export const replacePlaceholder = (text: string, value: string | number) => text.replace('|', () => `${value}`);

/** Some names hold a private character where a space is meant. */
export const trimSpecialUnicode = (text: string) => text.replaceAll('\ue7a3', ' ');

/** The last line of a name label. For a player, that is the name without title and guild. */
export const lastLine = (label: string) => label.split('\n').at(-1) ?? '';

/** The guild's name without the rank behind it. */
export const getPureGuildName = (guild: string | undefined) => guild?.split('/')[0] ?? '';

/** The name of an actor: for an NPC the first of `names`, for all others the last line of the label. */
export const getName = (kind: number, label: string, names: readonly string[]) =>
  kind === OBJECT_Type.NPC ? names[0] : lastLine(label) || undefined;

/** The remark that a dialog text carries behind a "|". */
export const extractRemarkInfoNPC = (text: unknown) =>
  typeof text === 'string' ? (/\|([^|:]*)/.exec(text)?.[1] ?? '') : '';

/** A dialog text without its remark. */
export const clearRemarkInfoNPC = (text: unknown) => (typeof text === 'string' ? (text.split('|')[0] ?? '') : '');

/** Whether a blacklist with entries "name:…" contains a name. Whispers to these players are not sent. */
export const userInFriendHMD = (list: readonly string[], name: string) =>
  list.some((entry) => entry.includes(':') && entry.split(':')[0] === name);

const MAX_TEXT_LENGTH = 1000;
const MAX_TEXT_LINES = 10;
/**
 * Limits a text that servers and other players put on the screen. Ordinary texts are never longer; a huge one would
 * hold up the game or cover the screen.
 */
export const limitText = (text: string) => text.slice(0, MAX_TEXT_LENGTH).split('\n', MAX_TEXT_LINES).join('\n');
