import { Config } from '../defs/config';
import { distanceMoved, dragThreshold } from '../engine/controls/drag-threshold';
import { input } from '../engine/controls/input';
import type { PointerEventMap, Touch } from '../engine/controls/pointer-event';
import type { Label } from '../engine/text/label';
import { clock } from '../engine/time/clock';
import type { Tween } from '../engine/time/tween';
import { Component } from '../engine/tree/component';
import type { Node, Point } from '../engine/tree/node';

/** Factor between the page's wheel distance and the one that `increaseRate` divides. */
const WHEEL_FACTOR = 5;
/** Slower swipes, in seconds, don't let the picture glide on. */
const MAX_SWIPE_SECONDS = 0.75;

const roundToHundredths = (value: number) => Math.round(value * 100) / 100;

/** Pans, pinches and zooms a picture inside of the node's frame, and lets it glide on after a swipe. */
export class MapTouchBetterController extends Component {
  map: Node | null = null;
  /** The label that shows the zoom in percent for a moment. */
  scaleTime: Label | null = null;
  /** Zoom at the start. */
  defaultScaling = 1.1;
  minScale = 1;
  maxScale = 3;
  /** A finger has to move further than this before the picture does. */
  moveOffset = 2;
  /** Wheel distance, multiplied by `WHEEL_FACTOR`, that changes the zoom by 1. */
  increaseRate = 10000;
  /** How strongly two fingers zoom. */
  fingerIncreaseRate = 1;
  /** Whether the picture glides on after a swipe. */
  inertia = true;
  /** Share of a swipe that is lost when the glide begins. */
  brake = 0.5;
  /** Share of the speed that is left after each frame of the glide. */
  friction = 0.85;

  private zoomLabelFade: Tween<Node> | null = null;
  private speed: Point = { x: 0, y: 0 };
  private autoScrolling = false;
  private isMoving = false;
  /** The last two moves of the picture, and the seconds before each. */
  private recentMoves: { move: Point; seconds: number }[] = [];
  private lastMoveAt = 0;

  /** Lets touches and the wheel move and zoom the map. Nothing behind the map notices them. */
  protected override start() {
    const { node, map, scaleTime: zoomLabel } = this;
    this.onPointer(node, 'touch-start', (event) => {
      event.stopPropagation();
      if (!this.inertia) return;
      this.resetRecentMoves();
      this.autoScrolling = false;
    });
    this.onPointer(node, 'touch-move', (event) => {
      event.stopPropagation();
      this.panOrPinch(event);
    });
    this.onPointer(node, 'touch-end', (event) => {
      event.stopPropagation();
      if (input.touchesOn(node).length > 1) return;
      this.endMoving();
      if (this.inertia) this.processInertiaScroll();
    });
    this.onPointer(node, 'touch-cancel', (event) => {
      event.stopPropagation();
      this.endMoving();
      this.resetRecentMoves();
    });
    this.onPointer(node, 'wheel', (event) => {
      event.stopPropagation();
      if (!this.map) return;
      const zoomChange = (-event.deltaY * WHEEL_FACTOR) / this.increaseRate;
      this.smoothOperate(this.map, node.toLocal(event), this.map.scaleX + zoomChange);
    });
    if (map) this.smoothOperate(map, { x: 0, y: 0 }, this.defaultScaling);
    // The zoom in percent is only shown when the player changes it.
    if (zoomLabel) this.tween(zoomLabel.node).to(0, { opacity: 0 }).start();
  }

  protected override onDestroy() {
    Config.minimap_moving = false;
  }

  /** Zooms around a point of the frame: what lies under it stays there. */
  smoothOperate(picture: Node, point: Point, requestedScale: number) {
    let scale = Math.min(this.maxScale, Math.max(this.minScale, requestedScale));
    const isWithinLimits = scale === requestedScale;
    if (isWithinLimits) {
      scale = roundToHundredths(scale);
      const growth = scale / picture.scaleX;
      const x = point.x - (point.x - picture.x) * growth;
      const y = point.y - (point.y - picture.y) * growth;
      picture.scale = scale;
      this.dealScalePos({ x, y }, picture);
    }
    if (!this.scaleTime) return;
    const { node } = this.scaleTime;
    this.scaleTime.text = `${Math.trunc(100 * scale)}%`;
    node.opacity = 255;
    // An earlier fade would go on and hide the new number too soon.
    this.zoomLabelFade?.stop();
    this.zoomLabelFade = this.tween(node).to(2, { opacity: 0 }).start();
  }

  /** Gaps between the picture at that position and the sides of the frame, negative where the picture covers them. */
  calculateEdge(picture: Node, frame: Node, { x, y }: Point) {
    const gapX = (frame.width - picture.width * picture.scaleX) / 2;
    const gapY = (frame.height - picture.height * picture.scaleY) / 2;
    return { left: gapX + x, right: gapX - x, top: gapY - y, bottom: gapY + y };
  }

