import { above, add, ball, bone, field, limb, type Point, placed } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { beard, boot, egg, fist, head, held, materials, neck, palm, type Sex, sides } from './body';
import { bell, beyondWrist, brocade, folds, sleeveFolds, wideSleeve } from './cloth';
import { combed, falling, knot, locks, ring, silver } from './hair';
import type { Hero } from './hero';

const { gold, thread, leather } = materials;
const indigo = look('#28357c');
const blue = look('#4a5cb4');
const inside = look('#3c1016');
const night = look('#1d2258');
const crimson = look('#8e2226');
const flame = look('#ff9a30', 0, 0.9);
const wood = look('#4a2c20', 0.3);

/** Golden tongues of fire that rise from the hem. */
const flames = (x: number, y: number, z: number, hem: number) => {
  const angle = Math.atan2(x, z) * 3.5;
  const beat = Math.abs(angle - Math.round(angle)) * 2;
  const up = (y - hem) / 17;
  if (up < 0.16) return thread;
  if (up < 0.24) return crimson;
  const edge = (1 - up) * 0.75 - beat + 0.16 * Math.sin(up * 9);
  return up < 1 && edge > 0 ? (edge > 0.14 ? crimson : thread) : indigo;
};

/** Lower at the shoulders than in front. */
const mantleHem = (angle: number) => 5 * Math.cos(angle) ** 2 - 4;

export const wizard = (sex: Sex): Hero => {
  const wide = sex ? 15.5 : 19.5;
  const waist = sex ? 11 : 13.6;
  const mane = sex ? materials.hair : silver;
  const left: readonly [Point, Point, Point] = [
    [-wide, 144, -1],
    [-wide - 12, 121, 2],
    [-wide - 24, 124, 20],
  ];
  const right: readonly [Point, Point, Point] = [
    [wide, 144, -1],
    [wide + 11, 120, 2],
    [wide + 25, 128, 16],
  ];
  const staffHand: Point = add(left[2], [-1.5, 2, 6]);
  const staff = held(staffHand, [-0.05, 1, -0.02]);
  const openHand: Point = add(right[2], [2, 3, 6]);

  const sleeve = ([shoulder, elbow, wrist]: readonly [Point, Point, Point]): Piece => {
    const beyond = beyondWrist(elbow, wrist);
    return {
      blend: 4,
      relief: sleeveFolds,
      depth: 0.7,
      look: (x, y, z) => {
        const at = beyond(x, y, z);
        if (at > -5) return at > 1.6 ? inside : at > -1.5 ? thread : crimson;
        return brocade(x + z * 0.6, y, indigo, blue, thread);
      },
      forms: wideSleeve(shoulder, elbow, wrist, 34, sex ? 4.8 : 5.6),
    };
  };

  return {
    shoulders: [left[0], right[0]],
    flames: [
      { at: add(openHand, [1, 4, 3]), high: 26 },
      { at: add(staffHand, [-3, 56, -1]), high: 22 },
    ],
    parts: {
      backHair: [falling(sex ? 62 : 44, 6.4, mane)],
      legs: [
        boot([-9, 8, -1], [-12, 3, 15], leather),
        boot([9, 8, -1], [13, 3, 14], leather),
        {
          look: (x, y, z) => flames(x, y, z, 7),
          forms: [
            bell({
              top: 108,
              bottom: 7,
              from: [waist, 10],
              to: [33, 25],
              fold: folds(9, 2.4, 0.6),
              sway: [3, 0],
              hem: (a) => 1.4 * Math.sin(a * 4 + 1),
            }),
          ],
        },
        // The coat over it, open in front.
        {
          look: (x, y, z) => {
            const angle = Math.abs(Math.atan2(x, z));
            return angle < 0.42 + (108 - y) * 0.0007 || y < 27
              ? thread
              : brocade(Math.atan2(x, z) * 26, y, night, indigo, thread);
          },
          forms: [
            bell({
              top: 109,
              bottom: 24,
              from: [waist + 1, 11],
              to: [34, 26],
              thick: 0.8,
              fold: folds(9, 2.2, 0.6),
              sway: [3, 0],
              open: (angle, down) => 0.34 + down * 0.06 - Math.abs(angle),
              hem: (a) => 5 * Math.cos(a) + 4,
            }),
          ],
        },
      ],
      trunk: [
        neck(sex),
        {
          blend: 6,
          look: (x, y, z) => {
            const collar = Math.abs(Math.abs(x) - Math.max(0, (y - 112) * 0.26));
            return z > 0 && collar < 1.9 ? gold : z > 0 && Math.abs(x) < (y - 112) * 0.26 ? crimson : indigo;
          },
          forms: [
            egg([0, 135, 0], [wide - 1.5, 14, 10]),
            above(egg([0, 118, 0], [waist - 0.4, 15, 9.4]), 107),
            above(egg([0, 106, 0], [waist + 1, 8, 10.5]), 107),
            ...(sex ? sides.map((s) => egg([s * 5.6, 133, 5.4], [5.6, 5.6, 5])) : []),
          ],
        },
        // Sash with a hanging cord.
        {
          look: (_x, y) => (Math.abs(y - 111) > 3.8 ? gold : crimson),
          forms: [
            field([0, 111, 0], waist + 6, (x, y, z) =>
              Math.max((Math.hypot(x / (waist + 0.9), z / 10.9) - 1) * 11, Math.abs(y - 111) - 5),
            ),
          ],
        },
        { look: look('#e0473a', 0.8), forms: [egg([0, 111, 11.4], [2.6, 3.2, 1.6])] },
        { look: gold, forms: [egg([0, 111, 10.8], [4, 4.6, 1.6])] },
        // A collar over the shoulders, with a golden hem.
        {
          look: (x, y, z) => (y < 140.4 + mantleHem(Math.atan2(x, z)) ? thread : night),
          forms: [bell({ top: 151, bottom: 138, from: [7, 7.5], to: [wide + 5, 13], thick: 0.9, hem: mantleHem })],
        },
        {
          look: thread,
          forms: [
            bell({ top: 157, bottom: 149, from: [8.4, 8.4], to: [7, 7.4], thick: 0.7, open: (a) => 0.6 - Math.abs(a) }),
          ],
        },
      ],
      leftArm: [
        sleeve(left),
        fist(staffHand, [-0.05, 1, -0.02], left[2], sex),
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
      rightArm: [sleeve(right), palm(openHand, [0.35, 0.25, 1], [0, -1, 0.1], sex, -0.5)],
      head: [
        head(sex),
        combed(sex, mane),
        locks(sex ? 138 : 146, mane),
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
        ...(sex ? [] : [beard(26, true, mane)]),
      ],
    },
  };
};
