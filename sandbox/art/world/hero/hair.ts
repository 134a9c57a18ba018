import { addScaled } from '../../kit/vector';
import { createMaterial, type Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import {
  createRoundCone,
  createShape,
  createSmoothTube,
  createTube,
  extrudePolygon,
  type Point,
  type Shape,
  transformShape,
} from '../../sculpt/shape';
import { createEllipsoid, materials } from './body';
import { sides } from './hero';

/** Strands that run from the crown down and back. */
const computeStrandRelief: NonNullable<ModelPart['relief']> = (x, y, z) => {
  const angle = Math.atan2(x, y - 166);
  return 0.13 * Math.sin(angle * 22 + Math.sin(z * 0.4) * 1.4) + 0.07 * Math.sin(angle * 47 + z * 0.3);
};

/** Hairlines: the height of the hair's lower edge on the forehead, `x` centimetres from its middle. */
const hairlines = {
  sweptBack: (x: number) => 174.6 - (x / 7.6) ** 4 * 5 - Math.max(0, 0.8 - Math.abs(x)),
  parted: (x: number) => 176 - 0.8 * Math.abs(x) ** 1.12 - Math.max(0, Math.abs(x) - 5.6) * 4,
  fringe: (x: number) => 170.9 + 0.7 * Math.abs(Math.sin(x * 1.25 + 0.6)) - Math.max(0, Math.abs(x) - 5.2) * 3.2,
} as const;
type HairlineStyle = keyof typeof hairlines;

/** Hair around the skull. */
export const createScalpHair = (hairline: HairlineStyle, material: Material = materials.hair): ModelPart => ({
  blendRadius: 1.4,
  material,
  relief: computeStrandRelief,
  maxRelief: 0.2,
  shapes: [
    createShape([0, 171, -1], 13, (x, y, z) => {
      const padding = hairline === 'sweptBack' ? 0 : 0.5;
      const skullDistance =
        (Math.hypot(x / (9.7 + padding), (y - 170.8) / (10.4 + padding), (z + 1) / (10.3 + padding)) - 1) * 10;
      const faceDistance = Math.min(hairlines[hairline](x) - y, 8.2 - Math.abs(x), z - 0.5);
      const belowNape = 160 - y - Math.max(0, -z) * 2;
      return Math.max(skullDistance, faceDistance * 0.7, belowNape);
    }),
    createEllipsoid([0, 164, -5], [8.2, 8, 5.6]),
  ],
});

/** Locks in front of the ears, down to the height `endHeight`. */
export const createSideLocks = (endHeight: number, material: Material = materials.hair): ModelPart => ({
  material,
  shapes: sides.flatMap((side) =>
    createSmoothTube(
      [side * 7.8, 174, 3, 1.6],
      [side * 9, 167, 3.6, 1.7],
      [side * 9.3, (167 + endHeight) / 2, 4.8, 1.2],
      [side * 7.6, endHeight, 6.4, 0.1],
    ),
  ),
});

/** Long hair down the back. */
export const createLongHair = (length: number, halfWidth: number, material: Material = materials.hair): ModelPart => ({
  material,
  relief: (x, y) => 0.3 * Math.sin(x * 1.5 + Math.sin(y * 0.06) * 2) + 0.1 * Math.sin(x * 4.1 + y * 0.05),
  maxRelief: 0.4,
  shapes: [-1, -0.4, 0.4, 1].flatMap((offset) =>
    createSmoothTube(
      [offset * 5.8, 168, -5, 4],
      [offset * halfWidth * 0.95, 154, -9, 4.3],
      [offset * halfWidth * 1.15, 168 - length * 0.65, -10, 3.6],
      [offset * halfWidth * 0.8 + 1.5, 168 - length + Math.abs(offset) * 6, -8.6, 0.4],
    ),
  ),
});

/** A tail that springs from high on the head and swings to one side. */
export const createPonytail = (length: number, material: Material = materials.hair): ModelPart => ({
  material,
  relief: (x, y, z) => 0.3 * Math.sin(x * 1.7 + z + Math.sin(y * 0.08) * 2),
  maxRelief: 0.3,
  shapes: [-0.5, 0.5].flatMap((offset) =>
    createSmoothTube(
      [offset, 181.5, -5, 2],
      [4 + offset, 184.6, -10, 2.3],
      [9.5 + offset * 2, 177, -12.5, 2.9],
      [12 + offset * 4, 182 - length * 0.55, -11, 2.8],
      [9 + offset * 5, 182 - length * 0.85, -9, 1.7],
      [12 + offset * 8, 182 - length, -8, 0.2],
    ),
  ),
});

export const createHairKnot = (center: Point, radius: number, material: Material = materials.hair): ModelPart => ({
  blendRadius: 2,
  material,
  relief: (x, y, z) => 0.16 * Math.sin((x - center[0]) * 1.2 + (y - center[1]) * 2.6 + z),
  maxRelief: 0.2,
  shapes: [
    createEllipsoid(center, [radius, radius * 0.95, radius]),
    createRoundCone(addScaled(center, [0, -radius, 0]), radius * 0.8, center, radius * 0.7),
  ],
});

/** A ring around a hair knot, with a pin through it. */
export const createPinnedRing = (
  center: Point,
  radius: number,
  pinHalfLength: number,
  material: Material = materials.gold,
): ModelPart => ({
  material,
  shapes: [
    createRing(center, radius, 1.2),
    createRoundCone(
      addScaled(center, [-pinHalfLength, 1.4, 0]),
      0.55,
      addScaled(center, [pinHalfLength, 1.4, 0]),
      0.55,
    ),
  ],
});

/** A band around the vertical axis through a point. */
export const createRing = ([ax, ay, az]: Point, radius: number, halfHeight: number): Shape =>
  createShape([ax, ay, az], radius + halfHeight, (x, y, z) => {
    const halfThickness = 0.8;
    const radialDistance = Math.abs(Math.hypot(x - ax, z - az) - radius) - halfThickness;
    return Math.max(radialDistance, Math.abs(y - ay) - halfHeight);
  });

export const silverHair = createMaterial('#cfcad2', 0.3);

/** A small crown in front of the hair knot, held by a golden pin. */
export const createCrown = (material: ModelPart['material'], position: Point): ModelPart[] => {
  const [, y] = position;
  const outline = [
    [-4.4, 0],
    [4.4, 0],
    [5.6, 6],
    [2.4, 5.4],
    [0, 9.6],
    [-2.4, 5.4],
    [-5.6, 6],
  ] as const;
  const front = transformShape(extrudePolygon(outline, 2.4, 0.6), {
    origin: position,
    right: [1, 0, 0],
    up: [0, 1, -0.2],
  });
  return [
    { material, blendRadius: 1, shapes: [front] },
    { material: materials.gold, shapes: [createRoundCone([-8.5, y + 3, -1], 0.55, [8.5, y + 3, -1], 0.55)] },
  ];
};

/** Moustache and beard: `length` is how far it reaches below the chin. A full beard also covers the cheeks. */
export const createBeard = (length: number, shape: 'full' | 'thin', material: Material = materials.hair): ModelPart => {
  const isFull = shape === 'full';
  return {
    blendRadius: 1.4,
    material,
    relief: (x, y) => 0.12 * Math.sin(x * 2.6 + Math.sin(y * 0.3)),
    maxRelief: 0.15,
    shapes: [
      ...(isFull || length > 6
        ? createTube(
            [0, 156.4, 7, isFull ? 2.6 : 1.2],
            [0, 155.6 - length * 0.4, 8.2, isFull ? 2.6 : 1.1],
            [0.6, 156 - length, 9.6, 0.3],
          )
        : []),
      ...sides.flatMap((side) =>
        createTube([side * 0.7, 161.4, 9, 0.5], [side * 3, 160.6, 8.4, 0.6], [side * 4.4, 158.4, 7.8, 0.2]),
      ),
      ...(isFull
        ? sides.flatMap((side) =>
            createTube([side * 8.5, 164.5, 1.8, 0.9], [side * 7.4, 158.8, 3.6, 1.6], [side * 3, 156, 6, 2.2]),
          )
        : []),
    ],
  };
};
