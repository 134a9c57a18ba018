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
export function fontOf({ size, bold, italic, title, family }: Typeface) {
  let families = UI_FONT;
  if (title) families = TITLE_FONT;
  else if (family) families = `"${family}", ${UI_FONT}`;
  return `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${families}`;
}

export type Measure = (text: string, face: Typeface) => number;

/** An estimate without a canvas: a Chinese character is as wide as it is high, any other half as wide. */
const estimate: Measure = (text, { size }) => {
  let width = 0;
  for (const char of text) width += char > '\u2e7f' ? size : size / 2;
  return width;
};

/** Number of widths that are remembered, because the same names and words are measured again and again. */
const MOST_KEPT = 10_000;
const widths = new Map<string, number>();
let context: CanvasRenderingContext2D | null = null;

const exact: Measure = (text, face) => {
  const font = fontOf(face);
  const key = `${font}/${text}`;
  const known = widths.get(key);
  if (known !== undefined) return known;
  context ??= document.createElement('canvas').getContext('2d');
  if (!context) return estimate(text, face);
  if (context.font !== font) context.font = font;
  const { width } = context.measureText(text);
  if (widths.size >= MOST_KEPT) widths.clear();
  widths.set(key, width);
  return width;
};

/** Width of a text that is written in one line. */
export const measureWidth: Measure = typeof document === 'undefined' ? estimate : exact;
