import { Config } from '../../defs/config';
import type { GOLD_TYPE } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import type { TClientItem } from '../../defs/records/item';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import type { EditBox } from '../../engine/controls/edit-box';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { BAG_CHANGES, getBagIndexItems, sendAndTakeFromBag } from '../../items/lists/bag';
import { blessbottle } from '../../items/net/requests';
import { ownAbility } from '../../items/rules/player';
import { checkItemCanBreakUp, stackCount } from '../../items/rules/stacks';
import { getCurrencyIconSkinByGoldType } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { onLacquer, openDropDown, setWord } from '../../ui/kit/index';
import { AuctionTip } from './auction-tip';
import { remainingTime } from './order-row';
import { sendOffSaleAuction, sendSaleAuction } from './requests';
import { saleLayout } from './sale-auction-tip.layout';

/** Whether the character's level allows sales in this currency. If not, a notice names the level that he needs. */
function checkOpenAuctionHouseHandle(level = 0, relevel = 0) {
  if ((ownAbility()?.Level ?? 0) >= level && Config.g_relevel >= relevel) return true;
  onShowTip(`上架条件为等级不小于${level}级,转生等级不小于${relevel}级`);
  return false;
}

/** Puts an item of the bag up for sale, or takes an order off the shelf. */
export class SaleAuctionTip extends AuctionTip {
  declare readonly propNode: CommonClickItem;
  declare readonly propName_lab: Label;
  declare readonly SaleNode: Node;
  declare readonly shelvesNum_input: EditBox;
  declare readonly CurrencyBtn: Node;
  declare readonly bidIcon_spr: Node;
  declare readonly bidPrice_input: EditBox;
  declare readonly oncePriceIcon_spr: Node;
  declare readonly onceProce_input: EditBox;
  declare readonly CancelSaleNode: Node;
  declare readonly lastTime_lab: Label;
  declare readonly showShelvesNum_lab: Label;
  declare readonly icon_spr: Node;
  declare readonly bid_input: Label;
  declare readonly icon1_spr: Node;
  declare readonly once_input: Label;
  /** `MakeIndex` of the item that is put up for sale. */
  private makeIndex = -1;
  private order: Order | null = null;
  private isShelfFull = false;
  private money: GOLD_TYPE | undefined;

  protected override onLoad() {
    this.listen('CLOSESALEAUCTIONTIP', () => this.closeIfAnswered());
    this.listen('UPDATESALEAUCTIONITEM', () => {
      if (this.order) this.showOrder(this.order);
    });
    this.listen('UPDATE_ALL_AUCTIONDATA', () => {
      const isOnShelf = Config.g_auctionList.some(({ nRecog }) => nRecog === this.order?.nRecog);
      // The order may have gone at this form's request, even if the answer has not come yet.
      if (this.order && !isOnShelf) this.closeIfSent();
    });
    for (const change of BAG_CHANGES) this.listen(change, () => this.followBag());
    this.listen('SENDWORDSHELVESONITEMBREAKUP', (makeIndex) => this.offerPart(makeIndex));
    this.schedule(() => {
      if (this.order) this.lastTime_lab.text = remainingTime(this.order);
    }, 1);
  }

  protected override onDestroy() {
    this.beginAnew();
  }

  /** Also cancels the sale of a part that is still being split off: it stays in the bag. */
  protected override beginAnew() {
    super.beginAnew();
    Config.g_auctionBreakUpInfo = null;
  }

  // ---- putting up

  showItem(item: TClientItem, isShelfFull: boolean) {
    this.beginAnew();
    this.order = null;
    this.isShelfFull = isShelfFull;
    this.drawItem(item);
    this.showCount(1);
    const { currencyList } = Config.g_auctionCurrency;
    const place = this.money === undefined ? 0 : currencyList.indexOf(this.money);
    this.onSelectCurrencySale(Math.max(0, place));
  }

  private drawItem(item: TClientItem) {
    this.makeIndex = item.MakeIndex;
    this.draw('上架道具', item, item.s.DBName);
  }

  private draw(title: string, item: TClientItem | null, name: string) {
    this.titleText.text = title;
    this.SaleNode.active = !this.order;
    this.CancelSaleNode.active = this.order !== null;
    this.propNode.init(item);
    this.propName_lab.text = name;
    if (item) this.propName_lab.color = onLacquer(rgbCode.Get2RGB(item.s.Color));
  }

