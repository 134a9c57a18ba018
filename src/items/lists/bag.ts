import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { parseNameFormat } from '../../res/animation/icons';
import { getImageSetNameByPath } from '../../res/animation/image-sets';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { clearChosenItem } from '../item-card';
import { sendEat } from '../net/requests';
import { stackCount } from '../rules/stacks';
import { emptyItemList, findItem, indexOfItem, NO_ITEM } from './item-list';
import { sendItemRequest, sendUnconfirmedItemRequest } from './requests-in-flight';

/** Number of cells that the player's bag has. */
export const maxBagItems = () =>
  Config.MAXBAGITEM + (Config.g_ClientConfig.boExtendDB ? Config.g_extendBagItemCount : 0);

/** Number of cells that a bag can have at most. */
export const limitMaxBagItems = () =>
  Config.MAXBAGITEM + (Config.g_ClientConfig.boExtendDB ? (Config.g_ClientConfig.maxExtendItemCount ?? 0) : 0);

/** Empties the list of the bag. */
export function intBagList() {
  Config.g_BagItemsList = emptyItemList(maxBagItems());
}

/** Adapts the bag to the number of cells that it should have. Only empty cells are removed, from the end. */
export function resizeBag() {
  const list = Config.g_BagItemsList;
  while (list.length < maxBagItems()) list.push(null);
  while (list.length > maxBagItems()) {
    const lastEmptyIndex = list.lastIndexOf(null);
    if (lastEmptyIndex < 0) break;
    list.splice(lastEmptyIndex, 1);
  }
}

/** Events that report changes of the bag. */
export const BAG_CHANGE_EVENTS = ['updateItemByIndex', 'SHOW_BAG_HINT'] as const;

/** The item in the bag that has this `MakeIndex`, or null. */
export const getBagIndexItems = (makeIndex: number) => findItem(Config.g_BagItemsList, makeIndex);
export const isInBag = ({ MakeIndex }: TClientItem) => getBagIndexItems(MakeIndex) !== null;

/** The first item of a kind and shape in the bag, such as a teleport stone; null if one of the two numbers is 0. */
export function getBagItemByStdmodeAndShape(kind: number, shape: number): TClientItem | null {
  if (!kind || !shape) return null;
  return Config.g_BagItemsList.find((item) => item?.s.StdMode === kind && item.s.Shape === shape) ?? null;
}

/** The two teleport stones that the map's window counts, with the events that update their labels. */
const TELEPORT_STONES = new Map([
  ['回城石', { delayMs: 400, event: 'setToCtiyStone_labContent' }],
  ['随机传送石', { delayMs: 500, event: 'setRandomStone_labContent' }],
] as const);

/** Called when an item has come into the bag or left it: updates the map's window if it is a teleport stone. */
export function updateCountIfTeleportStone(itemName: string) {
  for (const [stoneName, { delayMs, event }] of TELEPORT_STONES)
    if (stoneName === itemName) clock.after(delayMs, () => EventMgr.raiseEvent(event));
}

/** Whether the player offers the item in a deal, or is just taking it back from there. */
const isOfferedInDeal = ({ MakeIndex }: TClientItem) =>
  indexOfItem(Config.g_MyJiaoYiList, MakeIndex) >= 0 ||
  Config.g_itemRequests.some(
    ({ ident, item, hasDealEnded }) => ident === CM.DEALDELITEM && !hasDealEnded && item.MakeIndex === MakeIndex,
  );

/** Puts an item into the bag, and returns the index of the cell to redraw. */
function putIntoBag(item: TClientItem): number {
  const list = Config.g_BagItemsList;
  const emptyIndex = list.indexOf(null);
  const isFull = emptyIndex < 0 || emptyIndex >= maxBagItems();
  // Nothing has changed, so it doesn't matter which cell is redrawn.
  if (isFull) return 0;
  const isInNpcBox = indexOfItem(Config.g_boxItemArr, item.MakeIndex) >= 0;
  // Until the box or the deal gives it back, it isn't in the bag.
  if (isInNpcBox || isOfferedInDeal(item)) return emptyIndex;
  const presentIndex = indexOfItem(list, item.MakeIndex);
  if (presentIndex >= 0) return presentIndex;
  list[emptyIndex] = item;
  // The rest of a stack is back: its earlier count is no longer needed.
  Config.g_stackCounts.delete(item.MakeIndex);
  return emptyIndex;
}

/**
 * Puts an item into the bag, unless it is there already, is offered in a deal or lies in a box of an NPC's dialog. With
 * `isQuiet`, neither the drug bar nor the map's window is updated.
 */
