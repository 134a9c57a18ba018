import { Config } from '../../defs/config';
import { prefab } from '../../engine/prefab';
import type { Toggle, ToggleGroup } from '../../engine/toggle';
import type { VirtualList } from '../../engine/virtual-list';
import { GameWindow, list, panel, tabs, window } from '../../ui/kit/index';
import { type GoodsData, goodsOf } from './goods';
import { type ShopPageItem, shopPageItem } from './shop-page-item';

/** The shop of the alternate set: three tabs of goods, each of which scrolls. */
export class NewShopWin extends GameWindow {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly shopList: VirtualList;
  private toggle_index = 0;
  private pageGoodsData: GoodsData[] = [];
  private select_goods_index = -1;

  protected override onLoad() {
    this.listen('UPDATE_ITEMS', ([isPage, kind]) => isPage && this.initPage(kind));
    this.initPage(0);
  }

  onToggleHandler(_tab: Toggle, kind: number) {
    this.toggle_index = kind;
    this.initPage(kind);
  }

  private initPage(kind: number) {
    if (kind !== this.toggle_index) return;
    this.select_goods_index = -1;
    this.pageGoodsData = goodsOf(Config.ShopItemList[kind] ?? []);
    this.shopList.numItems = this.pageGoodsData.length;
  }

  RenderItemHandler(cell: ShopPageItem, index: number) {
    const goods = this.pageGoodsData[index];
    if (!goods) return;
    cell.initData(goods, index === this.select_goods_index, () => {
      this.select_goods_index = index;
      this.shopList.updateAll();
    });
  }
}

export const newShopWin = prefab(
  'prefab/Shop/NewShopWin',
  window('NewShopWin', { title: '商城', size: [680, 520] }, [
    tabs('tabBarButton', ['热销', '补给', '强化'], [-264, 186], 'onToggleHandler'),
    panel(
      'goodsBg',
      [0, -30],
      [640, 380],
      [
        list('shopList', [0, 0], [612, 364], { name: 'ShopPageItem', prefab: shopPageItem }, 'RenderItemHandler', {
          list: { gap: 6, across: 2 },
        }),
      ],
    ),
  ]),
  NewShopWin,
);
