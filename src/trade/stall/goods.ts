import { Config } from '../../defs/config';
import { releasePlayer } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { PendingItem } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { addItemNewBag, delBagItems, getBagIndexItems, isInBag } from '../../items/lists/bag';
import { putInFirstEmpty } from '../../items/lists/item-list';
import { requestBagList } from '../../items/lists/requests-in-flight';
import { checkItemCanBreakUp } from '../../items/rules/stacks';

/** The current state of an item on the player's stall: its stack may have grown meanwhile. */
export const currentItem = (item: TClientItem) => getBagIndexItems(item.MakeIndex) ?? item;

/** The number of pieces on the stall, which is the `Dura` of every stack. */
const stallItemCount = (item: TClientItem) => (checkItemCanBreakUp(item) ? item.Dura : 1);

/**
 * Puts an item on the player's stall, with its price. It stays in the bag, at `Index`, though a line on the main screen
 * reports it as given away.
 */
export function addMyShopItems({ Items, Index, nGold = '', nType = '' }: PendingItem) {
  if (!Items || putInFirstEmpty(Config.g_MyShopList, { Items, Index, nGold, nType }) < 0) return;
  EventMgr.raiseEvent('item_hint', [Items, -stallItemCount(Items)]);
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** The place of an item on the player's stall, −1 for none. */
const findSlot = (makeIndex: number) =>
  Config.g_MyShopList.findIndex((stallItem) => stallItem?.Items?.MakeIndex === makeIndex);

export const isOnMyStall = (makeIndex: number) => findSlot(makeIndex) >= 0;

/** Removes an item from the player's stall, because it was sold or the player no longer has it. */
export function delMyShopItems(makeIndex: number) {
  const slot = findSlot(makeIndex);
  if (slot < 0) return;
  Config.g_MyShopList[slot] = null;
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** Closes the player's stall, and returns the unsold items to the bag. The main screen names them (`item_hint`). */
export function stopMyShop() {
  const unsoldItems: TClientItem[] = [];
  for (const stallItem of Config.g_MyShopList) if (stallItem?.Items) unsoldItems.push(currentItem(stallItem.Items));
  Config.g_MyShopList.fill(null);
  // Items that the player has used or thrown away meanwhile must not return, so the server is asked for the whole bag.
  if (!unsoldItems.every(isInBag)) requestBagList();
  for (const item of unsoldItems) {
    addItemNewBag(item);
    EventMgr.raiseEvent('item_hint', [item, stallItemCount(item)]);
  }
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** Called when another player has bought an item: removes it from the player's stall and bag. */
export function removeSoldItem(makeIndex: number) {
  delMyShopItems(makeIndex);
  delBagItems(makeIndex);
}

/** Removes a sold item from the stall that the player is looking at. */
export function delLookShopItems(makeIndex: number) {
  const soldItem = Config.G_BaiTanData?.Item.find((item) => item.MakeIndex === makeIndex);
  // Without a `MakeIndex`, its slot is shown as empty.
  if (soldItem) soldItem.MakeIndex = 0;
  EventMgr.raiseEvent('Update_Look_S_List');
}

/** Called at every login. The player's stall has ended with the previous connection. */
export function resetStalls() {
  Config.g_MyShopList.fill(null);
  releasePlayer('stall');
  for (const name of ['MyShop', 'OtherShop', 'SetShopItemPrice'] as const) Config.MainScene?.closeWindow(name);
}
