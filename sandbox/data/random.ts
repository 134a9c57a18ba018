/**
 * Random numbers from 0 up to 1 that are the same in each run: pictures must not change between two builds.
 * The algorithm is mulberry32.
 */
export const seededRandom = (seed: number | string) => {
  let state = typeof seed === 'number' ? seed : hashText(seed);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
};

/** A number that stands for a text, by the algorithm FNV-1a. */
export const hashText = (text: string) => {
  let value = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) value = Math.imul(value ^ text.charCodeAt(i), 0x01000193);
  return value >>> 0;
};
