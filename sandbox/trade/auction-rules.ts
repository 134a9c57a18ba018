import { GOLD_TYPE } from '../../src/defs/enums';

const GOLD = GOLD_TYPE.g_GameCionNum as const;
const INGOTS = GOLD_TYPE.g_GameGoldNum as const;
const LAST_CURRENCY = GOLD_TYPE.g_gamePopNum;

/** Values in the order of the currencies' numbers, as the client's settings list them; 0 where none is given. */
function listByCurrency(valueByCurrency: { readonly [type in GOLD_TYPE]?: number }) {
  return Array.from({ length: LAST_CURRENCY + 1 }, (_, type) => valueByCurrency[type as GOLD_TYPE] ?? 0);
}

/** The rules of the auction house. They are sent to every client as well. */
export const auctionRules = {
  AuctionEnable: true,
  AuctionEnabledMoneyType: listByCurrency({ [GOLD]: 1, [INGOTS]: 1 }),
  AuctionNeedLevel: listByCurrency({ [GOLD]: 10, [INGOTS]: 20 }),
  AuctionNeedRenewLevel: listByCurrency({}),
  /** Hundredths of a percent. */
  AuctionTax: listByCurrency({ [GOLD]: 500, [INGOTS]: 1000 }),
  AuctionPlusPrice: listByCurrency({ [GOLD]: 100, [INGOTS]: 1 }),
  AuctionMaxItemsPersonalLimited: 8,
  /** Seconds. */
  AuctionShelvesTimeLimited: 24 * 3600,
};

export const AUCTION_MS = auctionRules.AuctionShelvesTimeLimited * 1000;
export const MAX_ORDERS = 300;
/** The client sends no larger amount. */
export const MAX_PRICE = 2_100_000_000;
