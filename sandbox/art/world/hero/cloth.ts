import { clamp } from '../../kit/interpolation';
import { addScaled, cross, dot, lerpPoint, normalize } from '../../kit/vector';
import type { Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createShape, createSmoothTube, type Point, type Shape } from '../../sculpt/shape';

/** Cloth that hangs around the body, in centimetres: an oval that widens from the height `top` down to `bottom`. */
export interface FlaredCloth {
  top: number;
  bottom: number;
  /** Half the width and half the depth, at the top and at the bottom. */
  topRadii: readonly [x: number, z: number];
  bottomRadii: readonly [x: number, z: number];
  halfThickness?: number;
  /** How far the middle of the lower end is from the body's axis, for cloth that swings. */
  hemOffset?: readonly [x: number, z: number];
  /** The cloth is open where this is above 0. The angle is 0 in front; `fractionDown` is 0 at the top, 1 at the hem. */
  getOpening?: (angle: number, fractionDown: number) => number;
  /** How far the folds stand out. */
  getFoldDepth?: (angle: number, fractionDown: number) => number;
  /** How much the hem rises and falls. */
  getHemRise?: (angle: number) => number;
}

export const createFlaredCloth = ({
  top,
  bottom,
  topRadii,
  bottomRadii,
  halfThickness = 0.9,
  hemOffset = [0, 0],
  getOpening,
  getFoldDepth,
  getHemRise,
}: FlaredCloth): Shape => {
  const height = top - bottom;
  const boundingRadius = Math.hypot(height / 2, Math.max(bottomRadii[0], topRadii[0]) + Math.hypot(...hemOffset)) + 3;
  return createShape([hemOffset[0] / 2, (top + bottom) / 2, hemOffset[1] / 2], boundingRadius, (x, y, z) => {
    const fractionDown = Math.min(1.1, Math.max(0, (top - y) / height));
    const widening = fractionDown ** 0.8;
    const halfWidth = topRadii[0] + (bottomRadii[0] - topRadii[0]) * widening;
    const halfDepth = topRadii[1] + (bottomRadii[1] - topRadii[1]) * widening;
    const smallerRadius = Math.min(halfWidth, halfDepth);
    const centeredX = x - hemOffset[0] * fractionDown * fractionDown;
    const centeredZ = z - hemOffset[1] * fractionDown * fractionDown;
    const angle = Math.atan2(centeredX, centeredZ);
    const surfaceDistance =
      (Math.hypot(centeredX / halfWidth, centeredZ / halfDepth) - 1) * smallerRadius -
      (getFoldDepth ? getFoldDepth(angle, fractionDown) : 0);
    const hemHeight = bottom + (getHemRise ? getHemRise(angle) : 0);
    const distance = Math.max(Math.abs(surfaceDistance) - halfThickness, y - top, hemHeight - y);
    const distanceWithOpening = getOpening
      ? Math.max(distance, getOpening(angle, fractionDown) * smallerRadius)
      : distance;
    // This is only an estimate. If it were too large, rays would pass through the cloth.
    return distanceWithOpening * 0.72;
  });
};

/** Folds that run down and deepen towards the hem. */
export const createFolds =
  (count: number, depth: number, phase = 0): NonNullable<FlaredCloth['getFoldDepth']> =>
  (angle, fractionDown) =>
    depth *
    (0.1 + fractionDown * 0.9) *
    Math.sin(angle * count + phase + Math.sin(angle * 3 + phase) * 1.2 + fractionDown * 0.8) *
    (0.7 + 0.3 * Math.sin(angle * 5 + 1));

interface Cape {
  top: number;
  bottom: number;
  /** Half the width at the top and at the bottom. */
  topHalfWidth: number;
  bottomHalfWidth: number;
  /** How far behind the body it begins. */
  distanceBehindBody: number;
  /** How far to the right its lower end is blown. */
  hemOffsetX: number;
}

/** Cloth that falls from the shoulders behind the back. */
export const createCape = ({
  top,
  bottom,
  topHalfWidth,
  bottomHalfWidth,
  distanceBehindBody,
  hemOffsetX,
}: Cape): Shape => {
  const height = top - bottom;
  return createShape(
    [hemOffsetX / 2, (top + bottom) / 2, -distanceBehindBody - 8],
    Math.hypot(height / 2, bottomHalfWidth + hemOffsetX) + 10,
    (x, y, z) => {
      const fractionDown = Math.min(1.1, Math.max(0, (top - y) / height));
      const sideOffset = x - hemOffsetX * fractionDown * fractionDown;
      const halfWidth = topHalfWidth + (bottomHalfWidth - topHalfWidth) * fractionDown ** 0.8;
      const foldDepth =
        2.2 *
        Math.sin(sideOffset * 0.3 + Math.sin(sideOffset * 0.11) * 1.5 + fractionDown) *
        Math.min(1, 0.2 + fractionDown * 1.5);
      const clothDistance =
        Math.abs(z + distanceBehindBody + 12 * fractionDown + Math.abs(sideOffset) * 0.05 - foldDepth) - 0.8;
      const hemHeight = bottom + 2.5 * Math.sin(sideOffset * 0.22);
      return Math.max(clothDistance, Math.abs(sideOffset) - halfWidth, y - top, hemHeight - y) * 0.66;
    },
  );
};

