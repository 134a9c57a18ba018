import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../defs/enums';
import type { ItemSlot, TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { send } from '../net/send';
import { onShowTip } from '../ui/alert';
import { clearChosenItem } from './item-card';
import { delBagItems, isInBag } from './lists/bag';
import { drugnullforidx as clearUsedUpPotion, redrawDrugBar } from './lists/drug-bar';
import { indexOfItem } from './lists/item-list';
import { sendItemRequest, sendUnconfirmedItemRequest } from './lists/requests-in-flight';
import { addStoreItems, delStoreItems, notWarehouseFull } from './lists/warehouse';
import { logFailure } from './messages';
import * as requests from './net/requests';
import { rangeSet } from './rules/kinds';
import { ownAbility } from './rules/player';
import {
  ANY_JEWELLERY_POSITION,
  fitsJewelleryBox,
  JEWELLERY_SLOTS,
  jewelleryBoxSlot,
  partnerSlot,
} from './rules/slots';
import { stackCount } from './rules/stacks';

// Each of these functions returns whether its request was sent. If not, nothing has changed.

export class PairSlotChooser {
  private wasPartnerChosen = true;

  /** Chooses the slot of a pair for an item: the free one, and of two full ones each in turn. */
  chooseSlot(slot: number, wornItems: readonly ItemSlot[]): number {
    const partner = partnerSlot(slot);
    if (partner === undefined || !wornItems[slot]) return slot;
    if (!wornItems[partner]) return partner;
    this.wasPartnerChosen = !this.wasPartnerChosen;
    return this.wasPartnerChosen ? partner : slot;
  }
}

/** Chooses between the two slots of a pair. Shared by the item window and by drag and drop. */
export const RandomPOS = new PairSlotChooser();

const JEWELLERY_KINDS = rangeSet(15, [19, 24], 26);
/** `OverLap` of items that can be worn in the jewellery box and elsewhere. */
const SHARED_OVERLAPS = [3, 6, 7];

/** The slot of a jewel in the jewellery box. While that window is open, the jewel goes there and not on the body. */
function findJewelleryBoxSlot({ s }: TClientItem): number | undefined {
  const { StdMode, OverLap, Expand1: position } = s;
  const fitsAnySlot = position === 0 || position === ANY_JEWELLERY_POSITION;
  if (fitsAnySlot) return JEWELLERY_SLOTS.find((slot) => !Config.g_UserItemList[slot] && fitsJewelleryBox(s, slot));
  const isForBox = JEWELLERY_KINDS.has(StdMode) && SHARED_OVERLAPS.includes(OverLap);
  return isForBox ? jewelleryBoxSlot(position) : undefined;
}

/** Puts on an item of the bag. A title stays in its list. */
export function equipmentItems(item: TClientItem, slot: number): boolean {
  clearChosenItem();
  const isTitle = slot === U_Type.ICON;
  if (isTitle) return sendItemRequest(requests.sendTakeOnItem(item, slot), item, slot);
  let finalSlot = slot;
  const isChosenInBag = Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.BAG;
  // There the player chooses only the item: of a pair of slots, the free one is taken.
  if (isChosenInBag) {
    finalSlot = RandomPOS.chooseSlot(slot, Config.g_UserItemList);
    const isJewelleryBoxOpen = Config.MainScene?.openShouShi;
    if (isJewelleryBoxOpen) finalSlot = findJewelleryBoxSlot(item) ?? finalSlot;
  }
  if (!sendItemRequest(requests.TakeOnItem2(item, finalSlot), item, finalSlot)) return false;
  delBagItems(item.MakeIndex);
  return true;
}

/** Takes off what is worn in a slot. */
export function toUnloadEquip(item: TClientItem, slot: number): boolean {
  clearChosenItem();
  return sendItemRequest(requests.TakeOffItem(item, slot), item, slot);
}

/** Has an NPC repair an item of the bag. The item stays usable meanwhile, as the server need not answer a refusal. */
export function repairItem(item: TClientItem): boolean {
  if (!isInBag(item) || !send(requests.sendRepairItem(item))) return false;
  Config.g_repairedItem = item.MakeIndex;
  return true;
}

/** Removes an item from the bag, and from the drug bar if the bag has no more of its kind. */
function removeFromBagAndBar(item: TClientItem) {
  delBagItems(item.MakeIndex);
  clearUsedUpPotion(item.s.Name);
}

/** Puts an item of the bag into the warehouse; without a slot into the first empty one. */
export function storeItemToWareHouse(item: TClientItem, slot?: number): boolean {
  clearChosenItem();
  const hasRoom = notWarehouseFull();
  if (!hasRoom) {
    onShowTip('仓库已满，无法继续存储！！！');
    return false;
  }
  if (!sendUnconfirmedItemRequest(requests.DepotOrBagItems2(item, 'in'), item)) return false;
  EventMgr.raiseEvent('item_hint', [item, -stackCount(item)]);
  addStoreItems(item, slot);
  removeFromBagAndBar(item);
  Config.g_StoreCount++;
  // The bar shows how many potions are left in the bag.
  redrawDrugBar(Config.g_DrugButNumber);
  return true;
}

/** The reason why the bag cannot take an item; empty when it can. */
function bagRefusalReason({ s }: TClientItem): string {
  if (!Config.g_BagItemsList.includes(null)) return '背包已满';
  const ability = ownAbility();
  return ability && ability.Weight + s.Weight > ability.MaxWeight ? '负重超出' : '';
}

/** Takes an item out of the warehouse; the server's answer puts it into the bag. */
export function moveItemToBackpack(item: TClientItem, showRefusal = logFailure): boolean {
  const refusalReason = bagRefusalReason(item);
  if (refusalReason) {
    showRefusal(refusalReason);
    return false;
  }
  clearChosenItem();
  const storeIndex = indexOfItem(Config.g_StoreItemList, item.MakeIndex);
  if (!sendItemRequest(requests.DepotOrBagItems2(item, 'out'), item, storeIndex)) return false;
  delStoreItems(item.MakeIndex);
  return true;
}
