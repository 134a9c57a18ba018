import { Config } from '../defs/config';
import type { TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { delBagItems, getBagIndexItems } from './lists/bag';
import { isItemRequested, sendItemRequest } from './lists/requests-in-flight';
import { sendTakeOnItem } from './net/requests';
import { isShowArrow, scoreComparison } from './rules/better-item';
import { getItemScore } from './rules/score';
import { getItemType, partnerSlot } from './rules/slots';
import { checkEquipItem } from './rules/wearing';

/** Finds the slot in which an item is better than what is worn: its own slot, or else the partner in a pair. */
function findBetterSlot(slot: number, isBetterInSlot: (slot: number) => boolean): number | undefined {
  return [slot, partnerSlot(slot) ?? slot].find(isBetterInSlot);
}

/** Value of `tag` for an item that is new; items that only come back have another one. */
const NEW_ITEM_TAG = 0;

/** Offers the player a new piece of equipment if it is better than what he wears. */
export function playerAutoHandleItem(item: TClientItem, reason: number) {
  if (reason !== NEW_ITEM_TAG || getItemScore(item) <= 0n) return;
  const slot = getItemType(item.s);
  if (slot < 0 || !checkEquipItem(item, slot) || !scoreComparison(item)) return;
  if (Config.GlobalCfglist.autoWear) EventMgr.raiseEvent('OFFER_EQUIPMENT', [item, slot]);
}

/** Asks the server to put on the first item of the queue; false when that isn't possible any more. */
function wearFirstQueued(): boolean {
  const [item, slot] = Config.g_autoEquipItemList[0] ?? [];
  if (!item || slot === undefined || !getBagIndexItems(item.MakeIndex)) return false;
  if (!sendItemRequest(sendTakeOnItem(item, slot), item, slot)) return false;
  delBagItems(item.MakeIndex);
  return true;
}

/** Called when the player takes an offer or its time is up: puts the item on. One is put on at a time, others wait. */
export function wearOfferedItem(item: TClientItem, offeredSlot: number) {
  const queue = Config.g_autoEquipItemList;
  if (!scoreComparison(item) || queue.some(([queued]) => queued.MakeIndex === item.MakeIndex)) return;
  const betterSlot = findBetterSlot(offeredSlot, (slot) => isShowArrow(slot, item));
  queue.push([item, betterSlot ?? offeredSlot]);
  if (queue.length === 1 && !wearFirstQueued()) queue.shift();
}

/** Called when the server has answered for an item: puts on the next one of the queue that is still better. */
export function sendAutoItemList(makeIndex: number) {
  const queue = Config.g_autoEquipItemList;
  const answeredIndex = queue.findIndex(([item]) => item.MakeIndex === makeIndex);
  const [firstItem] = queue[0] ?? [];
  // Something else was put on by hand: the queue's own request still waits.
  if (answeredIndex < 0 && firstItem && isItemRequested(firstItem)) return;
  queue.splice(Math.max(0, answeredIndex), 1);
  for (let entry = queue[0]; entry; entry = queue[0]) {
    const [item, offeredSlot] = entry;
    const score = getItemScore(item);
    const isFreeOrWorse = (slot: number) => {
      const wornItem = Config.g_UserItemList[slot];
      return !wornItem || getItemScore(wornItem) < score;
    };
    const slot = score > 0n ? findBetterSlot(offeredSlot, isFreeOrWorse) : undefined;
    if (slot !== undefined) {
      queue[0] = [item, slot];
      if (wearFirstQueued()) return;
    }
    queue.shift();
  }
}
