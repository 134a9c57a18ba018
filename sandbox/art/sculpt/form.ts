import { type Station, smoothCurve } from '../kit/smooth-curve';

/** A point of a model: x to the viewer's right, y up, z towards the viewer. People are modelled in centimetres. */
export type Point = readonly [x: number, y: number, z: number];

/** A number for each point in space, such as its distance from a surface. */
export type Field = (x: number, y: number, z: number) => number;

/** A body in space, and the ball that encloses it: `middle` is the centre of the ball, `reach` its radius. */
export interface Form {
  /** How far a point is from the surface; less than 0 inside. */
  distance: Field;
  middle: Point;
  reach: number;
}

/** `a + b * times`. */
export const add = (a: Point, b: Point, times = 1): Point => [
  a[0] + b[0] * times,
  a[1] + b[1] * times,
  a[2] + b[2] * times,
];
/** The point on the way from `a` to `b` that is reached at `t`, from 0 to 1. */
export const between = (a: Point, b: Point, t: number): Point => add(a, add(b, a, -1), t);
export const dot = (a: Point, b: Point) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const cross = (a: Point, b: Point): Point => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
export const normalize = (a: Point): Point => {
  const length = Math.hypot(...a) || 1;
  return [a[0] / length, a[1] / length, a[2] / length];
};

/** A round cone: balls of radius `radiusA` and `radiusB` around `a` and `b`, and all that lies between them. */
export const bone = (a: Point, radiusA: number, b: Point, radiusB: number): Form => {
  const [ax, ay, az] = a;
  const [bx, by, bz] = add(b, a, -1);
  const squaredLength = bx * bx + by * by + bz * bz || 1e-6;
  const taper = radiusA - radiusB;
  const squaredSide = squaredLength - taper * taper;
  const perSquaredLength = 1 / squaredLength;
  const distance: Field = (x, y, z) => {
    const px = x - ax;
    const py = y - ay;
    const pz = z - az;
    const along = px * bx + py * by + pz * bz;
    const beyondB = along - squaredLength;
    const vx = px * squaredLength - bx * along;
    const vy = py * squaredLength - by * along;
    const vz = pz * squaredLength - bz * along;
    // Squared distances from the axis, and along it from each end. To save divisions, all three are too large by the
    // same factor, `squaredLength ** 2`.
    const fromAxis = vx * vx + vy * vy + vz * vz;
    const fromA = along * along * squaredLength;
    const fromB = beyondB * beyondB * squaredLength;
    const limit = Math.sign(taper) * taper * taper * fromAxis;
    const isBallBNearest = Math.sign(beyondB) * squaredSide * fromB > limit;
    if (isBallBNearest) return Math.sqrt(fromAxis + fromB) * perSquaredLength - radiusB;
    const isBallANearest = Math.sign(along) * squaredSide * fromA < limit;
    if (isBallANearest) return Math.sqrt(fromAxis + fromA) * perSquaredLength - radiusA;
    return (Math.sqrt(fromAxis * squaredSide * perSquaredLength) + along * taper) * perSquaredLength - radiusA;
  };
  return { distance, middle: between(a, b, 0.5), reach: Math.sqrt(squaredLength) / 2 + Math.max(radiusA, radiusB) };
};

export const ball = (middle: Point, reach: number): Form => ({
  distance: (x, y, z) => Math.hypot(x - middle[0], y - middle[1], z - middle[2]) - reach,
  middle,
  reach,
});

/** A line of bones through points, each with its radius. */
export const limb = (...points: readonly Station[]): Form[] => {
  const bones: Form[] = [];
  let from: Station | undefined;
  for (const to of points) {
    if (from) bones.push(bone([from[0], from[1], from[2]], from[3], [to[0], to[1], to[2]], to[3]));
    from = to;
  }
  return bones;
};

/** A limb without corners: it runs smoothly through its points. */
export const strand = (...points: readonly Station[]): Form[] =>
  limb(...smoothCurve(points, 4).map(([x, y, z, radius]): Station => [x, y, z, Math.max(0.1, radius)]));

/** Where a turned form lies in the model: its own origin, and the directions of its own x and y. */
export interface Frame {
  origin: Point;
  right: Point;
  up: Point;
}

