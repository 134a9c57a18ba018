import { CanvasTextMetrics, type TextStyle } from 'pixi.js';

export type Measure = (text: string, style: TextStyle) => number;

/** Without a canvas a Chinese character is as wide as it is high, any other half of that. */
const estimate: Measure = (text, style) => {
  let width = 0;
  for (const char of text) width += char > '\u2e7f' ? style.fontSize : style.fontSize / 2;
  return width;
};

const exact: Measure = (text, style) => CanvasTextMetrics.measureText(text, style, undefined, false).width;

/** Width of one line of text, at once. */
export const measureWidth: Measure = typeof document === 'undefined' ? estimate : exact;
