import { Config } from '../../defs/config';
import { lift } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { PendingItem } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { addItemNewBag, delBagItems, getBagIndexItems, isInBag } from '../../items/lists/bag';
import { putInFirstEmpty } from '../../items/lists/item-list';
import { askForBag } from '../../items/lists/requests-in-flight';
import { checkItemCanBreakUp } from '../../items/rules/stacks';

/** A thing of the own stall as it is by now: what is found joins its stack there too. */
export const asItIs = (item: TClientItem) => getBagIndexItems(item.MakeIndex) ?? item;

/** The stall counts every stack by its `Dura`. */
const count = (item: TClientItem) => (checkItemCanBreakUp(item) ? item.Dura : 1);

/** Lays an item out on the own stall, with its price. It stays in the bag. */
export function addMyShopItems({ Items, Index, nGold = '', nType = '' }: PendingItem) {
  if (!Items || putInFirstEmpty(Config.g_MyShopList, { Items, Index, nGold, nType }) < 0) return;
  EventMgr.raiseEvent('item_hint', [Items, -count(Items)]);
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** An own item was sold, or is gone otherwise. */
export function delMyShopItems(makeIndex: number) {
  const slot = Config.g_MyShopList.findIndex((one) => one?.Items?.MakeIndex === makeIndex);
  if (slot < 0) return;
  Config.g_MyShopList[slot] = null;
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** The stall is closed: what is left comes back. */
export function stopMyShop() {
  const items = Config.g_MyShopList.flatMap((one) => (one?.Items ? asItIs(one.Items) : []));
  Config.g_MyShopList.fill(null);
  // Who has used or thrown away something of it meanwhile does not get it back.
  if (!items.every(isInBag)) askForBag();
  for (const item of items) {
    addItemNewBag(item);
    EventMgr.raiseEvent('item_hint', [item, count(item)]);
  }
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** Somebody has bought it. */
export function sellMyShopItem(makeIndex: number) {
  delMyShopItems(makeIndex);
  delBagItems(makeIndex);
}

/** An item of the stall that the player looks at was sold. */
export function delLookShopItems(makeIndex: number) {
  const sold = Config.G_BaiTanData?.Item.find((item) => item.MakeIndex === makeIndex);
  if (sold) sold.MakeIndex = 0;
  EventMgr.raiseEvent('Update_Look_S_List');
}

/** The line was cut, and the own stall with it. */
export function forgetStalls() {
  Config.g_MyShopList.fill(null);
  lift('stall');
  for (const name of ['MyShop', 'OtherShop', 'SetShopItemPrice'] as const) Config.MainScene?.closeWindow(name);
}
