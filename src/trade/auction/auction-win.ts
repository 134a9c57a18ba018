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
import type { Arrange } from '../../engine/tree/arrange';
import { build } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { BAG_CHANGES } from '../../items/lists/bag';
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
import type { WindowRow } from '../../ui/windows';
import { ownName } from '../../world/registry/targets';
import { AuctionBidTip, auctionBidTip } from './auction-bid-tip';
import type { AuctionItem } from './auction-item';
import { ALL, auctionLayout, currencyLayout, TIMES } from './auction-win.layout';
import { auctionHandlers } from './handlers';
import { type Category, getFilterDataNew, sortAuctionByTimeUpOrDown } from './orders';
import { sendRequestAuctionList, sendRequestDetailAuction } from './requests';
import { SaleAuctionTip, saleAuctionTip } from './sale-auction-tip';
import type { ShelvesItem } from './shelves-item';

enum Tab {
  wordAuction,
  myAuction,
  myShelves,
}

const EQUIPMENT = 1;
const BOOKS = 2;
/** The `StdMode` numbers for each category button, in their order. The first button shows everything. */
const CATEGORIES: readonly (Category | undefined)[] = [
  undefined,
  [5, 6, 10, 11, 15, 16, 19, 20, 21, 22, 23, 24, 26, 30, 78, 48, 49, 53, 63, 62, 64, 65],
  [4],
  [17, 18, 40, 41, 42],
  [0, 1, 2, 3, 31],
];

const checkDataEqual = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);
const balance = (money: GOLD_TYPE) => aucitonMoneyParse(getCurrencyNumByGoldType(money) ?? 0);

/** The auction house, where players sell items to each other. The server decides, the window only shows the orders. */
export class AuctionhouseWin extends GameWindow {
  declare readonly currencyNode: Arrange;
  declare readonly tabBarBtns: ToggleGroup;
  declare readonly categoryBarBtns: ToggleGroup;
  declare readonly toggleGroups: ScrollView;
  declare readonly limitBox_equip: Arrange;
  declare readonly limitBox_skill: Arrange;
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
  private tab = Tab.wordAuction;
  private category: Category | undefined;
  private money: GOLD_TYPE | undefined;
  private latestFirst = false;
  private worldRows: Order[] = [];
  private myRows: Order[] = [];
  private shelfRows: Order[] = [];
  private bagItems: TClientItem[] = [];

  protected override onLoad() {
    this.listen('AUCTION_CREATE_CURRENCY', () => this.createCurrency());
    this.listen('UPDATE_ALL_AUCTIONDATA', () => {
      this.filterWorld();
      if (this.tab === Tab.myAuction) this.updateMyAuctionWin();
      if (this.tab === Tab.myShelves) this.updateMyShelvesInfo();
    });
    this.listen('UPDATEWORDAUCITON', () => {
      this.categoryBarBtns.selectedIndex = 0;
      this.filterWorld();
    });
    this.listen('UPDATEMYAUCTIONWIN', () => this.updateMyAuctionWin());
    this.listen('UPDATEMYSHELVESINFO', () => this.updateMyShelvesInfo());
    this.listen('UPDATEBAGLISTONMYSHELVES', () => this.showBag(this.getCanShelvesItemData()));
    for (const change of BAG_CHANGES) this.listen(change, () => this.scheduleOnce(this.followBag));
    this.listen('UPDATEAUCTIONHOUSEMONEY', (money) => this.updateMoney(money));
    this.listen('OPEN_BIDORBUY_WIN', (record) => this.openBidOrBuyWin(record));
    this.listen('CLOSEAUCTIONHOUSEWIN', () => this.close());
    this.createCurrency();
    this.filterWorld();
    // The server's list is still on its way.
    this.noAuction.active = false;
    this.schedule(() => {
      EventMgr.raiseEvent('AUCTIONITEM_COUNTDOWN');
      EventMgr.raiseEvent('SHELVESITEM_COUNTDOWN');
    }, 1);
  }

