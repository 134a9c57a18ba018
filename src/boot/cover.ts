import { Component } from '../engine/component';
import { director } from '../engine/director';

/** Keeps a picture of the whole screen large enough for screens that are wider. */
export class Cover extends Component {
  private screenWidth = 0;

  protected override onEnable() {
    this.fit();
  }

  protected override update() {
    if (director.root.width !== this.screenWidth) this.fit();
  }

  private fit() {
    this.screenWidth = director.root.width;
    this.node.scale = Math.max(1, this.screenWidth / (this.node.width || 1));
  }
}
