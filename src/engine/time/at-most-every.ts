import { clock } from './clock';

/** Returns a function that says whether something may happen now: at most once in `ms` milliseconds. */
export function atMostEvery(ms: number): () => boolean {
  let last = -Infinity;
  return () => {
    const now = clock.monotonic();
    if (now - last < ms) return false;
    last = now;
    return true;
  };
}
