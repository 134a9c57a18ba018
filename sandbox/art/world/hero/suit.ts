import { above, bone, customForm, type Form, type Point } from '../../sculpt/form';
import type { Look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { boot, egg } from './body';
import { type Sex, sides } from './hero';

/** The body that a suit is made for, in centimetres: half the shoulders, half the waist, each foot from the middle. */
export interface Build {
  sex: Sex;
  wide: number;
  waist: number;
  stance: number;
}

export interface Colours {
  /** Plates or main cloth, second cloth, borders and buckles. */
  main: Look;
  second: Look;
  trim: Look;
  /** Of simple make, as beginners wear it. */
  isPlain?: boolean;
}

export type Arm = readonly [shoulder: Point, elbow: Point, wrist: Point];

/** Clothes from the collar to the boots. */
export interface Suit {
  legs: readonly Piece[];
  trunk: readonly Piece[];
  sleeve(arm: Arm): readonly Piece[];
}
export type Tailor = (colours: Colours, build: Build) => Suit;

/** Breast, waist and hips. */
export const torso = ({ sex, wide, waist }: Build): Form[] => [
  egg([0, 135, 0], [wide - 1.5, 14, 10.4]),
  ...sides.map((s) => bone([s * 4, 146.5, -1.6], 4, [s * (wide - 1), 143.4, -1], sex ? 4.6 : 5.6)),
  above(egg([0, 118, 0], [waist - 0.4, 15, 9.6]), 106.5),
  above(egg([0, 106, 0], [waist + 1.2, 8, 10.8]), 106.5),
  ...(sex ? sides.map((s) => egg([s * 5.7, 133.2, 5.7], [5.8, 5.8, 5.2])) : []),
];

export const boots = ({ stance }: Build, material: Look): Piece[] =>
  sides.map((s) => boot([s * stance, 8.6, -1], [s * (stance + 4.5), 3.4, 13.6], material));

/** A band of cloth or leather around the waist. */
export const sash = (y: number, half: number, waist: number, surface: Piece['look']): Piece => ({
  look: surface,
  forms: [
    customForm([0, y, 0], waist + 6, (x, py, z) =>
      Math.max((Math.hypot(x / (waist + 1.3), z / 11.6) - 1) * 11.4, Math.abs(py - y) - half),
    ),
  ],
});
