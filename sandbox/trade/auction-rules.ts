import { GOLD_TYPE } from '../../src/defs/enums';

const COINS = GOLD_TYPE.g_GameCionNum as const;
const INGOTS = GOLD_TYPE.g_GameGoldNum as const;

/** A list by currency, as the client's settings have it. */
function byMoney(values: { readonly [type in GOLD_TYPE]?: number }) {
  return Array.from({ length: GOLD_TYPE.g_gamePopNum + 1 }, (_, type) => values[type as GOLD_TYPE] ?? 0);
}

/** The rules of the auction house. They are sent to every client as well. */
export const auctionRules = {
  AuctionEnable: true,
  AuctionEnabledMoneyType: byMoney({ [COINS]: 1, [INGOTS]: 1 }),
  AuctionNeedLevel: byMoney({ [COINS]: 10, [INGOTS]: 20 }),
  AuctionNeedRenewLevel: byMoney({}),
  /** Hundredths of a percent. */
  AuctionTax: byMoney({ [COINS]: 500, [INGOTS]: 1000 }),
  AuctionPlusPrice: byMoney({ [COINS]: 100, [INGOTS]: 1 }),
  AuctionMaxItemsPersonalLimited: 8,
  /** Seconds. */
  AuctionShelvesTimeLimited: 24 * 3600,
};

export const SHELF_TIME = auctionRules.AuctionShelvesTimeLimited * 1000;
export const MOST_ORDERS = 300;
/** The client sends no larger amount. */
export const HIGHEST_PRICE = 2_100_000_000;
