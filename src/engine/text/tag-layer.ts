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
import { type Glyph, glyphSheets, MOST_SHEETS } from './glyph-sheet';

/** A letter or picture of a sheet and the box that it fills, y down from the tag's position. */
export interface TagPicture {
  readonly glyph: Glyph;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /** Which share of the picture is drawn, 0 to 1, from its left edge. */
  readonly share?: number;
}

/** Where the pictures of a tag lie in the layer's memory. */
export interface Stretch {
  readonly start: number;
  readonly room: number;
}

/** The room of a stretch grows in steps, so that a number which gets longer mostly keeps its stretch. */
const STEP = 4;
/** The graphics card reads the places of tags from a texture. This is its width. */
const ROW = 256;
/** Numbers in that texture for each place: x, y, scale and alpha. */
const PLACE = 4;
/** Corners are kept as whole numbers, in sixteenths of a unit. */
const FINE = 16;
/** Bytes of a picture in the layer's memory: four corners of 16. */
const PICTURE = 64;

/** All visible layers. `App` uploads their changes before it draws each frame. */
export const tagLayers = new Set<TagLayer>();

const sheets = Array.from({ length: MOST_SHEETS }, (_none, index) => `uSheet${index}`);

const vertex = `#version 300 es
in vec2 aCorner;
in vec2 aPart;
in vec4 aColour;
in float aTag;
out vec2 vPart;
out vec4 vColour;
flat out int vSheet;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform vec2 uResolution;
uniform highp sampler2D uPlaces;
void main() {
  int tag = int(aTag);
  vec4 place = texelFetch(uPlaces, ivec2(tag % ${ROW}, tag / ${ROW}), 0);
  mat3 matrix = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix;
  vec2 point = (matrix * vec3(place.xy, 1.0)).xy;
  // On whole pixels, where letters are sharp.
  point = floor((point * 0.5 + 0.5) * uResolution + 0.5) / uResolution * 2.0 - 1.0;
  gl_Position = vec4(point + mat2(matrix) * aCorner * place.z / ${FINE}.0, 0.0, 1.0);
  vPart = aPart;
  vColour = vec4(aColour.rgb * place.w, place.w);
  vSheet = int(aColour.a * 255.0 + 0.5);
}`;

const fragment = `#version 300 es
in vec2 vPart;
in vec4 vColour;
flat in int vSheet;
out vec4 finalColor;
uniform vec4 uColor;
uniform vec4 uWorldColorAlpha;
${sheets.map((name) => `uniform sampler2D ${name};`).join('\n')}
void main() {
  vec4 colour;
  ${sheets.map((name, index) => `if (vSheet == ${index}) colour = texture(${name}, vPart);`).join(' else ')}
  finalColor = colour * vColour * uColor * uWorldColorAlpha;
}`;

/**
 * Four corners for each picture, 16 bytes each: position and point in the sheet as 16-bit numbers, colour with the
 * sheet's number, place of the tag.
 */
class Corners {
  readonly halves: Int16Array;
  readonly parts: Uint16Array;
  readonly colours: Uint32Array;
  readonly tags: Float32Array;
  readonly indices: Uint32Array;

  constructor(readonly count: number) {
    const memory = new ArrayBuffer(PICTURE * count);
    this.halves = new Int16Array(memory);
    this.parts = new Uint16Array(memory);
    this.colours = new Uint32Array(memory);
    this.tags = new Float32Array(memory);
    this.indices = new Uint32Array(6 * count);
    for (let at = 0; at < count; at++)
      for (const [index, corner] of [0, 1, 2, 2, 1, 3].entries()) this.indices[6 * at + index] = 4 * at + corner;
  }

  set(at: number, tag: number, colour: number, { glyph, x, y, width, height, share = 1 }: TagPicture) {
    const { side, page } = glyph.sheet;
    const unit = 65535 / side;
    // Red comes first in memory.
    const tint = ((page << 24) | ((colour & 0xff) << 16) | (colour & 0xff00) | (colour >> 16)) >>> 0;
    for (let corner = 0; corner < 4; corner++) {
      const fromLeft = corner % 2 ? share : 0;
      const fromTop = corner > 1 ? 1 : 0;
      // The same 16 bytes are eight numbers of 16 bits, or four of 32.
      const short = 8 * (4 * at + corner);
      const long = 4 * (4 * at + corner);
      this.halves[short] = Math.round((x + width * fromLeft) * FINE);
      this.halves[short + 1] = Math.round((y + height * fromTop) * FINE);
      this.parts[short + 2] = (glyph.x + glyph.width * fromLeft) * unit;
      this.parts[short + 3] = (glyph.y + glyph.height * fromTop) * unit;
      this.colours[long + 2] = tint;
      this.tags[long + 3] = tag;
    }
  }

  /** Hides a picture by giving it no size. */
  clear(at: number) {
    const length = PICTURE / 2;
    this.halves.fill(0, length * at, length * (at + 1));
  }
}

/**
 * Draws all tags of a layer in one go, however many there are. Moving a tag changes only four numbers, and adding or
 * removing one leaves the data of the others as it is.
 */
