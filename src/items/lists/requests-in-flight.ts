import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { releasePlayer } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { ItemRequest, Price } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { mayBeAnswered } from '../../net/under-way';
import { _MAKELONG } from '../../net/words';
import { QueryBagItems } from '../net/requests';
import { checkItemCanBreakUp, stackCount } from '../rules/stacks';
import { placeOf } from './item-list';

/** Requests the whole bag again. The list comes after the answers to all earlier requests. */
export function askForBag(): boolean {
  if (!send(QueryBagItems())) return false;
  Config.g_bagLists.asked++;
  return true;
}

const MERGES: readonly number[] = [CM.OVERLAPITEM, CM.OVERLAPDRUG, CM.HEROOVERLAPITEM];
/** `MakeIndex` of the stack into which a request merges its item; undefined for all other requests. */
const targetStack = ({ ident, param, tag }: Packet) => (MERGES.includes(ident) ? _MAKELONG(param, tag) : undefined);

/** Whether the server answers this request in any case, and may still do so. */
const isAwaited = ({ isSilent, at }: ItemRequest) => !isSilent && mayBeAnswered(at);

/**
 * Whether a request about the item waits for its answer: until then no other one is sent. Requests that are answered
 * only when refused don't count, so a stored item can be taken out again at once.
 */
const isBusy = (makeIndex: number) =>
  Config.g_itemRequests.some((one) => (one.item.MakeIndex === makeIndex || one.onto === makeIndex) && isAwaited(one));

/**
 * Sends a request about an item and keeps the item until the answer, so that a refusal can give it back. False when the
 * request was not sent: the item then stays where it is.
 */
export function sendItemRequest(request: Packet, item: TClientItem, index = -1, price: Price = {}): boolean {
  const onto = targetStack(request);
  const mustWait = isBusy(item.MakeIndex) || (onto !== undefined && isBusy(onto));
  if (mustWait || !send(request)) return false;
  remember(request, item, { index, ...price, ...(onto !== undefined && { onto }) });
  Config.g_WaitItems = { Items: item, Index: index, ...price };
  rememberCount(item, request);
  return true;
}

/** Like `sendItemRequest`, for requests that are answered only when refused. */
export function sendUnconfirmedItemRequest(request: Packet, item: TClientItem): boolean {
  if (isBusy(item.MakeIndex) || !send(request)) return false;
  remember(request, item, { index: -1, isSilent: true });
  return true;
}

function remember({ ident }: Packet, item: TClientItem, more: Pick<ItemRequest, 'index'> & Partial<ItemRequest>) {
  // Earlier requests about this item won't be answered any more, or only by a refusal that no longer matters.
  dropRequests(item.MakeIndex);
  const isFromBag = placeOf(Config.g_BagItemsList, item.MakeIndex) >= 0;
  Config.g_itemRequests.push({
    ident,
    item,
    at: clock.monotonic(),
    lists: Config.g_bagLists.asked,
    isFromBag,
    ...more,
  });
}

/** These use up a part of an item: some pieces of a stack, or one of several uses. */
const TAKES_PART: readonly number[] = [CM.EAT, CM.PACKAGEITEM, CM.OVERLAPITEM, CM.OVERLAPDRUG];

/**
 * Remembers how many pieces there were, so that the rest isn't announced as new when it comes back. Pieces that are split
 * off stay the player's: they aren't announced as lost.
 */
function rememberCount(item: TClientItem, { ident, param }: Packet) {
  const isStack = checkItemCanBreakUp(item);
  const count = stackCount(item);
  const comesBack = ident === CM.DROPITEM ? isStack && param < count : TAKES_PART.includes(ident);
  const splitOff = isStack && ident === CM.PACKAGEITEM ? param : 0;
  if (comesBack) Config.g_stackCounts.set(item.MakeIndex, count - splitOff);
}

/** Whether an item of that name has left the bag for a request that still waits for its answer. */
export const isOnItsWay = (name: string) =>
  Config.g_itemRequests.some(
    (one) => one.item.s.Name === name && placeOf(Config.g_BagItemsList, one.item.MakeIndex) < 0 && isAwaited(one),
  );

/** The server has sent a new record of an item: a refusal will give back this one. */
export function renewRequested(item: TClientItem) {
  for (const one of Config.g_itemRequests)
    if (one.item.MakeIndex === item.MakeIndex) Object.assign(one, { item, isBack: false });
}

/** Whether a record is outdated: its item has left the bag since, for a request that the server had not read then. */
export const isOutdated = ({ MakeIndex, Dura }: TClientItem) =>
  placeOf(Config.g_BagItemsList, MakeIndex) < 0 &&
  Config.g_itemRequests.some(
    (one) => one.isFromBag && isAwaited(one) && one.item.MakeIndex === MakeIndex && one.item.Dura === Dura,
  );

function removeRequest(found: ItemRequest | undefined): ItemRequest | null {
  if (!found) return null;
  Config.g_itemRequests.splice(Config.g_itemRequests.indexOf(found), 1);
  if (Config.g_WaitItems.Items === found.item) Config.g_WaitItems.Items = null;
  return found;
}

/** Removes the request that an answer settles, and returns it. The answer names its item. */
export const takeRequestForItem = (ident: number, makeIndex: number): ItemRequest | null =>
  removeRequest(Config.g_itemRequests.find((one) => one.ident === ident && one.item.MakeIndex === makeIndex));

