import { seededRandom } from '../../../data/random';
import { smoothstep } from '../../kit/interpolation';

/** Width and height of the noise in pixels. Beyond them it repeats. */
const NOISE_SIZE = 256;
/** Wraps a coordinate into the noise and drops its fraction. This works because the size is a power of two. */
const COORDINATE_MASK = NOISE_SIZE - 1;

/**
 * Value noise from 0 to 1 that repeats without a seam. Each octave interpolates a grid of random numbers, `gridSize` on
 * each side.
 */
const createNoise = (seed: string, octaves: readonly (readonly [gridSize: number, weight: number])[]): Float32Array => {
  const noise = new Float32Array(NOISE_SIZE * NOISE_SIZE);
  for (const [gridSize, weight] of octaves) {
    const random = seededRandom(`${seed}${gridSize}`);
    const grid = Float32Array.from({ length: gridSize * gridSize }, random);
    const stepsPerPixel = gridSize / NOISE_SIZE;
    for (let y = 0; y < NOISE_SIZE; y++)
      for (let x = 0; x < NOISE_SIZE; x++) {
        const gx = x * stepsPerPixel;
        const gy = y * stepsPerPixel;
        const x0 = Math.floor(gx);
        const y0 = Math.floor(gy);
        const x1 = (x0 + 1) % gridSize;
        const y1 = (y0 + 1) % gridSize;
        const tx = smoothstep(0, 1, gx - x0);
        const ty = smoothstep(0, 1, gy - y0);
        const gridValue = (column: number, row: number) => grid[row * gridSize + column] ?? 0;
        const top = gridValue(x0, y0) + (gridValue(x1, y0) - gridValue(x0, y0)) * tx;
        const bottom = gridValue(x0, y1) + (gridValue(x1, y1) - gridValue(x0, y1)) * tx;
        noise[y * NOISE_SIZE + x] = (noise[y * NOISE_SIZE + x] ?? 0) + (top + (bottom - top) * ty) * weight;
      }
  }
  return noise;
};

const cloudNoise = createNoise('clouds', [
  [4, 0.4],
  [8, 0.3],
  [16, 0.2],
  [32, 0.1],
]);
const grainNoise = createNoise('grain', [
  [64, 0.35],
  [128, 0.35],
  [256, 0.3],
]);

const readNoise = (noise: Float32Array, column: number, row: number) =>
  noise[(row & COORDINATE_MASK) * NOISE_SIZE + (column & COORDINATE_MASK)] ?? 0;

/** Noise with large soft patches, from 0 to 1, at a point in pixels. `scale` enlarges the patches. */
export const cloudNoiseAt = (x: number, y: number, scale: number): number => {
  const gx = x / scale;
  const gy = y / scale;
  const x0 = Math.floor(gx);
  const y0 = Math.floor(gy);
  const tx = gx - x0;
  const ty = gy - y0;
  const topLeft = readNoise(cloudNoise, x0, y0);
  const topRight = readNoise(cloudNoise, x0 + 1, y0);
  const bottomLeft = readNoise(cloudNoise, x0, y0 + 1);
  const bottomRight = readNoise(cloudNoise, x0 + 1, y0 + 1);
  return (
    topLeft +
    (topRight - topLeft) * tx +
    (bottomLeft - topLeft + (topLeft - topRight - bottomLeft + bottomRight) * tx) * ty
  );
};

/** Fine noise at a pixel, for the roughness of a surface, from 0 to 1. */
export const grainNoiseAt = (x: number, y: number): number => readNoise(grainNoise, x, y);

/** A random number from 0 to 1 that is always the same for the same place and `salt`. The large numbers only mix the bits. */
export const randomAt = (x: number, y: number, salt = 0): number => {
  let hash = Math.imul((x | 0) + 374761 * (salt + 1), 668265263) ^ Math.imul((y | 0) + 1274126177, 2246822519);
  hash = Math.imul(hash ^ (hash >>> 15), 2246822519);
  hash = Math.imul(hash ^ (hash >>> 13), 3266489917);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
};
