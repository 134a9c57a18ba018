import { rgbCode } from '../../defs/palette';

export const WHITE = '#ffffff';
/** Links without a colour of their own. */
export const LINK_COLOUR = '#e1f408';
/** Tags that are neither link nor element. */
export const TAG_COLOUR = '#f40d0d';

/** Parses "$0BBGGRR" or "$BBGGRR". */
function parseHexColour(value: string) {
  const digits = value.length < 8 ? value.slice(1) : value.slice(2, 8);
  return /^[0-9a-f]{6}$/i.test(digits) ? `#${rgbCode.Get3RGB(digits)}` : WHITE;
}

/** Parses a colour of the markup: hexadecimal behind a "$", or an index of the palette. */
export const parseColour = (value: string) => (value.includes('$') ? parseHexColour(value) : rgbCode.Get2RGB(value));

/** Parses a colour of the markup, but lets indices above 255 start again at 0. */
export const parseWrappedColour = (value: string) =>
  value.includes('$') ? parseHexColour(value) : rgbCode.Get2RGB(Number.parseInt(value, 10) % 256);

/** Parses a list of alternating colours, such as "10,20,30". A "," at the end is ignored. */
export function parseColours(values: string): string[] {
  const list = values.split(',');
  if (list.at(-1) === '') list.pop();
  return list.map(rgbCode.Get2RGB);
}
