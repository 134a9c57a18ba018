/** Codes that stand alone: new line, tab, bold, struck out, underlined, plain again. */
const SINGLE_LETTERS = 'ntbdu0';
/** Codes that come in pairs around a word (font, colour, image, link), and the greatest length of the word. */
const MAX_CONTENT_LENGTHS = new Map([
  ['f', 10],
  ['c', 6],
  ['i', 20],
  ['p', 16],
]);
/** Length of a backslash and its letter. */
const CODE_LENGTH = 2;
const COLOUR_PATTERN = /^(?:[0-9a-f]{3}|[0-9a-f]{6})$/i;

/** A formatting code in a text, such as "\b" or "\cff0000\c". */
export interface FormatCode {
  readonly letter: string;
  /** The word between a pair of codes. */
  readonly content: string;
  /** Index of the first letter after the code. */
  readonly endIndex: number;
}

/**
 * The formatting code at an index of a text: "\b", "\cff0000\c", a line end or a tab. Null where there is only text.
 */
export function readCode(text: string, index: number): FormatCode | null {
  if (text[index] === '\n') return { letter: 'n', content: '', endIndex: index + 1 };
  if (text[index] === '\t') return { letter: 't', content: '', endIndex: index + 1 };
  const letter = text[index + 1];
  if (text[index] !== '\\' || !letter) return null;
  if (SINGLE_LETTERS.includes(letter)) return { letter, content: '', endIndex: index + CODE_LENGTH };
  // The other codes come in pairs around a word, such as the colour in "\cff0000\c".
  const maxWordLength = MAX_CONTENT_LENGTHS.get(letter);
  if (maxWordLength === undefined) return null;
  const wordStart = index + CODE_LENGTH;
  const [word = '', ...afterEnd] = text.slice(wordStart, wordStart + maxWordLength + CODE_LENGTH).split(`\\${letter}`);
  const isClosed = afterEnd.length > 0;
  if (!isClosed || (letter === 'c' && !COLOUR_PATTERN.test(word))) return null;
  return { letter, content: word, endIndex: wordStart + word.length + CODE_LENGTH };
}
