/** How many steps the points pay for; none when a step has no price. */
export const affordableSteps = (points: number, price: number) => (price > 0 ? Math.floor(points / price) : 0);

/**
 * How much steps that were bought with bonus points add to the minimum and the maximum of an attribute. `base` holds
 * the minimum in its low byte and the maximum in the next one. The steps first raise whichever is too low, until the
 * maximum is the minimum plus 1, and then both in turn, the maximum first.
 */
export function attributeGains(steps: number, base: number): { minGain: number; maxGain: number } {
  const minimum = base & 255;
  const maximum = (base >> 8) & 255;
  /** Above 0 the minimum is too low, below 0 the maximum. */
  const difference = maximum - (minimum + 1);
  const balancingSteps = Math.min(steps, Math.abs(difference));
  const alternatingSteps = steps - balancingSteps;
  return {
    minGain: (difference > 0 ? balancingSteps : 0) + Math.floor(alternatingSteps / 2),
    maxGain: (difference < 0 ? balancingSteps : 0) + Math.ceil(alternatingSteps / 2),
  };
}
