/** Two taps within this time are a double tap. */
export const DOUBLE_TAP_MS = 200;

/**
 * Distinguishes single from double taps. Call the returned function at each tap; `time` is when it happened, on
 * `clock`. 200 ms after each tap, the taps since the last count are counted, and `onSingleTap` or `onDoubleTap` is
 * called with the position of that tap. A player who goes on tapping therefore triggers `onSingleTap` again from the
 * third tap on.
 */
export function createTapDetector<Position>(
  schedule: (ms: number, callback: () => void) => void,
  onSingleTap: (position: Position) => void,
  onDoubleTap: (position: Position) => void,
) {
  let tapCount = 0;
  /** Taps that still wait for their own count, oldest first. */
  const pendingTaps: { readonly position: Position; readonly time: number }[] = [];
  /** Decides what the oldest pending tap was. Taps that came after it are included, and not counted again later. */
  const resolveOldestTap = () => {
    const tap = pendingTaps.shift();
    const countedTaps = tapCount;
    tapCount = 0;
    if (tap && countedTaps === 1) onSingleTap(tap.position);
    if (tap && countedTaps === 2) onDoubleTap(tap.position);
  };
  return (position: Position, time: number) => {
    // On a busy page the timers run late. Taps whose time is over are counted first, without the new one.
    while (pendingTaps[0] && time - pendingTaps[0].time >= DOUBLE_TAP_MS) resolveOldestTap();
    const tap = { position, time };
    pendingTaps.push(tap);
    tapCount += 1;
    schedule(DOUBLE_TAP_MS, () => {
      if (pendingTaps[0] === tap) resolveOldestTap();
    });
  };
}
