import { Config } from '../defs/config';
import { distanceMoved, dragThreshold } from '../engine/controls/drag-threshold';
import type { PointerEvents, Touch } from '../engine/controls/pointer-event';
import type { Label } from '../engine/text/label';
import { clock } from '../engine/time/clock';
import type { Tween } from '../engine/time/tween';
import { Component } from '../engine/tree/component';
import type { Node, Point } from '../engine/tree/node';

/** Factor between the page's wheel distance and the one that `increaseRate` divides. */
const WHEEL = 5;

const round2 = (value: number) => Math.round(value * 100) / 100;

/** Pans, pinches and zooms a picture inside of the node's frame, and lets it glide on after a swipe. */
export class MapTouchBetterController extends Component {
  map: Node | null = null;
  /** Shows the zoom for a moment. */
  scaleTime: Label | null = null;
  defaultScaling = 1.1;
  minScale = 1;
  maxScale = 3;
  /** A finger has to move further than this before the picture does. */
  moveOffset = 2;
  increaseRate = 10000;
  fingerIncreaseRate = 1;
  inertia = true;
  /** Share of a swipe that is lost when the glide begins. */
  brake = 0.5;
  /** Share of the speed that is left after each frame of the glide. */
  friction = 0.85;

  private fading: Tween<Node> | null = null;
  private speed: Point = { x: 0, y: 0 };
  private autoScrolling = false;
  private isMoving = false;
  /** The last two moves of the picture, and the seconds before each. */
  private recent: { move: Point; seconds: number }[] = [];
  private lastMoveAt = 0;

  protected override start() {
    const { node, map, scaleTime } = this;
    this.onPointer(node, 'touch-start', (event) => {
      event.stop();
      if (!this.inertia) return;
      this.forgetMoves();
      this.autoScrolling = false;
    });
    this.onPointer(node, 'touch-move', (event) => {
      event.stop();
      this.touchMove(event);
    });
    this.onPointer(node, 'touch-end', (event) => {
      event.stop();
      if (event.touches.length > 1) return;
      this.endMoving();
      if (this.inertia) this.processInertiaScroll();
    });
    this.onPointer(node, 'touch-cancel', (event) => {
      event.stop();
      this.endMoving();
      this.forgetMoves();
    });
    this.onPointer(node, 'wheel', (event) => {
      event.stop();
      if (!this.map) return;
      const step = (-event.deltaY * WHEEL) / this.increaseRate;
      this.smoothOperate(this.map, node.toLocal(event), this.map.scaleX + step);
    });
    if (map) this.smoothOperate(map, { x: 0, y: 0 }, this.defaultScaling);
    if (scaleTime) this.tween(scaleTime.node).to(0, { opacity: 0 }).start();
  }

  protected override onDestroy() {
    Config.minimap_moving = false;
  }

  /** Zooms around a point of the frame: what lies under it stays there. */
  smoothOperate(picture: Node, point: Point, wanted: number) {
    let scale = Math.min(this.maxScale, Math.max(this.minScale, wanted));
    const isWithinLimits = scale === wanted;
    if (isWithinLimits) {
      scale = round2(scale);
      const factor = scale / picture.scaleX;
      const x = point.x - (point.x - picture.x) * factor;
      const y = point.y - (point.y - picture.y) * factor;
      picture.scale = scale;
      this.dealScalePos({ x, y }, picture);
    }
    if (!this.scaleTime) return;
    const { node } = this.scaleTime;
    this.scaleTime.text = `${Math.trunc(100 * scale)}%`;
    node.opacity = 255;
    // An earlier fade would go on and hide the new number too soon.
    this.fading?.stop();
    this.fading = this.tween(node).to(2, { opacity: 0 }).start();
  }

  /** Gaps between the picture at that position and the sides of the frame, negative where the picture covers them. */
  calculateEdge(picture: Node, frame: Node, { x, y }: Point) {
    const gapX = (frame.width - picture.width * picture.scaleX) / 2;
    const gapY = (frame.height - picture.height * picture.scaleY) / 2;
    return { left: gapX + x, right: gapX - x, top: gapY - y, bottom: gapY + y };
  }

