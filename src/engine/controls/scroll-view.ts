import { Mask } from '../pictures/mask';
import { clock } from '../time/clock';
import type { Tween } from '../time/tween';
import { Arrange } from '../tree/arrange';
import { Component } from '../tree/component';
import { Node, type Point } from '../tree/node';
import { dragThreshold } from './drag-threshold';
import type { TouchEvent } from './pointer-event';

export interface ScrollSpec {
  readonly direction?: 'vertical' | 'horizontal' | 'both';
  /** After a drag, the view comes to rest on a whole page. A page is as large as the view. */
  readonly paged?: boolean;
}

/** A finger that moved this far wants to scroll, not to press what lies under it. */
const THRESHOLD = 8;
/** Each second, the speed of a fling shrinks by the factor exp(-FRICTION). */
const FRICTION = 3.2;
const SLOWEST = 8;
/** Milliseconds. If the finger has rested for longer before it is lifted, the content isn't flung. */
const RECENT = 100;

/** Shows a part of its first child, the content, which can be larger. Offsets count from the upper left corner. */
export class ScrollView extends Component {
  /** Called when another page is shown. */
  changed: ((page: number) => void) | null = null;
  /** Called after a touch that didn't scroll. */
  clicked: ((event: TouchEvent<Node>) => void) | null = null;
  protected spec: ScrollSpec = {};
  /** Where the finger was put down, in the view's own coordinates: the view may move with its window. */
  protected pressed: Point = { x: 0, y: 0 };
  private holder: Node | null = null;
  private readonly at = { x: 0, y: 0 };
  private readonly speed = { x: 0, y: 0 };
  /** The latest movements of the finger, for its speed: a single frame may be too long to tell it. */
  private movements: { time: number; x: number; y: number }[] = [];
  private finger: number | null = null;
  private dragging = false;
  private glide: Tween<Point> | null = null;
  private glideEnd: Point | null = null;
  private page = 0;
  /** What `signature` gave when the content was last placed. */
  private lastSignature = '';

  override attach(node: Node) {
    super.attach(node);
    node.need(Mask);
    this.onPointer(node, 'touch-start', (event) => {
      if (this.dragging && event.touches.some((touch) => touch.id === this.finger)) return;
      this.stopMoving();
      this.finger = event.id;
      this.pressed = node.toLocal(event);
      this.dragging = false;
    });
    this.onPointer(node, 'touch-move', (event) => event.id === this.finger && this.drag(event));
    this.onPointer(node, 'touch-end', (event) => {
      if (event.id !== this.finger) return;
      if (!this.dragging) this.tapped(event);
      this.letGo();
    });
    this.onPointer(node, 'touch-cancel', (event) => event.id === this.finger && this.letGo());
    this.onPointer(node, 'wheel', (event) => {
      const { x, y } = this.furthest;
      if (!x && !y) return;
      event.stop();
      if (this.spec.paged) {
        if (!this.glide) this.skipPage(this.page + Math.sign(event.deltaY || event.deltaX), 0.3);
        return;
      }
      const from = this.glideEnd ?? this.at;
      // Where nothing can be scrolled up or down, the ordinary wheel scrolls sideways.
      const deltaX = y ? event.deltaX : event.deltaY;
      this.scrollToOffset({ x: from.x + deltaX, y: from.y + event.deltaY }, 0.15);
    });
  }

  setup(spec: ScrollSpec) {
    this.spec = spec;
    this.place();
  }

  get content(): Node {
    if (!this.holder?.isValid) this.holder = this.node.children[0] ?? this.addContent();
    return this.holder;
  }

  private addContent() {
    const content = this.node.addChild(new Node('content'));
    content.setAnchor(0, 1);
    content.setSize(this.node.width, this.node.height);
    return content;
  }

  get offset(): Point {
    return { ...this.at };
  }

  /** The largest possible offset. */
  get furthest(): Point {
    const { node, content, spec } = this;
    const direction = spec.direction ?? (spec.paged ? 'horizontal' : 'vertical');
    return {
      x: direction === 'vertical' ? 0 : Math.max(0, content.width * content.scaleX - node.width),
      y: direction === 'horizontal' ? 0 : Math.max(0, content.height * content.scaleY - node.height),
    };
  }

  scrollToOffset(offset: Partial<Point>, seconds = 0) {
    this.stopMoving();
    const end = this.clamp({ ...this.at, ...offset });
    if (seconds <= 0) {
      Object.assign(this.at, end);
      this.place();
      return;
    }
    this.glideEnd = end;
    this.glide = this.tween<Point>(this.at)
      .to(seconds, end, { easing: 'quadOut', onProgress: () => this.place() })
      .call(() => this.stopMoving())
      .start();
  }

  scrollToTop(seconds = 0) {
    this.scrollToOffset({ x: 0, y: 0 }, seconds);
  }

