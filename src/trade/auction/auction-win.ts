import { Config } from '../../defs/config';
import type { GOLD_TYPE } from '../../defs/enums';
import type { BidRecord } from '../../defs/events';
import type { TClientItem } from '../../defs/records/item';
import type { TSimpleAuctionItemInfo as Order } from '../../defs/records/trade';
import type { ScrollView } from '../../engine/controls/scroll-view';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Label } from '../../engine/text/label';
import { buildLayout } from '../../engine/tree/layout';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { countText } from '../../items/cells/item-pictures';
import { BAG_CHANGE_EVENTS } from '../../items/lists/bag';
import { getStdModeByName } from '../../items/rules/categories';
import { sdCM_SERVERUNIXTIME } from '../../net/requests';
import { send } from '../../net/send';
import {
  getCurrencyByGoldType,
  getCurrencyIconSkinByGoldType,
  getCurrencyNumByGoldType,
} from '../../res/rules/currencies';
import { aucitonMoneyParse } from '../../res/rules/numbers';
import { GameWindow, openDropDown } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { ownName } from '../../world/registry/targets';
import { AuctionBidTip, auctionBidTip } from './auction-bid-tip';
import type { AuctionItem } from './auction-item';
import { ALL_LABEL, auctionLayout, balancePanel, SORT_LABELS } from './auction-win.layout';
import { auctionHandlers } from './handlers';
import { type Category, getFilterDataNew, sortAuctionByTimeUpOrDown } from './orders';
import { sendRequestAuctionList, sendRequestDetailAuction } from './requests';
import { SaleAuctionTip, saleAuctionTip } from './sale-auction-tip';
import type { ShelvesItem } from './shelves-item';

enum Tab {
  /** The orders of all players. */
  wordAuction,
  /** The orders on which the player has the highest bid. */
  myAuction,
  /** The player's own orders, and the items of his bag that he can sell. */
  myShelves,
}

/** Indexes of category buttons. The last two have subcategories. */
const ALL_CATEGORIES_BUTTON = 0;
const EQUIPMENT_BUTTON = 1;
const BOOK_BUTTON = 2;
/** The `StdMode` numbers for each category button: all items, equipment, skill books, materials, other items. */
const CATEGORY_BY_BUTTON: readonly (Category | undefined)[] = [
  undefined,
  [5, 6, 10, 11, 15, 16, 19, 20, 21, 22, 23, 24, 26, 30, 78, 48, 49, 53, 63, 62, 64, 65],
  [4],
  [17, 18, 40, 41, 42],
  [0, 1, 2, 3, 31],
];

const checkDataEqual = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);
const balanceText = (currency: GOLD_TYPE) => aucitonMoneyParse(getCurrencyNumByGoldType(currency) ?? 0);

/** The auction house, where players sell items to each other. The server decides, the window only shows the orders. */
export class AuctionhouseWin extends GameWindow {
  declare readonly currencyNode: LayoutGroup;
  declare readonly tabBarBtns: ToggleGroup;
  declare readonly categoryBarBtns: ToggleGroup;
  declare readonly toggleGroups: ScrollView;
  declare readonly limitBox_equip: LayoutGroup;
  declare readonly limitBox_skill: LayoutGroup;
  declare readonly moneyFilter: Node;
  declare readonly timeFilter: Node;
  declare readonly noAuction: Node;
  declare readonly wordAuctionNode: Node;
  declare readonly myAuctionNode: Node;
  declare readonly myShelvesNode: Node;
  declare readonly worldAuctionList: VirtualList;
  declare readonly myAuctionList: VirtualList;
  declare readonly saleAuction_list: VirtualList;
  declare readonly bag_list: VirtualList;
  declare readonly limitAuction_lab: Label;
  declare readonly emptyShelf: Label;
  private shownTab = Tab.wordAuction;
  private category: Category | undefined;
  private currency: GOLD_TYPE | undefined;
  private latestFirst = false;
  private worldOrders: Order[] = [];
  private bidOrders: Order[] = [];
  private shelfOrders: Order[] = [];
  private bagItems: TClientItem[] = [];

