import { Graphics } from 'pixi.js';
import { type ColorValue, parseColor } from '../text/text-format';
import { Component } from '../tree/component';
import type { Point } from '../tree/node';

/** Draws lines and filled rectangles in the node's own coordinates, y up. */
export class Drawing extends Component {
  private readonly view = new Graphics();

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  setup(_: object) {}

  clear() {
    this.view.clear();
  }

  /** Connects the points. */
  line(points: readonly Point[], color: ColorValue, width = 1) {
    const [first, ...otherPoints] = points;
    if (!first || !otherPoints.length) return;
    this.view.moveTo(first.x, -first.y);
    for (const { x, y } of otherPoints) this.view.lineTo(x, -y);
    this.view.stroke({ color: parseColor(color), width, join: 'round' });
  }

  /** Fills a rectangle; `x` and `y` are its lower left corner. */
  rect(x: number, y: number, width: number, height: number, color: ColorValue) {
    this.view.rect(x, -y - height, width, height).fill(parseColor(color));
  }
}