interface WideSleeve {
  shoulder: Point;
  elbow: Point;
  wrist: Point;
  /** How far the sleeve reaches below the wrist. */
  hangDepth: number;
  upperArmRadius: number;
  /** The cloth at a point; `endDistance` is 0 at the open end of the sleeve and less than 0 before it. */
  getMaterial: (x: number, y: number, z: number, endDistance: number) => Material;
  borderMaterial: Material;
  liningMaterial: Material;
}

/** A wide sleeve in one piece. Along the forearm it hangs lower and lower, and it is open at the wrist. */
export const createWideSleeve = ({
  shoulder,
  elbow,
  wrist,
  hangDepth,
  upperArmRadius,
  getMaterial,
  borderMaterial,
  liningMaterial,
}: WideSleeve): ModelPart => {
  const forearm = addScaled(wrist, elbow, -1);
  const forearmLength = Math.hypot(...forearm) + 3;
  const forearmAxis = normalize(forearm);
  // If the arm hangs down, the cloth hangs on its outer side and reaches lower there.
  const isArmDown = forearmAxis[1] < -0.75;
  const pullDirection: Point = isArmDown ? [Math.sign(forearmAxis[0]), 0, -0.2] : [0, -1, 0];
  const maxHang = isArmDown ? hangDepth * 0.36 : hangDepth;
  const openingSlant = isArmDown ? 7 : 2.4;
  const hangAxis = normalize(addScaled(pullDirection, forearmAxis, -dot(pullDirection, forearmAxis)));
  const sideAxis = cross(forearmAxis, hangAxis);
  /** How far a point is from the elbow along the forearm, from the sleeve's surface, and from its open end. */
  const measureDistances = (x: number, y: number, z: number) => {
    const relativePoint: Point = [x - elbow[0], y - elbow[1], z - elbow[2]];
    const fromElbow = dot(relativePoint, forearmAxis);
    const belowForearm = dot(relativePoint, hangAxis);
    const forearmFraction = clamp(fromElbow / forearmLength);
    const hangOffset = Math.min(maxHang * forearmFraction ** 1.35, Math.max(0, belowForearm));
    const hangFraction = hangOffset / maxHang;
    const radius = upperArmRadius * (0.94 - 0.28 * hangFraction + 0.2 * forearmFraction);
    return {
      fromElbow,
      surfaceDistance: Math.hypot(dot(relativePoint, sideAxis), belowForearm - hangOffset) - radius,
      endDistance: fromElbow - forearmLength - hangFraction * openingSlant,
    };
  };
  const center = addScaled(addScaled(elbow, forearmAxis, forearmLength / 2), hangAxis, maxHang / 2);
  return {
    blendRadius: 5,
    relief: (x, y, z) => 0.5 * Math.sin(x * 0.42 + z * 0.3 + y * 0.16 + Math.sin(y * 0.11) * 2),
    maxRelief: 0.6,
    material: (x, y, z) => {
      const { surfaceDistance, endDistance } = measureDistances(x, y, z);
      if (surfaceDistance < -0.5 && endDistance > -8) return liningMaterial;
      return endDistance > -4.6 ? borderMaterial : getMaterial(x, y, z, endDistance);
    },
    shapes: [
      ...createSmoothTube(
        [...shoulder, upperArmRadius],
        [...lerpPoint(shoulder, elbow, 0.5), upperArmRadius * 1.02],
        [...elbow, upperArmRadius * 1.05],
      ),
      createShape(center, Math.hypot(forearmLength / 2, maxHang / 2) + upperArmRadius * 2, (x, y, z) => {
        const { fromElbow, surfaceDistance, endDistance } = measureDistances(x, y, z);
        const hollowDistance = Math.max(surfaceDistance + 1.1, -7 - endDistance);
        return Math.max(surfaceDistance, endDistance, -fromElbow - upperArmRadius * 0.5, -hollowDistance) * 0.8;
      }),
    ],
  };
};

/** Mean radius of a long coat: turns an angle into centimetres on its cloth. */
export const COAT_RADIUS_CM = 26;

/** A woven pattern of flowers in rings, in staggered rows; (u, v) is the point on the cloth in centimetres. */
export const getBrocadeMaterial = (
  u: number,
  v: number,
  ground: Material,
  bright: Material,
  thread: Material,
): Material => {
  const flowerWidth = 19;
  const rowHeight = 17;
  const row = Math.floor(v / rowHeight);
  const column = u / flowerWidth + (row & 1) / 2;
  // The point, counted from the middle of its flower.
  const x = (column - Math.floor(column) - 0.5) * flowerWidth;
  const y = v - row * rowHeight - rowHeight / 2;
  const distance = Math.hypot(x, y);
  if (distance > 5.4) return ground;
  const angle = Math.atan2(y, x);
  const isRing = Math.abs(distance - 4.7 - 0.4 * Math.cos(angle * 8)) < 0.42;
  if (distance < 1 || isRing) return thread;
  const isPetal = distance < 1.6 + 2 * Math.abs(Math.cos(angle * 2.5));
  return isPetal ? bright : ground;
};
