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
export class LayoutGroup extends Component {
  private spec: ArrangeSpec = { type: 'horizontal' };
  /** What `measureLayout` returned after the last layout. */
  private lastMeasurements: number[] = [];

  /** Sets how the children are arranged: in a row, in a column or in a grid. */
  setup(spec: ArrangeSpec) {
    this.spec = spec;
    this.updateLayout();
  }

  protected override onEnable() {
    this.updateLayout();
  }

  protected override update() {
    if (this.isOutdated()) this.updateLayout();
  }

  /** The next tick notices changes by itself. Call this only if the new positions are needed at once. */
  updateLayout() {
    const { node, spec } = this;
    const children = node.children.filter((child) => child.active);
    const { gap = 0, padding = 0, resize, type } = spec;
    const [gapX, gapY] = typeof gap === 'number' ? [gap, gap] : gap;
    const sides = typeof padding === 'number' ? equalSides(padding) : { ...equalSides(0), ...padding };

    // From the upper left corner of the node's box, y down, so that its size can still change.
    const positions: { child: Node; x: number; y: number }[] = [];
    let x = sides.left;
    let y = sides.top;
    let rowHeight = 0;
    for (const child of children) {
      const [width, height] = scaledSize(child);
      if (type === 'grid' && x > sides.left && x + width > node.width - sides.right) {
        x = sides.left;
        y += rowHeight + gapY;
        rowHeight = 0;
      }
      positions.push({ child, x, y });
      rowHeight = Math.max(rowHeight, height);
      if (type === 'vertical') y += height + gapY;
      else x += width + gapX;
    }
    if (resize) {
      // The last child has a gap after it too, which doesn't count.
      const hasGap = children.length > 0;
      if (type === 'horizontal') node.width = (hasGap ? x - gapX : x) + sides.right;
      else if (type === 'vertical') node.height = (hasGap ? y - gapY : y) + sides.bottom;
      else node.height = y + rowHeight + sides.bottom;
    }
    for (const { child, x, y } of positions) {
      const scale = restingScale(child);
      child.setPosition(
        type === 'vertical' ? child.x : node.left + x - child.left * Math.abs(scale.x),
        type === 'horizontal' ? child.y : node.top - y - child.top * Math.abs(scale.y),
      );
    }
    this.lastMeasurements = measureLayout(node, children);
  }

  /** Whether the node or its children have changed since they were last laid out. */
  private isOutdated() {
    const { node, lastMeasurements } = this;
    const children = node.children.filter((child) => child.active);
    const measurements = measureLayout(node, children);
    return (
      measurements.length !== lastMeasurements.length ||
      measurements.some((value, index) => value !== lastMeasurements[index])
    );
  }
}

const equalSides = (padding: number) => ({ left: padding, right: padding, top: padding, bottom: padding });
/** The normal scale of a button that is pressed or under the mouse, so that the layout doesn't move. */
const restingScale = (node: Node) => node.getComponent(Button)?.normalScale ?? { x: node.scaleX, y: node.scaleY };
/** The room that a node takes in the layout. */
const scaledSize = (node: Node): [number, number] => {
  const { x, y } = restingScale(node);
  return [node.width * Math.abs(x), node.height * Math.abs(y)];
};
/** Everything that the positions depend on: the node's size, then the id and size of each child. */
const measureLayout = (node: Node, children: readonly Node[]): number[] => [
  node.width,
  node.height,
  ...children.flatMap((child) => [child.id, ...scaledSize(child)]),
];
