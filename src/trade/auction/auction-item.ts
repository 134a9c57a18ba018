import { Config } from '../../defs/config';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, group, text, textButton } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { ownName } from '../../world/registry/targets';
import { itemNameColour, OrderRow, remainingTimeText } from './order-row';
import { itemWithName, priceWithIcon, remainingTimeLabel } from './order-row.layout';
import { itemOfOrder, priceColour } from './orders';

/** The remaining time of an order that has expired. */
const EXPIRED_TEXT = '00:00:00';
/** Milliseconds after an order has expired until the list of the player's own bids is updated. */
const OWN_BIDS_UPDATE_DELAY_MS = 100;
/** Y position of the upper of two lines. */
const UPPER_LINE_Y = 11;
/** How far the four columns move apart in the wider list of the player's own bids. */
export const WIDE_COLUMN_OFFSETS = [-80, -40, 10, 80] as const;

/** An order that the player may bid on or buy. */
export class AuctionItem extends OrderRow {
  declare readonly myAuction_lab: Label;
  declare readonly bidTip_lab: Label;
  declare readonly bidding_btn: Button;
  declare readonly part1: Node;
  declare readonly part2: Node;
  declare readonly part3: Node;
  declare readonly part4: Node;
  /** Whether the row is on the tab of the player's own bids. */
  private isMyAuction = false;
  private playerName = '';
  /** The order that the row showed when it was pressed: until the finger is lifted, the list may change. */
  private pressedOrder: Order | null = null;

  /** Keeps the item, the remaining time and the colour of the price up to date. */
  protected override onLoad() {
    this.listen('UPDATEITEMDATA', () => this.updateItemUI());
    this.listen('AUCTIONITEM_COUNTDOWN', () => this.updateCountDown());
    // Raised when the player's money has changed.
    this.listen('AUCTIONITEM_UPDATEBUYCOLOR', () => this.updateBuyColor());
    this.onPointer(this.node, 'touch-start', () => {
      this.pressedOrder = this.order;
    });
  }

  /** Shows an order. `isMyAuction` is true on the tab of the player's own bids, where he can't bid again. */
  updateShowUI(order: Order, { isMyAuction }: { isMyAuction: boolean }) {
    this.playerName ||= ownName();
    this.isMyAuction = isMyAuction;
    this.showOrder(order);
    this.bidding_btn.node.active = !isMyAuction;
    for (const [index, column] of [this.part1, this.part2, this.part3, this.part4].entries())
      column.x = isMyAuction ? (WIDE_COLUMN_OFFSETS[index] ?? 0) : 0;
    this.updateBuyColor();
    this.oncePrice_lab.color = priceColour(order.btMoneyType, order.nBuyOutPrice);
    const isHighestBidder = order.sHighestBidder === this.playerName;
    const bidStatus = isHighestBidder ? '您的出价最高' : '竞价中';
    this.bidTip_lab.text = order.sHighestBidder ? bidStatus : '';
    this.bidTip_lab.color = isHighestBidder ? colours.good : colours.muted;
    const isOwnOrder = order.sOwner === this.playerName;
    this.myAuction_lab.node.active = isOwnOrder;
    this.itemName_lab.node.y = isOwnOrder ? UPPER_LINE_Y : 0;
    for (const node of [this.bidIcon_spr, this.bidMoney_lab.node]) node.y = order.sHighestBidder ? UPPER_LINE_Y : 0;
  }

  /** Shows the current price in red if the player can't pay it. */
  private updateBuyColor() {
    const { order } = this;
    if (order) this.bidMoney_lab.color = priceColour(order.btMoneyType, order.nCurrentPrice);
  }

  /** Updates the remaining time. The first row that notices an expired order removes it. */
  private updateCountDown() {
    const { order, isMyAuction } = this;
    if (!order) return;
    this.lastTime_lab.text = remainingTimeText(order);
    if (this.lastTime_lab.text !== EXPIRED_TEXT) return;
    const updateList = () => EventMgr.raiseEvent(isMyAuction ? 'UPDATEMYAUCTIONWIN' : 'UPDATE_ALL_AUCTIONDATA');
    const orders = Config.g_auctionList;
    // There are no orders any more. This row is left over, and goes when its list is updated.
    if (orders.length === 0) return updateList();
    const index = orders.findIndex(({ nRecog }) => nRecog === order.nRecog);
    if (index < 0) return;
    orders.splice(index, 1);
    // The list of the player's own bids waits until other rows that expire now have removed their orders too.
    if (isMyAuction) this.after(OWN_BIDS_UPDATE_DELAY_MS, updateList);
    else updateList();
  }

  onBidding() {
    this.openPurchaseDialog({ isBid: true });
  }
  onBuy() {
    this.openPurchaseDialog({ isBid: false });
  }

  /** Opens the form for a bid, or for buying at the buy-out price. */
  private openPurchaseDialog({ isBid }: { isBid: boolean }) {
    const order = this.pressedOrder ?? this.order;
    if (!order) return;
    const itemData = itemOfOrder(order);
    const priceMoney = isBid ? order.nCurrentPrice : order.nBuyOutPrice;
    EventMgr.raiseEvent('OPEN_BIDORBUY_WIN', {
      title: isBid ? '竞价' : '一口价',
      ...(itemData && { itemData }),
      itemName: order.sItemName,
      itemNameColor: itemNameColour(itemData),
      priceMoney,
      ...(isBid && { onceMoney: order.nBuyOutPrice }),
      orderID: order.nRecog,
      moneyColor: priceColour(order.btMoneyType, priceMoney),
      moneyType: order.btMoneyType,
      isBid,
    });
  }
}

export const auctionItem = prefab(
  'prefab/AuctionHouse/AuctionItem',
  {
    name: 'AuctionItem',
    size: [704, 64],
    image: backgrounds.row,
    children: [
      group(
        'part1',
        [
          ...itemWithName(-352),
          text(
            'myAuction_lab',
            -282,
            -13,
            { text: '我的拍品', color: colours.highlight },
            { anchor: [0, 0.5], bind: 'myAuction_lab' },
          ),
        ],
        { bind: 'part1' },
      ),
      group('part2', [remainingTimeLabel(-132, 0)], { bind: 'part2' }),
      group(
        'part3',
        [
          ...priceWithIcon('bidIcon_spr', 'bidMoney_lab', -24, 11),
          text('bidTip_lab', -34, -13, {}, { anchor: [0, 0.5], bind: 'bidTip_lab' }),
          textButton('bidding_btn', '竞价', [114, 0], 'onBidding', 76, { bind: 'bidding_btn' }),
        ],
        { bind: 'part3' },
      ),
      group(
        'part4',
        [
          ...priceWithIcon('oncePriceIcon_spr', 'oncePrice_lab', 180, 0),
          textButton('buyBtn', '一口价', [300, 0], 'onBuy', 84),
        ],
        { bind: 'part4' },
      ),
    ],
  },
  AuctionItem,
);
