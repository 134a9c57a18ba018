import { CanvasSource, Texture } from 'pixi.js';
import type { SpriteFrame } from '../pictures/frame';
import { UI_FONT } from './font';

export interface GlyphStyle {
  readonly size: number;
  readonly bold?: boolean | undefined;
  /** Width of the black outline, 0 for none. */
  readonly outline?: number | undefined;
}

/** Where a letter or picture lies in its atlas, in device pixels, and how far the next letter stands from it. */
export interface Glyph {
  readonly atlas: GlyphAtlas;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly advance: number;
}

/** Width and height in pixels. Every new letter sends the whole atlas to the graphics card, so it is kept small. */
const atlasSizeFor = (resolution: number) => (resolution > 1.25 ? 1024 : 512);
const DIGIT_CHARS = '0123456789/+-';
/** When this many atlases are full, all are dropped. New ones are begun with the letters that are on the screen. */
export const MAX_ATLASES = 6;

const glyphKey = (char: string, { size, bold = false, outline = 0 }: GlyphStyle) => `${char}${size}/${outline}/${bold}`;

/** A texture that holds white letters and small pictures. Each is drawn when it is first needed. */
export class GlyphAtlas {
  readonly texture: Texture;
  readonly size: number;
  private readonly source: CanvasSource;
  private readonly context: CanvasRenderingContext2D;
  private readonly glyphs = new Map<string | SpriteFrame, Glyph>();
  private nextX = 0;
  private nextY = 0;
  private rowHeight = 0;
  private isChanged = false;

  constructor(
    private readonly resolution: number,
    /** Its index among all atlases. */
    readonly index: number,
  ) {
    const canvas = document.createElement('canvas');
    this.size = atlasSizeFor(resolution);
    canvas.width = this.size;
    canvas.height = this.size;
    const context = canvas.getContext('2d', { willReadFrequently: true });
    if (!context) throw new Error('the page cannot draw text');
    this.context = context;
    context.fillStyle = '#ffffff';
    context.strokeStyle = '#000000';
    context.lineJoin = 'round';
    context.textBaseline = 'middle';
    this.source = new CanvasSource({ resource: canvas });
    this.texture = new Texture({ source: this.source });
  }

  /** A letter, drawn if it is new. `null` if the atlas is full. */
  getGlyph(char: string, style: GlyphStyle): Glyph | null {
    const key = glyphKey(char, style);
    const cached = this.glyphs.get(key);
    if (cached) return cached;
    if (!DIGIT_CHARS.includes(char)) return this.drawGlyph(char, style);
    // All digits are drawn together: a text that shows one of them soon shows the others.
    for (const digit of DIGIT_CHARS) if (!this.glyphs.has(glyphKey(digit, style))) this.drawGlyph(digit, style);
    return this.glyphs.get(key) ?? null;
  }

  private drawGlyph(char: string, style: GlyphStyle): Glyph | null {
    const { size, bold = false, outline = 0 } = style;
    const { context, resolution } = this;
    const outlineWidth = outline * resolution;
    context.font = `${bold ? 'bold ' : ''}${size * resolution}px ${UI_FONT}`;
    const advance = Math.round(context.measureText(char).width);
    const margin = Math.ceil(outlineWidth) + 1;
    const width = advance + 2 * margin;
    const height = Math.ceil(size * resolution * 1.3) + 2 * margin;
    const glyph = this.reserve(glyphKey(char, style), width, height, advance);
    if (!glyph) return null;
    const left = glyph.x + margin;
    const middle = glyph.y + height / 2;
    if (outlineWidth) {
      context.lineWidth = 2 * outlineWidth;
      context.strokeText(char, left, middle);
    }
    context.fillText(char, left, middle);
    return glyph;
  }

