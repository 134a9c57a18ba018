import { Button } from '../controls/button';
import { Component } from './component';
import type { Node } from './node';

export interface ArrangeSpec {
  readonly type: 'horizontal' | 'vertical' | 'grid';
  /** The same on all sides, or one for each. */
  readonly padding?:
    | number
    | { readonly left?: number; readonly right?: number; readonly top?: number; readonly bottom?: number };
  readonly gap?: number | readonly [x: number, y: number];
  /** The node's size follows its children: along a row or column, or the height of a grid. */
  readonly resize?: boolean;
}

/**
 * Arranges the visible children in a row, in a column, or in a grid that is filled from the upper left. A row doesn't
 * change the `y` of the children, a column doesn't change their `x`.
 */
export class Arrange extends Component {
  private spec: ArrangeSpec = { type: 'horizontal' };
  /** What `measure` gave at the last layout. */
  private seen: number[] = [];

  setup(spec: ArrangeSpec) {
    this.spec = spec;
    this.updateLayout();
  }

  protected override onEnable() {
    this.updateLayout();
  }

  protected override update() {
    if (this.isOld()) this.updateLayout();
  }

  /** The next tick notices changes by itself. Call this only if the new positions are needed at once. */
  updateLayout() {
    const { node, spec } = this;
    const children = node.children.filter((child) => child.active);
    const { gap = 0, padding = 0, resize, type } = spec;
    const [gapX, gapY] = typeof gap === 'number' ? [gap, gap] : gap;
    const sides = typeof padding === 'number' ? sidesOf(padding) : { ...sidesOf(0), ...padding };

    // From the upper left corner of the node's box, y down, so that its size can still change.
    const places: { child: Node; x: number; y: number }[] = [];
    let x = sides.left;
    let y = sides.top;
    let lineHeight = 0;
    for (const child of children) {
      const [width, height] = sizeOf(child);
      if (type === 'grid' && x > sides.left && x + width > node.width - sides.right) {
        x = sides.left;
        y += lineHeight + gapY;
        lineHeight = 0;
      }
      places.push({ child, x, y });
      lineHeight = Math.max(lineHeight, height);
      if (type === 'vertical') y += height + gapY;
      else x += width + gapX;
    }
    if (resize) {
      // The last child has a gap after it too, which doesn't count.
      const hasGap = children.length > 0;
      if (type === 'horizontal') node.width = (hasGap ? x - gapX : x) + sides.right;
      else if (type === 'vertical') node.height = (hasGap ? y - gapY : y) + sides.bottom;
      else node.height = y + lineHeight + sides.bottom;
    }
    for (const { child, x, y } of places) {
      const scale = scaleOf(child);
      child.setPosition(
        type === 'vertical' ? child.x : node.left + x - child.left * Math.abs(scale.x),
        type === 'horizontal' ? child.y : node.top - y - child.top * Math.abs(scale.y),
      );
    }
    this.seen = measure(node, children);
  }

  private isOld() {
    const { node, seen } = this;
    const children = node.children.filter((child) => child.active);
    const now = measure(node, children);
    return now.length !== seen.length || now.some((value, index) => value !== seen[index]);
  }
}

const sidesOf = (all: number) => ({ left: all, right: all, top: all, bottom: all });
/** The normal scale of a button that is pressed or under the mouse, so that the layout doesn't move. */
const scaleOf = (node: Node) => node.get(Button)?.fullScale ?? { x: node.scaleX, y: node.scaleY };
const sizeOf = (node: Node): [number, number] => {
  const { x, y } = scaleOf(node);
  return [node.width * Math.abs(x), node.height * Math.abs(y)];
};
/** The node's size, then the id and size of each child. */
const measure = (node: Node, children: readonly Node[]): number[] => [
  node.width,
  node.height,
  ...children.flatMap((child) => [child.id, ...sizeOf(child)]),
];
