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

/** Most points that a part can need: the centre, both ends and up to four corners between them. */
const POINTS = 7;
const CORNERS = [0.125, 0.375, 0.625, 0.875];

/** The shown part of a square from 0 to 1, y down, as a triangle fan around its first point. */
export function fanOf({ kind, start, range }: Fill): [number, number][] {
  const part = Math.max(-1, Math.min(1, range));
  if (!part) return [];
  if (kind !== 'radial') {
    const size = Math.abs(part);
    const [from, to] = start > 0.5 ? [1 - size, 1] : [0, size];
    if (kind === 'horizontal') return [[from, 0], [to, 0], [to, 1], [from, 1]]; // biome-ignore format: a box
    return [[0, 1 - to], [1, 1 - to], [1, 1 - from], [0, 1 - from]]; // biome-ignore format: a box
  }
  const from = Math.min(start, start + part);
  const to = Math.max(start, start + part);
  const turns = [from];
  for (let round = Math.floor(from); round <= to; round++)
    for (const corner of CORNERS) if (round + corner > from && round + corner < to) turns.push(round + corner);
  turns.push(to);
  return [[0.5, 0.5], ...turns.map(onBorder)];
}

/** Where a ray from the centre meets the border of the square. */
function onBorder(turn: number): [number, number] {
  const x = Math.cos(turn * 2 * Math.PI);
  const y = -Math.sin(turn * 2 * Math.PI);
  const reach = 0.5 / Math.max(Math.abs(x), Math.abs(y));
  return [0.5 + x * reach, 0.5 + y * reach];
}

/** A picture of which only a part is drawn. It is batched with the sprites around it, unlike one with a mask. */
export class FilledPicture extends Mesh<MeshGeometry> {
  constructor(texture: Texture) {
    const indices = Array.from({ length: POINTS - 2 }, (_, i) => [0, i + 1, i + 2]).flat();
    super({
      texture,
      geometry: new MeshGeometry({
        positions: new Float32Array(POINTS * 2),
        uvs: new Float32Array(POINTS * 2),
        indices: new Uint32Array(indices),
      }),
    });
  }

  /** Draws into a box of this size, from its upper left corner. */
  draw(fill: Fill, width: number, height: number) {
    const { positions, uvs } = this.geometry;
    const { x0, y0, x1, y1, x3, y3 } = this.texture.uvs;
    const fan = fanOf(fill);
    for (let i = 0; i < POINTS; i++) {
      // Unused points lie on the last one.
      const [x, y] = fan[Math.min(i, fan.length - 1)] ?? [0, 0];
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
