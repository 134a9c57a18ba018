import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { itemCells } from '../../items/cells/item-cells';
import { fontSizes, list, text, wordButton } from '../../ui/kit/index';

const CELL = 44;
const GAP = 2;
const TURN_TIME = 0.5;

/** One page of cells. */
class ItemPage extends Component {
  cells: CommonClickItem[] = [];
  /** Called when a cell is tapped. */
  onTapCell: (place: number) => void = () => {};

  protected override onLoad() {
    this.cells = this.node.all(CommonClickItem);
    for (const [place, { node }] of this.cells.entries())
      this.onPointer(node, 'touch-end', () => this.onTapCell(place));
  }
}

/** Items on pages that are turned with two buttons or by dragging. */
export class ItemPages extends Component {
  declare readonly pageList: VirtualList;
  declare readonly lastBtn: Button;
  declare readonly nextBtn: Button;
  declare readonly pageNum: Label;
  items: ItemSlot[] = [];
  /** Called when an item is tapped. */
  onTapItem: (item: TClientItem) => void = () => {};
  private pageSize = 1;

  /** Fills the pages for the first time. */
  fill(items: readonly ItemSlot[], pages: number) {
    this.items = [...items];
    this.pageList.numItems = pages;
    this.onPageChange();
  }

  draw(page: ItemPage, index: number) {
    this.pageSize = page.cells.length;
    const first = index * this.pageSize;
    for (const [place, cell] of page.cells.entries()) cell.init(this.items[first + place] ?? null, null);
    page.onTapCell = (place) => {
      const item = this.items[first + place];
      if (item) this.onTapItem(item);
    };
  }

  show() {
    this.pageList.updateAll();
  }

  /** Puts an item into the first empty slot, or after all others, and returns the index of its page. */
  put(item: TClientItem) {
    const empty = this.items.indexOf(null);
    const place = empty < 0 ? this.items.length : empty;
    this.items[place] = item;
    this.show();
    return Math.floor(place / this.pageSize);
  }

  take(item: TClientItem) {
    const place = this.items.indexOf(item);
    if (place >= 0) this.items[place] = null;
    this.show();
  }

  onPageChange() {
    const { curPageNum: page, numItems: pages } = this.pageList;
    this.lastBtn.interactable = page > 0;
    this.nextBtn.interactable = page < pages - 1;
    this.pageNum.text = `${page + 1}/${pages}`;
  }
  onClickLastPage() {
    this.pageList.prePage(TURN_TIME);
  }
  onClickNextPage() {
    this.pageList.nextPage(TURN_TIME);
  }
}

export function itemPages(columns: number, rows: number) {
  const width = columns * (CELL + GAP);
  const height = rows * (CELL + GAP);
  const cells = itemCells('cells', columns, rows, [0, 0], { size: CELL, gap: GAP, prefab: commonClickItem });
  const page = prefab(
    'prefab/GuildWin/page',
    layout({ name: 'page', size: [width, height], children: [{ ...cells, bind: undefined }] }),
    ItemPage,
  );
  const below = -height / 2 - 28;
  return prefab(
    'prefab/GuildWin/pages',
    layout({
      name: 'pages',
      size: [width, height],
      children: [
        list('pageList', [0, 0], [width, height], { name: 'page', prefab: page }, 'draw', {
          list: { paged: true },
          onChange: 'onPageChange',
        }),
        wordButton('lastBtn', '上一页', [-92, below], 'onClickLastPage', 84, { bind: 'lastBtn' }),
        text('pageNum', 0, below, { size: fontSizes.text }, { bind: 'pageNum' }),
        wordButton('nextBtn', '下一页', [92, below], 'onClickNextPage', 84, { bind: 'nextBtn' }),
      ],
    }),
    ItemPages,
  );
}
