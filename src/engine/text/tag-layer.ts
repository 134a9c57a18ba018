import {
  Buffer,
  BufferImageSource,
  BufferUsage,
  Geometry,
  GlProgram,
  Mesh,
  Shader,
  Texture,
  type TypedArray,
} from 'pixi.js';
import { Component } from '../tree/component';
import { type Glyph, glyphAtlases, MAX_ATLASES } from './glyph-atlas';

/** A letter or picture of an atlas and the box that it fills, y down from the tag's position. */
export interface TagQuad {
  readonly glyph: Glyph;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /** How much of the picture is drawn, 0 to 1, from its left edge. */
  readonly visibleFraction?: number;
}

/** Where the quads of a tag lie in the layer's memory. */
export interface QuadRange {
  readonly start: number;
  readonly capacity: number;
}

/** The capacity of a range grows in steps, so that a number which gets longer mostly keeps its range. */
const CAPACITY_STEP = 4;
/** The graphics card reads the transforms of tags from a texture. This is its width. */
const TRANSFORM_TEXTURE_WIDTH = 256;
/** In that texture, each tag has x, y, scale and alpha. */
const FLOATS_PER_TRANSFORM = 4;
/** Positions of corners are stored as whole numbers, in sixteenths of a unit. */
const SUBUNITS_PER_UNIT = 16;
const BYTES_PER_VERTEX = 16;
const BYTES_PER_QUAD = 4 * BYTES_PER_VERTEX;
/** A quad is drawn as two triangles. Its corners count from the upper left, row by row. */
const CORNERS_OF_TRIANGLES = [0, 1, 2, 2, 1, 3];
const INDICES_PER_QUAD = CORNERS_OF_TRIANGLES.length;
const MAX_UINT16 = 65535;

/** All visible layers. `App` uploads their changes before it draws each frame. */
export const tagLayers = new Set<TagLayer>();

const atlasUniforms = Array.from({ length: MAX_ATLASES }, (_none, index) => `uAtlas${index}`);

/**
 * For each corner, `aCorner` is its distance from the tag, `aAtlasPoint` its point in the atlas, `aColour` the colour
 * with the index of the atlas, and `aTag` the index of the tag. `uTransforms` holds x, y, scale and alpha of each tag.
 */
const vertexShader = `#version 300 es
in vec2 aCorner;
in vec2 aAtlasPoint;
in vec4 aColour;
in float aTag;
out vec2 vAtlasPoint;
out vec4 vColour;
flat out int vAtlas;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform vec2 uResolution;
uniform highp sampler2D uTransforms;
void main() {
  int tag = int(aTag);
  ivec2 texel = ivec2(tag % ${TRANSFORM_TEXTURE_WIDTH}, tag / ${TRANSFORM_TEXTURE_WIDTH});
  vec4 transform = texelFetch(uTransforms, texel, 0);
  mat3 matrix = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix;
  vec2 point = (matrix * vec3(transform.xy, 1.0)).xy;
  // On whole pixels, where letters are sharp.
  point = floor((point * 0.5 + 0.5) * uResolution + 0.5) / uResolution * 2.0 - 1.0;
  gl_Position = vec4(point + mat2(matrix) * aCorner * transform.z / ${SUBUNITS_PER_UNIT}.0, 0.0, 1.0);
  vAtlasPoint = aAtlasPoint;
  vColour = vec4(aColour.rgb * transform.w, transform.w);
  vAtlas = int(aColour.a * 255.0 + 0.5);
}`;

/** A part of the shader below: it reads the colour from the atlas with the index `vAtlas`. */
const readAtlasColour = atlasUniforms
  .map((name, index) => `if (vAtlas == ${index}) colour = texture(${name}, vAtlasPoint);`)
  .join(' else ');
/** Draws a letter or picture from its atlas, in the colour and opacity of its tag (a text or bar over an actor). */
const fragmentShader = `#version 300 es
in vec2 vAtlasPoint;
in vec4 vColour;
flat in int vAtlas;
out vec4 finalColor;
uniform vec4 uColor;
uniform vec4 uWorldColorAlpha;
${atlasUniforms.map((name) => `uniform sampler2D ${name};`).join('\n')}
void main() {
  vec4 colour;
  ${readAtlasColour}
  finalColor = colour * vColour * uColor * uWorldColorAlpha;
}`;

/**
 * The vertices of all quads, in 16 bytes each: position and point in the atlas as 16-bit numbers, colour with the index
 * of the atlas, index of the tag. The arrays are views of the same memory.
 */
class QuadVertices {
  readonly int16: Int16Array;
  readonly uint16: Uint16Array;
  readonly uint32: Uint32Array;
  readonly float32: Float32Array;
  readonly indices: Uint32Array;

