import { Mask } from '../pictures/mask';
import { clock } from '../time/clock';
import type { Tween } from '../time/tween';
import { Component } from '../tree/component';
import { LayoutGroup } from '../tree/layout-group';
import { Node, type Point } from '../tree/node';
import { dragThreshold } from './drag-threshold';
import type { TouchEvent } from './pointer-event';

export interface ScrollSpec {
  readonly direction?: 'vertical' | 'horizontal' | 'both';
  /** After a drag, the view comes to rest on a whole page. A page is as large as the view. */
  readonly paged?: boolean;
}

/** A finger that moved this far wants to scroll, not to press what lies under it. */
const MIN_DRAG_DISTANCE = 8;
/** After a fling, the content slows down by the factor exp(-FLING_FRICTION) each second. */
const FLING_FRICTION = 3.2;
/** Units a second. Slower content stops. */
const MIN_FLING_SPEED = 8;
/** The speed of a fling is that of the finger during this time before it is lifted. */
const FLING_SAMPLE_MS = 100;
/** A fling goes to the page that its speed would reach in this time. */
const FLING_PAGE_SECONDS = 0.2;
const PAGE_SNAP_SECONDS = 0.25;
const WHEEL_PAGE_SECONDS = 0.3;
const WHEEL_SCROLL_SECONDS = 0.15;

/** Shows a part of its first child, the content, which can be larger. Offsets count from the upper left corner. */
export class ScrollView extends Component {
  /** Called when another page is shown. */
  onChange: ((page: number) => void) | null = null;
  /** Called after a touch that didn't scroll. */
  onClick: ((event: TouchEvent<Node>) => void) | null = null;
  protected spec: ScrollSpec = {};
  /** Where the finger was put down, in the view's own coordinates: the view may move with its window. */
  protected pressPoint: Point = { x: 0, y: 0 };
  private contentNode: Node | null = null;
  private readonly _offset = { x: 0, y: 0 };
  private readonly velocity = { x: 0, y: 0 };
  /** The latest movements of the finger, for its speed: a single frame may be too long to tell it. */
  private movements: { startTime: number; time: number; x: number; y: number }[] = [];
  private lastFrameAt = 0;
  /** The touch that scrolls. */
  private touchId: number | null = null;
  private isDragging = false;
  private scrollTween: Tween<Point> | null = null;
  private scrollTarget: Point | null = null;
  private currentPage = 0;
  /** What `layoutKey` returned when the content was last positioned. */
  private lastLayoutKey = '';

  override attach(node: Node) {
    super.attach(node);
    node.ensureComponent(Mask);
    this.onPointer(node, 'touch-start', (event) => {
      // A second finger doesn't interrupt the one that scrolls.
      if (this.isDragging && event.touches.some((touch) => touch.id === this.touchId)) return;
      this.stopScrolling();
      this.touchId = event.id;
      this.pressPoint = node.toLocal(event);
      this.isDragging = false;
    });
    this.onPointer(node, 'touch-move', (event) => event.id === this.touchId && this.drag(event));
    this.onPointer(node, 'touch-end', (event) => {
      if (event.id !== this.touchId) return;
      if (!this.isDragging) this.onTapped(event);
      this.endDrag();
    });
    this.onPointer(node, 'touch-cancel', (event) => event.id === this.touchId && this.endDrag());
    this.onPointer(node, 'wheel', (event) => {
      const { x, y } = this.maxOffset;
      if (!x && !y) return;
      event.stopPropagation();
      if (this.spec.paged) {
        if (!this.scrollTween)
          this.skipPage(this.currentPage + Math.sign(event.deltaY || event.deltaX), WHEEL_PAGE_SECONDS);
        return;
      }
      const from = this.scrollTarget ?? this._offset;
      // Where nothing can be scrolled up or down, the ordinary wheel scrolls sideways.
      const deltaX = y ? event.deltaX : event.deltaY;
      this.scrollToOffset({ x: from.x + deltaX, y: from.y + event.deltaY }, WHEEL_SCROLL_SECONDS);
    });
  }

