export const TAP_MS = 200;

/**
 * Tells one tap from two: 200 ms after each tap it looks how many came since it looked last, and tells that tap. Who taps
 * on and on is so heard from the third on. `time` is when a tap happened, on `clock`.
 */
export function countTaps<At>(
  later: (ms: number, run: () => void) => void,
  once: (at: At) => void,
  twice: (at: At) => void,
) {
  let count = 0;
  /** Taps after which it has yet to look, oldest first. */
  const open: { readonly at: At; readonly time: number }[] = [];
  const look = () => {
    const tap = open.shift();
    const taps = count;
    count = 0;
    if (tap && taps === 1) once(tap.at);
    if (tap && taps === 2) twice(tap.at);
  };
  return (at: At, time: number) => {
    // The timers of a busy page come late: what was over by then has had no further tap.
    while (open[0] && time - open[0].time >= TAP_MS) look();
    const own = { at, time };
    open.push(own);
    count += 1;
    later(TAP_MS, () => open[0] === own && look());
  };
}
