import { Config } from '../../defs/config';
import { ScrollView } from '../../engine/controls/scroll-view';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';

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
      if (event.touches.length !== 1 || this.scrolls(event.target)) return;
      const from = node.toLocal({ x: event.prevX, y: event.prevY });
      const to = node.toLocal(event);
      node.setPosition(node.x + (to.x - from.x) * node.scaleX, node.y + (to.y - from.y) * node.scaleY);
    });
  }

  /** Whether a drag there moves a list instead. */
  private scrolls(target: Node) {
    if (target.marks.get('inDiyList')) return true;
    for (let at: Node | null = target; at && at !== this.node; at = at.parent) {
      const { x = 0, y = 0 } = at.get(ScrollView)?.furthest ?? {};
      if (x || y) return true;
    }
    return false;
  }
}
