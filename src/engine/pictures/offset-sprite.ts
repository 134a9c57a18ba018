import { Sprite as PixiSprite, Texture } from 'pixi.js';
import { Component } from '../tree/component';
import type { Point } from '../tree/node';
import type { SpriteFrame } from './frame';
import { setGrey } from './grey';

/**
 * Draws a frame at an offset from the node, for the parts of a figure. Frames change many times a second. The node
 * itself keeps its size and position, so that parts which move together stay together. Mostly made with `Node.leaf`.
 */
export class OffsetSprite extends Component {
  readonly view = new PixiSprite({ texture: Texture.EMPTY, renderable: false });
  private _frame: SpriteFrame | null = null;
  private isAdditive = false;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  get frame() {
    return this._frame;
  }

  /** Shows a frame. `x` and `y` lead from the node to the frame's middle. */
  setFrame(frame: SpriteFrame, x = 0, y = 0) {
    if (frame === this._frame) return;
    this._frame = frame;
    this.view.texture = frame.texture;
    this.view.pivot.set(frame.width / 2 - x, frame.height / 2 + y);
    this.view.renderable = true;
  }

  /** Shows nothing. */
  clear() {
    if (!this._frame) return;
    this._frame = null;
    this.view.texture = Texture.EMPTY;
    this.view.renderable = false;
  }

  /** Tints the picture. With `isGrey`, it first loses its own colours. */
  setTint(tint: number, isGrey: boolean) {
    this.view.tint = isGrey ? 0xffffff : tint;
    setGrey(this.view, isGrey, tint);
  }

  set additive(isAdditive: boolean) {
    if (isAdditive === this.isAdditive) return;
    this.isAdditive = isAdditive;
    this.view.blendMode = isAdditive ? 'add' : 'normal';
  }

  /** Whether a world point lies in the frame's box. */
  contains(world: Point) {
    if (!this._frame) return false;
    const { x, y } = this.node.toLocal(world);
    const left = -this.view.pivot.x;
    const top = this.view.pivot.y;
    return x >= left && x < left + this._frame.width && y <= top && y > top - this._frame.height;
  }
}
