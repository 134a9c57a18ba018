import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { CM, SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { _MAKELONG } from '../../net/words';
import { sendAutoItemList } from '../auto-wear';
import { addItemNewBag, delBagItems, getBagIndexItems } from '../lists/bag';
import { takeAnsweredRequest } from '../lists/requests-in-flight';
import {
  clearWornSlot,
  intUserItems,
  updateBoxWindows,
  updateFashionViews,
  updateUserItemsForIdx,
  wearItem,
} from '../lists/worn';
import { logFailure } from '../messages';

/** Value of `tag` with which the server itself returns the item to the bag. */
const RETURNED_BY_SERVER = 10_000;

export const wornHandlers: Handlers = {
  [SM.SENDUSEITEMS]: ({ body: items }) => {
    intUserItems();
    for (const item of items) if (item.tag <= Config.HighTUseItems) Config.g_UserItemList[item.tag] = item;
    // After a lost connection a window may still show what was worn before.
    EventMgr.raiseEvent('SHOW_ITEM_ICO', -1);
    EventMgr.raiseEvent('UPDATEHUMNEWDRESS');
    updateBoxWindows();
  },

  [SM.USERICONLIST]: ({ body: titles }) => {
    Config.g_IconCList = titles;
  },

  [SM.DURACHANGE]: ({ record: dura, param: slot, tag: maxLowWord, series: maxHighWord }) =>
    updateUserItemsForIdx(slot, dura, _MAKELONG(maxLowWord, maxHighWord)),

  [SM.TAKEON_OK]: ({ record: makeIndex }) => {
    const request = takeAnsweredRequest(CM.TAKEONITEM, makeIndex);
    if (request) {
      // A list of the bag may have brought it back meanwhile. A title stays there while it is worn.
      const isTitle = request.index === U_Type.ICON;
      if (!isTitle && getBagIndexItems(request.item.MakeIndex)) delBagItems(request.item.MakeIndex);
      wearItem(request.item, request.index);
    }
    EventMgr.raiseEvent('UPDATEHUM');
    updateBoxWindows();
    Config.MainScene?.closeWindow('ScreenWin');
    sendAutoItemList(request?.item.MakeIndex ?? makeIndex);
  },

  [SM.TAKEON_FAIL]: ({ record: makeIndex, tag: reason }) => {
    const request = takeAnsweredRequest(CM.TAKEONITEM, makeIndex);
    // A title never left its list.
    if (reason !== RETURNED_BY_SERVER && request?.index !== U_Type.ICON) addItemNewBag(request?.item);
    logFailure('穿戴失败');
    EventMgr.raiseEvent('SHOW_ITEM_ICO', -1);
    if (request) updateFashionViews(request.index);
    sendAutoItemList(request?.item.MakeIndex ?? makeIndex);
  },

  /** The server puts something on the player. */
  [SM.TAKEONITEM]: ({ record: makeIndex, param: slot }) => {
    const item = getBagIndexItems(makeIndex);
    if (!item) return;
    delBagItems(makeIndex);
    wearItem(item, slot);
    EventMgr.raiseEvent('UPDATEHUM');
    updateBoxWindows();
  },

  [SM.TAKEOFF_OK]: ({ record: makeIndex, param: slotFromOne }) => {
    const request = takeAnsweredRequest(CM.TAKEOFFITEM, makeIndex);
    const namedSlot = slotFromOne - 1;
    const slot = Config.g_UserItemList[namedSlot] ? namedSlot : request?.index;
    if (slot === undefined) return;
    clearWornSlot(slot);
    Config.g_takeoffData.delete(slot);
    updateBoxWindows();
  },

  [SM.TAKEOFF_FAIL]: ({ record: makeIndex }) => {
    const request = takeAnsweredRequest(CM.TAKEOFFITEM, makeIndex);
    const slot = request?.index ?? -1;
    const draggedItem = Config.g_takeoffData.get(slot);
    Config.g_takeoffData.delete(slot);
    if (draggedItem && !Config.g_UserItemList[slot]) Config.g_UserItemList[slot] = draggedItem;
    // It may have been dragged out of sight.
    EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
    updateBoxWindows();
    logFailure('脱物品失败');
    updateFashionViews(slot);
  },

  /** The server takes something off the player. */
  [SM.TAKEOFFITEM]: ({ param: slot }) => {
    clearWornSlot(slot);
    updateBoxWindows();
  },
};