  setup(spec: ScrollSpec) {
    this.spec = spec;
    this.updateContentPosition();
  }

  get content(): Node {
    if (!this.contentNode?.isValid) this.contentNode = this.node.children[0] ?? this.addContent();
    return this.contentNode;
  }

  /** The node that holds everything that can be scrolled. */
  private addContent() {
    const content = this.node.addChild(new Node('content'));
    content.setAnchor(0, 1);
    content.setSize(this.node.width, this.node.height);
    return content;
  }

  get offset(): Point {
    return { ...this._offset };
  }

  /** The largest possible offset. */
  get maxOffset(): Point {
    const { node, content, spec } = this;
    const direction = spec.direction ?? (spec.paged ? 'horizontal' : 'vertical');
    return {
      x: direction === 'vertical' ? 0 : Math.max(0, content.width * content.scaleX - node.width),
      y: direction === 'horizontal' ? 0 : Math.max(0, content.height * content.scaleY - node.height),
    };
  }

  scrollToOffset(offset: Partial<Point>, seconds = 0) {
    this.stopScrolling();
    const target = this.clampOffset({ ...this._offset, ...offset });
    if (seconds <= 0) {
      Object.assign(this._offset, target);
      this.updateContentPosition();
      return;
    }
    this.scrollTarget = target;
    this.scrollTween = this.tween<Point>(this._offset)
      .to(seconds, target, { easing: 'quadOut', onProgress: () => this.updateContentPosition() })
      .call(() => this.stopScrolling())
      .start();
  }

  scrollToTop(seconds = 0) {
    this.scrollToOffset({ x: 0, y: 0 }, seconds);
  }

  scrollToBottom(seconds = 0) {
    // So that content which was just added counts too.
    this.content.getComponent(LayoutGroup)?.updateLayout();
    this.scrollToOffset(this.maxOffset, seconds);
  }

  // ---- pages

  get curPageNum() {
    return this.currentPage;
  }

  get pageCount() {
    const { x, y } = this.maxOffset;
    return Math.round(Math.max(x, y) / this.pageLength) + 1;
  }

  /** Shows a page, or the nearest one that exists. */
  skipPage(page: number, seconds = 0) {
    const nextPage = Math.max(0, Math.min(this.pageCount - 1, page));
    const offset = nextPage * this.pageLength;
    this.scrollToOffset(this.maxOffset.x ? { x: offset } : { y: offset }, seconds);
    if (nextPage === this.currentPage) return;
    this.currentPage = nextPage;
    this.onChange?.(nextPage);
  }

  prePage(seconds = 0) {
    this.skipPage(this.currentPage - 1, seconds);
  }

  nextPage(seconds = 0) {
    this.skipPage(this.currentPage + 1, seconds);
  }

  protected get pageLength() {
    return (this.spec.direction === 'vertical' ? this.node.height : this.node.width) || 1;
  }

  // ---- for subclasses

  /** Called when the content has moved or the view has changed its size. */
  protected onScrolled() {}
  /** Called after a touch that didn't scroll. */
  protected onTapped(event: TouchEvent<Node>) {
    this.onClick?.(event);
  }

  /** Moves the content to the offset, but never beyond its ends. */
  protected updateContentPosition() {
    const { node, content, _offset: offset } = this;
    Object.assign(offset, this.clampOffset(offset));
    content.setPosition(
      node.left - content.left * content.scaleX - offset.x,
      node.top - content.top * content.scaleY + offset.y,
    );
    this.lastLayoutKey = this.layoutKey();
    this.onScrolled();
  }

  protected override onResized() {
    this.updateContentPosition();
  }

  protected override onDisable() {
    this.touchId = null;
    this.isDragging = false;
    this.stopScrolling();
  }

