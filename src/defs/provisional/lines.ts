// Provisional: replace when the real value is known.

/** The keep-alive text and its echo. */
export const KEEP_ALIVE = '*';

/** Latency counts as lost after three of these, in milliseconds. */
export const DELAY_INTERVAL = 5000;

export interface RunLogin {
  uid: string;
  name: string;
  code: string;
  portKey: string;
  version: number;
  /** The line follows a lost connection. */
  relink: boolean;
}

/** First text on the game gate, before it is coded. */
export const runLoginLine = ({ uid, name, code, portKey, version, relink }: RunLogin): string =>
  ['run', uid, name, code, portKey, version, relink ? 1 : 0].join('/');

/** Reads the line again; null when it is not one. */
export function readRunLogin(line: string): RunLogin | null {
  const [mark, uid = '', name = '', code = '', portKey = '', version = '', relink] = line.split('/');
  if (mark !== 'run' || relink === undefined) return null;
  return { uid, name, code, portKey, version: Number(version), relink: relink === '1' };
}

/** One game-gate frame holds one text. Some servers may wrap it in the marks of the other gates. */
export const unwrapFrameText = (text: string): string =>
  text.startsWith('#') && text.endsWith('!') ? text.slice(1, -1) : text;

/** The effects that sets can have, each before a ",". The fifth field tells which of the two lists of sets counts. */
export function readSuitEffects(data: string): { effects: string[]; isListUsed: boolean } {
  const fields = data.split('|');
  return { effects: (fields[0] ?? '').split(',').filter((name) => name !== ''), isListUsed: fields[4] === '1' };
}
