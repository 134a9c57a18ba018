import { Config } from '../../defs/config';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import type { Label } from '../../engine/text/label';
import { prefab } from '../../engine/tree/prefab';
import { caption, fontSizes, text } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { OrderRow, remainingTimeText } from './order-row';
import { itemWithName, priceWithIcon, remainingTimeLabel } from './order-row.layout';

/** A row with one of the player's own orders. */
export class ShelvesItem extends OrderRow {
  declare readonly rate_lab: Label;

  /** Keeps the item and the remaining time of the player's own order up to date. */
  protected override onLoad() {
    this.listen('UPDATESHELVESITEMDATA', () => this.updateItemUI());
    this.listen('SHELVESITEM_COUNTDOWN', () => {
      if (this.order) this.lastTime_lab.text = remainingTimeText(this.order);
    });
  }

  /** Shows an order, and the tax that the player pays if its item is sold. */
  showUI(order: Order) {
    this.showOrder(order);
    const taxBasisPoints = Config.g_customItemAttr?.AuctionTax?.[order.btMoneyType] ?? 0;
    this.rate_lab.text = `${Math.floor(taxBasisPoints / 100)}%`;
  }
}

export const shelvesItem = prefab(
  'prefab/AuctionHouse/ShelvesItem',
  {
    name: 'ShelvesItem',
    size: [520, 64],
    image: backgrounds.row,
    children: [
      ...itemWithName(-260),
      remainingTimeLabel(-190, -13),
      caption('竞价：', 20, 13),
      ...priceWithIcon('bidIcon_spr', 'bidMoney_lab', 56, 13),
      caption('一口价：', 12, -13),
      ...priceWithIcon('oncePriceIcon_spr', 'oncePrice_lab', 56, -13),
      caption('交易税：', 188, 0),
      text('rate_lab', 218, 0, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'rate_lab' }),
    ],
  },
  ShelvesItem,
);
