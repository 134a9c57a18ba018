import { addScaled, cross, dot, lerpPoint, normalize } from '../../kit/vector';
import { createMaterial, type Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import {
  type CoordinateFrame,
  createRoundCone,
  createSphere,
  createTube,
  type Point,
  type Shape,
  transformShape,
} from '../../sculpt/shape';
import { createFaceMaterial, getFace } from './face';
import { FEMALE, type Sex, sides } from './hero';

export const materials = {
  gold: createMaterial('#b87f26', 0.85),
  thread: createMaterial('#b5842f', 0.35),
  steel: createMaterial('#66758c', 0.75),
  blade: createMaterial('#b4c2d2', 0.95),
  leather: createMaterial('#33262a', 0.3),
  hair: createMaterial('#19141c', 0.18),
} as const;

/** `radii` are half the width, height and depth; `right` and `up` are the ellipsoid's own x and y direction. */
export const createEllipsoid = (center: Point, radii: Point, right: Point = [1, 0, 0], up: Point = [0, 1, 0]): Shape =>
  transformShape(createSphere([0, 0, 0], 1), { origin: center, right, up }, radii);

/** A person's sex, face and skin. The sex also decides on the build of the body. */
export const createPerson = (job: number, sex: Sex) => {
  const face = getFace(job, sex);
  return { sex, face, skin: createMaterial(face.skinColor) };
};
export type Person = ReturnType<typeof createPerson>;

/** Heads are larger than in life, so that faces can be read. */
export const HEAD_SCALE = 1.24;
/** Where the chin is on a head of life size, and where the chin of the enlarged head belongs. */
const lifeSizeChin: Point = [0, 157, 0];
const enlargedChin: Point = [0, 154.8, 0.6];

/** Enlarges the head, hair or hats, which are modelled in life size, and puts them on the neck. */
export const enlargeHeadParts = (parts: readonly ModelPart[]): ModelPart[] => {
  const origin = addScaled(enlargedChin, lifeSizeChin, -HEAD_SCALE);
  const scale: Point = [HEAD_SCALE, HEAD_SCALE, HEAD_SCALE];
  // Materials and reliefs are functions of a point on the head of life size.
  const adaptToEnlargedHead =
    <T>(lifeSizeFunction: (x: number, y: number, z: number) => T) =>
    (x: number, y: number, z: number) =>
      lifeSizeFunction((x - origin[0]) / HEAD_SCALE, (y - origin[1]) / HEAD_SCALE, (z - origin[2]) / HEAD_SCALE);
  return parts.map(({ shapes, material, relief, maxRelief = 0, blendRadius = 0, ...rest }) => ({
    ...rest,
    shapes: shapes.map((shape) => transformShape(shape, { origin, right: [1, 0, 0], up: [0, 1, 0] }, scale)),
    blendRadius: blendRadius * HEAD_SCALE,
    material: typeof material === 'function' ? adaptToEnlargedHead(material) : material,
    ...(relief && { relief: adaptToEnlargedHead(relief), maxRelief: maxRelief * HEAD_SCALE }),
  }));
};

/** A round head with its face. */
export const createHead = ({ face, sex }: Person): ModelPart => ({
  blendRadius: 3.4,
  material: createFaceMaterial(face, sex),
  shapes: [
    createEllipsoid([0, 171, -0.8], [8.9, 9.2, 9.4]),
    createEllipsoid([0, 164.4, 1.1], sex === FEMALE ? [7.9, 7, 7.6] : [8.2, 7.2, 7.6]),
    createRoundCone(
      [sex === FEMALE ? -1 : -2.4, 158.9, 4.4],
      sex === FEMALE ? 2.2 : 2.7,
      [sex === FEMALE ? 1 : 2.4, 158.9, 4.4],
      sex === FEMALE ? 2.2 : 2.7,
    ),
    createRoundCone([0, 165.6, 8.4], 0.4, [0, 163.3, 9.4], sex === FEMALE ? 0.72 : 0.95),
    ...sides.map((side) => createEllipsoid([side * 8.7, 164.8, -1], [1.2, 2.5, 1.9])),
  ],
});

export const createNeck = ({ sex, skin }: Person): ModelPart => ({
  blendRadius: 3,
  material: skin,
  shapes: [createRoundCone([0, 160, -2], sex === FEMALE ? 3.9 : 5.4, [0, 145, -2], sex === FEMALE ? 4.8 : 7.2)],
});

/** A closed hand around a rod; `wrist` is where the hand meets the arm. */
export const createFist = (position: Point, rodDirection: Point, wrist: Point, { sex, skin }: Person): ModelPart => {
  const rodAxis = normalize(rodDirection);
  const wristAxis = normalize(addScaled(wrist, position, -1));
  const sideAxis = normalize(cross(rodAxis, wristAxis));
  const thickness = sex === FEMALE ? 0.85 : 1;
  const offsetPoint = (wristOffset: number, sideOffset: number, rodOffset: number) =>
    addScaled(addScaled(addScaled(position, wristAxis, wristOffset), sideAxis, sideOffset), rodAxis, rodOffset);
  return {
    blendRadius: 1.1,
    material: skin,
    shapes: [
      createRoundCone(offsetPoint(3.4, 0, 1.6), 2.9 * thickness, offsetPoint(3.4, 0, -1.6), 2.9 * thickness),
      createRoundCone(offsetPoint(4, 0, 0), 2.6 * thickness, wrist, 2.5 * thickness),
      ...[-1.5, -0.5, 0.5, 1.5].flatMap((finger) =>
        sides.map((side) =>
          createRoundCone(
            offsetPoint(1.6, side * 2.7, finger * 2.1),
            1.15 * thickness,
            offsetPoint(-2, side * 1.9, finger * 2.1),
            1.1 * thickness,
          ),
        ),
      ),
    ],
  };
};

/** `backDirection` points away from the back of the hand. A `fingerBend` below 0 bends the fingers backwards. */
export const createOpenHand = (
  position: Point,
  fingerDirection: Point,
  backDirection: Point,
  { sex, skin }: Person,
  fingerBend = 0.2,
): ModelPart => {
  const fingerAxis = normalize(fingerDirection);
  const backAxis = normalize(backDirection);
  const sideAxis = cross(fingerAxis, backAxis);
  const thickness = sex === FEMALE ? 0.82 : 1;
  const offsetPoint = (fingerOffset: number, sideOffset: number, backOffset = 0) =>
    addScaled(addScaled(addScaled(position, fingerAxis, fingerOffset), sideAxis, sideOffset), backAxis, backOffset);
  return {
    blendRadius: 1.1,
    material: skin,
    shapes: [
      ...[-1.5, -0.5, 0.5, 1.5].flatMap((finger) =>
        createTube(
          [...offsetPoint(-3, finger * 1.2), 1.5 * thickness],
          [...offsetPoint(1.5, finger * 1.9), 1.25 * thickness],
          [...offsetPoint(4.6, finger * 2.1, -fingerBend * 3), 1.05 * thickness],
          [...offsetPoint(7 - Math.abs(finger - 0.5) * 0.6, finger * 2.1, -fingerBend * 8), 0.8 * thickness],
        ),
      ),
      ...createTube(
        [...offsetPoint(-2, 2.6), 1.5 * thickness],
        [...offsetPoint(1.6, 5), 1.2 * thickness],
        [...offsetPoint(4, 5.6), 0.9 * thickness],
      ),
    ],
  };
};

/** A boot with a raised toe. */
export const createBoot = (ankle: Point, toe: Point, material: Material): ModelPart => ({
  blendRadius: 3,
  material: (_x, y) => (y < 2.2 ? soleMaterial : material),
  shapes: [
    createRoundCone(addScaled(ankle, [0, 6, 0]), 5.4, addScaled(ankle, [0, -1, 0]), 4.6),
    createRoundCone(addScaled(ankle, [0, -3.4, -1]), 4.3, lerpPoint(ankle, toe, 0.7), 3.9),
    createRoundCone(lerpPoint(ankle, toe, 0.7), 3.8, addScaled(toe, [0, 1, 0]), 2.2),
  ],
});
const soleMaterial = createMaterial('#d8cdb8');

/** Places an item in a hand at `origin`, with its own y axis along `up`. */
export const createGripFrame = (origin: Point, up: Point, right: Point = [1, 0, 0]): CoordinateFrame => ({
  origin,
  right: orthogonalize(right, up),
  up,
});

/** The direction at a right angle to `axis` that is nearest to `direction`. */
const orthogonalize = (direction: Point, axis: Point): Point => {
  const unitAxis = normalize(axis);
  return normalize(addScaled(direction, unitAxis, -dot(unitAxis, direction)));
};
