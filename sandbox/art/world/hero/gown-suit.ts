import { createMaterial, scaleBrightness } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createTube } from '../../sculpt/shape';
import { createEllipsoid, materials } from './body';
import { COAT_RADIUS_CM, createFlaredCloth, createFolds, createWideSleeve, getBrocadeMaterial } from './cloth';
import { FEMALE, sides } from './hero';
import { createBoots, createSash, createTorso, type SuitFactory } from './suit';

const { gold, leather } = materials;
const darkTeal = createMaterial('#123f44');

/** Yin and yang on a disc of radius 1: whether a point lies in the light half. */
const isInLightHalf = (x: number, y: number) => {
  const upperCenterDistance = Math.hypot(x, y - 0.5);
  const lowerCenterDistance = Math.hypot(x, y + 0.5);
  // Each half has a dot of the other's colour.
  const dotRadius = 0.16;
  if (upperCenterDistance < dotRadius) return false;
  if (lowerCenterDistance < dotRadius) return true;
  return upperCenterDistance < 0.5 || (lowerCenterDistance >= 0.5 && x < 0);
};

/** A Taoist's light gown with crossed collar, and a long vest of dark cloth over it. */
export const createGownSuit: SuitFactory = ({ main, second, trim, isPlain = false }, measurements) => {
  const { sex, shoulderHalfWidth, waistHalfWidth } = measurements;
  const vestCloth = scaleBrightness(second, 0.55);
  const collarCloth = scaleBrightness(main, 1.14);
  return {
    legs: [
      ...createBoots(measurements, leather),
      {
        material: (_x, y) => (y < 10 ? trim : y < 19 ? second : main),
        shapes: [
          createFlaredCloth({
            top: 108,
            bottom: 7,
            topRadii: [waistHalfWidth, 10],
            bottomRadii: [31, 24],
            getFoldDepth: createFolds(10, 2.3, 2),
            hemOffset: [-3, 0],
            getHemRise: (angle) => 1.2 * Math.sin(angle * 4),
          }),
        ],
      },
      ...(isPlain
        ? []
        : [
            {
              material: (x: number, y: number, z: number) => {
                const angle = Math.abs(Math.atan2(x, z));
                if (angle < 0.5 || y < 36) return angle < 0.43 || y < 32.6 ? trim : second;
                return getBrocadeMaterial(Math.atan2(x, z) * COAT_RADIUS_CM, y, vestCloth, second, trim);
              },
              shapes: [
                createFlaredCloth({
                  top: 109,
                  bottom: 30,
                  topRadii: [waistHalfWidth + 1, 11],
                  bottomRadii: [30, 23.6],
                  halfThickness: 0.8,
                  getFoldDepth: createFolds(10, 2.1, 2),
                  hemOffset: [-3, 0],
                  getOpening: (angle) => 0.38 - Math.abs(angle),
                }),
              ],
            },
          ]),
      // The ends of the sash.
      ...sides.map(
        (side): ModelPart => ({
          material: (_x, y) => (y < 52 ? trim : second),
          shapes: createTube([side * 1.4, 108, 12.6, 1.5], [side * 2.6, 84, 18, 1.7], [side * 3.4 - 2, 48, 22.5, 2]),
        }),
      ),
    ],
    trunk: [
      {
        blendRadius: 6,
        material: (x, y, z) => {
          const sideCloth = isPlain ? main : vestCloth;
          if (z < 0) return sideCloth;
          // One side of the collar lies over the other.
          const depthBelowNeck = 151 - y;
          const upperEdgeDistance = x + 7.5 - depthBelowNeck * 0.44;
          const lowerEdgeDistance = 7.5 - x - depthBelowNeck * 0.44;
          if (Math.abs(upperEdgeDistance) < 2.3) return Math.abs(upperEdgeDistance) < 1.3 ? second : trim;
          if (upperEdgeDistance > 0 && Math.abs(lowerEdgeDistance) < 2.3)
            return Math.abs(lowerEdgeDistance) < 1.3 ? second : trim;
          if (upperEdgeDistance > 0 && lowerEdgeDistance > 0) return y > 128 ? collarCloth : main;
          return Math.abs(x) > shoulderHalfWidth * 0.62 ? sideCloth : main;
        },
        shapes: createTorso(measurements),
      },
      createSash(110, 4, waistHalfWidth - 0.4, (_x, y) => (Math.abs(y - 110) > 3 ? trim : second)),
      {
        material: (x, y) => {
          const px = x / 4.4;
          const py = (y - 110) / 4.4;
          return Math.hypot(px, py) > 0.94 ? gold : isInLightHalf(px, py) ? collarCloth : darkTeal;
        },
        shapes: [createEllipsoid([0, 110, 11.4], [5.4, 5.4, 1.7])],
      },
    ],
    createSleeve: ([shoulder, elbow, wrist]) => [
      createWideSleeve({
        shoulder,
        elbow,
        wrist,
        hangDepth: isPlain ? 20 : 32,
        upperArmRadius: sex === FEMALE ? 4.8 : 5.6,
        borderMaterial: second,
        liningMaterial: scaleBrightness(second, 0.66),
        getMaterial: (_x, _y, _z, endDistance) => (endDistance > -6 ? trim : main),
      }),
    ],
  };
};
