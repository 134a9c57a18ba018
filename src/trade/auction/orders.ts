import { Config } from '../../defs/config';
import type { GOLD_TYPE } from '../../defs/enums';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import { getCurrencyNumByGoldType } from '../../res/rules/currencies';
import { colours } from '../../ui/kit/index';

/** The `StdMode` numbers of items, or the skill books of a job. */
export type Category = readonly number[] | { readonly stdmode: number; readonly job: number };

/** A filter for orders. A missing field matches every order. */
export interface Wish {
  readonly category?: Category | undefined;
  readonly money?: GOLD_TYPE | undefined;
  readonly owner?: string;
  readonly bidder?: string;
}

function belongsTo({ btStdMode, wShape }: Order, category: Category) {
  if ('job' in category) return btStdMode === category.stdmode && wShape === category.job;
  return category.includes(btStdMode);
}

/** Outside the world the player's name is empty, and must not match orders without an owner or bidder. */
const matchesName = (name: string, wanted?: string) => wanted === undefined || (wanted !== '' && name === wanted);

/** The orders that match the filter, sorted by the time at which they were put up for sale. */
export function getFilterDataNew({ category, money, owner, bidder }: Wish, latestFirst: boolean): Order[] {
  const fitting = Config.g_auctionList.filter(
    (order) =>
      (!category || belongsTo(order, category)) &&
      (!money || order.btMoneyType === money) &&
      matchesName(order.sOwner, owner) &&
      matchesName(order.sHighestBidder, bidder),
  );
  return sortAuctionByTimeUpOrDown(fitting, latestFirst);
}

/** Orders that were put up at the same moment keep their sequence. */
export const sortAuctionByTimeUpOrDown = (orders: readonly Order[], latestFirst: boolean) =>
  orders.toSorted((a, b) => (latestFirst ? b.ShelvesDate - a.ShelvesDate : a.ShelvesDate - b.ShelvesDate));

/** White for what the player can pay, else red. */
export const priceColour = (money: GOLD_TYPE, price: number) =>
  (getCurrencyNumByGoldType(money) ?? 0) >= price ? colours.white : colours.bad;
