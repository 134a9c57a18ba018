/** How many steps the points pay for; none when a step has no price. */
export const stepsOf = (points: number, price: number) => (price > 0 ? Math.floor(points / price) : 0);

/**
 * How much the steps add to the minimum and the maximum of an attribute. `base` holds the minimum in its low byte and
 * the maximum in the next one. Steps first raise the one that lags until the maximum is the minimum plus 1, and then
 * both in turn, the maximum first.
 */
export function gainsOf(steps: number, base: number): { least: number; most: number } {
  const apart = ((base >> 8) & 255) - (base & 255) - 1;
  const closing = Math.min(steps, Math.abs(apart));
  const rest = steps - closing;
  return {
    least: (apart > 0 ? closing : 0) + Math.floor(rest / 2),
    most: (apart < 0 ? closing : 0) + Math.ceil(rest / 2),
  };
}
