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
  intUserItems,
  takeOff,
  updateBoxWindows,
  updateFashionViews,
  updateUserItemsForIdx,
  wear,
} from '../lists/worn';
import { logFailure } from '../messages';

/** With this tag the server itself brings the item back. */
const COMES_BACK = 10_000;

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

  [SM.DURACHANGE]: ({ record: dura, param: slot, tag, series }) =>
    updateUserItemsForIdx(slot, dura, _MAKELONG(tag, series)),

  [SM.TAKEON_OK]: ({ record }) => {
    const asked = takeAnsweredRequest(CM.TAKEONITEM, record);
    if (asked) {
      // A list of the bag may have brought it back meanwhile.
      if (getBagIndexItems(asked.item.MakeIndex)) delBagItems(asked.item.MakeIndex);
      wear(asked.item, asked.index);
    }
    EventMgr.raiseEvent('UPDATEHUM');
    updateBoxWindows();
    Config.MainScene?.closeWindow('ScreenWin');
    sendAutoItemList(asked?.item.MakeIndex ?? record);
  },

  [SM.TAKEON_FAIL]: ({ record, tag }) => {
    const asked = takeAnsweredRequest(CM.TAKEONITEM, record);
    // A title never left its list.
    if (tag !== COMES_BACK && asked?.index !== U_Type.ICON) addItemNewBag(asked?.item);
    logFailure('穿戴失败');
    EventMgr.raiseEvent('SHOW_ITEM_ICO', -1);
    if (asked) updateFashionViews(asked.index);
    sendAutoItemList(asked?.item.MakeIndex ?? record);
  },

  /** The server puts something on the player. */
  [SM.TAKEONITEM]: ({ record, param: slot }) => {
    const item = getBagIndexItems(record);
    if (!item) return;
    delBagItems(record);
    wear(item, slot);
    EventMgr.raiseEvent('UPDATEHUM');
    updateBoxWindows();
  },

  [SM.TAKEOFF_OK]: ({ record, param }) => {
    const asked = takeAnsweredRequest(CM.TAKEOFFITEM, record);
    // In this message slots count from 1.
    const namedSlot = param - 1;
    const slot = Config.g_UserItemList[namedSlot] ? namedSlot : asked?.index;
    if (slot === undefined) return;
    takeOff(slot);
    Config.g_takeoffData.delete(slot);
    updateBoxWindows();
  },

  [SM.TAKEOFF_FAIL]: ({ record }) => {
    const asked = takeAnsweredRequest(CM.TAKEOFFITEM, record);
    const slot = asked?.index ?? -1;
    const dragged = Config.g_takeoffData.get(slot);
    Config.g_takeoffData.delete(slot);
    if (dragged && !Config.g_UserItemList[slot]) Config.g_UserItemList[slot] = dragged;
    // It may have been dragged out of sight.
    EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
    updateBoxWindows();
    logFailure('脱物品失败');
    updateFashionViews(slot);
  },

  /** The server takes something off the player. */
  [SM.TAKEOFFITEM]: ({ param: slot }) => {
    takeOff(slot);
    updateBoxWindows();
  },
};
