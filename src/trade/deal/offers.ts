import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { addItemNewBag } from '../../items/lists/bag';
import { indexOfItem, putInFirstEmpty } from '../../items/lists/item-list';
import { stackCount } from '../../items/rules/stacks';

/**
 * Adds an item to the player's offer in a deal, and shows on the main screen that it has left the bag. Returns true if
 * the offer was full, and the item not added.
 */
export function addJiaoYiItems(item: TClientItem): boolean {
  if (putInFirstEmpty(Config.g_MyJiaoYiList, item) < 0) return true;
  EventMgr.raiseEvent('item_hint', [item, -stackCount(item)]);
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
  return false;
}

/** Removes an item from the player's offer in a deal, and shows on the main screen that he has it back. */
export function delJiaoYiItems(makeIndex: number) {
  const index = indexOfItem(Config.g_MyJiaoYiList, makeIndex);
  const item = Config.g_MyJiaoYiList[index];
  if (!item) return;
  EventMgr.raiseEvent('item_hint', [item, stackCount(item)]);
  Config.g_MyJiaoYiList[index] = null;
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
}

/** Clears the player's offer in a deal, and returns its items to the bag. The main screen names them (`item_hint`). */
export function closeJiaoYi() {
  const offeredItems = Config.g_MyJiaoYiList.filter((item) => item !== null);
  Config.g_MyJiaoYiList.fill(null);
  for (const item of offeredItems) {
    EventMgr.raiseEvent('item_hint', [item, stackCount(item)]);
    addItemNewBag(item);
  }
}

/** Adds an item to the other player's offer. */
export function addHumJiaoYiItems(item: TClientItem) {
  putInFirstEmpty(Config.g_HumJiaoYiList, item);
  EventMgr.raiseEvent('UPDATE_HUM_LIST_REFRESH');
}

/** Removes an item from the other player's offer. */
export function delHumJiaoYiItems(makeIndex: number) {
  const index = indexOfItem(Config.g_HumJiaoYiList, makeIndex);
  if (index >= 0) Config.g_HumJiaoYiList[index] = null;
  EventMgr.raiseEvent('UPDATE_HUM_LIST_REFRESH');
}
