import { Config } from '../defs/config';
import { Component } from '../engine/component';

/** One finger drags the window; any touch brings it to the front. */
export class WindowTouchMove extends Component {
  protected override start() {
    const { node } = this;
    this.hear(node, 'touch-start', () => {
      const { parent } = node;
      if (parent) Config.MainScene?.touchStartSetIndex(parent.name === 'UIBox' ? node : parent);
    });
    this.hear(node, 'touch-move', (event) => {
      if (node.name === 'NewNpcWin' && !Config.g_npcCanMove) return;
      // Such a row scrolls its list instead.
      if (event.target.marks.get('inDiyList') || event.touches.length !== 1) return;
      node.setPosition(node.x + event.x - event.prevX, node.y + event.y - event.prevY);
    });
  }
}
