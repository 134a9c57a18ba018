import { bone, customForm, limb } from '../../sculpt/form';
import { shaded } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { beastHead, breastMirror, leaves, shoulderPlates } from './armour';
import { egg, materials } from './body';
import { bell, folds } from './cloth';
import { sides } from './hero';
import { boots, sash, type Tailor, torso } from './suit';

const { leather } = materials;

/** Laced plates over a coat, greaves, bracers and beasts' heads on the shoulders. */
export const armourSuit: Tailor = ({ main, second, trim, isPlain = false }, build) => {
  const { sex, wide, waist, stance } = build;
  const dark = shaded(second, 0.6);
  return {
    legs: [
      ...boots(build, leather),
      ...sides.flatMap((s): Piece[] => [
        {
          blend: 3,
          look: leather,
          forms: limb([s * 9, 94, 0, 9], [s * (stance - 3), 52, 3, 6.2], [s * stance, 12, -1, 4.4]),
        },
        {
          blend: 2,
          look: (_x, y) => (y > 45 || Math.abs(y - 31) < 1.1 || y < 16 ? trim : main),
          forms: [
            bone([s * (stance - 2.9), 45, 3], sex ? 6.1 : 6.8, [s * stance, 15, 0], sex ? 4.7 : 5.3),
            bone([s * (stance - 2.7), 50, 7], 3.2, [s * (stance - 2.7), 44, 7.6], 2.2),
          ],
        },
      ]),
      {
        look: (_x, y) => (y < 45.5 ? trim : y < 47 ? dark : second),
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
        ...leaves(main),
        forms: [
          bell({
            top: 108,
            bottom: isPlain ? 70 : 60,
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
          return edge || Math.hypot(x, (y - 76) * 0.6) < 2.4 ? trim : dark;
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
      { blend: sex ? 4 : 6, ...leaves(main), forms: torso(build) },
      ...(isPlain ? [] : sides.flatMap((s) => breastMirror(s, sex))),
      sash(108, 2.7, waist + 0.6, leather),
      ...(isPlain
        ? [{ look: trim, forms: [egg([0, 108, 12.2], [3.4, 3.4, 1.6])] }]
        : [{ look: trim, blend: 1.2, forms: beastHead([0, 108.5, 12.6], 0) }]),
      {
        blend: 3,
        look: second,
        relief: (x, y, z) => 0.5 * Math.sin(y * 1.7 + x * 0.3 - z * 0.2),
        depth: 0.5,
        forms: [
          customForm([0, 150, 0], 14, (x, y, z) => {
            const out = Math.hypot(x / 1.2, z * 1.05 + 1) - (sex ? 7 : 8.6);
            return Math.hypot(out, y - 149.4 + z * 0.28) - 3.1;
          }),
          egg([0, 145.6, 9], [5.4, 3.4, 3]),
        ],
      },
    ],
    sleeve: ([shoulder, elbow, wrist]) => {
      const s = shoulder[0] < 0 ? -1 : 1;
      return [
        {
          blend: 3,
          look: second,
          relief: (x, y, z) => 0.5 * Math.sin(y * 0.9 + x * 0.5 + Math.sin(z * 0.4)),
          depth: 0.6,
          forms: limb([...shoulder, sex ? 5.2 : 6.6], [...elbow, sex ? 4.4 : 5.4]),
        },
        {
          blend: 1,
          look: (_x, y) => {
            const t = (y - wrist[1]) / (elbow[1] - wrist[1]);
            return t > 0.86 || t < 0.14 || Math.abs(t - 0.5) < 0.05 ? trim : main;
          },
          forms: [bone(elbow, sex ? 4.7 : 5.7, wrist, sex ? 3.4 : 4.1)],
        },
        ...shoulderPlates(s, wide, { metal: main, trim, isPlain }),
      ];
    },
  };
};
