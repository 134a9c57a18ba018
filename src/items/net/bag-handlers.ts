import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import { releasePlayer } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { ItemRequest } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { onShowTip } from '../../ui/alert';
import { playerAutoHandleItem } from '../auto-wear';
import * as bag from '../lists/bag';
import { autoSetDrugItem, drugnullforidx, initdrugtobag, refillDrugSlot } from '../lists/drug-bar';
import { delHeroBagItems, getHeroBagItem } from '../lists/hero';
import { indexOfItem } from '../lists/item-list';
import { removeBoxItem, updateBoxesFromBag } from '../lists/npc-boxes';
import { receivePrice } from '../lists/price-requests';
import {
  dropRequests,
  isJustStored,
  isOutdatedRecord,
  receiveBagList,
  requestBagList,
  takeAnsweredRequest,
  takeRefusedRequest,
  takeRequestForItem,
  updateRequestedItem,
} from '../lists/requests-in-flight';
import { autounpack } from '../lists/unpack';
import { delStoreItems } from '../lists/warehouse';
import { delUserItems, updateItems } from '../lists/worn';
import { splittableCount } from '../rules/stacks';

/** Values of `tag` for items that do not come into the bag. */
const TITLE_TAG = 1;
const NOT_IN_BAG_TAG = 9;

/** When only this many pieces of an item are left, its next pack is opened. */
const UNPACK_THRESHOLD = 2;

/** Removes and returns the item that the assistant was using, if the answer is about that one. */
function takeAutoUsedItem(makeIndex: number): TClientItem | null {
  const { Items } = Config.g_AutoItems;
  if (Items?.MakeIndex !== makeIndex) return null;
  Config.g_AutoItems.Items = null;
  return Items;
}

/**
 * Returns the item of a granted request. The item was used, dropped or sold: if a list that came before the answer has
 * put it back into the bag, it is removed again.
 */
function removeGoneItem(request: ItemRequest | null): TClientItem | undefined {
  if (request?.isBack) bag.delBagItems(request.item.MakeIndex);
  return request?.item;
}

/**
 * Called when a request was refused: puts its item back into the bag. When an earlier answer has settled this request,
 * only the server knows what is left.
 */
function returnToBag(item: TClientItem | null | undefined) {
  if (item) bag.addItemNewBag(item);
  else requestBagList();
}

/** Offers a new stack for sale if the player has split it off for that. */
function sellSplitStack(item: TClientItem) {
  const split = Config.g_auctionBreakUpInfo;
  if (!split || split.name !== item.s.Name || split.nums !== Math.max(1, splittableCount(item))) return;
  Config.g_auctionBreakUpInfo = null;
  EventMgr.raiseEvent('SENDWORDSHELVESONITEMBREAKUP', item.MakeIndex);
}

/** Called when an item is gone for good: removes it wherever it lies. */
function removeEverywhere(makeIndex: number) {
  bag.delBagItems(makeIndex);
  delUserItems(makeIndex);
  delStoreItems(makeIndex);
  removeBoxItem(makeIndex);
  dropRequests(makeIndex);
  EventMgr.raiseEvent('ITEM_GONE', makeIndex);
}

const setTitles = (titles: TClientItem[]) => {
  Config.g_IconCList = titles;
  EventMgr.raiseEvent('UPDATEHUMICON');
};

/** Offers for sale are answered only when refused. A refusal that names no item is about the latest offer. */
const onSaleRefused = ({ record }: Message) => {
  const request = takeRequestForItem(CM.SELLOFFITEM, record) ?? takeRefusedRequest(CM.SELLOFFITEM);
  returnToBag(request?.item);
};

/** Settles a request to merge two stacks. Returns the index of the one to be emptied, −1 when it is gone. */
function settleMerge(ident: number, { record }: Message): number {
  const source = takeAnsweredRequest(ident, record)?.item;
  return source ? indexOfItem(Config.g_BagItemsList, source.MakeIndex) : -1;
}

/** Two stacks are one now: removes the emptied one. */
function onMerged(ident: number, message: Message) {
  const index = settleMerge(ident, message);
  if (index < 0) return;
  Config.g_BagItemsList[index] = null;
  EventMgr.raiseEvent('updateItemByIndex', index);
}

/** The stack stays where it was, and is shown again. */
function onMergeRefused(ident: number, message: Message) {
  const index = settleMerge(ident, message);
  EventMgr.raiseEvent('updateItemByIndex', index < 0 ? undefined : index);
}

/** Limit for the number of cells that the server adds to the bag. */
const MAX_EXTRA_CELLS = 1000;