  // ---- currencies

  private createCurrency() {
    const enabled = Config.g_customItemAttr?.AuctionEnabledMoneyType ?? [];
    const currencyList: GOLD_TYPE[] = [...enabled.keys()].filter((money) => money > 0 && enabled[money]);
    const labels = currencyList.map((money) => getCurrencyByGoldType(money) ?? '');
    Config.g_auctionCurrency = { labels, currencyList };
    this.currencyNode.node.removeAllChildren();
    for (const money of currencyList)
      this.currencyNode.node.addChild(
        build(currencyLayout(getCurrencyIconSkinByGoldType(money), balance(money)), this),
      );
  }

  private updateMoney(money: GOLD_TYPE) {
    const entry = this.currencyNode.node.children[Config.g_auctionCurrency.currencyList.indexOf(money)];
    const label = entry?.child('money')?.get(Label);
    if (!label) return;
    label.text = balance(money);
    EventMgr.raiseEvent('AUCTIONITEM_UPDATEBUYCOLOR');
  }

  // ---- all orders

  private filterWorld() {
    const { category, money, latestFirst } = this;
    this.updateAuctionHouseData(getFilterDataNew({ category, money }, latestFirst));
  }

  private updateAuctionHouseData(rows: Order[]) {
    this.worldRows = rows;
    this.worldAuctionList.numItems = rows.length;
    if (this.tab === Tab.wordAuction) this.noAuction.active = rows.length === 0;
  }

  auctionHouseUpdateItem(row: AuctionItem, index: number) {
    const order = this.worldRows[index];
    if (!order) return;
    send(sendRequestDetailAuction(order.nRecog));
    row.updateShowUI(order, { isMyAuction: false });
  }

  filerAuctionByCategory(_toggle: Toggle, index: number) {
    const equipment = this.limitBox_equip.node;
    const books = this.limitBox_skill.node;
    if (index === EQUIPMENT) this.toggleBox(equipment, books);
    if (index === BOOKS) this.toggleBox(books, equipment);
    this.category = CATEGORIES[index];
    this.filterWorld();
  }

  /** Unfolds or folds the subcategories of one category. Those of the other one are folded. */
  private toggleBox(box: Node, other: Node) {
    box.active = !box.active;
    this.highlight(other, null);
    other.active = false;
  }

  smallCategoryClick(button: Node) {
    if (button.parent) this.highlight(button.parent, button);
    this.category = getStdModeByName(button.child('word')?.get(Label)?.text ?? '');
    this.filterWorld();
  }

  /** Highlights one button of a box, or none. */
  private highlight(box: Node, chosen: Node | null) {
    for (const button of box.children) {
      const light = button.child('categorySelect');
      if (light) light.active = button === chosen;
    }
  }

  onClickComboHandler(button: Node) {
    if (button.name === 'moneyFilter') {
      const { labels, currencyList } = Config.g_auctionCurrency;
      openDropDown(button, [ALL, ...labels], (_text, index) => {
        this.money = currencyList[index - 1];
        this.filterWorld();
      });
    } else
      openDropDown(button, TIMES, (_text, index) => {
        this.latestFirst = index === 1;
        this.updateAuctionHouseData(sortAuctionByTimeUpOrDown(this.worldRows, this.latestFirst));
      });
  }

  // ---- the player's own bids and orders

  onClickTabBtns(_toggle: Toggle, tab: Tab) {
    this.tab = tab;
    this.wordAuctionNode.active = tab === Tab.wordAuction;
    this.myAuctionNode.active = tab === Tab.myAuction;
    this.myShelvesNode.active = tab === Tab.myShelves;
    this.noAuction.active = false;
    // Keeps the picture in the middle of the visible list.
    this.noAuction.x = tab === Tab.wordAuction ? 100 : 0;
    if (tab === Tab.wordAuction) this.filterWorld();
    if (tab === Tab.myAuction) this.updateMyAuctionWin();
    if (tab === Tab.myShelves) this.updateMyShelvesInfo();
  }

