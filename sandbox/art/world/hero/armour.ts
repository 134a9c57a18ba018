import { bone, customForm, type Point } from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, materials } from './body';
import { type Sex, sides } from './hero';

const { gold, steel } = materials;
const lacing = look('#6c1618');

const leafWidth = 3.9;
const leafHeight = 5.2;

/**
 * Where in its leaf a point of the armour lies: `across` runs from -0.5 to 0.5, `up` from 0 to 1. Every other row is
 * shifted by half a leaf.
 */
const placeInLeaf = (x: number, y: number, z: number) => {
  const around = Math.atan2(x, z) * 19;
  const row = Math.floor(y / leafHeight);
  const column = around / leafWidth + (row & 1) / 2;
  return { across: column - Math.floor(column) - 0.5, up: y / leafHeight - row };
};

/** Armour of small steel leaves in rows, laced with red cord. */
export const leaves = (base: Look): Pick<Piece, 'look' | 'relief' | 'depth'> => ({
  depth: 0.8,
  relief: (x, y, z) => {
    const { across, up } = placeInLeaf(x, y, z);
    return 0.75 * (1 - up) * (1 - (2 * Math.abs(across)) ** 4);
  },
  look: (x, y, z) => {
    const { across, up } = placeInLeaf(x, y, z);
    if (up > 0.82) return lacing;
    return Math.abs(across) < 0.1 && up < 0.5 && up > 0.2 ? gold : base;
  },
});

/** Bent plates over the shoulder, each with a golden rim. */
export const shoulderPlates = (
  s: -1 | 1,
  wide: number,
  { metal, trim, isPlain }: { metal: Look; trim: Look; isPlain: boolean },
): Piece[] => [
  ...[0, 1, 2].map((k): Piece => {
    const middle: Point = [s * (wide + 2.2 + k * 2.3), 145.5 - k * 4.6, -1];
    const size = 9.2 - k * 0.5;
    return {
      look: (x, y) => ((x - middle[0]) * s * 0.5 - (y - middle[1]) * 0.87 > 3.1 ? trim : metal),
      forms: [
        customForm(middle, size + 2, (x, y, z) => {
          const px = (x - middle[0]) * s;
          const py = y - middle[1];
          const pz = z - middle[2];
          const shell = Math.abs(Math.hypot(px * 1.04, py * 1.1, pz * 0.88) - size) - 0.7;
          return Math.max(shell, px * 0.5 - py * 0.87 - 4.6, -px * 0.8 - py * 0.6 - 4) * 0.9;
        }),
      ],
    };
  }),
  ...(isPlain ? [] : [{ look: trim, blend: 1.4, forms: beastHead([s * (wide + 4.4), 150.5, 6.8], s) }]),
];

/** A small golden beast's head: snout, brows and horns. */
export const beastHead = ([x, y, z]: Point, s: number) => [
  egg([x, y, z], [3.3, 3.2, 2.6]),
  egg([x + s * 0.4, y - 2.2, z + 1.8], [2, 1.6, 1.8]),
  ...sides.flatMap((k) => [
    bone([x + k * 1.5, y + 1.2, z + 2], 0.9, [x + k * 2.6, y + 2, z + 1.2], 0.6),
    bone([x + k * 1.8, y + 2.4, z], 1, [x + k * 3.6, y + 5.4, z - 1], 0.3),
  ]),
];

/** A round polished plate on one side of the breast. */
export const breastMirror = (s: -1 | 1, sex: Sex): Piece[] => {
  const at: Point = [s * (sex ? 6.2 : 7.6), 134, sex ? 11.2 : 10.6];
  const right: Point = [1, 0, -s * 0.38];
  return [
    { look: gold, forms: [egg(at, [5.3, 5.3, 1.7], right)] },
    { look: steel, blend: 1, forms: [egg([at[0] + s * 0.2, at[1], at[2] + 0.9], [3.9, 3.9, 1.6], right)] },
  ];
};
