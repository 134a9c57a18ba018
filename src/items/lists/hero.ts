import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import type { Packet } from '../../net/message';
import { clearChosenItem } from '../item-card';
import { emptyItemList, findItem, indexOfItem, NO_ITEM, putInFirstEmpty } from './item-list';
import { sendItemRequest } from './requests-in-flight';

/** What events about the hero's items name in place of a slot when all are to be drawn again. */
const ALL_SLOTS = -1;

/** Empties the list of the hero's bag. */
export function intHeroBagList() {
  Config.g_HeroBagItemsList = emptyItemList(Config.MAXBAGITEM);
}

/** Counts the items in the hero's bag again. A request may have changed the count before its answer. */
export function recountHeroBag() {
  Config.g_HeroBagCount = Config.g_HeroBagItemsList.filter((item) => item !== null).length;
}

export const getHeroBagItem = (makeIndex: number) => findItem(Config.g_HeroBagItemsList, makeIndex);

/** Puts an item into the hero's bag, unless it is there already: some stay while the server is asked about them. */
export function heroAddItem(item: TClientItem | null | undefined) {
  if (!item?.s.Name) return;
  if (!getHeroBagItem(item.MakeIndex)) putInFirstEmpty(Config.g_HeroBagItemsList, item);
  recountHeroBag();
  if (Config.g_OpenHeroBag) EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
}

/** Removes an item from the hero's bag. */
export function delHeroBagItems(makeIndex: number) {
  if (makeIndex === NO_ITEM) return;
  const index = indexOfItem(Config.g_HeroBagItemsList, makeIndex);
  if (index >= 0) Config.g_HeroBagItemsList[index] = null;
  recountHeroBag();
  EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
}

/**
 * Sends a request for which an item leaves the hero's bag; a refusal brings it back. `wornSlot` is for one to be
 * put on. False when the item isn't there.
 */
export function sendAndTakeFromHeroBag(item: TClientItem, request: Packet, wornSlot = -1): boolean {
  const bagItem = getHeroBagItem(item.MakeIndex);
  if (!bagItem || !sendItemRequest(request, bagItem, wornSlot)) return false;
  clearChosenItem();
  delHeroBagItems(item.MakeIndex);
  return true;
}

/** Called when two stacks were merged: removes the emptied one and closes all gaps in the list. */
export function removeEmptiedStack(makeIndex: number) {
  const list = Config.g_HeroBagItemsList;
  const remainingItems = list.filter((item) => item !== null && item.MakeIndex !== makeIndex);
  Config.g_HeroBagItemsList = [...remainingItems, ...emptyItemList(list.length - remainingItems.length)];
  recountHeroBag();
  if (Config.g_OpenHeroBag) EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
}

/** Removes an item that the hero wears. */
export function delHeroItems(makeIndex: number) {
  if (makeIndex === NO_ITEM) return;
  const slot = indexOfItem(Config.g_HeroItemList, makeIndex);
  if (slot >= 0) Config.g_HeroItemList[slot] = null;
  EventMgr.raiseEvent('SHOW_HEROITEM_ICO', ALL_SLOTS);
}

/** Replaces the record of an item that the hero has in his bag or wears. */
export function updateHeroItems(item: TClientItem) {
  const index = indexOfItem(Config.g_HeroBagItemsList, item.MakeIndex);
  const slot = indexOfItem(Config.g_HeroItemList, item.MakeIndex);
  if (index >= 0) {
    Config.g_HeroBagItemsList[index] = item;
    EventMgr.raiseEvent('Show_HeroBag_Item_ico', ALL_SLOTS);
  } else if (slot >= 0) {
    Config.g_HeroItemList[slot] = Object.assign(item, { tag: slot });
    EventMgr.raiseEvent('SHOW_HEROITEM_ICO', slot);
    EventMgr.raiseEvent('UPDATEHERONEWDRESS');
  }
}