  protected override onLoad() {
    this.listen('AUCTION_CREATE_CURRENCY', () => this.createCurrency());
    this.listen('UPDATE_ALL_AUCTIONDATA', () => {
      this.showWorldOrders();
      if (this.shownTab === Tab.myAuction) this.updateMyAuctionWin();
      if (this.shownTab === Tab.myShelves) this.updateMyShelvesInfo();
    });
    // Raised when the player has bid or bought successfully.
    this.listen('UPDATEWORDAUCITON', () => {
      this.categoryBarBtns.selectedIndex = ALL_CATEGORIES_BUTTON;
      this.showWorldOrders();
    });
    this.listen('UPDATEMYAUCTIONWIN', () => this.updateMyAuctionWin());
    this.listen('UPDATEMYSHELVESINFO', () => this.updateMyShelvesInfo());
    this.listen('UPDATEBAGLISTONMYSHELVES', () => this.showBagItems(this.getCanShelvesItemData()));
    // Several changes at once update the list only once.
    for (const change of BAG_CHANGE_EVENTS) this.listen(change, () => this.scheduleOnce(this.onBagChange));
    this.listen('UPDATEAUCTIONHOUSEMONEY', (currency) => this.updateMoney(currency));
    this.listen('OPEN_BIDORBUY_WIN', (record) => this.openBidOrBuyWin(record));
    this.listen('CLOSEAUCTIONHOUSEWIN', () => this.close());
    this.createCurrency();
    this.showWorldOrders();
    // The server's list is still on its way.
    this.noAuction.active = false;
    this.schedule(() => {
      EventMgr.raiseEvent('AUCTIONITEM_COUNTDOWN');
      EventMgr.raiseEvent('SHELVESITEM_COUNTDOWN');
    }, 1);
  }

  // ---- currencies

  /** Shows the player's balance in each currency that the auction house accepts. */
  private createCurrency() {
    const enabledFlags = Config.g_customItemAttr?.AuctionEnabledMoneyType ?? [];
    const currencyList: GOLD_TYPE[] = [...enabledFlags.keys()].filter(
      (currency) => currency > 0 && enabledFlags[currency],
    );
    const labels = currencyList.map((currency) => getCurrencyByGoldType(currency) ?? '');
    Config.g_auctionCurrency = { labels, currencyList };
    this.currencyNode.node.removeAllChildren();
    for (const currency of currencyList)
      this.currencyNode.node.addChild(
        buildLayout(balancePanel(getCurrencyIconSkinByGoldType(currency), balanceText(currency)), this),
      );
  }

  /** Updates the player's balance in one currency. */
  private updateMoney(currency: GOLD_TYPE) {
    const balanceNode = this.currencyNode.node.children[Config.g_auctionCurrency.currencyList.indexOf(currency)];
    const label = balanceNode?.child('money')?.getComponent(Label);
    if (!label) return;
    label.text = balanceText(currency);
    EventMgr.raiseEvent('AUCTIONITEM_UPDATEBUYCOLOR');
  }

  // ---- all orders

  /** Shows the orders of all players that match the chosen category and currency. */
  private showWorldOrders() {
    const orders = getFilterDataNew({ category: this.category, currency: this.currency }, this.latestFirst);
    this.updateAuctionHouseData(orders);
  }

  /** Puts orders into the list of all orders. */
  private updateAuctionHouseData(orders: Order[]) {
    this.worldOrders = orders;
    this.worldAuctionList.numItems = orders.length;
    if (this.shownTab === Tab.wordAuction) this.noAuction.active = orders.length === 0;
  }

