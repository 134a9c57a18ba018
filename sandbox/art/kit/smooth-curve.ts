/** A point of a model, with the radius that a body has there. */
export type Station = readonly [number, number, number, radius: number];

/** A value between `from` (t = 0) and `to` (t = 1), on a Catmull-Rom curve through all four values. */
const valueBetween = (before: number, from: number, to: number, after: number, t: number) =>
  from +
  (t / 2) * (to - before + t * (2 * before - 5 * from + 4 * to - after + t * (3 * (from - to) + after - before)));

/** Stations on a smooth curve through the given ones: `stepsToNext` from each of these to the next. */
export const smoothCurve = (through: readonly Station[], stepsToNext: number): Station[] => {
  const stationAt = (index: number) => through[Math.min(through.length - 1, Math.max(0, index))] ?? [0, 0, 0, 0];
  const stations: Station[] = [];
  for (let step = 0; step <= (through.length - 1) * stepsToNext; step++) {
    const index = Math.floor(step / stepsToNext);
    const t = (step % stepsToNext) / stepsToNext;
    const before = stationAt(index - 1);
    const from = stationAt(index);
    const to = stationAt(index + 1);
    const after = stationAt(index + 2);
    const value = (i: 0 | 1 | 2 | 3) => valueBetween(before[i], from[i], to[i], after[i], t);
    stations.push([value(0), value(1), value(2), value(3)]);
  }
  return stations;
};
