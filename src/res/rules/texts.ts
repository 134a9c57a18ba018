/** A value with zeros in front, up to `width` characters; of a longer one the last ones. */
export const getprefixname = (value: number | string, width: number) =>
  width > 0 ? `${value}`.padStart(width, '0').slice(-width) : `${value}`;

/** No folder holds more pictures: a longer range, which comes from outside, is a slip of the pen, or worse. */
const MOST_FRAMES = 10_000;

/** Names of `count` pictures of a pack, in six digits. */
export const frameNames = (first: number, count: number) =>
  Array.from({ length: count > 0 && count <= MOST_FRAMES ? count : 0 }, (_none, index) =>
    getprefixname(first + index, 6),
  );

/** Puts the value in the place of the first "|". */
export const replacePlaceholder = (text: string, value: string | number) => text.replace('|', () => `${value}`);

/** Some names hold a private character where a space is meant. */
export const trimSpecialUnicode = (text: string) => text.replaceAll('\ue7a3', ' ');

/** Of a name label: for a player, the name without title and guild. */
export const lastLine = (label: string) => label.split('\n').at(-1) ?? '';

/**
 * The guild's name without the rank behind it.
 * @public
 */
export const getPureGuildName = (guild: string | undefined) => guild?.split('/')[0] ?? '';

/** An NPC goes by the first of its lines, everybody else by the last. */
export const getName = (kind: number, label: string, names: readonly string[]) =>
  kind === 2 ? names[0] : lastLine(label) || undefined;

/** The remark that a dialog text carries behind a "|". */
export const extractRemarkInfoNPC = (text: unknown) =>
  typeof text === 'string' ? (/\|([^|:]*)/.exec(text)?.[1] ?? '') : '';

/** A dialog text without its remark. */
export const clearRemarkInfoNPC = (text: unknown) => (typeof text === 'string' ? (text.split('|')[0] ?? '') : '');

/** Whether a list of entries "name:…" holds the name; those are the people whose whispers are not wanted. */
export const userInFriendHMD = (list: readonly string[], name: string) =>
  list.some((entry) => entry.includes(':') && entry.split(':')[0] === name);

const LONGEST = 1000;
const MOST_ROWS = 10;
/**
 * What others can put on the player's screen. No honest line is longer; one beyond measure would hold up the game or
 * cover it.
 */
export const screenText = (text: string) => text.slice(0, LONGEST).split('\n', MOST_ROWS).join('\n');
