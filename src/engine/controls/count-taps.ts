export const TAP_MS = 200;

/**
 * Tells one tap from two: 200 ms after the first it looks how many there were. Both are told with what came first.
 * `time` is when a tap happened, on `clock`.
 */
export function countTaps<At>(
  later: (ms: number, run: () => void) => void,
  once: (at: At) => void,
  twice: (at: At) => void,
) {
  let first: { readonly at: At; readonly time: number; taps: number } | null = null;
  const look = () => {
    const seen = first;
    first = null;
    if (seen?.taps === 1) once(seen.at);
    if (seen?.taps === 2) twice(seen.at);
  };
  return (at: At, time: number) => {
    // The timers of a busy page come late: what was over by then has had no further tap.
    if (first && time - first.time >= TAP_MS) look();
    if (first) {
      first.taps += 1;
      return;
    }
    const own = { at, time, taps: 1 };
    first = own;
    later(TAP_MS, () => first === own && look());
  };
}
