import { addScaled } from '../../kit/vector';
import { createMaterial } from '../../sculpt/material';
import { createRoundCone, createSphere, createTube, type Point, transformShape } from '../../sculpt/shape';
import {
  createEllipsoid,
  createFist,
  createGripFrame,
  createHead,
  createNeck,
  createOpenHand,
  createPerson,
  enlargeHeadParts,
  materials,
} from './body';
import {
  createBeard,
  createHairKnot,
  createLongHair,
  createRing,
  createScalpHair,
  createSideLocks,
  silverHair,
} from './hair';
import { FEMALE, type HeroModel, JOB, type Sex, sides } from './hero';
import { createRobeSuit } from './robe-suit';
import type { ArmJoints } from './suit';

const { gold, thread } = materials;
const indigo = createMaterial('#28357c');
const crimson = createMaterial('#8e2226');
const flame = createMaterial('#ff9a30', 0, 0.9);
const wood = createMaterial('#4a2c20', 0.3);

export const createWizard = (sex: Sex): HeroModel => {
  const person = createPerson(JOB.wizard, sex);
  const shoulderHalfWidth = sex === FEMALE ? 15.5 : 19.5;
  const waistHalfWidth = sex === FEMALE ? 11 : 13.6;
  const hairMaterial = sex === FEMALE ? createMaterial('#352038', 0.25) : silverHair;
  const leftWrist: Point = [-shoulderHalfWidth - 24, 124, 20];
  const rightWrist: Point = [shoulderHalfWidth + 25, 128, 16];
  const leftArm: ArmJoints = [[-shoulderHalfWidth, 144, -1], [-shoulderHalfWidth - 12, 121, 2], leftWrist];
  const rightArm: ArmJoints = [[shoulderHalfWidth, 144, -1], [shoulderHalfWidth + 11, 120, 2], rightWrist];
  const staffHand: Point = addScaled(leftWrist, [-1.5, 2, 6]);
  const staffDirection: Point = [-0.05, 1, -0.02];
  const staffFrame = createGripFrame(staffHand, staffDirection);
  const openHand: Point = addScaled(rightWrist, [2, 3, 6]);

  const suit = createRobeSuit(
    { main: indigo, second: crimson, trim: thread },
    { sex, shoulderHalfWidth, waistHalfWidth, footOffset: 9 },
  );

  return {
    shoulders: [leftArm[0], rightArm[0]],
    flames: [
      { position: addScaled(openHand, [1, 4, 3]), height: 26 },
      { position: addScaled(staffHand, [-3, 56, -1]), height: 22 },
    ],
    layers: {
      backHair: enlargeHeadParts([createLongHair(sex === FEMALE ? 58 : 40, 6.4, hairMaterial)]),
      legs: suit.legs,
      trunk: [createNeck(person), ...suit.trunk],
      leftArm: [
        ...suit.createSleeve(leftArm),
        createFist(staffHand, staffDirection, leftWrist, person),
        { material: wood, shapes: [transformShape(createRoundCone([0, -112, 0], 1.5, [0, 50, 0], 1.7), staffFrame)] },
        {
          material: gold,
          blendRadius: 1.2,
          shapes: [
            transformShape(createRoundCone([0, 46, 0], 2.4, [0, 52, 0], 3), staffFrame),
            transformShape(createSphere([0, -112, 0], 2.2), staffFrame),
            ...sides.flatMap((side) =>
              createTube(
                [side * 1, 52, 0, 1.6],
                [side * 7, 58, 0, 1.4],
                [side * 8, 66, 0, 1.1],
                [side * 4.6, 73, 0, 0.4],
              ).map((shape) => transformShape(shape, staffFrame)),
            ),
          ],
        },
        { material: flame, shapes: [transformShape(createSphere([0, 62.5, 0], 4.8), staffFrame)] },
      ],
      rightArm: [...suit.createSleeve(rightArm), createOpenHand(openHand, [0.35, 0.25, 1], [0, -1, 0.1], person, -0.5)],
      head: enlargeHeadParts([
        createHead(person),
        createScalpHair(sex === FEMALE ? 'parted' : 'sweptBack', hairMaterial),
        createSideLocks(sex === FEMALE ? 143 : 150, hairMaterial),
        createHairKnot([0, 184, -3], sex === FEMALE ? 4.4 : 3.6, hairMaterial),
        // Crown with a flame.
        {
          material: gold,
          shapes: [
            createRing([0, 181, -2.6], 4.4, 1.5),
            ...[-1, 0, 1].map((offset) =>
              createRoundCone(
                [offset * 3.4, 182, 1.6 - Math.abs(offset) * 1.6],
                0.9,
                [offset * 5, 188 - Math.abs(offset) * 2, 1.4 - Math.abs(offset) * 2],
                0.3,
              ),
            ),
          ],
        },
        { material: crimson, shapes: [createEllipsoid([0, 182, 2.4], [1.5, 2, 1])] },
        ...(sex === FEMALE ? [] : [createBeard(19, 'full', hairMaterial)]),
      ]),
    },
  };
};
