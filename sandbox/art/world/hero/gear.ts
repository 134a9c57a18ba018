import { addScaled } from '../../kit/vector';
import { createMaterial, type Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import {
  createRoundCone,
  createShape,
  createSmoothTube,
  createSphere,
  createTube,
  extrudePolygon,
  type Shape,
  transformShape,
} from '../../sculpt/shape';
import { createEllipsoid, createGripFrame, createHead, createPerson, enlargeHeadParts, materials } from './body';
import { createCrown, createRing } from './hair';
import { FEMALE, JOB, MALE, sides } from './hero';
import { createDollHand, getHandPosition } from './wardrobe';

const { gold } = materials;

/** Most weapons point down and a little outward from the hand. Long ones are held upright, beside the head. */
const downwardFrame = createGripFrame(getHandPosition(-1), [-0.34, -0.92, 0.18], [0.9, -0.34, 0]);
const uprightFrame = createGripFrame(getHandPosition(-1), [0.03, -1, 0.02]);
const placeDownward = (...shapes: Shape[]) => shapes.map((shape) => transformShape(shape, downwardFrame));
const placeUpright = (...shapes: Shape[]) => shapes.map((shape) => transformShape(shape, uprightFrame));

/** The hand that hides a part of the grip. */
const hiddenGripHand: ModelPart = { ...createDollHand(-1, createPerson(JOB.taoist, FEMALE)), isOccluderOnly: true };

const createHilt = (gripMaterial: Material): ModelPart[] => [
  hiddenGripHand,
  { material: gripMaterial, shapes: placeDownward(createRoundCone([0, -11, 0], 1.5, [0, 4, 0], 1.5)) },
  {
    material: gold,
    blendRadius: 1,
    shapes: placeDownward(createRoundCone([-6.5, 4.6, 0], 1.5, [6.5, 4.6, 0], 1.5), createSphere([0, -12.4, 0], 2.3)),
  },
];

const createBladedWeapon =
  (outline: readonly (readonly [number, number])[]) =>
  (main: Material, second: Material): ModelPart[] => [
    { material: main, shapes: placeDownward(extrudePolygon(outline, 0.9, 0.1, 2.6)) },
    ...createHilt(second),
  ];

const createShaft = (material: Material, startY: number, endY: number, placeShapes = placeDownward): ModelPart => ({
  material,
  shapes: placeShapes(createRoundCone([0, startY, 0], 1.4, [0, endY, 0], 1.5)),
});

/** Weapons of the paper doll, by the symbol of their icon. */
export const weaponFactories: Readonly<Record<string, (main: Material, second: Material) => ModelPart[]>> = {
  sword: createBladedWeapon([
    [-2.6, 5],
    [2.6, 5],
    [2.4, 62],
    [0, 74],
    [-2.4, 62],
  ]),
  blade: createBladedWeapon([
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
    createShaft(second, -34, 52),
    {
      material: main,
      shapes: placeDownward(
        extrudePolygon(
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
    createShaft(second, -62, 66, placeUpright),
    {
      material: gold,
      blendRadius: 1.2,
      shapes: placeUpright(
        createRoundCone([0, -66, 0], 2.4, [0, -62, 0], 1.8),
        ...sides.map((side) => createRoundCone([side * 2, -66, 0], 1.3, [side * 7, -78, 0], 0.6)),
      ),
    },
    { material: { ...main, glow: 0.5 }, shapes: placeUpright(createSphere([0, -74, 0], 4.6)) },
  ],
  spear: (main, second) => [
    createShaft(second, -64, 62, placeUpright),
    {
      material: main,
      shapes: placeUpright(
        extrudePolygon(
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
    {
      material: createMaterial('#a02820'),
      blendRadius: 2,
      shapes: placeUpright(createEllipsoid([0, -60, 0], [4.4, 4, 4.4])),
    },
  ],
  bow: (main) => [
    {
      material: main,
      blendRadius: 1,
      shapes: placeDownward(
        ...createTube([0, -44, 0, 0.8], [9, -24, 0, 1.8], [3, 0, 0, 2], [9, 24, 0, 1.8], [0, 44, 0, 0.8]),
      ),
    },
    { material: createMaterial('#d8d0c0'), shapes: placeDownward(createRoundCone([0, -44, 0], 0.4, [0, 44, 0], 0.4)) },
  ],
  whisk: (_main, second) => [
    createShaft(second, -6, 24),
    {
      material: createMaterial('#e4dfd2'),
      blendRadius: 2,
      relief: (x, y) => 0.3 * Math.sin(x * 2.2 + y * 0.4),
      maxRelief: 0.3,
      shapes: placeDownward(...createTube([0, 24, 0, 2.4], [3, 44, 0, 4], [6, 62, 0, 1])),
    },
  ],
  fan: (main, second) => [
    {
      material: (x, y) => (Math.sin(Math.atan2(x + 33, y - 93) * 26) > 0 ? main : second),
      shapes: placeDownward(
        extrudePolygon(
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
const lifeSizeHeadgearFactories: Readonly<Record<string, (main: Material, second: Material) => ModelPart[]>> = {
  helmet: (main) => {
    const getDomeDistance = (x: number, y: number, z: number, relativeSize: number) =>
      (Math.hypot(x / 11.2, Math.max(0, y - 172) / 13.5, (z + 1) / 12) - relativeSize) * 11;
    return [
      { ...createHead(createPerson(JOB.taoist, MALE)), isOccluderOnly: true },
      {
        material: (x, y, z) => {
          const isRim = y < 173.4 && y > 171 && z > 1;
          return isRim || Math.abs(x) < 1.2 || (z < 1.6 && z > 0.2 && y < 172) ? gold : main;
        },
        shapes: [
          createShape([0, 170, -1], 24, (x, y, z) => {
            const shellDistance = Math.max(getDomeDistance(x, y, z, 1), -getDomeDistance(x, y, z, 0.9));
            // Open for the face; the cheeks and the neck are guarded.
            const belowEdge = z > 1 ? 171 - y : 157.5 - y + Math.max(0, -z) * 0.2;
            return Math.max(shellDistance, belowEdge) * 0.8;
          }),
        ],
      },
      {
        material: gold,
        shapes: [createRing([0, 184.4, -1], 3.4, 1), createRoundCone([0, 184, -1], 3, [0, 190, -1], 1)],
      },
      // A diadem over the brow.
      {
        material: gold,
        blendRadius: 1,
        shapes: [createEllipsoid([0, 174.4, 11], [3.2, 4, 1.4]), createRoundCone([0, 177, 10.6], 1, [0, 181, 9], 0.4)],
      },
      {
        material: createMaterial('#a3241c'),
        relief: (x, y, z) => 0.3 * Math.sin(x * 2.4 + y + z),
        maxRelief: 0.3,
        shapes: createSmoothTube(
          [0, 189, -1, 1],
          [0, 195, -3, 2.6],
          [1, 193, -9, 3],
          [3, 184, -13, 2.2],
          [5, 174, -14, 0.3],
        ),
      },
    ];
  },
  mask: (main) => createCrown(main, [0, 179, 1]),
  crown: (main, second) => [
    ...createCrown(main, [0, 178, 1]),
    { material: second, shapes: [createEllipsoid([0, 181.6, 3.4], [1.7, 1.9, 1])] },
    // Feathers that sway to both sides.
    ...sides.map(
      (side): ModelPart => ({
        material: (x, y) => (Math.hypot(x - side * 11, y - 194) < 1.8 ? gold : second),
        relief: (x, y) => 0.25 * Math.sin((y - side * x) * 2.2),
        maxRelief: 0.25,
        shapes: createSmoothTube(
          [side * 2, 182, -3, 0.6],
          [side * 5, 188, -4, 1.5],
          [side * 11, 194, -5, 2.8],
          [side * 17, 194, -5, 0.5],
        ),
      }),
    ),
  ],
};

/** Hats and helmets of the paper doll, by the symbol of their icon. */
export const headgearFactories = Object.fromEntries(
  Object.entries(lifeSizeHeadgearFactories).map(([name, createParts]) => [
    name,
    (main: Material, second: Material) => enlargeHeadParts(createParts(main, second)),
  ]),
);

/** A round shield in front of the hand that holds no weapon. */
export const createShield = (main: Material): ModelPart[] => {
  const center = addScaled(getHandPosition(1), [0, 4, 7]);
  return [
    {
      material: (x, y) => (Math.hypot(x - center[0], y - center[1]) > 15 ? gold : main),
      shapes: [createEllipsoid(center, [18, 18, 3.4], [1, 0, -0.25])],
    },
    { material: gold, shapes: [createEllipsoid(addScaled(center, [0.6, 0, 2.6]), [5, 5, 3.4], [1, 0, -0.25])] },
  ];
};
