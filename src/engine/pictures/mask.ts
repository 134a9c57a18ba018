import { Graphics } from 'pixi.js';
import { Component } from '../tree/component';

export interface MaskSpec {
  readonly shape?: 'rect' | 'ellipse';
}

/** An ellipse is drawn as a polygon with this many corners. */
const ELLIPSE_SEGMENTS = 20;

/** Clips a node and its descendants to the node's box, or to the ellipse in that box. */
export class Mask extends Component {
  private readonly view = new Graphics();
  private shape: MaskSpec['shape'] = 'rect';

  setup({ shape = 'rect' }: MaskSpec) {
    this.shape = shape;
    this.draw();
  }

  protected override onEnable() {
    this.node.clipsChildren = true;
    this.draw();
    this.node.addView(this.view);
    this.node.view.mask = this.view;
  }

  protected override onDisable() {
    this.node.clipsChildren = false;
    this.node.view.mask = null;
    this.node.removeView(this.view);
  }

  protected override onResized() {
    this.draw();
  }

  protected override onDestroy() {
    this.view.destroy();
  }

  /** Draws the shape that stays visible. */
  private draw() {
    const { left, top, width, height } = this.node;
    this.view.clear();
    if (this.shape === 'rect') this.view.rect(left, -top, width, height);
    else
      this.view.poly(
        Array.from({ length: ELLIPSE_SEGMENTS }, (_, i) => {
          const angle = (i / ELLIPSE_SEGMENTS) * 2 * Math.PI;
          return {
            x: left + (width / 2) * (1 + Math.cos(angle)),
            y: -top + (height / 2) * (1 + Math.sin(angle)),
          };
        }),
      );
    this.view.fill(0xffffff);
  }
}