  /** A picture in the size in which it is shown. `null` if the atlas is full. */
  getPicture(frame: SpriteFrame, width: number, height: number): Glyph | null {
    const cached = this.glyphs.get(frame);
    if (cached) return cached;
    const pixelWidth = Math.ceil(width * this.resolution);
    const pixelHeight = Math.ceil(height * this.resolution);
    // An empty border around the picture, so that its neighbours don't shine through at the edges.
    const reserved = this.reserve(frame, pixelWidth + 2, pixelHeight + 2, pixelWidth);
    if (!reserved) return null;
    const glyph = { ...reserved, x: reserved.x + 1, y: reserved.y + 1, width: pixelWidth, height: pixelHeight };
    const { source, frame: sourceRect } = frame.texture;
    this.context.drawImage(
      source.resource,
      sourceRect.x,
      sourceRect.y,
      sourceRect.width,
      sourceRect.height,
      glyph.x,
      glyph.y,
      pixelWidth,
      pixelHeight,
    );
    this.glyphs.set(frame, glyph);
    return glyph;
  }

  /** Finds free space for a letter or picture, row by row. `null` if there is none. */
  private reserve(key: string | SpriteFrame, width: number, height: number, advance: number): Glyph | null {
    if (this.nextX + width > this.size) {
      this.nextX = 0;
      this.nextY += this.rowHeight;
      this.rowHeight = 0;
    }
    if (this.nextY + height > this.size) return null;
    const glyph: Glyph = { atlas: this, x: this.nextX, y: this.nextY, width, height, advance };
    this.nextX += width;
    this.rowHeight = Math.max(this.rowHeight, height);
    this.glyphs.set(key, glyph);
    this.isChanged = true;
    return glyph;
  }

  /** Sends new letters to the graphics card. */
  upload() {
    if (this.isChanged) this.source.update();
    this.isChanged = false;
  }

  destroy() {
    this.texture.destroy(true);
  }
}

/** The atlases of all texts on screen. */
class GlyphAtlases {
  /** Increases whenever all texts have to be laid out again. */
  generation = 0;
  resolution = 1;
  private atlases: GlyphAtlas[] = [];

  /** Letters stay sharp when they are drawn in the size in which they are seen. */
  setResolution(resolution: number) {
    if (resolution === this.resolution) return;
    this.resolution = resolution;
    this.clear();
  }

  /** All letters of a text, from one atlas; `null` if they don't fit into one. */
  getGlyphs(chars: readonly string[], style: GlyphStyle): Glyph[] | null {
    return this.drawInAtlas((atlas) => {
      const glyphs: Glyph[] = [];
      for (const char of chars) {
        const glyph = atlas.getGlyph(char, style);
        if (!glyph) return null;
        glyphs.push(glyph);
      }
      return glyphs;
    });
  }

  getPicture(frame: SpriteFrame, width: number, height: number): Glyph | null {
    return this.drawInAtlas((atlas) => atlas.getPicture(frame, width, height));
  }

  at(index: number): GlyphAtlas | undefined {
    return this.atlases[index];
  }

  /** Draws in the newest atlas or, if that is full, in a new one. If there are too many, all texts are drawn anew. */
  private drawInAtlas<T>(draw: (atlas: GlyphAtlas) => T | null): T | null {
    const drawn = draw(this.atlases.at(-1) ?? this.addAtlas());
    if (drawn) return drawn;
    if (this.atlases.length >= MAX_ATLASES) this.clear();
    return draw(this.addAtlas());
  }

  upload() {
    for (const atlas of this.atlases) atlas.upload();
  }

  private addAtlas() {
    const atlas = new GlyphAtlas(this.resolution, this.atlases.length);
    this.atlases.push(atlas);
    return atlas;
  }

  /** Drops all atlases. The changed `generation` causes all texts to be laid out again, in new ones. */
  private clear() {
    this.generation += 1;
    for (const atlas of this.atlases.splice(0)) atlas.destroy();
  }
}

export const glyphAtlases = new GlyphAtlases();
