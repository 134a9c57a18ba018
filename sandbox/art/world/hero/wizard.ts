import { add, ball, bone, limb, type Point, placed } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import { egg, fist, head, held, materials, neck, onHead, palm, personOf } from './body';
import { beard, knot, locks, longHair, ring, scalp, silver } from './hair';
import { type Hero, type Sex, sides } from './hero';
import { robeSuit } from './robe-suit';
import type { Arm } from './suit';

const { gold, thread } = materials;
const indigo = look('#28357c');
const crimson = look('#8e2226');
const flame = look('#ff9a30', 0, 0.9);
const wood = look('#4a2c20', 0.3);

export const wizard = (sex: Sex): Hero => {
  const who = personOf(1, sex);
  const wide = sex ? 15.5 : 19.5;
  const waist = sex ? 11 : 13.6;
  const mane = sex ? look('#352038', 0.25) : silver;
  const leftWrist: Point = [-wide - 24, 124, 20];
  const rightWrist: Point = [wide + 25, 128, 16];
  const left: Arm = [[-wide, 144, -1], [-wide - 12, 121, 2], leftWrist];
  const right: Arm = [[wide, 144, -1], [wide + 11, 120, 2], rightWrist];
  const staffHand: Point = add(leftWrist, [-1.5, 2, 6]);
  const staffUp: Point = [-0.05, 1, -0.02];
  const staff = held(staffHand, staffUp);
  const openHand: Point = add(rightWrist, [2, 3, 6]);

  const suit = robeSuit({ main: indigo, second: crimson, trim: thread }, { sex, wide, waist, stance: 9 });

  return {
    shoulders: [left[0], right[0]],
    flames: [
      { at: add(openHand, [1, 4, 3]), high: 26 },
      { at: add(staffHand, [-3, 56, -1]), high: 22 },
    ],
    parts: {
      backHair: onHead([longHair(sex ? 58 : 40, 6.4, mane)]),
      legs: suit.legs,
      trunk: [neck(who), ...suit.trunk],
      leftArm: [
        ...suit.sleeve(left),
        fist(staffHand, staffUp, leftWrist, who),
        { look: wood, forms: [placed(bone([0, -112, 0], 1.5, [0, 50, 0], 1.7), staff)] },
        {
          look: gold,
          blend: 1.2,
          forms: [
            placed(bone([0, 46, 0], 2.4, [0, 52, 0], 3), staff),
            placed(ball([0, -112, 0], 2.2), staff),
            ...sides.flatMap((s) =>
              limb([s * 1, 52, 0, 1.6], [s * 7, 58, 0, 1.4], [s * 8, 66, 0, 1.1], [s * 4.6, 73, 0, 0.4]).map((form) =>
                placed(form, staff),
              ),
            ),
          ],
        },
        { look: flame, forms: [placed(ball([0, 62.5, 0], 4.8), staff)] },
      ],
      rightArm: [...suit.sleeve(right), palm(openHand, [0.35, 0.25, 1], [0, -1, 0.1], who, -0.5)],
      head: onHead([
        head(who),
        scalp(sex ? 'parted' : 'back', mane),
        locks(sex ? 143 : 150, mane),
        knot([0, 184, -3], sex ? 4.4 : 3.6, mane),
        // Crown with a flame.
        {
          look: gold,
          forms: [
            ring([0, 181, -2.6], 4.4, 1.5),
            ...[-1, 0, 1].map((k) =>
              bone(
                [k * 3.4, 182, 1.6 - Math.abs(k) * 1.6],
                0.9,
                [k * 5, 188 - Math.abs(k) * 2, 1.4 - Math.abs(k) * 2],
                0.3,
              ),
            ),
          ],
        },
        { look: crimson, forms: [egg([0, 182, 2.4], [1.5, 2, 1])] },
        ...(sex ? [] : [beard(19, 'full', mane)]),
      ]),
    },
  };
};
