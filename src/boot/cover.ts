import { ScreenFit } from './screen-fit';

/** Keeps a picture of the whole screen large enough for screens that are wider. */
export class Cover extends ScreenFit {
  protected scaleFor(screenWidth: number) {
    return Math.max(1, screenWidth / (this.node.width || 1));
  }
}