  scrollToBottom(seconds = 0) {
    // So that content which was just added counts too.
    this.content.get(Arrange)?.updateLayout();
    this.scrollToOffset(this.furthest, seconds);
  }

  // ---- pages

  get curPageNum() {
    return this.page;
  }

  get pageCount() {
    const { x, y } = this.furthest;
    return Math.round(Math.max(x, y) / this.pageLength) + 1;
  }

  skipPage(page: number, seconds = 0) {
    const next = Math.max(0, Math.min(this.pageCount - 1, page));
    const offset = next * this.pageLength;
    this.scrollToOffset(this.furthest.x ? { x: offset } : { y: offset }, seconds);
    if (next === this.page) return;
    this.page = next;
    this.changed?.(next);
  }

  prePage(seconds = 0) {
    this.skipPage(this.page - 1, seconds);
  }

  nextPage(seconds = 0) {
    this.skipPage(this.page + 1, seconds);
  }

  protected get pageLength() {
    return (this.spec.direction === 'vertical' ? this.node.height : this.node.width) || 1;
  }

  // ---- for subclasses

  /** Called when the content has moved or the view has changed its size. */
  protected moved() {}
  /** Called after a touch that didn't scroll. */
  protected tapped(event: TouchEvent<Node>) {
    this.clicked?.(event);
  }

  protected place() {
    const { node, content, at } = this;
    Object.assign(at, this.clamp(at));
    content.setPosition(
      node.left - content.left * content.scaleX - at.x,
      node.top - content.top * content.scaleY + at.y,
    );
    this.lastSignature = this.signature();
    this.moved();
  }

  protected override onResized() {
    this.place();
  }

  protected override onDisable() {
    this.finger = null;
    this.dragging = false;
    this.stopMoving();
  }

  protected override update(dt: number) {
    if (this.signature() !== this.lastSignature) this.place();
    const { speed, at } = this;
    if (!speed.x && !speed.y) return;
    const before = { ...at };
    at.x += speed.x * dt;
    at.y += speed.y * dt;
    this.place();
    for (const axis of ['x', 'y'] as const) {
      const isOver = at[axis] === before[axis] || Math.abs(speed[axis]) < SLOWEST;
      speed[axis] = isOver ? 0 : speed[axis] * Math.exp(-FRICTION * dt);
    }
  }

  private drag(event: TouchEvent<Node>) {
    const canScrollX = this.furthest.x > 0;
    const canScrollY = this.furthest.y > 0;
    if (!this.dragging) {
      const least = dragThreshold(event, THRESHOLD);
      const isDragX = canScrollX && Math.abs(event.x - event.startX) > least;
      const isDragY = canScrollY && Math.abs(event.y - event.startY) > least;
      if (!isDragX && !isDragY) return;
      this.dragging = true;
      event.capture(this.node);
    }
    const from = this.node.toLocal({ x: event.prevX, y: event.prevY });
    const to = this.node.toLocal(event);
    const dx = canScrollX ? from.x - to.x : 0;
    const dy = canScrollY ? to.y - from.y : 0;
    this.movements.push({ time: clock.monotonic(), x: dx, y: dy });
    this.at.x += dx;
    this.at.y += dy;
    this.place();
  }

  private letGo() {
    const dragged = this.dragging;
    this.finger = null;
    this.dragging = false;
    const { speed, at, page, pageLength } = this;
    // Pages lie side by side or one below the other, so one of the two is 0.
    const offset = at.x + at.y;
    if (!dragged) {
      // The touch may have stopped the view between two pages.
      if (this.spec.paged && offset !== page * pageLength) this.skipPage(page, 0.25);
      return;
    }
    const now = clock.monotonic();
    const recent = this.movements.filter(({ time }) => now - time < RECENT);
    const seconds = Math.max(now - (recent[0]?.time ?? now), RECENT / 4) / 1000;
    for (const axis of ['x', 'y'] as const)
      speed[axis] = recent.reduce((sum, movement) => sum + movement[axis], 0) / seconds;
    if (!this.spec.paged) return;
    const goal = Math.round((offset + (speed.x + speed.y) * 0.2) / pageLength);
    // A fling turns one page, however fast it is.
    this.skipPage(Math.max(page - 1, Math.min(page + 1, goal)), 0.25);
  }

  private stopMoving() {
    this.glide?.stop();
    this.glide = null;
    this.glideEnd = null;
    this.speed.x = 0;
    this.speed.y = 0;
    this.movements = [];
  }

  private clamp({ x, y }: Point): Point {
    const end = this.furthest;
    return { x: Math.max(0, Math.min(end.x, x)), y: Math.max(0, Math.min(end.y, y)) };
  }

  private signature() {
    const { node, content } = this;
    return `${node.width}/${node.height}/${content.width}/${content.height}/${content.scaleX}/${content.scaleY}`;
  }
}
