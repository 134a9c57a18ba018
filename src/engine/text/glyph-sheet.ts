import { CanvasSource, Texture } from 'pixi.js';
import type { SpriteFrame } from '../pictures/frame';
import { UI_FONT } from './font';

export interface GlyphFace {
  readonly size: number;
  readonly bold?: boolean | undefined;
  /** Width of the black outline, 0 for none. */
  readonly outline?: number | undefined;
}

/** Where a letter lies in its sheet, in device pixels, and how far the next one stands from it. */
export interface Glyph {
  readonly sheet: GlyphSheet;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly advance: number;
}

/** Side of a sheet in pixels. Every new letter sends the whole sheet to the graphics card, so it is kept small. */
const sideFor = (resolution: number) => (resolution > 1.25 ? 1024 : 512);
/** These are always drawn together: a text that shows one of them soon shows the others. */
const DIGITS = '0123456789/+-';
/** When this many sheets are full, all are dropped. New ones are begun with the letters that are on the screen. */
export const MOST_SHEETS = 6;

const keyOf = (char: string, { size, bold = false, outline = 0 }: GlyphFace) => `${char}${size}/${outline}/${bold}`;

/** A large picture that holds white letters and small pictures. Each is drawn when it is first needed. */
export class GlyphSheet {
  readonly texture: Texture;
  readonly side: number;
  private readonly source: CanvasSource;
  private readonly pen: CanvasRenderingContext2D;
  private readonly glyphs = new Map<string | SpriteFrame, Glyph>();
  private x = 0;
  private y = 0;
  private rowHeight = 0;
  private isChanged = false;

  constructor(
    private readonly resolution: number,
    /** Its index among the sheets. */
    readonly page: number,
  ) {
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
    const key = keyOf(char, face);
    const known = this.glyphs.get(key);
    if (known) return known;
    if (!DIGITS.includes(char)) return this.draw(char, face);
    for (const digit of DIGITS) if (!this.glyphs.has(keyOf(digit, face))) this.draw(digit, face);
    return this.glyphs.get(key) ?? null;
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
    const glyph = this.reserve(keyOf(char, face), width, height, advance);
    if (!glyph) return null;
    const left = glyph.x + margin;
    const middle = glyph.y + height / 2;
    if (border) {
      pen.lineWidth = 2 * border;
      pen.strokeText(char, left, middle);
    }
    pen.fillText(char, left, middle);
    return glyph;
  }

  /** A picture in the size in which it is shown. */
  picture(frame: SpriteFrame, width: number, height: number): Glyph | null {
    const known = this.glyphs.get(frame);
    if (known) return known;
    const w = Math.ceil(width * this.resolution);
    const h = Math.ceil(height * this.resolution);
    // An empty border around the picture, so that its neighbours don't shine through at the edges.
    const room = this.reserve(frame, w + 2, h + 2, w);
    if (!room) return null;
    const glyph = { ...room, x: room.x + 1, y: room.y + 1, width: w, height: h };
    const { source, frame: part } = frame.texture;
    this.pen.drawImage(source.resource, part.x, part.y, part.width, part.height, glyph.x, glyph.y, w, h);
    this.glyphs.set(frame, glyph);
    return glyph;
  }

  private reserve(key: string | SpriteFrame, width: number, height: number, advance: number): Glyph | null {
    if (this.x + width > this.side) {
      this.x = 0;
      this.y += this.rowHeight;
      this.rowHeight = 0;
    }
    if (this.y + height > this.side) return null;
    const glyph = { sheet: this, x: this.x, y: this.y, width, height, advance };
    this.x += width;
    this.rowHeight = Math.max(this.rowHeight, height);
    this.glyphs.set(key, glyph);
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
  /** Increases whenever all texts have to be laid out again. */
  generation = 0;
  resolution = 1;
  private sheets: GlyphSheet[] = [];

  /** Letters stay sharp when they are drawn in the size in which they are seen. */
  useResolution(resolution: number) {
    if (resolution === this.resolution) return;
    this.resolution = resolution;
    this.clear();
  }

  /** All letters of a text, from one sheet; `null` if they don't fit into one. */
  letters(text: readonly string[], face: GlyphFace): Glyph[] | null {
    return this.drawInSheet((sheet) => {
      const glyphs: Glyph[] = [];
      for (const char of text) {
        const glyph = sheet.glyph(char, face);
        if (!glyph) return null;
        glyphs.push(glyph);
      }
      return glyphs;
    });
  }

  picture(frame: SpriteFrame, width: number, height: number): Glyph | null {
    return this.drawInSheet((sheet) => sheet.picture(frame, width, height));
  }

  at(page: number): GlyphSheet | undefined {
    return this.sheets[page];
  }

  /** Uses the newest sheet or, if that is full, a new one. */
  private drawInSheet<T>(draw: (sheet: GlyphSheet) => T | null): T | null {
    const drawn = draw(this.sheets.at(-1) ?? this.addSheet());
    if (drawn) return drawn;
    if (this.sheets.length >= MOST_SHEETS) this.clear();
    return draw(this.addSheet());
  }

  upload() {
    for (const sheet of this.sheets) sheet.upload();
  }

  private addSheet() {
    const sheet = new GlyphSheet(this.resolution, this.sheets.length);
    this.sheets.push(sheet);
    return sheet;
  }

  private clear() {
    this.generation += 1;
    for (const sheet of this.sheets.splice(0)) sheet.destroy();
  }
}

export const glyphSheets = new GlyphSheets();
