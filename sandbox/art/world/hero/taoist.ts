import { add, ball, bone, limb, type Point, placed, plate } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import { egg, fist, head, held, materials, neck, onHead, palm, personOf } from './body';
import { gownSuit } from './gown-suit';
import { crown, knot, locks, longHair, scalp } from './hair';
import type { Hero, Sex } from './hero';
import type { Arm } from './suit';

const { gold, thread } = materials;
const white = look('#c9c3b2');
const teal = look('#20776c');
const jade = look('#2f8a68', 0.3);
const paper = look('#f2cf5a', 0, 0.5);
const ink = look('#c0281c', 0, 0.4);
const wood = look('#4a2c20', 0.3);
const whiskHair = look('#e8e4da', 0.1);

export const taoist = (sex: Sex): Hero => {
  const who = personOf(2, sex);
  const wide = sex ? 15.5 : 20;
  const waist = sex ? 11 : 14.4;
  const leftWrist: Point = [-wide - 17, 124, 24];
  const rightWrist: Point = [wide + 12, 131, 22];
  const left: Arm = [[-wide, 144, -1], [-wide - 11, 120, 3], leftWrist];
  const right: Arm = [[wide, 144, -1], [wide + 9, 119, 3], rightWrist];
  const whiskHand: Point = add(leftWrist, [1, 2.6, 6]);
  const whiskUp: Point = [-0.55, 0.82, 0.1];
  const whisk = held(whiskHand, whiskUp);
  const signHand: Point = add(rightWrist, [-3, 5.5, 4.5]);
  const whiskTop = add(whiskHand, whiskUp, 24);

  const suit = gownSuit({ main: white, second: teal, trim: thread }, { sex, wide, waist, stance: 9 });

  return {
    shoulders: [left[0], right[0]],
    parts: {
      backHair: onHead([longHair(sex ? 60 : 26, sex ? 6 : 5)]),
      legs: suit.legs,
      trunk: [neck(who), ...suit.trunk],
      leftArm: [
        ...suit.sleeve(left),
        fist(whiskHand, whiskUp, leftWrist, who),
        { look: wood, forms: [placed(bone([0, -16, 0], 1.1, [0, 22, 0], 1.3), whisk)] },
        {
          look: gold,
          forms: [placed(bone([0, 20, 0], 1.9, [0, 25, 0], 2.2), whisk), placed(ball([0, -16, 0], 1.9), whisk)],
        },
        // The whisk's white hair, which falls from its end.
        {
          blend: 2.4,
          look: whiskHair,
          relief: (x, y, z) => 0.3 * Math.sin(x * 2.4 + z * 1.7 + Math.sin(y * 0.1) * 2),
          depth: 0.3,
          forms: [-1, 0, 1].flatMap((k) =>
            limb(
              [...whiskTop, 2.2],
              [...add(whiskTop, [-7 + k * 1.5, 1.4, k]), 2.6],
              [...add(whiskTop, [-12 + k * 2.4, -13, k * 2]), 2.8],
              [...add(whiskTop, [-13 + k * 3.4, -36 - k * 2, k * 2]), 2.2],
              [...add(whiskTop, [-11 + k * 4, -54 + k * 3, k * 2]), 0.3],
            ),
          ),
        },
      ],
      rightArm: [
        ...suit.sleeve(right),
        // Two fingers raised, the others bent.
        {
          ...palm(signHand, [-0.12, 1, 0.1], [0.25, 0, -1], who, 0),
          forms: [
            egg(add(signHand, [0, -2.5, 0]), [3.6, 3.8, 2.2]),
            ...[-0.9, 0.9].flatMap((k) =>
              limb(
                [...add(signHand, [k, 0, 0.4]), 1.15],
                [...add(signHand, [k * 0.9 - 0.6, 5.5, 0.6]), 1],
                [...add(signHand, [k * 0.8 - 1.1, 10, 0.4]), 0.75],
              ),
            ),
            ...[-2.8, 2.9].map((k) => bone(add(signHand, [k, -0.6, 1.4]), 1.2, add(signHand, [k * 0.8, -3.4, 3.2]), 1)),
            bone(add(signHand, [0, -4, 0]), 2.5, rightWrist, 2.5),
          ],
        },
      ],
      head: onHead([
        head(who),
        scalp(sex ? 'parted' : 'back'),
        locks(sex ? 146 : 154),
        knot([0, 182, -2.6], 3.8),
        ...crown((_x, y) => (y < 181.2 ? gold : jade), [0, 180, 0.6]),
      ]),
      charm: [
        // A paper charm that hovers over the fingers, with a red sign of three strokes and a ring.
        {
          look: (x, y) => {
            const across = x - signHand[0] - 5;
            const up = y - signHand[1] - 24;
            const isOnSign =
              Math.abs(across) < 0.5 ||
              (Math.abs(up - 4) < 0.5 && Math.abs(across) < 2.2) ||
              (Math.abs(up) < 0.5 && Math.abs(across) < 2.6) ||
              Math.abs(Math.hypot(across, up + 4.4) - 1.8) < 0.45;
            return isOnSign ? ink : paper;
          },
          forms: [
            placed(
              plate(
                [
                  [-3.6, -9],
                  [3.6, -9],
                  [3.6, 9],
                  [-3.6, 9],
                ],
                0.4,
                0.1,
              ),
              { origin: add(signHand, [5, 24, 1]), right: [1, 0.06, 0.1], up: [-0.06, 1, 0.1] },
            ),
          ],
        },
      ],
    },
  };
};
