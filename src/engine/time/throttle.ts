import { clock } from './clock';

/** Returns a function that is true at most once in `ms` milliseconds, to limit how often something happens. */
export function createThrottle(ms: number): () => boolean {
  let lastTime = -Infinity;
  return () => {
    const now = clock.monotonic();
    if (now - lastTime < ms) return false;
    lastTime = now;
    return true;
  };
}
