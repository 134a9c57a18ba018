import { Component } from './component';

export interface EdgeSpec {
  readonly left?: number;
  readonly right?: number;
  readonly top?: number;
  readonly bottom?: number;
  /** The node is made for a parent that is at least this wide. In a narrower one it is scaled down. */
  readonly minParentWidth?: number;
  /** The node is made for a parent that is at most this wide. In a wider one it is scaled up. */
  readonly maxParentWidth?: number;
}

/** Keeps a node at a distance from its parent's edges; two opposite edges also give its size. */
export class EdgeConstraints extends Component {
  private spec: EdgeSpec = {};

  /** Sets how far the node stays from the edges of its parent. */
  setup(spec: EdgeSpec) {
    this.spec = spec;
    this.applyConstraints();
  }

  protected override onResized() {
    this.applyConstraints();
  }

  protected override onParentResized() {
    this.applyConstraints();
  }

  /** Sets the node's scale, size and position. */
  private applyConstraints() {
    const { node, spec } = this;
    const parent = node.parent;
    if (!parent) return;
    const { left, right, top, bottom, minParentWidth, maxParentWidth } = spec;
    // Made for a parent of this width, the node shrinks in a narrower one, or grows in a wider one.
    if (minParentWidth) node.scale = Math.min(1, parent.width / minParentWidth);
    if (maxParentWidth) node.scale = Math.max(1, parent.width / maxParentWidth);
    if (left !== undefined && right !== undefined) node.width = (parent.width - left - right) / node.scaleX;
    if (top !== undefined && bottom !== undefined) node.height = (parent.height - top - bottom) / node.scaleY;
    let { x, y } = node;
    if (left !== undefined) x = parent.left + left - node.left * node.scaleX;
    else if (right !== undefined) x = parent.right - right - node.right * node.scaleX;
    if (top !== undefined) y = parent.top - top - node.top * node.scaleY;
    else if (bottom !== undefined) y = parent.bottom + bottom - node.bottom * node.scaleY;
    node.setPosition(x, y);
  }
}
