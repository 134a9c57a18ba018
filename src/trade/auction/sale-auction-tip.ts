import { Config } from '../../defs/config';
import type { GOLD_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import type { EditBox } from '../../engine/controls/edit-box';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { countText } from '../../items/cells/item-pictures';
import { BAG_CHANGE_EVENTS, getBagIndexItems, sendAndTakeFromBag } from '../../items/lists/bag';
import { blessbottle } from '../../items/net/requests';
import { ownAbility } from '../../items/rules/player';
import { checkItemCanBreakUp, stackCount } from '../../items/rules/stacks';
import { getCurrencyIconSkinByGoldType } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { openDropDown, setLabelText } from '../../ui/kit/index';
import { AuctionTip } from './auction-tip';
import { itemNameColour, remainingTimeText } from './order-row';
import { itemOfOrder } from './orders';
import { sendOffSaleAuction, sendSaleAuction } from './requests';
import { saleLayout } from './sale-auction-tip.layout';

const MIN_PRICE = 1;

/** Whether the character has the levels that sales in a currency require. If not, a notice names them. */
function checkOpenAuctionHouseHandle(minLevel = 0, minRebirthLevel = 0) {
  const { g_relevel: rebirthLevel } = Config;
  if ((ownAbility()?.Level ?? 0) >= minLevel && rebirthLevel >= minRebirthLevel) return true;
  onShowTip(`上架条件为等级不小于${minLevel}级,转生等级不小于${minRebirthLevel}级`);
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
  private currency: GOLD_TYPE | undefined;

  protected override onLoad() {
    // The server has put an item up for sale or ended an order, perhaps at the request of this form.
    this.listen('CLOSESALEAUCTIONTIP', () => this.closeIfAnswered());
    this.listen('UPDATESALEAUCTIONITEM', () => {
      if (this.order) this.showOrder(this.order);
    });
    this.listen('UPDATE_ALL_AUCTIONDATA', () => {
      const isOnShelf = Config.g_auctionList.some(({ nRecog }) => nRecog === this.order?.nRecog);
      // The order may have gone at this form's request, even if the answer has not come yet.
      if (this.order && !isOnShelf) this.closeIfSent();
    });
    for (const change of BAG_CHANGE_EVENTS) this.listen(change, () => this.onBagChange());
    // The part of a stack that the player wants to sell is an item of its own now.
    this.listen('SENDWORDSHELVESONITEMBREAKUP', (makeIndex) => this.sellSplitItem(makeIndex));
    this.schedule(() => {
      if (this.order) this.lastTime_lab.text = remainingTimeText(this.order);
    }, 1);
  }

  protected override onDestroy() {
    this.resetRequest();
  }

  /** Also cancels the sale of a part that is still being split off: it stays in the bag. */
  protected override resetRequest() {
    super.resetRequest();
    Config.g_auctionBreakUpInfo = null;
  }

  // ---- putting up

  /** Shows an item of the bag, which the player can put up for sale. */
  showItem(item: TClientItem, isShelfFull: boolean) {
    this.resetRequest();
    this.order = null;
    this.isShelfFull = isShelfFull;
    this.selectItem(item);
    this.setCount(1);
    const { currencyList } = Config.g_auctionCurrency;
    const currencyIndex = this.currency === undefined ? 0 : currencyList.indexOf(this.currency);
    this.onSelectCurrencySale(Math.max(0, currencyIndex));
  }

  /** Fills the form with the item that the player wants to sell. */
  private selectItem(item: TClientItem) {
    this.makeIndex = item.MakeIndex;
    this.updateForm('上架道具', item, item.s.DBName);
  }

  /** Shows the part of the form for selling an item or for ending an order, and the item. */
  private updateForm(title: string, item: TClientItem | null, name: string) {
    this.titleText.text = title;
    this.SaleNode.active = !this.order;
    this.CancelSaleNode.active = this.order !== null;
    this.propNode.init(item, undefined, countText);
    this.propName_lab.text = name;
    if (item) this.propName_lab.color = itemNameColour(item);
  }

  /** Chooses the currency in which the item is sold. */
  private onSelectCurrencySale(index: number) {
    const { labels, currencyList } = Config.g_auctionCurrency;
    this.currency = currencyList[index];
    setLabelText(this.CurrencyBtn, labels[index] ?? '');
    this.showCurrencyIcons(this.currency, this.bidIcon_spr, this.oncePriceIcon_spr);
  }

  /** Shows the icon of a currency beside the prices. */
  private showCurrencyIcons(currency: GOLD_TYPE | undefined, ...iconNodes: Node[]) {
    for (const iconNode of iconNodes)
      iconNode.ensureComponent(Sprite).image = currency ? getCurrencyIconSkinByGoldType(currency) : '';
  }

  /** Lets the player choose the currency in which the item is sold. */
  onClickComboHandler(dropDown: Node) {
    openDropDown(dropDown, Config.g_auctionCurrency.labels, (_text, index) => this.onSelectCurrencySale(index));
  }

  /** The current state of the item: its stack may have grown meanwhile. */
  private get bagItem() {
    return getBagIndexItems(this.makeIndex);
  }
  private get maxCount() {
    return this.bagItem ? stackCount(this.bagItem) : 1;
  }
  private get count() {
    return Number.parseInt(this.shelvesNum_input.text, 10) || 1;
  }

  /** Writes the number of pieces to sell, within its limits. */
  private setCount(count: number) {
    this.shelvesNum_input.text = `${Math.max(1, Math.min(count, this.maxCount))}`;
  }

  /**
   * Updates the item that is to be sold when the bag changes. If it is missing for a moment, it stays visible. The item
   * of an order is no longer in the bag.
   */
  private onBagChange() {
    if (this.order || !this.bagItem) return;
    this.propNode.init(this.bagItem, undefined, countText);
    if (!this.shelvesNum_input.isFocused) this.setCount(this.count);
  }

  /** Called by the button "-": sells one piece less of a stack. */
  onCut() {
    this.setCount(this.count - 1);
  }
  /** Called by the button "+": sells one piece more of a stack. */
  onAdd() {
    this.setCount(this.count + 1);
  }
  /**
   * Called while the player types how many pieces he sells. An empty field is only corrected when he has finished.
   */
  onInputTextChanged(typedText: string) {
    if (typedText) this.setCount(this.count);
  }
  onInputEnded() {
    this.setCount(this.count);
  }

  /** Corrects the two typed prices to their limits. */
  priceLimit() {
    for (const input of [this.bidPrice_input, this.onceProce_input]) this.limitAmount(input, MIN_PRICE);
  }

  /** Called by the button "上架". Puts the item up for sale, or first splits off the pieces that are to be sold. */
  onWordShelves() {
    const { bagItem, currency, count } = this;
    const isWaitingForSplit = Config.g_auctionBreakUpInfo !== null;
    if (this.isShelfFull) return onShowTip('上架数量已满，无法上架');
    if (currency === undefined || isWaitingForSplit) return;
    if (!bagItem) return onShowTip('物品不存在');
    const { AuctionNeedLevel, AuctionNeedRenewLevel } = Config.g_customItemAttr ?? {};
    if (!checkOpenAuctionHouseHandle(AuctionNeedLevel?.[currency], AuctionNeedRenewLevel?.[currency])) return;
    this.priceLimit();
    // The player has to see a corrected price first, and press the button again.
    if (!this.hasSeenCorrectedAmount) return;
    if (Number(this.onceProce_input.text) < Number(this.bidPrice_input.text)) return onShowTip('一口价不能低于竞拍价');
    const isPartOfStack = checkItemCanBreakUp(bagItem) && count < this.maxCount;
    if (isPartOfStack) {
      // In spite of its name, `blessbottle` splits a stack. `sellSplitItem` sells the pieces when they have arrived.
      if (!sendAndTakeFromBag(bagItem, blessbottle(bagItem, count))) return;
      Config.g_auctionBreakUpInfo = { name: bagItem.s.Name, nums: count };
    } else if (!this.requestSale(bagItem.MakeIndex)) return;
    // The main screen shows what has left the bag, and which potions remain.
    EventMgr.raiseEvent('item_hint', [bagItem, -count]);
    EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  }

  /**
   * Called when the server has split off the part of a stack that the player wants to sell: puts it up for sale. The
   * form keeps showing it, even if the server refuses the sale.
   */
  private sellSplitItem(makeIndex: number) {
    const splitItem = getBagIndexItems(makeIndex);
    if (splitItem) {
      this.selectItem(splitItem);
      this.setCount(this.maxCount);
    }
    this.requestSale(makeIndex);
  }

  /** Asks the server to put an item up for sale at the typed prices. */
  private requestSale(makeIndex: number) {
    const { currency, bidPrice_input, onceProce_input } = this;
    if (currency === undefined) return false;
    return this.sendRequest(sendSaleAuction(makeIndex, currency, bidPrice_input.text, onceProce_input.text));
  }

  // ---- taking off

  /** Shows one of the player's orders, which he can end. */
  showOrder(order: Order) {
    if (order !== this.order) this.resetRequest();
    this.order = order;
    const item = itemOfOrder(order) ?? null;
    this.updateForm('下架道具', item, item?.s.DBName ?? order.sItemName);
    this.lastTime_lab.text = remainingTimeText(order);
    this.showShelvesNum_lab.text = `${order.wCount}`;
    this.bid_input.text = `${order.nCurrentPrice}`;
    this.once_input.text = `${order.nBuyOutPrice}`;
    this.showCurrencyIcons(order.btMoneyType, this.icon_spr, this.icon1_spr);
  }

  /** Called by the button "下架". Ends the order, so that its item returns to the player. */
  onNoShelves() {
    if (this.order) this.sendRequest(sendOffSaleAuction(this.order.nRecog));
  }
}

export const saleAuctionTip = prefab('prefab/AuctionHouse/SaleAuctionTip', saleLayout, SaleAuctionTip);
