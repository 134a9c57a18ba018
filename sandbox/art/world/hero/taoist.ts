import { above, add, ball, bone, field, limb, type Point, placed, plate } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { beard, boot, egg, fist, head, held, materials, neck, palm, type Sex, sides } from './body';
import { bell, beyondWrist, brocade, folds, sleeveFolds, wideSleeve } from './cloth';
import { combed, crown, falling, knot, locks } from './hair';
import type { Hero } from './hero';

const { gold, thread, leather } = materials;
const white = look('#c9c3b2');
const teal = look('#20776c');
const collar = look('#e4dfd2');
const inside = look('#14302e');
const deep = look('#123f44');
const jade = look('#2f8a68', 0.3);
const paper = look('#f2cf5a', 0, 0.5);
const wood = look('#4a2c20', 0.3);
const mane = look('#e8e4da', 0.1);

/** The two halves that turn round each other, on a disc of radius 1. */
const isLight = (x: number, y: number) => {
  const upper = Math.hypot(x, y - 0.5);
  const lower = Math.hypot(x, y + 0.5);
  if (upper < 0.16) return false;
  if (lower < 0.16) return true;
  return upper < 0.5 || (lower >= 0.5 && x < 0);
};

export const taoist = (sex: Sex): Hero => {
  const wide = sex ? 15.5 : 20;
  const waist = sex ? 11 : 14.4;
  const left: readonly [Point, Point, Point] = [
    [-wide, 144, -1],
    [-wide - 11, 120, 3],
    [-wide - 17, 124, 24],
  ];
  const right: readonly [Point, Point, Point] = [
    [wide, 144, -1],
    [wide + 9, 119, 3],
    [wide + 12, 131, 22],
  ];
  const whiskHand: Point = add(left[2], [1, 2.6, 6]);
  const up: Point = [-0.55, 0.82, 0.1];
  const whisk = held(whiskHand, up);
  const signHand: Point = add(right[2], [-3, 5.5, 4.5]);
  const top = add(whiskHand, up, 24);

  const sleeve = ([shoulder, elbow, wrist]: readonly [Point, Point, Point]): Piece => {
    const beyond = beyondWrist(elbow, wrist);
    return {
      blend: 4,
      relief: sleeveFolds,
      depth: 0.7,
      look: (x, y, z) => {
        const at = beyond(x, y, z);
        if (at > -6) return at > 1.6 ? inside : at > -1.5 ? thread : teal;
        return white;
      },
      forms: wideSleeve(shoulder, elbow, wrist, 38, sex ? 4.8 : 5.4),
    };
  };

  return {
    shoulders: [left[0], right[0]],
    parts: {
      backHair: sex ? [falling(66, 6)] : [falling(30, 5)],
      legs: [
        boot([-9, 8, -1], [-12, 3, 15], leather),
        boot([9, 8, -1], [13, 3, 14], leather),
        {
          look: (_x, y) => (y < 10 ? thread : y < 19 ? teal : white),
          forms: [
            bell({
              top: 108,
              bottom: 7,
              from: [waist, 10],
              to: [31, 24],
              fold: folds(10, 2.3, 2),
              sway: [-3, 0],
              hem: (a) => 1.2 * Math.sin(a * 4),
            }),
          ],
        },
        // Long vest of dark cloth with a broad border.
        {
          look: (x, y, z) => {
            const angle = Math.abs(Math.atan2(x, z));
            return angle < 0.5 || y < 36
              ? angle < 0.43 || y < 32.6
                ? thread
                : teal
              : brocade(Math.atan2(x, z) * 26, y, deep, teal, thread);
          },
          forms: [
            bell({
              top: 109,
              bottom: 30,
              from: [waist + 1, 11],
              to: [30, 23.6],
              thick: 0.8,
              fold: folds(10, 2.1, 2),
              sway: [-3, 0],
              open: (angle) => 0.38 - Math.abs(angle),
            }),
          ],
        },
        // The ends of the sash.
        ...sides.map(
          (s): Piece => ({
            look: (_x, y) => (y < 52 ? thread : teal),
            forms: limb([s * 1.4, 108, 12.6, 1.5], [s * 2.6, 84, 18, 1.7], [s * 3.4 - 2, 48, 22.5, 2]),
          }),
        ),
      ],
      trunk: [
        neck(sex),
        {
          blend: 6,
          look: (x, y, z) => {
            if (z < 0) return deep;
            // Crossed collar, one side over the other.
            const down = 151 - y;
            const over = x + 7.5 - down * 0.44;
            const under = 7.5 - x - down * 0.44;
            if (Math.abs(over) < 2.3) return Math.abs(over) < 1.3 ? teal : thread;
            if (over > 0 && Math.abs(under) < 2.3) return Math.abs(under) < 1.3 ? teal : thread;
            if (over > 0 && under > 0) return y > 128 ? collar : white;
            return Math.abs(x) > wide * 0.62 ? deep : white;
          },
          forms: [
            egg([0, 135, 0], [wide - 1.5, 14, 10]),
            above(egg([0, 118, 0], [waist - 0.4, 15, 9.4]), 107),
            above(egg([0, 106, 0], [waist + 1, 8, 10.5]), 107),
            ...(sex ? sides.map((s) => egg([s * 5.6, 133, 5.4], [5.6, 5.6, 5])) : []),
          ],
        },
        {
          look: (_x, y) => (Math.abs(y - 110) > 3 ? thread : teal),
          forms: [
            field([0, 110, 0], waist + 6, (x, y, z) =>
              Math.max((Math.hypot(x / (waist + 0.9), z / 10.9) - 1) * 11, Math.abs(y - 110) - 4),
            ),
          ],
        },
        {
          look: (x, y) => {
            const [px, py] = [x / 4.4, (y - 110) / 4.4];
            return Math.hypot(px, py) > 0.94 ? gold : isLight(px, py) ? white : deep;
          },
          forms: [egg([0, 110, 11], [5.4, 5.4, 1.7])],
        },
      ],
      leftArm: [
        sleeve(left),
        fist(whiskHand, up, left[2], sex),
        { look: wood, forms: [placed(bone([0, -16, 0], 1.1, [0, 22, 0], 1.3), whisk)] },
        {
          look: gold,
          forms: [placed(bone([0, 20, 0], 1.9, [0, 25, 0], 2.2), whisk), placed(ball([0, -16, 0], 1.9), whisk)],
        },
        // White hair that falls from its end.
        {
          blend: 2.4,
          look: mane,
          relief: (x, y, z) => 0.3 * Math.sin(x * 2.4 + z * 1.7 + Math.sin(y * 0.1) * 2),
          depth: 0.3,
          forms: [-1, 0, 1].flatMap((k) =>
            limb(
              [...top, 2.2],
              [...add(top, [-7 + k * 1.5, 1.4, k]), 2.6],
              [...add(top, [-12 + k * 2.4, -13, k * 2]), 2.8],
              [...add(top, [-13 + k * 3.4, -36 - k * 2, k * 2]), 2.2],
              [...add(top, [-11 + k * 4, -54 + k * 3, k * 2]), 0.3],
            ),
          ),
        },
      ],
      rightArm: [
        sleeve(right),
        // Two fingers raised, the others bent.
        {
          ...palm(signHand, [-0.12, 1, 0.1], [0.25, 0, -1], sex, 0),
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
            bone(add(signHand, [0, -4, 0]), 2.5, add(right[2], [0, 0, 0]), 2.5),
          ],
        },
      ],
      head: [
        head(sex),
        combed(sex),
        ...(sex ? [locks(140)] : [beard(9, false)]),
        knot([0, 182, -2.6], 3.8),
        ...crown((_x, y) => (y < 181.2 ? gold : jade), [0, 180, 0.6]),
      ],
      charm: [
        // A paper charm that hovers over the fingers.
        {
          look: (x, y) => {
            const u = x - signHand[0] - 5;
            const v = y - signHand[1] - 24;
            const sign =
              Math.abs(u) < 0.5 ||
              (Math.abs(v - 4) < 0.5 && Math.abs(u) < 2.2) ||
              (Math.abs(v) < 0.5 && Math.abs(u) < 2.6) ||
              Math.abs(Math.hypot(u, v + 4.4) - 1.8) < 0.45;
            return sign ? look('#c0281c', 0, 0.4) : paper;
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
