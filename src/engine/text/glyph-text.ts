import { Mesh, MeshGeometry, Texture } from 'pixi.js';
import { Component } from '../tree/component';
import { glyphSheets } from './glyph-sheet';
import { type LetterSpec, layLetters, writings } from './letters';
import { type ColourValue, colourOf } from './text-look';

/** Room for letters grows in steps: while it stays the same, the renderer needn't rebuild its drawing list. */
const STEP = 4;
/** Numbers for the box of one letter: x and y of its four corners. */
const BOX = 8;

/** Empty geometry that all texts share until they have letters. */
const noLetters = new MeshGeometry({
  positions: new Float32Array(0),
  uvs: new Float32Array(0),
  indices: new Uint32Array(0),
});

/**
 * A text made of letters that all such texts share, for numbers and the like: changing the text costs next to nothing.
 * `Label` can do more. The node keeps its size.
 */
export class GlyphText extends Component {
  readonly view = new Mesh({ geometry: noLetters, texture: Texture.EMPTY, roundPixels: true, renderable: false });
  private spec: LetterSpec = { size: 14 };
  private content = '';
  private colour: ColourValue = 0xffffff;
  private room = 0;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: LetterSpec) {
    this.spec = spec;
    if (spec.color !== undefined) this.color = spec.color;
    writings.markChanged(this);
  }

  get text() {
    return this.content;
  }
  set text(text: string) {
    if (text === this.content) return;
    this.content = text;
    writings.markChanged(this);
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
    writings.show(this);
  }

  protected override onDisable() {
    writings.hide(this);
  }

  lay() {
    const { view } = this;
    const letters = layLetters(this.content, this.spec);
    const sheet = letters[0]?.glyph.sheet;
    view.renderable = sheet !== undefined;
    if (!sheet) return;
    const { side } = sheet;
    const { resolution } = glyphSheets;
    const geometry = this.makeRoom(letters.length);
    const { positions, uvs } = geometry;
    for (const [index, { glyph, x, y }] of letters.entries()) {
      const { width, height } = glyph;
      quad(positions, index, x, y, x + width / resolution, y + height / resolution);
      quad(uvs, index, glyph.x / side, glyph.y / side, (glyph.x + width) / side, (glyph.y + height) / side);
    }
    positions.fill(0, letters.length * BOX);
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
    view.texture = sheet.texture;
  }

  private makeRoom(letters: number) {
    const { view } = this;
    if (letters <= this.room) return view.geometry;
    this.room = Math.ceil(letters / STEP) * STEP;
    const geometry = new MeshGeometry({
      positions: new Float32Array(this.room * BOX),
      uvs: new Float32Array(this.room * BOX),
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

/** Indices of the triangles, two for each letter. Texts with the same room share them. */
function trianglesOf(letters: number) {
  const known = triangles.get(letters);
  if (known) return known;
  const indices = new Uint32Array(letters * 6);
  for (let letter = 0; letter < letters; letter++) {
    const first = 4 * letter;
    indices.set([first, first + 1, first + 2, first, first + 2, first + 3], 6 * letter);
  }
  triangles.set(letters, indices);
  return indices;
}

function quad(corners: Float32Array, index: number, left: number, top: number, right: number, bottom: number) {
  corners.set([left, top, right, top, right, bottom, left, bottom], index * BOX);
}