  /** Draws a row in the list of all orders, and requests its item: the list only has the name. */
  auctionHouseUpdateItem(row: AuctionItem, index: number) {
    const order = this.worldOrders[index];
    if (!order) return;
    send(sendRequestDetailAuction(order.nRecog));
    row.updateShowUI(order, { isMyAuction: false });
  }

  /** Called when a category button is pressed. */
  filerAuctionByCategory(_toggle: Toggle, index: number) {
    const equipmentBox = this.limitBox_equip.node;
    const bookBox = this.limitBox_skill.node;
    if (index === EQUIPMENT_BUTTON) this.toggleSubcategories(equipmentBox, bookBox);
    if (index === BOOK_BUTTON) this.toggleSubcategories(bookBox, equipmentBox);
    this.category = CATEGORY_BY_BUTTON[index];
    this.showWorldOrders();
  }

  /** Unfolds or folds the subcategories of one category. Those of the other one are folded. */
  private toggleSubcategories(box: Node, otherBox: Node) {
    box.active = !box.active;
    this.highlightButton(otherBox, null);
    otherBox.active = false;
  }

  /** Called when the button of a subcategory is pressed. */
  smallCategoryClick(button: Node) {
    if (button.parent) this.highlightButton(button.parent, button);
    this.category = getStdModeByName(button.child('word')?.getComponent(Label)?.text ?? '');
    this.showWorldOrders();
  }

  /** Highlights the chosen subcategory in its box, or none. */
  private highlightButton(box: Node, chosenButton: Node | null) {
    for (const button of box.children) {
      const highlight = button.child('categorySelect');
      if (highlight) highlight.active = button === chosenButton;
    }
  }

  /** Lets the player choose the currency or the sequence of the orders. */
  onClickComboHandler(button: Node) {
    if (button.name === 'moneyFilter') {
      const { labels, currencyList } = Config.g_auctionCurrency;
      openDropDown(button, [ALL_LABEL, ...labels], (_text, index) => {
        // The first choice is "all".
        this.currency = currencyList[index - 1];
        this.showWorldOrders();
      });
    } else
      openDropDown(button, SORT_LABELS, (_text, index) => {
        this.latestFirst = index === 1;
        this.updateAuctionHouseData(sortAuctionByTimeUpOrDown(this.worldOrders, this.latestFirst));
      });
  }

  // ---- the player's own bids and orders

  /** Called when a tab is chosen. */
  onClickTabBtns(_toggle: Toggle, tab: Tab) {
    this.shownTab = tab;
    this.wordAuctionNode.active = tab === Tab.wordAuction;
    this.myAuctionNode.active = tab === Tab.myAuction;
    this.myShelvesNode.active = tab === Tab.myShelves;
    this.noAuction.active = false;
    // Keeps the picture in the middle of the visible list.
    this.noAuction.x = tab === Tab.wordAuction ? 100 : 0;
    if (tab === Tab.wordAuction) this.showWorldOrders();
    if (tab === Tab.myAuction) this.updateMyAuctionWin();
    if (tab === Tab.myShelves) this.updateMyShelvesInfo();
  }

  /** Updates the list of orders on which the player has the highest bid. */
  private updateMyAuctionWin() {
    this.bidOrders = getFilterDataNew({ bidder: ownName() }, this.latestFirst);
    this.myAuctionList.numItems = this.bidOrders.length;
    if (this.shownTab === Tab.myAuction) this.noAuction.active = this.bidOrders.length === 0;
  }

  /** Draws a row in the list of the player's own bids, and requests its item: the list only has the name. */
  myAuctionUpdateItem(row: AuctionItem, index: number) {
    const order = this.bidOrders[index];
    if (!order) return;
    send(sendRequestDetailAuction(order.nRecog));
    row.updateShowUI(order, { isMyAuction: true });
  }

  private get isShelfFull() {
    return this.shelfOrders.length === Config.g_customItemAttr?.AuctionMaxItemsPersonalLimited;
  }

