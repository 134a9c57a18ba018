import { addScaled, lerpPoint, normalize } from '../../kit/vector';
import { getSideSign, offsetPoint, type Pose, sides } from './pose';
import { createMaterial, createRoundCone, createSphere, type Solid } from './solid';
import { createWeapon } from './weapons';

/** Eyes and holes of a skull. */
const darkMaterial = createMaterial('#1c1418');

const whiteBones = {
  bone: createMaterial('#e6dcc0'),
  oldBone: createMaterial('#b8a884'),
  ember: createMaterial('#ff7a2a'),
};
/** The chief's bones are red with old blood, and a cold light burns in his skull. */
const bloodyBones = {
  bone: createMaterial('#c8503c'),
  oldBone: createMaterial('#8c2c2c'),
  ember: createMaterial('#8ff0ff'),
};

/** A fighter of bones; a chief wears a crown, shoulder plates and a torn cape. */
export const createSkeletonModel =
  (isChief: boolean) =>
  (pose: Pose): Solid[] => {
    const { bone, oldBone, ember } = isChief ? bloodyBones : whiteBones;
    const rustyLoincloth = createMaterial('#8a5a3a', 0.5);
    const skullPoint = (right: number, forward: number, up: number) => offsetPoint(pose, pose.head, right, forward, up);
    return [
      createRoundCone(bone, skullPoint(0, -0.6, 2), 6.8, skullPoint(0, 1, -0.5), 5.6),
      createRoundCone(bone, skullPoint(-1.6, 3.4, -4.4), 2, skullPoint(1.6, 3.4, -4.4), 2),
      createSphere(darkMaterial, skullPoint(0, 6, -1), 1),
      ...sides.flatMap((side) => {
        const sign = getSideSign(side);
        return [
          createSphere(darkMaterial, skullPoint(sign * 2.7, 5, 1.8), 2),
          createSphere(ember, skullPoint(sign * 2.7, 6.5, 1.8), 0.8),
          createRoundCone(bone, pose.hip[side], 2.5, pose.knee[side], 1.7),
          createSphere(oldBone, pose.knee[side], 2.5),
          createRoundCone(bone, pose.knee[side], 1.7, pose.foot[side], 1.6),
          createRoundCone(
            oldBone,
            addScaled(pose.foot[side], [0, 0, -1.6]),
            1.9,
            addScaled(pose.foot[side], [sign, 6, -2]),
            1.7,
          ),
          createRoundCone(bone, pose.shoulder[side], 2.2, pose.elbow[side], 1.6),
          createSphere(oldBone, pose.elbow[side], 2.1),
          createRoundCone(bone, pose.elbow[side], 1.7, pose.hand[side], 1.4),
          createSphere(bone, pose.hand[side], 2.4),
        ];
      }),
      createRoundCone(oldBone, pose.neck, 2, offsetPoint(pose, pose.pelvis, 0, -1.5, 2), 2.2),
      createRoundCone(bone, pose.shoulder[0], 1.7, pose.shoulder[1], 1.7),
      ...[7, 3.6, 0.2, -3.2].map((up, i) =>
        createSphere(
          i % 2 ? oldBone : bone,
          offsetPoint(pose, pose.chest, 0, 0.6, up),
          7.6 - Math.max(0, i - 1) * 0.9,
          { axis: pose.up, factor: 0.2 },
        ),
      ),
      createRoundCone(
        bone,
        offsetPoint(pose, pose.pelvis, -4, 0, 0.5),
        2.8,
        offsetPoint(pose, pose.pelvis, 4, 0, 0.5),
        2.8,
      ),
      createRoundCone(
        rustyLoincloth,
        offsetPoint(pose, pose.pelvis, 0, 3, 0),
        2.6,
        addScaled(pose.pelvis, [0, 4.5 + pose.windOffset * 0.2, -13]),
        3,
      ),
      ...(isChief ? createRegalia(pose) : []),
      ...createWeapon(isChief ? 'broadsword' : 'sword', pose),
    ];
  };

/** Crown, shoulder plates and cape of the chief. */
const createRegalia = (pose: Pose): Solid[] => {
  const iron = createMaterial('#5c5868', 0.9);
  const gold = createMaterial('#d9a441', 0.9);
  const cloth = [createMaterial('#4a3a9c'), createMaterial('#33286e')];
  return [
    ...[-5, -2.6, 0, 2.6, 5].map((right) =>
      createRoundCone(
        gold,
        offsetPoint(pose, pose.head, right, 4 - Math.abs(right) * 0.6, 6),
        1.6,
        offsetPoint(pose, pose.head, right * 1.15, 4 - Math.abs(right) * 0.6, 11),
        0.5,
      ),
    ),
    createRoundCone(
      gold,
      offsetPoint(pose, pose.head, -5.4, 1.6, 5.6),
      1.6,
      offsetPoint(pose, pose.head, 5.4, 1.6, 5.6),
      1.6,
    ),
    ...sides.flatMap((side) => {
      const sign = getSideSign(side);
      return [
        createSphere(iron, offsetPoint(pose, pose.shoulder[side], sign * 2, 0, 1.5), 6),
        createRoundCone(
          whiteBones.bone,
          offsetPoint(pose, pose.shoulder[side], sign * 3, 0, 6),
          1.8,
          offsetPoint(pose, pose.shoulder[side], sign * 7, 0, 14),
          0.4,
        ),
      ];
    }),
    ...[-2, -1, 0, 1, 2].map((right, i) =>
      createRoundCone(
        cloth[i % 2] ?? iron,
        offsetPoint(pose, pose.chest, right * 3.4, -6, 6),
        2.4,
        [pose.pelvis[0] + right * 4.6, pose.pelvis[1] - 9 - pose.windOffset * 1.4, 10 + (i % 2) * 5],
        3,
      ),
    ),
  ];
};

