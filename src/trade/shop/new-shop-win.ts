import { Config } from '../../defs/config';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { SendGameMainBtnMsg } from '../../scene/net/script-command';
import { group, list, panel, tabs, windowFrame } from '../../ui/kit/index';
import { RechargeWin } from '../recharge/recharge-win';
import { packages, payDialogs } from '../recharge/recharge-win.layout';
import { type GoodsData, toGoodsData } from './goods';
import { CURIOUS_GOODS } from './requests';
import { newShopPageItem, type ShopPageItem } from './shop-page-item';

const FIRST_TAB = 0;
const RECHARGE_TAB = 3;
const NOT_CHOSEN = -1;

/** The shop of the alternate set: three tabs of goods that scroll, and the recharge window as the fourth tab. */
export class NewShopWin extends RechargeWin {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly shopList: VirtualList;
  declare readonly rechargeNode: Node;
  protected override readonly keepsPackages = false;
  /** Index of the chosen tab, which is also the kind of its goods. */
  private toggle_index = FIRST_TAB;
  private pageGoodsData: GoodsData[] = [];
  private select_goods_index = NOT_CHOSEN;

  protected override onLoad() {
    // Unlike the usual shop, this one has no column for curious goods.
    this.listen('UPDATE_ITEMS', ({ kind }) => kind !== CURIOUS_GOODS && this.initPage(kind));
    this.initPage(FIRST_TAB);
  }

  /** Called when a tab is chosen. */
  onToggleHandler(_tab: Toggle, kind: number) {
    this.toggle_index = kind;
    this.rechargeNode.active = kind === RECHARGE_TAB;
    this.shopList.node.active = kind !== RECHARGE_TAB;
    this.initPage(kind);
    // As long as there are no packages, they are requested.
    if (kind === RECHARGE_TAB && this.empty.node.active) SendGameMainBtnMsg('充值');
  }

  /** The server sends the packages when the player wants to pay, so their tab opens. */
  override update2Money(text: string) {
    super.update2Money(text);
    this.tabBarButton.selectedIndex = RECHARGE_TAB;
  }

  /** Shows the goods of a kind if its tab is open. */
  private initPage(kind: number) {
    if (kind !== this.toggle_index) return;
    this.select_goods_index = NOT_CHOSEN;
    this.pageGoodsData = toGoodsData(Config.ShopItemList[kind] ?? []);
    this.shopList.numItems = this.pageGoodsData.length;
  }

  /** Draws a cell in the list of goods. */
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
  windowFrame('NewShopWin', { title: '商城', size: [680, 520] }, [
    tabs('tabBarButton', ['热销', '补给', '强化', '充值'], [-264, 186], 'onToggleHandler'),
    panel(
      'goodsBg',
      [0, -30],
      [640, 380],
      [
        list(
          'shopList',
          [0, 0],
          [612, 364],
          { name: 'NewShopPageItem', prefab: newShopPageItem },
          'RenderItemHandler',
          {
            list: { gap: 6, across: 2 },
          },
        ),
      ],
    ),
    group('rechargeNode', packages, { at: [0, -12], hidden: true, bind: 'rechargeNode' }),
    ...payDialogs,
  ]),
  NewShopWin,
);