export class TagLayer<Tag = unknown> extends Component {
  readonly tags = new Set<Tag>();
  private corners = new Corners(256);
  /** Stretches that are free again, by their room. */
  private readonly freeStretches = new Map<number, Stretch[]>();
  /** Where the last stretch ends, and the next new one begins. */
  private end = 0;
  /** The range of pictures that has changed since the last frame was drawn. */
  private changedFrom = Infinity;
  private changedTo = 0;
  private places = new Float32Array(PLACE * ROW);
  private readonly freePlaces: number[] = [];
  private nextPlace = 0;
  private hasMoved = false;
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

  /** Adds a tag and returns the number of its place. */
  enter(tag: Tag): number {
    this.tags.add(tag);
    const place = this.freePlaces.pop() ?? this.nextPlace++;
    if (PLACE * place >= this.places.length) {
      const { places } = this;
      this.places = new Float32Array(2 * places.length);
      this.places.set(places);
    }
    return place;
  }

  leave(tag: Tag, place: number) {
    if (this.tags.delete(tag)) this.freePlaces.push(place);
  }

  move(place: number, x: number, y: number, scale: number, alpha: number) {
    const at = PLACE * place;
    this.places[at] = x;
    this.places[at + 1] = y;
    this.places[at + 2] = scale;
    this.places[at + 3] = alpha;
    this.hasMoved = true;
  }

  /** Writes the pictures of a tag in place of its former ones. */
  write(old: Stretch | null, place: number, pictures: readonly TagPicture[], colour: number): Stretch | null {
    const stretch = this.reserve(pictures.length, old);
    if (!stretch) return null;
    const { start, room } = stretch;
    for (let index = 0; index < room; index++) {
      const picture = pictures[index];
      if (picture) this.corners.set(start + index, place, colour, picture);
      else this.corners.clear(start + index);
    }
    this.markChanged(stretch);
    return stretch;
  }

  private reserve(count: number, old: Stretch | null): Stretch | null {
    if (old && count > 0 && count <= old.room) return old;
    if (old) this.release(old);
    if (count === 0) return null;
    const room = Math.ceil(count / STEP) * STEP;
    const known = this.freeStretches.get(room)?.pop();
    if (known) return known;
    const start = this.end;
    this.end += room;
    if (this.end > this.corners.count) {
      const { halves, count: former } = this.corners;
      this.corners = new Corners(Math.max(2 * former, this.end));
      this.corners.halves.set(halves);
    }
    return { start, room };
  }

  private release(stretch: Stretch) {
    const { start, room } = stretch;
    for (let index = 0; index < room; index++) this.corners.clear(start + index);
    this.markChanged(stretch);
    const others = this.freeStretches.get(room);
    if (others) others.push(stretch);
    else this.freeStretches.set(room, [stretch]);
  }

  private markChanged({ start, room }: Stretch) {
    this.changedFrom = Math.min(this.changedFrom, start);
    this.changedTo = Math.max(this.changedTo, start + room);
  }

  /** Called by `App` before it draws each frame. */
  upload() {
    if (this.end === 0) return;
    this.view ??= this.makeView();
    const { geometry, shader } = this.view;
    const { corners, places } = this;
    const resources = shader?.resources ?? {};
    for (const [index, name] of sheets.entries())
      resources[name] = (glyphSheets.at(index)?.texture ?? Texture.EMPTY).source;
    geometry.indexCount = 6 * this.end;
    const buffer = geometry.getBuffer('aCorner');
    if (buffer.data !== corners.tags) {
      buffer.data = corners.tags;
      geometry.indexBuffer.data = corners.indices;
    } else if (this.changedTo > 0)
      buffer.update(PICTURE * (this.changedTo - this.changedFrom), PICTURE * this.changedFrom);
    this.changedFrom = Infinity;
    this.changedTo = 0;
    const map: BufferImageSource = resources['uPlaces'];
    if (map.resource !== places) {
      resources['uPlaces'] = placesMap(places);
      map.destroy();
    } else if (this.hasMoved) map.update();
    this.hasMoved = false;
  }

  private makeView() {
    const { tags, indices } = this.corners;
    const buffer = new Buffer({ data: tags, usage: BufferUsage.VERTEX | BufferUsage.COPY_DST });
    const part = { buffer, stride: 16 };
    const geometry = new Geometry({
      attributes: {
        aCorner: { ...part, format: 'sint16x2', offset: 0 },
        aPart: { ...part, format: 'unorm16x2', offset: 4 },
        aColour: { ...part, format: 'unorm8x4', offset: 8 },
        aTag: { ...part, format: 'float32', offset: 12 },
      },
      indexBuffer: indices,
    });
    const resources = {
      ...Object.fromEntries(sheets.map((name) => [name, Texture.EMPTY.source])),
      uPlaces: placesMap(this.places),
    };
    const shader = new Shader({ glProgram: GlProgram.from({ vertex, fragment, name: 'tags' }), resources });
    const view = new Mesh({ geometry, shader });
    this.node.addView(view);
    return view;
  }
}

const placesMap = (resource: TypedArray) =>
  new BufferImageSource({
    resource,
    width: ROW,
    height: resource.length / PLACE / ROW,
    format: 'rgba32float',
    alphaMode: 'no-premultiply-alpha',
    scaleMode: 'nearest',
  });
