/** Limits a value to the range from 0 to 1. */
export const clamp = (value: number) => Math.min(1, Math.max(0, value));

/** Rises smoothly from 0 at `from` to 1 at `to`, and stays at these values beyond. */
export const smoothstep = (from: number, to: number, value: number) => {
  const t = clamp((value - from) / (to - from));
  return t * t * (3 - 2 * t);
};
