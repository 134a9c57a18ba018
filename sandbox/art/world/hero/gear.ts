import { add, ball, bone, customForm, type Form, limb, placed, plate, strand } from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, head, held, materials, onHead, personOf } from './body';
import { crown, ring } from './hair';
import { sides } from './hero';
import { hand, handAt } from './wardrobe';

const { gold } = materials;

/** Most weapons point down and a little outward from the hand. Long ones are held upright, beside the head. */
const downFrame = held(handAt(-1), [-0.34, -0.92, 0.18], [0.9, -0.34, 0]);
const uprightFrame = held(handAt(-1), [0.03, -1, 0.02]);
const pointingDown = (...forms: Form[]) => forms.map((form) => placed(form, downFrame));
const upright = (...forms: Form[]) => forms.map((form) => placed(form, uprightFrame));

/** The hand that hides a part of the grip. */
const holdingHand: Piece = { ...hand(-1, personOf(2, 1)), isUnseen: true };

const hilt = (grip: Look): Piece[] => [
  holdingHand,
  { look: grip, forms: pointingDown(bone([0, -11, 0], 1.5, [0, 4, 0], 1.5)) },
  {
    look: gold,
    blend: 1,
    forms: pointingDown(bone([-6.5, 4.6, 0], 1.5, [6.5, 4.6, 0], 1.5), ball([0, -12.4, 0], 2.3)),
  },
];

const bladed =
  (outline: readonly (readonly [number, number])[]) =>
  (main: Look, second: Look): Piece[] => [
    { look: main, forms: pointingDown(plate(outline, 0.9, 0.1, 2.6)) },
    ...hilt(second),
  ];

const shaft = (wood: Look, from: number, to: number, place = pointingDown): Piece => ({
  look: wood,
  forms: place(bone([0, from, 0], 1.4, [0, to, 0], 1.5)),
});

/** Weapons of the paper doll, by the symbol of their icon. */
export const weapons: Readonly<Record<string, (main: Look, second: Look) => Piece[]>> = {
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
      forms: pointingDown(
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
    shaft(second, -62, 66, upright),
    {
      look: gold,
      blend: 1.2,
      forms: upright(
        bone([0, -66, 0], 2.4, [0, -62, 0], 1.8),
        ...sides.map((s) => bone([s * 2, -66, 0], 1.3, [s * 7, -78, 0], 0.6)),
      ),
    },
    { look: { ...main, glow: 0.5 }, forms: upright(ball([0, -74, 0], 4.6)) },
  ],
  spear: (main, second) => [
    shaft(second, -64, 62, upright),
    {
      look: main,
      forms: upright(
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
    { look: look('#a02820'), blend: 2, forms: upright(egg([0, -60, 0], [4.4, 4, 4.4])) },
  ],
  bow: (main) => [
    {
      look: main,
      blend: 1,
      forms: pointingDown(...limb([0, -44, 0, 0.8], [9, -24, 0, 1.8], [3, 0, 0, 2], [9, 24, 0, 1.8], [0, 44, 0, 0.8])),
    },
    { look: look('#d8d0c0'), forms: pointingDown(bone([0, -44, 0], 0.4, [0, 44, 0], 0.4)) },
  ],
  whisk: (_main, second) => [
    shaft(second, -6, 24),
    {
      look: look('#e4dfd2'),
      blend: 2,
      relief: (x, y) => 0.3 * Math.sin(x * 2.2 + y * 0.4),
      depth: 0.3,
      forms: pointingDown(...limb([0, 24, 0, 2.4], [3, 44, 0, 4], [6, 62, 0, 1])),
    },
  ],
  fan: (main, second) => [
    {
      look: (x, y) => (Math.sin(Math.atan2(x + 33, y - 93) * 26) > 0 ? main : second),
      forms: pointingDown(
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

/** Modelled for a head of life size. */
const headwear: Readonly<Record<string, (main: Look, second: Look) => Piece[]>> = {
  helmet: (main) => {
    const dome = (x: number, y: number, z: number, size: number) =>
      (Math.hypot(x / 11.2, Math.max(0, y - 172) / 13.5, (z + 1) / 12) - size) * 11;
    return [
      { ...head(personOf(2, 0)), isUnseen: true },
      {
        look: (x, y, z) => {
          const isRim = y < 173.4 && y > 171 && z > 1;
          return isRim || Math.abs(x) < 1.2 || (z < 1.6 && z > 0.2 && y < 172) ? gold : main;
        },
        forms: [
          customForm([0, 170, -1], 24, (x, y, z) => {
            const shell = Math.max(dome(x, y, z, 1), -dome(x, y, z, 0.9));
            // Open for the face; the cheeks and the neck are guarded.
            const belowEdge = z > 1 ? 171 - y : 157.5 - y + Math.max(0, -z) * 0.2;
            return Math.max(shell, belowEdge) * 0.8;
          }),
        ],
      },
      { look: gold, forms: [ring([0, 184.4, -1], 3.4, 1), bone([0, 184, -1], 3, [0, 190, -1], 1)] },
      // A diadem over the brow.
      { look: gold, blend: 1, forms: [egg([0, 174.4, 11], [3.2, 4, 1.4]), bone([0, 177, 10.6], 1, [0, 181, 9], 0.4)] },
      {
        look: look('#a3241c'),
        relief: (x, y, z) => 0.3 * Math.sin(x * 2.4 + y + z),
        depth: 0.3,
        forms: strand([0, 189, -1, 1], [0, 195, -3, 2.6], [1, 193, -9, 3], [3, 184, -13, 2.2], [5, 174, -14, 0.3]),
      },
    ];
  },
  mask: (main) => crown(main, [0, 179, 1]),
  crown: (main, second) => [
    ...crown(main, [0, 178, 1]),
    { look: second, forms: [egg([0, 181.6, 3.4], [1.7, 1.9, 1])] },
    // Feathers that sway to both sides.
    ...sides.map(
      (s): Piece => ({
        look: (x, y) => (Math.hypot(x - s * 11, y - 194) < 1.8 ? gold : second),
        relief: (x, y) => 0.25 * Math.sin((y - s * x) * 2.2),
        depth: 0.25,
        forms: strand([s * 2, 182, -3, 0.6], [s * 5, 188, -4, 1.5], [s * 11, 194, -5, 2.8], [s * 17, 194, -5, 0.5]),
      }),
    ),
  ],
};

/** Hats and helmets of the paper doll, by the symbol of their icon. */
export const headgear = Object.fromEntries(
  Object.entries(headwear).map(([name, piecesOf]) => [
    name,
    (main: Look, second: Look) => onHead(piecesOf(main, second)),
  ]),
);

/** A round shield in front of the other hand. */
export const shield = (main: Look): Piece[] => {
  const at = add(handAt(1), [0, 4, 7]);
  return [
    {
      look: (x, y) => (Math.hypot(x - at[0], y - at[1]) > 15 ? gold : main),
      forms: [egg(at, [18, 18, 3.4], [1, 0, -0.25])],
    },
    { look: gold, forms: [egg(add(at, [0.6, 0, 2.6]), [5, 5, 3.4], [1, 0, -0.25])] },
  ];
};
