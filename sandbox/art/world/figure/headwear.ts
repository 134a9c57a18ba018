import { addScaled, normalize } from '../../kit/vector';
import { FEMALE, type Sex } from '../hero/hero';
import { offsetPoint, type Pose } from './pose';
import { createMaterial, createRoundCone, createSphere, type Solid } from './solid';

/** Gives the solids of hair or a hat. */
export type HeadwearModel = (pose: Pose, sex: Sex) => Solid[];

/** Gives a function that finds points by their distances from the centre of the head. */
const createHeadLocator = (pose: Pose) => (right: number, forward: number, up: number) =>
  offsetPoint(pose, pose.head, right, forward, up);

/** Cap of hair around the skull; the face stays free. */
const createHairCap = (pose: Pose, color: string): Solid[] => {
  const headPoint = createHeadLocator(pose);
  const hair = createMaterial(color, 0.2);
  return [
    createRoundCone(hair, headPoint(0, -2.2, 3), 7.3, headPoint(0, -3, -1.5), 6.3),
    createRoundCone(hair, headPoint(-3.8, 2.6, 7), 2.7, headPoint(3.8, 2.6, 7), 2.7),
    createRoundCone(hair, headPoint(-6.2, 1, 4.6), 2, headPoint(-6.6, 0.6, -1.5), 1.2),
    createRoundCone(hair, headPoint(6.2, 1, 4.6), 2, headPoint(6.6, 0.6, -1.5), 1.2),
  ];
};

const createLongHair = (pose: Pose, color: string, length: number): Solid[] => {
  const headPoint = createHeadLocator(pose);
  return [-1, 0, 1].map((strand) =>
    createRoundCone(
      createMaterial(color, 0.2),
      headPoint(strand * 3.6, -5, 0),
      4,
      addScaled(headPoint(strand * 3.4, -6.5 - pose.windOffset * 0.5, -length), [0, 0, strand === 0 ? -2 : 0]),
      2.2,
    ),
  );
};

/** Hair styles in the order of their numbers. */
export const hairStyles: readonly HeadwearModel[] = [
  (pose, sex) => [
    ...createHairCap(pose, '#2a2024'),
    ...(sex === FEMALE
      ? createLongHair(pose, '#2a2024', 15)
      : [
          createSphere(createMaterial('#2a2024', 0.2), createHeadLocator(pose)(0, -2, 11.5), 3.4),
          createSphere(createMaterial('#c8322a'), createHeadLocator(pose)(0, -1.9, 9.6), 3),
        ]),
  ],
  (pose, sex) => {
    const headPoint = createHeadLocator(pose);
    const hair = createMaterial('#4a2c1c', 0.2);
    return sex === FEMALE
      ? [
          ...createHairCap(pose, '#4a2c1c'),
          createRoundCone(hair, headPoint(0, -4, 9), 3.2, headPoint(2, -9, 9), 3),
          createRoundCone(hair, headPoint(2, -9, 9), 3, headPoint(4, -11 - pose.windOffset * 0.4, -4), 3.2),
          createRoundCone(
            hair,
            headPoint(4, -11 - pose.windOffset * 0.4, -4),
            3.2,
            headPoint(4, -9 - pose.windOffset * 0.8, -18),
            1,
          ),
        ]
      : [
          ...createHairCap(pose, '#4a2c1c'),
          createRoundCone(hair, headPoint(0, -5, 8), 3.4, headPoint(0, -12 - pose.windOffset * 0.5, -6), 1.4),
        ];
  },
  (pose, sex) => {
    const headPoint = createHeadLocator(pose);
    const color = sex === FEMALE ? '#5a3468' : '#d8d2c8';
    return [
      ...createHairCap(pose, color),
      createSphere(createMaterial(color, 0.2), headPoint(0, -1.5, 11.5), 3.6),
      ...createLongHair(pose, color, sex === FEMALE ? 15 : 9),
    ];
  },
];

/** Hats in the order of their numbers: helmet, pointed hat, crown of a Taoist. Hair shows below them. */
export const hats: readonly HeadwearModel[] = [
  (pose, sex) => {
    const headPoint = createHeadLocator(pose);
    const steel = createMaterial('#aab6c2', 1);
    const gold = createMaterial('#d9a441', 0.9);
    const plume = createMaterial('#c8322a');
    return [
      ...(sex === FEMALE ? createLongHair(pose, '#2a2024', 13) : []),
      createRoundCone(steel, headPoint(0, -1.4, 4.4), 7.8, headPoint(0, -2.4, -1), 7),
      createRoundCone(steel, headPoint(-6.8, 0.6, 2.5), 2.3, headPoint(-6, 2, -4), 1.5),
      createRoundCone(steel, headPoint(6.8, 0.6, 2.5), 2.3, headPoint(6, 2, -4), 1.5),
      createRoundCone(gold, headPoint(-5.6, 3.6, 6), 1.4, headPoint(0, 6, 7), 1.6),
      createRoundCone(gold, headPoint(5.6, 3.6, 6), 1.4, headPoint(0, 6, 7), 1.6),
      createRoundCone(gold, headPoint(0, -0.8, 11), 1.8, headPoint(0, -0.8, 14), 1.2),
      createRoundCone(plume, headPoint(0, -1, 15), 2.4, headPoint(0, -6 - pose.windOffset * 0.3, 16.5), 3),
      createRoundCone(
        plume,
        headPoint(0, -6 - pose.windOffset * 0.3, 16.5),
        3,
        headPoint(0, -12 - pose.windOffset * 0.6, 9),
        1.4,
      ),
    ];
  },
  (pose, sex) => {
    const headPoint = createHeadLocator(pose);
    // The brim is pushed back so that the face shows.
    const brimAxis = normalize(addScaled(pose.up, pose.front, -0.3));
    const cloth = createMaterial('#37449a');
    const gold = createMaterial('#e0b04a', 0.8);
    const hair = sex === FEMALE ? '#6b3a22' : '#d8d2c8';
    return [
      ...createHairCap(pose, hair),
      ...createLongHair(pose, hair, sex === FEMALE ? 14 : 7),
      createSphere(cloth, headPoint(0, -1.8, 7), 11.6, { axis: brimAxis, factor: 0.14 }),
      createSphere(gold, headPoint(0, -1.8, 8.2), 8, { axis: brimAxis, factor: 0.24 }),
      createRoundCone(cloth, headPoint(0, -2.4, 9), 6.9, headPoint(0, -4.6, 19), 3.2),
      createRoundCone(cloth, headPoint(0, -4.6, 19), 3.2, headPoint(1.5, -10 - pose.windOffset * 0.3, 23), 1.2),
    ];
  },
  (pose, sex) => {
    const headPoint = createHeadLocator(pose);
    const jade = createMaterial('#3f9a7c', 0.5);
    const gold = createMaterial('#e0b04a', 0.8);
    return [
      ...createHairCap(pose, '#241c22'),
      ...(sex === FEMALE ? createLongHair(pose, '#241c22', 15) : []),
      createSphere(createMaterial('#241c22', 0.2), headPoint(0, -1.5, 11), 4),
      createRoundCone(jade, headPoint(-2, -0.5, 12), 3.4, headPoint(2, -0.5, 12), 3.4),
      createRoundCone(jade, headPoint(0, -0.5, 13), 3, headPoint(0, -1.2, 17.5), 1.6),
      createRoundCone(gold, headPoint(-8, -1, 12), 0.9, headPoint(8, -1, 12), 0.9),
      createSphere(gold, headPoint(0, 3, 12), 1.7),
    ];
  },
];
