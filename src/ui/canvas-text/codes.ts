/** Codes that stand alone. The others come in pairs around a word, which has at most `LONGEST` letters. */
const SINGLE = 'ntbdu0';
const LONGEST = new Map([
  ['f', 10],
  ['c', 6],
  ['i', 20],
  ['p', 16],
]);
const COLOUR = /^(?:[0-9a-f]{3}|[0-9a-f]{6})$/i;

export interface Code {
  readonly letter: string;
  /** The word between a pair of codes. */
  readonly word: string;
  /** Where the text goes on. */
  readonly end: number;
}

/** The code at a place of the text: "\b", "\cff0000\c", a line end or a tab; nothing where there is only text. */
export function codeAt(text: string, at: number): Code | null {
  if (text[at] === '\n') return { letter: 'n', word: '', end: at + 1 };
  if (text[at] === '\t') return { letter: 't', word: '', end: at + 1 };
  const letter = text[at + 1];
  if (text[at] !== '\\' || !letter) return null;
  if (SINGLE.includes(letter)) return { letter, word: '', end: at + 2 };
  const longest = LONGEST.get(letter);
  if (longest === undefined) return null;
  const [word = '', ...after] = text.slice(at + 2, at + 4 + longest).split(`\\${letter}`);
  const isClosed = after.length > 0;
  if (!isClosed || (letter === 'c' && !COLOUR.test(word))) return null;
  return { letter, word, end: at + 4 + word.length };
}
