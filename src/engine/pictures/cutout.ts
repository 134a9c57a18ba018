import { Sprite as Picture, Texture } from 'pixi.js';
import { Component } from '../tree/component';
import type { Point } from '../tree/node';
import type { SpriteFrame } from './frame';
import { setGrey } from './grey';

/**
 * One part of a figure: a frame that has its own position relative to the node. Frames change many times a second. The
 * node itself keeps its size and place, so that parts which move together stay together. Mostly made with `Node.leaf`.
 */
export class Cutout extends Component {
  readonly view = new Picture({ texture: Texture.EMPTY, renderable: false });
  private shown: SpriteFrame | null = null;
  private isAdditive = false;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  get frame() {
    return this.shown;
  }

  /** `x` and `y` lead from the node to the frame's middle. */
  show(frame: SpriteFrame, x = 0, y = 0) {
    if (frame === this.shown) return;
    this.shown = frame;
    this.view.texture = frame.texture;
    this.view.pivot.set(frame.width / 2 - x, frame.height / 2 + y);
    this.view.renderable = true;
  }

  clear() {
    if (!this.shown) return;
    this.shown = null;
    this.view.texture = Texture.EMPTY;
    this.view.renderable = false;
  }

  /** `grey` first takes away the picture's own colours. */
  dye(tint: number, grey: boolean) {
    this.view.tint = grey ? 0xffffff : tint;
    setGrey(this.view, grey, tint);
  }

  set additive(on: boolean) {
    if (on === this.isAdditive) return;
    this.isAdditive = on;
    this.view.blendMode = on ? 'add' : 'normal';
  }

  /** Whether a world point lies in the frame's box. */
  contains(world: Point) {
    if (!this.shown) return false;
    const { x, y } = this.node.toLocal(world);
    const left = -this.view.pivot.x;
    const top = this.view.pivot.y;
    return x >= left && x < left + this.shown.width && y <= top && y > top - this.shown.height;
  }
}
