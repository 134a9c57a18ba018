/** Colours of texts and lines on windows, whose pictures show lacquer and bronze. */
export const colours = {
  /** Titles and words on buttons. */
  gold: '#f5cd71',
  /** Ordinary text. */
  text: '#f2dcae',
  /** Names of fields, notes, what is less important. */
  muted: '#c9ad84',
  /** Text of anything that is disabled. */
  disabled: '#8d7b68',
  /** Numbers and names that matter, links. */
  highlight: '#ffd36b',
  good: '#8fe07a',
  bad: '#ff7a5c',
  white: '#ffffff',
} as const;

/** Sizes of letters; nothing is smaller than `small`. */
export const fontSizes = { small: 14, normal: 16, large: 18, title: 22 } as const;

/** Dark edge that keeps letters readable on any ground. */
export const textOutline = { color: '#1d0a05', width: 3 } as const;

/** Letters of titles and buttons. */
export const titleStyle = { size: fontSizes.large, color: colours.gold, outline: textOutline, title: true } as const;

/** From 0 to 255. Darker letters can't be read on the dark windows. */
const MIN_BRIGHTNESS = 110;
/** A colour with a higher value of red or green, and little else, is too glaring. */
const STRONG_CHANNEL = 200;

/** Makes any colour readable on the dark windows: softens pure red, green and yellow, and lightens dark colours. */
export function readableColour(color: string = colours.text): string {
  const channels = (color.match(/[\da-f]{2}/gi) ?? []).map((channel) => Number.parseInt(channel, 16));
  const [red = 0, green = 0, blue = 0] = channels;
  // The eye sees green as the brightest of the three.
  const brightness = 0.3 * red + 0.59 * green + 0.11 * blue;
  if (red > STRONG_CHANNEL && green + blue < MIN_BRIGHTNESS) return colours.bad;
  if (green > STRONG_CHANNEL && red + blue < MIN_BRIGHTNESS) return colours.good;
  if (red > STRONG_CHANNEL && green > STRONG_CHANNEL && blue < MIN_BRIGHTNESS) return colours.highlight;
  if (brightness >= MIN_BRIGHTNESS) return color;
  const whiteShare = (MIN_BRIGHTNESS - brightness) / (255 - brightness);
  return `#${channels.map((channel) => toHex(channel + (255 - channel) * whiteShare)).join('')}`;
}
/** Two hexadecimal digits of a colour. */
const toHex = (channel: number) => Math.round(channel).toString(16).padStart(2, '0');
