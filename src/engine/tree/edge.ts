import { Component } from './component';

export interface EdgeSpec {
  readonly left?: number;
  readonly right?: number;
  readonly top?: number;
  readonly bottom?: number;
}

/** Keeps a node at a distance from its parent's edges; two opposite edges also give its size. */
export class Edge extends Component {
  private spec: EdgeSpec = {};

  setup(spec: EdgeSpec) {
    this.spec = spec;
    this.place();
  }

  protected override onResized() {
    this.place();
  }

  protected override onParentResized() {
    this.place();
  }

  private place() {
    const { node, spec } = this;
    const parent = node.parent;
    if (!parent) return;
    const { left, right, top, bottom } = spec;
    if (left !== undefined && right !== undefined) node.width = parent.width - left - right;
    if (top !== undefined && bottom !== undefined) node.height = parent.height - top - bottom;
    const x =
      left !== undefined
        ? parent.left + left - node.left * node.scaleX
        : right !== undefined
          ? parent.right - right - node.right * node.scaleX
          : node.x;
    const y =
      top !== undefined
        ? parent.top - top - node.top * node.scaleY
        : bottom !== undefined
          ? parent.bottom + bottom - node.bottom * node.scaleY
          : node.y;
    node.setPosition(x, y);
  }
}
