/** The kinds of exchanges. */
export const ORE_TO_TOKENS = 1;
export const TOKENS_TO_DIAMONDS = 2;

/** The server's rate for exchanging ore for tokens. */
export interface Rate {
  /** Units of ore for a token, before the fee. */
  readonly exchangePer: number;
  /** The fee in percent. */
  readonly procedureRadio: number;
}

/** The price of `count` tokens in ore, with the fee. */
export const oreFor = (count: number, { exchangePer, procedureRadio }: Rate): number =>
  count === 0 ? 0 : Math.ceil(exchangePer * (1 + procedureRadio / 100) * count);

/** The value of a token in diamonds, after a deduction of `addPer` percent. */
export const diamondsFor = (price: number, addPer: number): number => Math.floor(100 * price * (1 - addPer / 100));

/** A chosen number of units, the total that they cost or bring, and what remains available. */
export interface Choice {
  readonly count: number;
  readonly sum: number;
  readonly free: number;
}

/**
 * Chooses one unit more or less. Each unit takes `each.free` of what remains, and adds `each.sum` to the total. If that
 * isn't possible, nothing changes.
 */
export function stepChoice(choice: Choice, by: 1 | -1, each: Pick<Choice, 'free' | 'sum'>): Choice {
  const count = Math.trunc(choice.count);
  const sum = Math.trunc(choice.sum);
  const free = Math.trunc(choice.free);
  const canAdd = each.free > 0 && free >= each.free;
  const canRemove = count > 0;
  const isPossible = by > 0 ? canAdd : canRemove;
  if (!isPossible) return choice;
  return { count: count + by, sum: sum + by * each.sum, free: free - by * each.free };
}
