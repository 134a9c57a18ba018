import { Mesh, MeshGeometry, Texture } from 'pixi.js';
import { Component } from './component';
import { type GlyphFace, glyphSheets } from './glyph-sheet';
import { type ColourValue, colourOf } from './text-look';

export interface GlyphTextSpec extends GlyphFace {
  readonly color?: ColourValue;
  /** Where the node stands in the text: 0 to 1 from the left, and from the top. */
  readonly pivot?: readonly [x: number, y: number];
  readonly lineHeight?: number;
  /** How far the whole text hangs below its place. */
  readonly drop?: number;
}

/** Room grows in steps, so that most changes keep the number of corners and with it the order of drawing. */
const STEP = 4;

/** All texts share it until they have letters. */
const noLetters = new MeshGeometry({
  positions: new Float32Array(0),
  uvs: new Float32Array(0),
  indices: new Uint32Array(0),
});

/** Texts that were changed or shown since the last picture. */
const pending = new Set<GlyphText>();
const shown = new Set<GlyphText>();
let drawn = 0;

/** Before each picture: every text is laid at most once, however often it was changed. */
export function layGlyphTexts() {
  for (let round = 0; round < 3; round++) {
    if (drawn !== glyphSheets.generation) for (const text of shown) pending.add(text);
    drawn = glyphSheets.generation;
    const texts = [...pending];
    pending.clear();
    for (const text of texts) text.lay();
    if (drawn === glyphSheets.generation) break;
  }
  glyphSheets.upload();
}

/**
 * A text out of letters that all such texts share: hundreds of them are drawn at once, and another text costs next to
 * nothing. For names, numbers and the like; `Label` knows more. The node keeps its size.
 */
export class GlyphText extends Component {
  readonly view = new Mesh({ geometry: noLetters, texture: Texture.EMPTY, roundPixels: true, renderable: false });
  private spec: GlyphTextSpec = { size: 14 };
  private content = '';
  private colour: ColourValue = 0xffffff;
  private room = 0;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: GlyphTextSpec) {
    this.spec = spec;
    if (spec.color !== undefined) this.color = spec.color;
    this.change();
  }

  get text() {
    return this.content;
  }
  set text(text: string) {
    if (text === this.content) return;
    this.content = text;
    this.change();
  }

  get color() {
    return this.colour;
  }
  set color(colour: ColourValue) {
    if (colour === this.colour) return;
    this.colour = colour;
    this.view.tint = colourOf(colour);
  }

  protected override onEnable() {
    shown.add(this);
    pending.add(this);
  }

  protected override onDisable() {
    shown.delete(this);
    pending.delete(this);
  }

  private change() {
    if (this.isRunning) pending.add(this);
  }

  /** For `layGlyphTexts` only. */
  lay() {
    const lines = this.content.split('\n').map((line) => [...line]);
    const found = this.content ? glyphSheets.glyphs(lines.flat(), this.spec) : null;
    if (!found || found.glyphs.length === 0) {
      this.view.renderable = false;
      return;
    }
    const { sheet, glyphs } = found;
    const { view } = this;
    const geometry = this.need(glyphs.length);
    const { positions, uvs } = geometry;
    const { resolution } = glyphSheets;
    const { size, lineHeight = Math.round(size * 1.25), pivot: [left, top] = [0.5, 0.5], drop = 0 } = this.spec;
    // Whole device pixels only: letters between two of them would blur.
    const whole = (value: number) => Math.round(value * resolution);
    let at = 0;
    for (const [row, line] of lines.entries()) {
      const letters = glyphs.slice(at, at + line.length);
      let x = -Math.round(letters.reduce((sum, { advance }) => sum + advance, 0) * left);
      const middle = whole((row + 0.5 - lines.length * top) * lineHeight + drop);
      for (const letter of letters) {
        const { width, height, advance } = letter;
        const x0 = (x - Math.floor((width - advance) / 2)) / resolution;
        const y0 = (middle - Math.floor(height / 2)) / resolution;
        quad(positions, at, x0, y0, x0 + width / resolution, y0 + height / resolution);
        const { side } = sheet;
        quad(uvs, at, letter.x / side, letter.y / side, (letter.x + width) / side, (letter.y + height) / side);
        x += advance;
        at += 1;
      }
    }
    positions.fill(0, at * 8);
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
    view.texture = sheet.texture;
    view.renderable = true;
  }

  private need(letters: number) {
    const { view } = this;
    if (letters <= this.room) return view.geometry;
    this.room = Math.ceil(letters / STEP) * STEP;
    const geometry = new MeshGeometry({
      positions: new Float32Array(this.room * 8),
      uvs: new Float32Array(this.room * 8),
      indices: trianglesOf(this.room),
    });
    geometry.batchMode = 'batch';
    const old = view.geometry;
    view.geometry = geometry;
    if (old !== noLetters) old.destroy();
    return geometry;
  }
}

const triangles = new Map<number, Uint32Array>();

/** Two for each letter. All texts of that many letters share them. */
function trianglesOf(letters: number) {
  const known = triangles.get(letters);
  if (known) return known;
  const corner = (i: number) => 4 * Math.floor(i / 6) + ([0, 1, 2, 0, 2, 3][i % 6] ?? 0);
  const made = Uint32Array.from({ length: letters * 6 }, (_none, i) => corner(i));
  triangles.set(letters, made);
  return made;
}

function quad(corners: Float32Array, index: number, left: number, top: number, right: number, bottom: number) {
  corners.set([left, top, right, top, right, bottom, left, bottom], index * 8);
}
