/** Colours of texts and lines on windows, whose pictures show lacquer and bronze. */
export const colours = {
  /** Titles and words on buttons. */
  gold: '#f5cd71',
  /** Ordinary text. */
  text: '#f2dcae',
  /** Names of fields, notes, what is less important. */
  dim: '#c9ad84',
  /** Text of anything that is disabled. */
  off: '#8d7b68',
  /** Numbers and names that matter, links. */
  bright: '#ffd36b',
  good: '#8fe07a',
  bad: '#ff7a5c',
  white: '#ffffff',
} as const;

/** Sizes of letters; nothing is smaller than `small`. */
export const fontSizes = { small: 14, text: 16, word: 18, title: 22 } as const;

/** Dark edge that keeps letters readable on any ground. */
export const outline = { color: '#1d0a05', width: 3 } as const;

/** Titles and words on buttons. */
export const golden = { size: fontSizes.word, color: colours.gold, outline, title: true } as const;

const DARKEST = 110;
const FULL = 200;

/** Makes any colour readable on lacquer: softens pure red, green and yellow, and lightens dark colours. */
export function onLacquer(color: string = colours.text): string {
  const parts = (color.match(/[\da-f]{2}/gi) ?? []).map((part) => Number.parseInt(part, 16));
  const [red = 0, green = 0, blue = 0] = parts;
  const light = 0.3 * red + 0.59 * green + 0.11 * blue;
  if (red > FULL && green + blue < DARKEST) return colours.bad;
  if (green > FULL && red + blue < DARKEST) return colours.good;
  if (red > FULL && green > FULL && blue < DARKEST) return colours.bright;
  if (light >= DARKEST) return color;
  const share = (DARKEST - light) / (255 - light);
  return `#${parts.map((part) => hex(part + (255 - part) * share)).join('')}`;
}
const hex = (part: number) => Math.round(part).toString(16).padStart(2, '0');
