// Provisional: replace when the real value is known.

/** The keep-alive text and its echo. */
export const KEEP_ALIVE_TEXT = '*';

/** Milliseconds. After three of these without an answer, the connection counts as lost. */
export const DELAY_INTERVAL = 5000;

export interface RunLogin {
  uid: string;
  name: string;
  code: string;
  portKey: string;
  version: number;
  /** True when the player comes back after a lost connection. */
  relink: boolean;
}

/** First text on the game gate, before it is coded. */
export const formatRunLogin = ({ uid, name, code, portKey, version, relink }: RunLogin): string =>
  ['run', uid, name, code, portKey, version, relink ? 1 : 0].join('/');

/** Reads the first text that a client sends to the game gate; null when it is another one. */
export function parseRunLogin(line: string): RunLogin | null {
  const [prefix, uid = '', name = '', code = '', portKey = '', version = '', relink] = line.split('/');
  if (prefix !== 'run' || relink === undefined) return null;
  return { uid, name, code, portKey, version: Number(version), relink: relink === '1' };
}

/** One game-gate frame holds one text. Some servers may wrap it in the marks of the other gates. */
export const unwrapFrameText = (text: string): string =>
  text.startsWith('#') && text.endsWith('!') ? text.slice(1, -1) : text;

/**
 * Reads what a server says about sets of equipment: the effects that they can have, separated by ",", and as the fifth
 * field "1" when their descriptions come in `Suittextlist`.
 */
export function parseSetEffects(data: string): { effects: string[]; isListUsed: boolean } {
  const [effects = '', , , , listMark] = data.split('|');
  return { effects: effects.split(',').filter((name) => name !== ''), isListUsed: listMark === '1' };
}
