export const TAP_MS = 200;

/**
 * Distinguishes single from double taps. 200 ms after each tap, it counts the taps since the last count, and calls
 * `once` or `twice` with that tap. A player who goes on tapping therefore triggers `once` again from the third tap on.
 * `time` is when a tap happened, on `clock`.
 */
export function countTaps<At>(
  later: (ms: number, run: () => void) => void,
  once: (at: At) => void,
  twice: (at: At) => void,
) {
  let count = 0;
  /** Taps that no count has followed yet, oldest first. */
  const uncounted: { readonly at: At; readonly time: number }[] = [];
  /** Counts all taps since the last count, but removes only the oldest. The others are not counted again. */
  const endCount = () => {
    const tap = uncounted.shift();
    const taps = count;
    count = 0;
    if (tap && taps === 1) once(tap.at);
    if (tap && taps === 2) twice(tap.at);
  };
  return (at: At, time: number) => {
    // On a busy page the timers run late. Taps whose time is over are counted first, without the new one.
    while (uncounted[0] && time - uncounted[0].time >= TAP_MS) endCount();
    const tap = { at, time };
    uncounted.push(tap);
    count += 1;
    later(TAP_MS, () => {
      if (uncounted[0] === tap) endCount();
    });
  };
}
