import { add, ball, bone, type Form, field, limb, type Point, placed, plate } from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { leaves, mirror, shoulderPlates } from './armour';
import { boot, egg, fist, head, held, materials, neck, type Sex, sides } from './body';
import { bell, brocade, folds } from './cloth';
import { combed, crown, falling, knot, locks, pinned, silver } from './hair';

/** The paper doll and all that it can wear: it stands upright, its arms hang down. */

const { gold, thread, steel, leather, skin } = materials;

const build = (sex: Sex) => ({ wide: sex ? 16 : 20, waist: sex ? 11 : 14 });
const arm = (sex: Sex, s: -1 | 1): readonly [Point, Point, Point, Point] => {
  const { wide } = build(sex);
  return [
    [s * wide, 144, -1],
    [s * (wide + 9), 120, -2],
    [s * (wide + 12), 100, 6],
    [s * (wide + 12.6), 93, 9],
  ];
};

export interface Garment {
  cut: 'linen' | 'tunic' | 'armour' | 'robe';
  main: Look;
  second: Look;
  trim: Look;
}

const hems: Record<Garment['cut'], readonly [bottom: number, wide: number]> = {
  linen: [66, 20],
  tunic: [58, 24],
  armour: [58, 26],
  robe: [12, 31],
};

export const garment = ({ cut, main, second, trim }: Garment, sex: Sex): Piece[] => {
  const { wide, waist } = build(sex);
  const [bottom, flare] = hems[cut];
  const isArmour = cut === 'armour';
  const surface: Pick<Piece, 'look' | 'relief' | 'depth'> = isArmour
    ? leaves(main)
    : {
        look: (x, y, z) => {
          const isCollar = z > 0 && Math.abs(Math.abs(x) - Math.max(0, (y - 118) * 0.24)) < 1.7;
          return isCollar ? trim : main;
        },
      };
  const sleeves = sides.flatMap((s): Piece[] => {
    const [shoulder, elbow, wrist] = arm(sex, s);
    if (cut === 'linen')
      return [{ blend: 3, look: main, forms: [bone(shoulder, sex ? 5 : 6.4, elbow, sex ? 4.4 : 5.4)] }];
    const end = cut === 'robe' ? 8.4 : 5.2;
    return [
      {
        blend: 3,
        look: (_x, y) => (y < wrist[1] + 4 ? trim : isArmour ? second : main),
        relief: (x, y) => 0.22 * Math.sin(y * 0.6 + x * 0.4),
        depth: 0.3,
        forms: limb([...shoulder, sex ? 5.4 : 6.8], [...elbow, cut === 'robe' ? 6.6 : 5.6], [...wrist, end]),
      },
      ...(isArmour ? shoulderPlates(s, wide, main) : []),
    ];
  });
  return [
    ...sleeves,
    ...(isArmour ? sides.flatMap((s) => mirror(s, sex)) : []),
    {
      blend: 6,
      ...surface,
      forms: [
        egg([0, 135, 0], [wide - 0.5, 14.4, 11.4]),
        egg([0, 118, 0], [waist + 1, 15.4, 10.8]),
        ...(sex ? sides.map((s) => egg([s * 5.8, 133, 6], [6.2, 6.2, 5.6])) : []),
      ],
    },
    {
      ...(isArmour && leaves(main)),
      look: isArmour
        ? leaves(main).look
        : (x, y, z) => {
            if (y < bottom + 4) return trim;
            return cut === 'robe' ? brocade(Math.atan2(x, z) * 24, y, main, second, trim) : main;
          },
      forms: [
        bell({
          top: 110,
          bottom,
          from: [waist + 1, 11],
          to: [flare, flare * 0.76],
          ...(!isArmour && { fold: folds(9, 1.7, 0.8) }),
          hem: (a) => Math.sin(a * 4),
        }),
      ],
    },
    {
      look: (x, y) => (Math.hypot(x, y - 109) < 3.4 && cut !== 'linen' ? gold : second),
      forms: [
        field([0, 109, 0], waist + 7, (x, y, z) =>
          Math.max((Math.hypot(x / (waist + 2.4), z / 12.4) - 1) * 12, Math.abs(y - 109) - 3.2),
        ),
      ],
    },
    ...(cut === 'linen' ? [] : sides.map((s) => boot([s * 10, 9, -1], [s * 13, 3.4, 13], isArmour ? steel : leather))),
  ];
};

