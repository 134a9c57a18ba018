import type { Point } from './form';
import type { Look } from './look';

/** Towards the warm light in front; it alone casts shadows. */
export const key: Point = [-0.47, 0.62, 0.63];
const aside: readonly Point[] = [
  [-0.86, -0.3, 0.4],
  [0.9, -0.3, 0.3],
];
const behind: Point = [0.55, 0.42, -0.72];

type Rgb = readonly [number, number, number];

/** Colours of the light: the key light in front, light from all around, from low on both sides, and from behind. */
export interface Lighting {
  key: Rgb;
  fill: Rgb;
  aside: Rgb;
  behind: Rgb;
}

/** A hall at night, with fires at both sides and the moon in the window. */
export const hall: Lighting = {
  key: [0.89, 0.83, 0.72],
  fill: [0.42, 0.38, 0.56],
  aside: [0.5, 0.25, 0.1],
  behind: [0.5, 0.62, 1],
};
export const daylight: Lighting = {
  key: [1.02, 0.95, 0.8],
  fill: [0.62, 0.6, 0.62],
  aside: [0.14, 0.12, 0.08],
  behind: [0.3, 0.32, 0.36],
};

const soft = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

/**
 * Writes the colour of a surface point into `into`. (x, y, z) is the surface's normal, `open` how much light from all
 * around reaches the point, `sun` how much of the key light; both from 0 to 1.
 */
export const shade = (
  { base, shine, glow = 0 }: Look,
  x: number,
  y: number,
  z: number,
  open: number,
  sun: number,
  lighting: Lighting,
  into: Float32Array,
  at: number,
) => {
  const facing = x * key[0] + y * key[1] + z * key[2];
  const lit = soft(-0.2, 1, facing) * sun;
  const fill = (0.55 + 0.35 * y + 0.2 * z) * open;
  let fire = 0;
  for (const [fx, fy, fz] of aside) fire += Math.max(0, x * fx + y * fy + z * fz) ** 1.5 * open;
  const back = Math.max(0, x * behind[0] + y * behind[1] + z * behind[2] + 0.1) ** 1.3 * open;
  const half = Math.max(0, (x * key[0] + y * key[1] + z * (key[2] + 1)) / 1.8);
  const metal = soft(0.3, 0.8, shine);
  const gloss = (metal > 0 ? half ** 60 * 1.1 : half ** (6 + shine * 40) * (0.07 + shine * 0.3)) * (0.2 + 0.8 * sun);
  // Metal mirrors the hall: a bright band above the horizon, the dark floor below, fire at both sides.
  const up = 2 * z * y;
  const across = Math.abs(2 * z * x);
  const room = 0.16 + 0.95 * soft(-0.05, 0.4, up) * (1 - 0.65 * soft(0.5, 0.98, up)) + 0.2 * soft(-0.3, -0.9, up);
  const glare = soft(0.5, 0.98, across) * soft(-0.7, 0, up) * 0.5;
  for (let i = 0; i < 3; i++) {
    const own = (base[i] ?? 0) / 255;
    const light = (lighting.key[i] ?? 0) * lit + (lighting.fill[i] ?? 0) * fill + (lighting.aside[i] ?? 0) * fire;
    const matt = own * light;
    const mirrored =
      own *
      ((room + lit * 0.35) * (0.35 + 0.65 * open) * (1.1 - i * 0.02) + 2 * (lighting.aside[i] ?? 0) * glare * open);
    let tone = matt + (mirrored * 1.25 - matt) * metal * 0.85;
    tone += (lighting.behind[i] ?? 0) * back * (0.25 + own * 0.8);
    tone += gloss * 1.16 * (lighting.key[i] ?? 0);
    tone += (own * 1.15 + 0.1 - tone) * glow;
    into[at + i] = 255 * (tone < 0.7 ? tone : 1 - 0.3 * Math.exp((0.7 - tone) / 0.3));
  }
};
