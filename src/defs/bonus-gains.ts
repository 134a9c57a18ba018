/** How many steps the points pay for; none when a step has no price. */
export const stepsOf = (points: number, price: number) => (price > 0 ? Math.floor(points / price) : 0);

/**
 * How much the steps add to the minimum and the maximum of an attribute. `base` holds the minimum in its low byte and
 * the maximum in the next one. Steps first raise the one that lags until the maximum is the minimum plus 1, and then
 * both in turn, the maximum first.
 */
export function gainsOf(steps: number, base: number): { least: number; most: number } {
  const minimum = base & 255;
  const maximum = (base >> 8) & 255;
  /** Above 0 the minimum lags, below 0 the maximum. */
  const lag = maximum - (minimum + 1);
  const catchingUp = Math.min(steps, Math.abs(lag));
  const inTurn = steps - catchingUp;
  return {
    least: (lag > 0 ? catchingUp : 0) + Math.floor(inTurn / 2),
    most: (lag < 0 ? catchingUp : 0) + Math.ceil(inTurn / 2),
  };
}
