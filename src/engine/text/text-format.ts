import { Color, FillGradient, type Graphics, Text, TextStyle } from 'pixi.js';
import { TITLE_FONT, UI_FONT } from './font';
import type { FontStyle } from './measure';

export type ColorValue = string | number;

export interface TextFormat extends FontStyle {
  readonly color: ColorValue;
  readonly outline?: { readonly color: ColorValue; readonly width: number };
  readonly lineHeight: number;
  readonly align?: 'left' | 'center' | 'right';
}

/** Sizes also come from servers, and a larger text needs a larger texture. */
const MAX_FONT_SIZE = 200;
const DEFAULT_FONT_SIZE = 16;
/** The nearest possible size; the default for `NaN`. */
export const clampFontSize = (size: number) => Math.max(1, Math.min(MAX_FONT_SIZE, size)) || DEFAULT_FONT_SIZE;

/** The colour as a number. Colours also come from servers: an invalid one becomes white. */
export function parseColor(value: ColorValue): number {
  try {
    return Color.shared.setValue(value).toNumber();
  } catch {
    return 0xffffff;
  }
}

/** A gradient that looks like metal: brighter above, darker below. Without a canvas it is the plain colour. */
function metalGradient(color: number) {
  if (typeof document === 'undefined') return color;
  /** Mixes the colour with `targetValue`, which is 255 for white and 0 for black. */
  const mix = (targetValue: number, ratio: number) => {
    const mixChannel = (shift: number) => {
      const value = (color >> shift) & 255;
      return Math.round(value + (targetValue - value) * ratio) << shift;
    };
    return mixChannel(16) + mixChannel(8) + mixChannel(0);
  };
  const gradient = new FillGradient({
    type: 'linear',
    start: { x: 0, y: 0 },
    end: { x: 0, y: 1 },
    textureSpace: 'local',
  });
  gradient.addColorStop(0.25, mix(255, 0.75)).addColorStop(0.55, color).addColorStop(0.85, mix(0, 0.2));
  return gradient;
}

const cachedStyles = new Map<string, TextStyle>();

/** Texts of one format share a style, and so equal texts share one texture. */
function getSharedStyle(format: TextFormat, fill: number) {
  const { size, bold, italic, title, lineHeight, align = 'left', outline } = format;
  const stroke = outline?.width ? { color: parseColor(outline.color), width: outline.width } : undefined;
  const key = [size, bold, italic, title, lineHeight, align, fill, stroke?.color, stroke?.width].join();
  const cachedStyle = cachedStyles.get(key);
  if (cachedStyle) return cachedStyle;
  const style = new TextStyle({
    fontFamily: title ? TITLE_FONT : UI_FONT,
    fontSize: size,
    fontWeight: bold ? 'bold' : 'normal',
    fontStyle: italic ? 'italic' : 'normal',
    lineHeight,
    align,
    fill: title ? metalGradient(fill) : fill,
    // An italic last letter reaches beyond the measured width.
    padding: italic ? size / 4 : 0,
    ...(stroke && { stroke: { ...stroke, join: 'round' } }),
  });
  cachedStyles.set(key, style);
  return style;
}

export const createText = () => new Text({ text: '', style: new TextStyle(), roundPixels: true });

/**
 * Gives a text its format. Letters are drawn white and tinted, so that a new colour costs nothing. A coloured outline
 * would be tinted too.
 */
export function applyFormat(view: Text, format: TextFormat) {
  const color = parseColor(format.color);
  const isTintable = !format.title && (!format.outline?.width || parseColor(format.outline.color) === 0);
  const style = getSharedStyle(format, isTintable ? 0xffffff : color);
  if (view.style !== style) view.style = style;
  view.tint = isTintable ? color : 0xffffff;
}

/**
 * Underlines letters whose vertical middle is `middle`. The line is at least one pixel thick: on a small screen, some
 * lines would otherwise disappear.
 */
export function drawUnderline(
  graphics: Graphics,
  { size, color }: TextFormat,
  x: number,
  middle: number,
  width: number,
) {
  // Just below the letters, whose lower edge is half the font size from their middle.
  const top = middle + size * 0.52;
  const thickness = Math.max(1, size / 16);
  const lineColor = parseColor(color);
  graphics
    .rect(x, top, width, thickness)
    .fill(lineColor)
    .moveTo(x, top + thickness / 2)
    .lineTo(x + width, top + thickness / 2)
    .stroke({ color: lineColor, pixelLine: true });
}