  /** Places the picture so that it covers the frame. */
  dealScalePos({ x, y }: Point, picture: Node) {
    const gaps = this.calculateEdge(picture, this.node, { x, y });
    const over = (gap: number) => Math.max(0, gap);
    picture.setPosition(x - over(gaps.left) + over(gaps.right), y + over(gaps.top) - over(gaps.bottom));
  }

  /** Pans; an axis on which the move would open a gap does not move at all. */
  dealMove(move: Point, picture: Node, frame: Node) {
    const allowed = this.withoutGaps(move, picture, frame);
    picture.setPosition(picture.x + allowed.x, picture.y + allowed.y);
    this.gatherTouchMove(allowed);
  }

  protected override update() {
    const { map } = this;
    if (!this.autoScrolling || !map) return;
    const step = this.withoutGaps({ x: this.speed.x * this.friction, y: this.speed.y * this.friction }, map, this.node);
    this.speed = { x: round2(step.x), y: round2(step.y) };
    if (Math.abs(this.speed.x) < 0.1 && Math.abs(this.speed.y) < 0.1) this.autoScrolling = false;
    else map.setPosition(map.x + this.speed.x, map.y + this.speed.y);
  }

  private touchMove(event: PointerEvents<Node>['touch-move']) {
    const { map, node } = this;
    if (!map) return;
    const [first, second] = event.touches;
    // Only one finger has moved since the last event.
    const moved = (touch: Touch) =>
      touch.id === event.id ? { x: event.x - event.prevX, y: event.y - event.prevY } : { x: 0, y: 0 };
    if (first && second) {
      this.beginMoving();
      const one = node.toLocal(first);
      const two = node.toLocal(second);
      const apart = { x: one.x - two.x, y: one.y - two.y };
      const axis = Math.abs(apart.x) > Math.abs(apart.y) ? 'x' : 'y';
      const grown = (moved(first)[axis] - moved(second)[axis]) * this.fingerIncreaseRate;
      if (apart[axis] === 0) return;
      const scale = ((apart[axis] + grown) / apart[axis]) * map.scale;
      this.smoothOperate(map, { x: two.x + apart.x / 2, y: two.y + apart.y / 2 }, scale);
      return;
    }
    const move = moved(event);
    if (!this.isMoving && distanceMoved(event) <= dragThreshold(event, this.moveOffset)) return;
    this.beginMoving();
    this.dealMove(move, map, node);
  }

  private withoutGaps(move: Point, picture: Node, frame: Node): Point {
    const gaps = this.calculateEdge(picture, frame, { x: picture.x + move.x, y: picture.y + move.y });
    return {
      x: gaps.left <= 0 && gaps.right <= 0 ? move.x : 0,
      y: gaps.top <= 0 && gaps.bottom <= 0 ? move.y : 0,
    };
  }

  private gatherTouchMove(move: Point) {
    const now = clock.monotonic();
    this.recent = [...this.recent.slice(-1), { move, seconds: (now - this.lastMoveAt) / 1000 }];
    this.lastMoveAt = now;
  }

  private forgetMoves() {
    this.recent = [];
    this.lastMoveAt = clock.monotonic();
  }

  private processInertiaScroll() {
    const seconds = this.recent.reduce((sum, one) => sum + one.seconds, 0);
    if (seconds <= 0 || seconds > 0.75) return;
    const along = (axis: 'x' | 'y') => this.recent.reduce((sum, one) => sum + one.move[axis], 0) * (1 - this.brake);
    this.speed = { x: along('x'), y: along('y') };
    this.autoScrolling = true;
  }

  private beginMoving() {
    this.unschedule(this.tellStill);
    this.isMoving = true;
    Config.minimap_moving = true;
  }

  private endMoving() {
    this.isMoving = false;
    // The flag stays a little longer, so that the end of a drag does not count as a tap on the map.
    this.scheduleOnce(this.tellStill, 0.1);
  }

  private readonly tellStill = () => {
    Config.minimap_moving = false;
  };
}
