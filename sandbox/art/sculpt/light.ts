import { dot, type Point } from './form';
import type { Look } from './look';

/** Towards the key light, the warm light in front, as the viewer sees it. It alone casts shadows. */
export const toKeyLight: Point = [-0.47, 0.62, 0.63];
const toSideLights: readonly Point[] = [
  [-0.86, -0.3, 0.4],
  [0.9, -0.3, 0.3],
];
const toBackLight: Point = [0.55, 0.42, -0.72];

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

/** Rises smoothly from 0 at `from` to 1 at `to`. */
const soft = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

/** How much of the light reaches a surface point, from 0 to 1. */
interface Exposure {
  /** Of the key light. */
  key: number;
  /** Of all other light. */
  around: number;
}

/** The colour of a surface point. `normal` points away from the surface, as the viewer sees it. */
export const shade = (
  { base, shine, glow = 0 }: Look,
  normal: Point,
  exposure: Exposure,
  lighting: Lighting,
): readonly [red: number, green: number, blue: number] => {
  const [x, y, z] = normal;
  const { key, around } = exposure;
  const facing = dot(normal, toKeyLight);
  const lit = soft(-0.2, 1, facing) * key;
  const fill = (0.55 + 0.35 * y + 0.2 * z) * around;
  let aside = 0;
  for (const toLight of toSideLights) aside += Math.max(0, dot(normal, toLight)) ** 1.5 * around;
  const behind = Math.max(0, dot(normal, toBackLight) + 0.1) ** 1.3 * around;
  // How directly the surface mirrors the key light to the viewer.
  const mirroring = Math.max(0, (x * toKeyLight[0] + y * toKeyLight[1] + z * (toKeyLight[2] + 1)) / 1.8);
  const metal = soft(0.3, 0.8, shine);
  const highlight = metal > 0 ? mirroring ** 60 * 1.1 : mirroring ** (6 + shine * 40) * (0.07 + shine * 0.3);
  const gloss = highlight * (0.2 + 0.8 * key);
  // Metal mirrors the hall: a bright band above the horizon, the dark floor below, fire at both sides.
  const up = 2 * z * y;
  const across = Math.abs(2 * z * x);
  const room = 0.16 + 0.95 * soft(-0.05, 0.4, up) * (1 - 0.65 * soft(0.5, 0.98, up)) + 0.2 * soft(-0.3, -0.9, up);
  const fire = soft(0.5, 0.98, across) * soft(-0.7, 0, up) * 0.5;
  const channel = (i: 0 | 1 | 2) => {
    const own = base[i] / 255;
    const light = lighting.key[i] * lit + lighting.fill[i] * fill + lighting.aside[i] * aside;
    const matt = own * light;
    const mirrored =
      own * ((room + lit * 0.35) * (0.35 + 0.65 * around) * (1.1 - i * 0.02) + 2 * lighting.aside[i] * fire * around);
    let tone = matt + (mirrored * 1.25 - matt) * metal * 0.85;
    tone += lighting.behind[i] * behind * (0.25 + own * 0.8);
    tone += gloss * 1.16 * lighting.key[i];
    tone += (own * 1.15 + 0.1 - tone) * glow;
    // Bright tones are pressed together, so that they never quite reach white.
    return 255 * (tone < 0.7 ? tone : 1 - 0.3 * Math.exp((0.7 - tone) / 0.3));
  };
  return [channel(0), channel(1), channel(2)];
};
