import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { isStillWanted } from '../../ui/opening';
import { placeOf, putInFirstEmpty } from './item-list';

const redraw = () => EventMgr.raiseEvent('SHOW_STORE_ITEM_ICO', Config.g_StoreLimitCount);

/** Puts an item into a slot of the warehouse, or without one into the first empty place. */
export function addStoreItems(item: TClientItem, slot = -1) {
  const list = Config.g_StoreItemList;
  if (slot >= 0) {
    while (list.length < slot) list.push(null);
    list[slot] = item;
  } else if (putInFirstEmpty(list, item) < 0) list.push(item);
  redraw();
}

export function delStoreItems(makeIndex: number) {
  const slot = placeOf(Config.g_StoreItemList, makeIndex);
  if (slot < 0) return;
  Config.g_StoreItemList[slot] = null;
  Config.g_StoreCount--;
  redraw();
}

/** Replaces the record of an item that lies in the warehouse, or is on its way there. */
export function renewStored(item: TClientItem) {
  const slot = placeOf(Config.g_StoreItemList, item.MakeIndex);
  if (slot < 0) return;
  Config.g_StoreItemList[slot] = item;
  redraw();
}

export const notWarehouseFull = () => Config.g_StoreCount >= 0 && Config.g_StoreCount < Config.g_StoreMaxCount;

/** Opens the warehouse, or draws an open one again. One that was closed meanwhile stays closed. */
export function showNewStore() {
  if (isStillWanted('warehouseBg')) Config.MainScene?.open('warehouseBg');
  redraw();
}
