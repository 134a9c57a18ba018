/** Keeps a value within its bounds, the upper one first; a bound given as null does not count. */
export function valueLimit(value: number, max?: number | null, min: number | null = 0) {
  if (typeof max === 'number' && value > max) return max;
  return min !== null && value < min ? min : value;
}

/** Whether a list of groups, such as groups of paths, contains a group with the same elements. An empty one is never found. */
export const arrayHasElement = (lists: readonly (readonly unknown[])[], elements: readonly unknown[]) =>
  elements.length > 0 &&
  lists.some((list) => list.length === elements.length && list.every((element, index) => element === elements[index]));

/** Turns a point measured from the top-left corner of an area, y down, into one from its centre, y up. */
export const topLeftPointToCenterPoint = (point: { x: number; y: number }, width: number, height: number) => ({
  x: point.x - width / 2,
  y: height / 2 - point.y,
});

const TEN_THOUSAND = 10_000;
const HUNDRED_MILLION = 100_000_000;

/** Health or mana in short. A number of up to five digits is written in full. */
export function makeBigNum(amount: number | string) {
  const whole = Math.trunc(Number(amount));
  if (whole >= HUNDRED_MILLION) return `${Math.floor(whole / HUNDRED_MILLION)}亿`;
  return whole >= 100_000 ? `${Math.floor(whole / TEN_THOUSAND)}万` : `${amount}`;
}

/** An amount that the player owns, in short: only whole units are shown. */
export function formatAmount(amount: number) {
  if (amount >= HUNDRED_MILLION) return `${Math.trunc(amount / HUNDRED_MILLION)}亿`;
  return amount >= TEN_THOUSAND ? `${Math.trunc(amount / TEN_THOUSAND)}万` : `${Math.trunc(amount)}`;
}

/** A price in short: "1.5亿", or "2万" for 19999. */
export function aucitonMoneyParse(amount: number) {
  if (amount >= HUNDRED_MILLION) return `${(amount / HUNDRED_MILLION).toFixed(1)}亿`;
  if (amount < TEN_THOUSAND) return `${amount}`;
  // Just below 1亿, the rounding would lead to 10000万.
  return `${Math.min(9999, Math.trunc(Number((amount / TEN_THOUSAND).toFixed(1))))}万`;
}
