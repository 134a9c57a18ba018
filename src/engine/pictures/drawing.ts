import { Graphics } from 'pixi.js';
import { type ColourValue, colourOf } from '../text/text-look';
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

  line(points: readonly Point[], color: ColourValue, width = 1) {
    const [first, ...rest] = points;
    if (!first || !rest.length) return;
    this.view.moveTo(first.x, -first.y);
    for (const { x, y } of rest) this.view.lineTo(x, -y);
    this.view.stroke({ color: colourOf(color), width, join: 'round' });
  }

  /** `x` and `y` are the lower left corner. */
  rect(x: number, y: number, width: number, height: number, color: ColourValue) {
    this.view.rect(x, -y - height, width, height).fill(colourOf(color));
  }
}
