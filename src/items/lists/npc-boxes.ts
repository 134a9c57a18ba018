import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { BOX_STEP, emptyNpcBoxes, NpcDlgOptions } from '../net/requests';
import { addItemNewBag, delBagItems } from './bag';
import { indexOfItem } from './item-list';
import { sendUnconfirmedItemRequest } from './requests-in-flight';

/** Limit for the box numbers, which come with the NPC's pages. Number −1 is a place on a page that is no box. */
const MAX_BOX_COUNT = 100;
const isBoxNumber = (box: number) => Number.isInteger(box) && box >= 0 && box < MAX_BOX_COUNT;

/**
 * Moves an item of the bag into a box; the item that lay there takes its place in the bag. False when there is no such
 * box or the request was not sent: the item then stays in the bag.
 */
export function putInNpcBox(item: TClientItem, box: number): boolean {
  const bagIndex = indexOfItem(Config.g_BagItemsList, item.MakeIndex);
  if (bagIndex < 0 || !isBoxNumber(box)) return false;
  if (!sendUnconfirmedItemRequest(NpcDlgOptions(item, box, BOX_STEP.putIn), item)) return false;
  const previousItem = Config.g_boxItemArr[box] ?? null;
  delBagItems(item.MakeIndex);
  Config.g_boxItemArr[box] = item;
  Config.g_BagItemsList[bagIndex] = previousItem;
  if (previousItem) EventMgr.raiseEvent('updateItemByIndex', bagIndex);
  EventMgr.raiseEvent('DRAW_NPC_ITEMS', { box, item });
  return true;
}

/** Tells the NPC that an item lies in his box no more. */
export function sendBoxEmptied(item: TClientItem, box: number) {
  send(NpcDlgOptions(item, box, BOX_STEP.takeOut));
  send(NpcDlgOptions(item, box, BOX_STEP.clear));
}

/** Puts the item in a box of the NPC's dialog back into the bag. */
export function returnBoxItem(box: number) {
  const item = Config.g_boxItemArr[box];
  if (!item) return;
  sendBoxEmptied(item, box);
  Config.g_boxItemArr[box] = null;
  addItemNewBag(item);
}

/** Replaces the record of an item that lies in a box. */
export function updateBoxItem(item: TClientItem) {
  const box = indexOfItem(Config.g_boxItemArr, item.MakeIndex);
  if (box < 0) return;
  Config.g_boxItemArr[box] = item;
  EventMgr.raiseEvent('CHANGE_COUNT_TEXT', item);
}

/** Empties a box. Its item doesn't come back into the bag. */
export function clearNpcBox(box: number) {
  Config.g_boxItemArr[box] = null;
  EventMgr.raiseEvent('DRAW_NPC_ITEMS', { box, item: null });
}

/** Empties the box in which an item lies, as the item is gone. */
export function removeBoxItem(makeIndex: number) {
  const box = indexOfItem(Config.g_boxItemArr, makeIndex);
  if (box >= 0) clearNpcBox(box);
}

/** Updates the boxes from the server's list of the bag, which includes their items. One not in the list has gone. */
export function updateBoxesFromBag(bagItems: readonly TClientItem[]) {
  for (const item of Config.g_boxItemArr)
    if (item && indexOfItem(bagItems, item.MakeIndex) < 0) removeBoxItem(item.MakeIndex);
  bagItems.forEach(updateBoxItem);
}

/** Puts the items of all boxes back into the bag, with a single message to the NPC. */
export function returnBoxes() {
  const items = Config.g_boxItemArr.filter((item) => item !== null);
  if (items.length === 0) return;
  send(emptyNpcBoxes());
  // First empty the boxes: an item that still lies in one isn't added to the bag.
  Config.g_boxItemArr.fill(null);
  for (const item of items) addItemNewBag(item);
}
