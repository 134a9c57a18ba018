import { Mesh, MeshGeometry, type Texture } from 'pixi.js';

/** How much of a picture is seen. */
export interface Fill {
  readonly kind: 'horizontal' | 'vertical' | 'radial';
  /**
   * Radial: where it begins, in turns anticlockwise from three o'clock; 0.25 is the top.
   * Bars: 0 begins at the left or the bottom, 1 at the right or the top.
   */
  readonly start: number;
  /** 0 to 1; radial also negative for clockwise. */
  readonly range: number;
}

/** A sector needs at most the centre, both ends and four corners between them. */
const MAX_VERTICES = 7;
/** Directions of the four corners, in turns anticlockwise from three o'clock. */
const CORNER_TURNS = [0.125, 0.375, 0.625, 0.875];

/**
 * The corners of the visible part of a picture: a bar, or a sector as on a button that isn't ready yet. They count from
 * 0 to 1 across the picture, y down, and form a triangle fan around the first one.
 */
export function fillVertices({ kind, start, range }: Fill): [number, number][] {
  const visibleFraction = Math.max(-1, Math.min(1, range));
  if (!visibleFraction) return [];
  if (kind !== 'radial') {
    const length = Math.abs(visibleFraction);
    const [from, to] = start > 0.5 ? [1 - length, 1] : [0, length];
    if (kind === 'horizontal') return [[from, 0], [to, 0], [to, 1], [from, 1]]; // biome-ignore format: a box
    return [[0, 1 - to], [1, 1 - to], [1, 1 - from], [0, 1 - from]]; // biome-ignore format: a box
  }
  // A sector with a negative range extends clockwise from its start.
  const from = Math.min(start, start + visibleFraction);
  const to = Math.max(start, start + visibleFraction);
  const turns = [from];
  for (let fullTurn = Math.floor(from); fullTurn <= to; fullTurn++)
    for (const corner of CORNER_TURNS)
      if (fullTurn + corner > from && fullTurn + corner < to) turns.push(fullTurn + corner);
  turns.push(to);
  return [[0.5, 0.5], ...turns.map(pointOnBorder)];
}

/** Where one side of a sector meets the border of the picture. `turn` is the side's direction in full turns. */
function pointOnBorder(turn: number): [number, number] {
  const x = Math.cos(turn * 2 * Math.PI);
  const y = -Math.sin(turn * 2 * Math.PI);
  const distance = 0.5 / Math.max(Math.abs(x), Math.abs(y));
  return [0.5 + x * distance, 0.5 + y * distance];
}

/** A picture of which only a part is drawn. It is batched with the sprites around it, unlike one with a mask. */
export class FilledSprite extends Mesh<MeshGeometry> {
  constructor(texture: Texture) {
    // The visible part is drawn as triangles that all begin at its first point.
    const indices = Array.from({ length: MAX_VERTICES - 2 }, (_, i) => [0, i + 1, i + 2]).flat();
    super({
      texture,
      geometry: new MeshGeometry({
        positions: new Float32Array(MAX_VERTICES * 2),
        uvs: new Float32Array(MAX_VERTICES * 2),
        indices: new Uint32Array(indices),
      }),
    });
  }

  /** Draws into a box of this size, from its upper left corner. */
  draw(fill: Fill, width: number, height: number) {
    const { positions, uvs } = this.geometry;
    const { x0, y0, x1, y1, x3, y3 } = this.texture.uvs;
    const vertices = fillVertices(fill);
    for (let i = 0; i < MAX_VERTICES; i++) {
      // Unused points lie on the last one.
      const [x, y] = vertices[Math.min(i, vertices.length - 1)] ?? [0, 0];
      positions[i * 2] = x * width;
      positions[i * 2 + 1] = y * height;
      uvs[i * 2] = x0 + (x1 - x0) * x + (x3 - x0) * y;
      uvs[i * 2 + 1] = y0 + (y1 - y0) * x + (y3 - y0) * y;
    }
    this.geometry.getBuffer('aPosition').update();
    this.geometry.getBuffer('aUV').update();
    this.onViewUpdate();
  }
}
