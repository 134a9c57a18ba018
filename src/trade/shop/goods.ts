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

const blank = TClientItem.read(new Uint8Array(TClientItem.size));
let lastNumber = 0;

/** Goods have no `MakeIndex` of their own yet. They get negative numbers, only to distinguish them. */
function asItem({ s, Dura, DuraMax }: TShopClientItem): TClientItem {
  lastNumber--;
  return { ...blank, s, Dura, DuraMax, MakeIndex: lastNumber };
}

const GetMoneyType = (code: number) => currencyByName(SHOP_MONEY_TYPE[code])?.key ?? '';

export const goodsOf = (goods: readonly TShopClientItem[]): GoodsData[] =>
  goods.map((one) => ({
    name: one.s.DBName,
    price: one.s.Price,
    type: GetMoneyType(one.GameMoney),
    data: asItem(one),
  }));
