import { TITLE_FONT, UI_FONT } from './font';

/** Everything that the width of a text depends on. */
export interface Typeface {
  readonly size: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  /** Uses the font of titles. */
  readonly title?: boolean;
  /** Another family than the game's own. */
  readonly family?: string;
}

/** The typeface as a CSS font, for canvases and HTML elements. */
export const fontOf = ({ size, bold, italic, title, family }: Typeface) =>
  `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${title ? TITLE_FONT : family ? `"${family}", ${UI_FONT}` : UI_FONT}`;

export type Measure = (text: string, face: Typeface) => number;

/** An estimate without a canvas: a Chinese character is as wide as it is high, any other half as wide. */
const estimate: Measure = (text, { size }) => {
  let width = 0;
  for (const char of text) width += char > '\u2e7f' ? size : size / 2;
  return width;
};

/** Number of widths that are remembered, because the same names and words are measured again and again. */
const MOST_KEPT = 10_000;
const known = new Map<string, number>();
let context: CanvasRenderingContext2D | null = null;

const exact: Measure = (text, face) => {
  const font = fontOf(face);
  const key = `${font}/${text}`;
  let width = known.get(key);
  if (width === undefined) {
    context ??= document.createElement('canvas').getContext('2d');
    if (!context) return estimate(text, face);
    if (context.font !== font) context.font = font;
    width = context.measureText(text).width;
    if (known.size >= MOST_KEPT) known.clear();
    known.set(key, width);
  }
  return width;
};

/** Width of a text that is written in one line. */
export const measureWidth: Measure = typeof document === 'undefined' ? estimate : exact;
