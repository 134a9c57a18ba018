import { rgbCode } from '../../defs/palette';
import type { TClientItem } from '../../defs/records/item';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import { serverDateToMs } from '../../defs/wire/server-date';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { countText } from '../../items/cells/item-pictures';
import { getCurrencyIconSkinByGoldType } from '../../res/rules/currencies';
import { aucitonMoneyParse } from '../../res/rules/numbers';
import { auctionLastTime } from '../../res/rules/times';
import { colours, readableColour } from '../../ui/kit/index';
import { itemOfOrder } from './orders';

export const remainingTimeText = ({ ShelvesDate }: Order) => auctionLastTime(serverDateToMs(ShelvesDate));

/** The colour of an item's name. The server sends the item after its order. */
export const itemNameColour = (item: TClientItem | null | undefined) =>
  item ? readableColour(rgbCode.Get2RGB(item.s.Color)) : colours.text;

/** A row of the auction house: the item, the remaining time and both prices. It shows one order after another. */
export abstract class OrderRow extends Component {
  declare readonly propNode: CommonClickItem;
  declare readonly itemName_lab: Label;
  declare readonly lastTime_lab: Label;
  declare readonly bidIcon_spr: Node;
  declare readonly bidMoney_lab: Label;
  declare readonly oncePriceIcon_spr: Node;
  declare readonly oncePrice_lab: Label;
  protected order: Order | null = null;
  /** Null at first: the server sends the item after the order. */
  private itemData: TClientItem | null = null;

  /** Shows an order. The row may have shown another one before. */
  protected showOrder(order: Order) {
    if (order.nRecog !== this.order?.nRecog) this.showItem(null);
    this.order = order;
    this.itemName_lab.text = order.sItemName;
    this.lastTime_lab.text = remainingTimeText(order);
    const icon = getCurrencyIconSkinByGoldType(order.btMoneyType);
    this.bidIcon_spr.ensureComponent(Sprite).image = icon;
    this.oncePriceIcon_spr.ensureComponent(Sprite).image = icon;
    this.bidMoney_lab.text = aucitonMoneyParse(order.nCurrentPrice);
    this.oncePrice_lab.text = aucitonMoneyParse(order.nBuyOutPrice);
    this.updateItemUI();
  }

  /** Shows the item as soon as the server has sent its details. */
  protected updateItemUI() {
    const item = this.order && itemOfOrder(this.order);
    if (item && item.MakeIndex !== this.itemData?.MakeIndex) this.showItem(item);
  }

  /** Shows the item of the order, or an empty cell until the server has sent it. */
  private showItem(item: TClientItem | null) {
    this.itemData = item;
    this.propNode.init(item, undefined, countText);
    this.itemName_lab.color = itemNameColour(item);
  }
}
