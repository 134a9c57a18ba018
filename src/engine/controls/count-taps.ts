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
  /** Taps that still wait for their own count, oldest first. */
  const waiting: { readonly at: At; readonly time: number }[] = [];
  /** The count of the oldest waiting tap. Taps that came after it are included, and not counted again later. */
  const countOldest = () => {
    const tap = waiting.shift();
    const taps = count;
    count = 0;
    if (tap && taps === 1) once(tap.at);
    if (tap && taps === 2) twice(tap.at);
  };
  return (at: At, time: number) => {
    // On a busy page the timers run late. Taps whose time is over are counted first, without the new one.
    while (waiting[0] && time - waiting[0].time >= TAP_MS) countOldest();
    const tap = { at, time };
    waiting.push(tap);
    count += 1;
    later(TAP_MS, () => {
      if (waiting[0] === tap) countOldest();
    });
  };
}
