import { ball, bone, customForm, type Point, placed, plate } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import { armourSuit } from './armour-suit';
import { fist, head, held, materials, neck, onHead, personOf } from './body';
import { curtain } from './cloth';
import { beard, knot, locks, pinnedRing, ponytail, scalp } from './hair';
import type { Hero, Sex } from './hero';
import type { Arm } from './suit';

const { gold, steel, blade } = materials;
const red = look('#8c1c1b');
const brown = look('#3a2018', 0.25);
const darkRed = look('#571216');

export const warrior = (sex: Sex): Hero => {
  const who = personOf(0, sex);
  const wide = sex ? 17 : 22.5;
  const waist = sex ? 12 : 16;
  const suit = armourSuit({ main: steel, second: red, trim: gold }, { sex, wide, waist, stance: 14.5 });
  const swordHand: Point = [-wide - 20, 98, 16];
  const towardsTip: Point = [-0.4, -0.88, 0.3];
  const sword = held(swordHand, towardsTip, [0.9, -0.4, 0]);
  const restingHand: Point = [wide - 0.5, 103, 12.5];
  const left: Arm = [
    [-wide, 144, -1],
    [-wide - 13, 121, 0],
    [swordHand[0] + 2, 103, 13],
  ];
  const right: Arm = [
    [wide, 144, -1],
    [wide + 12, 121, -3],
    [restingHand[0] + 4.6, 106, 8.6],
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
      ...(sex && { backHair: onHead([ponytail(62, brown)]) }),
      legs: suit.legs,
      trunk: [neck(who), ...suit.trunk],
      leftArm: [
        ...suit.sleeve(left),
        fist(swordHand, towardsTip, [swordHand[0] + 2.4, 104, 12], who),
        {
          look: (x, y) => (Math.abs((x - swordHand[0]) * 0.9 - (y - swordHand[1]) * 0.42) < 0.5 ? steel : blade),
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
      rightArm: [...suit.sleeve(right), fist(restingHand, [0.1, 0.3, 1], [restingHand[0] + 5, 106, 8], who)],
      head: onHead([
        head(who),
        scalp(sex ? 'fringe' : 'back', sex ? brown : undefined),
        ...(sex ? [locks(156, brown)] : [beard(3.4, 'full')]),
        knot([0, 183, -3], 4.2, sex ? brown : undefined),
        pinnedRing([0, 181.4, -3], 4.4, 8),
        // A band across the brow with a red stone.
        {
          look: (x, y, z) => (Math.hypot(x, y - 175.6) < 1.5 && z > 0 ? red : gold),
          forms: [
            customForm([0, 175, 0], 13, (x, y, z) => {
              const out = Math.abs(Math.hypot(x / 9.5, (z + 0.9) / 10.1) - 1) * 9.8 - 0.6;
              return Math.max(out, Math.abs(y - 175 - z * 0.05) - (1 + Math.max(0, 1.6 - Math.abs(x) * 0.5)), -z - 2);
            }),
          ],
        },
      ]),
    },
  };
};