  constructor(readonly capacity: number) {
    // A vertex contains numbers of several types. Each type is written through its own view of the same memory.
    const memory = new ArrayBuffer(BYTES_PER_QUAD * capacity);
    this.int16 = new Int16Array(memory);
    this.uint16 = new Uint16Array(memory);
    this.uint32 = new Uint32Array(memory);
    this.float32 = new Float32Array(memory);
    this.indices = new Uint32Array(INDICES_PER_QUAD * capacity);
    for (let quadIndex = 0; quadIndex < capacity; quadIndex++)
      for (const [index, corner] of CORNERS_OF_TRIANGLES.entries())
        this.indices[INDICES_PER_QUAD * quadIndex + index] = 4 * quadIndex + corner;
  }

  /** Writes the corners of a letter or picture of a tag (a text or bar over an actor), as `vertexShader` reads them. */
  setQuad(
    quadIndex: number,
    tagIndex: number,
    color: number,
    { glyph, x, y, width, height, visibleFraction = 1 }: TagQuad,
  ) {
    const atlas = glyph.atlas;
    const uvScale = MAX_UINT16 / atlas.size;
    // From the highest byte to the lowest: the index of the atlas, blue, green, red.
    const atlasAndColour = ((atlas.index << 24) | ((color & 0xff) << 16) | (color & 0xff00) | (color >> 16)) >>> 0;
    for (let corner = 0; corner < 4; corner++) {
      const fromLeft = corner % 2 ? visibleFraction : 0;
      const fromTop = corner > 1 ? 1 : 0;
      // The same 16 bytes are eight numbers of 16 bits, or four of 32.
      const shortIndex = 8 * (4 * quadIndex + corner);
      const longIndex = 4 * (4 * quadIndex + corner);
      this.int16[shortIndex] = Math.round((x + width * fromLeft) * SUBUNITS_PER_UNIT);
      this.int16[shortIndex + 1] = Math.round((y + height * fromTop) * SUBUNITS_PER_UNIT);
      this.uint16[shortIndex + 2] = (glyph.x + glyph.width * fromLeft) * uvScale;
      this.uint16[shortIndex + 3] = (glyph.y + glyph.height * fromTop) * uvScale;
      this.uint32[longIndex + 2] = atlasAndColour;
      this.float32[longIndex + 3] = tagIndex;
    }
  }

  /** Hides a quad by giving it no size. */
  clearQuad(quadIndex: number) {
    const length = BYTES_PER_QUAD / Int16Array.BYTES_PER_ELEMENT;
    this.int16.fill(0, length * quadIndex, length * (quadIndex + 1));
  }
}

/**
 * Draws all tags of a layer in one go, however many there are. Moving a tag changes only four numbers, and adding or
 * removing one leaves the data of the others as it is.
 */
export class TagLayer<Tag = unknown> extends Component {
  readonly tags = new Set<Tag>();
  private vertices = new QuadVertices(256);
  /** Ranges that are free again, by their capacity. */
  private readonly freeRanges = new Map<number, QuadRange[]>();
  /** Where the last range ends, and the next new one begins. */
  private quadCount = 0;
  /** The first quad that has changed since the last frame was drawn, and the end of the changes. */
  private dirtyStart = Infinity;
  private dirtyEnd = 0;
  private transforms = new Float32Array(FLOATS_PER_TRANSFORM * TRANSFORM_TEXTURE_WIDTH);
  private readonly freeTagIndices: number[] = [];
  private nextTagIndex = 0;
  private areTransformsDirty = false;
  private view: Mesh<Geometry, Shader> | null = null;

  protected override onEnable() {
    tagLayers.add(this);
  }

  protected override onDisable() {
    tagLayers.delete(this);
  }

  protected override onDestroy() {
    this.view?.geometry.destroy(true);
  }

  /** Adds a tag, such as the name over an actor, and returns the index of its place in `transforms`. */
  addTag(tag: Tag): number {
    this.tags.add(tag);
    const tagIndex = this.freeTagIndices.pop() ?? this.nextTagIndex++;
    if (FLOATS_PER_TRANSFORM * tagIndex >= this.transforms.length) {
      const { transforms } = this;
      this.transforms = new Float32Array(2 * transforms.length);
      this.transforms.set(transforms);
    }
    return tagIndex;
  }

  removeTag(tag: Tag, tagIndex: number) {
    if (this.tags.delete(tag)) this.freeTagIndices.push(tagIndex);
  }

  /** Places a tag, such as the name over an actor. `upload` then passes this on to the graphics card. */
  setTransform(tagIndex: number, x: number, y: number, scale: number, alpha: number) {
    const offset = FLOATS_PER_TRANSFORM * tagIndex;
    this.transforms[offset] = x;
    this.transforms[offset + 1] = y;
    this.transforms[offset + 2] = scale;
    this.transforms[offset + 3] = alpha;
    this.areTransformsDirty = true;
  }

