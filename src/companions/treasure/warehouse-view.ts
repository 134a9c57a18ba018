import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { send } from '../../net/send';
import { grid, group, list, panel, wordButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { recycleTreasures, sendHeroTreasureWarehouseGet } from './requests';

const COLUMNS = 13;
const ROWS = 5;
const PLACES = COLUMNS * ROWS;
const STEP = 62;
const FEWEST_PAGES = 3;
const TURN_SECONDS = 0.5;
const DOT = 30;
const SIZE = [COLUMNS * STEP + 6, ROWS * STEP + 6] as const;

/** One page of places. */
class WarehousePageView extends Component {
  initData(items: readonly TClientItem[]) {
    for (const [place, cell] of this.node.all(CommonClickItem).entries()) cell.init(items[place] ?? null);
  }
}

const page = prefab(
  'prefab/HeroTreasure/WarehousePage',
  {
    name: 'WarehousePage',
    size: SIZE,
    children: grid(COLUMNS, ROWS, STEP).map((at, place) => ({ name: `${place}`, prefab: commonClickItem, at })),
  },
  WarehousePageView,
);

const dot = {
  name: 'PageNumItem',
  size: [DOT, DOT],
  children: [
    { name: 'dot', size: [16, 16], opacity: 130, image: pictures.knob },
    { name: 'selected', size: [26, 26], image: pictures.knob, bind: 'selected' },
  ],
} as const;

const warehouseLayout = group('warehouseView', [
  panel('ground', [0, 32], [SIZE[0] + 12, SIZE[1] + 12], []),
  list('pages', [0, 32], SIZE, { name: 'page', prefab: page }, 'pageRenderItemHandler', {
    list: { paged: true },
    onChange: 'onPageChange',
  }),
  list('dots', [0, -152], [FEWEST_PAGES * DOT, DOT], dot, 'drawDot', {
    list: { direction: 'horizontal' },
    onSelect: 'onClickDot',
  }),
  wordButton('last', '上一页', [-346, -180], 'onClickLastPage', 100, { bind: 'last' }),
  wordButton('next', '下一页', [-238, -180], 'onClickNextPage', 100, { bind: 'next' }),
  wordButton('receive', '一键回收', [222, -180], 'onClickOneKeyReceive', 116),
  wordButton('get', '一键领取', [346, -180], 'onClickOneKeyGet', 116),
]);

/** Shows the prizes that the player hasn't taken yet. */
export class WarehouseView extends Component {
  declare readonly pages: VirtualList;
  declare readonly dots: VirtualList;
  declare readonly last: Button;
  declare readonly next: Button;
  private wardhouse_data: readonly TClientItem[] = [];

  protected override onLoad() {
    this.listen('GET_HERO_TREASURE_WAREHOUSE_RECEIVE', ([{ s }]) =>
      this.initWarehouse(this.wardhouse_data.filter((item) => item.s.nIdx !== s.nIdx)),
    );
    this.listen('GET_HERO_TREASURE_WAREHOUSE_RECEIVE_UPDATE', ([{ s, Dura }]) =>
      this.initWarehouse(this.wardhouse_data.map((item) => (item.s.nIdx === s.nIdx ? { ...item, Dura } : item))),
    );
  }

  initWarehouse(items: readonly TClientItem[]) {
    this.wardhouse_data = items;
    const count = Math.max(FEWEST_PAGES, Math.ceil(items.length / PLACES));
    this.pages.numItems = count;
    this.dots.node.width = Math.min(count, 10) * DOT;
    this.dots.numItems = count;
    this.onPageChange();
  }

  pageRenderItemHandler(page: WarehousePageView, index: number) {
    page.initData(this.wardhouse_data.slice(PLACES * index, PLACES * (index + 1)));
  }

  // ---- pages

  onPageChange() {
    const { curPageNum, numItems } = this.pages;
    this.last.interactable = curPageNum > 0;
    this.next.interactable = curPageNum < numItems - 1;
    this.dots.updateAll();
  }

  drawDot({ selected }: RowOf<typeof dot>, index: number) {
    selected.active = index === this.pages.curPageNum;
  }

  onClickDot(_dot: unknown, index: number) {
    this.pages.skipPage(index, TURN_SECONDS);
  }
  onClickLastPage() {
    this.pages.prePage(TURN_SECONDS);
  }
  onClickNextPage() {
    this.pages.nextPage(TURN_SECONDS);
  }

  // ---- all at once

  onClickOneKeyGet() {
    send(sendHeroTreasureWarehouseGet());
  }
  onClickOneKeyReceive() {
    send(recycleTreasures());
  }
}

export const warehouseView = prefab('prefab/HeroTreasure/WarehouseView', warehouseLayout, WarehouseView);
