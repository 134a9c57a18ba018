import { rgbCode } from '../../defs/palette';

export const WHITE = '#ffffff';
/** Links without a colour of their own. */
export const LINK = '#e1f408';
/** Tags that are neither link nor element. */
export const RED = '#f40d0d';

/** Reads "$0BBGGRR" or "$BBGGRR". */
function readHex(value: string) {
  const digits = value.length < 8 ? value.slice(1) : value.slice(2, 8);
  return /^[0-9a-f]{6}$/i.test(digits) ? `#${rgbCode.Get3RGB(digits)}` : WHITE;
}

/** A colour of the markup: hexadecimal behind a "$", or an index of the palette. */
export const readColour = (value: string) => (value.includes('$') ? readHex(value) : rgbCode.Get2RGB(value));

/** Like `readColour`, but indices above 255 start again at 0. */
export const readWrappedColour = (value: string) =>
  value.includes('$') ? readHex(value) : rgbCode.Get2RGB(Number.parseInt(value, 10) % 256);

/** Reads a list of alternating colours, such as "10,20,30". A "," at the end is ignored. */
export function readColours(values: string): string[] {
  const list = values.split(',');
  if (list.at(-1) === '') list.pop();
  return list.map(rgbCode.Get2RGB);
}
