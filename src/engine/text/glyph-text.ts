import { Mesh, MeshGeometry, Texture } from 'pixi.js';
import { Component } from '../tree/component';
import { glyphAtlases } from './glyph-atlas';
import { type GlyphTextSpec, glyphLayoutQueue, layOutGlyphs } from './glyph-layout';
import { type ColorValue, parseColor } from './text-format';

/** The capacity grows in steps: while it stays the same, the renderer needn't rebuild its drawing list. */
const CAPACITY_STEP = 4;
/** A letter is drawn as a quad: x and y of its four corners. */
const FLOATS_PER_QUAD = 8;
/** Two triangles. */
const INDICES_PER_QUAD = 6;

/** Empty geometry that all texts share until they have letters. */
const emptyGeometry = new MeshGeometry({
  positions: new Float32Array(0),
  uvs: new Float32Array(0),
  indices: new Uint32Array(0),
});

/**
 * A text made of letters that all such texts share, for numbers and the like: changing the text costs next to nothing.
 * `Label` can do more. The node keeps its size.
 */
export class GlyphText extends Component {
  readonly view = new Mesh({ geometry: emptyGeometry, texture: Texture.EMPTY, roundPixels: true, renderable: false });
  private spec: GlyphTextSpec = { size: 14 };
  private _text = '';
  private _color: ColorValue = 0xffffff;
  /** The number of letters for which the geometry has room. */
  private capacity = 0;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(spec: GlyphTextSpec) {
    this.spec = spec;
    if (spec.color !== undefined) this.color = spec.color;
    glyphLayoutQueue.markDirty(this);
  }

  get text() {
    return this._text;
  }
  set text(text: string) {
    if (text === this._text) return;
    this._text = text;
    glyphLayoutQueue.markDirty(this);
  }

  get color() {
    return this._color;
  }
  set color(color: ColorValue) {
    if (color === this._color) return;
    this._color = color;
    this.view.tint = parseColor(color);
  }

  protected override onEnable() {
    glyphLayoutQueue.add(this);
  }

  protected override onDisable() {
    glyphLayoutQueue.remove(this);
  }

  /** Writes the letters into the geometry. Called by `glyphLayoutQueue`. */
  layOut() {
    const { view } = this;
    const letters = layOutGlyphs(this._text, this.spec);
    const atlas = letters[0]?.glyph.atlas;
    view.renderable = atlas !== undefined;
    if (!atlas) return;
    const { size } = atlas;
    const { resolution } = glyphAtlases;
    const geometry = this.ensureCapacity(letters.length);
    const { positions, uvs } = geometry;
    for (const [index, { glyph, x, y }] of letters.entries()) {
      const { width, height } = glyph;
      writeQuad(positions, index, x, y, x + width / resolution, y + height / resolution);
      writeQuad(uvs, index, glyph.x / size, glyph.y / size, (glyph.x + width) / size, (glyph.y + height) / size);
    }
    // Hides what is left of a longer text from before.
    positions.fill(0, letters.length * FLOATS_PER_QUAD);
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
    view.texture = atlas.texture;
  }

  /** The geometry, replaced by a larger one if it has too little room. */
  private ensureCapacity(letterCount: number) {
    const { view } = this;
    if (letterCount <= this.capacity) return view.geometry;
    this.capacity = Math.ceil(letterCount / CAPACITY_STEP) * CAPACITY_STEP;
    const geometry = new MeshGeometry({
      positions: new Float32Array(this.capacity * FLOATS_PER_QUAD),
      uvs: new Float32Array(this.capacity * FLOATS_PER_QUAD),
      indices: quadIndices(this.capacity),
    });
    // Drawn together with the pictures around it, which is faster.
    geometry.batchMode = 'batch';
    const oldGeometry = view.geometry;
    view.geometry = geometry;
    if (oldGeometry !== emptyGeometry) oldGeometry.destroy();
    return geometry;
  }
}

const cachedQuadIndices = new Map<number, Uint32Array>();

/** Indices of the triangles, two for each quad. Texts with the same capacity share them. */
function quadIndices(quadCount: number) {
  const cached = cachedQuadIndices.get(quadCount);
  if (cached) return cached;
  const indices = new Uint32Array(quadCount * INDICES_PER_QUAD);
  for (let quad = 0; quad < quadCount; quad++) {
    const firstVertex = 4 * quad;
    indices.set(
      [firstVertex, firstVertex + 1, firstVertex + 2, firstVertex, firstVertex + 2, firstVertex + 3],
      INDICES_PER_QUAD * quad,
    );
  }
  cachedQuadIndices.set(quadCount, indices);
  return indices;
}

/** Writes the four corners of a quad. */
function writeQuad(target: Float32Array, index: number, left: number, top: number, right: number, bottom: number) {
  target.set([left, top, right, top, right, bottom, left, bottom], index * FLOATS_PER_QUAD);
}
