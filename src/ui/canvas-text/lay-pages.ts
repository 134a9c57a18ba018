import { type FontStyle, measureWidth } from '../../engine/text/measure';
import type { PageElement } from '../../engine/text/text-page';
import { readCode } from './codes';

/** Letters and rows of a `CanvasText`. */
export interface CanvasTextStyle {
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

/** A picture or link between the words. Its lower left corner is at `x`, `bottomY`, y down from the page's top. */
export interface InlineElement {
  readonly kind: 'image' | 'link';
  /** The word between its codes; for a picture its path. */
  readonly content: string;
  readonly x: number;
  readonly bottomY: number;
}

/** What one page shows: letters and lines that are drawn on it, and nodes that lie on it. */
export interface TextPageContent {
  readonly elements: PageElement[];
  readonly inserts: InlineElement[];
}

export const rowHeight = ({ fontSize, rowDis }: CanvasTextStyle) => fontSize + rowDis;
/** The part of `height` that whole rows fill, at least one. */
export const pageHeight = (look: CanvasTextStyle, height: number) => {
  const row = rowHeight(look);
  return Math.max(row, height - (height % row));
};

/** Width that a picture takes in the row. */
export const IMAGE_WIDTH = 21;
/** The part of a letter's height that lies below the baseline. */
const DESCENT_SHARE = 0.15;
/** Signs that never begin a row. */
const CLOSING_PUNCTUATION = /[，。！？；：、）】》”’!?;:,)\]]/;

/** The size of a page, and where the text ends. */
export interface PageLimits {
  readonly width: number;
  readonly height: number;
  /** A longer text is cut off after this many rows. */
  readonly maxRows?: number;
}

/** Lays a text with codes into rows, and the rows onto pages of the given size. */
export function layOutPages(
  text: string,
  look: CanvasTextStyle,
  { width, height, maxRows = Infinity }: PageLimits,
  linkWidth = 0,
): { pages: TextPageContent[]; rowCount: number; usedWidth: number } {
  const { fontSize, fontName, rowDis, strokeWidth, strokeColor } = look;
  const lineHeight = rowHeight(look);
  const pageBottom = pageHeight(look, height);
  const plainFont: FontStyle = { size: fontSize, family: fontName };
  let font = plainFont;
  let { color } = look;
  let linePosition: 'none' | 'under' | 'through' = 'none';
  /** Letters of the current row that are not drawn yet, and where they begin. */
  let pendingText = '';
  let pendingX = 0;
  let rowWidth = 0;
  let rowBottom = lineHeight;
  let rowCount = 1;
  let usedWidth = 0;
  let page: TextPageContent = { elements: [], inserts: [] };
  const pages = [page];

  const drawText = (words: string) => {
    if (!words) return;
    const baseline = rowBottom - DESCENT_SHARE * fontSize - 0.5 * rowDis;
    const outline = strokeWidth > 0 ? { outline: { color: strokeColor, width: strokeWidth } } : {};
    page.elements.push({ text: words, x: pendingX, baseline, font, color, ...outline });
    if (linePosition === 'none') return;
    const thickness = Math.max(Math.floor(fontSize / 8), strokeWidth);
    const y = baseline + thickness - (linePosition === 'through' ? fontSize / 2 : 0);
    page.elements.push({ x: pendingX, y, length: measureWidth(words, font), width: thickness, color });
  };
  let isFull = false;
  /** Begins a row, and a page if the last one is full. `initialWidth` is the width of what moves to the new row. */
  const addRow = (initialWidth = 0) => {
    isFull = rowCount >= maxRows;
    if (isFull) return;
    rowCount += 1;
    usedWidth = Math.max(usedWidth, rowWidth);
    pendingX = 0;
    rowWidth = initialWidth;
    rowBottom += lineHeight;
    if (rowBottom <= pageBottom) return;
    page = { elements: [], inserts: [] };
    pages.push(page);
    rowBottom = lineHeight;
  };
  const addInsert = (kind: InlineElement['kind'], word: string, insertWidth: number) => {
    if (rowWidth + insertWidth > width) addRow();
    if (isFull) return;
    page.inserts.push({ kind, content: word, x: rowWidth, bottomY: rowBottom });
    rowWidth += insertWidth;
  };
  const addTab = () => {
    if (rowWidth + fontSize > width) addRow(fontSize);
    else rowWidth += fontSize;
  };

  const applyCode = (letter: string, word: string) => {
    if (letter === 'n') addRow();
    else if (letter === 't') addTab();
    else if (letter === 'b') font = { ...font, bold: true };
    else if (letter === 'd') linePosition = 'through';
    else if (letter === 'u') linePosition = 'under';
    else if (letter === 'f') font = { ...font, family: word };
    else if (letter === 'c') color = `#${word}`;
    else if (letter === 'i') addInsert('image', word, IMAGE_WIDTH);
    else if (letter === 'p' && linkWidth) addInsert('link', word, linkWidth);
    else if (letter === '0') {
      font = plainFont;
      color = look.color;
      linePosition = 'none';
    }
    pendingX = rowWidth;
  };

  for (let index = 0; index < text.length && !isFull; ) {
    const code = readCode(text, index);
    if (code) {
      drawText(pendingText);
      pendingText = '';
      applyCode(code.letter, code.content);
      index = code.endIndex;
      continue;
    }
    const char = String.fromCodePoint(text.codePointAt(index) ?? 0);
    const charWidth = measureWidth(char, font);
    if (rowWidth + charWidth > width) {
      // A closing sign must not begin a row: the letter before it moves to the new row too.
      const movedLetter =
        CLOSING_PUNCTUATION.test(char) && rowWidth > pendingX ? (/.$/u.exec(pendingText)?.[0] ?? '') : '';
      drawText(pendingText.slice(0, pendingText.length - movedLetter.length));
      pendingText = movedLetter;
      addRow(charWidth + measureWidth(movedLetter, font));
    } else rowWidth += charWidth;
    pendingText += char;
    index += char.length;
  }
  if (!isFull) drawText(pendingText);
  if (!page.elements.length && !page.inserts.length) pages.pop();
  return { pages, rowCount, usedWidth: Math.max(usedWidth, rowWidth) };
}
