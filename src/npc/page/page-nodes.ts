import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import { Button } from '../../engine/controls/button';
import type { Node, Point } from '../../engine/tree/node';
import { showItemCard, showOnHover } from '../../items/item-card';
import type { ItemTap, TapAction } from '../markup/instructions';
import { closeBubbles } from '../talk/bubble';
import { markCommand, onCmdClick } from '../talk/commands';
import { onHitTextClick, showTip } from '../talk/hints';

/** Converts a position from the node's upper left corner, y down, into the node's own coordinates. */
export const topLeftPointToCenterPoint = ({ x, y }: Point, { left, top }: Node): Point => ({ x: left + x, y: top - y });

/** Puts a node on a page, by its upper left corner or by its middle. */
export function addToPage(page: Node, node: Node, { x, y, centred }: Point & { readonly centred?: boolean }) {
  node.setAnchor(centred ? 0.5 : 0, centred ? 0.5 : 1);
  const place = topLeftPointToCenterPoint({ x, y }, page);
  node.setPosition(place.x, place.y);
  return page.addChild(node);
}

/** Shows the card of an item. For an item of the player's own, this doesn't change which item he acts on. */
const showItemInfo = ({ item, isDisplayOnly }: ItemTap) =>
  showItemCard(item, isDisplayOnly ? { source: OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN } : {});

/** Runs all `actions` when the player presses the node, or when he releases it. */
export function addTapHandler(
  node: Node,
  actions: readonly TapAction[],
  eventName: 'touch-start' | 'touch-end' = 'touch-start',
) {
  if (actions.length === 0) return;
  node.ensureComponent(Button);
  const itemAction = actions.find((tap) => tap.kind === 'item');
  if (itemAction) showOnHover(node, () => showItemInfo(itemAction));
  for (const action of actions) if (action.kind === 'command') markCommand(node, action.text);
  // An open hint recognises its word by this, even after the page has been drawn again.
  node.userData.set('says', actions.map((tap) => (tap.kind === 'item' ? '' : tap.text)).join());
  let wasTapped = false;
  node.on(eventName, (touch) => {
    if (touch.isStray) return;
    closeBubbles();
    for (const tap of actions) {
      if (tap.kind === 'item') {
        showItemInfo(tap);
        // Otherwise the press would bring the page's window to the front, where it covers the card.
        touch.stopPropagation();
      } else if (tap.kind === 'command') onCmdClick(tap.text);
      else if (tap.kind === 'tip') showTip(node, tap.text);
      else onHitTextClick(node, tap.text, wasTapped, touch);
    }
    wasTapped = true;
  });
}