/** A thickset hill giant with tusks and a club. */
export const createBrute = (pose: Pose): Solid[] => {
  const hide = createMaterial('#7d9a54');
  const belly = createMaterial('#a8b878');
  const fur = createMaterial('#6a4424');
  const tusk = createMaterial('#f2e8cc');
  const facePoint = (right: number, forward: number, up: number) =>
    offsetPoint(pose, pose.head, right, forward + 2, up - 3);
  const grip = pose.hand[1];
  return [
    createRoundCone(
      hide,
      offsetPoint(pose, pose.chest, -5.5, 0, 5),
      8.5,
      offsetPoint(pose, pose.chest, 5.5, 0, 5),
      8.5,
    ),
    createRoundCone(hide, offsetPoint(pose, pose.chest, 0, 0, 2), 10.5, offsetPoint(pose, pose.pelvis, 0, 1, 3), 9.5),
    createSphere(belly, offsetPoint(pose, pose.pelvis, 0, 4.6, 6), 8),
    createRoundCone(hide, facePoint(0, 0, 1), 6.8, facePoint(0, 2.6, -2.4), 5.8),
    createSphere(belly, facePoint(0, 6.8, -0.6), 2),
    createRoundCone(fur, facePoint(-3, -2, 7), 2, facePoint(0, -6, 6), 3),
    createRoundCone(fur, facePoint(3, -2, 7), 2, facePoint(0, -6, 6), 3),
    ...sides.flatMap((side) => {
      const sign = getSideSign(side);
      return [
        createSphere(darkMaterial, facePoint(sign * 2.7, 6, 2.2), 1.2),
        createRoundCone(tusk, facePoint(sign * 2.8, 6.8, -3.6), 1.2, facePoint(sign * 3.6, 8, 0), 0.4),
        createRoundCone(hide, facePoint(sign * 6, 0, 1.5), 2, facePoint(sign * 10, -1, 4), 0.8),
        createRoundCone(hide, pose.hip[side], 6.6, pose.knee[side], 5),
        createRoundCone(hide, pose.knee[side], 5, pose.foot[side], 4),
        createRoundCone(fur, lerpPoint(pose.knee[side], pose.foot[side], 0.5), 5, pose.foot[side], 4.6),
        createRoundCone(
          hide,
          addScaled(pose.foot[side], [0, 0, -0.6]),
          3.6,
          addScaled(pose.foot[side], [sign, 6.5, -1.4]),
          3,
        ),
        createRoundCone(
          hide,
          offsetPoint(pose, pose.shoulder[side], sign * 2.5, 0, 0),
          6.6,
          offsetPoint(pose, pose.elbow[side], sign * 2, 0, 0),
          4.8,
        ),
        createRoundCone(hide, offsetPoint(pose, pose.elbow[side], sign * 2, 0, 0), 4.8, pose.hand[side], 4),
        createSphere(hide, pose.hand[side], 4.4),
        createSphere(fur, offsetPoint(pose, pose.shoulder[side], sign * 3, -1, 3.5), 6),
      ];
    }),
    ...[-2, -1, 0, 1, 2].flatMap((right) => [
      createRoundCone(
        fur,
        offsetPoint(pose, pose.pelvis, right * 3.4, 5.6 - Math.abs(right), 1),
        3.2,
        addScaled(pose.pelvis, [right * 4.2, 6.5 - Math.abs(right), -11]),
        2.6,
      ),
      createRoundCone(
        fur,
        offsetPoint(pose, pose.pelvis, right * 3.4, -5 + Math.abs(right), 1),
        3.2,
        addScaled(pose.pelvis, [right * 4.2, -6 + Math.abs(right), -11]),
        2.6,
      ),
    ]),
    createRoundCone(
      createMaterial('#8a5c34'),
      addScaled(grip, pose.bladeDirection, -6),
      2,
      addScaled(grip, pose.bladeDirection, 26),
      5,
    ),
    ...[14, 20, 26].map((along, i) =>
      createSphere(
        tusk,
        addScaled(addScaled(grip, pose.bladeDirection, along), normalize([i % 2 ? 1 : -1, 0.4, 0.6]), 4),
        1.5,
      ),
    ),
  ];
};
