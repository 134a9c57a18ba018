import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import { distanceMoved, dragThreshold } from '../../engine/controls/drag-threshold';
import { EditBox } from '../../engine/controls/edit-box';
import { input } from '../../engine/controls/input';
import { ScrollView } from '../../engine/controls/scroll-view';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';

/** Size of the upper right corner of a window, which holds its close button. */
const CORNER_SIZE = 52;
/** A finger that moved this far drags the window, and presses nothing on it. */
const MIN_DRAG_DISTANCE = 8;

/** One finger drags the window; any touch brings it to the front. */
export class WindowTouchMove extends Component {
  /** Lets any touch bring the window to the front, and one finger drag it. */
  protected override start() {
    const { node } = this;
    this.onPointer(node, 'touch-start', () => {
      // Windows that stand in a row come to the front together. Any other lies directly in the layer "UIBox".
      const { parent } = node;
      if (parent) Config.MainScene?.touchStartSetIndex(parent.name === 'UIBox' ? node : parent);
    });
    this.onPointer(node, 'touch-move', (event) => {
      // The server decides whether the window of an NPC can be moved.
      if (node.name === 'NewNpcWin' && !Config.g_npcCanMove) return;
      if (input.touchesOn(node).length > 1 || this.blocksDrag(event.target)) return;
      const from = node.toLocal({ x: event.prevX, y: event.prevY });
      const to = node.toLocal(event);
      node.setPosition(node.x + (to.x - from.x) * node.scaleX, node.y + (to.y - from.y) * node.scaleY);
      if (distanceMoved(event) > dragThreshold(event, MIN_DRAG_DISTANCE)) event.capture(node);
    });
  }

  /** Moves the window just so far that its close button lies inside `area`. */
  moveInside(area: Node) {
    const { node } = this;
    const { x, y } = area.toLocal(node.toWorld({ x: node.right, y: node.top }));
    const right = Math.min(area.right, Math.max(area.left + CORNER_SIZE, x));
    const top = Math.min(area.top, Math.max(area.bottom + CORNER_SIZE, y));
    node.setPosition(node.x + right - x, node.y + top - y);
  }

  /**
   * Whether a drag on this part must not move the window: it scrolls, it presses a control, or the part has gone.
   * `inDiyList` marks lists that a server has described.
   */
  private blocksDrag(target: Node) {
    let part: Node | null = target;
    while (part && part !== this.node) {
      const { x = 0, y = 0 } = part.getComponent(ScrollView)?.maxOffset ?? {};
      if (x || y || part.getComponent(Button) || part.getComponent(EditBox) || part.userData.get('inDiyList'))
        return true;
      part = part.parent;
    }
    const isDetached = part === null;
    return isDetached;
  }
}

/** The layer that holds the windows. After the page has changed its size, every close button is still on the screen. */
export class WindowLayer extends Component {
  protected override onResized() {
    for (const window of this.node.findComponents(WindowTouchMove)) window.moveInside(this.node);
  }
}
