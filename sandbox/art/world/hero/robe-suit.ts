import { createMaterial, type Material, scaleBrightness } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createEllipsoid, materials } from './body';
import { COAT_RADIUS_CM, createFlaredCloth, createFolds, createWideSleeve, getBrocadeMaterial } from './cloth';
import { FEMALE } from './hero';
import { createBoots, createSash, createTorso, type SuitFactory } from './suit';

const { gold, leather } = materials;

interface FlamePattern {
  /** Height of the hem. */
  hemHeight: number;
  /** The plain cloth around the flames. */
  ground: Material;
  fire: Material;
  edge: Material;
}

const MAX_FLAME_HEIGHT_CM = 19;
/** Makes 22 tongues of fire around the robe. */
const TONGUES_PER_RADIAN = 3.5;

/** Cloth with tongues of fire that lick up from the hem, every other one higher. */
const getFlameMaterial = (x: number, y: number, z: number, { hemHeight, ground, fire, edge }: FlamePattern) => {
  const heightFraction = (y - hemHeight) / MAX_FLAME_HEIGHT_CM;
  if (heightFraction < 0.14) return edge;
  const tongueCoordinate = Math.atan2(x, z) * TONGUES_PER_RADIAN + 0.2 * Math.sin(heightFraction * 6.5);
  const nearestTongue = Math.round(tongueCoordinate);
  const tipHeight = nearestTongue % 2 ? 0.72 : 1;
  if (heightFraction >= tipHeight) return ground;
  const edgeDistance = 0.52 * (1 - heightFraction / tipHeight) ** 0.8 - Math.abs(tongueCoordinate - nearestTongue);
  if (edgeDistance > 0.07) return fire;
  return edgeDistance > 0 ? edge : ground;
};

/** Lower at the shoulders than in front. */
const getMantleHemRise = (angle: number) => 5 * Math.cos(angle) ** 2 - 4;

/** A wizard's long robe with a coat of woven flowers over it and a mantle on the shoulders. */
export const createRobeSuit: SuitFactory = ({ main, second, trim, isPlain = false }, measurements) => {
  const { sex, shoulderHalfWidth, waistHalfWidth } = measurements;
  const darkCloth = scaleBrightness(main, 0.76);
  const brightCloth = scaleBrightness(main, 1.7);
  const liningCloth = scaleBrightness(second, 0.7);
  const plainRobe: ModelPart['material'] = (_x, y) => (y < 11 ? trim : y < 15 ? second : main);
  const flamingRobe: ModelPart['material'] = (x, y, z) =>
    getFlameMaterial(x, y, z, { hemHeight: 7, ground: main, fire: second, edge: trim });
  return {
    legs: [
      ...createBoots(measurements, leather),
      {
        material: isPlain ? plainRobe : flamingRobe,
        shapes: [
          createFlaredCloth({
            top: 108,
            bottom: 7,
            topRadii: [waistHalfWidth, 10],
            bottomRadii: [33, 25],
            getFoldDepth: createFolds(9, 2.4, 0.6),
            hemOffset: [3, 0],
            getHemRise: (angle) => 1.4 * Math.sin(angle * 4 + 1),
          }),
        ],
      },
      {
        material: (x, y, z) => {
          const angle = Math.abs(Math.atan2(x, z));
          if (angle < 0.42 + (108 - y) * 0.0007 || y < 27) return trim;
          return isPlain
            ? darkCloth
            : getBrocadeMaterial(Math.atan2(x, z) * COAT_RADIUS_CM, y, darkCloth, brightCloth, trim);
        },
        shapes: [
          createFlaredCloth({
            top: 109,
            bottom: 24,
            topRadii: [waistHalfWidth + 1, 11],
            bottomRadii: [34, 26],
            halfThickness: 0.8,
            getFoldDepth: createFolds(9, 2.2, 0.6),
            hemOffset: [3, 0],
            getOpening: (angle, fractionDown) => 0.34 + fractionDown * 0.06 - Math.abs(angle),
            getHemRise: (angle) => 5 * Math.cos(angle) + 4,
          }),
        ],
      },
    ],
    trunk: [
      {
        blendRadius: 6,
        material: (x, y, z) => {
          if (z <= 0) return main;
          const necklineHalfWidth = (y - 112) * 0.26;
          const collarDistance = Math.abs(Math.abs(x) - Math.max(0, necklineHalfWidth));
          if (collarDistance < 1.9) return gold;
          return Math.abs(x) < necklineHalfWidth ? second : main;
        },
        shapes: createTorso(measurements),
      },
      createSash(111, 5, waistHalfWidth - 0.4, (_x, y) => (Math.abs(y - 111) > 3.8 ? gold : second)),
      { material: createMaterial('#e0473a', 0.8), shapes: [createEllipsoid([0, 111, 11.6], [2.6, 3.2, 1.6])] },
      { material: gold, shapes: [createEllipsoid([0, 111, 11], [4, 4.6, 1.6])] },
      // A mantle over the shoulders, with a golden hem.
      ...(isPlain
        ? []
        : [
            {
              material: (x: number, y: number, z: number) =>
                y < 140.4 + getMantleHemRise(Math.atan2(x, z)) ? trim : darkCloth,
              shapes: [
                createFlaredCloth({
                  top: 151,
                  bottom: 138,
                  topRadii: [7, 7.5],
                  bottomRadii: [shoulderHalfWidth + 5, 13],
                  halfThickness: 0.9,
                  getHemRise: getMantleHemRise,
                }),
              ],
            },
          ]),
      {
        material: trim,
        shapes: [
          createFlaredCloth({
            top: 157,
            bottom: 149,
            topRadii: [8.4, 8.4],
            bottomRadii: [7, 7.4],
            halfThickness: 0.7,
            getOpening: (angle) => 0.6 - Math.abs(angle),
          }),
        ],
      },
    ],
    createSleeve: ([shoulder, elbow, wrist]) => [
      createWideSleeve({
        shoulder,
        elbow,
        wrist,
        hangDepth: isPlain ? 18 : 30,
        upperArmRadius: sex === FEMALE ? 4.8 : 5.6,
        borderMaterial: trim,
        liningMaterial: liningCloth,
        getMaterial: (x, y, z, endDistance) =>
          endDistance > -9 ? second : isPlain ? main : getBrocadeMaterial(x + z * 0.6, y, main, brightCloth, trim),
      }),
    ],
  };
};
