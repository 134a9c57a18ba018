import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { onShowTip } from '../../ui/alert';
import { addItemNewBag, isInBag } from '../lists/bag';
import { findItem } from '../lists/item-list';
import { applyPendingMoves, takeAnsweredRequest, takeRequestForItem } from '../lists/requests-in-flight';
import { addStoreItems, delStoreItems, showNewStore } from '../lists/warehouse';

/** Bit of the record that is set for the first of the two kinds of warehouses. */
const FIRST_KIND_BIT = 1 << 30;

/** Called when the server lists the warehouse: shows its items. */
function onWarehouseList(message: Message<ReceivedBodies[typeof SM.STORAGEVIEW]>) {
  const { record: flags, tag: slotCount, body } = message;
  const items = applyPendingMoves(body.items);
  if (body.maxSlots !== null) Config.g_StoreLimitCount = body.maxSlots;
  // Requests that move items must name the kind of warehouse.
  Config.g_StoreType = flags & FIRST_KIND_BIT ? 1 : 2;
  Config.g_StoreMaxCount = slotCount;
  Config.g_StoreCount = items.length;
  Config.g_StoreItemList = items;
  showNewStore();
}

/** Called when an item has left the warehouse. It was removed from the list with the request, or is still there. */
function onTakenOut(makeIndex: number) {
  const request = takeRequestForItem(CM.STORAGEVIEW, makeIndex);
  const storedItem = findItem(Config.g_StoreItemList, makeIndex);
  addItemNewBag(request?.item ?? storedItem);
  if (storedItem) delStoreItems(makeIndex);
}

/** Called when the bag is full: the item that the player wanted to take out stays in the warehouse. */
function onTakingOutRefused() {
  const request = takeAnsweredRequest(CM.STORAGEVIEW);
  // A list that came before the refusal may already contain the item.
  if (request && !isInBag(request.item) && !findItem(Config.g_StoreItemList, request.item.MakeIndex)) {
    Config.g_StoreCount++;
    const isSlotTaken = Boolean(Config.g_StoreItemList[request.index]);
    addStoreItems(request.item, isSlotTaken ? undefined : request.index);
  }
  onShowTip('您无法携带更多物品了。');
}

export const warehouseHandlers: Handlers = {
  [SM.STORAGEVIEW]: (message) => {
    const { record: makeIndex, param: textLength, tag: slotCount, series: itemCount, raw } = message;
    // The same message lists the warehouse, and answers when an item is taken out.
    const isFilledList = raw !== '' && textLength === raw.length;
    const isEmptyList = raw === '' && slotCount > 0 && itemCount === 0;
    if (isFilledList || isEmptyList) return onWarehouseList(message);
    const isAnswer = raw === '' && textLength === 0;
    if (!isAnswer) return;
    const isRefused = makeIndex === 0;
    if (isRefused) onTakingOutRefused();
    else onTakenOut(makeIndex);
  },
};