  private onSelectCurrencySale(place: number) {
    const { labels, currencyList } = Config.g_auctionCurrency;
    this.money = currencyList[place];
    setWord(this.CurrencyBtn, labels[place] ?? '');
    this.showIcons(this.money, this.bidIcon_spr, this.oncePriceIcon_spr);
  }

  private showIcons(money: GOLD_TYPE | undefined, ...icons: Node[]) {
    for (const icon of icons) icon.need(Sprite).image = money ? getCurrencyIconSkinByGoldType(money) : '';
  }

  onClickComboHandler(field: Node) {
    openDropDown(field, Config.g_auctionCurrency.labels, (_text, place) => this.onSelectCurrencySale(place));
  }

  /** The current state of the item: its stack may have grown meanwhile. */
  private get item() {
    return getBagIndexItems(this.makeIndex);
  }
  private get most() {
    return this.item ? stackCount(this.item) : 1;
  }
  private get count() {
    return Number.parseInt(this.shelvesNum_input.text, 10) || 1;
  }

  private showCount(count: number) {
    this.shelvesNum_input.text = `${Math.max(1, Math.min(count, this.most))}`;
  }

  /** Called when the bag changes. An item that is missing from it for a moment stays visible. */
  private followBag() {
    if (this.order || !this.item) return;
    this.propNode.init(this.item);
    if (!this.shelvesNum_input.isFocused) this.showCount(this.count);
  }

  onCut() {
    this.showCount(this.count - 1);
  }
  onAdd() {
    this.showCount(this.count + 1);
  }
  /** An empty field isn't corrected while the player types, only when he has finished. */
  onInputTextChanged(typed: string) {
    if (typed) this.showCount(this.count);
  }
  onInputEnded() {
    this.showCount(this.count);
  }

  priceLimit() {
    for (const box of [this.bidPrice_input, this.onceProce_input]) this.limitAmount(box, 1);
  }

  onWordShelves() {
    const { item, money, count } = this;
    if (this.isShelfFull) return onShowTip('上架数量已满，无法上架');
    if (money === undefined || Config.g_auctionBreakUpInfo) return;
    if (!item) return onShowTip('物品不存在');
    const { AuctionNeedLevel, AuctionNeedRenewLevel } = Config.g_customItemAttr ?? {};
    if (!checkOpenAuctionHouseHandle(AuctionNeedLevel?.[money], AuctionNeedRenewLevel?.[money])) return;
    this.priceLimit();
    if (!this.isAmountRead) return;
    if (Number(this.onceProce_input.text) < Number(this.bidPrice_input.text)) return onShowTip('一口价不能低于竞拍价');
    const isPartOfStack = checkItemCanBreakUp(item) && count < this.most;
    if (isPartOfStack) {
      if (!sendAndTakeFromBag(item, blessbottle(item, count))) return;
      Config.g_auctionBreakUpInfo = { name: item.s.Name, nums: count };
    } else if (!this.offer(item.MakeIndex)) return;
    EventMgr.raiseEvent('item_hint', [item, -count]);
    EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  }

  /** Puts the part up for sale that was split off. The form keeps showing this part, even if the server refuses it. */
  private offerPart(makeIndex: number) {
    const part = getBagIndexItems(makeIndex);
    if (part) {
      this.drawItem(part);
      this.showCount(this.most);
    }
    this.offer(makeIndex);
  }

  private offer(makeIndex: number) {
    const { money, bidPrice_input, onceProce_input } = this;
    if (money === undefined) return false;
    return this.ask(sendSaleAuction(makeIndex, money, bidPrice_input.text, onceProce_input.text));
  }

  // ---- taking off

  showOrder(order: Order) {
    if (order !== this.order) this.beginAnew();
    this.order = order;
    const item = Config.g_aucitonItemList.get(`${order.nRecog}`) ?? null;
    this.draw('下架道具', item, item?.s.DBName ?? order.sItemName);
    this.lastTime_lab.text = remainingTime(order);
    this.showShelvesNum_lab.text = `${order.wCount}`;
    this.bid_input.text = `${order.nCurrentPrice}`;
    this.once_input.text = `${order.nBuyOutPrice}`;
    this.showIcons(order.btMoneyType, this.icon_spr, this.icon1_spr);
  }

  onNoShelves() {
    if (this.order) this.ask(sendOffSaleAuction(this.order.nRecog));
  }
}

export const saleAuctionTip = prefab('prefab/AuctionHouse/SaleAuctionTip', saleLayout, SaleAuctionTip);
