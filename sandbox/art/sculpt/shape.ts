import { clamp } from '../kit/interpolation';
import { subdivideCurve, type TubePoint } from '../kit/smooth-curve';
import { addScaled, cross, dot, lerpPoint, normalize } from '../kit/vector';

/** A point of a model: x to the viewer's right, y up, z towards the viewer. People are modelled in centimetres. */
export type Point = readonly [x: number, y: number, z: number];

/** A number for each point in space, such as its distance from a surface. */
export type ScalarField = (x: number, y: number, z: number) => number;

/** A solid body, given by its signed distance function. */
export interface Shape {
  /** How far a point is from the surface; less than 0 inside. */
  signedDistance: ScalarField;
  /** Centre and radius of a sphere that encloses the shape. */
  center: Point;
  boundingRadius: number;
}

/** A shape with a distance function of its own. */
export const createShape = (center: Point, boundingRadius: number, signedDistance: ScalarField): Shape => ({
  signedDistance,
  center,
  boundingRadius,
});

export const createSphere = (center: Point, radius: number): Shape => ({
  signedDistance: (x, y, z) => Math.hypot(x - center[0], y - center[1], z - center[2]) - radius,
  center,
  boundingRadius: radius,
});

/** A round cone: spheres of radius `radiusA` and `radiusB` around `a` and `b`, and all that lies between them. */
export const createRoundCone = (a: Point, radiusA: number, b: Point, radiusB: number): Shape => {
  const [ax, ay, az] = a;
  const [axisX, axisY, axisZ] = addScaled(b, a, -1);
  const squaredLength = axisX * axisX + axisY * axisY + axisZ * axisZ || 1e-6;
  const taper = radiusA - radiusB;
  const squaredSlantLength = squaredLength - taper * taper;
  const inverseSquaredLength = 1 / squaredLength;
  const signedDistance: ScalarField = (x, y, z) => {
    const dx = x - ax;
    const dy = y - ay;
    const dz = z - az;
    // Position along the axis, times its length: 0 at `a`, `squaredLength` at `b`.
    const axialPosition = dx * axisX + dy * axisY + dz * axisZ;
    const axialPositionPastB = axialPosition - squaredLength;
    const radialX = dx * squaredLength - axisX * axialPosition;
    const radialY = dy * squaredLength - axisY * axialPosition;
    const radialZ = dz * squaredLength - axisZ * axialPosition;
    // Squared distances from the axis, and along it from each end. To save divisions, all three are too large by the
    // same factor, `squaredLength ** 2`.
    const squaredFromAxis = radialX * radialX + radialY * radialY + radialZ * radialZ;
    const squaredFromA = axialPosition * axialPosition * squaredLength;
    const squaredFromB = axialPositionPastB * axialPositionPastB * squaredLength;
    // A sphere is nearest beyond the line through its centre at right angles to the cone's slanted side. The test
    // compares squares that keep their sign, which saves roots.
    const limit = Math.sign(taper) * taper * taper * squaredFromAxis;
    const isSphereBNearest = Math.sign(axialPositionPastB) * squaredSlantLength * squaredFromB > limit;
    if (isSphereBNearest) return Math.sqrt(squaredFromAxis + squaredFromB) * inverseSquaredLength - radiusB;
    const isSphereANearest = Math.sign(axialPosition) * squaredSlantLength * squaredFromA < limit;
    if (isSphereANearest) return Math.sqrt(squaredFromAxis + squaredFromA) * inverseSquaredLength - radiusA;
    const slantDistance = Math.sqrt(squaredFromAxis * squaredSlantLength * inverseSquaredLength);
    return (slantDistance + axialPosition * taper) * inverseSquaredLength - radiusA;
  };
  return {
    signedDistance,
    center: lerpPoint(a, b, 0.5),
    boundingRadius: Math.sqrt(squaredLength) / 2 + Math.max(radiusA, radiusB),
  };
};

/** A tube with straight segments through points, each with its radius: one round cone for each segment. */
export const createTube = (...points: readonly TubePoint[]): Shape[] => {
  const segments: Shape[] = [];
  let from: TubePoint | undefined;
  for (const to of points) {
    if (from) segments.push(createRoundCone([from[0], from[1], from[2]], from[3], [to[0], to[1], to[2]], to[3]));
    from = to;
  }
  return segments;
};

/** A tube without corners: it curves smoothly through its points. */
export const createSmoothTube = (...points: readonly TubePoint[]): Shape[] =>
  createTube(...subdivideCurve(points, 4).map(([x, y, z, radius]): TubePoint => [x, y, z, Math.max(0.1, radius)]));

