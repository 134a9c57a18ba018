/** The kinds of exchanges. */
export const ORE_TO_TOKENS = 1;
export const TOKENS_TO_DIAMONDS = 2;

/** The server's rate for exchanging ore for tokens. */
export interface OreRate {
  /** Units of ore for a token, before the fee. */
  readonly exchangePer: number;
  /** The fee in percent. */
  readonly procedureRadio: number;
}

/** The price of `count` tokens in ore, with the fee. */
export const orePriceOf = (count: number, { exchangePer, procedureRadio }: OreRate): number =>
  count === 0 ? 0 : Math.ceil(exchangePer * (1 + procedureRadio / 100) * count);

/** The value of a token in diamonds: 100 for each unit of its price, less a deduction. */
export const diamondValueOf = (price: number, deductionPercent: number): number =>
  Math.floor(100 * price * (1 - deductionPercent / 100));

/** The amounts of an exchange that the player is preparing. */
export interface ExchangeAmounts {
  /** The chosen number of tokens. */
  readonly count: number;
  /** What these tokens cost or bring. */
  readonly total: number;
  /** What the player will have left to pay with. */
  readonly remaining: number;
}

/**
 * Chooses one token more or less. `perToken` has the amounts by which a token changes the others. If the change isn't
 * possible, all amounts stay.
 */
export function changeCount(
  amounts: ExchangeAmounts,
  change: 1 | -1,
  perToken: Omit<ExchangeAmounts, 'count'>,
): ExchangeAmounts {
  const count = Math.trunc(amounts.count);
  const total = Math.trunc(amounts.total);
  const remaining = Math.trunc(amounts.remaining);
  const canAdd = perToken.remaining > 0 && remaining >= perToken.remaining;
  const canRemove = count > 0;
  const isPossible = change > 0 ? canAdd : canRemove;
  if (!isPossible) return amounts;
  return {
    count: count + change,
    total: total + change * perToken.total,
    remaining: remaining - change * perToken.remaining,
  };
}
