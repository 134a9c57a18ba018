import { measureWidth, type Typeface } from '../../engine/text/measure';
import type { Mark } from '../../engine/text/written-page';
import { codeAt } from './codes';

export interface CanvasLook {
  /** Colour at the start and after the code "\0". */
  readonly color: string;
  readonly fontName: string;
  readonly fontSize: number;
  /** Space between rows. */
  readonly rowDis: number;
  /** 0 for no outline. */
  readonly strokeWidth: number;
  readonly strokeColor: string;
}

/** A picture or link between the words. Its lower left corner is at `x`, `bottom`, y down from the page's top. */
export interface Insert {
  readonly kind: 'image' | 'link';
  /** The word between its codes; for a picture its path. */
  readonly word: string;
  readonly x: number;
  readonly bottom: number;
}

export interface CanvasPage {
  readonly marks: Mark[];
  readonly inserts: Insert[];
}

export const rowHeight = ({ fontSize, rowDis }: CanvasLook) => fontSize + rowDis;
/** A whole number of rows, at least one. */
export const pageHeight = (look: CanvasLook, height: number) => {
  const row = rowHeight(look);
  return Math.max(row, height - (height % row));
};

export const IMAGE_WIDTH = 21;
const BELOW_BASELINE = 0.15;
/** Never the first of a row. */
const CLOSING = /[，。！？；：、）】》”’!?;:,)\]]/;

interface Room {
  readonly width: number;
  readonly height: number;
  /** A longer text is cut off after this many rows. */
  readonly mostRows?: number;
}

/** Lays a text with codes into rows, and the rows onto pages of the given size. */
export function layPages(
  text: string,
  look: CanvasLook,
  { width, height, mostRows = Infinity }: Room,
  linkWidth = 0,
): { pages: CanvasPage[]; rows: number; usedWidth: number } {
  const { fontSize, fontName, rowDis, strokeWidth, strokeColor } = look;
  const rowH = rowHeight(look);
  const pageBottom = pageHeight(look, height);
  const plain: Typeface = { size: fontSize, family: fontName };
  let face = plain;
  let { color } = look;
  let lineAt: 'none' | 'under' | 'through' = 'none';
  /** Where the waiting words begin on the row, how much of it is used, and its lower edge. */
  let cellX = 0;
  let rowW = 0;
  let cellY = rowH;
  let rows = 1;
  let usedWidth = 0;
  let page: CanvasPage = { marks: [], inserts: [] };
  const pages = [page];

  const write = (words: string) => {
    if (!words) return;
    const baseline = cellY - BELOW_BASELINE * fontSize - 0.5 * rowDis;
    const outline = strokeWidth > 0 ? { outline: { color: strokeColor, width: strokeWidth } } : {};
    page.marks.push({ text: words, x: cellX, baseline, face, color, ...outline });
    if (lineAt === 'none') return;
    const thick = Math.max(Math.floor(fontSize / 8), strokeWidth);
    const y = baseline + thick - (lineAt === 'through' ? fontSize / 2 : 0);
    page.marks.push({ x: cellX, y, length: measureWidth(words, face), width: thick, color });
  };
  let isFull = false;
  const addRow = (used = 0) => {
    isFull = rows >= mostRows;
    if (isFull) return;
    rows += 1;
    usedWidth = Math.max(usedWidth, rowW);
    cellX = 0;
    rowW = used;
    cellY += rowH;
    if (cellY <= pageBottom) return;
    page = { marks: [], inserts: [] };
    pages.push(page);
    cellY = rowH;
  };
  const insert = (kind: Insert['kind'], word: string, taken: number) => {
    if (rowW + taken > width) addRow();
    if (isFull) return;
    page.inserts.push({ kind, word, x: rowW, bottom: cellY });
    rowW += taken;
  };

  const apply = (letter: string, word: string) => {
    if (letter === 'n') addRow();
    else if (letter === 't') {
      if (rowW + fontSize > width) addRow(fontSize);
      else rowW += fontSize;
    } else if (letter === 'b') face = { ...face, bold: true };
    else if (letter === 'd') lineAt = 'through';
    else if (letter === 'u') lineAt = 'under';
    else if (letter === 'f') face = { ...face, family: word };
    else if (letter === 'c') color = `#${word}`;
    else if (letter === 'i') insert('image', word, IMAGE_WIDTH);
    else if (letter === 'p' && linkWidth) insert('link', word, linkWidth);
    else if (letter === '0') {
      face = plain;
      color = look.color;
      lineAt = 'none';
    }
    cellX = rowW;
  };

  let words = '';
  for (let at = 0; at < text.length && !isFull; ) {
    const code = codeAt(text, at);
    if (code) {
      write(words);
      words = '';
      apply(code.letter, code.word);
      at = code.end;
      continue;
    }
    const char = String.fromCodePoint(text.codePointAt(at) ?? 0);
    const taken = measureWidth(char, face);
    if (rowW + taken > width) {
      // A closing sign must not begin a row: the letter before it moves to the new row too.
      const moved = CLOSING.test(char) && rowW > cellX ? (/.$/u.exec(words)?.[0] ?? '') : '';
      write(words.slice(0, words.length - moved.length));
      words = moved;
      addRow(taken + measureWidth(moved, face));
    } else rowW += taken;
    words += char;
    at += char.length;
  }
  if (!isFull) write(words);
  if (!page.marks.length && !page.inserts.length) pages.pop();
  return { pages, rows, usedWidth: Math.max(usedWidth, rowW) };
}