/** The distance from the edge of a polygon in its plane; less than 0 inside. */
const createPolygonDistance = (polygon: readonly (readonly [x: number, y: number])[]) => {
  const xs = Float64Array.from(polygon, ([x]) => x);
  const ys = Float64Array.from(polygon, ([, y]) => y);
  return (x: number, y: number) => {
    let squaredDistance = Number.POSITIVE_INFINITY;
    let isInside = false;
    for (let corner = 0, previous = polygon.length - 1; corner < polygon.length; previous = corner++) {
      const cornerX = xs[corner] as number;
      const cornerY = ys[corner] as number;
      const previousY = ys[previous] as number;
      const edgeX = (xs[previous] as number) - cornerX;
      const edgeY = previousY - cornerY;
      const fromCornerX = x - cornerX;
      const fromCornerY = y - cornerY;
      // Where on the edge its nearest point lies: 0 at the corner, 1 at the previous one.
      const t = clamp((fromCornerX * edgeX + fromCornerY * edgeY) / (edgeX * edgeX + edgeY * edgeY || 1e-9));
      const dx = fromCornerX - edgeX * t;
      const dy = fromCornerY - edgeY * t;
      squaredDistance = Math.min(squaredDistance, dx * dx + dy * dy);
      // A point is inside if an odd number of edges lies to its left.
      const isBesideEdge = fromCornerY >= 0 !== y >= previousY;
      const isEdgeToTheLeft = edgeX * fromCornerY < edgeY * fromCornerX === edgeY > 0;
      if (isBesideEdge && isEdgeToTheLeft) isInside = !isInside;
    }
    return isInside ? -Math.sqrt(squaredDistance) : Math.sqrt(squaredDistance);
  };
};

/** How thick a bevelled plate still is at its very edge, as a share of its full thickness. */
const BEVEL_EDGE_THICKNESS = 0.12;

/** A plate with the outline of a polygon. Its edges are rounded; within `bevelWidth` of them it grows thinner. */
export const extrudePolygon = (
  polygon: readonly (readonly [x: number, y: number])[],
  halfThickness: number,
  edgeRadius = 0.4,
  bevelWidth = 0,
): Shape => {
  const polygonDistance = createPolygonDistance(polygon);
  const xs = polygon.map(([x]) => x);
  const ys = polygon.map(([, y]) => y);
  const center: Point = [(Math.min(...xs) + Math.max(...xs)) / 2, (Math.min(...ys) + Math.max(...ys)) / 2, 0];
  const outlineRadius = Math.max(...polygon.map(([x, y]) => Math.hypot(x - center[0], y - center[1])));
  return {
    signedDistance: (x, y, z) => {
      const fromOutline = polygonDistance(x, y) + edgeRadius;
      const thicknessShare =
        bevelWidth > 0 ? Math.min(1, Math.max(BEVEL_EDGE_THICKNESS, -fromOutline / bevelWidth)) : 1;
      const fromFace = Math.abs(z) - halfThickness * thicknessShare + edgeRadius;
      const outside = Math.hypot(Math.max(fromOutline, 0), Math.max(fromFace, 0));
      const inside = Math.min(0, Math.max(fromOutline, fromFace));
      const distance = outside + inside - edgeRadius;
      // On the slopes of a bevel the distance would come out too great.
      return bevelWidth > 0 ? distance * 0.8 : distance;
    },
    center,
    boundingRadius: outlineRadius + halfThickness,
  };
};

/** The part of a shape that lies above a height. */
export const clipBelow = (shape: Shape, height: number): Shape => ({
  ...shape,
  signedDistance: (x, y, z) => Math.max(shape.signedDistance(x, y, z), height - y),
});

/** Where a turned shape lies in the model: its own origin, and the directions of its own x and y. */
export interface CoordinateFrame {
  origin: Point;
  right: Point;
  up: Point;
}

/** Places a shape in the model, turned as `CoordinateFrame` says; `scale` stretches it along its own x, y and z. */
export const transformShape = (
  shape: Shape,
  { origin, right, up }: CoordinateFrame,
  scale: Point = [1, 1, 1],
): Shape => {
  const axisX = normalize(right);
  const axisY = normalize(addScaled(up, axisX, -dot(up, axisX)));
  const axisZ = cross(axisX, axisY);
  const [scaleX, scaleY, scaleZ] = scale;
  // A stretched shape has no exact distance. The smallest factor gives one that is never too great.
  const minScale = Math.min(scaleX, scaleY, scaleZ);
  const [centerX, centerY, centerZ] = shape.center;
  return {
    signedDistance: (x, y, z) => {
      const dx = x - origin[0];
      const dy = y - origin[1];
      const dz = z - origin[2];
      return (
        shape.signedDistance(
          (dx * axisX[0] + dy * axisX[1] + dz * axisX[2]) / scaleX,
          (dx * axisY[0] + dy * axisY[1] + dz * axisY[2]) / scaleY,
          (dx * axisZ[0] + dy * axisZ[1] + dz * axisZ[2]) / scaleZ,
        ) * minScale
      );
    },
    center: addScaled(
      addScaled(addScaled(origin, axisX, centerX * scaleX), axisY, centerY * scaleY),
      axisZ,
      centerZ * scaleZ,
    ),
    boundingRadius: shape.boundingRadius * Math.max(scaleX, scaleY, scaleZ),
  };
};
