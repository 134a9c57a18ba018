import type { Point } from '../../sculpt/form';
import type { Piece } from '../../sculpt/trace';

/** 0 a man, 1 a woman. */
export type Sex = 0 | 1;

/** Left of the picture, right of the picture. */
export const sides = [-1, 1] as const;

/** Parts from back to front; each moves by itself. */
export const partNames = ['cape', 'backHair', 'legs', 'trunk', 'leftArm', 'rightArm', 'head', 'charm'] as const;
export type PartName = (typeof partNames)[number];

/** A person of the role view, in parts, in centimetres. */
export interface Hero {
  parts: Partial<Record<PartName, readonly Piece[]>>;
  /** Where the arms turn. */
  shoulders: readonly [Point, Point];
  /** Fires: where their lower ends are, and how high they burn. */
  flames?: readonly { at: Point; high: number }[];
}
