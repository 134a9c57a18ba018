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
import {
  autoSetDrugItem,
  drugnullforidx as clearUsedUpPotion,
  initdrugtobag,
  NO_DRUG_SLOT,
  refillDrugSlot,
} from '../lists/drug-bar';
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

/** Removes and returns the item that automatic play was using, if the server's answer is about that one. */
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

/** Called for each new item. A stack that the player has just split off to sell it is offered at the auction. */
function sellSplitStack(item: TClientItem) {
  const { g_auctionBreakUpInfo: awaited } = Config;
  const pieceCount = Math.max(1, splittableCount(item));
  const isAwaited = awaited?.name === item.s.Name && awaited.nums === pieceCount;
  if (!isAwaited) return;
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

/** Replaces the list of the titles that the player can wear. */
const setTitles = (titles: TClientItem[]) => {
  Config.g_IconCList = titles;
  EventMgr.raiseEvent('UPDATEHUMICON');
};

/** Offers for sale are answered only when refused. A refusal that names no item is about the latest offer. */
const onSaleRefused = ({ record: makeIndex }: Message) => {
  const request = takeRequestForItem(CM.SELLOFFITEM, makeIndex) ?? takeRefusedRequest(CM.SELLOFFITEM);
  returnToBag(request?.item);
};

/** Settles a request to merge two stacks. Returns the index of the one to be emptied, −1 when it is gone. */
function settleMerge(ident: number, { record: makeIndex }: Message): number {
  const source = takeAnsweredRequest(ident, makeIndex)?.item;
  return source ? indexOfItem(Config.g_BagItemsList, source.MakeIndex) : -1;
}

/** Two stacks are one now: removes the emptied one. */
function onMerged(ident: number, message: Message) {
  const index = settleMerge(ident, message);
  if (index < 0) return;
  Config.g_BagItemsList[index] = null;
  EventMgr.raiseEvent('updateItemByIndex', index);
}

/** The stack stays where it was, and is shown again if it hasn't left the bag meanwhile. */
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

  [SM.EXTENDBAGSLOT]: ({ record: extraCells }) => {
    const previousCount = Config.g_BagItemsList.length;
    Config.g_extendBagItemCount = Math.min(Math.max(0, extraCells), MAX_EXTRA_CELLS);
    bag.resizeBag();
    if (Config.g_BagItemsList.length < previousCount) bag.loadBagIcons();
    EventMgr.raiseEvent('SHOW_BAG_ITEM_ICO');
  },

  [SM.ADDITEM]: ({ tag: reason, body: item }) => {
    if (reason === TITLE_TAG) return setTitles([...Config.g_IconCList, item]);
    if (reason === NOT_IN_BAG_TAG || isOutdatedRecord(item)) return;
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
    playerAutoHandleItem(item, reason);
    autoSetDrugItem(item);
    sellSplitStack(item);
    EventMgr.raiseEvent('UPDATE_ARMY_BAG');
  },

  [SM.DELITEM]: ({ tag: reason, body: { MakeIndex } }) => {
    if (reason === TITLE_TAG) setTitles(Config.g_IconCList.filter((title) => title.MakeIndex !== MakeIndex));
    else removeEverywhere(MakeIndex);
  },

  [SM.DELITEMS]: ({ tag: reason, body: makeIndexes }) => {
    if (reason === TITLE_TAG) setTitles([]);
    else for (const makeIndex of makeIndexes) removeEverywhere(makeIndex);
  },

  [SM.UPDATEITEM]: ({ body: item }) => updateItems(item),
  [SM.SENDSETTINGGEM_OK]: ({ body: item }) => updateItems(item),

  [SM.EAT_OK]: (message) => {
    releasePlayer('item');
    const { record: makeIndex } = message;
    const item = removeGoneItem(takeRequestForItem(CM.EAT, makeIndex)) ?? takeAutoUsedItem(makeIndex);
    // The answer to an earlier use has settled this one: only the server knows what is left.
    if (!item) requestBagList();
    else {
      refillDrugSlot(item);
      const isUnpacking = autounpack(UNPACK_THRESHOLD, item.s.Name);
      clearUsedUpPotion(item.s.Name);
      if (!isUnpacking) Config.g_DrugButNumber = NO_DRUG_SLOT;
      EventMgr.raiseEvent('SHOWDRUG_ITEMS');
    }
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.EAT_FAIL]: (message) => {
    releasePlayer('item');
    const { record: makeIndex } = message;
    const item = takeRequestForItem(CM.EAT, makeIndex)?.item ?? takeAutoUsedItem(makeIndex);
    returnToBag(item);
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.DROPITEM_SUCCESS]: ({ record: makeIndex }) => {
    const item = removeGoneItem(takeRequestForItem(CM.DROPITEM, makeIndex));
    if (!item) requestBagList();
    EventMgr.raiseEvent('SHOW_BAG_HINT');
  },
  [SM.DROPITEM_FAIL]: ({ record: makeIndex }) => returnToBag(takeRequestForItem(CM.DROPITEM, makeIndex)?.item),

  [SM.OVERLAPITEM_OK]: (message) => onMerged(CM.OVERLAPITEM, message),
  [SM.OVERLAPITEM_FAIL]: (message) => onMergeRefused(CM.OVERLAPITEM, message),
  [SM.OVERLAPDRUG_OK]: (message) => onMerged(CM.OVERLAPDRUG, message),
  [SM.OVERLAPDRUG_FAIL]: (message) => {
    requestBagList();
    onMergeRefused(CM.OVERLAPDRUG, message);
  },

  [SM.PACKAGEITEM_OK]: ({ record: makeIndex, body: item }) => {
    takeAnsweredRequest(CM.PACKAGEITEM, makeIndex);
    bag.addItemNewBag(item);
    sellSplitStack(item);
  },
  [SM.PACKAGEITEM_FAIL]: ({ record: makeIndex }) => {
    if (Config.g_auctionBreakUpInfo) onShowTip('请确保背包至少留有一个以上空位');
    Config.g_auctionBreakUpInfo = null;
    bag.addItemNewBag(takeAnsweredRequest(CM.PACKAGEITEM, makeIndex)?.item);
  },

  [SM.ITEMPRICE]: ({ record: price }) => receivePrice(price),
  [SM.USERSELLITEM_OK]: ({ record: makeIndex }) => {
    const item = removeGoneItem(takeAnsweredRequest(CM.USERSELLITEM, makeIndex));
    if (item) clearUsedUpPotion(item.s.Name);
    EventMgr.raiseEvent('SCREEN_REFRESH_ITEMS');
  },
  [SM.USERSELLITEM_FAIL]: ({ record: makeIndex }) => {
    const item = takeAnsweredRequest(CM.USERSELLITEM, makeIndex)?.item;
    bag.addItemNewBag(item);
    if (item) EventMgr.raiseEvent('SCREEN_ADD_ITEMS', item);
  },
  [SM.SELLITEM_FULL]: onSaleRefused,
  [SM.SELLITEM_FAIL]: onSaleRefused,

  [SM.USERREPAIRITEM_OK]: ({ param: dura, tag: duraMax }) =>
    bag.updateBagItemsDura(Config.g_repairedItem, dura, duraMax),
};
