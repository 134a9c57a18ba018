import { Component } from '../../engine/tree/component';
import { repeat } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import type { GoodsData } from './goods';
import { ShopPageItem, shopPageItem } from './shop-page-item';

const COLUMNS = 2;
const ROWS = 5;
const WIDTH = 300;
const HEIGHT = 66;
const GAP = 6;
/** Goods on one page. */
export const PAGE_SIZE = COLUMNS * ROWS;

/** One page of a tab. */
export class ShopPageView extends Component {
  initData(goods: readonly GoodsData[], page: number, chosen: number, choose: (index: number) => void) {
    for (const [place, cell] of this.node.all(ShopPageItem).entries()) {
      const index = page * PAGE_SIZE + place;
      const one = goods[index];
      cell.node.active = one !== undefined;
      if (one) cell.initData(one, index === chosen, () => choose(index));
    }
  }
}

export const shopPageView = prefab(
  'prefab/Shop/ShopPageView',
  {
    name: 'ShopPageView',
    size: [COLUMNS * (WIDTH + GAP), ROWS * (HEIGHT + GAP)],
    children: repeat(PAGE_SIZE, (place) => ({
      name: 'ShopPageItem',
      prefab: shopPageItem,
      at: [
        ((place % COLUMNS) - (COLUMNS - 1) / 2) * (WIDTH + GAP),
        ((ROWS - 1) / 2 - Math.floor(place / COLUMNS)) * (HEIGHT + GAP),
      ],
    })),
  },
  ShopPageView,
);
