import { seededRandom } from '../../../data/random';

const size = 256;
const mask = size - 1;

/** Random values on a grid that repeats, smoothed several times over: from 0 to 1. */
const makeField = (seed: string, octaves: readonly (readonly [cells: number, weight: number])[]): Float32Array => {
  const field = new Float32Array(size * size);
  for (const [cells, weight] of octaves) {
    const random = seededRandom(`${seed}${cells}`);
    const grid = Float32Array.from({ length: cells * cells }, random);
    const step = cells / size;
    for (let y = 0; y < size; y++)
      for (let x = 0; x < size; x++) {
        const gx = x * step;
        const gy = y * step;
        const x0 = Math.floor(gx);
        const y0 = Math.floor(gy);
        const x1 = (x0 + 1) % cells;
        const y1 = (y0 + 1) % cells;
        const tx = ease(gx - x0);
        const ty = ease(gy - y0);
        const at = (i: number, j: number) => grid[j * cells + i] ?? 0;
        const top = at(x0, y0) + (at(x1, y0) - at(x0, y0)) * tx;
        const bottom = at(x0, y1) + (at(x1, y1) - at(x0, y1)) * tx;
        field[y * size + x] = (field[y * size + x] ?? 0) + (top + (bottom - top) * ty) * weight;
      }
  }
  return field;
};

const ease = (t: number) => t * t * (3 - 2 * t);

const clouds = makeField('clouds', [
  [4, 0.4],
  [8, 0.3],
  [16, 0.2],
  [32, 0.1],
]);
const grain = makeField('grain', [
  [64, 0.35],
  [128, 0.35],
  [256, 0.3],
]);

/** Large soft patches; the point is in pixels, `scale` in pixels for one step of the field. */
export const patch = (x: number, y: number, scale: number): number => {
  const gx = x / scale;
  const gy = y / scale;
  const x0 = Math.floor(gx);
  const y0 = Math.floor(gy);
  const tx = gx - x0;
  const ty = gy - y0;
  const a = clouds[(y0 & mask) * size + (x0 & mask)] ?? 0;
  const b = clouds[(y0 & mask) * size + ((x0 + 1) & mask)] ?? 0;
  const c = clouds[((y0 + 1) & mask) * size + (x0 & mask)] ?? 0;
  const d = clouds[((y0 + 1) & mask) * size + ((x0 + 1) & mask)] ?? 0;
  return a + (b - a) * tx + (c - a + (a - b - c + d) * tx) * ty;
};

/** Fine roughness of a surface at a pixel. */
export const rough = (x: number, y: number): number => grain[((y | 0) & mask) * size + ((x | 0) & mask)] ?? 0;

/** A random number from 0 to 1 that is always the same for the same place. */
export const chance = (x: number, y: number, salt = 0): number => {
  let h = Math.imul((x | 0) + 374761 * (salt + 1), 668265263) ^ Math.imul((y | 0) + 1274126177, 2246822519);
  h = Math.imul(h ^ (h >>> 15), 2246822519);
  h = Math.imul(h ^ (h >>> 13), 3266489917);
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296;
};
