import { Component } from '../engine/component';
import { director } from '../engine/director';

/** Gives its node a scale that goes with the width of the screen. */
export abstract class ScreenFit extends Component {
  private screenWidth = 0;

  protected abstract scaleFor(screenWidth: number): number;

  protected override onEnable() {
    this.fit();
  }

  protected override update() {
    if (director.root.width !== this.screenWidth) this.fit();
  }

  private fit() {
    this.screenWidth = director.root.width;
    this.node.scale = this.scaleFor(this.screenWidth);
  }
}
