import { Config } from '../defs/config';
import type { TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { delBagItems, getBagIndexItems } from './lists/bag';
import { isAskedFor, sendItemRequest } from './lists/requests-in-flight';
import { sendTakeOnItem } from './net/requests';
import { isShowArrow, scoreComparison } from './rules/better-item';
import { getItemScore } from './rules/score';
import { getItemType, partnerOf } from './rules/slots';
import { checkEquipItem } from './rules/wearing';

/** The slot itself while the item beats what is worn there, else its partner. */
function betterSlot(slot: number, isBetterThere: (slot: number) => boolean): number | undefined {
  return [slot, partnerOf(slot) ?? slot].find(isBetterThere);
}

/** Offers new equipment that is better than what is worn. Items that only come back have a tag other than 0. */
export function playerAutoHandleItem(item: TClientItem, tag: number) {
  if (tag !== 0 || getItemScore(item) <= 0n) return;
  const slot = getItemType(item.s);
  if (slot < 0 || !checkEquipItem(item, slot) || !scoreComparison(item)) return;
  if (Config.GlobalCfglist.autoWear) EventMgr.raiseEvent('OFFER_EQUIPMENT', [item, slot]);
}

/** Asks the server to put on the first item of the queue; false when that isn't possible any more. */
function requestFirst(): boolean {
  const [item, slot] = Config.g_autoEquipItemList[0] ?? [];
  if (!item || slot === undefined || !getBagIndexItems(item.MakeIndex)) return false;
  if (!sendItemRequest(sendTakeOnItem(item, slot), item, slot)) return false;
  delBagItems(item.MakeIndex);
  return true;
}

/** The player takes an offer. One item is put on at a time, the others wait. */
export function wearOffered(item: TClientItem, offeredSlot: number) {
  const queue = Config.g_autoEquipItemList;
  if (!scoreComparison(item) || queue.some(([queued]) => queued.MakeIndex === item.MakeIndex)) return;
  const slot = betterSlot(offeredSlot, (place) => isShowArrow(place, item)) ?? offeredSlot;
  queue.push([item, slot]);
  if (queue.length === 1 && !requestFirst()) queue.shift();
}

/** The server has answered for an item: the next one that is still better follows. */
export function sendAutoItemList(makeIndex: number) {
  const queue = Config.g_autoEquipItemList;
  const answered = queue.findIndex(([item]) => item.MakeIndex === makeIndex);
  const [first] = queue[0] ?? [];
  // Something else was put on by hand: the queue's own request still waits.
  if (answered < 0 && first && isAskedFor(first)) return;
  queue.splice(Math.max(0, answered), 1);
  for (let next = queue[0]; next; next = queue[0]) {
    const [item, offeredSlot] = next;
    const score = getItemScore(item);
    const isFreeOrWorse = (slot: number) => {
      const worn = Config.g_UserItemList[slot];
      return !worn || getItemScore(worn) < score;
    };
    const slot = score > 0n ? betterSlot(offeredSlot, isFreeOrWorse) : undefined;
    if (slot !== undefined) {
      queue[0] = [item, slot];
      if (requestFirst()) return;
    }
    queue.shift();
  }
}