/** Messages about the bag, and answers to requests about its items. */
export const bagHandlers: Handlers = {
  [SM.BAGITEMS]: ({ body: items }) => {
    const itemsInBag = receiveBagList(items);
    bag.intBagList();
    updateBoxesFromBag(items);
    for (const item of itemsInBag) {
      delStoreItems(item.MakeIndex);
      bag.getItemNewBag(item, true);
    }
    if (Config.g_OpenBag) EventMgr.raiseEvent('SHOW_BAG_ITEM_ICO');
    bag.loadBagIcons();
    if (!Config.BagDataIsInit) initdrugtobag();
    Config.BagDataIsInit = true;
    releasePlayer('item');
  },

  [SM.EXTENDBAGSLOT]: ({ record }) => {
    const previousCount = Config.g_BagItemsList.length;
    Config.g_extendBagItemCount = Math.min(Math.max(0, record), MAX_EXTRA_CELLS);
    bag.resizeBag();
    if (Config.g_BagItemsList.length < previousCount) bag.loadBagIcons();
    EventMgr.raiseEvent('SHOW_BAG_ITEM_ICO');
  },

  [SM.ADDITEM]: ({ tag, body: item }) => {
    if (tag === TITLE_TAG) return setTitles([...Config.g_IconCList, item]);
    if (tag === NOT_IN_BAG_TAG || isOutdatedRecord(item)) return;
    if (isJustStored(item)) return updateItems(item);
    // An item lies in one place only: it leaves the warehouse, the hero's bag and the player's equipment.
    delStoreItems(item.MakeIndex);
    if (getHeroBagItem(item.MakeIndex)) delHeroBagItems(item.MakeIndex);
    delUserItems(item.MakeIndex);
    const slot = Config.g_DrugButNumber;
    if (Config.g_DrugItemsList[slot]?.s.Name === item.s.Name) Config.g_DrugItemsList[slot] = item;
    // An item that only the client has removed from the bag comes back in its present state.
    const previousRecord = bag.getBagIndexItems(item.MakeIndex);
    // If a list has already put the item back, the answer to its request must not remove it any more.
    if (previousRecord) updateRequestedItem(item);
    if (previousRecord && previousRecord.Dura !== item.Dura) updateItems(item);
    else bag.loadBagItemIcon2(item);
    playerAutoHandleItem(item, tag);
    autoSetDrugItem(item);
    sellSplitStack(item);
    EventMgr.raiseEvent('UPDATE_ARMY_BAG');
  },

  [SM.DELITEM]: ({ tag, body: { MakeIndex } }) => {
    if (tag === TITLE_TAG) setTitles(Config.g_IconCList.filter((title) => title.MakeIndex !== MakeIndex));
    else removeEverywhere(MakeIndex);
  },

  [SM.DELITEMS]: (message) => {
    if (message.tag === TITLE_TAG) setTitles([]);
    else for (const makeIndex of message.body) removeEverywhere(makeIndex);
  },

  [SM.UPDATEITEM]: ({ body: item }) => updateItems(item),
  [SM.SENDSETTINGGEM_OK]: ({ body: item }) => updateItems(item),

  [SM.EAT_OK]: (message) => {
    releasePlayer('item');
    const item = removeGoneItem(takeRequestForItem(CM.EAT, message.record)) ?? takeAutoUsedItem(message.record);
    // The answer to an earlier use has settled this one: only the server knows what is left.
    if (!item) requestBagList();
    else {
      refillDrugSlot(item);
      const isUnpacking = autounpack(UNPACK_THRESHOLD, item.s.Name);
      drugnullforidx(item.s.Name);
      if (!isUnpacking) Config.g_DrugButNumber = -1;
      EventMgr.raiseEvent('SHOWDRUG_ITEMS');
    }
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.EAT_FAIL]: (message) => {
    releasePlayer('item');
    const item = takeRequestForItem(CM.EAT, message.record)?.item ?? takeAutoUsedItem(message.record);
    returnToBag(item);
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.DROPITEM_SUCCESS]: ({ record }) => {
    const item = removeGoneItem(takeRequestForItem(CM.DROPITEM, record));
    if (!item) requestBagList();
    EventMgr.raiseEvent('SHOW_BAG_HINT');
  },
  [SM.DROPITEM_FAIL]: ({ record }) => returnToBag(takeRequestForItem(CM.DROPITEM, record)?.item),

  [SM.OVERLAPITEM_OK]: (message) => onMerged(CM.OVERLAPITEM, message),
  [SM.OVERLAPITEM_FAIL]: (message) => onMergeRefused(CM.OVERLAPITEM, message),
  [SM.OVERLAPDRUG_OK]: (message) => onMerged(CM.OVERLAPDRUG, message),
  [SM.OVERLAPDRUG_FAIL]: (message) => {
    requestBagList();
    onMergeRefused(CM.OVERLAPDRUG, message);
  },

  [SM.PACKAGEITEM_OK]: ({ record, body: item }) => {
    takeAnsweredRequest(CM.PACKAGEITEM, record);
    bag.addItemNewBag(item);
    sellSplitStack(item);
  },
  [SM.PACKAGEITEM_FAIL]: ({ record }) => {
    if (Config.g_auctionBreakUpInfo) onShowTip('请确保背包至少留有一个以上空位');
    Config.g_auctionBreakUpInfo = null;
    bag.addItemNewBag(takeAnsweredRequest(CM.PACKAGEITEM, record)?.item);
  },

  [SM.ITEMPRICE]: ({ record: price }) => receivePrice(price),
  [SM.USERSELLITEM_OK]: ({ record }) => {
    const item = removeGoneItem(takeAnsweredRequest(CM.USERSELLITEM, record));
    if (item) drugnullforidx(item.s.Name);
    EventMgr.raiseEvent('SCREEN_REFRESH_ITEMS');
  },
  [SM.USERSELLITEM_FAIL]: (message) => {
    const item = takeAnsweredRequest(CM.USERSELLITEM, message.record)?.item;
    bag.addItemNewBag(item);
    if (item) EventMgr.raiseEvent('SCREEN_ADD_ITEMS', item);
  },
  [SM.SELLITEM_FULL]: onSaleRefused,
  [SM.SELLITEM_FAIL]: onSaleRefused,

  [SM.USERREPAIRITEM_OK]: ({ param: dura, tag: duraMax }) =>
    bag.updateBagItemsDura(Config.g_repairedItem, dura, duraMax),
};
