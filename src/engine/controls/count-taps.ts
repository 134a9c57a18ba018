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
  const open: { readonly at: At; readonly time: number }[] = [];
  const look = () => {
    const tap = open.shift();
    const taps = count;
    count = 0;
    if (tap && taps === 1) once(tap.at);
    if (tap && taps === 2) twice(tap.at);
  };
  return (at: At, time: number) => {
    // On a busy page the timers run late. Taps whose time is over are counted first, without the new one.
    while (open[0] && time - open[0].time >= TAP_MS) look();
    const own = { at, time };
    open.push(own);
    count += 1;
    later(TAP_MS, () => open[0] === own && look());
  };
}
