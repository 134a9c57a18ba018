import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { atMostEvery } from '../../engine/time/at-most-every';
import { prefab } from '../../engine/tree/prefab';
import { SendGameMainBtnMsg } from '../../scene/net/script-command';
import { GameWindow } from '../../ui/kit/index';
import { PRESS_PAUSE } from '../../ui/kit/window';
import type { WindowRow } from '../../ui/windows';
import { type GoodsData, goodsOf } from './goods';
import { shopHandlers } from './handlers';
import { newShopWin } from './new-shop-win';
import { CURIOUS, GetShopItems, GetStrangeItems } from './requests';
import type { ShopPageItem } from './shop-page-item';
import { PAGE_SIZE, type ShopPageView } from './shop-page-view';
import { shopLayout } from './shop-win.layout';

const NONE = -1;

/** The shop: five tabs of goods, and a column of curious goods beside them. */
export class ShopWin extends GameWindow {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly list: VirtualList;
  declare readonly curiousGoodsContentNode: VirtualList;
  declare readonly pageNum: Label;
  declare readonly lastBtn: Button;
  declare readonly nextBtn: Button;
  private readonly isPauseOver = atMostEvery(PRESS_PAUSE);
  private toggle_index = 0;
  private pageGoodsData: GoodsData[] = [];
  private curiousGoodsData: GoodsData[] = [];
  private select_goods_index = NONE;
  private select_curious_index = NONE;

  protected override onLoad() {
    this.listen('UPDATE_ITEMS', ({ kind }) => (kind === CURIOUS ? this.initcuriousGoods() : this.initPage(kind)));
    Config.ShopItemList = Config.ShopItemList.map(() => []);
    this.initPage(0);
    this.initcuriousGoods();
  }

  onToggleHandler(_tab: Toggle, kind: number) {
    this.toggle_index = kind;
    this.initPage(kind);
  }

  private initPage(kind: number) {
    if (kind !== this.toggle_index) return;
    this.select_goods_index = NONE;
    this.pageGoodsData = goodsOf(Config.ShopItemList[kind] ?? []);
    this.list.numItems = Math.ceil(this.pageGoodsData.length / PAGE_SIZE);
    this.showPageNum();
  }

  RenderItemHandler(page: ShopPageView, index: number) {
    page.initData(this.pageGoodsData, index, this.select_goods_index, (chosen) => {
      this.choose({ goods: chosen });
    });
  }

  // ---- pages

  onClickLastPage() {
    this.list.prePage();
  }
  onClickNextPage() {
    this.list.nextPage();
  }

  pageCallback() {
    this.select_goods_index = NONE;
    this.list.updateAll();
    this.showPageNum();
  }

  private showPageNum() {
    const maxPage = Math.max(1, this.list.numItems);
    const curPage = this.list.curPageNum + 1;
    this.pageNum.text = `${curPage}/${maxPage}`;
    this.lastBtn.interactable = curPage > 1;
    this.nextBtn.interactable = curPage < maxPage;
  }

  // ---- curious goods

  private initcuriousGoods() {
    this.select_curious_index = NONE;
    this.curiousGoodsData = goodsOf(Config.StrageList);
    this.curiousGoodsContentNode.numItems = this.curiousGoodsData.length;
  }

  drawCurious(cell: ShopPageItem, index: number) {
    const goods = this.curiousGoodsData[index];
    if (!goods) return;
    cell.initData(goods, index === this.select_curious_index, () => {
      this.choose({ curious: index });
    });
  }

  /** Only one item is chosen at a time, in either list. */
  private choose({ goods = NONE, curious = NONE }) {
    this.select_goods_index = goods;
    this.select_curious_index = curious;
    this.list.updateAll();
    this.curiousGoodsContentNode.updateAll();
  }

  // ---- what the server's scripts answer

  onSponsoredPackage() {
    if (this.isPauseOver()) SendGameMainBtnMsg('活动介绍');
  }

  onClickRecharge() {
    if (!this.isPauseOver()) return;
    if (Config.MainScene?.openRecharge) Config.MainScene.closeWindow('RechargeWin');
    else SendGameMainBtnMsg('充值');
  }
}

export const shopWin: WindowRow = {
  prefab: prefab('prefab/Shop/ShopWin', shopLayout, ShopWin),
  alternate: newShopWin,
  buttons: ['bnt_shop', 'pc_shop'],
  key: 'KeyP',
  ask: () => {
    if (Config.isAlt) return [0, 1, 2].map(GetShopItems);
    return [...[0, 1, 2, 3, 4].map(GetShopItems), GetStrangeItems()];
  },
  handlers: shopHandlers,
};
