import { addScaled } from '../../kit/vector';
import { createMaterial } from '../../sculpt/material';
import {
  createRoundCone,
  createSphere,
  createTube,
  extrudePolygon,
  type Point,
  transformShape,
} from '../../sculpt/shape';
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
import { createGownSuit } from './gown-suit';
import { createCrown, createHairKnot, createLongHair, createScalpHair, createSideLocks } from './hair';
import { FEMALE, type HeroModel, JOB, type Sex } from './hero';
import type { ArmJoints } from './suit';

const { gold, thread } = materials;
const white = createMaterial('#c9c3b2');
const teal = createMaterial('#20776c');
const jade = createMaterial('#2f8a68', 0.3);
const paper = createMaterial('#f2cf5a', 0, 0.5);
const ink = createMaterial('#c0281c', 0, 0.4);
const wood = createMaterial('#4a2c20', 0.3);
const whiskHair = createMaterial('#e8e4da', 0.1);

export const createTaoist = (sex: Sex): HeroModel => {
  const person = createPerson(JOB.taoist, sex);
  const shoulderHalfWidth = sex === FEMALE ? 15.5 : 20;
  const waistHalfWidth = sex === FEMALE ? 11 : 14.4;
  const leftWrist: Point = [-shoulderHalfWidth - 17, 124, 24];
  const rightWrist: Point = [shoulderHalfWidth + 12, 131, 22];
  const leftArm: ArmJoints = [[-shoulderHalfWidth, 144, -1], [-shoulderHalfWidth - 11, 120, 3], leftWrist];
  const rightArm: ArmJoints = [[shoulderHalfWidth, 144, -1], [shoulderHalfWidth + 9, 119, 3], rightWrist];
  const whiskHand: Point = addScaled(leftWrist, [1, 2.6, 6]);
  const whiskDirection: Point = [-0.55, 0.82, 0.1];
  const whiskFrame = createGripFrame(whiskHand, whiskDirection);
  const gestureHand: Point = addScaled(rightWrist, [-3, 5.5, 4.5]);
  const whiskTop = addScaled(whiskHand, whiskDirection, 24);

  const suit = createGownSuit(
    { main: white, second: teal, trim: thread },
    { sex, shoulderHalfWidth, waistHalfWidth, footOffset: 9 },
  );

  return {
    shoulders: [leftArm[0], rightArm[0]],
    layers: {
      backHair: enlargeHeadParts([createLongHair(sex === FEMALE ? 60 : 26, sex === FEMALE ? 6 : 5)]),
      legs: suit.legs,
      trunk: [createNeck(person), ...suit.trunk],
      leftArm: [
        ...suit.createSleeve(leftArm),
        createFist(whiskHand, whiskDirection, leftWrist, person),
        { material: wood, shapes: [transformShape(createRoundCone([0, -16, 0], 1.1, [0, 22, 0], 1.3), whiskFrame)] },
        {
          material: gold,
          shapes: [
            transformShape(createRoundCone([0, 20, 0], 1.9, [0, 25, 0], 2.2), whiskFrame),
            transformShape(createSphere([0, -16, 0], 1.9), whiskFrame),
          ],
        },
        // The whisk's white hair, which falls from its end.
        {
          blendRadius: 2.4,
          material: whiskHair,
          relief: (x, y, z) => 0.3 * Math.sin(x * 2.4 + z * 1.7 + Math.sin(y * 0.1) * 2),
          maxRelief: 0.3,
          shapes: [-1, 0, 1].flatMap((offset) =>
            createTube(
              [...whiskTop, 2.2],
              [...addScaled(whiskTop, [-7 + offset * 1.5, 1.4, offset]), 2.6],
              [...addScaled(whiskTop, [-12 + offset * 2.4, -13, offset * 2]), 2.8],
              [...addScaled(whiskTop, [-13 + offset * 3.4, -36 - offset * 2, offset * 2]), 2.2],
              [...addScaled(whiskTop, [-11 + offset * 4, -54 + offset * 3, offset * 2]), 0.3],
            ),
          ),
        },
      ],
      rightArm: [
        ...suit.createSleeve(rightArm),
        // Two fingers raised, the others bent.
        {
          ...createOpenHand(gestureHand, [-0.12, 1, 0.1], [0.25, 0, -1], person, 0),
          shapes: [
            createEllipsoid(addScaled(gestureHand, [0, -2.5, 0]), [3.6, 3.8, 2.2]),
            ...[-0.9, 0.9].flatMap((offset) =>
              createTube(
                [...addScaled(gestureHand, [offset, 0, 0.4]), 1.15],
                [...addScaled(gestureHand, [offset * 0.9 - 0.6, 5.5, 0.6]), 1],
                [...addScaled(gestureHand, [offset * 0.8 - 1.1, 10, 0.4]), 0.75],
              ),
            ),
            ...[-2.8, 2.9].map((offset) =>
              createRoundCone(
                addScaled(gestureHand, [offset, -0.6, 1.4]),
                1.2,
                addScaled(gestureHand, [offset * 0.8, -3.4, 3.2]),
                1,
              ),
            ),
            createRoundCone(addScaled(gestureHand, [0, -4, 0]), 2.5, rightWrist, 2.5),
          ],
        },
      ],
      head: enlargeHeadParts([
        createHead(person),
        createScalpHair(sex === FEMALE ? 'parted' : 'sweptBack'),
        createSideLocks(sex === FEMALE ? 146 : 154),
        createHairKnot([0, 182, -2.6], 3.8),
        ...createCrown((_x, y) => (y < 181.2 ? gold : jade), [0, 180, 0.6]),
      ]),
      charm: [
        // A paper charm that hovers over the fingers, with a red sign of three strokes and a ring.
        {
          material: (x, y) => {
            const signX = x - gestureHand[0] - 5;
            const signY = y - gestureHand[1] - 24;
            const isOnSign =
              Math.abs(signX) < 0.5 ||
              (Math.abs(signY - 4) < 0.5 && Math.abs(signX) < 2.2) ||
              (Math.abs(signY) < 0.5 && Math.abs(signX) < 2.6) ||
              Math.abs(Math.hypot(signX, signY + 4.4) - 1.8) < 0.45;
            return isOnSign ? ink : paper;
          },
          shapes: [
            transformShape(
              extrudePolygon(
                [
                  [-3.6, -9],
                  [3.6, -9],
                  [3.6, 9],
                  [-3.6, 9],
                ],
                0.4,
                0.1,
              ),
              { origin: addScaled(gestureHand, [5, 24, 1]), right: [1, 0.06, 0.1], up: [-0.06, 1, 0.1] },
            ),
          ],
        },
      ],
    },
  };
};
