import { add, ball, between, bone, type Form, type Frame, limb, type Point, placed, unit } from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';

export type Sex = 0 | 1;

/** Left of the picture, right of the picture. */
export const sides = [-1, 1] as const;

export const materials = {
  skin: [look('#d9a179'), look('#f2c6a2')],
  gold: look('#b87f26', 0.85),
  thread: look('#b5842f', 0.35),
  steel: look('#66758c', 0.75),
  blade: look('#b4c2d2', 0.95),
  leather: look('#33262a', 0.3),
  hair: look('#19141c', 0.18),
} as const;

/** A ball that is pressed or stretched along its directions. */
export const egg = (origin: Point, size: Point, right: Point = [1, 0, 0], up: Point = [0, 1, 0]): Form =>
  placed(ball([0, 0, 0], 1), { origin, right, up }, size);

export const headAt: Point = [0, 168, 0.5];

/** A head; eyes, brows and mouth are painted on it later. */
export const head = (sex: Sex): Piece => {
  const jaw = sex ? 0.84 : 1.14;
  return {
    blend: 3,
    look: materials.skin[sex],
    forms: [
      egg([0, 170.5, -0.6], [8.3, 9.6, 9.3]),
      egg([0, 162.5, 1.6], [6.9 * jaw, 6.8, 7]),
      bone([-2 * jaw, 157.2, 4.6], sex ? 1.6 : 2.4, [2 * jaw, 157.2, 4.6], sex ? 1.6 : 2.4),
      bone([0, 167, 8], 0.5, [0, 163.4, 9.6], sex ? 0.75 : 1.1),
      ...sides.map((s) => egg([s * 8.1, 165.6, -1], [1.2, 2.7, 1.9])),
    ],
  };
};

export const neck = (sex: Sex): Piece => ({
  blend: 3,
  look: materials.skin[sex],
  forms: [bone([0, 160, -2], sex ? 3.9 : 5.4, [0, 145, -2], sex ? 4.8 : 7.2)],
});

/** Moustache and beard: `long` is how far it reaches below the chin. */
export const beard = (long: number, full: boolean, material: Look = materials.hair): Piece => ({
  blend: 1.4,
  look: material,
  relief: (x, y) => 0.2 * Math.sin(x * 3.4 + Math.sin(y * 0.3)),
  depth: 0.2,
  forms: [
    ...limb([0, 157.6, 7, full ? 3 : 1.6], [0, 156 - long * 0.4, 8.6, full ? 2.6 : 1.3], [0.6, 156 - long, 10.4, 0.3]),
    ...sides.flatMap((s) => limb([s * 0.7, 161.4, 9.3, 0.6], [s * 3.2, 160.2, 8.8, 0.65], [s * 4.6, 156.5, 8.2, 0.2])),
    ...(full
      ? sides.flatMap((s) => limb([s * 8.2, 165, 1.6, 1.1], [s * 7.2, 159, 3.4, 1.8], [s * 3, 155.6, 6, 2.4]))
      : []),
  ],
});

/** A closed hand around a rod that runs along `rod`; `palm` is where the wrist meets it. */
export const fist = (at: Point, rod: Point, wrist: Point, sex: Sex): Piece => {
  const along = unit(rod);
  const to = unit(add(wrist, at, -1));
  const across = unit([
    along[1] * to[2] - along[2] * to[1],
    along[2] * to[0] - along[0] * to[2],
    along[0] * to[1] - along[1] * to[0],
  ]);
  const thick = sex ? 0.85 : 1;
  const place = (out: number, side: number, length: number) => add(add(add(at, to, out), across, side), along, length);
  return {
    blend: 1.1,
    look: materials.skin[sex],
    forms: [
      bone(place(3.4, 0, 1.6), 2.9 * thick, place(3.4, 0, -1.6), 2.9 * thick),
      bone(place(4, 0, 0), 2.6 * thick, wrist, 2.5 * thick),
      ...[-1.5, -0.5, 0.5, 1.5].flatMap((k) =>
        sides.map((s) => bone(place(1.6, s * 2.7, k * 2.1), 1.15 * thick, place(-2, s * 1.9, k * 2.1), 1.1 * thick)),
      ),
    ],
  };
};

/** An open hand: fingers point along `ahead`, the palm looks against `back`. */
export const palm = (at: Point, ahead: Point, back: Point, sex: Sex, bent = 0.2): Piece => {
  const f = unit(ahead);
  const b = unit(back);
  const side: Point = [f[1] * b[2] - f[2] * b[1], f[2] * b[0] - f[0] * b[2], f[0] * b[1] - f[1] * b[0]];
  const thick = sex ? 0.82 : 1;
  const place = (ahead: number, across: number, out = 0) => add(add(add(at, f, ahead), side, across), b, out);
  return {
    blend: 1.1,
    look: materials.skin[sex],
    forms: [
      ...[-1.5, -0.5, 0.5, 1.5].flatMap((k) =>
        limb(
          [...place(-3, k * 1.2), 1.5 * thick],
          [...place(1.5, k * 1.9), 1.25 * thick],
          [...place(4.6, k * 2.1, -bent * 3), 1.05 * thick],
          [...place(7 - Math.abs(k - 0.5) * 0.6, k * 2.1, -bent * 8), 0.8 * thick],
        ),
      ),
      ...limb([...place(-2, 2.6), 1.5 * thick], [...place(1.6, 5), 1.2 * thick], [...place(4, 5.6), 0.9 * thick]),
    ],
  };
};

/** A boot with a raised toe. */
export const boot = (ankle: Point, toe: Point, material: Look): Piece => ({
  blend: 3,
  look: (_x, y) => (y < 2.2 ? sole : material),
  forms: [
    bone(add(ankle, [0, 6, 0]), 5.4, add(ankle, [0, -1, 0]), 4.6),
    bone(add(ankle, [0, -3.4, -1]), 4.3, between(ankle, toe, 0.7), 3.9),
    bone(between(ankle, toe, 0.7), 3.8, add(toe, [0, 1, 0]), 2.2),
  ],
});
const sole = look('#d8cdb8');

/** The frame of a thing held in a hand: its y runs along `up`. */
export const held = (origin: Point, up: Point, right: Point = [1, 0, 0]): Frame => ({
  origin,
  right: crossed(up, right),
  up,
});

/** `right` made upright to `up`. */
const crossed = (up: Point, right: Point): Point => {
  const u = unit(up);
  const along = u[0] * right[0] + u[1] * right[1] + u[2] * right[2];
  return unit(add(right, u, -along));
};
