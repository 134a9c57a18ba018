import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { send } from '../../net/send';
import { gridPositions, group, list, panel, textButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { recycleTreasures, sendHeroTreasureWarehouseGet } from './requests';

const COLUMNS = 13;
const ROWS = 5;
const ITEMS_PER_PAGE = COLUMNS * ROWS;
const CELL_DISTANCE = 62;
const MIN_PAGES = 3;
const PAGE_TURN_SECONDS = 0.5;
/** Below the pages stands a row of dots, one for each page. */
const DOT_SIZE = 30;
const MAX_VISIBLE_DOTS = 10;
const PAGE_SIZE = [COLUMNS * CELL_DISTANCE + 6, ROWS * CELL_DISTANCE + 6] as const;

/** One page of the warehouse. */
class WarehousePageView extends Component {
  initData(items: readonly TClientItem[]) {
    for (const [index, cell] of this.node.findComponents(CommonClickItem).entries()) cell.init(items[index] ?? null);
  }
}

/** One page of the treasure hunt's warehouse, with a cell for each prize. */
const warehousePage = prefab(
  'prefab/HeroTreasure/WarehousePage',
  {
    name: 'WarehousePage',
    size: PAGE_SIZE,
    children: gridPositions(COLUMNS, ROWS, CELL_DISTANCE).map((at, index) => ({
      name: `${index}`,
      prefab: commonClickItem,
      at,
    })),
  },
  WarehousePageView,
);

const pageDot = {
  name: 'PageNumItem',
  size: [DOT_SIZE, DOT_SIZE],
  children: [
    { name: 'dot', size: [16, 16], opacity: 130, image: pictures.sliderHandle },
    { name: 'selected', size: [26, 26], image: pictures.sliderHandle, bind: 'selected' },
  ],
} as const;

const warehouseLayout = group('warehouseView', [
  panel('ground', [0, 32], [PAGE_SIZE[0] + 12, PAGE_SIZE[1] + 12], []),
  list('pages', [0, 32], PAGE_SIZE, { name: 'page', prefab: warehousePage }, 'pageRenderItemHandler', {
    list: { paged: true },
    onChange: 'onPageChange',
  }),
  list('dots', [0, -152], [MIN_PAGES * DOT_SIZE, DOT_SIZE], pageDot, 'drawDot', {
    list: { direction: 'horizontal' },
    onSelect: 'onClickDot',
  }),
  textButton('last', '上一页', [-346, -180], 'onClickLastPage', 100, { bind: 'last' }),
  textButton('next', '下一页', [-238, -180], 'onClickNextPage', 100, { bind: 'next' }),
  textButton('receive', '一键回收', [222, -180], 'onClickOneKeyReceive', 116),
  textButton('get', '一键领取', [346, -180], 'onClickOneKeyGet', 116),
]);

/** Shows the prizes that the player hasn't taken yet. */
export class WarehouseView extends Component {
  declare readonly pages: VirtualList;
  declare readonly dots: VirtualList;
  declare readonly last: Button;
  declare readonly next: Button;
  /** The prizes. */
  private wardhouse_data: readonly TClientItem[] = [];

  /** Keeps the list up to date when prizes leave the treasure hunt's warehouse. */
  protected override onLoad() {
    // A prize has left the warehouse.
    this.listen('GET_HERO_TREASURE_WAREHOUSE_RECEIVE', ([{ s }]) =>
      this.initWarehouse(this.wardhouse_data.filter((item) => item.s.nIdx !== s.nIdx)),
    );
    // Only some pieces of a prize have left it. `Dura` is the number of pieces.
    this.listen('GET_HERO_TREASURE_WAREHOUSE_RECEIVE_UPDATE', ([{ s, Dura }]) =>
      this.initWarehouse(this.wardhouse_data.map((item) => (item.s.nIdx === s.nIdx ? { ...item, Dura } : item))),
    );
  }

  /** Shows the prizes of the treasure hunt that the player has yet to take into his bag. */
  initWarehouse(items: readonly TClientItem[]) {
    this.wardhouse_data = items;
    const pageCount = Math.max(MIN_PAGES, Math.ceil(items.length / ITEMS_PER_PAGE));
    this.pages.numItems = pageCount;
    this.dots.node.width = Math.min(pageCount, MAX_VISIBLE_DOTS) * DOT_SIZE;
    this.dots.numItems = pageCount;
    this.onPageChange();
  }

  /** Draws a page of prizes. */
  pageRenderItemHandler(page: WarehousePageView, pageIndex: number) {
    page.initData(this.wardhouse_data.slice(ITEMS_PER_PAGE * pageIndex, ITEMS_PER_PAGE * (pageIndex + 1)));
  }

  // ---- pages

  /** Called when the warehouse shows another page of prizes. */
  onPageChange() {
    const { curPageNum, numItems } = this.pages;
    this.last.interactable = curPageNum > 0;
    this.next.interactable = curPageNum < numItems - 1;
    this.dots.updateAll();
  }

  drawDot({ selected }: RowOf<typeof pageDot>, index: number) {
    selected.active = index === this.pages.curPageNum;
  }

  onClickDot(_dot: unknown, index: number) {
    this.pages.skipPage(index, PAGE_TURN_SECONDS);
  }
  onClickLastPage() {
    this.pages.prePage(PAGE_TURN_SECONDS);
  }
  onClickNextPage() {
    this.pages.nextPage(PAGE_TURN_SECONDS);
  }

  // ---- all at once

  /** Called by the button "一键领取". Takes all prizes into the bag. */
  onClickOneKeyGet() {
    send(sendHeroTreasureWarehouseGet());
  }
  /** Called by the button "一键回收". Recycles all prizes. */
  onClickOneKeyReceive() {
    send(recycleTreasures());
  }
}

export const warehouseView = prefab('prefab/HeroTreasure/WarehouseView', warehouseLayout, WarehouseView);