/**
 * Removes the request that an answer settles, and returns it. An answer that names no item settles the oldest request
 * of its kind. An answer to a dropped request (`drop`) settles none: only the server knows what has become of that item,
 * so the bag is requested again.
 */
export function takeAnsweredRequest(ident: number, makeIndex = 0): ItemRequest | null {
  const named = takeRequestForItem(ident, makeIndex);
  if (named) return named;
  const dropped = Config.g_droppedRequests.findIndex((one) => one.ident === ident && one.makeIndex === makeIndex);
  if (dropped < 0) return removeRequest(Config.g_itemRequests.find((one) => one.ident === ident && !one.isSilent));
  Config.g_droppedRequests.splice(dropped, 1);
  askForBag();
  return null;
}

/**
 * Some requests are answered only when refused: a refusal belongs to the latest one, and those before it were granted.
 */
export function takeRefusedRequest(ident: number): ItemRequest | null {
  const settled = Config.g_itemRequests.filter((one) => one.ident === ident);
  for (const one of settled) removeRequest(one);
  return settled.at(-1) ?? null;
}

export const isAskedFor = (item: TClientItem) => Config.g_itemRequests.some((one) => one.item === item);

/** Gives up a request, and remembers that its answer may still come. */
function drop(request: ItemRequest) {
  removeRequest(request);
  if (!request.isSilent) Config.g_droppedRequests.push({ ident: request.ident, makeIndex: request.item.MakeIndex });
}

/** Gives up all requests about an item: it has gone for good, or there is a newer request. */
export function dropRequests(makeIndex: number) {
  Config.g_stackCounts.delete(makeIndex);
  for (const one of Config.g_itemRequests.filter(({ item }) => item.MakeIndex === makeIndex)) drop(one);
}

/**
 * The server has sent a list of the bag: gives up the requests that it settles. Returns the list without the items that
 * have left the bag for a request whose answer has not come yet.
 */
export function receiveBagList(items: readonly TClientItem[]): TClientItem[] {
  const { g_bagLists: lists, g_BagItemsList: bag } = Config;
  if (lists.told < lists.asked) lists.told++;
  /** The server had read the request when it wrote this list. */
  const isReflected = (one: ItemRequest) => one.lists < lists.told;
  for (const one of [...Config.g_itemRequests]) {
    // An item missing in the list had left the bag before: its request will be refused, which must not bring it back.
    const isGone = one.isFromBag && placeOf(items, one.item.MakeIndex) < 0;
    const isSettled = one.isSilent ? isReflected(one) || !mayBeAnswered(one.at) : isGone;
    if (isSettled) drop(one);
  }
  items.forEach(renewRequested);
  const itemsInBag: TClientItem[] = [];
  for (const item of items) {
    const request = Config.g_itemRequests.find((one) => one.item.MakeIndex === item.MakeIndex);
    const hasLeft = request?.isFromBag && placeOf(bag, item.MakeIndex) < 0;
    if (hasLeft) {
      if (!isReflected(request) || mayBeAnswered(request.at)) continue;
      request.isBack = true;
    }
    itemsInBag.push(item);
  }
  return itemsInBag;
}

/** Items that were put into the warehouse so lately that the server may have written its list before. */
const justStored = () =>
  Config.g_itemRequests
    .filter(({ ident, isSilent, at }) => ident === CM.STORAGEVIEW && isSilent && mayBeAnswered(at))
    .map(({ item }) => item);
export const isJustStored = ({ MakeIndex }: TClientItem) => placeOf(justStored(), MakeIndex) >= 0;

/**
 * The server's list of the warehouse, without the items taken out since, and with those put in. Answers come in the
 * order of the requests: the server wrote this list before it read the requests that still wait.
 */
export function withPendingMoves(items: readonly TClientItem[]): TClientItem[] {
  const takenOut = Config.g_itemRequests
    .filter((one) => one.ident === CM.STORAGEVIEW && isAwaited(one))
    .map(({ item }) => item);
  return [
    ...items.filter(({ MakeIndex }) => placeOf(takenOut, MakeIndex) < 0),
    ...justStored().filter(({ MakeIndex }) => placeOf(items, MakeIndex) < 0),
  ];
}

/**
 * Starts afresh on a new connection: earlier requests won't be answered, and the server sends the player's lists again.
 * No dialog is open now, so all boxes are empty. The warehouse is listed only when the player opens it: it is cleared
 * and its window closed. `ENTERS_ANEW` reports the new connection to all other parts of the client.
 */
export function forgetRequests() {
  releasePlayer('item');
  Object.assign(Config, { g_itemRequests: [], g_droppedRequests: [] });
  Config.g_autoEquipItemList = [];
  Config.g_takeoffData.clear();
  Config.g_bagLists = { asked: 0, told: 0 };
  Config.g_WaitItems = { Items: null, Index: -1 };
  Config.g_auctionBreakUpInfo = null;
  Config.g_boxItemArr.fill(null);
  Object.assign(Config, { g_StoreItemList: [], g_StoreCount: -1 });
  EventMgr.raiseEvent('CLOSEWAREHOUSE');
  EventMgr.raiseEvent('ENTERS_ANEW');
}
