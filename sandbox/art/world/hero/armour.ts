import { createMaterial, type Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createRoundCone, createShape, type Point } from '../../sculpt/shape';
import { createEllipsoid, materials } from './body';
import { FEMALE, type Sex, sides } from './hero';

const { gold, steel } = materials;
const lacing = createMaterial('#6c1618');

/** The small plates of which the armour is laced together. */
const LAMELLA_WIDTH_CM = 3.9;
const LAMELLA_HEIGHT_CM = 5.2;
/** Mean radius of the body: turns an angle into centimetres on the armour. */
const BODY_RADIUS_CM = 19;

/**
 * Where in its lamella a point of the armour lies: `across` runs from -0.5 to 0.5, `heightFraction` from 0 to 1. Every
 * other row is shifted by half a lamella.
 */
const locateInLamella = (x: number, y: number, z: number) => {
  const arcLength = Math.atan2(x, z) * BODY_RADIUS_CM;
  const row = Math.floor(y / LAMELLA_HEIGHT_CM);
  const column = arcLength / LAMELLA_WIDTH_CM + (row & 1) / 2;
  return { across: column - Math.floor(column) - 0.5, heightFraction: y / LAMELLA_HEIGHT_CM - row };
};

/** Armour of small plates in rows, laced with red cord. */
export const createLamellarSurface = (
  plateMaterial: Material,
): Pick<ModelPart, 'material' | 'relief' | 'maxRelief'> => ({
  maxRelief: 0.8,
  relief: (x, y, z) => {
    const { across, heightFraction } = locateInLamella(x, y, z);
    return 0.75 * (1 - heightFraction) * (1 - (2 * Math.abs(across)) ** 4);
  },
  material: (x, y, z) => {
    const { across, heightFraction } = locateInLamella(x, y, z);
    if (heightFraction > 0.82) return lacing;
    return Math.abs(across) < 0.1 && heightFraction < 0.5 && heightFraction > 0.2 ? gold : plateMaterial;
  },
});

/** Bent plates over the shoulder, each with a golden rim. */
export const createShoulderPlates = (
  side: -1 | 1,
  shoulderHalfWidth: number,
  { metal, trim, isPlain }: { metal: Material; trim: Material; isPlain: boolean },
): ModelPart[] => [
  ...[0, 1, 2].map((row): ModelPart => {
    const center: Point = [side * (shoulderHalfWidth + 2.2 + row * 2.3), 145.5 - row * 4.6, -1];
    const radius = 9.2 - row * 0.5;
    return {
      material: (x, y) => ((x - center[0]) * side * 0.5 - (y - center[1]) * 0.87 > 3.1 ? trim : metal),
      shapes: [
        createShape(center, radius + 2, (x, y, z) => {
          const px = (x - center[0]) * side;
          const py = y - center[1];
          const pz = z - center[2];
          const shellDistance = Math.abs(Math.hypot(px * 1.04, py * 1.1, pz * 0.88) - radius) - 0.7;
          const beyondLowerEdge = px * 0.5 - py * 0.87 - 4.6;
          const beyondInnerEdge = -px * 0.8 - py * 0.6 - 4;
          return Math.max(shellDistance, beyondLowerEdge, beyondInnerEdge) * 0.9;
        }),
      ],
    };
  }),
  ...(isPlain
    ? []
    : [
        {
          material: trim,
          blendRadius: 1.4,
          shapes: createBeastHead([side * (shoulderHalfWidth + 4.4), 150.5, 6.8], side),
        },
      ]),
];

/** Snout, brows and horns. `facing` is -1 if it looks to the left of the picture, 0 ahead and 1 to the right. */
export const createBeastHead = ([x, y, z]: Point, facing: number) => [
  createEllipsoid([x, y, z], [3.3, 3.2, 2.6]),
  createEllipsoid([x + facing * 0.4, y - 2.2, z + 1.8], [2, 1.6, 1.8]),
  ...sides.flatMap((side) => [
    createRoundCone([x + side * 1.5, y + 1.2, z + 2], 0.9, [x + side * 2.6, y + 2, z + 1.2], 0.6),
    createRoundCone([x + side * 1.8, y + 2.4, z], 1, [x + side * 3.6, y + 5.4, z - 1], 0.3),
  ]),
];

/** A round polished plate on one side of the chest. */
export const createBreastDisc = (side: -1 | 1, sex: Sex): ModelPart[] => {
  const center: Point = [side * (sex === FEMALE ? 6.2 : 7.6), 134, sex === FEMALE ? 11.2 : 10.6];
  const right: Point = [1, 0, -side * 0.38];
  return [
    { material: gold, shapes: [createEllipsoid(center, [5.3, 5.3, 1.7], right)] },
    {
      material: steel,
      blendRadius: 1,
      shapes: [createEllipsoid([center[0] + side * 0.2, center[1], center[2] + 0.9], [3.9, 3.9, 1.6], right)],
    },
  ];
};
