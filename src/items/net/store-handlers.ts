import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { onShowTip } from '../../ui/alert';
import { addItemNewBag, isInBag } from '../lists/bag';
import { findItem } from '../lists/item-list';
import { takeAnsweredRequest, takeRequestForItem, withPendingMoves } from '../lists/requests-in-flight';
import { addStoreItems, delStoreItems, showNewStore } from '../lists/warehouse';

/** Bit of the record that tells one kind of warehouse from the other. */
const FIRST_KIND = 1 << 30;

function showList({ record, tag, body: { most, items: told } }: Message<ReceivedBodies[typeof SM.STORAGEVIEW]>) {
  const items = withPendingMoves(told);
  if (most !== null) Config.g_StoreLimitCount = most;
  Config.g_StoreType = record & FIRST_KIND ? 1 : 2;
  Config.g_StoreMaxCount = tag;
  Config.g_StoreCount = items.length;
  Config.g_StoreItemList = items;
  showNewStore();
}

/** An item has left the warehouse. It was taken out of the list when it was asked for, or is still there. */
function takenOut(makeIndex: number) {
  const asked = takeRequestForItem(CM.STORAGEVIEW, makeIndex);
  const stored = findItem(Config.g_StoreItemList, makeIndex);
  addItemNewBag(asked?.item ?? stored);
  if (stored) delStoreItems(makeIndex);
}

/** The bag is full: the item that the player wanted to take out stays in the warehouse. */
function takingOutRefused() {
  const asked = takeAnsweredRequest(CM.STORAGEVIEW);
  // A list that came before the refusal may already contain the item.
  if (asked && !isInBag(asked.item) && !findItem(Config.g_StoreItemList, asked.item.MakeIndex)) {
    Config.g_StoreCount++;
    const isPlaceTaken = Boolean(Config.g_StoreItemList[asked.index]);
    addStoreItems(asked.item, isPlaceTaken ? undefined : asked.index);
  }
  onShowTip('您无法携带更多物品了。');
}

export const storeHandlers: Handlers = {
  [SM.STORAGEVIEW]: (message) => {
    const { record, param, tag, series, raw } = message;
    const isFilledList = raw !== '' && param === raw.length;
    const isEmptyList = raw === '' && tag > 0 && series === 0;
    if (isFilledList || isEmptyList) return showList(message);
    const isAnswer = raw === '' && param === 0;
    if (!isAnswer) return;
    if (record === 0) takingOutRefused();
    else takenOut(record);
  },
};
