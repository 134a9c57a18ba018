import { Config } from '../../defs/config';
import type { GOLD_TYPE } from '../../defs/enums';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import { getCurrencyNumByGoldType } from '../../res/rules/currencies';
import { colours } from '../../ui/kit/index';

/** Kinds of items, or the skill books of a job. */
export type Category = readonly number[] | { readonly stdmode: number; readonly job: number };

/** What an order has to be to be shown; what is left out does not matter. */
export interface Wish {
  readonly category?: Category | undefined;
  readonly money?: GOLD_TYPE | undefined;
  readonly owner?: string;
  readonly bidder?: string;
}

const isOf = ({ btStdMode, wShape }: Order, category: Category) =>
  'job' in category ? btStdMode === category.stdmode && wShape === category.job : category.includes(btStdMode);

/** Before the player is in the world he has no name, and nothing is his. */
const isNamed = (name: string, wanted?: string) => wanted === undefined || (wanted !== '' && name === wanted);

/** The orders that fit, by the time at which they were put up. */
export function getFilterDataNew({ category, money, owner, bidder }: Wish, latestFirst: boolean): Order[] {
  const fitting = Config.g_auctionList.filter(
    (order) =>
      (!category || isOf(order, category)) &&
      (!money || order.btMoneyType === money) &&
      isNamed(order.sOwner, owner) &&
      isNamed(order.sHighestBidder, bidder),
  );
  return sortAuctionByTimeUpOrDown(fitting, latestFirst);
}

/** Those put up at the same moment keep their order. */
export const sortAuctionByTimeUpOrDown = (orders: readonly Order[], latestFirst: boolean) =>
  orders.toSorted((a, b) => (latestFirst ? b.ShelvesDate - a.ShelvesDate : a.ShelvesDate - b.ShelvesDate));

/** White for what the player can pay, else red. */
export const priceColour = (money: GOLD_TYPE, price: number) =>
  (getCurrencyNumByGoldType(money) ?? 0) >= price ? colours.white : colours.bad;
