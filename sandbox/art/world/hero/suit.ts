import type { Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { clipBelow, createRoundCone, createShape, type Point, type Shape } from '../../sculpt/shape';
import { createBoot, createEllipsoid } from './body';
import { FEMALE, type Sex, sides } from './hero';

/** The body that a suit is made for, in centimetres. */
export interface BodyMeasurements {
  sex: Sex;
  shoulderHalfWidth: number;
  waistHalfWidth: number;
  /** Distance of each foot from the middle of the body. */
  footOffset: number;
}

export interface SuitDesign {
  /** Of the plates or the main cloth. */
  main: Material;
  /** Of the second cloth. */
  second: Material;
  /** Of borders and buckles. */
  trim: Material;
  /** Of simple make, as beginners wear it. */
  isPlain?: boolean;
}

export type ArmJoints = readonly [shoulder: Point, elbow: Point, wrist: Point];

/** Clothes from the collar to the boots. */
export interface Suit {
  legs: readonly ModelPart[];
  trunk: readonly ModelPart[];
  createSleeve(arm: ArmJoints): readonly ModelPart[];
}
export type SuitFactory = (design: SuitDesign, measurements: BodyMeasurements) => Suit;

/** Chest, waist and hips. */
export const createTorso = ({ sex, shoulderHalfWidth, waistHalfWidth }: BodyMeasurements): Shape[] => [
  createEllipsoid([0, 135, 0], [shoulderHalfWidth - 1.5, 14, 10.4]),
  ...sides.map((side) =>
    createRoundCone(
      [side * 4, 146.5, -1.6],
      4,
      [side * (shoulderHalfWidth - 1), 143.4, -1],
      sex === FEMALE ? 4.6 : 5.6,
    ),
  ),
  clipBelow(createEllipsoid([0, 118, 0], [waistHalfWidth - 0.4, 15, 9.6]), 106.5),
  clipBelow(createEllipsoid([0, 106, 0], [waistHalfWidth + 1.2, 8, 10.8]), 106.5),
  ...(sex === FEMALE ? sides.map((side) => createEllipsoid([side * 5.7, 133.2, 5.7], [5.8, 5.8, 5.2])) : []),
];

export const createBoots = ({ footOffset }: BodyMeasurements, material: Material): ModelPart[] =>
  sides.map((side) => createBoot([side * footOffset, 8.6, -1], [side * (footOffset + 4.5), 3.4, 13.6], material));

/** A band of cloth or leather around the waist, at the height `centerY`. */
export const createSash = (
  centerY: number,
  halfHeight: number,
  waistHalfWidth: number,
  material: ModelPart['material'],
): ModelPart => ({
  material,
  shapes: [
    createShape([0, centerY, 0], waistHalfWidth + 6, (x, y, z) =>
      Math.max((Math.hypot(x / (waistHalfWidth + 1.3), z / 11.6) - 1) * 11.4, Math.abs(y - centerY) - halfHeight),
    ),
  ],
});
