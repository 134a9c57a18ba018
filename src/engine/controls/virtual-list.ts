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
const INDEX = 'index';
const REMOVAL_SECONDS = 0.2;
/** A row of which less than this share is in view counts as hidden, because offsets are never exact. */
const TOLERANCE = 1e-6;

/** A list of any number of rows or pages. Only those in view have nodes, which are reused for other rows. */
export class VirtualList extends ScrollView {
  selected: RowHandler | null = null;
  protected override spec: ListSpec = {};
  /** Fills a row with everything that its index shows. The row may have shown another index before. */
  private render: RowHandler = () => {};
  private make: (() => Row) | null = null;
  private readonly rows = new Map<number, Row>();
  private spare: Row[] = [];
  private cell: { width: number; height: number } | null = null;
  private count = 0;
  /** The row that is being removed, and how far its animation is, from 0 to 1. */
  private removal: { index: number; progress: number; end: () => void } | null = null;

  override setup(spec: ListSpec) {
    super.setup(spec);
  }

  /** Sets the functions that build and fill rows. Existing rows are built anew. */
  setTemplateItem<R extends Row>(make: () => R, render: (row: R, index: number) => void) {
    this.make = make;
    this.render = render as RowHandler;
    this.cell = null;
    for (const { node } of [...this.rows.values(), ...this.spare.splice(0)]) node.destroy();
    this.rows.clear();
    this.numItems = this.count;
  }

  get numItems() {
    return this.count;
  }
  /** Rows in view are drawn at once, also when their number is the same as before. */
  set numItems(count: number) {
    this.count = Math.max(0, Math.floor(count) || 0);
    const before = [...this.rows];
    for (const [index] of before) if (index >= this.count) this.drop(index);
    this.measure();
    this.place();
    for (const [index, row] of before) if (this.rows.get(index) === row) this.draw(row, index);
    if (this.spec.paged && this.curPageNum >= this.pageCount) this.skipPage(this.pageCount - 1);
  }

  updateAll() {
    this.numItems = this.count;
  }

  /** Draws one row again when it is in view. */
  updateItem(index: number) {
    const row = this.rows.get(index);
    if (row) this.draw(row, index);
  }

  /** The node that shows a row; `null` out of view. */
  rowOf(index: number) {
    return this.rows.get(index)?.node ?? null;
  }

  /** Index of the row that contains a node; -1 if none does. */
  indexOf(node: Node) {
    for (let at: Node | null = node; at; at = at.parent)
      if (at.parent === this.content) return Number(at.marks.get(INDEX) ?? -1);
    return -1;
  }

  /** Brings a row to the start of the view; -1 goes back to the first. */
  scrollTo(index: number, seconds = 0) {
    if (this.spec.paged) this.skipPage(index, seconds);
    else {
      const { x, y } = this.placeOf(Math.max(0, index));
      this.scrollToOffset(this.isHorizontal ? { x } : { y }, seconds);
    }
  }

  /** Fades a row out while the next ones move up. `done` then removes it from the data and sets `numItems`. */
  aniDelItem(index: number, done?: () => void) {
    this.removal?.end();
    const gone = this.rowOf(index);
    if (!gone) {
      done?.();
      return;
    }
    const end = () => {
      if (this.removal !== removal) return;
      this.removal = null;
      gone.opacity = 255;
      this.putAll();
      done?.();
    };
    const removal = { index, progress: 0, end };
    this.removal = removal;
    this.tween(removal)
      .to(REMOVAL_SECONDS, { progress: 1 }, { easing: 'quadOut', onProgress: () => this.putAll() })
      .call(end)
      .start();
  }

  // ---- inner workings

  protected override get pageLength() {
    return this.step;
  }

  protected override onResized() {
    this.measure();
    this.putAll();
    super.onResized();
  }

  protected override onDestroy() {
    for (const { node } of this.spare) node.destroy();
  }