/** Places a form in the model, turned as `Frame` says; `size` stretches or flattens it along its own x, y and z. */
export const placed = (form: Form, { origin, right, up }: Frame, size: Point = [1, 1, 1]): Form => {
  const ownX = normalize(right);
  const ownY = normalize(add(up, ownX, -dot(up, ownX)));
  const ownZ = cross(ownX, ownY);
  const [sizeX, sizeY, sizeZ] = size;
  // A stretched form has no exact distance. The smallest factor gives one that is never too great.
  const least = Math.min(sizeX, sizeY, sizeZ);
  const [middleX, middleY, middleZ] = form.middle;
  return {
    distance: (x, y, z) => {
      const px = x - origin[0];
      const py = y - origin[1];
      const pz = z - origin[2];
      return (
        form.distance(
          (px * ownX[0] + py * ownX[1] + pz * ownX[2]) / sizeX,
          (px * ownY[0] + py * ownY[1] + pz * ownY[2]) / sizeY,
          (px * ownZ[0] + py * ownZ[1] + pz * ownZ[2]) / sizeZ,
        ) * least
      );
    },
    middle: add(add(add(origin, ownX, middleX * sizeX), ownY, middleY * sizeY), ownZ, middleZ * sizeZ),
    reach: form.reach * Math.max(sizeX, sizeY, sizeZ),
  };
};

/**
 * A plate cut out along an outline. `thick` is half its thickness, `round` the radius of its rounded edges; within
 * `sharp` of its edge it grows thinner.
 */
export const plate = (outline: readonly (readonly [number, number])[], thick: number, round = 0.4, sharp = 0): Form => {
  const count = outline.length;
  const xs = Float64Array.from(outline, ([x]) => x);
  const ys = Float64Array.from(outline, ([, y]) => y);
  // Distance from the outline in its plane; less than 0 inside.
  const fromOutline = (x: number, y: number) => {
    let squaredDistance = Number.POSITIVE_INFINITY;
    let isInside = false;
    for (let corner = 0, last = count - 1; corner < count; last = corner++) {
      const cornerX = xs[corner] as number;
      const cornerY = ys[corner] as number;
      const lastY = ys[last] as number;
      const edgeX = (xs[last] as number) - cornerX;
      const edgeY = lastY - cornerY;
      const px = x - cornerX;
      const py = y - cornerY;
      const t = Math.min(1, Math.max(0, (px * edgeX + py * edgeY) / (edgeX * edgeX + edgeY * edgeY || 1e-9)));
      const dx = px - edgeX * t;
      const dy = py - edgeY * t;
      squaredDistance = Math.min(squaredDistance, dx * dx + dy * dy);
      // A point is inside if an odd number of edges lies to its left.
      const isBesideEdge = py >= 0 !== y >= lastY;
      const isEdgeToTheLeft = edgeX * py < edgeY * px === edgeY > 0;
      if (isBesideEdge && isEdgeToTheLeft) isInside = !isInside;
    }
    return isInside ? -Math.sqrt(squaredDistance) : Math.sqrt(squaredDistance);
  };
  const middle: Point = [(Math.min(...xs) + Math.max(...xs)) / 2, (Math.min(...ys) + Math.max(...ys)) / 2, 0];
  const reach = Math.max(...outline.map(([x, y]) => Math.hypot(x - middle[0], y - middle[1]))) + thick;
  return {
    distance: (x, y, z) => {
      const edge = fromOutline(x, y) + round;
      const half = sharp > 0 ? thick * Math.min(1, Math.max(0.12, -edge / sharp)) : thick;
      const face = Math.abs(z) - half + round;
      const out = Math.hypot(Math.max(edge, 0), Math.max(face, 0)) + Math.min(0, Math.max(edge, face)) - round;
      // On the slopes of a sharp edge the distance would come out too great.
      return sharp > 0 ? out * 0.8 : out;
    },
    middle,
    reach,
  };
};

/** A form with a distance function of its own. */
export const customForm = (middle: Point, reach: number, distance: Field): Form => ({ distance, middle, reach });

/** The part of a form that lies above a height. */
export const above = (form: Form, height: number): Form => ({
  ...form,
  distance: (x, y, z) => Math.max(form.distance(x, y, z), height - y),
});
