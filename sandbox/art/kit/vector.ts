/** A point or direction in space. */
export type Vector = readonly [number, number, number];

/** `a + b * factor`. */
export const addScaled = (a: Vector, b: Vector, factor = 1): Vector => [
  a[0] + b[0] * factor,
  a[1] + b[1] * factor,
  a[2] + b[2] * factor,
];

/** The point on the way from `a` (t = 0) to `b` (t = 1). */
export const lerpPoint = (a: Vector, b: Vector, t: number): Vector => addScaled(a, addScaled(b, a, -1), t);

export const dot = (a: Vector, b: Vector) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];

export const cross = (a: Vector, b: Vector): Vector => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];

/** The same direction with the length 1. */
export const normalize = (vector: Vector): Vector => {
  const length = Math.hypot(...vector) || 1;
  return [vector[0] / length, vector[1] / length, vector[2] / length];
};
