import type { GOLD_TYPE } from '../enums';
import type { TClientItem } from '../records/item';
import type { TBaiTanData, TShopClientItem, TSimpleAuctionItemInfo } from '../records/trade';

/** Player trade, stalls, shops and wallet. */
export const tradeStatePerLogin = () => ({
  /** The other player in a deal. */
  G_Trade_Other_Name: '',
  /** Gold that the server holds as the player's offer. */
  g_MyJiaoYiSum: 0,

  /** The stall last looked at. */
  G_BaiTanData: null as TBaiTanData | null,
  /** Currency of each item at the stall last looked at. */
  baitanGoldTypes: [] as number[],

  /** Goods of the shop: one list for each of its five tabs. */
  ShopItemList: Array.from({ length: 5 }, (): TShopClientItem[] => []),
  /** Curious goods: rarities, which the shop lists in a column of their own. */
  StrageList: [] as TShopClientItem[],
  /** Page of the shop that was last received. */
  G_Cur_Shop_Page: 0,

  /** A split whose new stack goes up for sale when it arrives. */
  g_auctionBreakUpInfo: null as { name: string; nums: number } | null,
  /** Currencies of the auction house, and their names in the same order. */
  g_auctionCurrency: { labels: [] as string[], currencyList: [] as GOLD_TYPE[] },

  /** JSON of the exchange between game and wallet. */
  g_crystalInfo: '',
  g_crystal_token: '', // never read

  /** Items in the auction house. */
  g_auctionList: [] as TSimpleAuctionItemInfo[],
  /** Order id to the item. */
  g_aucitonItemList: new Map<string, TClientItem>(),
});
