import { Color, Text, TextStyle } from 'pixi.js';
import { UI_FONT } from './font';
import type { Typeface } from './measure';

export type ColourValue = string | number;

export interface TextLook extends Typeface {
  readonly color: ColourValue;
  readonly outline?: { readonly color: ColourValue; readonly width: number };
  readonly lineHeight: number;
  readonly align?: 'left' | 'center' | 'right';
}

/** Colours also come from outside: one that means nothing is white. */
export function colourOf(value: ColourValue): number {
  try {
    return Color.shared.setValue(value).toNumber();
  } catch {
    return 0xffffff;
  }
}

const styles = new Map<string, TextStyle>();

/** Texts of one look share a style, and so equal texts share one texture. */
function sharedStyle(look: TextLook, fill: number) {
  const { size, bold, italic, lineHeight, align = 'left', outline } = look;
  const stroke = outline?.width ? { color: colourOf(outline.color), width: outline.width } : undefined;
  const key = [size, bold, italic, lineHeight, align, fill, stroke?.color, stroke?.width].join();
  let style = styles.get(key);
  if (!style) {
    style = new TextStyle({
      fontFamily: UI_FONT,
      fontSize: size,
      fontWeight: bold ? 'bold' : 'normal',
      fontStyle: italic ? 'italic' : 'normal',
      lineHeight,
      align,
      fill,
      // A slanted last letter leans out of its box.
      padding: italic ? size / 4 : 0,
      ...(stroke && { stroke: { ...stroke, join: 'round' } }),
    });
    styles.set(key, style);
  }
  return style;
}

export const makeText = () => new Text({ text: '', style: new TextStyle(), roundPixels: true });

/** White letters are tinted, which costs nothing when the colour changes; a coloured outline would be tinted too. */
export function dress(view: Text, look: TextLook) {
  const colour = colourOf(look.color);
  const tintable = !look.outline?.width || colourOf(look.outline.color) === 0;
  const style = sharedStyle(look, tintable ? 0xffffff : colour);
  if (view.style !== style) view.style = style;
  view.tint = tintable ? colour : 0xffffff;
}