  /** Updates the player's own orders, and the items that he can sell. */
  private updateMyShelvesInfo() {
    const orders = getFilterDataNew({ owner: ownName() }, this.latestFirst);
    this.limitAuction_lab.text = `${orders.length}/${Config.g_customItemAttr?.AuctionMaxItemsPersonalLimited ?? 0}`;
    this.emptyShelf.node.active = orders.length === 0;
    if (!checkDataEqual(orders, this.shelfOrders)) {
      // Copies, because the orders themselves change, and the next comparison must notice that.
      this.shelfOrders = orders.map((order) => ({ ...order }));
      this.saleAuction_list.numItems = orders.length;
    }
    const items = this.getCanShelvesItemData();
    if (!checkDataEqual(items, this.bagItems)) this.showBagItems(items);
  }

  /** Draws a row in the list of the player's own orders, and requests its item: the list only has the name. */
  saleAuctionUpdateItem(row: ShelvesItem, index: number) {
    const order = this.shelfOrders[index];
    if (!order) return;
    send(sendRequestDetailAuction(order.nRecog));
    row.showUI(order);
  }

  /** The items of the bag that the player can sell. */
  private getCanShelvesItemData() {
    return Config.g_BagItemsList.filter((item): item is TClientItem => item !== null && !item.s.IsBind);
  }

  /** When the server sends the whole bag, every item raises a change. `scheduleOnce` runs this once for all. */
  private readonly onBagChange = () => {
    if (this.shownTab === Tab.myShelves) this.updateMyShelvesInfo();
  };

  /** Lists the items of the bag that the player can put up for sale. */
  private showBagItems(items: TClientItem[]) {
    this.bagItems = items;
    this.bag_list.numItems = items.length;
  }

  /** Draws a cell with an item that the player can sell. */
  bagListUpdateItem(cell: CommonClickItem, index: number) {
    cell.init(this.bagItems[index] ?? null, null, countText);
  }

  // ---- dialogs

  /** The form for selling an item or ending an order. It is only made when it is needed. */
  private openSaleTip() {
    const tip = this.node.child(saleAuctionTip.name) ?? this.node.addChild(saleAuctionTip.instantiate());
    return tip.ensureComponent(SaleAuctionTip);
  }

  /** Opens the form in which the player can end one of his own orders. */
  saleAuctionClickItem(_row: ShelvesItem, index: number) {
    const order = this.shelfOrders[index];
    if (order) this.openSaleTip().showOrder(order);
  }

  /** Opens the form in which the player puts an item up for sale. */
  bagListClickItem(_cell: CommonClickItem, index: number) {
    const item = this.bagItems[index];
    if (item) this.openSaleTip().showItem(item, this.isShelfFull);
  }

  /** Opens the form in which the player bids on an order, or buys its item. */
  private openBidOrBuyWin(record: BidRecord) {
    const tip = this.node.child(auctionBidTip.name) ?? this.node.addChild(auctionBidTip.instantiate());
    tip.ensureComponent(AuctionBidTip).showUI(record);
  }
}

const isAuctionEnabled = () => Boolean(Config.g_customItemAttr?.AuctionEnable);

export const auctionWin: WindowDefinition = {
  prefab: prefab('prefab/AuctionHouse/AuctionhouseWin', auctionLayout, AuctionhouseWin),
  buttons: ['pc_auction'],
  key: 'KeyA',
  canOpen: isAuctionEnabled,
  // The remaining time of an order is counted by the server's clock.
  ask: () => [sdCM_SERVERUNIXTIME(), sendRequestAuctionList()],
  handlers: auctionHandlers,
};

/** The server opens the auction house, or refreshes the open window. */
export function openAuctionHouseWin() {
  if (!isAuctionEnabled()) return;
  EventMgr.raiseEvent('AUCTION_CREATE_CURRENCY');
  EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
  Config.MainScene?.open('AuctionhouseWin');
}
