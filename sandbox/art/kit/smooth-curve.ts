/** A point on the axis of a tube, with the tube's radius there. */
export type TubePoint = readonly [x: number, y: number, z: number, radius: number];

/** A value between `from` (t = 0) and `to` (t = 1), on a Catmull-Rom curve through all four values. */
const interpolateCatmullRom = (before: number, from: number, to: number, after: number, t: number) =>
  from +
  (t / 2) * (to - before + t * (2 * before - 5 * from + 4 * to - after + t * (3 * (from - to) + after - before)));

/** Points on a smooth curve through the given ones: `stepsPerSegment` from each of these to the next. */
export const subdivideCurve = (points: readonly TubePoint[], stepsPerSegment: number): TubePoint[] => {
  const pointAt = (index: number) => points[Math.min(points.length - 1, Math.max(0, index))] ?? [0, 0, 0, 0];
  const curvePoints: TubePoint[] = [];
  for (let step = 0; step <= (points.length - 1) * stepsPerSegment; step++) {
    const index = Math.floor(step / stepsPerSegment);
    const t = (step % stepsPerSegment) / stepsPerSegment;
    const before = pointAt(index - 1);
    const from = pointAt(index);
    const to = pointAt(index + 1);
    const after = pointAt(index + 2);
    const interpolate = (i: 0 | 1 | 2 | 3) => interpolateCatmullRom(before[i], from[i], to[i], after[i], t);
    curvePoints.push([interpolate(0), interpolate(1), interpolate(2), interpolate(3)]);
  }
  return curvePoints;
};
