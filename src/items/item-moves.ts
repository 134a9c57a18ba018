import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../defs/enums';
import type { ItemSlot, TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { send } from '../net/send';
import { onShowTip } from '../ui/alert';
import { letGo } from './item-card';
import { delBagItems, isInBag } from './lists/bag';
import { drugnullforidx } from './lists/drug-bar';
import { placeOf } from './lists/item-list';
import { ask, askSilently } from './lists/requests-in-flight';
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
  private isFirst = true;

  choose(slot: number, worn: readonly ItemSlot[]): number {
    const partner = partnerOf(slot);
    if (partner === undefined || !worn[slot]) return slot;
    if (!worn[partner]) return partner;
    this.isFirst = !this.isFirst;
    return this.isFirst ? partner : slot;
  }
}

/** `RandomPOS`: shared by the item window and by drag and drop. */
export const RandomPOS = new PairSide();

const JEWELLERY = kinds(15, [19, 24], 26);

/** The place of an item in the jewellery box, which takes it while that box is open. */
function placeInBox({ s }: TClientItem): number | undefined {
  const { StdMode, OverLap, Expand1: place } = s;
  if (place === 0 || place === 7) return JEWELLERY_SLOTS.find((slot) => !Config.g_UserItemList[slot]);
  return JEWELLERY.has(StdMode) && [3, 6, 7].includes(OverLap) ? U_Type.JEWELRY1 + place - 1 : undefined;
}

/** Puts on an item of the bag. A title stays in its list. */
export function equipmentItems(item: TClientItem, slot: number): boolean {
  letGo();
  if (slot === U_Type.ICON) return ask(requests.sendTakeOnItem(item, slot), item, slot);
  let place = slot;
  if (Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.BAG) {
    place = RandomPOS.choose(slot, Config.g_UserItemList);
    if (Config.MainScene?.openShouShi) place = placeInBox(item) ?? place;
  }
  if (!ask(requests.TakeOnItem2(item, place), item, place)) return false;
  delBagItems(item.MakeIndex);
  return true;
}

/** Takes off what is worn in a slot. */
export function toUnloadEquip(item: TClientItem, slot: number): boolean {
  letGo();
  return ask(requests.TakeOffItem(item, slot), item, slot);
}

/** Has an NPC repair an item of the bag. The item stays usable meanwhile, as the server need not answer a refusal. */
export function repairItem(item: TClientItem): boolean {
  if (!isInBag(item) || !send(requests.sendRepairItem(item))) return false;
  Config.g_repairedItem = item.MakeIndex;
  return true;
}

/** Removes an item from the bag, and from the drug bar if the bag has no more of its kind. */
function leaveBag(item: TClientItem) {
  delBagItems(item.MakeIndex);
  drugnullforidx(item.s.Name);
}

/** Puts an item of the bag into the warehouse; without a slot into the first empty one. */
export function storeItemToWareHouse(item: TClientItem, slot?: number): boolean {
  letGo();
  if (!notWarehouseFull()) {
    onShowTip('仓库已满，无法继续存储！！！');
    return false;
  }
  if (!askSilently(requests.DepotOrBagItems2(item, 'in'), item)) return false;
  EventMgr.raiseEvent('item_hint', [item, -stackCount(item)]);
  addStoreItems(item, slot);
  leaveBag(item);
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
  letGo();
  const place = placeOf(Config.g_StoreItemList, item.MakeIndex);
  if (!ask(requests.DepotOrBagItems2(item, 'out'), item, place)) return false;
  delStoreItems(item.MakeIndex);
  return true;
}
