import type { ModelPart } from '../../sculpt/render';
import type { Point } from '../../sculpt/shape';

export const MALE = 0;
export const FEMALE = 1;
export type Sex = typeof MALE | typeof FEMALE;

export const JOB = { warrior: 0, wizard: 1, taoist: 2 } as const;

/** The sign of x on the left and on the right of the picture. */
export const sides = [-1, 1] as const;

/** From back to front. In the role view, each layer moves by itself. */
export const layerNames = ['cape', 'backHair', 'legs', 'trunk', 'leftArm', 'rightArm', 'head', 'charm'] as const;
export type LayerName = (typeof layerNames)[number];

/** A person of the role view, in centimetres. */
export interface HeroModel {
  layers: Partial<Record<LayerName, readonly ModelPart[]>>;
  /** The points around which the left and the right arm turn. */
  shoulders: readonly [Point, Point];
  /** Fires that move with the right arm and with the left one: where their lower ends are, and how high they burn. */
  flames?: readonly { position: Point; height: number }[];
}
