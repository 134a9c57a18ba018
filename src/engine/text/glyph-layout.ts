import { type Glyph, type GlyphStyle, glyphAtlases } from './glyph-atlas';
import type { ColorValue } from './text-format';

export interface GlyphTextSpec extends GlyphStyle {
  readonly color?: ColorValue;
  /** Which point of the text lies at its position: 0 to 1 from the left, and from the top. */
  readonly pivot?: readonly [x: number, y: number];
  readonly lineHeight?: number;
}

/** A letter, and its upper left corner relative to the text's position, y down. */
export interface PlacedGlyph {
  readonly glyph: Glyph;
  readonly x: number;
  readonly y: number;
}

/** Longer texts are cut off. They would not fit into an atlas. */
const MAX_LETTERS = 200;

/** Positions the letters of a text. All of them come from one atlas. */
export function layOutGlyphs(text: string, spec: GlyphTextSpec): PlacedGlyph[] {
  const lines = text
    .slice(0, MAX_LETTERS)
    .split('\n')
    .map((line) => [...line]);
  const allGlyphs = text ? glyphAtlases.getGlyphs(lines.flat(), spec) : null;
  if (!allGlyphs) return [];
  const { resolution } = glyphAtlases;
  const { size, lineHeight = Math.round(size * 1.25), pivot: [pivotX, pivotY] = [0.5, 0.5] } = spec;
  const placedGlyphs: PlacedGlyph[] = [];
  for (const [row, line] of lines.entries()) {
    const glyphs = allGlyphs.slice(placedGlyphs.length, placedGlyphs.length + line.length);
    const lineWidth = glyphs.reduce((sum, { advance }) => sum + advance, 0);
    // Whole device pixels only: letters between two of them would blur.
    let x = -Math.round(lineWidth * pivotX);
    const middle = Math.round((row + 0.5 - lines.length * pivotY) * lineHeight * resolution);
    for (const glyph of glyphs) {
      const { width, height, advance } = glyph;
      placedGlyphs.push({
        glyph,
        x: (x - Math.floor((width - advance) / 2)) / resolution,
        y: (middle - Math.floor(height / 2)) / resolution,
      });
      x += advance;
    }
  }
  return placedGlyphs;
}

const MAX_LAYOUT_ROUNDS = 3;

/** Something that is made of glyphs. */
interface GlyphLayout {
  layOut(): void;
}

/** Lays out texts and bars that are made of glyphs, once per frame at most, however often they change. */
class GlyphLayoutQueue {
  private readonly visibleLayouts = new Set<GlyphLayout>();
  private readonly pendingLayouts = new Set<GlyphLayout>();
  private generation = 0;

  /** Called when a text or bar becomes visible: the next frame lays it out. */
  add(layout: GlyphLayout) {
    this.visibleLayouts.add(layout);
    this.pendingLayouts.add(layout);
  }

  /** Called when a text or bar is hidden: it needs no more layout. */
  remove(layout: GlyphLayout) {
    this.visibleLayouts.delete(layout);
    this.pendingLayouts.delete(layout);
  }

  markDirty(layout: GlyphLayout) {
    if (this.visibleLayouts.has(layout)) this.pendingLayouts.add(layout);
  }

  /** Called before each frame is drawn. If full atlases were dropped, all texts are laid out again. */
  layOutPending() {
    // Laying them out may fill the atlases once more. After three rounds, the others wait for the next frame.
    for (let round = 0; round < MAX_LAYOUT_ROUNDS; round++) {
      if (this.generation !== glyphAtlases.generation)
        for (const layout of this.visibleLayouts) this.pendingLayouts.add(layout);
      this.generation = glyphAtlases.generation;
      const layouts = [...this.pendingLayouts];
      this.pendingLayouts.clear();
      for (const layout of layouts) layout.layOut();
      if (this.generation === glyphAtlases.generation) break;
    }
    glyphAtlases.upload();
  }
}

export const glyphLayoutQueue = new GlyphLayoutQueue();
