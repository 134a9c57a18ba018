import { Config } from '../../defs/config';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, group, text, wordButton } from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';
import { ownName } from '../../world/registry/targets';
import { OrderRow, remainingTime } from './order-row';
import { goods, price, timeLeft } from './order-row.layout';
import { priceColour } from './orders';

const OVER = '00:00:00';
/** Y position of the upper of two lines. */
const UPPER = 11;
/** How far the four columns move apart in the wider list of the player's own bids. */
export const SPREAD = [-80, -40, 10, 80] as const;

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
  private ownName = '';

  protected override onLoad() {
    this.listen('UPDATEITEMDATA', () => this.updateItemUI());
    this.listen('AUCTIONITEM_COUNTDOWN', () => this.updateCountDown());
    this.listen('AUCTIONITEM_UPDATEBUYCOLOR', () => this.updateBuyColor());
  }

  updateShowUI(order: Order, { isMyAuction }: { isMyAuction: boolean }) {
    this.ownName ||= ownName();
    this.isMyAuction = isMyAuction;
    this.bind(order);
    this.bidding_btn.node.active = !isMyAuction;
    for (const [column, part] of [this.part1, this.part2, this.part3, this.part4].entries())
      part.x = isMyAuction ? (SPREAD[column] ?? 0) : 0;
    this.updateBuyColor();
    this.oncePrice_lab.color = priceColour(order.btMoneyType, order.nBuyOutPrice);
    const isHighest = order.sHighestBidder === this.ownName;
    const bidTip = isHighest ? '您的出价最高' : '竞价中';
    this.bidTip_lab.text = order.sHighestBidder ? bidTip : '';
    this.bidTip_lab.color = isHighest ? colours.good : colours.dim;
    const isOwn = order.sOwner === this.ownName;
    this.myAuction_lab.node.active = isOwn;
    this.itemName_lab.node.y = isOwn ? UPPER : 0;
    for (const part of [this.bidIcon_spr, this.bidMoney_lab.node]) part.y = order.sHighestBidder ? UPPER : 0;
  }

  private updateBuyColor() {
    const { order } = this;
    if (order) this.bidMoney_lab.color = priceColour(order.btMoneyType, order.nCurrentPrice);
  }

  /** Updates the remaining time. The first row that notices an expired order removes it from the list. */
  private updateCountDown() {
    const { order, isMyAuction } = this;
    if (!order) return;
    this.lastTime_lab.text = remainingTime(order);
    if (this.lastTime_lab.text !== OVER) return;
    const orders = Config.g_auctionList;
    const wasEmpty = orders.length === 0;
    const place = orders.findIndex(({ nRecog }) => nRecog === order.nRecog);
    if (place < 0 && !wasEmpty) return;
    orders.splice(place, 1);
    if (!isMyAuction) EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
    else if (wasEmpty) EventMgr.raiseEvent('UPDATEMYAUCTIONWIN');
    else this.after(100, () => EventMgr.raiseEvent('UPDATEMYAUCTIONWIN'));
  }

  onBidding() {
    this.openDialog({ isBid: true });
  }
  onBuy() {
    this.openDialog({ isBid: false });
  }

  private openDialog({ isBid }: { isBid: boolean }) {
    const { order, itemData } = this;
    if (!order) return;
    EventMgr.raiseEvent('OPEN_BIDORBUY_WIN', {
      title: isBid ? '竞价' : '一口价',
      ...(itemData && { itemData }),
      itemName: order.sItemName,
      itemNameColor: `${this.itemName_lab.color}`,
      priceMoney: isBid ? order.nCurrentPrice : order.nBuyOutPrice,
      ...(isBid && { onceMoney: order.nBuyOutPrice }),
      orderID: order.nRecog,
      moneyColor: `${(isBid ? this.bidMoney_lab : this.oncePrice_lab).color}`,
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
    image: ground.row,
    children: [
      group(
        'part1',
        [
          ...goods(-352),
          text(
            'myAuction_lab',
            -282,
            -13,
            { text: '我的拍品', color: colours.bright },
            { anchor: [0, 0.5], bind: 'myAuction_lab' },
          ),
        ],
        { bind: 'part1' },
      ),
      group('part2', [timeLeft(-132, 0)], { bind: 'part2' }),
      group(
        'part3',
        [
          ...price('bidIcon_spr', 'bidMoney_lab', -24, 11),
          text('bidTip_lab', -34, -13, {}, { anchor: [0, 0.5], bind: 'bidTip_lab' }),
          wordButton('bidding_btn', '竞价', [114, 0], 'onBidding', 76, { bind: 'bidding_btn' }),
        ],
        { bind: 'part3' },
      ),
      group(
        'part4',
        [...price('oncePriceIcon_spr', 'oncePrice_lab', 180, 0), wordButton('buyBtn', '一口价', [300, 0], 'onBuy', 84)],
        { bind: 'part4' },
      ),
    ],
  },
  AuctionItem,
);
