import { distanceMoved } from '../../engine/controls/drag-threshold';
import type { TouchEvent } from '../../engine/controls/pointer-event';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';

const QUARTER = 90;
/** In degrees. If the wheel is released after this much, it turns on to the next quarter by itself. */
const ENOUGH = 30;
const SECONDS = 0.2;
/** In pixels. A finger that has moved this far turns the wheel and no longer presses the slot under it. */
const TURNS = 20;

/** Turns the slots by a quarter under a finger. The node's own place is the wheel's middle. */
export class Wheel extends Component {
  declare PanType2: Node;
  /** Whether the wheel stands at 0 degrees, not at -90. */
  private _canMoveRight = true;
  /** Angle around the middle at which the finger came down. */
  private _curbase_rotation = 0;
  /** The finger that turns the wheel. */
  private finger: number | null = null;
  private isSettling = false;

  protected override onLoad() {
    const { node } = this;
    this.onPointer(node, 'touch-start', (event) => {
      if (this.finger !== null || this.isSettling) return;
      this.finger = event.id;
      this._curbase_rotation = this.angleOf(event);
    });
    this.onPointer(node, 'touch-move', (event) => event.id === this.finger && this.turn(event));
    this.onPointer(node, 'touch-end', ({ id }) => id === this.finger && this.settle());
    this.onPointer(node, 'touch-cancel', ({ id }) => id === this.finger && this.settle());
  }

  private get _currotation() {
    return this._canMoveRight ? 0 : -QUARTER;
  }

  /** Degrees of a place around the middle, anticlockwise. */
  private angleOf(place: TouchEvent<Node>) {
    const { x, y } = this.node.toLocal(place);
    return (Math.atan2(y, x) * 180) / Math.PI;
  }

  private turn(event: TouchEvent<Node>) {
    const angle = this.angleOf(event) - this._curbase_rotation + this._currotation;
    const isBeyondQuarter = Math.abs(angle + QUARTER / 2) > QUARTER / 2;
    if (isBeyondQuarter) return;
    this.PanType2.angle = angle;
    this.keepUpright();
    if (distanceMoved(event) > TURNS) event.capture(this.node);
  }

  private settle() {
    this.finger = null;
    this.isSettling = true;
    const border = this._canMoveRight ? -ENOUGH : ENOUGH - QUARTER;
    this._canMoveRight = this.PanType2.angle > border;
    this.tween(this.PanType2)
      .to(SECONDS, { angle: this._currotation }, { easing: 'quartOut', onProgress: () => this.keepUpright() })
      .call(() => {
        this.isSettling = false;
      })
      .start();
  }

  private keepUpright() {
    for (const slot of this.PanType2.children) slot.angle = -this.PanType2.angle;
  }
}
