import { CanvasSource, Texture } from 'pixi.js';
import { UI_FONT } from './font';

export interface GlyphFace {
  readonly size: number;
  readonly bold?: boolean | undefined;
  /** Width of the black outline, 0 for none. */
  readonly outline?: number | undefined;
}

/** Where a letter lies in its sheet, in device pixels, and how far the next one stands from it. */
export interface Glyph {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly advance: number;
}

/** The whole sheet goes to the graphics card with every new letter: no larger than needed. */
const sideFor = (resolution: number) => (resolution > 1.25 ? 1024 : 512);
/** Whoever shows one of these soon shows the others. */
const DIGITS = '0123456789/+-';
/** More sheets than this are given up, and begun anew with the letters that are on screen. */
const MOST_SHEETS = 6;

const keyOf = (char: string, { size, bold = false, outline = 0 }: GlyphFace) => `${char}${size}/${outline}/${bold}`;

/** White letters on one picture, drawn when they are first needed. */
export class GlyphSheet {
  readonly texture: Texture;
  readonly side: number;
  private readonly source: CanvasSource;
  private readonly pen: CanvasRenderingContext2D;
  private readonly glyphs = new Map<string, Glyph>();
  private x = 0;
  private y = 0;
  private row = 0;
  private isChanged = false;

  constructor(private readonly resolution: number) {
    const canvas = document.createElement('canvas');
    this.side = sideFor(resolution);
    canvas.width = this.side;
    canvas.height = this.side;
    const pen = canvas.getContext('2d', { willReadFrequently: true });
    if (!pen) throw new Error('the page cannot draw text');
    this.pen = pen;
    pen.fillStyle = '#ffffff';
    pen.strokeStyle = '#000000';
    pen.lineJoin = 'round';
    pen.textBaseline = 'middle';
    this.source = new CanvasSource({ resource: canvas });
    this.texture = new Texture({ source: this.source });
  }

  /** Null when the sheet is full. */
  glyph(char: string, face: GlyphFace): Glyph | null {
    const known = this.glyphs.get(keyOf(char, face));
    if (known) return known;
    if (DIGITS.includes(char))
      for (const digit of DIGITS) if (!this.glyphs.has(keyOf(digit, face))) this.draw(digit, face);
    return this.glyphs.get(keyOf(char, face)) ?? this.draw(char, face);
  }

  private draw(char: string, face: GlyphFace): Glyph | null {
    const { size, bold = false, outline = 0 } = face;
    const { pen, resolution } = this;
    const border = outline * resolution;
    pen.font = `${bold ? 'bold ' : ''}${size * resolution}px ${UI_FONT}`;
    const advance = Math.round(pen.measureText(char).width);
    const margin = Math.ceil(border) + 1;
    const width = advance + 2 * margin;
    const height = Math.ceil(size * resolution * 1.3) + 2 * margin;
    if (this.x + width > this.side) {
      this.x = 0;
      this.y += this.row;
      this.row = 0;
    }
    if (this.y + height > this.side) return null;
    const glyph = { x: this.x, y: this.y, width, height, advance };
    const left = glyph.x + margin;
    const middle = glyph.y + height / 2;
    if (border) {
      pen.lineWidth = 2 * border;
      pen.strokeText(char, left, middle);
    }
    pen.fillText(char, left, middle);
    this.x += width;
    this.row = Math.max(this.row, height);
    this.glyphs.set(keyOf(char, face), glyph);
    this.isChanged = true;
    return glyph;
  }

  upload() {
    if (this.isChanged) this.source.update();
    this.isChanged = false;
  }

  destroy() {
    this.texture.destroy(true);
  }
}

/** The sheets of all texts on screen. */
class GlyphSheets {
  /** Grows when all texts have to be laid anew. */
  generation = 0;
  resolution = 1;
  private sheets: GlyphSheet[] = [];

  /** Letters stay sharp when they are drawn in the size in which they are seen. */
  useResolution(resolution: number) {
    if (resolution === this.resolution) return;
    this.resolution = resolution;
    this.clear();
  }

  /** All letters of a text, from one sheet. */
  glyphs(text: readonly string[], face: GlyphFace): { sheet: GlyphSheet; glyphs: Glyph[] } | null {
    for (let attempt = 0; attempt < 2; attempt++) {
      const sheet = this.sheets.at(-1) ?? this.open();
      const glyphs: Glyph[] = [];
      for (const char of text) {
        const glyph = sheet.glyph(char, face);
        if (!glyph) break;
        glyphs.push(glyph);
      }
      if (glyphs.length === text.length) return { sheet, glyphs };
      if (this.sheets.length >= MOST_SHEETS) this.clear();
      else this.open();
    }
    return null;
  }

  upload() {
    for (const sheet of this.sheets) sheet.upload();
  }

  private open() {
    const sheet = new GlyphSheet(this.resolution);
    this.sheets.push(sheet);
    return sheet;
  }

  private clear() {
    this.generation += 1;
    for (const sheet of this.sheets.splice(0)) sheet.destroy();
  }
}

export const glyphSheets = new GlyphSheets();
