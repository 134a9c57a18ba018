import { Sprite } from '../engine/pictures/sprite';
import { Component } from '../engine/tree/component';

export interface HoverOptions {
  /** A button changes its picture under the mouse; anything else shrinks. */
  readonly pictures?: { readonly normal: string; readonly hover: string };
}

/** Changes a node while the mouse is over it. */
export class NodeScale extends Component {
  private options: HoverOptions = {};

  setup(options: HoverOptions) {
    this.options = options;
  }

  protected override onLoad() {
    this.onPointer(this.node, 'mouse-enter', () => this.showHovered(true));
    this.onPointer(this.node, 'mouse-leave', () => this.showHovered(false));
  }

  /** Shows whether the mouse is over the node: a button changes its picture, anything else shrinks. */
  private showHovered(isHovered: boolean) {
    const { pictures } = this.options;
    const sprite = this.node.getComponent(Sprite);
    if (pictures && sprite) sprite.image = isHovered ? pictures.hover : pictures.normal;
    if (pictures) return;
    const scale = isHovered ? 0.8 : 1;
    this.tween(this.node).to(0.1, { scaleX: scale, scaleY: scale }, { easing: 'quartOut' }).start();
  }
}
