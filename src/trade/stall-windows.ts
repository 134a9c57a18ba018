import type { Node } from '../engine/node';
import { type Prefab, prefabs } from '../engine/prefab';
import { uiBox } from '../ui/ui-box';
import { publicLayoutNode } from '../ui/window-row';

/**
 * Opens the player's own stall, or closes it when it stands open. The window fills itself.
 * @public
 */
export function MyShopHandler(parent: Node, myShop: Prefab) {
  const open = parent.child('MyShop');
  if (open) return open.destroy();
  const shop = parent.addChild(myShop.make());
  shop.setPosition(shop.width, 0);
}

/**
 * Opens the stall of another player, or closes it.
 * @public
 */
export function otherShop() {
  const open = publicLayoutNode()?.child('OtherShop');
  if (open) return open.destroy();
  prefabs.load('prefab/BaiTan/OtherShop', (found) => {
    const row = publicLayoutNode();
    if (!found || !row || row.child('OtherShop')) return;
    row.addChild(found.make());
  });
}

/**
 * Opens the window in which a price is set, in the place of an open one.
 * @public
 */
export function showSetShopItemPrice() {
  prefabs.load('prefab/BaiTan/SetShopItemPrice', (found) => {
    uiBox()?.child('SetShopItemPrice')?.destroy();
    if (found) uiBox()?.addChild(found.make());
  });
}
