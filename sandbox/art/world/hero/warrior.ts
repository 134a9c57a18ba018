import { above, ball, bone, field, limb, type Point, placed, plate, type Station } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { beastHead, leaves, mirror, shoulderPlates } from './armour';
import { beard, boot, egg, fist, head, held, materials, neck, type Sex, sides } from './body';
import { bell, curtain, folds } from './cloth';
import { combed, falling, knot, locks, pinned } from './hair';
import type { Hero } from './hero';

const { gold, steel, leather, blade } = materials;
const red = look('#8c1c1b');
const darkRed = look('#571216');

export const warrior = (sex: Sex): Hero => {
  const wide = sex ? 17 : 22.5;
  const waist = sex ? 12 : 16;
  const hand: Point = [-wide - 20, 98, 16];
  const tip: Point = [-0.4, -0.88, 0.3];
  const sword = held(hand, tip, [0.9, -0.4, 0]);
  const rest: Point = [wide - 0.5, 103, 12.5];
  const sleeve = (...points: readonly Station[]): Piece => ({
    blend: 3,
    look: red,
    relief: (x, y, z) => 0.5 * Math.sin(y * 0.9 + x * 0.5 + Math.sin(z * 0.4)),
    depth: 0.6,
    forms: limb(...points),
  });
  const bracer = (from: Point, to: Point): Piece => ({
    blend: 1,
    look: (_x, y) => {
      const t = (y - to[1]) / (from[1] - to[1]);
      return t > 0.86 || t < 0.14 || Math.abs(t - 0.5) < 0.05 ? gold : steel;
    },
    forms: [bone(from, sex ? 4.7 : 5.7, to, sex ? 3.4 : 4.1)],
  });
  const elbows: readonly [Point, Point] = [
    [-wide - 13, 121, 0],
    [wide + 12, 121, -3],
  ];
  return {
    shoulders: [
      [-wide, 145, -1],
      [wide, 145, -1],
    ],
    parts: {
      cape: [
        {
          look: (x, y) => (y < 13 + Math.sin(x * 0.2) ? gold : y < 15.5 + Math.sin(x * 0.2) ? darkRed : red),
          forms: [curtain({ top: 150, bottom: 9, from: wide - 2, to: wide + 15, back: 9, swing: 8 })],
        },
      ],
      ...(sex && { backHair: [falling(52, 6)] }),
      legs: [
        ...sides.flatMap((s): Piece[] => [
          { blend: 3, look: leather, forms: limb([s * 9, 94, 0, 9], [s * 11.4, 52, 3, 6.2], [s * 14.5, 12, -1, 4.4]) },
          {
            blend: 2,
            look: (_x, y) => (y > 45 || Math.abs(y - 31) < 1.1 || y < 16 ? gold : steel),
            forms: [
              bone([s * 11.6, 45, 3], sex ? 6.1 : 6.8, [s * 14.5, 15, 0], sex ? 4.7 : 5.3),
              bone([s * 11.8, 50, 7], 3.2, [s * 11.8, 44, 7.6], 2.2),
            ],
          },
          boot([s * 14.5, 9, -1], [s * 20, 3.6, 13], leather),
        ]),
        {
          look: (_x, y) => (y < 45.5 ? gold : y < 47 ? darkRed : red),
          forms: [
            bell({
              top: 106,
              bottom: 42,
              from: [waist, 10],
              to: [27, 20],
              fold: folds(11, 1.7, 1),
              hem: (a) => Math.sin(a * 5),
            }),
          ],
        },
        {
          ...leaves(steel),
          forms: [
            bell({
              top: 108,
              bottom: 60,
              from: [waist + 1.8, 12.5],
              to: [28, 21],
              thick: 1,
              open: (angle, down) => 0.27 + down * 0.08 - Math.abs(angle),
              hem: (angle) => 4 * Math.cos(angle * 2.4),
            }),
          ],
        },
        // The hanging cloth between the plates.
        {
          look: (x, y, z) => {
            const edge = Math.abs(Math.atan2(x, z)) > 0.2 || y < 55;
            return edge || Math.hypot(x, (y - 76) * 0.6) < 2.4 ? gold : darkRed;
          },
          forms: [
            bell({
              top: 107,
              bottom: 52,
              from: [waist + 1, 12.6],
              to: [27, 22.2],
              thick: 0.7,
              open: (a) => Math.abs(a) - 0.25,
            }),
          ],
        },
      ],
      trunk: [
        neck(sex),
        {
          blend: sex ? 4 : 6,
          ...leaves(steel),
          forms: [
            egg([0, 135, 0], [wide - 2, 14, 11]),
            above(egg([0, 119, 0], [waist - 0.6, 15, 10]), 106),
            above(egg([0, 105, 0], [waist + 1.6, 8, 11.5]), 106),
            ...(sex ? sides.map((s) => egg([s * 6, 133.5, 6], [6.2, 6, 5.6])) : []),
          ],
        },
        ...sides.flatMap((s) => mirror(s, sex)),
        {
          look: leather,
          forms: [
            field([0, 108, 0], waist + 6, (x, y, z) => {
              const out = (Math.hypot(x / (waist + 1.9), z / 12.4) - 1) * 12;
              return Math.max(out, Math.abs(y - 108) - 2.7);
            }),
          ],
        },
        { look: gold, blend: 1.2, forms: beastHead([0, 108.5, 12.6], 0) },
        {
          blend: 3,
          look: red,
          relief: (x, y, z) => 0.5 * Math.sin(y * 1.7 + x * 0.3 - z * 0.2),
          depth: 0.5,
          forms: [
            field([0, 150, 0], 14, (x, y, z) => {
              const out = Math.hypot(x / 1.2, z * 1.05 + 1) - (sex ? 7 : 8.6);
              return Math.hypot(out, y - 149.4 + z * 0.28) - 3.1;
            }),
            egg([0, 145.6, 9], [5.4, 3.4, 3]),
          ],
        },
      ],
      leftArm: [
        sleeve([-wide, 144, -1, sex ? 5.2 : 6.6], [...elbows[0], sex ? 4.4 : 5.4]),
        bracer([elbows[0][0] - 1, 121, 1], [hand[0] + 2, 103, 13]),
        fist(hand, tip, [hand[0] + 2.4, 104, 12], sex),
        ...shoulderPlates(-1, wide),
        {
          look: (x, y) => (Math.abs((x - hand[0]) * 0.9 - (y - hand[1]) * 0.42) < 0.5 ? steel : blade),
          forms: [
            placed(
              plate(
                [
                  [-2.8, 6],
                  [3, 6],
                  [3.8, 30],
                  [6.6, 62],
                  [3, 75],
                  [-4.6, 84],
                  [-3.6, 60],
                  [-2.6, 30],
                ],
                0.9,
                0.1,
                3,
              ),
              sword,
            ),
          ],
        },
        {
          look: gold,
          blend: 1,
          forms: [
            placed(
              plate(
                [
                  [-7.5, 3.4],
                  [7.5, 3.4],
                  [5, 7.6],
                  [0, 9],
                  [-5, 7.6],
                ],
                1.8,
                0.6,
              ),
              sword,
            ),
            placed(ball([0, -12.4, 0], 2.4), sword),
          ],
        },
        { look: darkRed, forms: [placed(bone([0, -11, 0], 1.5, [0, 4, 0], 1.5), sword)] },
      ],
      rightArm: [
        sleeve([wide, 144, -1, sex ? 5.2 : 6.6], [...elbows[1], sex ? 4.4 : 5.4]),
        bracer([elbows[1][0], 119, -1], [rest[0] + 4.6, 106, 8.6]),
        fist(rest, [0.1, 0.3, 1], [rest[0] + 5, 106, 8], sex),
        ...shoulderPlates(1, wide),
      ],
      head: [
        head(sex),
        combed(sex),
        ...(sex ? [locks(146)] : [beard(5, true)]),
        knot([0, 184, -3], 3.9),
        pinned([0, 180.6, -2.6], 3.9, 7),
        // A band across the brow with a red stone.
        {
          look: (x, y, z) => (Math.hypot(x, y - 175.4) < 1.5 && z > 0 ? red : gold),
          forms: [
            field([0, 175, 0], 12, (x, y, z) => {
              const out = Math.abs(Math.hypot(x / 8.9, (z + 0.6) / 9.6) - 1) * 9 - 0.6;
              return Math.max(out, Math.abs(y - 175 - z * 0.05) - (1 + Math.max(0, 1.6 - Math.abs(x) * 0.5)), -z - 2);
            }),
          ],
        },
      ],
    },
  };
};
