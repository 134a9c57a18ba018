import { clock } from './clock';

/** Answers whether something may happen now: so many milliseconds after it last did. */
export function atMostEvery(ms: number): () => boolean {
  let last = -Infinity;
  return () => {
    const now = clock.monotonic();
    if (now - last < ms) return false;
    last = now;
    return true;
  };
}