  /** Replaces the letters and pictures of a tag, such as an actor's name, and returns where they lie in memory now. */
  writeQuads(oldRange: QuadRange | null, tagIndex: number, quads: readonly TagQuad[], color: number): QuadRange | null {
    const range = this.reserve(quads.length, oldRange);
    if (!range) return null;
    const { start, capacity } = range;
    for (let index = 0; index < capacity; index++) {
      const quad = quads[index];
      if (quad) this.vertices.setQuad(start + index, tagIndex, color, quad);
      else this.vertices.clearQuad(start + index);
    }
    this.markDirty(range);
    return range;
  }

  /** Finds a range for `count` quads. The old one is kept if they fit into it. */
  private reserve(count: number, oldRange: QuadRange | null): QuadRange | null {
    if (oldRange && count > 0 && count <= oldRange.capacity) return oldRange;
    if (oldRange) this.release(oldRange);
    if (count === 0) return null;
    const capacity = Math.ceil(count / CAPACITY_STEP) * CAPACITY_STEP;
    const freeRange = this.freeRanges.get(capacity)?.pop();
    if (freeRange) return freeRange;
    const start = this.quadCount;
    this.quadCount += capacity;
    if (this.quadCount > this.vertices.capacity) {
      const oldVertices = this.vertices;
      this.vertices = new QuadVertices(Math.max(2 * oldVertices.capacity, this.quadCount));
      this.vertices.int16.set(oldVertices.int16);
    }
    return { start, capacity };
  }

  /** Hides the letters or pictures in a range of memory, and keeps the range for others. */
  private release(range: QuadRange) {
    const { start, capacity } = range;
    for (let index = 0; index < capacity; index++) this.vertices.clearQuad(start + index);
    this.markDirty(range);
    const freeRanges = this.freeRanges.get(capacity);
    if (freeRanges) freeRanges.push(range);
    else this.freeRanges.set(capacity, [range]);
  }

  /** The next `upload` sends these letters or pictures to the graphics card. */
  private markDirty({ start, capacity }: QuadRange) {
    this.dirtyStart = Math.min(this.dirtyStart, start);
    this.dirtyEnd = Math.max(this.dirtyEnd, start + capacity);
  }

  /** Sends the changed tags (texts and bars over actors) to the graphics card. Called before each frame is drawn. */
  upload() {
    if (this.quadCount === 0) return;
    this.view ??= this.createView();
    const { geometry, shader } = this.view;
    const { vertices, transforms } = this;
    const resources = shader?.resources ?? {};
    for (const [index, name] of atlasUniforms.entries())
      resources[name] = (glyphAtlases.at(index)?.texture ?? Texture.EMPTY).source;
    geometry.indexCount = INDICES_PER_QUAD * this.quadCount;
    const buffer = geometry.getBuffer('aCorner');
    // The arrays are replaced by larger ones when they are full.
    if (buffer.data !== vertices.float32) {
      buffer.data = vertices.float32;
      geometry.indexBuffer.data = vertices.indices;
    } else if (this.dirtyEnd > 0)
      buffer.update(BYTES_PER_QUAD * (this.dirtyEnd - this.dirtyStart), BYTES_PER_QUAD * this.dirtyStart);
    this.dirtyStart = Infinity;
    this.dirtyEnd = 0;
    const transformTexture: BufferImageSource = resources['uTransforms'];
    if (transformTexture.resource !== transforms) {
      resources['uTransforms'] = createTransformTexture(transforms);
      transformTexture.destroy();
    } else if (this.areTransformsDirty) transformTexture.update();
    this.areTransformsDirty = false;
  }

  /** Creates the mesh that draws all texts and bars over actors at once. */
  private createView() {
    const { float32, indices } = this.vertices;
    const buffer = new Buffer({ data: float32, usage: BufferUsage.VERTEX | BufferUsage.COPY_DST });
    const attribute = { buffer, stride: BYTES_PER_VERTEX };
    const geometry = new Geometry({
      attributes: {
        aCorner: { ...attribute, format: 'sint16x2', offset: 0 },
        aAtlasPoint: { ...attribute, format: 'unorm16x2', offset: 4 },
        aColour: { ...attribute, format: 'unorm8x4', offset: 8 },
        aTag: { ...attribute, format: 'float32', offset: 12 },
      },
      indexBuffer: indices,
    });
    const resources = {
      ...Object.fromEntries(atlasUniforms.map((name) => [name, Texture.EMPTY.source])),
      uTransforms: createTransformTexture(this.transforms),
    };
    const shader = new Shader({
      glProgram: GlProgram.from({ vertex: vertexShader, fragment: fragmentShader, name: 'tags' }),
      resources,
    });
    const view = new Mesh({ geometry, shader });
    this.node.addView(view);
    return view;
  }
}

/** Position, scale and opacity of all texts and bars over actors, as a texture that the shader can read. */
const createTransformTexture = (resource: TypedArray) =>
  new BufferImageSource({
    resource,
    width: TRANSFORM_TEXTURE_WIDTH,
    height: resource.length / FLOATS_PER_TRANSFORM / TRANSFORM_TEXTURE_WIDTH,
    format: 'rgba32float',
    alphaMode: 'no-premultiply-alpha',
    scaleMode: 'nearest',
  });
