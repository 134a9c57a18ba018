import type { Point } from './form';
import type { Look } from './look';

/** Towards the warm light in front; it alone casts shadows. */
export const key: Point = [-0.47, 0.62, 0.63];
const fires: readonly Point[] = [
  [-0.86, -0.3, 0.4],
  [0.9, -0.3, 0.3],
];
const moon: Point = [0.55, 0.42, -0.72];

const warm = [1.06, 0.99, 0.86];
const dusk = [0.42, 0.38, 0.56];
const ember = [1, 0.5, 0.2];
const cold = [0.5, 0.62, 1];

const soft = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

/** The colour that a surface shows: `open` tells how much of the hall it sees, `sun` how much of the front light. */
export const shade = (
  { base, shine, glow = 0 }: Look,
  x: number,
  y: number,
  z: number,
  open: number,
  sun: number,
  into: Float32Array,
  at: number,
) => {
  const facing = x * key[0] + y * key[1] + z * key[2];
  const lit = soft(-0.2, 1, facing) * sun;
  const fill = (0.55 + 0.35 * y + 0.2 * z) * open;
  let fire = 0;
  for (const [fx, fy, fz] of fires) fire += Math.max(0, x * fx + y * fy + z * fz) ** 1.5 * open;
  const back = Math.max(0, x * moon[0] + y * moon[1] + z * moon[2] + 0.1) ** 1.3 * open;
  const half = Math.max(0, (x * key[0] + y * key[1] + z * (key[2] + 1)) / 1.8);
  const metal = soft(0.3, 0.8, shine);
  const gloss = (metal > 0 ? half ** 60 * 1.1 : half ** (6 + shine * 40) * (0.07 + shine * 0.3)) * (0.2 + 0.8 * sun);
  // Metal mirrors the hall: a bright band above the horizon, the dark floor below, fire at both sides.
  const up = 2 * z * y;
  const aside = Math.abs(2 * z * x);
  const hall = 0.16 + 0.95 * soft(-0.05, 0.4, up) * (1 - 0.65 * soft(0.5, 0.98, up)) + 0.2 * soft(-0.3, -0.9, up);
  const glare = soft(0.5, 0.98, aside) * soft(-0.7, 0, up) * 0.5;
  for (let i = 0; i < 3; i++) {
    const own = (base[i] ?? 0) / 255;
    const light = (warm[i] ?? 0) * lit * 1.15 + (dusk[i] ?? 0) * fill + (ember[i] ?? 0) * fire * 0.5;
    const matt = own * light;
    const mirrored =
      own * ((hall + lit * 0.35) * (0.35 + 0.65 * open) * (1.1 - i * 0.02) + (ember[i] ?? 0) * glare * open);
    let tone = matt + (mirrored * 1.25 - matt) * metal * 0.85;
    tone += (cold[i] ?? 0) * back * (0.25 + own * 0.8);
    tone += gloss * (warm[i] ?? 0);
    tone += (own * 1.15 + 0.1 - tone) * glow;
    into[at + i] = 255 * (tone < 0.7 ? tone : 1 - 0.3 * Math.exp((0.7 - tone) / 0.3));
  }
};
