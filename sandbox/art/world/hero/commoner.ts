import { add, bone, field, limb, type Point } from '../../sculpt/form';
import { look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { boot, egg, fist, head, materials, neck, type Sex, sides } from './body';
import { bell, folds } from './cloth';
import { combed, knot, locks, pinned } from './hair';

const { leather, thread, skin } = materials;

interface Clothes {
  main: ReturnType<typeof look>;
  second: ReturnType<typeof look>;
  trim: ReturnType<typeof look>;
}
const plain: Clothes = { main: look('#b5a586'), second: look('#6b3a2a'), trim: look('#8a7350') };
const festive: readonly Clothes[] = [
  { main: look('#2f4f9c'), second: look('#1f2f66'), trim: thread },
  { main: look('#9c3f78'), second: look('#5e2050'), trim: thread },
];

/** Somebody who stands upright with nothing in his hands, in linen or in festive dress. */
export const commoner = (sex: Sex, isFestive: boolean): Piece[] => {
  const { main, second, trim } = (isFestive ? festive[sex] : plain) ?? plain;
  const wide = sex ? 16 : 20;
  const waist = sex ? 11 : 14;
  const long = isFestive ? 12 : sex ? 50 : 66;
  const arm = (s: -1 | 1): Piece[] => {
    const [shoulder, elbow, wrist]: readonly Point[] = [
      [s * wide, 144, -1],
      [s * (wide + 9), 120, -2],
      [s * (wide + 12), 100, 6],
    ];
    if (!shoulder || !elbow || !wrist) return [];
    const end = isFestive ? wrist : elbow;
    return [
      {
        blend: 3,
        look: (_x, y) => (y < end[1] + 3 ? trim : main),
        relief: (x, y) => 0.22 * Math.sin(y * 0.6 + x * 0.4),
        depth: 0.5,
        forms: limb(
          [...shoulder, sex ? 5 : 6.4],
          [...elbow, isFestive ? 6 : 5],
          ...(isFestive ? [[...wrist, 7.4] as const] : []),
        ),
      },
      { blend: 2, look: skin[sex], forms: [bone(elbow, sex ? 3.6 : 4.6, wrist, sex ? 2.6 : 3.4)] },
      fist(add(wrist, [s * 0.6, -7, 3]), [0.1, 0.2, 1], wrist, sex),
    ];
  };
  return [
    head(sex),
    neck(sex),
    combed(sex),
    ...(sex ? [locks(144)] : []),
    knot([0, 183, -3], 3.8),
    ...(isFestive ? [pinned([0, 180, -2.6], 3.9, 7)] : []),
    ...sides.flatMap(arm),
    ...sides.flatMap((s): Piece[] => [
      {
        blend: 3,
        look: isFestive ? second : trim,
        forms: limb([s * 8, 96, 0, 8.6], [s * 9.4, 52, 2, 6], [s * 10, 16, -1, 4.6]),
      },
      boot([s * 10, 9, -1], [s * 13, 3.4, 13], leather),
    ]),
    {
      blend: 6,
      look: (x, y, z) => (z > 0 && Math.abs(Math.abs(x) - Math.max(0, (y - 118) * 0.24)) < 1.7 ? trim : main),
      forms: [
        egg([0, 135, 0], [wide - 1.5, 14, 10.5]),
        egg([0, 118, 0], [waist, 15, 9.8]),
        ...(sex ? sides.map((s) => egg([s * 5.8, 133, 5.4], [5.8, 5.8, 5.2])) : []),
      ],
    },
    {
      look: (_x, y) => (y < long + 4 ? trim : main),
      forms: [
        bell({
          top: 109,
          bottom: long,
          from: [waist, 10],
          to: isFestive ? [29, 22] : [22, 16],
          fold: folds(9, isFestive ? 2 : 1.3, 0.8),
          hem: (a) => Math.sin(a * 4),
        }),
      ],
    },
    {
      look: second,
      forms: [
        field([0, 109, 0], waist + 6, (x, y, z) =>
          Math.max((Math.hypot(x / (waist + 1.2), z / 11.2) - 1) * 11, Math.abs(y - 109) - 3.4),
        ),
      ],
    },
  ];
};
