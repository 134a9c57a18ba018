import { SHOP_MONEY_TYPE } from '../../defs/enums';
import { TClientItem } from '../../defs/records/item';
import type { TShopClientItem } from '../../defs/records/trade';
import { currencyByName } from '../../res/rules/currencies';

/** Something for sale, as the shops show it. */
export interface GoodsData {
  readonly name: string;
  readonly price: number;
  /** The server's name for the currency. */
  readonly type: string;
  readonly data: TClientItem;
}

const emptyItem = TClientItem.read(new Uint8Array(TClientItem.size));
let lastMakeIndex = 0;

/**
 * Goods of the shop as an item that the client can show. Only items in the game have a `MakeIndex`, their own number,
 * so goods get negative ones to distinguish them.
 */
function toClientItem({ s, Dura, DuraMax }: TShopClientItem): TClientItem {
  lastMakeIndex--;
  return { ...emptyItem, s, Dura, DuraMax, MakeIndex: lastMakeIndex };
}

const GetMoneyType = (currencyCode: number) => currencyByName(SHOP_MONEY_TYPE[currencyCode])?.key ?? '';

/** Converts the server's goods for the shop windows. */
export const toGoodsData = (shopItems: readonly TShopClientItem[]): GoodsData[] =>
  shopItems.map((shopItem) => ({
    name: shopItem.s.DBName,
    price: shopItem.s.Price,
    type: GetMoneyType(shopItem.GameMoney),
    data: toClientItem(shopItem),
  }));
