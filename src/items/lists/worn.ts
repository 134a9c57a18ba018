import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import { possibleSlots } from '../rules/slots';
import { checkItemCanBreakUp } from '../rules/stacks';
import { updateCountIfTeleportStone } from './bag';
import { emptyItemList, findItem, indexOfItem } from './item-list';
import { updateBoxItem } from './npc-boxes';
import { updateRequestedItem } from './requests-in-flight';
import { updateStoredItem } from './warehouse';

/** Empties the list of worn items. */
export function intUserItems(count = Config.HighTUseItems + 1) {
  Config.g_UserItemList = emptyItemList(count);
}

/** Finds a worn item by its `MakeIndex`. */
export const getUserItems = (makeIndex: number) => findItem(Config.g_UserItemList, makeIndex);

const isFashionSlot = (slot: number) => slot >= U_Type.FASHIONDRESS && slot <= U_Type.FASHIONCHARM;

/** Updates the views of the player's fashion clothes. */
export function updateFashionViews(slot: number) {
  if (isFashionSlot(slot)) EventMgr.raiseEvent('UPDATEHUMNEWDRESS');
}

/** Updates the jewellery box and the god-bless bag: two windows with more slots for jewellery that is worn. */
export function updateBoxWindows() {
  EventMgr.raiseEvent('UPDATE_SHENGXIAO', [Config.g_UserItemList]);
  EventMgr.raiseEvent('SHOW_SHOUSHI_BOX', [Config.g_UserItemList]);
}

/** Puts an item into a slot. A wildcard such as `U_Type.ANYPOS` stands for the first free one of several slots. */
export function wearItem(item: TClientItem, slotOrWildcard: number) {
  const slots = possibleSlots(slotOrWildcard, item.s);
  const freeSlot = slots.find((slot) => !Config.g_UserItemList[slot]);
  const slot = freeSlot ?? slots[0] ?? slotOrWildcard;
  if (slot < 0 || slot > Config.HighTUseItems) return;
  item.tag = slot;
  Config.g_UserItemList[slot] = item;
  EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
  updateFashionViews(slot);
}

/** Empties a slot after its item was taken off. */
export function clearWornSlot(slot: number) {
  const item = Config.g_UserItemList[slot];
  if (slot >= 0 && slot < Config.g_UserItemList.length) Config.g_UserItemList[slot] = null;
  EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
  // The hat is drawn with the helmet.
  if (slot === U_Type.HELMET) EventMgr.raiseEvent('SHOW_ITEM_ICO', U_Type.HAT);
  updateFashionViews(slot);
  if (item) Animationmodule.removeAniname(`bodyeffect${item.MakeIndex}`);
}

/** Removes a worn item that has gone. False when it isn't worn. */
export function delUserItems(makeIndex: number): boolean {
  const slot = indexOfItem(Config.g_UserItemList, makeIndex);
  if (slot < 0) return false;
  clearWornSlot(slot);
  updateBoxWindows();
  return true;
}

/** Updates the durability of a worn item. */
export function updateUserItemsForIdx(slot: number, dura: number, duraMax: number) {
  const item = Config.g_UserItemList[slot];
  if (item) Object.assign(item, { Dura: dura, DuraMax: duraMax });
}

/** Called when the server sends a new record of an item: replaces the old one wherever the item lies. */
export function updateItems(item: TClientItem) {
  const { g_BagItemsList: bagItems, g_UserItemList: wornItems } = Config;
  const index = indexOfItem(bagItems, item.MakeIndex);
  const slot = indexOfItem(wornItems, item.MakeIndex);
  const previousRecord = bagItems[index];
  if (previousRecord) {
    bagItems[index] = item;
    EventMgr.raiseEvent('updateItemByIndex', index);
    EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
    updateCountIfTeleportStone(item.s.Name);
    const countChange = item.Dura - previousRecord.Dura;
    if (checkItemCanBreakUp(item) && countChange !== 0) EventMgr.raiseEvent('item_hint', [item, countChange]);
  } else if (slot >= 0) {
    wornItems[slot] = Object.assign(item, { tag: slot });
    EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
    updateFashionViews(slot);
    updateBoxWindows();
    EventMgr.raiseEvent('showDuraHum');
  } else {
    updateRequestedItem(item);
    updateStoredItem(item);
    updateBoxItem(item);
  }
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
}
