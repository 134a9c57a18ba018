import { Sprite } from '../engine/pictures/sprite';
import { Component } from '../engine/tree/component';

export interface NodeScaleSpec {
  /** A button changes its picture under the mouse; anything else shrinks. */
  readonly pictures?: { readonly normal: string; readonly hover: string };
}

/** Changes a node while the mouse is over it. */
export class NodeScale extends Component {
  private spec: NodeScaleSpec = {};

  setup(spec: NodeScaleSpec) {
    this.spec = spec;
  }

  protected override onLoad() {
    this.onPointer(this.node, 'mouse-enter', () => this.show(true));
    this.onPointer(this.node, 'mouse-leave', () => this.show(false));
  }

  private show(hovered: boolean) {
    const { pictures } = this.spec;
    const sprite = this.node.get(Sprite);
    if (pictures && sprite) sprite.image = hovered ? pictures.hover : pictures.normal;
    if (pictures) return;
    const scale = hovered ? 0.8 : 1;
    this.tween(this.node).to(0.1, { scaleX: scale, scaleY: scale }, { easing: 'quartOut' }).start();
  }
}
