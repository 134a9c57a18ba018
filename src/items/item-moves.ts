import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../defs/enums';
import type { ItemSlot, TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { send } from '../net/send';
import { onShowTip } from '../ui/alert';
import { forgetChosenItem } from './item-card';
import { delBagItems, isInBag } from './lists/bag';
import { drugnullforidx } from './lists/drug-bar';
import { placeOf } from './lists/item-list';
import { sendItemRequest, sendUnconfirmedItemRequest } from './lists/requests-in-flight';
import { addStoreItems, delStoreItems, notWarehouseFull } from './lists/warehouse';
import { logFailure } from './messages';
import * as requests from './net/requests';
import { kinds } from './rules/kinds';
import { ownAbility } from './rules/player';
import { JEWELLERY_SLOTS, partnerOf } from './rules/slots';
import { stackCount } from './rules/stacks';

// Each of these functions returns whether its request was sent. If not, nothing has changed.

/** Which side of a pair an item goes to: the free one, and of two full ones each in turn. */
export class PairSide {
  private takesPartner = true;

  choose(slot: number, worn: readonly ItemSlot[]): number {
    const partner = partnerOf(slot);
    if (partner === undefined || !worn[slot]) return slot;
    if (!worn[partner]) return partner;
    this.takesPartner = !this.takesPartner;
    return this.takesPartner ? partner : slot;
  }
}

/** `RandomPOS`: shared by the item window and by drag and drop. */
export const RandomPOS = new PairSide();

const JEWELLERY = kinds(15, [19, 24], 26);

/** The slot of an item in the jewellery box, which takes it while that box is open. */
function slotInJewelleryBox({ s }: TClientItem): number | undefined {
  const { StdMode, OverLap, Expand1: place } = s;
  const fitsAnywhere = place === 0 || place === 7;
  if (fitsAnywhere) return JEWELLERY_SLOTS.find((slot) => !Config.g_UserItemList[slot]);
  const isForBox = JEWELLERY.has(StdMode) && [3, 6, 7].includes(OverLap);
  return isForBox ? U_Type.JEWELRY1 + place - 1 : undefined;
}

/** Puts on an item of the bag. A title stays in its list. */
export function equipmentItems(item: TClientItem, slot: number): boolean {
  forgetChosenItem();
  if (slot === U_Type.ICON) return sendItemRequest(requests.sendTakeOnItem(item, slot), item, slot);
  let place = slot;
  if (Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.BAG) {
    place = RandomPOS.choose(slot, Config.g_UserItemList);
    if (Config.MainScene?.openShouShi) place = slotInJewelleryBox(item) ?? place;
  }
  if (!sendItemRequest(requests.TakeOnItem2(item, place), item, place)) return false;
  delBagItems(item.MakeIndex);
  return true;
}

/** Takes off what is worn in a slot. */
export function toUnloadEquip(item: TClientItem, slot: number): boolean {
  forgetChosenItem();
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
  drugnullforidx(item.s.Name);
}

/** Puts an item of the bag into the warehouse; without a slot into the first empty one. */
export function storeItemToWareHouse(item: TClientItem, slot?: number): boolean {
  forgetChosenItem();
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
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  EventMgr.raiseEvent('Drug_Item_ico');
  EventMgr.raiseEvent('Drug_Set_Items', Config.g_DrugButNumber);
  return true;
}

/** Why the bag cannot take an item; empty when it can. */
function whyNotIntoBag({ s }: TClientItem): string {
  if (!Config.g_BagItemsList.includes(null)) return '背包已满';
  const own = ownAbility();
  return own && own.Weight + s.Weight > own.MaxWeight ? '负重超出' : '';
}

/** Takes an item out of the warehouse; the server's answer puts it into the bag. */
export function moveItemToBackpack(item: TClientItem, tellWhyNot = logFailure): boolean {
  const obstacle = whyNotIntoBag(item);
  if (obstacle) {
    tellWhyNot(obstacle);
    return false;
  }
  forgetChosenItem();
  const place = placeOf(Config.g_StoreItemList, item.MakeIndex);
  if (!sendItemRequest(requests.DepotOrBagItems2(item, 'out'), item, place)) return false;
  delStoreItems(item.MakeIndex);
  return true;
}
