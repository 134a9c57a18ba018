import { createMaterial, scaleBrightness } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createTube } from '../../sculpt/shape';
import { createEllipsoid, materials } from './body';
import { createFlaredCloth, createFolds } from './cloth';
import { FEMALE, sides } from './hero';
import { createBoots, createSash, createTorso, type SuitFactory } from './suit';

const { leather } = materials;

/** A fighter's short coat with crossed collar over wide trousers. */
export const createTunicSuit: SuitFactory = ({ main, second, trim }, measurements) => {
  const { sex, waistHalfWidth, footOffset } = measurements;
  const darkCloth = scaleBrightness(main, 0.62);
  return {
    legs: [
      ...createBoots(measurements, leather),
      ...sides.map(
        (side): ModelPart => ({
          blendRadius: 3,
          material: (_x, y) => (y < 26 ? leather : second),
          relief: (x, y) => 0.4 * Math.sin(y * 0.5 + x * 0.3),
          maxRelief: 0.4,
          shapes: createTube(
            [side * 7.5, 88, 0, 8],
            [side * (footOffset - 2), 52, 2, 8],
            [side * footOffset, 27, 0, 7],
            [side * footOffset, 22, 0, 5.6],
            [side * footOffset, 12, -1, 5],
          ),
        }),
      ),
      {
        material: (x, y, z) => {
          const angle = Math.atan2(x, z);
          if (y < 60) return trim;
          return y < 63.5 || Math.abs(angle - 0.25) < 0.05 ? darkCloth : main;
        },
        shapes: [
          createFlaredCloth({
            top: 108,
            bottom: 58,
            topRadii: [waistHalfWidth, 10],
            bottomRadii: sex === FEMALE ? [25, 19] : [26, 19.6],
            getFoldDepth: createFolds(9, 1.8, 1),
            getHemRise: (angle) => Math.sin(angle * 4),
          }),
        ],
      },
    ],
    trunk: [
      {
        blendRadius: 6,
        material: (x, y, z) => {
          if (z < 0) return main;
          // One side of the collar lies over the other.
          const depthBelowNeck = 151 - y;
          const upperEdgeDistance = x + 7.5 - depthBelowNeck * 0.42;
          const lowerEdgeDistance = 7.5 - x - depthBelowNeck * 0.42;
          if (Math.abs(upperEdgeDistance) < 2.2) return Math.abs(upperEdgeDistance) < 1.2 ? darkCloth : trim;
          if (upperEdgeDistance > 0 && Math.abs(lowerEdgeDistance) < 2.2)
            return Math.abs(lowerEdgeDistance) < 1.2 ? darkCloth : trim;
          return upperEdgeDistance > 0 && lowerEdgeDistance > 0 ? linen : main;
        },
        shapes: createTorso(measurements),
      },
      createSash(109, 4.4, waistHalfWidth, (_x, y) => (Math.abs(y - 109) > 3.4 ? trim : leather)),
      { material: trim, shapes: [createEllipsoid([0, 109, 12], [3.6, 3.6, 1.4])] },
    ],
    createSleeve: ([shoulder, elbow, wrist]) => [
      {
        blendRadius: 3,
        material: main,
        relief: (x, y, z) => 0.4 * Math.sin(y * 0.7 + x * 0.5 + Math.sin(z * 0.4)),
        maxRelief: 0.5,
        shapes: createTube([...shoulder, sex === FEMALE ? 5.2 : 6.6], [...elbow, sex === FEMALE ? 5 : 6]),
      },
      {
        blendRadius: 2,
        material: (x, y, z) => (Math.sin((y + x * 0.2 + z * 0.2) * 1.5) > 0.86 ? trim : leather),
        shapes: createTube([...elbow, sex === FEMALE ? 4.6 : 5.5], [...wrist, sex === FEMALE ? 3.3 : 4]),
      },
    ],
  };
};
const linen = createMaterial('#d6cab2');
