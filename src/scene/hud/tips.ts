import { Component } from '../../engine/component';
import { tips } from './desktop.layout';

/** On the desktop a word shows over what the mouse rests on. */
export class Tips extends Component {
  protected override onLoad() {
    for (const [place, tip] of tips) {
      const [area, word] = [this.node.find(place), this.node.find(tip)];
      if (!area || !word) continue;
      this.hear(area, 'mouse-enter', () => {
        word.active = true;
      });
      this.hear(area, 'mouse-leave', () => {
        word.active = false;
      });
    }
  }
}
