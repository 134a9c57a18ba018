import { TITLE_FONT, UI_FONT } from './font';

/** Everything that the width of a text depends on. */
export interface FontStyle {
  readonly size: number;
  readonly bold?: boolean;
  readonly italic?: boolean;
  /** Uses the font of titles. */
  readonly title?: boolean;
  /** Another family than the game's own. */
  readonly family?: string;
}

/** The value of the CSS property `font`, for canvases and HTML elements. */
export function cssFont({ size, bold, italic, title, family }: FontStyle) {
  let fontFamilies = UI_FONT;
  if (title) fontFamilies = TITLE_FONT;
  else if (family) fontFamilies = `"${family}", ${UI_FONT}`;
  return `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${fontFamilies}`;
}

export type MeasureText = (text: string, style: FontStyle) => number;

/** Characters after this one are as wide as Chinese ones. */
const LAST_NARROW_CHAR = '\u2e7f';

/** An estimate without a canvas: a Chinese character is as wide as it is high, any other half as wide. */
const estimateWidth: MeasureText = (text, { size }) => {
  let width = 0;
  for (const char of text) width += char > LAST_NARROW_CHAR ? size : size / 2;
  return width;
};

/** Widths are cached, because the same names and words are measured again and again. */
const MAX_CACHED_WIDTHS = 10_000;
const cachedWidths = new Map<string, number>();
let canvasContext: CanvasRenderingContext2D | null = null;

const measureOnCanvas: MeasureText = (text, style) => {
  const font = cssFont(style);
  const key = `${font}/${text}`;
  const cachedWidth = cachedWidths.get(key);
  if (cachedWidth !== undefined) return cachedWidth;
  canvasContext ??= document.createElement('canvas').getContext('2d');
  if (!canvasContext) return estimateWidth(text, style);
  if (canvasContext.font !== font) canvasContext.font = font;
  const { width } = canvasContext.measureText(text);
  if (cachedWidths.size >= MAX_CACHED_WIDTHS) cachedWidths.clear();
  cachedWidths.set(key, width);
  return width;
};

/** Width of a text that is written in one line. */
export const measureWidth: MeasureText = typeof document === 'undefined' ? estimateWidth : measureOnCanvas;
