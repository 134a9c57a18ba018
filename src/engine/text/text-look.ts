import { Color, FillGradient, type Graphics, Text, TextStyle } from 'pixi.js';
import { TITLE_FONT, UI_FONT } from './font';
import type { Typeface } from './measure';

export type ColourValue = string | number;

export interface TextLook extends Typeface {
  readonly color: ColourValue;
  readonly outline?: { readonly color: ColourValue; readonly width: number };
  readonly lineHeight: number;
  readonly align?: 'left' | 'center' | 'right';
}

/** Largest font size. Sizes also come from servers, and a larger text needs a larger texture. */
const LARGEST = 200;
export const validSize = (wanted: number) => Math.max(1, Math.min(LARGEST, wanted)) || 16;

/** Colours also come from servers. An invalid one becomes white. */
export function colourOf(value: ColourValue): number {
  try {
    return Color.shared.setValue(value).toNumber();
  } catch {
    return 0xffffff;
  }
}

/** A gradient that looks like metal: brighter above, darker below. Without a canvas it is the plain colour. */
function metal(colour: number) {
  if (typeof document === 'undefined') return colour;
  const shade = (towards: number, share: number) => {
    const channel = (shift: number) => {
      const value = (colour >> shift) & 255;
      return Math.round(value + (towards - value) * share) << shift;
    };
    return channel(16) + channel(8) + channel(0);
  };
  const gradient = new FillGradient({
    type: 'linear',
    start: { x: 0, y: 0 },
    end: { x: 0, y: 1 },
    textureSpace: 'local',
  });
  gradient.addColorStop(0.25, shade(255, 0.75)).addColorStop(0.55, colour).addColorStop(0.85, shade(0, 0.2));
  return gradient;
}

const styles = new Map<string, TextStyle>();

/** Texts of one look share a style, and so equal texts share one texture. */
function sharedStyle(look: TextLook, fill: number) {
  const { size, bold, italic, title, lineHeight, align = 'left', outline } = look;
  const stroke = outline?.width ? { color: colourOf(outline.color), width: outline.width } : undefined;
  const key = [size, bold, italic, title, lineHeight, align, fill, stroke?.color, stroke?.width].join();
  const known = styles.get(key);
  if (known) return known;
  const style = new TextStyle({
    fontFamily: title ? TITLE_FONT : UI_FONT,
    fontSize: size,
    fontWeight: bold ? 'bold' : 'normal',
    fontStyle: italic ? 'italic' : 'normal',
    lineHeight,
    align,
    fill: title ? metal(fill) : fill,
    // An italic last letter reaches beyond the measured width.
    padding: italic ? size / 4 : 0,
    ...(stroke && { stroke: { ...stroke, join: 'round' } }),
  });
  styles.set(key, style);
  return style;
}

export const makeText = () => new Text({ text: '', style: new TextStyle(), roundPixels: true });

/** Letters are drawn white and tinted, so that a new colour costs nothing. A coloured outline would be tinted too. */
export function applyLook(view: Text, look: TextLook) {
  const colour = colourOf(look.color);
  const tintable = !look.title && (!look.outline?.width || colourOf(look.outline.color) === 0);
  const style = sharedStyle(look, tintable ? 0xffffff : colour);
  if (view.style !== style) view.style = style;
  view.tint = tintable ? colour : 0xffffff;
}

/**
 * Underlines letters whose vertical middle is `middle`. The line is at least one pixel thick: on a small screen, some
 * lines would otherwise disappear.
 */
export function underline(strokes: Graphics, { size, color }: TextLook, x: number, middle: number, width: number) {
  const y = middle + size * 0.52;
  const thick = Math.max(1, size / 16);
  const colour = colourOf(color);
  strokes
    .rect(x, y, width, thick)
    .fill(colour)
    .moveTo(x, y + thick / 2)
    .lineTo(x + width, y + thick / 2)
    .stroke({ color: colour, pixelLine: true });
}
