import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { CommonClickItem, commonClickItem } from '../../items/cells/common-click-item';
import { itemCells } from '../../items/cells/item-cells';
import { fontSizes, list, text, textButton } from '../../ui/kit/index';

const CELL_SIZE = 44;
const CELL_GAP = 2;
const PAGE_TURN_SECONDS = 0.5;

/** One page of cells. */
class ItemPage extends Component {
  cells: CommonClickItem[] = [];
  /** Called when a cell is tapped. */
  onTapCell: (cellIndex: number) => void = () => {};

  protected override onLoad() {
    this.cells = this.node.findComponents(CommonClickItem);
    for (const [cellIndex, { node }] of this.cells.entries())
      this.onPointer(node, 'touch-end', () => this.onTapCell(cellIndex));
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
  fill(items: readonly ItemSlot[], pageCount: number) {
    this.items = [...items];
    this.pageList.numItems = pageCount;
    this.onPageChange();
  }

  /** Fills the cells of a page that comes into view. */
  draw(page: ItemPage, index: number) {
    this.pageSize = page.cells.length;
    const firstIndex = index * this.pageSize;
    for (const [cellIndex, cell] of page.cells.entries()) cell.init(this.items[firstIndex + cellIndex] ?? null, null);
    page.onTapCell = (cellIndex) => {
      const item = this.items[firstIndex + cellIndex];
      if (item) this.onTapItem(item);
    };
  }

  /** Redraws all visible pages. */
  redraw() {
    this.pageList.updateAll();
  }

  /** Puts an item into the first empty slot, or after all others, and returns the index of its page. */
  addItem(item: TClientItem) {
    const emptyIndex = this.items.indexOf(null);
    const itemIndex = emptyIndex < 0 ? this.items.length : emptyIndex;
    this.items[itemIndex] = item;
    this.redraw();
    return Math.floor(itemIndex / this.pageSize);
  }

  /** Removes an item. Its slot stays empty. */
  removeItem(item: TClientItem) {
    const itemIndex = this.items.indexOf(item);
    if (itemIndex >= 0) this.items[itemIndex] = null;
    this.redraw();
  }

  /** Shows the number of the page, and whether there is one before and after it. */
  onPageChange() {
    const { curPageNum: pageIndex, numItems: pageCount } = this.pageList;
    this.lastBtn.interactable = pageIndex > 0;
    this.nextBtn.interactable = pageIndex < pageCount - 1;
    this.pageNum.text = `${pageIndex + 1}/${pageCount}`;
  }
  /** Turns to the previous page. */
  onClickLastPage() {
    this.pageList.prePage(PAGE_TURN_SECONDS);
  }
  onClickNextPage() {
    this.pageList.nextPage(PAGE_TURN_SECONDS);
  }
}

/** Makes the prefab of `ItemPages`, with `columns` × `rows` cells on each page. */
export function itemPagesPrefab(columns: number, rows: number) {
  const width = columns * (CELL_SIZE + CELL_GAP);
  const height = rows * (CELL_SIZE + CELL_GAP);
  const cells = itemCells('cells', columns, rows, [0, 0], { size: CELL_SIZE, gap: CELL_GAP, prefab: commonClickItem });
  const pagePrefab = prefab(
    'prefab/GuildWin/page',
    layout({ name: 'page', size: [width, height], children: [{ ...cells, bind: undefined }] }),
    ItemPage,
  );
  const buttonsY = -height / 2 - 28;
  return prefab(
    'prefab/GuildWin/pages',
    layout({
      name: 'pages',
      size: [width, height],
      children: [
        list('pageList', [0, 0], [width, height], { name: 'page', prefab: pagePrefab }, 'draw', {
          list: { paged: true },
          onChange: 'onPageChange',
        }),
        textButton('lastBtn', '上一页', [-92, buttonsY], 'onClickLastPage', 84, { bind: 'lastBtn' }),
        text('pageNum', 0, buttonsY, { size: fontSizes.normal }, { bind: 'pageNum' }),
        textButton('nextBtn', '下一页', [92, buttonsY], 'onClickNextPage', 84, { bind: 'nextBtn' }),
      ],
    }),
    ItemPages,
  );
}