  /** Gives nodes to the rows that came into view. Those of rows that left it are used first. */
  protected override moved() {
    const { node, offset, step, across } = this;
    const start = this.isHorizontal ? offset.x : offset.y;
    const length = this.isHorizontal ? node.width : node.height;
    const first = Math.floor(start / step + TOLERANCE) * across;
    const last = Math.min(this.count, Math.ceil((start + length) / step - TOLERANCE) * across) - 1;
    for (const index of [...this.rows.keys()]) if (index < first || index > last) this.drop(index);
    for (let index = first; index <= last; index++) {
      if (this.rows.has(index)) continue;
      const row = this.spare.pop() ?? this.makeRow();
      if (!row) return;
      this.rows.set(index, row);
      this.put(row, index);
      if (row.node.parent !== this.content) this.content.addChild(row.node);
      this.draw(row, index);
    }
    for (const { node } of this.spare) node.removeFromParent();
  }

  protected override tapped(event: TouchEvent<Node>) {
    if (this.removal) return;
    const { target } = event;
    const start = this.node.toWorld(this.pressed);
    const isTap = distanceMoved(event) <= dragThreshold(event);
    for (const [index, row] of this.rows) {
      if (!row.node.contains(start)) continue;
      // A tap that slips off the row counts too.
      if (!isTap && !row.node.contains(event)) continue;
      // A tap on a button inside the row doesn't select the row.
      for (let at: Node | null = target; at && at !== row.node && at !== this.node; at = at.parent)
        if (at.get(Button)) return;
      this.selected?.(row, index);
      return;
    }
  }

  private get isHorizontal() {
    return (this.spec.direction ?? (this.spec.paged ? 'horizontal' : 'vertical')) === 'horizontal';
  }

  private get across() {
    return Math.max(1, this.spec.across ?? 1);
  }

  /** Distance from one row to the next, in the direction of scrolling. */
  private get step() {
    const { width = 0, height = 0 } = this.cell ?? {};
    return (this.isHorizontal ? width : height) + (this.spec.gap ?? 0) || 1;
  }

  /** Left and upper edge of a row in the content, y down. Rows are centred across the direction of scrolling. */
  private placeOf(index: number) {
    const { node, step, across } = this;
    const { width = 0, height = 0 } = this.cell ?? {};
    const gap = this.spec.gap ?? 0;
    const breadth = (this.isHorizontal ? height : width) + gap;
    const room = (this.isHorizontal ? node.height : node.width) - (across * breadth - gap);
    const along = Math.floor(index / across) * step;
    const beside = Math.max(0, room / 2) + (index % across) * breadth;
    return this.isHorizontal ? { x: along, y: beside } : { x: beside, y: along };
  }

  private measure() {
    if (!this.cell && this.count) {
      const row = this.makeRow();
      if (row) this.spare.push(row);
    }
    const { node } = this;
    const length = Math.max(0, Math.ceil(this.count / this.across) * this.step - (this.spec.gap ?? 0));
    if (this.isHorizontal) this.content.setSize(length, node.height);
    else this.content.setSize(node.width, length);
  }

  private makeRow() {
    const row = this.make?.() ?? null;
    if (row) this.cell ??= { width: row.node.width * row.node.scaleX, height: row.node.height * row.node.scaleY };
    return row;
  }

  private putAll() {
    for (const [index, row] of this.rows) this.put(row, index);
  }

  private put({ node: row }: Row, index: number) {
    const { x, y } = this.placeOf(index);
    row.setPosition(x - row.left * row.scaleX, -y - row.top * row.scaleY);
    const { removal } = this;
    if (removal?.index === index) row.opacity = 255 * (1 - removal.progress);
    if (!removal || index <= removal.index) return;
    const goal = this.placeOf(index - 1);
    row.x += (goal.x - x) * removal.progress;
    row.y -= (goal.y - y) * removal.progress;
  }

  private draw(row: Row, index: number) {
    row.node.marks.set(INDEX, index);
    try {
      this.render(row, index);
    } catch (error) {
      console.error(`row ${index} of ${this.node.name}`, error);
    }
  }

  private drop(index: number) {
    const row = this.rows.get(index);
    if (!row) return;
    this.rows.delete(index);
    this.spare.push(row);
  }
}
