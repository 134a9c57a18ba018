export const TAP_MS = 200;

/** Tells one tap from two: every touch looks after 200 ms how many there were. Both are told with what came first. */
export function countTaps<At>(
  later: (ms: number, run: () => void) => void,
  once: (at: At) => void,
  twice: (at: At) => void,
) {
  let count = 0;
  return (at: At) => {
    count += 1;
    later(TAP_MS, () => {
      const taps = count;
      count = 0;
      if (taps === 1) once(at);
      if (taps === 2) twice(at);
    });
  };
}
