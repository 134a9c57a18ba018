/** A colour, with parts from 0 to 255, or the brightness of coloured light, where 1 is normal. */
export type Rgb = readonly [red: number, green: number, blue: number];

/** Reads a colour such as "#7a1f24". */
export const parseHexColor = (hex: string): Rgb => {
  const value = Number.parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
};
