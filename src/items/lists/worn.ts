import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import { slotsFor } from '../rules/slots';
import { checkItemCanBreakUp } from '../rules/stacks';
import { countStones } from './bag';
import { emptyPlaces, findItem, placeOf } from './item-list';
import { renewBoxed } from './npc-boxes';
import { renewRequested } from './requests-in-flight';
import { renewStored } from './warehouse';

export function intUserItems(count = Config.HighTUseItems + 1) {
  Config.g_UserItemList = emptyPlaces(count);
}

export const getUserItems = (makeIndex: number) => findItem(Config.g_UserItemList, makeIndex);

const isFashion = (slot: number) => slot >= U_Type.FASHIONDRESS && slot <= U_Type.FASHIONCHARM;

/** Updates the views of the player's fashion clothes. */
export function updateFashionViews(slot: number) {
  if (isFashion(slot)) EventMgr.raiseEvent('UPDATEHUMNEWDRESS');
}

/** Updates the windows of the jewellery box and the god-bless bag. */
export function updateBoxWindows() {
  EventMgr.raiseEvent('UPDATE_SHENGXIAO', [Config.g_UserItemList]);
  EventMgr.raiseEvent('SHOW_SHOUSHI_BOX', [Config.g_UserItemList]);
}

/** Puts an item into a slot. If `place` is a mark for several slots, the item takes the first free one of them. */
export function wear(item: TClientItem, place: number) {
  const slots = slotsFor(place, item.s);
  const slot = slots.find((one) => !Config.g_UserItemList[one]) ?? slots[0] ?? place;
  if (slot < 0 || slot > Config.HighTUseItems) return;
  item.tag = slot;
  Config.g_UserItemList[slot] = item;
  EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
  updateFashionViews(slot);
}

/** A slot is empty from now on. */
export function takeOff(slot: number) {
  const item = Config.g_UserItemList[slot];
  if (slot >= 0 && slot < Config.g_UserItemList.length) Config.g_UserItemList[slot] = null;
  EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
  // The hat is drawn with the helmet.
  if (slot === U_Type.HELMET) EventMgr.raiseEvent('SHOW_ITEM_ICO', U_Type.HAT);
  updateFashionViews(slot);
  if (item) Animationmodule.removeAniname(`bodyeffect${item.MakeIndex}`);
}

export function delUserItems(makeIndex: number): boolean {
  const slot = placeOf(Config.g_UserItemList, makeIndex);
  if (slot < 0) return false;
  takeOff(slot);
  updateBoxWindows();
  return true;
}

export function updateUserItemsForIdx(slot: number, dura: number, duraMax: number) {
  const item = Config.g_UserItemList[slot];
  if (item) Object.assign(item, { Dura: dura, DuraMax: duraMax });
}

/** The server has sent a new record of an item: replaces the old one wherever the item lies. */
export function updateItems(item: TClientItem) {
  const { g_BagItemsList: bag, g_UserItemList: worn } = Config;
  const index = placeOf(bag, item.MakeIndex);
  const slot = placeOf(worn, item.MakeIndex);
  const former = bag[index];
  if (former) {
    bag[index] = item;
    EventMgr.raiseEvent('updateItemByIndex', index);
    EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
    countStones(item.s.Name);
    const change = item.Dura - former.Dura;
    if (checkItemCanBreakUp(item) && change !== 0) EventMgr.raiseEvent('item_hint', [item, change]);
  } else if (slot >= 0) {
    worn[slot] = Object.assign(item, { tag: slot });
    EventMgr.raiseEvent('SHOW_ITEM_ICO', slot);
    updateFashionViews(slot);
    updateBoxWindows();
    EventMgr.raiseEvent('showDuraHum');
  } else {
    renewRequested(item);
    renewStored(item);
    renewBoxed(item);
  }
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
}
