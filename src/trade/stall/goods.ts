import { Config } from '../../defs/config';
import { releasePlayer } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { PendingItem } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { addItemNewBag, delBagItems, getBagIndexItems, isInBag } from '../../items/lists/bag';
import { putInFirstEmpty } from '../../items/lists/item-list';
import { askForBag } from '../../items/lists/requests-in-flight';
import { checkItemCanBreakUp } from '../../items/rules/stacks';

/** The current state of an item on the player's stall: its stack may have grown meanwhile. */
export const currentItem = (item: TClientItem) => getBagIndexItems(item.MakeIndex) ?? item;

/** The stall counts every stack by its `Dura`. */
const stallCount = (item: TClientItem) => (checkItemCanBreakUp(item) ? item.Dura : 1);

/** Puts an item on the player's stall, with its price. The item stays in the bag. */
export function addMyShopItems({ Items, Index, nGold = '', nType = '' }: PendingItem) {
  if (!Items || putInFirstEmpty(Config.g_MyShopList, { Items, Index, nGold, nType }) < 0) return;
  EventMgr.raiseEvent('item_hint', [Items, -stallCount(Items)]);
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** Removes an item from the player's stall, because it was sold or the player no longer has it. */
export function delMyShopItems(makeIndex: number) {
  const slot = Config.g_MyShopList.findIndex((one) => one?.Items?.MakeIndex === makeIndex);
  if (slot < 0) return;
  Config.g_MyShopList[slot] = null;
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** Closes the player's stall, and returns the unsold items to the bag. */
export function stopMyShop() {
  const items: TClientItem[] = [];
  for (const good of Config.g_MyShopList) if (good?.Items) items.push(currentItem(good.Items));
  Config.g_MyShopList.fill(null);
  // Items that the player has used or thrown away meanwhile must not return, so the server is asked for the whole bag.
  if (!items.every(isInBag)) askForBag();
  for (const item of items) {
    addItemNewBag(item);
    EventMgr.raiseEvent('item_hint', [item, stallCount(item)]);
  }
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** Another player has bought the item: removes it from the stall and from the bag. */
export function sellMyShopItem(makeIndex: number) {
  delMyShopItems(makeIndex);
  delBagItems(makeIndex);
}

/** Removes a sold item from the stall that the player is looking at. */
export function delLookShopItems(makeIndex: number) {
  const sold = Config.G_BaiTanData?.Item.find((item) => item.MakeIndex === makeIndex);
  if (sold) sold.MakeIndex = 0;
  EventMgr.raiseEvent('Update_Look_S_List');
}

/** Runs at every login. The player's stall has ended with the former connection. */
export function forgetStalls() {
  Config.g_MyShopList.fill(null);
  releasePlayer('stall');
  for (const name of ['MyShop', 'OtherShop', 'SetShopItemPrice'] as const) Config.MainScene?.closeWindow(name);
}
