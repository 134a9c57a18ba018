// Provisional: replace when the real value is known.
// Known are the entries 196, 249, 251, 252 and 255; the others follow the usual order of 256-colour palettes.

const FIRST_COLOURS = '000000 800000 008000 808000 000080 800080 008080 c0c0c0 c0dcc0 a6caf0'.split(' ');
const LAST_COLOURS = 'fffbf0 a0a0a4 808080 ff0000 00ff00 ffff00 0000ff ff00ff 00ffff ffffff'.split(' ');
/** The colour cube has six levels of red, green and blue, from 0 to 255. */
const CUBE_STEP = 51;
const toHex = (...parts: number[]) => parts.map((part) => part.toString(16).padStart(2, '0')).join('');

/** The 256 colours that servers refer to by their number, as "#rrggbb". */
function makePalette(): string[] {
  const cubeColours = Array.from({ length: 216 }, (_, i) =>
    toHex(Math.floor(i / 36) * CUBE_STEP, (Math.floor(i / 6) % 6) * CUBE_STEP, (i % 6) * CUBE_STEP),
  );
  const greyColours = Array.from({ length: 20 }, (_, i) => {
    const level = 12 + 12 * i;
    return toHex(level, level, level);
  });
  const colours = [...FIRST_COLOURS, ...cubeColours, ...greyColours, ...LAST_COLOURS];
  // The only known entry that differs from the usual palette.
  colours[196] = '424a00';
  return colours.map((colour) => `#${colour}`);
}
const palette = makePalette();

export const rgbCode = {
  /** "#rrggbb" of a palette entry. A missing or unknown index gives white, a text that isn't a number gives black. */
  Get2RGB(index?: number | string | null): string {
    if (index === null || index === undefined) return '#ffffff';
    const entry = typeof index === 'number' ? index : Number.parseInt(index, 10);
    return Number.isNaN(entry) ? '#000000' : (palette[entry] ?? '#ffffff');
  },
  /** Turns a colour from "bbggrr", as servers write it, into "rrggbb". */
  Get3RGB(hexDigits: string): string {
    let reversed = '';
    for (let end = hexDigits.length; end > 0; end -= 2) reversed += hexDigits.slice(Math.max(0, end - 2), end);
    return reversed;
  },
};
