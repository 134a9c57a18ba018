import { distanceMoved } from '../../engine/controls/drag-threshold';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import type { Tween } from '../../engine/time/tween';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';

const QUARTER_DEGREES = 90;
/** If the wheel is released after a larger turn, it goes on to the next quarter by itself. */
const MIN_TURN_DEGREES = 30;
const SETTLE_SECONDS = 0.2;
/** A finger that has moved farther turns the wheel and no longer presses the slot under it. */
const DRAG_PIXELS = 20;

/** Turns the slots by a quarter under a finger. The node's own place is the wheel's middle. */
export class Wheel extends Component {
  declare PanType2: Node;
  /** Whether the wheel stands at 0 degrees, not at -90. */
  private _canMoveRight = true;
  /** Angle around the middle at which the finger came down, relative to the wheel. */
  private _curbase_rotation = 0;
  /** The finger that turns the wheel. */
  private fingerId: number | null = null;
  /** The turn of the released wheel to the next quarter. */
  private settling: Tween<Node> | null = null;

  /** Lets one finger turn the wheel of skills. When it is lifted, the wheel goes on to a whole quarter. */
  protected override onLoad() {
    const { node } = this;
    this.onPointer(node, 'touch-start', (event) => {
      if (this.fingerId !== null) return;
      this.fingerId = event.id;
      this.settling?.stop();
      this._curbase_rotation = this.angleOf(event) - this.PanType2.angle;
    });
    this.onPointer(node, 'touch-move', (event) => event.id === this.fingerId && this.turnWithFinger(event));
    this.onPointer(node, 'touch-end', ({ id }) => id === this.fingerId && this.turnToNextQuarter());
    this.onPointer(node, 'touch-cancel', ({ id }) => id === this.fingerId && this.turnToNextQuarter());
  }

  /** Angle of the wheel when no finger turns it. */
  private get _currotation() {
    return this._canMoveRight ? 0 : -QUARTER_DEGREES;
  }

  /** Degrees of a place around the middle, anticlockwise. */
  private angleOf(touch: TouchEvent<Node>) {
    const { x, y } = this.node.toLocal(touch);
    return (Math.atan2(y, x) * 180) / Math.PI;
  }

  /** Turns the wheel with the finger, by a quarter at most. */
  private turnWithFinger(event: TouchEvent<Node>) {
    const angle = this.angleOf(event) - this._curbase_rotation;
    const isBeyondQuarter = Math.abs(angle + QUARTER_DEGREES / 2) > QUARTER_DEGREES / 2;
    if (isBeyondQuarter) return;
    this.PanType2.angle = angle;
    this.keepUpright();
    if (distanceMoved(event) > DRAG_PIXELS) event.capture(this.node);
  }

  /** When the finger is lifted, the wheel of skills turns on to 0 or -90 degrees, or back if it has hardly moved. */
  private turnToNextQuarter() {
    this.fingerId = null;
    // From 0 degrees the wheel can only turn right, from -90 only back.
    const turningPoint = this._canMoveRight ? -MIN_TURN_DEGREES : MIN_TURN_DEGREES - QUARTER_DEGREES;
    this._canMoveRight = this.PanType2.angle > turningPoint;
    const { _currotation: restAngle } = this;
    this.settling = this.tween(this.PanType2)
      .to(SETTLE_SECONDS, { angle: restAngle }, { easing: 'quartOut', onProgress: () => this.keepUpright() })
      .start();
  }

  /** Turns the slots against the wheel, so that the pictures of the skills stay upright. */
  private keepUpright() {
    for (const slot of this.PanType2.children) slot.angle = -this.PanType2.angle;
  }
}
