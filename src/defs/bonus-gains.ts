/** How many times points buy something; never when it has no price. */
export const stepsOf = (points: number, price: number) => (price > 0 ? Math.floor(points / price) : 0);

/**
 * What steps add to the least and the most of an attribute, whose base holds both in its lower bytes. They bring the two
 * next to each other, and then raise the most and the least in turn.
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
