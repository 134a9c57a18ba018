/** How tokens are made of ore, as the server tells it. */
export interface Rate {
  /** Units of ore for a token, before the fee. */
  readonly exchangePer: number;
  /** The fee in percent. */
  readonly procedureRadio: number;
}

/** `getNeedBlackStoneByNum`: what so many tokens cost. */
export const oreFor = (count: number, { exchangePer, procedureRadio }: Rate): number =>
  count === 0 ? 0 : Math.ceil(exchangePer * (1 + procedureRadio / 100) * count);

/** What a token is worth in diamonds, after what is taken off. */
export const diamondsFor = (price: number, addPer: number): number => Math.floor(100 * price * (1 - addPer / 100));

/** A number of pieces, what they come to, and what is left to choose from. */
export interface Choice {
  readonly count: number;
  readonly sum: number;
  readonly free: number;
}

/** One piece more or less takes `free` of what is left, and changes the sum by `sum`. What cannot be done changes nothing. */
export function step(choice: Choice, by: 1 | -1, each: Pick<Choice, 'free' | 'sum'>): Choice {
  const [count, sum, free] = [choice.count, choice.sum, choice.free].map(Math.trunc) as [number, number, number];
  const isPossible = by > 0 ? each.free > 0 && free >= each.free : count > 0;
  return isPossible ? { count: count + by, sum: sum + by * each.sum, free: free - by * each.free } : choice;
}
