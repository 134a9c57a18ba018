import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import { distanceMoved, dragThreshold } from '../../engine/controls/drag-threshold';
import { EditBox } from '../../engine/controls/edit-box';
import { ScrollView } from '../../engine/controls/scroll-view';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';

/** Size of the upper right corner of a window, which holds its close button. */
const CORNER = 52;
/** A finger that moved this far drags the window, and presses nothing on it. */
const DRAGS = 8;

/** One finger drags the window; any touch brings it to the front. */
export class WindowTouchMove extends Component {
  protected override start() {
    const { node } = this;
    this.onPointer(node, 'touch-start', () => {
      const { parent } = node;
      if (parent) Config.MainScene?.touchStartSetIndex(parent.name === 'UIBox' ? node : parent);
    });
    this.onPointer(node, 'touch-move', (event) => {
      if (node.name === 'NewNpcWin' && !Config.g_npcCanMove) return;
      if (event.touches.length !== 1 || this.blocksDrag(event.target)) return;
      const from = node.toLocal({ x: event.prevX, y: event.prevY });
      const to = node.toLocal(event);
      node.setPosition(node.x + (to.x - from.x) * node.scaleX, node.y + (to.y - from.y) * node.scaleY);
      if (distanceMoved(event) > dragThreshold(event, DRAGS)) event.capture(node);
    });
  }

  /** Moves the window until its close button lies inside `room`. */
  comeBack(room: Node) {
    const { node } = this;
    const { x, y } = room.toLocal(node.toWorld({ x: node.right, y: node.top }));
    const right = Math.min(room.right, Math.max(room.left + CORNER, x));
    const top = Math.min(room.top, Math.max(room.bottom + CORNER, y));
    node.setPosition(node.x + right - x, node.y + top - y);
  }

  /** Whether a drag on this part must not move the window: it scrolls, it presses a control, or the part has gone. */
  private blocksDrag(target: Node) {
    let part: Node | null = target;
    while (part && part !== this.node) {
      const { x = 0, y = 0 } = part.get(ScrollView)?.furthest ?? {};
      if (x || y || part.get(Button) || part.get(EditBox) || part.marks.get('inDiyList')) return true;
      part = part.parent;
    }
    const hasGone = part === null;
    return hasGone;
  }
}

/** The layer that holds the windows. After the page has changed its size, every close button is still on the screen. */
export class WindowRoom extends Component {
  protected override onResized() {
    for (const window of this.node.all(WindowTouchMove)) window.comeBack(this.node);
  }
}
