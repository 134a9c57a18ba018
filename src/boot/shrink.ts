import { ScreenFit } from './screen-fit';

/** Makes a node small enough for screens that are narrower than it, such as tablets. */
export class Shrink extends ScreenFit {
  protected scaleFor(screenWidth: number) {
    return Math.min(1, screenWidth / (this.node.width || 1));
  }
}
