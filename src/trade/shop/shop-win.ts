import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { createThrottle } from '../../engine/time/throttle';
import { prefab } from '../../engine/tree/prefab';
import { SendGameMainBtnMsg } from '../../scene/net/script-command';
import { GameWindow } from '../../ui/kit/index';
import { MIN_PRESS_INTERVAL_MS } from '../../ui/kit/window';
import type { WindowDefinition } from '../../ui/windows';
import { type GoodsData, toGoodsData } from './goods';
import { shopHandlers } from './handlers';
import { newShopWin } from './new-shop-win';
import { CURIOUS_GOODS, GetShopItems, GetStrangeItems } from './requests';
import type { ShopPageItem } from './shop-page-item';
import { GOODS_PER_PAGE, type ShopPageView } from './shop-page-view';
import { shopLayout } from './shop-win.layout';

const FIRST_TAB = 0;
const NOT_CHOSEN = -1;

/** The shop: five tabs of goods, and a column of curious goods beside them. */
export class ShopWin extends GameWindow {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly list: VirtualList;
  declare readonly curiousGoodsContentNode: VirtualList;
  declare readonly pageNum: Label;
  declare readonly lastBtn: Button;
  declare readonly nextBtn: Button;
  private readonly canPressAgain = createThrottle(MIN_PRESS_INTERVAL_MS);
  /** Index of the chosen tab, which is also the kind of its goods. */
  private toggle_index = FIRST_TAB;
  private pageGoodsData: GoodsData[] = [];
  private curiousGoodsData: GoodsData[] = [];
  private select_goods_index = NOT_CHOSEN;
  private select_curious_index = NOT_CHOSEN;

  protected override onLoad() {
    this.listen('UPDATE_ITEMS', ({ kind }) => (kind === CURIOUS_GOODS ? this.initcuriousGoods() : this.initPage(kind)));
    // The old goods disappear until the server has sent the new ones.
    Config.ShopItemList = Config.ShopItemList.map(() => []);
    this.initPage(FIRST_TAB);
    this.initcuriousGoods();
  }

  /** Called when a tab is chosen. Each has one kind of goods. */
  onToggleHandler(_tab: Toggle, kind: number) {
    this.toggle_index = kind;
    this.initPage(kind);
  }

  /** Shows the first page of a kind of goods if its tab is open. */
  private initPage(kind: number) {
    if (kind !== this.toggle_index) return;
    this.select_goods_index = NOT_CHOSEN;
    this.pageGoodsData = toGoodsData(Config.ShopItemList[kind] ?? []);
    this.list.numItems = Math.ceil(this.pageGoodsData.length / GOODS_PER_PAGE);
    this.showPageNum();
  }

  /** Draws a page of goods. */
  RenderItemHandler(page: ShopPageView, pageIndex: number) {
    page.initData(this.pageGoodsData, pageIndex, this.select_goods_index, (goodsIndex) => {
      this.selectGoods({ goodsIndex });
    });
  }

  // ---- pages

  /** Turns to the previous page. */
  onClickLastPage() {
    this.list.prePage();
  }
  onClickNextPage() {
    this.list.nextPage();
  }

  /** Called when the player has turned the page. */
  pageCallback() {
    this.select_goods_index = NOT_CHOSEN;
    this.list.updateAll();
    this.showPageNum();
  }

  /** Shows which page of the shop is open, and whether there is one before and after it. */
  private showPageNum() {
    const maxPage = Math.max(1, this.list.numItems);
    const curPage = this.list.curPageNum + 1;
    this.pageNum.text = `${curPage}/${maxPage}`;
    this.lastBtn.interactable = curPage > 1;
    this.nextBtn.interactable = curPage < maxPage;
  }

  // ---- curious goods: rarities, in a column of their own

  private initcuriousGoods() {
    this.select_curious_index = NOT_CHOSEN;
    this.curiousGoodsData = toGoodsData(Config.StrageList);
    this.curiousGoodsContentNode.numItems = this.curiousGoodsData.length;
  }

  /** Draws a cell in the column of curious goods, which are the shop's rarities. */
  drawCurious(cell: ShopPageItem, index: number) {
    const goods = this.curiousGoodsData[index];
    if (!goods) return;
    cell.initData(goods, index === this.select_curious_index, () => {
      this.selectGoods({ curiousIndex: index });
    });
  }

  /** Highlights the chosen item. Only one is chosen at a time, among either the ordinary or the curious goods. */
  private selectGoods({ goodsIndex = NOT_CHOSEN, curiousIndex = NOT_CHOSEN }) {
    this.select_goods_index = goodsIndex;
    this.select_curious_index = curiousIndex;
    this.list.updateAll();
    this.curiousGoodsContentNode.updateAll();
  }

  // ---- buttons that the server's scripts answer

  /** Called by the button "赞助礼包". Asks the server for its page about events. */
  onSponsoredPackage() {
    if (this.canPressAgain()) SendGameMainBtnMsg('活动介绍');
  }

  /** Closes the recharge window if it is open. Otherwise asks the server for it. */
  onClickRecharge() {
    if (!this.canPressAgain()) return;
    if (Config.MainScene?.openRecharge) Config.MainScene.closeWindow('RechargeWin');
    else SendGameMainBtnMsg('充值');
  }
}

export const shopWin: WindowDefinition = {
  prefab: prefab('prefab/Shop/ShopWin', shopLayout, ShopWin),
  alternate: newShopWin,
  buttons: ['bnt_shop', 'pc_shop'],
  key: 'KeyP',
  ask: () => {
    // One request for each tab, by its index. The shop for older servers (`isAlt`) has only three tabs of goods.
    if (Config.isAlt) return [0, 1, 2].map(GetShopItems);
    return [...[0, 1, 2, 3, 4].map(GetShopItems), GetStrangeItems()];
  },
  handlers: shopHandlers,
};
