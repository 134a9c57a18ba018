import { Component } from '../../engine/tree/component';
import { repeat } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import type { GoodsData } from './goods';
import { ShopPageItem, shopPageItem } from './shop-page-item';

const COLUMNS = 2;
const ROWS = 5;
const CELL_WIDTH = 300;
const CELL_HEIGHT = 66;
const CELL_GAP = 6;
/** Goods on one page. */
export const GOODS_PER_PAGE = COLUMNS * ROWS;

/** One page of a tab. */
export class ShopPageView extends Component {
  /** Shows the part of `goods` that belongs on this page. */
  initData(goods: readonly GoodsData[], pageIndex: number, chosenIndex: number, onChoose: (index: number) => void) {
    for (const [cellIndex, cell] of this.node.findComponents(ShopPageItem).entries()) {
      const index = pageIndex * GOODS_PER_PAGE + cellIndex;
      const cellGoods = goods[index];
      cell.node.active = cellGoods !== undefined;
      if (cellGoods) cell.initData(cellGoods, index === chosenIndex, () => onChoose(index));
    }
  }
}

/** A page of the shop, with cells for goods in rows and columns. */
export const shopPageView = prefab(
  'prefab/Shop/ShopPageView',
  {
    name: 'ShopPageView',
    size: [COLUMNS * (CELL_WIDTH + CELL_GAP), ROWS * (CELL_HEIGHT + CELL_GAP)],
    children: repeat(GOODS_PER_PAGE, (index) => ({
      name: 'ShopPageItem',
      prefab: shopPageItem,
      at: [
        ((index % COLUMNS) - (COLUMNS - 1) / 2) * (CELL_WIDTH + CELL_GAP),
        ((ROWS - 1) / 2 - Math.floor(index / COLUMNS)) * (CELL_HEIGHT + CELL_GAP),
      ],
    })),
  },
  ShopPageView,
);