  private updateMyAuctionWin() {
    this.myRows = getFilterDataNew({ bidder: ownName() }, this.latestFirst);
    this.myAuctionList.numItems = this.myRows.length;
    if (this.tab === Tab.myAuction) this.noAuction.active = this.myRows.length === 0;
  }

  myAuctionUpdateItem(row: AuctionItem, index: number) {
    const order = this.myRows[index];
    if (!order) return;
    send(sendRequestDetailAuction(order.nRecog));
    row.updateShowUI(order, { isMyAuction: true });
  }

  private get isShelfFull() {
    return this.shelfRows.length === Config.g_customItemAttr?.AuctionMaxItemsPersonalLimited;
  }

  private updateMyShelvesInfo() {
    const rows = getFilterDataNew({ owner: ownName() }, this.latestFirst);
    this.limitAuction_lab.text = `${rows.length}/${Config.g_customItemAttr?.AuctionMaxItemsPersonalLimited ?? 0}`;
    this.emptyShelf.node.active = rows.length === 0;
    if (!checkDataEqual(rows, this.shelfRows)) {
      // Copies, because the orders themselves change, and the next comparison must notice that.
      this.shelfRows = rows.map((row) => ({ ...row }));
      this.saleAuction_list.numItems = rows.length;
    }
    const items = this.getCanShelvesItemData();
    if (!checkDataEqual(items, this.bagItems)) this.showBag(items);
  }

  saleAuctionUpdateItem(row: ShelvesItem, index: number) {
    const order = this.shelfRows[index];
    if (!order) return;
    send(sendRequestDetailAuction(order.nRecog));
    row.showUI(order);
  }

  private getCanShelvesItemData() {
    return Config.g_BagItemsList.filter((item): item is TClientItem => item !== null && !item.s.IsBind);
  }

  /** When the server sends the whole bag, every item raises a change. `scheduleOnce` runs this once for all. */
  private readonly followBag = () => {
    if (this.tab === Tab.myShelves) this.updateMyShelvesInfo();
  };

  private showBag(items: TClientItem[]) {
    this.bagItems = items;
    this.bag_list.numItems = items.length;
  }

  bagListUpdateItem(cell: CommonClickItem, index: number) {
    cell.init(this.bagItems[index] ?? null, null);
  }

  // ---- dialogs

  private openSaleTip() {
    const tip = this.node.child(saleAuctionTip.name) ?? this.node.addChild(saleAuctionTip.make());
    return tip.need(SaleAuctionTip);
  }

  saleAuctionClickItem(_row: ShelvesItem, index: number) {
    const order = this.shelfRows[index];
    if (order) this.openSaleTip().showOrder(order);
  }

  bagListClickItem(_cell: CommonClickItem, index: number) {
    const item = this.bagItems[index];
    if (item) this.openSaleTip().showItem(item, this.isShelfFull);
  }

  private openBidOrBuyWin(record: BidRecord) {
    const tip = this.node.child(auctionBidTip.name) ?? this.node.addChild(auctionBidTip.make());
    tip.need(AuctionBidTip).showUI(record);
  }
}

const isOpenForTrade = () => Boolean(Config.g_customItemAttr?.AuctionEnable);

export const auctionWin: WindowRow = {
  prefab: prefab('prefab/AuctionHouse/AuctionhouseWin', auctionLayout, AuctionhouseWin),
  buttons: ['pc_auction'],
  key: 'KeyA',
  mayOpen: isOpenForTrade,
  ask: () => [sdCM_SERVERUNIXTIME(), sendRequestAuctionList()],
  handlers: auctionHandlers,
};

/** The server opens the auction house, or refreshes the open window. */
export function openAuctionHouseWin() {
  if (!isOpenForTrade()) return;
  EventMgr.raiseEvent('AUCTION_CREATE_CURRENCY');
  EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
  Config.MainScene?.open('AuctionhouseWin');
}