  /** Lets the content glide on after a swipe, ever slower. */
  protected override update(dt: number) {
    this.lastFrameAt = clock.monotonic();
    if (this.layoutKey() !== this.lastLayoutKey) this.updateContentPosition();
    const { velocity, _offset: offset } = this;
    if (!velocity.x && !velocity.y) return;
    const previousOffset = { ...offset };
    offset.x += velocity.x * dt;
    offset.y += velocity.y * dt;
    this.updateContentPosition();
    for (const axis of ['x', 'y'] as const) {
      const isAtEnd = offset[axis] === previousOffset[axis];
      const isTooSlow = Math.abs(velocity[axis]) < MIN_FLING_SPEED;
      velocity[axis] = isAtEnd || isTooSlow ? 0 : velocity[axis] * Math.exp(-FLING_FRICTION * dt);
    }
  }

  private drag(event: TouchEvent<Node>) {
    const canScrollX = this.maxOffset.x > 0;
    const canScrollY = this.maxOffset.y > 0;
    if (!this.isDragging) {
      const threshold = dragThreshold(event, MIN_DRAG_DISTANCE);
      const isDragX = canScrollX && Math.abs(event.x - event.startX) > threshold;
      const isDragY = canScrollY && Math.abs(event.y - event.startY) > threshold;
      if (!isDragX && !isDragY) return;
      this.isDragging = true;
      event.capture(this.node);
    }
    const from = this.node.toLocal({ x: event.prevX, y: event.prevY });
    const to = this.node.toLocal(event);
    const dx = canScrollX ? from.x - to.x : 0;
    const dy = canScrollY ? to.y - from.y : 0;
    // Browsers report a finger once in a frame. If the frame was long, so was the movement.
    const startTime = Math.max(this.lastFrameAt, this.movements.at(-1)?.time ?? 0);
    this.movements.push({ startTime, time: clock.monotonic(), x: dx, y: dy });
    this._offset.x += dx;
    this._offset.y += dy;
    this.updateContentPosition();
  }

  /** The finger was lifted: flings the content, or snaps to a page. */
  private endDrag() {
    const wasDragging = this.isDragging;
    this.touchId = null;
    this.isDragging = false;
    const { velocity, offset, currentPage, pageLength } = this;
    // Pages lie side by side or one below the other, so one of the two is 0.
    const pageOffset = offset.x + offset.y;
    if (!wasDragging) {
      // The touch may have stopped the view between two pages.
      if (this.spec.paged && pageOffset !== currentPage * pageLength) this.skipPage(currentPage, PAGE_SNAP_SECONDS);
      return;
    }
    const now = clock.monotonic();
    const recentMovements = this.movements.filter(({ time }) => now - time < FLING_SAMPLE_MS);
    // A single movement just before the release would otherwise give a huge speed.
    const seconds = Math.max(now - (recentMovements[0]?.startTime ?? now), FLING_SAMPLE_MS / 4) / 1000;
    for (const axis of ['x', 'y'] as const)
      velocity[axis] = recentMovements.reduce((sum, movement) => sum + movement[axis], 0) / seconds;
    if (!this.spec.paged) return;
    const targetPage = Math.round((pageOffset + (velocity.x + velocity.y) * FLING_PAGE_SECONDS) / pageLength);
    // A fling turns one page, however fast it is.
    this.skipPage(Math.max(currentPage - 1, Math.min(currentPage + 1, targetPage)), PAGE_SNAP_SECONDS);
  }

  private stopScrolling() {
    this.scrollTween?.stop();
    this.scrollTween = null;
    this.scrollTarget = null;
    this.velocity.x = 0;
    this.velocity.y = 0;
    this.movements = [];
  }

  private clampOffset({ x, y }: Point): Point {
    const maxOffset = this.maxOffset;
    return { x: Math.max(0, Math.min(maxOffset.x, x)), y: Math.max(0, Math.min(maxOffset.y, y)) };
  }

  /** Changes whenever the content has to be positioned anew. */
  private layoutKey() {
    const { node, content } = this;
    return `${node.width}/${node.height}/${content.width}/${content.height}/${content.scaleX}/${content.scaleY}`;
  }
}