export function selfAddItem(item: TClientItem, isQuiet = false) {
  const changedIndex = putIntoBag(item);
  if (Config.g_OpenBag) EventMgr.raiseEvent('updateItemByIndex', changedIndex);
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
  if (!isQuiet) {
    EventMgr.raiseEvent('SHOWDRUG_ITEMS');
    updateCountIfTeleportStone(item.s.Name);
  }
  EventMgr.raiseEvent('SHOW_BAG_HINT');
}

/** Puts an item into the bag if there is one. `isQuiet` is for one of many: the drug bar is updated after the last. */
export function getItemNewBag(item: TClientItem | null | undefined, isQuiet: boolean) {
  if (item?.s.Name) selfAddItem(item, isQuiet);
}

/** Puts an item into the bag that is new or comes back. */
export const addItemNewBag = (item: TClientItem | null | undefined) => getItemNewBag(item, false);

/**
 * Puts an item that the server gives into the bag, and announces it. Of a stack that was used or split, only the
 * difference is announced.
 */
export function loadBagItemIcon2(item: TClientItem) {
  const countChange = stackCount(item) - (Config.g_stackCounts.get(item.MakeIndex) ?? 0);
  const isNew = getBagIndexItems(item.MakeIndex) === null;
  if (isNew && countChange !== 0) EventMgr.raiseEvent('item_hint', [item, countChange]);
  addItemNewBag(item);
}

/** Loads the sheets with the icons of these items. */
export function loadBagItemIcon(items: readonly ItemSlot[], onLoaded = () => {}) {
  const sheetNames = new Set<string>();
  for (const item of items) {
    const sheetName = item && getImageSetNameByPath(parseNameFormat(item.s.Looks).replace('.png', ''));
    if (sheetName) sheetNames.add(sheetName);
  }
  if (sheetNames.size > 0) resourcesMgr.resLoad([...sheetNames], onLoaded);
}

/** Loads the sheets with the icons of the bag's items, and then redraws the drug bar. */
export const loadBagIcons = () => loadBagItemIcon(Config.g_BagItemsList, () => EventMgr.raiseEvent('SHOWDRUG_ITEMS'));

/** Removes an item from the bag. False when it isn't there. */
export function delBagItems(makeIndex: number): boolean {
  if (makeIndex === NO_ITEM) return false;
  const index = indexOfItem(Config.g_BagItemsList, makeIndex);
  const item = Config.g_BagItemsList[index];
  if (item) {
    Config.g_BagItemsList[index] = null;
    updateCountIfTeleportStone(item.s.Name);
  }
  const changedIndex = item ? index : undefined;
  EventMgr.raiseEvent('updateItemByIndex', changedIndex);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  if (Config.MainScene?.openScreen) EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
  return Boolean(item);
}

/** Removes an item from the bag if `sendRequest` has sent one for it. False when the item stays or isn't there. */
function removeIfSent({ MakeIndex }: TClientItem, sendRequest: (bagItem: TClientItem) => boolean): boolean {
  const bagItem = getBagIndexItems(MakeIndex);
  if (!bagItem || !sendRequest(bagItem)) return false;
  clearChosenItem();
  return delBagItems(MakeIndex);
}

/** Sends a request for which an item leaves the bag; a refusal brings it back. `wornSlot` is for one to be put on. */
export const sendAndTakeFromBag = (item: TClientItem, request: Packet, wornSlot = -1) =>
  removeIfSent(item, (bagItem) => sendItemRequest(request, bagItem, wornSlot));

/** Like `sendAndTakeFromBag`, for requests that are answered only when refused. */
export const giveFromBag = (item: TClientItem, request: Packet) =>
  removeIfSent(item, (bagItem) => sendUnconfirmedItemRequest(request, bagItem));

/**
 * Uses the first item of that name and removes it from the bag, unless it has several uses (`staysInBag`). False when
 * no request was sent.
 */
export function delBagItemByName(name: string, staysInBag = false): boolean {
  if (!name) return false;
  const list = Config.g_BagItemsList;
  const index = list.findIndex((item) => item?.s.Name === name);
  const item = list[index];
  const isSent = item ? sendItemRequest(sendEat(item), item) : false;
  if (isSent && !staysInBag) {
    list[index] = null;
    updateCountIfTeleportStone(name);
  }
  const changedIndex = item ? index : undefined;
  EventMgr.raiseEvent('updateItemByIndex', changedIndex);
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
  return isSent;
}

/** Called when an NPC has repaired an item, which may have left the bag since the request. */
export function updateBagItemsDura(makeIndex: number, dura: number, duraMax: number) {
  const { g_BagItemsList, g_boxItemArr, g_StoreItemList, g_itemRequests } = Config;
  const requestedItems = g_itemRequests.map(({ item }) => item);
  for (const item of [...g_BagItemsList, ...g_boxItemArr, ...g_StoreItemList, ...requestedItems])
    if (item?.MakeIndex === makeIndex) Object.assign(item, { Dura: dura, DuraMax: duraMax });
}
