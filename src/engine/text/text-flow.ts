/** A part of a text with a look of its own, or a picture, which never breaks. */
export interface FlowPart {
  readonly text: string;
  readonly pictureWidth?: number;
  widthOf(text: string): number;
}

export interface Piece {
  /** Index of the part that it belongs to. */
  readonly part: number;
  text: string;
  x: number;
  width: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
}

/** Largest side of a text in units. Texts are textures, and on a sharp screen graphics cards take none much larger. */
export const LARGEST_SIDE = 4096;

/** Splits a line into pieces that each fit into a texture. */
function splitForTextures(text: string, widthOf: FlowPart['widthOf']): { text: string; width: number }[] {
  const width = widthOf(text);
  if (width <= LARGEST_SIDE) return [{ text, width }];
  const chars = [...text];
  if (chars.length < 2) return [{ text, width }];
  const half = chars.slice(0, chars.length >> 1).join('');
  return [half, text.slice(half.length)].flatMap((part) => splitForTextures(part, widthOf));
}

/** Parts that stay on one line if they fit: words, numbers, and a character with the punctuation after it. */
const UNITS = /\n|(?:[!-~]+|[^\n])[，。！？；：、）】》”’!?;:,)\]]*/gu;

/** Puts parts one after another and breaks the lines at a width. */
export function flow(parts: readonly FlowPart[], maxWidth = Infinity): Line[] {
  let line: Line = { pieces: [], width: 0 };
  const lines = [line];
  const wrap = () => {
    line = { pieces: [], width: 0 };
    lines.push(line);
  };
  const put = (part: number, text: string, width: number) => {
    const last = line.pieces.at(-1);
    if (last?.part === part) {
      last.text += text;
      last.width += width;
    } else line.pieces.push({ part, text, x: line.width, width });
    line.width += width;
  };
  // The sum of the units' widths can be slightly larger than the width of the whole text, which may be the limit.
  const fits = (width: number) => line.width + width <= maxWidth + 0.01;

  for (const [index, part] of parts.entries()) {
    if (part.pictureWidth !== undefined) {
      if (line.width && !fits(part.pictureWidth)) wrap();
      put(index, '', part.pictureWidth);
      continue;
    }
    if (maxWidth === Infinity) {
      for (const [row, text] of part.text.split('\n').entries()) {
        if (row > 0) wrap();
        if (!text) continue;
        for (const { text: piece, width } of splitForTextures(text, part.widthOf)) {
          line.pieces.push({ part: index, text: piece, x: line.width, width });
          line.width += width;
        }
      }
      continue;
    }
    for (const [unit] of part.text.matchAll(UNITS)) {
      if (unit === '\n') {
        wrap();
        continue;
      }
      const width = part.widthOf(unit);
      if (fits(width)) put(index, unit, width);
      else if (width <= maxWidth) {
        wrap();
        put(index, unit, width);
      } else {
        // The unit is wider than a whole line, so it breaks after any character.
        for (const char of unit) {
          const charWidth = part.widthOf(char);
          if (line.width && !fits(charWidth)) wrap();
          put(index, char, charWidth);
        }
      }
    }
  }
  return lines;
}
