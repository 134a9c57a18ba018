/** A text in one format, or a picture, which never breaks. */
export interface FlowItem {
  readonly text: string;
  readonly pictureWidth?: number;
  widthOf(text: string): number;
}

/** The part of an item that lies on one line. */
export interface TextFragment {
  /** Index of the item that it belongs to. */
  readonly itemIndex: number;
  text: string;
  x: number;
  width: number;
}

export interface TextLine {
  fragments: TextFragment[];
  width: number;
}

/** Largest side of a text in units. Texts are textures, and on a sharp screen graphics cards take none much larger. */
export const MAX_TEXTURE_SIZE = 4096;

/** Splits a line into parts that each fit into a texture. */
function splitForTextures(text: string, widthOf: FlowItem['widthOf']): { text: string; width: number }[] {
  const width = widthOf(text);
  if (width <= MAX_TEXTURE_SIZE) return [{ text, width }];
  const chars = [...text];
  if (chars.length < 2) return [{ text, width }];
  const firstHalf = chars.slice(0, chars.length >> 1).join('');
  return [firstHalf, text.slice(firstHalf.length)].flatMap((halfText) => splitForTextures(halfText, widthOf));
}

/** Parts that stay on one line if they fit: words, numbers, and a character with the punctuation after it. */
const UNBREAKABLE_UNITS = /\n|(?:[!-~]+|[^\n])[，。！？；：、）】》”’!?;:,)\]]*/gu;

/** The sum of the units' widths can be slightly larger than the width of the whole text, which may be the limit. */
const WIDTH_TOLERANCE = 0.01;

/** Puts items one after another and breaks the lines at a width. */
export function breakLines(items: readonly FlowItem[], maxWidth = Infinity): TextLine[] {
  let line: TextLine = { fragments: [], width: 0 };
  const lines = [line];
  const startLine = () => {
    line = { fragments: [], width: 0 };
    lines.push(line);
  };
  const append = (itemIndex: number, text: string, width: number) => {
    const lastFragment = line.fragments.at(-1);
    if (lastFragment?.itemIndex === itemIndex) {
      lastFragment.text += text;
      lastFragment.width += width;
    } else line.fragments.push({ itemIndex, text, x: line.width, width });
    line.width += width;
  };
  const fits = (width: number) => line.width + width <= maxWidth + WIDTH_TOLERANCE;

  for (const [itemIndex, item] of items.entries()) {
    if (item.pictureWidth !== undefined) {
      if (line.width && !fits(item.pictureWidth)) startLine();
      append(itemIndex, '', item.pictureWidth);
      continue;
    }
    if (maxWidth === Infinity) {
      for (const [row, text] of item.text.split('\n').entries()) {
        if (row > 0) startLine();
        if (!text) continue;
        for (const { text: fragmentText, width } of splitForTextures(text, item.widthOf)) {
          line.fragments.push({ itemIndex, text: fragmentText, x: line.width, width });
          line.width += width;
        }
      }
      continue;
    }
    for (const [unit] of item.text.matchAll(UNBREAKABLE_UNITS)) {
      if (unit === '\n') {
        startLine();
        continue;
      }
      const width = item.widthOf(unit);
      if (fits(width)) append(itemIndex, unit, width);
      else if (width <= maxWidth) {
        startLine();
        append(itemIndex, unit, width);
      } else {
        // The unit is wider than a whole line, so it breaks after any character.
        for (const char of unit) {
          const charWidth = item.widthOf(char);
          if (line.width && !fits(charWidth)) startLine();
          append(itemIndex, char, charWidth);
        }
      }
    }
  }
  return lines;
}
