import { scaleBrightness } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createRoundCone, createShape, createTube } from '../../sculpt/shape';
import { createBeastHead, createBreastDisc, createLamellarSurface, createShoulderPlates } from './armour';
import { createEllipsoid, materials } from './body';
import { createFlaredCloth, createFolds } from './cloth';
import { FEMALE, sides } from './hero';
import { createBoots, createSash, createTorso, type SuitFactory } from './suit';

const { leather } = materials;

/** Laced plates over a coat, greaves, bracers and beasts' heads on the shoulders. */
export const createArmorSuit: SuitFactory = ({ main, second, trim, isPlain = false }, measurements) => {
  const { sex, shoulderHalfWidth, waistHalfWidth, footOffset } = measurements;
  const darkCloth = scaleBrightness(second, 0.6);
  return {
    legs: [
      ...createBoots(measurements, leather),
      ...sides.flatMap((side): ModelPart[] => [
        {
          blendRadius: 3,
          material: leather,
          shapes: createTube(
            [side * 9, 94, 0, 9],
            [side * (footOffset - 3), 52, 3, 6.2],
            [side * footOffset, 12, -1, 4.4],
          ),
        },
        {
          blendRadius: 2,
          material: (_x, y) => (y > 45 || Math.abs(y - 31) < 1.1 || y < 16 ? trim : main),
          shapes: [
            createRoundCone(
              [side * (footOffset - 2.9), 45, 3],
              sex === FEMALE ? 6.1 : 6.8,
              [side * footOffset, 15, 0],
              sex === FEMALE ? 4.7 : 5.3,
            ),
            createRoundCone([side * (footOffset - 2.7), 50, 7], 3.2, [side * (footOffset - 2.7), 44, 7.6], 2.2),
          ],
        },
      ]),
      {
        material: (_x, y) => (y < 45.5 ? trim : y < 47 ? darkCloth : second),
        shapes: [
          createFlaredCloth({
            top: 106,
            bottom: 42,
            topRadii: [waistHalfWidth, 10],
            bottomRadii: [27, 20],
            getFoldDepth: createFolds(11, 1.7, 1),
            getHemRise: (angle) => Math.sin(angle * 5),
          }),
        ],
      },
      {
        ...createLamellarSurface(main),
        shapes: [
          createFlaredCloth({
            top: 108,
            bottom: isPlain ? 70 : 60,
            topRadii: [waistHalfWidth + 1.8, 12.5],
            bottomRadii: [28, 21],
            halfThickness: 1,
            getOpening: (angle, fractionDown) => 0.27 + fractionDown * 0.08 - Math.abs(angle),
            getHemRise: (angle) => 4 * Math.cos(angle * 2.4),
          }),
        ],
      },
      // The hanging cloth between the plates.
      {
        material: (x, y, z) => {
          const isBorder = Math.abs(Math.atan2(x, z)) > 0.2 || y < 55;
          return isBorder || Math.hypot(x, (y - 76) * 0.6) < 2.4 ? trim : darkCloth;
        },
        shapes: [
          createFlaredCloth({
            top: 107,
            bottom: 52,
            topRadii: [waistHalfWidth + 1, 12.6],
            bottomRadii: [27, 22.2],
            halfThickness: 0.7,
            getOpening: (angle) => Math.abs(angle) - 0.25,
          }),
        ],
      },
    ],
    trunk: [
      { blendRadius: sex === FEMALE ? 4 : 6, ...createLamellarSurface(main), shapes: createTorso(measurements) },
      ...(isPlain ? [] : sides.flatMap((side) => createBreastDisc(side, sex))),
      createSash(108, 2.7, waistHalfWidth + 0.6, leather),
      ...(isPlain
        ? [{ material: trim, shapes: [createEllipsoid([0, 108, 12.2], [3.4, 3.4, 1.6])] }]
        : [{ material: trim, blendRadius: 1.2, shapes: createBeastHead([0, 108.5, 12.6], 0) }]),
      {
        blendRadius: 3,
        material: second,
        relief: (x, y, z) => 0.5 * Math.sin(y * 1.7 + x * 0.3 - z * 0.2),
        maxRelief: 0.5,
        shapes: [
          createShape([0, 150, 0], 14, (x, y, z) => {
            const collarDistance = Math.hypot(x / 1.2, z * 1.05 + 1) - (sex === FEMALE ? 7 : 8.6);
            return Math.hypot(collarDistance, y - 149.4 + z * 0.28) - 3.1;
          }),
          createEllipsoid([0, 145.6, 9], [5.4, 3.4, 3]),
        ],
      },
    ],
    createSleeve: ([shoulder, elbow, wrist]) => {
      const side = shoulder[0] < 0 ? -1 : 1;
      return [
        {
          blendRadius: 3,
          material: second,
          relief: (x, y, z) => 0.5 * Math.sin(y * 0.9 + x * 0.5 + Math.sin(z * 0.4)),
          maxRelief: 0.6,
          shapes: createTube([...shoulder, sex === FEMALE ? 5.2 : 6.6], [...elbow, sex === FEMALE ? 4.4 : 5.4]),
        },
        {
          blendRadius: 1,
          material: (_x, y) => {
            const forearmFraction = (y - wrist[1]) / (elbow[1] - wrist[1]);
            return forearmFraction > 0.86 || forearmFraction < 0.14 || Math.abs(forearmFraction - 0.5) < 0.05
              ? trim
              : main;
          },
          shapes: [createRoundCone(elbow, sex === FEMALE ? 4.7 : 5.7, wrist, sex === FEMALE ? 3.4 : 4.1)],
        },
        ...createShoulderPlates(side, shoulderHalfWidth, { metal: main, trim, isPlain }),
      ];
    },
  };
};
