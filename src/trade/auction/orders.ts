import { Config } from '../../defs/config';
import type { GOLD_TYPE } from '../../defs/enums';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import { getCurrencyNumByGoldType } from '../../res/rules/currencies';
import { colours } from '../../ui/kit/index';

/** The `StdMode` numbers of items, or the skill books of a job. */
export type Category = readonly number[] | { readonly stdmode: number; readonly job: number };

/** A filter for orders. A missing field matches every order. */
export interface OrderFilter {
  readonly category?: Category | undefined;
  readonly currency?: GOLD_TYPE | undefined;
  readonly owner?: string;
  readonly bidder?: string;
}

/** Whether an order's item belongs to a category. The `wShape` of a skill book is the job that it is for. */
function isInCategory({ btStdMode: itemKind, wShape }: Order, category: Category) {
  if ('job' in category) return itemKind === category.stdmode && wShape === category.job;
  return category.includes(itemKind);
}

/** Outside the world the player's name is empty, and must not match orders without an owner or bidder. */
const matchesName = (name: string, requiredName?: string) =>
  requiredName === undefined || (requiredName !== '' && name === requiredName);

/** The orders that match the filter, sorted by the time at which they were put up for sale. */
export function getFilterDataNew(filter: OrderFilter, latestFirst: boolean): Order[] {
  const matchingOrders = Config.g_auctionList.filter(
    (order) =>
      (!filter.category || isInCategory(order, filter.category)) &&
      (!filter.currency || order.btMoneyType === filter.currency) &&
      matchesName(order.sOwner, filter.owner) &&
      matchesName(order.sHighestBidder, filter.bidder),
  );
  return sortAuctionByTimeUpOrDown(matchingOrders, latestFirst);
}

/** Sorts orders by the time at which they were put up for sale. Orders of the same moment keep their sequence. */
export const sortAuctionByTimeUpOrDown = (orders: readonly Order[], latestFirst: boolean) =>
  orders.toSorted((a, b) => (latestFirst ? b.ShelvesDate - a.ShelvesDate : a.ShelvesDate - b.ShelvesDate));

/** The item of an order. Undefined at first: the server sends it after the order. */
export const itemOfOrder = ({ nRecog: orderId }: Order) => Config.g_aucitonItemList.get(`${orderId}`);

/** White for what the player can pay, else red. */
export const priceColour = (currency: GOLD_TYPE, price: number) =>
  (getCurrencyNumByGoldType(currency) ?? 0) >= price ? colours.white : colours.bad;
