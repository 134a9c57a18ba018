import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { parseNameFormat } from '../../res/animation/icons';
import { getImageSetNameByPath } from '../../res/animation/image-sets';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { forgetChosenItem } from '../item-card';
import { sendEat } from '../net/requests';
import { stackCount } from '../rules/stacks';
import { emptyPlaces, findItem, placeOf } from './item-list';
import { sendItemRequest, sendUnconfirmedItemRequest } from './requests-in-flight';

/** Places that the player has. */
export const maxBagItems = () =>
  Config.MAXBAGITEM + (Config.g_ClientConfig.boExtendDB ? Config.g_extendBagItemCount : 0);

/** Places that one can have at most. */
export const limitMaxBagItems = () =>
  Config.MAXBAGITEM + (Config.g_ClientConfig.boExtendDB ? (Config.g_ClientConfig.maxExtendItemCount ?? 0) : 0);

export function intBagList() {
  Config.g_BagItemsList = emptyPlaces(maxBagItems());
}

/** Gives the bag the places that it should have. Only empty ones are taken away, from the end. */
export function resizeBag() {
  const list = Config.g_BagItemsList;
  while (list.length < maxBagItems()) list.push(null);
  while (list.length > maxBagItems()) {
    const last = list.lastIndexOf(null);
    if (last < 0) break;
    list.splice(last, 1);
  }
}

/** Events that report changes of the bag. */
export const BAG_CHANGES = ['updateItemByIndex', 'SHOW_BAG_HINT'] as const;

export const getBagIndexItems = (makeIndex: number) => findItem(Config.g_BagItemsList, makeIndex);
export const isInBag = ({ MakeIndex }: TClientItem) => getBagIndexItems(MakeIndex) !== null;

export function getBagItemByStdmodeAndShape(kind: number, shape: number): TClientItem | null {
  if (!kind || !shape) return null;
  return Config.g_BagItemsList.find((item) => item?.s.StdMode === kind && item.s.Shape === shape) ?? null;
}

/** The map's window shows how many of these two teleport stones the player has. */
const STONES = new Map([
  ['回城石', { wait: 400, event: 'setToCtiyStone_labContent' }],
  ['随机传送石', { wait: 500, event: 'setRandomStone_labContent' }],
] as const);

export function countStones(name: string) {
  for (const [stone, { wait, event }] of STONES)
    if (stone === name) clock.after(wait, () => EventMgr.raiseEvent(event));
}

/** Whether the player offers the item in a deal, or is just taking it back from there. */
const isOffered = ({ MakeIndex }: TClientItem) =>
  placeOf(Config.g_MyJiaoYiList, MakeIndex) >= 0 ||
  Config.g_itemRequests.some(
    ({ ident, item, isOver }) => ident === CM.DEALDELITEM && !isOver && item.MakeIndex === MakeIndex,
  );

/** Puts an item into the bag, and returns the place to redraw; 0 when the bag is full. */
function putIntoBag(item: TClientItem): number {
  const list = Config.g_BagItemsList;
  const empty = list.indexOf(null);
  if (empty < 0 || empty >= maxBagItems()) return 0;
  const isInNpcBox = placeOf(Config.g_boxItemArr, item.MakeIndex) >= 0;
  if (isInNpcBox || isOffered(item)) return empty;
  const known = placeOf(list, item.MakeIndex);
  if (known >= 0) return known;
  list[empty] = item;
  Config.g_stackCounts.delete(item.MakeIndex);
  return empty;
}

/** An item comes into the bag, unless it is there already, is offered in a deal or lies in a box of an NPC's dialog. */
export function selfAddItem(item: TClientItem, quiet = false) {
  const changedPlace = putIntoBag(item);
  if (Config.g_OpenBag) EventMgr.raiseEvent('updateItemByIndex', changedPlace);
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
  if (!quiet) {
    EventMgr.raiseEvent('SHOWDRUG_ITEMS');
    countStones(item.s.Name);
  }
  EventMgr.raiseEvent('SHOW_BAG_HINT');
}

