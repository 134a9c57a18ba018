import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { isStillWanted } from '../../ui/opening';
import { indexOfItem, putInFirstEmpty } from './item-list';

const redrawWarehouse = () => EventMgr.raiseEvent('SHOW_STORE_ITEM_ICO', Config.g_StoreLimitCount);

/** Puts an item into a slot of the warehouse, or without one into the first empty slot. */
export function addStoreItems(item: TClientItem, slot = -1) {
  const list = Config.g_StoreItemList;
  if (slot >= 0) {
    while (list.length < slot) list.push(null);
    list[slot] = item;
  } else if (putInFirstEmpty(list, item) < 0) list.push(item);
  redrawWarehouse();
}

/** Removes an item from the warehouse. */
export function delStoreItems(makeIndex: number) {
  const slot = indexOfItem(Config.g_StoreItemList, makeIndex);
  if (slot < 0) return;
  Config.g_StoreItemList[slot] = null;
  Config.g_StoreCount--;
  redrawWarehouse();
}

/** Replaces the record of an item that lies in the warehouse, or is on its way there. */
export function updateStoredItem(item: TClientItem) {
  const slot = indexOfItem(Config.g_StoreItemList, item.MakeIndex);
  if (slot < 0) return;
  Config.g_StoreItemList[slot] = item;
  redrawWarehouse();
}

export const notWarehouseFull = () => Config.g_StoreCount >= 0 && Config.g_StoreCount < Config.g_StoreMaxCount;

/** Opens the warehouse, or redraws an open one. One that was closed meanwhile stays closed. */
export function showNewStore() {
  if (isStillWanted('warehouseBg')) Config.MainScene?.open('warehouseBg');
  redrawWarehouse();
}
