import type { Node } from '../tree/node';
import { Button } from './button';
import { distanceMoved, dragThreshold } from './drag-threshold';
import type { TouchEvent } from './pointer-event';
import { type ScrollSpec, ScrollView } from './scroll-view';

/** A row as `onRender` receives it: the component of its prefab, or its node together with what its layout binds. */
export interface Row {
  readonly node: Node;
}

export interface ListSpec extends ScrollSpec {
  /** Space between rows. */
  readonly gap?: number;
  /** How many rows stand side by side; in a horizontal list, one below the other. */
  readonly across?: number;
}

type RowHandler = (row: Row, index: number) => void;
const INDEX_KEY = 'index';
const REMOVAL_SECONDS = 0.2;
/** A row of which less than this fraction is in view counts as hidden, because offsets are never exact. */
const MIN_VISIBLE_FRACTION = 1e-6;

/** A list of any number of rows or pages. Only those in view have nodes, which are reused for other rows. */
export class VirtualList extends ScrollView {
  /** Called when a row is tapped. */
  onSelect: RowHandler | null = null;
  protected override spec: ListSpec = {};
  /** Fills a row with everything that its index shows. The row may have shown another index before. */
  private renderRow: RowHandler = () => {};
  private rowFactory: (() => Row) | null = null;
  private readonly visibleRows = new Map<number, Row>();
  /** Rows that are out of view, for reuse. */
  private rowPool: Row[] = [];
  private rowSize: { width: number; height: number } | null = null;
  private _numItems = 0;
  /** The row that is being removed, and how far its animation is, from 0 to 1. */
  private removal: { index: number; progress: number; end: () => void } | null = null;

  /** Does the same as in a `ScrollView`, but also accepts the settings of a list. */
  override setup(spec: ListSpec) {
    super.setup(spec);
  }

  /** Sets the functions that build and fill rows. Existing rows are built anew. */
  setTemplateItem<R extends Row>(createRow: () => R, renderRow: (row: R, index: number) => void) {
    this.rowFactory = createRow;
    this.renderRow = renderRow as RowHandler;
    this.rowSize = null;
    for (const { node } of [...this.visibleRows.values(), ...this.rowPool.splice(0)]) node.destroy();
    this.visibleRows.clear();
    this.updateAll();
  }

  get numItems() {
    return this._numItems;
  }
  /** Rows in view are drawn at once, also when their number is the same as before. */
  set numItems(count: number) {
    this._numItems = Math.max(0, Math.floor(count) || 0);
    const previousRows = [...this.visibleRows];
    for (const [index] of previousRows) if (index >= this._numItems) this.recycleRow(index);
    this.updateContentSize();
    this.updateContentPosition();
    for (const [index, row] of previousRows) if (this.visibleRows.get(index) === row) this.drawRow(row, index);
    if (this.spec.paged && this.curPageNum >= this.pageCount) this.skipPage(this.pageCount - 1);
  }

  /** Draws all rows in view again. */
  updateAll() {
    this.numItems = this._numItems;
  }

  /** Draws one row again when it is in view. */
  updateItem(index: number) {
    const row = this.visibleRows.get(index);
    if (row) this.drawRow(row, index);
  }

  /** The node that shows a row; `null` out of view. */
  rowNode(index: number) {
    return this.visibleRows.get(index)?.node ?? null;
  }

  /** Index of the row that contains a node; -1 if none does. */
  rowIndexOf(node: Node) {
    for (let ancestor: Node | null = node; ancestor; ancestor = ancestor.parent)
      if (ancestor.parent === this.content) return Number(ancestor.userData.get(INDEX_KEY) ?? -1);
    return -1;
  }

  /** Brings a row to the start of the view; -1 goes back to the first. */
  scrollTo(index: number, seconds = 0) {
    if (this.spec.paged) this.skipPage(index, seconds);
    else {
      const { x, y } = this.rowOffset(Math.max(0, index));
      this.scrollToOffset(this.isHorizontal ? { x } : { y }, seconds);
    }
  }

  /** Fades a row out while the next ones move up. `done` then removes it from the data and sets `numItems`. */
  aniDelItem(index: number, done?: () => void) {
    this.removal?.end();
    const removedRow = this.rowNode(index);
    if (!removedRow) {
      done?.();
      return;
    }
    const finishRemoval = () => {
      if (this.removal !== removal) return;
      this.removal = null;
      removedRow.opacity = 255;
      this.positionRows();
      done?.();
    };
    const removal = { index, progress: 0, end: finishRemoval };
    this.removal = removal;
    this.tween(removal)
      .to(REMOVAL_SECONDS, { progress: 1 }, { easing: 'quadOut', onProgress: () => this.positionRows() })
      .call(finishRemoval)
      .start();
  }

  // ---- private methods

  protected override get pageLength() {
    return this.rowSpacing;
  }

  protected override onResized() {
    this.updateContentSize();
    this.positionRows();
    super.onResized();
  }

  protected override onDestroy() {
    for (const { node } of this.rowPool) node.destroy();
  }