export function getItemNewBag(item: TClientItem | null | undefined, quiet: boolean) {
  if (item?.s.Name) selfAddItem(item, quiet);
}

/** Puts an item into the bag that is new or comes back. */
export const addItemNewBag = (item: TClientItem | null | undefined) => getItemNewBag(item, false);

/** An item that the server gives. Of a stack that was used or split, only the difference counts as news. */
export function loadBagItemIcon2(item: TClientItem) {
  const change = stackCount(item) - (Config.g_stackCounts.get(item.MakeIndex) ?? 0);
  const isNew = getBagIndexItems(item.MakeIndex) === null;
  if (isNew && change !== 0) EventMgr.raiseEvent('item_hint', [item, change]);
  addItemNewBag(item);
}

/** Loads the sheets with the icons of these items. */
export function loadBagItemIcon(items: readonly ItemSlot[], loaded = () => {}) {
  const sheets = new Set<string>();
  for (const item of items) {
    const sheet = item && getImageSetNameByPath(parseNameFormat(item.s.Looks).replace('.png', ''));
    if (sheet) sheets.add(sheet);
  }
  if (sheets.size > 0) resourcesMgr.resLoad([...sheets], loaded);
}

/** Loads the sheets with the icons of the bag's items, and then redraws the drug bar. */
export const loadBagIcons = () => loadBagItemIcon(Config.g_BagItemsList, () => EventMgr.raiseEvent('SHOWDRUG_ITEMS'));

/** Takes an item out of the bag. */
export function delBagItems(makeIndex: number): boolean {
  if (makeIndex === -1) return false;
  const index = placeOf(Config.g_BagItemsList, makeIndex);
  const item = Config.g_BagItemsList[index];
  if (item) {
    Config.g_BagItemsList[index] = null;
    countStones(item.s.Name);
  }
  EventMgr.raiseEvent('updateItemByIndex', item ? index : undefined);
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  if (Config.MainScene?.openScreen) EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
  return Boolean(item);
}

/** Takes an item out of the bag if `sendRequest` has sent one for it. False when the item stays or isn't there. */
function takeOutIfSent({ MakeIndex }: TClientItem, sendRequest: (own: TClientItem) => boolean): boolean {
  const own = getBagIndexItems(MakeIndex);
  if (!own || !sendRequest(own)) return false;
  forgetChosenItem();
  return delBagItems(MakeIndex);
}

/** Sends a request for which an item leaves the bag; a refusal brings it back. */
export const sendAndTakeFromBag = (item: TClientItem, request: Packet, index = -1) =>
  takeOutIfSent(item, (own) => sendItemRequest(request, own, index));

/** Like `sendAndTakeFromBag`, for requests that are answered only when refused. */
export const giveFromBag = (item: TClientItem, request: Packet) =>
  takeOutIfSent(item, (own) => sendUnconfirmedItemRequest(request, own));

/**
 * Uses the first item of that name and takes it out of the bag. With `keep` it stays, as it has more than one use. False
 * when no request was sent.
 */
export function delBagItemByName(name: string, keep = false): boolean {
  if (!name) return false;
  const list = Config.g_BagItemsList;
  const index = list.findIndex((item) => item?.s.Name === name);
  const item = list[index];
  const isSent = item ? sendItemRequest(sendEat(item), item) : false;
  if (isSent && !keep) {
    list[index] = null;
    countStones(name);
  }
  EventMgr.raiseEvent('updateItemByIndex', item ? index : undefined);
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
  return isSent;
}

/** An NPC has repaired an item, which may have left the bag since the request. */
export function updateBagItemsDura(makeIndex: number, dura: number, duraMax: number) {
  const { g_BagItemsList, g_boxItemArr, g_StoreItemList, g_itemRequests } = Config;
  const onTheirWay = g_itemRequests.map(({ item }) => item);
  for (const item of [...g_BagItemsList, ...g_boxItemArr, ...g_StoreItemList, ...onTheirWay])
    if (item?.MakeIndex === makeIndex) Object.assign(item, { Dura: dura, DuraMax: duraMax });
}
