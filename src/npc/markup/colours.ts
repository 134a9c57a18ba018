import { rgbCode } from '../../defs/palette';

export const WHITE = '#ffffff';
/** Links without a colour of their own. */
export const LINK = '#e1f408';
/** Tags that are neither link nor element. */
export const RED = '#f40d0d';

/** "$00BBGGRR", its first two characters aside; "$BBGGRR" is taken too. */
function readHex(value: string) {
  const digits = value.length < 8 ? value.slice(1) : value.slice(2, 8);
  return /^[0-9a-f]{6}$/i.test(digits) ? `#${rgbCode.Get3RGB(digits)}` : WHITE;
}

/** A colour of the markup: hexadecimal behind a "$", or an index of the palette. */
export const readColour = (value: string) => (value.includes('$') ? readHex(value) : rgbCode.Get2RGB(value));

/** The same where indices start again after 255. */
export const readWrappedColour = (value: string) =>
  value.includes('$') ? readHex(value) : rgbCode.Get2RGB(Number.parseInt(value, 10) % 256);

/** Colours to take in turn, "10,20,30"; a "," at the end counts for nothing. */
export function readColours(values: string): string[] {
  const list = values.split(',');
  if (list.at(-1) === '') list.pop();
  return list.map(rgbCode.Get2RGB);
}