  /** Moves the picture to a position, or as near to it as the picture still covers the whole frame. */
  dealScalePos({ x, y }: Point, picture: Node) {
    const gaps = this.calculateEdge(picture, this.node, { x, y });
    const gapOrNone = (gap: number) => Math.max(0, gap);
    picture.setPosition(
      x - gapOrNone(gaps.left) + gapOrNone(gaps.right),
      y + gapOrNone(gaps.top) - gapOrNone(gaps.bottom),
    );
  }

  /**
   * Pans, and remembers the move for the glide after a swipe. An axis on which the move would open a gap does not move at
   * all.
   */
  dealMove(movement: Point, picture: Node, frame: Node) {
    const allowedMovement = this.limitMovement(movement, picture, frame);
    picture.setPosition(picture.x + allowedMovement.x, picture.y + allowedMovement.y);
    this.gatherTouchMove(allowedMovement);
  }

  /** Glides on after a swipe, slower with each frame. */
  protected override update() {
    const { map } = this;
    if (!this.autoScrolling || !map) return;
    const step = this.limitMovement(
      { x: this.speed.x * this.friction, y: this.speed.y * this.friction },
      map,
      this.node,
    );
    this.speed = { x: roundToHundredths(step.x), y: roundToHundredths(step.y) };
    if (Math.abs(this.speed.x) < 0.1 && Math.abs(this.speed.y) < 0.1) this.autoScrolling = false;
    else map.setPosition(map.x + this.speed.x, map.y + this.speed.y);
  }

  /** One finger pans (`dealMove`), two fingers zoom (`smoothOperate`). */
  private panOrPinch(event: PointerEventMap<Node>['touch-move']) {
    const { map, node } = this;
    if (!map) return;
    const [firstTouch, secondTouch] = input.touchesOn(node);
    // Only one finger has moved since the last event.
    const movementOf = (touch: Touch) =>
      touch.id === event.id ? { x: event.x - event.prevX, y: event.y - event.prevY } : { x: 0, y: 0 };
    if (firstTouch && secondTouch) {
      this.beginMoving();
      const firstPoint = node.toLocal(firstTouch);
      const secondPoint = node.toLocal(secondTouch);
      const fingerDistance = { x: firstPoint.x - secondPoint.x, y: firstPoint.y - secondPoint.y };
      const axis = Math.abs(fingerDistance.x) > Math.abs(fingerDistance.y) ? 'x' : 'y';
      const distanceGrowth = (movementOf(firstTouch)[axis] - movementOf(secondTouch)[axis]) * this.fingerIncreaseRate;
      if (fingerDistance[axis] === 0) return;
      const scale = ((fingerDistance[axis] + distanceGrowth) / fingerDistance[axis]) * map.scale;
      this.smoothOperate(
        map,
        { x: secondPoint.x + fingerDistance.x / 2, y: secondPoint.y + fingerDistance.y / 2 },
        scale,
      );
      return;
    }
    const movement = movementOf(event);
    if (!this.isMoving && distanceMoved(event) <= dragThreshold(event, this.moveOffset)) return;
    this.beginMoving();
    this.dealMove(movement, map, node);
  }

  /** The part of a movement that leaves no gap between the picture and the frame. */
  private limitMovement(movement: Point, picture: Node, frame: Node): Point {
    const gaps = this.calculateEdge(picture, frame, { x: picture.x + movement.x, y: picture.y + movement.y });
    return {
      x: gaps.left <= 0 && gaps.right <= 0 ? movement.x : 0,
      y: gaps.top <= 0 && gaps.bottom <= 0 ? movement.y : 0,
    };
  }

  /** Remembers a move for the speed of the glide. */
  private gatherTouchMove(move: Point) {
    const now = clock.monotonic();
    this.recentMoves = [...this.recentMoves.slice(-1), { move, seconds: (now - this.lastMoveAt) / 1000 }];
    this.lastMoveAt = now;
  }

  private resetRecentMoves() {
    this.recentMoves = [];
    this.lastMoveAt = clock.monotonic();
  }

  /** Lets the picture glide on if the last moves were a quick swipe. */
  private processInertiaScroll() {
    const swipeSeconds = this.recentMoves.reduce((total, { seconds }) => total + seconds, 0);
    if (swipeSeconds <= 0 || swipeSeconds > MAX_SWIPE_SECONDS) return;
    const initialSpeed = (axis: 'x' | 'y') =>
      this.recentMoves.reduce((total, { move }) => total + move[axis], 0) * (1 - this.brake);
    this.speed = { x: initialSpeed('x'), y: initialSpeed('y') };
    this.autoScrolling = true;
  }

  /** Notes that the player moves the map, so that the end of the touch does not count as a tap on it. */
  private beginMoving() {
    this.unschedule(this.clearMovingFlag);
    this.isMoving = true;
    Config.minimap_moving = true;
  }

  private endMoving() {
    this.isMoving = false;
    // The flag stays a little longer, so that the end of a drag does not count as a tap on the map.
    this.scheduleOnce(this.clearMovingFlag, 0.1);
  }

  private readonly clearMovingFlag = () => {
    Config.minimap_moving = false;
  };
}