const linen: Garment = { cut: 'linen', main: look('#b5a586'), second: look('#6b3a2a'), trim: look('#8a7350') };
const festive: readonly Garment[] = [
  { cut: 'robe', main: look('#2f4f9c'), second: look('#4a6cc0'), trim: thread },
  { cut: 'robe', main: look('#9c3f78'), second: look('#c0649a'), trim: thread },
];

/** Body, face and underclothes, or festive dress; the hair is a layer of its own. */
export const doll = (sex: Sex, isFestive: boolean): Piece[] => [
  head(sex),
  neck(sex),
  // A shadow of short hair, for whoever has none.
  {
    look: look('#5a4238'),
    forms: [
      field([0, 172, -1], 11, (x, y, z) => {
        const cap = (Math.hypot(x / 8.5, (y - 170.6) / 9.8, (z + 0.7) / 9.5) - 1) * 8.5;
        return Math.max(cap, -(Math.hypot(x, (y - 165) * 0.82, z - 8.5) - 8.8), 163 - y);
      }),
    ],
  },
  ...sides.flatMap((s): Piece[] => {
    const [shoulder, elbow, wrist, hand] = arm(sex, s);
    return [
      {
        blend: 2,
        look: skin[sex],
        forms: limb([...shoulder, sex ? 4 : 5.2], [...elbow, sex ? 3.6 : 4.6], [...wrist, sex ? 2.6 : 3.4]),
      },
      fist(hand, [0.1, 0.2, 1], wrist, sex),
      { blend: 3, look: linen.trim, forms: limb([s * 8, 96, 0, 8.6], [s * 9.4, 52, 2, 6], [s * 10, 16, -1, 4.6]) },
      boot([s * 10, 9, -1], [s * 13, 3.4, 13], leather),
    ];
  }),
  ...garment((isFestive && festive[sex]) || linen, sex),
];

const unseen = (piece: Piece): Piece => ({ ...piece, isUnseen: true });

/** Hair by its style's number, as in the world. */
export const hairOf = (style: number, sex: Sex): Piece[] => {
  const colour = style === 2 ? silver : style === 1 ? look('#3a2018', 0.2) : materials.hair;
  return [
    ...(sex ? [falling(style === 1 ? 34 : 48, 5.4, colour)] : []),
    ...[head(sex), neck(sex)].map(unseen),
    combed(sex, colour),
    ...(sex ? [locks(146, colour)] : []),
    ...(style === 3 ? [] : [knot([0, 183, -3], 3.8, colour)]),
    ...(style === 0 ? [pinned([0, 180, -2.6], 3.9, 6)] : []),
  ];
};

