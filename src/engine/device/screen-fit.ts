import { Component } from '../tree/component';
import { director } from '../tree/director';

/** Gives its node a scale that goes with the width of the screen. */
abstract class ScreenFit extends Component {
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

/** Keeps a picture of the whole screen large enough for screens that are wider. */
export class Cover extends ScreenFit {
  protected scaleFor(screenWidth: number) {
    return Math.max(1, screenWidth / (this.node.width || 1));
  }
}

/** Makes a node small enough for screens that are narrower than it, such as tablets. */
export class Shrink extends ScreenFit {
  protected scaleFor(screenWidth: number) {
    return Math.min(1, screenWidth / (this.node.width || 1));
  }
}
