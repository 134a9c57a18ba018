import type { Field, Form } from './form';

/** Width of a cell of the grid, in units of the model. */
const cell = 1.6;
/** Distances are cut off here: a form farther away changes neither light nor shadow. */
const mostFar = 9;

/**
 * The distance from any point to the nearest form. It is read thousands of times, so it is worked out once for the
 * corners of a grid, and mixed from them for the points between.
 */
export const spaceAround = (forms: readonly Form[]): Field => {
  const low = [0, 1, 2].map((axis) => Math.min(...forms.map((f) => (f.middle[axis] ?? 0) - f.reach)) - cell * 2);
  const high = [0, 1, 2].map((axis) => Math.max(...forms.map((f) => (f.middle[axis] ?? 0) + f.reach)) + cell * 2);
  const toGrid = (value: number, axis: number) => (value - (low[axis] ?? 0)) / cell;
  const [x0 = 0, y0 = 0, z0 = 0] = low;
  const counts = high.map((end, axis) => Math.ceil(toGrid(end, axis)) + 1);
  const [countX = 1, countY = 1, countZ = 1] = counts;
  const distances = new Float32Array(countX * countY * countZ).fill(mostFar);
  for (const { middle, reach, distance } of forms) {
    const from = middle.map((value, axis) => Math.max(0, Math.floor(toGrid(value - reach - mostFar, axis))));
    const to = middle.map((value, axis) =>
      Math.min(counts[axis] ?? 0, Math.ceil(toGrid(value + reach + mostFar, axis)) + 1),
    );
    for (let k = from[2] ?? 0; k < (to[2] ?? 0); k++)
      for (let j = from[1] ?? 0; j < (to[1] ?? 0); j++)
        for (let i = from[0] ?? 0; i < (to[0] ?? 0); i++) {
          const x = x0 + i * cell;
          const y = y0 + j * cell;
          const z = z0 + k * cell;
          const corner = (k * countY + j) * countX + i;
          const nearest = distances[corner] as number;
          // Farther from the middle than this, the form can't be nearer than the nearest so far.
          const limit = reach + nearest;
          if ((x - middle[0]) ** 2 + (y - middle[1]) ** 2 + (z - middle[2]) ** 2 > limit * limit) continue;
          const here = distance(x, y, z);
          if (here < nearest) distances[corner] = here;
        }
  }
  return (x, y, z) => {
    const gridX = toGrid(x, 0);
    const gridY = toGrid(y, 1);
    const gridZ = toGrid(z, 2);
    const i = Math.floor(gridX);
    const j = Math.floor(gridY);
    const k = Math.floor(gridZ);
    const isInside = i >= 0 && j >= 0 && k >= 0 && i < countX - 1 && j < countY - 1 && k < countZ - 1;
    if (!isInside) return mostFar;
    const corner = (k * countY + j) * countX + i;
    const layer = (start: number) =>
      mix(
        mix(distances[start], distances[start + 1], gridX - i),
        mix(distances[start + countX], distances[start + countX + 1], gridX - i),
        gridY - j,
      );
    return mix(layer(corner), layer(corner + countX * countY), gridZ - k);
  };
};

const mix = (a = 0, b = 0, t: number) => a + (b - a) * t;