/** What a hand holds, by the sign of its icon; it points down and a little outward. */
export const weapons: Readonly<Record<string, (main: Look, second: Look) => Piece[]>> = (() => {
  const frame = held(arm(0, -1)[3], [-0.34, -0.92, 0.18], [0.9, -0.34, 0]);
  // Long things stand beside the head.
  const upright = held(arm(0, -1)[3], [0.03, -1, 0.02]);
  const put = (...forms: Form[]) => forms.map((form) => placed(form, frame));
  const stand = (...forms: Form[]) => forms.map((form) => placed(form, upright));
  const hand = unseen(fist(arm(0, -1)[3], [0.1, 0.2, 1], arm(0, -1)[2], 0));
  const grip = (second: Look): Piece[] => [
    hand,
    { look: second, forms: put(bone([0, -11, 0], 1.5, [0, 4, 0], 1.5)) },
    { look: gold, blend: 1, forms: put(bone([-6.5, 4.6, 0], 1.5, [6.5, 4.6, 0], 1.5), ball([0, -12.4, 0], 2.3)) },
  ];
  const bladed =
    (outline: readonly (readonly [number, number])[]) =>
    (main: Look, second: Look): Piece[] => [{ look: main, forms: put(plate(outline, 0.9, 0.1, 2.6)) }, ...grip(second)];
  const shaft = (wood: Look, from: number, to: number, how = put): Piece => ({
    look: wood,
    forms: how(bone([0, from, 0], 1.4, [0, to, 0], 1.5)),
  });
  return {
    sword: bladed([
      [-2.6, 5],
      [2.6, 5],
      [2.4, 62],
      [0, 74],
      [-2.4, 62],
    ]),
    blade: bladed([
      [-2.6, 5],
      [2.8, 5],
      [4, 30],
      [7, 58],
      [3, 72],
      [-4.6, 80],
      [-3.4, 56],
      [-2.4, 28],
    ]),
    axe: (main, second) => [
      shaft(second, -34, 52),
      {
        look: main,
        forms: put(
          plate(
            [
              [1, 34],
              [6, 33],
              [17, 24],
              [20, 40],
              [17, 56],
              [6, 48],
              [1, 47],
            ],
            1.5,
            0.2,
            5,
          ),
        ),
      },
    ],
    staff: (main, second) => [
      shaft(second, -62, 66, stand),
      {
        look: gold,
        blend: 1.2,
        forms: stand(
          bone([0, -66, 0], 2.4, [0, -62, 0], 1.8),
          ...sides.map((s) => bone([s * 2, -66, 0], 1.3, [s * 7, -78, 0], 0.6)),
        ),
      },
      { look: { ...main, glow: 0.5 }, forms: stand(ball([0, -74, 0], 4.6)) },
    ],
    spear: (main, second) => [
      shaft(second, -64, 62, stand),
      {
        look: main,
        forms: stand(
          plate(
            [
              [0, -62],
              [4.4, -70],
              [0, -92],
              [-4.4, -70],
            ],
            1.2,
            0.1,
            2.4,
          ),
        ),
      },
      { look: look('#a02820'), blend: 2, forms: stand(egg([0, -60, 0], [4.4, 4, 4.4])) },
    ],
    bow: (main) => [
      {
        look: main,
        blend: 1,
        forms: put(...limb([0, -44, 0, 0.8], [9, -24, 0, 1.8], [3, 0, 0, 2], [9, 24, 0, 1.8], [0, 44, 0, 0.8])),
      },
      { look: look('#d8d0c0'), forms: put(bone([0, -44, 0], 0.4, [0, 44, 0], 0.4)) },
    ],
    whisk: (_main, second) => [
      shaft(second, -6, 24),
      {
        look: look('#e4dfd2'),
        blend: 2,
        relief: (x, y) => 0.3 * Math.sin(x * 2.2 + y * 0.4),
        depth: 0.3,
        forms: put(...limb([0, 24, 0, 2.4], [3, 44, 0, 4], [6, 62, 0, 1])),
      },
    ],
    fan: (main, second) => [
      {
        look: (x, y) => (Math.sin(Math.atan2(x + 33, y - 93) * 26) > 0 ? main : second),
        forms: put(
          plate(
            [
              [0, 0],
              [-22, 26],
              [-12, 36],
              [0, 39],
              [12, 36],
              [22, 26],
            ],
            0.8,
            0.2,
          ),
        ),
      },
    ],
  };
})();

/** What covers the head, by the sign of its icon. */
export const headgear: Readonly<Record<string, (main: Look, second: Look) => Piece[]>> = {
  helmet: (main) => [
    {
      look: (x, y) => (Math.abs(x) < 1.3 || y < 170.4 ? gold : main),
      forms: [
        field([0, 173, -1], 14, (x, y, z) => {
          const dome = Math.abs(Math.hypot(x / 10.4, (y - 170) / 12.4, (z + 0.8) / 11.4) - 1) * 10.4 - 0.9;
          const face = Math.max(168.6 - y, 4 - z);
          return Math.max(dome, Math.min(168.6 - y, Math.max(face, 158 - y)));
        }),
      ],
    },
    {
      look: look('#a3241c'),
      blend: 2,
      forms: limb([0, 183, -1, 1.6], [0, 190, -3, 3], [0, 188, -11, 2], [0, 178, -15, 0.6]),
    },
  ],
  hat: (main, second) => [
    {
      look: (x, y, z) => (Math.sin(Math.hypot(x, z) * 1.6 + y) > 0.6 ? second : main),
      forms: [
        field([0, 178, 0], 26, (x, y, z) =>
          Math.max(
            (Math.hypot(x, z) * 0.5 + (y - 190)) * 0.86,
            190 - y - Math.hypot(x, z) * 0.5 - 1.6,
            Math.hypot(x, z) - 24,
          ),
        ),
      ],
    },
  ],
  mask: (main) => crown(main, [0, 179, 1]),
};

/** A round shield before the other hand. */
export const shield = (main: Look): Piece[] => {
  const at = add(arm(0, 1)[3], [0, 4, 7]);
  return [
    {
      look: (x, y) => (Math.hypot(x - at[0], y - at[1]) > 15 ? gold : main),
      forms: [egg(at, [18, 18, 3.4], [1, 0, -0.25])],
    },
    { look: gold, forms: [egg(add(at, [0.6, 0, 2.6]), [5, 5, 3.4], [1, 0, -0.25])] },
  ];
};
