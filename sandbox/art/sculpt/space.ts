import type { Form } from './form';

const cell = 1.6;
/** Distances are cut off here: a form farther away changes neither light nor shadow. */
export const mostFar = 9;

/** The distance from any point to the nearest form. It is read thousands of times, so a grid of it is made first. */
export const spaceAround = (forms: readonly Form[]) => {
  const low = [0, 1, 2].map((i) => Math.min(...forms.map((f) => (f.middle[i] ?? 0) - f.reach)) - cell * 2);
  const high = [0, 1, 2].map((i) => Math.max(...forms.map((f) => (f.middle[i] ?? 0) + f.reach)) + cell * 2);
  const [x0 = 0, y0 = 0, z0 = 0] = low;
  const [nx = 1, ny = 1, nz = 1] = high.map((end, i) => Math.ceil((end - (low[i] ?? 0)) / cell) + 1);
  const near = new Float32Array(nx * ny * nz).fill(mostFar);
  for (const { middle, reach, at } of forms) {
    const from = middle.map((m, i) => Math.max(0, Math.floor((m - reach - mostFar - (low[i] ?? 0)) / cell)));
    const to = middle.map((m, i) =>
      Math.min([nx, ny, nz][i] ?? 0, Math.ceil((m + reach + mostFar - (low[i] ?? 0)) / cell) + 1),
    );
    for (let k = from[2] ?? 0; k < (to[2] ?? 0); k++)
      for (let j = from[1] ?? 0; j < (to[1] ?? 0); j++)
        for (let i = from[0] ?? 0; i < (to[0] ?? 0); i++) {
          const x = x0 + i * cell;
          const y = y0 + j * cell;
          const z = z0 + k * cell;
          const here = (k * ny + j) * nx + i;
          const best = near[here] as number;
          const ball = reach + best;
          if ((x - middle[0]) ** 2 + (y - middle[1]) ** 2 + (z - middle[2]) ** 2 > ball * ball) continue;
          const d = at(x, y, z);
          if (d < best) near[here] = d;
        }
  }
  return (x: number, y: number, z: number) => {
    const fx = (x - x0) / cell;
    const fy = (y - y0) / cell;
    const fz = (z - z0) / cell;
    const i = Math.floor(fx);
    const j = Math.floor(fy);
    const k = Math.floor(fz);
    if (i < 0 || j < 0 || k < 0 || i >= nx - 1 || j >= ny - 1 || k >= nz - 1) return mostFar;
    const at = (k * ny + j) * nx + i;
    const u = fx - i;
    const v = fy - j;
    const w = fz - k;
    const front = at + nx * ny;
    return mix(
      mix(mix(near[at], near[at + 1], u), mix(near[at + nx], near[at + nx + 1], u), v),
      mix(mix(near[front], near[front + 1], u), mix(near[front + nx], near[front + nx + 1], u), v),
      w,
    );
  };
};

const mix = (a = 0, b = 0, t: number) => a + (b - a) * t;
