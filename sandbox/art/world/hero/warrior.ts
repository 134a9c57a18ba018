import { createMaterial } from '../../sculpt/material';
import {
  createRoundCone,
  createShape,
  createSphere,
  extrudePolygon,
  type Point,
  transformShape,
} from '../../sculpt/shape';
import { createArmorSuit } from './armour-suit';
import { createFist, createGripFrame, createHead, createNeck, createPerson, enlargeHeadParts, materials } from './body';
import { createCape } from './cloth';
import {
  createBeard,
  createHairKnot,
  createPinnedRing,
  createPonytail,
  createScalpHair,
  createSideLocks,
} from './hair';
import { FEMALE, type HeroModel, JOB, type Sex } from './hero';
import type { ArmJoints } from './suit';

const { gold, steel, blade } = materials;
const red = createMaterial('#8c1c1b');
const brown = createMaterial('#3a2018', 0.25);
const darkRed = createMaterial('#571216');

export const createWarrior = (sex: Sex): HeroModel => {
  const person = createPerson(JOB.warrior, sex);
  const shoulderHalfWidth = sex === FEMALE ? 17 : 22.5;
  const waistHalfWidth = sex === FEMALE ? 12 : 16;
  const suit = createArmorSuit(
    { main: steel, second: red, trim: gold },
    { sex, shoulderHalfWidth, waistHalfWidth, footOffset: 14.5 },
  );
  const swordHand: Point = [-shoulderHalfWidth - 20, 98, 16];
  const swordDirection: Point = [-0.4, -0.88, 0.3];
  const swordFrame = createGripFrame(swordHand, swordDirection, [0.9, -0.4, 0]);
  const restingHand: Point = [shoulderHalfWidth - 0.5, 103, 12.5];
  const leftArm: ArmJoints = [
    [-shoulderHalfWidth, 144, -1],
    [-shoulderHalfWidth - 13, 121, 0],
    [swordHand[0] + 2, 103, 13],
  ];
  const rightArm: ArmJoints = [
    [shoulderHalfWidth, 144, -1],
    [shoulderHalfWidth + 12, 121, -3],
    [restingHand[0] + 4.6, 106, 8.6],
  ];
  return {
    shoulders: [
      [-shoulderHalfWidth, 145, -1],
      [shoulderHalfWidth, 145, -1],
    ],
    layers: {
      cape: [
        {
          material: (x, y) => (y < 13 + Math.sin(x * 0.2) ? gold : y < 15.5 + Math.sin(x * 0.2) ? darkRed : red),
          shapes: [
            createCape({
              top: 150,
              bottom: 9,
              topHalfWidth: shoulderHalfWidth - 2,
              bottomHalfWidth: shoulderHalfWidth + 15,
              distanceBehindBody: 9,
              hemOffsetX: 8,
            }),
          ],
        },
      ],
      ...(sex === FEMALE && { backHair: enlargeHeadParts([createPonytail(62, brown)]) }),
      legs: suit.legs,
      trunk: [createNeck(person), ...suit.trunk],
      leftArm: [
        ...suit.createSleeve(leftArm),
        createFist(swordHand, swordDirection, [swordHand[0] + 2.4, 104, 12], person),
        {
          material: (x, y) => (Math.abs((x - swordHand[0]) * 0.9 - (y - swordHand[1]) * 0.42) < 0.5 ? steel : blade),
          shapes: [
            transformShape(
              extrudePolygon(
                [
                  [-2.8, 6],
                  [3, 6],
                  [3.8, 30],
                  [6.6, 62],
                  [3, 75],
                  [-4.6, 84],
                  [-3.6, 60],
                  [-2.6, 30],
                ],
                0.9,
                0.1,
                3,
              ),
              swordFrame,
            ),
          ],
        },
        {
          material: gold,
          blendRadius: 1,
          shapes: [
            transformShape(
              extrudePolygon(
                [
                  [-7.5, 3.4],
                  [7.5, 3.4],
                  [5, 7.6],
                  [0, 9],
                  [-5, 7.6],
                ],
                1.8,
                0.6,
              ),
              swordFrame,
            ),
            transformShape(createSphere([0, -12.4, 0], 2.4), swordFrame),
          ],
        },
        { material: darkRed, shapes: [transformShape(createRoundCone([0, -11, 0], 1.5, [0, 4, 0], 1.5), swordFrame)] },
      ],
      rightArm: [
        ...suit.createSleeve(rightArm),
        createFist(restingHand, [0.1, 0.3, 1], [restingHand[0] + 5, 106, 8], person),
      ],
      head: enlargeHeadParts([
        createHead(person),
        createScalpHair(sex === FEMALE ? 'fringe' : 'sweptBack', sex === FEMALE ? brown : undefined),
        ...(sex === FEMALE ? [createSideLocks(156, brown)] : [createBeard(3.4, 'full')]),
        createHairKnot([0, 183, -3], 4.2, sex === FEMALE ? brown : undefined),
        createPinnedRing([0, 181.4, -3], 4.4, 8),
        // A band across the brow with a red stone.
        {
          material: (x, y, z) => (Math.hypot(x, y - 175.6) < 1.5 && z > 0 ? red : gold),
          shapes: [
            createShape([0, 175, 0], 13, (x, y, z) => {
              const bandDistance = Math.abs(Math.hypot(x / 9.5, (z + 0.9) / 10.1) - 1) * 9.8 - 0.6;
              return Math.max(
                bandDistance,
                Math.abs(y - 175 - z * 0.05) - (1 + Math.max(0, 1.6 - Math.abs(x) * 0.5)),
                -z - 2,
              );
            }),
          ],
        },
      ]),
    },
  };
};
