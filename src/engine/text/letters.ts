import { type Glyph, type GlyphFace, glyphSheets } from './glyph-sheet';
import type { ColourValue } from './text-look';

export interface LetterSpec extends GlyphFace {
  readonly color?: ColourValue;
  /** Which point of the text lies at its position: 0 to 1 from the left, and from the top. */
  readonly pivot?: readonly [x: number, y: number];
  readonly lineHeight?: number;
  /** How far the whole text is moved down from its position. */
  readonly drop?: number;
}

/** A letter of a sheet, and its upper left corner relative to the text's position, y down. */
export interface Letter {
  readonly glyph: Glyph;
  readonly x: number;
  readonly y: number;
}

/** Most letters that a text can have. More would not fit into a sheet. */
const LONGEST = 200;

/** Positions the letters of a text. All of them come from one sheet. */
export function layLetters(text: string, spec: LetterSpec): Letter[] {
  const lines = text
    .slice(0, LONGEST)
    .split('\n')
    .map((line) => [...line]);
  const allGlyphs = text ? glyphSheets.letters(lines.flat(), spec) : null;
  if (!allGlyphs) return [];
  const { resolution } = glyphSheets;
  const { size, lineHeight = Math.round(size * 1.25), pivot: [pivotX, pivotY] = [0.5, 0.5], drop = 0 } = spec;
  const letters: Letter[] = [];
  for (const [row, line] of lines.entries()) {
    const glyphs = allGlyphs.slice(letters.length, letters.length + line.length);
    const lineWidth = glyphs.reduce((sum, { advance }) => sum + advance, 0);
    // Whole device pixels only: letters between two of them would blur.
    let x = -Math.round(lineWidth * pivotX);
    const middle = Math.round(((row + 0.5 - lines.length * pivotY) * lineHeight + drop) * resolution);
    for (const glyph of glyphs) {
      const { width, height, advance } = glyph;
      letters.push({
        glyph,
        x: (x - Math.floor((width - advance) / 2)) / resolution,
        y: (middle - Math.floor(height / 2)) / resolution,
      });
      x += advance;
    }
  }
  return letters;
}

interface Writing {
  lay(): void;
}

/** All visible texts and bars made of glyphs. Each is laid out once per frame at most, however often it was changed. */
class Writings {
  private readonly shown = new Set<Writing>();
  private readonly pending = new Set<Writing>();
  private generation = 0;

  show(one: Writing) {
    this.shown.add(one);
    this.pending.add(one);
  }

  hide(one: Writing) {
    this.shown.delete(one);
    this.pending.delete(one);
  }

  markChanged(one: Writing) {
    if (this.shown.has(one)) this.pending.add(one);
  }

  /** Called before each frame is drawn. If full sheets were dropped, all texts are laid out again. */
  lay() {
    // Laying them out may fill the sheets once more. After three rounds, the rest waits for the next frame.
    for (let round = 0; round < 3; round++) {
      if (this.generation !== glyphSheets.generation) for (const one of this.shown) this.pending.add(one);
      this.generation = glyphSheets.generation;
      const writings = [...this.pending];
      this.pending.clear();
      for (const one of writings) one.lay();
      if (this.generation === glyphSheets.generation) break;
    }
    glyphSheets.upload();
  }
}

export const writings = new Writings();