  /** Gives nodes to the rows that came into view. Those of rows that left it are used first. */
  protected override onScrolled() {
    const { node, offset, rowSpacing, columnCount } = this;
    const viewStart = this.isHorizontal ? offset.x : offset.y;
    const viewLength = this.isHorizontal ? node.width : node.height;
    const firstIndex = Math.floor(viewStart / rowSpacing + MIN_VISIBLE_FRACTION) * columnCount;
    const endIndex = Math.ceil((viewStart + viewLength) / rowSpacing - MIN_VISIBLE_FRACTION) * columnCount;
    const lastIndex = Math.min(this._numItems, endIndex) - 1;
    for (const index of [...this.visibleRows.keys()])
      if (index < firstIndex || index > lastIndex) this.recycleRow(index);
    for (let index = firstIndex; index <= lastIndex; index++) {
      if (this.visibleRows.has(index)) continue;
      const row = this.rowPool.pop() ?? this.createRow();
      if (!row) return;
      this.visibleRows.set(index, row);
      this.positionRow(row, index);
      if (row.node.parent !== this.content) this.content.addChild(row.node);
      this.drawRow(row, index);
    }
    for (const { node } of this.rowPool) node.removeFromParent();
  }

  /** Selects the row that was tapped. */
  protected override onTapped(event: TouchEvent<Node>) {
    // While a row is being removed, the others move under the finger.
    if (this.removal) return;
    const { target } = event;
    const pressedPoint = this.node.toWorld(this.pressPoint);
    const isTap = distanceMoved(event) <= dragThreshold(event);
    // A finger often comes down between two rows. Half of the gap belongs to each.
    const margin = (this.spec.gap ?? 0) / 2;
    for (const [index, row] of this.visibleRows) {
      if (!row.node.contains(pressedPoint, margin)) continue;
      // A tap that slips off the row counts too.
      if (!isTap && !row.node.contains(event, margin)) continue;
      // A tap on a button inside the row doesn't select the row.
      for (
        let ancestor: Node | null = target;
        ancestor && ancestor !== row.node && ancestor !== this.node;
        ancestor = ancestor.parent
      )
        if (ancestor.getComponent(Button)) return;
      this.onSelect?.(row, index);
      return;
    }
  }

  private get isHorizontal() {
    return (this.spec.direction ?? (this.spec.paged ? 'horizontal' : 'vertical')) === 'horizontal';
  }

  /** How many rows stand side by side. */
  private get columnCount() {
    return Math.max(1, this.spec.across ?? 1);
  }

  /** Distance from one row to the next, in the direction of scrolling. */
  private get rowSpacing() {
    const { width = 0, height = 0 } = this.rowSize ?? {};
    return (this.isHorizontal ? width : height) + (this.spec.gap ?? 0) || 1;
  }

  /** Left and upper edge of a row in the content, y down. Rows are centred across the direction of scrolling. */
  private rowOffset(index: number) {
    const { node, rowSpacing, columnCount } = this;
    const { width = 0, height = 0 } = this.rowSize ?? {};
    const gap = this.spec.gap ?? 0;
    const columnSpacing = (this.isHorizontal ? height : width) + gap;
    const freeSpace = (this.isHorizontal ? node.height : node.width) - (columnCount * columnSpacing - gap);
    const mainOffset = Math.floor(index / columnCount) * rowSpacing;
    const crossOffset = Math.max(0, freeSpace / 2) + (index % columnCount) * columnSpacing;
    return this.isHorizontal ? { x: mainOffset, y: crossOffset } : { x: crossOffset, y: mainOffset };
  }

  /** Makes the content as large as all rows together. The first row that is built tells their size. */
  private updateContentSize() {
    if (!this.rowSize && this._numItems) {
      const row = this.createRow();
      if (row) this.rowPool.push(row);
    }
    const { node } = this;
    const length = Math.max(0, Math.ceil(this._numItems / this.columnCount) * this.rowSpacing - (this.spec.gap ?? 0));
    if (this.isHorizontal) this.content.setSize(length, node.height);
    else this.content.setSize(node.width, length);
  }

  private createRow() {
    const row = this.rowFactory?.() ?? null;
    if (row) this.rowSize ??= { width: row.node.width * row.node.scaleX, height: row.node.height * row.node.scaleY };
    return row;
  }

  private positionRows() {
    for (const [index, row] of this.visibleRows) this.positionRow(row, index);
  }

  /** Puts a row in its place, or on its way there while a row above it is being removed. */
  private positionRow({ node: row }: Row, index: number) {
    const { x, y } = this.rowOffset(index);
    row.setPosition(x - row.left * row.scaleX, -y - row.top * row.scaleY);
    const { removal } = this;
    if (removal?.index === index) row.opacity = 255 * (1 - removal.progress);
    if (!removal || index <= removal.index) return;
    const previousRowOffset = this.rowOffset(index - 1);
    row.x += (previousRowOffset.x - x) * removal.progress;
    row.y -= (previousRowOffset.y - y) * removal.progress;
  }

  /** Fills a row with the data of its index. */
  private drawRow(row: Row, index: number) {
    row.node.userData.set(INDEX_KEY, index);
    try {
      this.renderRow(row, index);
    } catch (error) {
      console.error(`row ${index} of ${this.node.name}`, error);
    }
  }

  /** Keeps the node of a row that left the view, for other rows. */
  private recycleRow(index: number) {
    const row = this.visibleRows.get(index);
    if (!row) return;
    this.visibleRows.delete(index);
    this.rowPool.push(row);
  }
}
