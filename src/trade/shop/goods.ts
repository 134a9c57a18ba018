import { SHOP_MONEY_TYPE } from '../../defs/enums';
import { TClientItem } from '../../defs/records/item';
import type { TShopClientItem } from '../../defs/records/trade';
import { currencyByName } from '../../res/rules/currencies';

/** Something for sale, as the shops show it. */
export interface GoodsData {
  readonly name: string;
  readonly price: number;
  /** What the server calls the currency. */
  readonly type: string;
  readonly data: TClientItem;
}

const blank = TClientItem.read(new Uint8Array(TClientItem.size));
let lastNumber = 0;

/** Nobody owns goods yet; their numbers only tell them from each other. */
const asItem = ({ s, Dura, DuraMax }: TShopClientItem): TClientItem => ({
  ...{ ...blank, s, Dura, DuraMax },
  MakeIndex: --lastNumber,
});

const GetMoneyType = (code: number) => currencyByName(SHOP_MONEY_TYPE[code])?.key ?? '';

export const goodsOf = (goods: readonly TShopClientItem[]): GoodsData[] =>
  goods.map((one) => ({
    name: one.s.DBName,
    price: one.s.Price,
    type: GetMoneyType(one.GameMoney),
    data: asItem(one),
  }));
