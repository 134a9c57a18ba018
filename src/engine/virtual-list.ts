import { Button } from './button';
import type { Node } from './node';
import type { TouchEvent } from './pointer-event';
import { type ScrollSpec, ScrollView } from './scroll-view';

/** What makes a row: a prefab, or a child of the list's own layout. */
export interface RowTemplate {
  make(): Node;
}

export interface ListSpec extends ScrollSpec {
  /** Makes the rows; without it the children of the list in the layout are its templates, the first one first. */
  readonly item?: RowTemplate;
  /** Space between rows. */
  readonly gap?: number;
  /** Rows side by side; in a horizontal list, one below the other. */
  readonly across?: number;
}

type RowHandler = (row: Node, index: number) => void;
const INDEX = 'index';
const REMOVAL_SECONDS = 0.2;

/** Any number of rows, or pages, of which only those in view have nodes. A node serves one row after another. */
export class VirtualList extends ScrollView {
  /** Fills a row's node with all that its index has to show. */
  render: RowHandler | null = null;
  selected: RowHandler | null = null;
  protected override spec: ListSpec = {};
  private readonly templates = new Map<string, RowTemplate>();
  private template: RowTemplate | null = null;
  private readonly rows = new Map<number, Node>();
  private spare: Node[] = [];
  private cell: { width: number; height: number } | null = null;
  private count = 0;
  /** A row on its way out, and how much of the way is done. */
  private removal: { index: number; done: number; end: () => void } | null = null;

  override setup(spec: ListSpec) {
    if (spec.item) this.template = spec.item;
    super.setup(spec);
  }

  addTemplate(name: string, template: RowTemplate) {
    this.templates.set(name, template);
    this.template ??= template;
  }

  /** Another kind of row: one of the layout by name, or a prefab. */
  setTemplateItem(item: string | RowTemplate) {
    const template = typeof item === 'string' ? this.templates.get(item) : item;
    if (!template) throw new Error(`${this.node.name} has no row ${item}`);
    if (template === this.template) return;
    this.template = template;
    this.cell = null;
    for (const row of [...this.rows.values(), ...this.spare.splice(0)]) row.destroy();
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
    return this.rows.get(index) ?? null;
  }

  /** The row that a node, or something in it, belongs to; -1 for none. */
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
      this.scrollToOffset(this.isFlat ? { x } : { y }, seconds);
    }
  }

  /** The row fades and those behind it close up; then the owner takes it out of its data and sets `numItems`. */
  aniDelItem(index: number, done?: () => void) {
    this.removal?.end();
    const gone = this.rows.get(index);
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
    const removal = { index, done: 0, end };
    this.removal = removal;
    this.tween(removal)
      .to(REMOVAL_SECONDS, { done: 1 }, { easing: 'quadOut', onProgress: () => this.putAll() })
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
    for (const row of this.spare) row.destroy();
  }

  /** Gives nodes to the rows that came into view, first those of rows that left it. */
  protected override moved() {
    const { node, offset, step, across } = this;
    const start = this.isFlat ? offset.x : offset.y;
    const length = this.isFlat ? node.width : node.height;
    const first = Math.floor(start / step + 1e-6) * across;
    const last = Math.min(this.count, Math.ceil((start + length) / step - 1e-6) * across) - 1;
    for (const index of [...this.rows.keys()]) if (index < first || index > last) this.drop(index);
    for (let index = first; index <= last; index++) {
      if (this.rows.has(index)) continue;
      const row = this.spare.pop() ?? this.makeRow();
      if (!row) return;
      this.rows.set(index, row);
      this.put(row, index);
      if (row.parent !== this.content) this.content.addChild(row);
      this.draw(row, index);
    }
    for (const row of this.spare) row.removeFromParent();
  }

  protected override tapped({ target, x, y, startX, startY }: TouchEvent<Node>) {
    if (this.removal) return;
    for (const [index, row] of this.rows) {
      if (!row.contains({ x, y }) || !row.contains({ x: startX, y: startY })) continue;
      // A button inside of a row has a purpose of its own.
      for (let at: Node | null = target; at && at !== row && at !== this.node; at = at.parent)
        if (at.get(Button)) return;
      this.selected?.(row, index);
      return;
    }
  }

  private get isFlat() {
    return (this.spec.direction ?? (this.spec.paged ? 'horizontal' : 'vertical')) === 'horizontal';
  }

  private get across() {
    return Math.max(1, this.spec.across ?? 1);
  }

  /** From one row to the next, along the way of scrolling. */
  private get step() {
    const { width = 0, height = 0 } = this.cell ?? {};
    return (this.isFlat ? width : height) + (this.spec.gap ?? 0) || 1;
  }

  /** Left and upper edge of a row in the content, y down. Across the way of scrolling the rows stand in the middle. */
  private placeOf(index: number) {
    const { node, step, across } = this;
    const { width = 0, height = 0 } = this.cell ?? {};
    const gap = this.spec.gap ?? 0;
    const breadth = (this.isFlat ? height : width) + gap;
    const room = (this.isFlat ? node.height : node.width) - (across * breadth - gap);
    const along = Math.floor(index / across) * step;
    const beside = Math.max(0, room / 2) + (index % across) * breadth;
    return this.isFlat ? { x: along, y: beside } : { x: beside, y: along };
  }

  private measure() {
    if (!this.cell && this.count) {
      const row = this.makeRow();
      if (row) this.spare.push(row);
    }
    const { node } = this;
    const length = Math.max(0, Math.ceil(this.count / this.across) * this.step - (this.spec.gap ?? 0));
    if (this.isFlat) this.content.setSize(length, node.height);
    else this.content.setSize(node.width, length);
  }

  private makeRow() {
    const row = this.template?.make() ?? null;
    if (row) this.cell ??= { width: row.width * row.scaleX, height: row.height * row.scaleY };
    return row;
  }

  private putAll() {
    for (const [index, row] of this.rows) this.put(row, index);
  }

  private put(row: Node, index: number) {
    const { x, y } = this.placeOf(index);
    row.setPosition(x - row.left * row.scaleX, -y - row.top * row.scaleY);
    const { removal } = this;
    if (removal?.index === index) row.opacity = 255 * (1 - removal.done);
    if (!removal || index <= removal.index) return;
    const next = this.placeOf(index - 1);
    row.x += (next.x - x) * removal.done;
    row.y -= (next.y - y) * removal.done;
  }

  private draw(row: Node, index: number) {
    row.marks.set(INDEX, index);
    try {
      this.render?.(row, index);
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
