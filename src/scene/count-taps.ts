import type { Point } from '../engine/tree/node';

export const TAP_MS = 200;

/** Tells one tap from two: every touch looks after 200 ms how many there were. Both are told with their first place. */
export function countTaps(
  later: (ms: number, run: () => void) => void,
  once: (at: Point) => void,
  twice: (at: Point) => void,
) {
  let count = 0;
  return (at: Point) => {
    count += 1;
    later(TAP_MS, () => {
      const taps = count;
      count = 0;
      if (taps === 1) once(at);
      if (taps === 2) twice(at);
    });
  };
}
