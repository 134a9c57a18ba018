import { Config } from '../../defs/config';
import type { BidRecord } from '../../defs/events';
import type { EditBox } from '../../engine/controls/edit-box';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { type CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { countText } from '../../items/cells/item-pictures';
import { getCurrencyIconSkinByGoldType } from '../../res/rules/currencies';
import {
  backdrop,
  caption,
  confirm,
  fontSizes,
  group,
  text,
  textButton,
  textField,
  windowFrame,
} from '../../ui/kit/index';
import { ownName } from '../../world/registry/targets';
import { AuctionTip } from './auction-tip';
import { priceWithIcon } from './order-row.layout';
import { priceColour } from './orders';
import { sendOnePriceBuyAuction, sendPlusAuctionPrice } from './requests';

/** Asks for the amount of a bid, or whether the player buys at the buy-out price. */
export class AuctionBidTip extends AuctionTip {
  declare readonly propNode: CommonClickItem;
  declare readonly propName_lab: Label;
  declare readonly bid_lab: Label;
  declare readonly icon_spr: Node;
  declare readonly curBidMoney_lab: Label;
  declare readonly amount: Node;
  declare readonly icon1_spr: Node;
  declare readonly bidMoney_input: EditBox;
  private record: BidRecord | null = null;
  private minBid = 1;

  protected override onLoad() {
    // The server has accepted a bid or a purchase, perhaps that of this form.
    this.listen('CLOSEAUCTIONBIDTIP', () => this.closeIfAnswered());
    this.listen('UPDATE_ALL_AUCTIONDATA', () => this.updateBid());
  }

  /** Shows an order on which the player may bid, or which he may buy. */
  showUI(record: BidRecord) {
    const { moneyType, isBid } = record;
    this.resetRequest();
    this.record = record;
    this.titleText.text = record.title;
    this.bid_lab.text = isBid ? '当前竞价' : '一口价';
    this.propNode.init(record.itemData ?? null, undefined, countText);
    this.propName_lab.text = record.itemName;
    this.propName_lab.color = record.itemNameColor;
    for (const icon of [this.icon_spr, this.icon1_spr])
      icon.ensureComponent(Sprite).image = getCurrencyIconSkinByGoldType(moneyType);
    this.showPrice(record.priceMoney, record.moneyColor);
    this.amount.active = isBid;
    this.bidMoney_input.setup({ text: `${this.minBid}`, color: record.moneyColor });
  }

  /** Shows the present price of an order, and finds out the lowest bid that the server accepts. */
  private showPrice(currentPrice: number, color: string) {
    this.curBidMoney_lab.text = `${currentPrice}`;
    this.curBidMoney_lab.color = color;
    const minRaise = Config.g_customItemAttr?.AuctionPlusPrice?.[this.record?.moneyType ?? 0] ?? 0;
    this.minBid = Math.max(1, currentPrice + minRaise);
  }

  /** Updates the price when other players bid meanwhile. The typed amount stays if it is still high enough. */
  private updateBid() {
    const order = Config.g_auctionList.find(({ nRecog }) => nRecog === this.record?.orderID);
    if (!order) return this.closeIfSent();
    // The buy-out price stays the same.
    if (!this.record?.isBid) return;
    if (order.sHighestBidder === ownName()) return this.closeIfSent();
    this.showPrice(order.nCurrentPrice, priceColour(order.btMoneyType, order.nCurrentPrice));
    if (!this.bidMoney_input.isFocused) this.changeBidMoney();
  }

  /** Corrects the typed amount to the limits of a bid. */
  changeBidMoney() {
    this.limitAmount(this.bidMoney_input, this.minBid);
  }

  /** Called by the button "确定". Sends the bid, or buys the item at the buy-out price. */
  onBid() {
    const { record } = this;
    if (!record) return;
    const buyOut = () => this.sendRequest(sendOnePriceBuyAuction(record.orderID));
    if (!record.isBid) {
      buyOut();
      return;
    }
    this.changeBidMoney();
    // The player has to see a corrected amount first, and press the button again.
    if (!this.hasSeenCorrectedAmount) return;
    const { text } = this.bidMoney_input;
    const isAboveBuyOutPrice = Number(text) > (record.onceMoney ?? Infinity);
    if (isAboveBuyOutPrice) confirm('当前竞价已超过一口价，是否直接一口价购买', buyOut);
    else this.sendRequest(sendPlusAuctionPrice(record.orderID, text));
  }
}

export const auctionBidTip = prefab(
  'prefab/AuctionHouse/AuctionBidTip',
  group('AuctionBidTip', [
    backdrop,
    windowFrame('frame', { title: '一口价', size: [420, 300] }, [
      { name: 'propNode', prefab: commonClickItem, at: [-150, 62], bind: 'propNode' },
      {
        name: 'propName_lab',
        at: [-106, 62],
        anchor: [0, 0.5],
        size: [270, 26],
        label: { size: fontSizes.large, align: 'left', overflow: 'shrink' },
        bind: 'propName_lab',
      },
      text('bid_lab', -106, 8, { size: fontSizes.normal }, { anchor: [1, 0.5], bind: 'bid_lab' }),
      ...priceWithIcon('icon_spr', 'curBidMoney_lab', -80, 8),
      group(
        'amount',
        [
          caption('出价金额', -138, -40),
          {
            name: 'icon1_spr',
            at: [-80, -40],
            size: [20, 20],
            image: { image: '', fixedSize: true },
            bind: 'icon1_spr',
          },
          textField('bidMoney_input', [32, -40], 190, '', { digits: true, maxLength: 12 }, { onEnd: 'changeBidMoney' }),
        ],
        { bind: 'amount' },
      ),
      textButton('bidBtn', '确定', [-70, -102], 'onBid'),
      textButton('cancelBtn', '取消', [70, -102], 'close'),
    ]),
  ]),
  AuctionBidTip,
);
