import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import { Button } from '../../engine/button';
import { EventMgr } from '../../engine/event-bus';
import type { Node, Point } from '../../engine/node';
import type { ItemTap, Tap } from '../markup/instructions';
import { closeBubbles } from '../talk/bubble';
import { onCmdClick } from '../talk/commands';
import { onHitTextClick, showTip } from '../talk/hints';

/** A place on a page, whose own places count from its middle. */
export const topLeftPointToCenterPoint = ({ x, y }: Point, { width, height }: Node): Point => ({
  x: x - width / 2,
  y: height / 2 - y,
});

/** Puts a node on a page, by its upper left corner or by its middle. */
export function put(page: Node, node: Node, { x, y, centred }: Point & { readonly centred?: boolean }) {
  node.setAnchor(centred ? 0.5 : 0, centred ? 0.5 : 1);
  const place = topLeftPointToCenterPoint({ x, y }, page);
  node.setPosition(place.x, place.y);
  return page.addChild(node);
}

function tellOfItem({ item, isShown }: ItemTap) {
  if (isShown) {
    Config.g_OpenIdx = OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN;
    Config.g_MoveItems.Items = item;
  }
  EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [item]);
}

/** As soon as the node is touched, it does all that its taps say. */
export function answer(node: Node, taps: readonly Tap[]) {
  if (taps.length === 0) return;
  node.need(Button);
  let isKnown = false;
  node.on('touch-start', (touch) => {
    closeBubbles();
    for (const tap of taps) {
      if (tap.kind === 'item') tellOfItem(tap);
      else if (tap.kind === 'command') onCmdClick(tap.text);
      else if (tap.kind === 'tip') showTip(node, tap.text);
      else onHitTextClick(tap.text, isKnown, touch);
    }
    isKnown = true;
  });
}
