import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { releasePlayer } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { ItemRequest, Price } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { canStillBeAnswered } from '../../net/in-flight';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { _MAKELONG } from '../../net/words';
import { QueryBagItems } from '../net/requests';
import { checkItemCanBreakUp, stackCount } from '../rules/stacks';
import { indexOfItem } from './item-list';

/** Requests the whole bag again. The list comes after the answers to all earlier requests. */
export function requestBagList(): boolean {
  if (!send(QueryBagItems())) return false;
  // By this count, `receiveBagList` knows which requests the server had read when it wrote a list.
  Config.g_bagLists.asked++;
  return true;
}

const MERGE_REQUESTS: readonly number[] = [CM.OVERLAPITEM, CM.OVERLAPDRUG, CM.HEROOVERLAPITEM];
/** `MakeIndex` of the stack into which a request merges its item; undefined for all other requests. */
const mergeTarget = ({ ident, param: targetLowWord, tag: targetHighWord }: Packet) =>
  MERGE_REQUESTS.includes(ident) ? _MAKELONG(targetLowWord, targetHighWord) : undefined;

/** Whether the server answers this request in any case, and may still do so. */
const isAwaitingAnswer = ({ isAnsweredOnlyWhenRefused, sentAt }: ItemRequest) =>
  !isAnsweredOnlyWhenRefused && canStillBeAnswered(sentAt);

/** Whether a request waits for its answer that moves, splits or uses the item itself. */
const isItemInUse = (makeIndex: number) =>
  Config.g_itemRequests.some((request) => request.item.MakeIndex === makeIndex && isAwaitingAnswer(request));

/**
 * Whether a request about the item waits for its answer: until then no other one is sent. Requests that are answered
 * only when refused don't count, so a stored item can be taken out again at once.
 */
const hasPendingRequest = (makeIndex: number) =>
  isItemInUse(makeIndex) ||
  Config.g_itemRequests.some((request) => request.targetStack === makeIndex && isAwaitingAnswer(request));

/**
 * Sends a request about an item and keeps the item until the answer, so that a refusal can give it back. `index` is its
 * place in its list, or the slot in which it is worn. False when nothing was sent: the item then stays where it is.
 */
export function sendItemRequest(request: Packet, item: TClientItem, index = -1, price: Price = {}): boolean {
  const targetMakeIndex = mergeTarget(request);
  // Several stacks can be merged into the same one at a time.
  const mustWait = hasPendingRequest(item.MakeIndex) || (targetMakeIndex !== undefined && isItemInUse(targetMakeIndex));
  if (mustWait || !send(request)) return false;
  rememberRequest(request, item, {
    index,
    ...price,
    ...(targetMakeIndex !== undefined && { targetStack: targetMakeIndex }),
  });
  // This field holds only the latest request.
  Config.g_WaitItems = { Items: item, Index: index, ...price };
  rememberStackCount(item, request);
  return true;
}

/** Like `sendItemRequest`, for requests that are answered only when refused. */
export function sendUnconfirmedItemRequest(request: Packet, item: TClientItem): boolean {
  if (hasPendingRequest(item.MakeIndex) || !send(request)) return false;
  rememberRequest(request, item, { index: -1, isAnsweredOnlyWhenRefused: true });
  return true;
}

type RequestDetails = Pick<ItemRequest, 'index'> & Partial<ItemRequest>;

/** Keeps a request and its item until the server answers: a refusal puts the item back. */
function rememberRequest({ ident }: Packet, item: TClientItem, details: RequestDetails) {
  // Earlier requests about this item won't be answered any more, or only by a refusal that no longer matters.
  dropRequests(item.MakeIndex);
  const isFromBag = indexOfItem(Config.g_BagItemsList, item.MakeIndex) >= 0;
  Config.g_itemRequests.push({
    ident,
    item,
    sentAt: clock.monotonic(),
    // Tells later whether the server had read this request when it wrote a list of the bag.
    bagListsRequestedBefore: Config.g_bagLists.asked,
    isFromBag,
    ...details,
  });
}

/** Requests that use up a part of an item: some pieces of a stack, or one of several uses. */
const PARTIAL_REQUESTS: readonly number[] = [CM.EAT, CM.PACKAGEITEM, CM.OVERLAPITEM, CM.OVERLAPDRUG];

/**
 * Remembers how many pieces there were, so that the rest isn't announced as new when it comes back. Pieces that are
 * split off stay the player's: they aren't announced as lost.
 */
function rememberStackCount(item: TClientItem, { ident, param: pieceCount }: Packet) {
  const isStack = checkItemCanBreakUp(item);
  const count = stackCount(item);
  const leavesRemainder = ident === CM.DROPITEM ? isStack && pieceCount < count : PARTIAL_REQUESTS.includes(ident);
  const splitCount = isStack && ident === CM.PACKAGEITEM ? pieceCount : 0;
  if (leavesRemainder) Config.g_stackCounts.set(item.MakeIndex, count - splitCount);
}

/**
 * Unanswered requests for which items of that name have left the bag. A refusal brings them back, so the drug bar
 * still shows them.
 */
const pendingRequests = (itemName: string) =>
  Config.g_itemRequests.filter((request) => {
    const hasLeftBag = indexOfItem(Config.g_BagItemsList, request.item.MakeIndex) < 0;
    return request.item.s.Name === itemName && hasLeftBag && isAwaitingAnswer(request);
  });

/** Whether an item of that name has left the bag for a request that still waits for its answer. */
export const isItemPending = (itemName: string) => pendingRequests(itemName).length > 0;

/** Whether such a request uses up only a part of its item: the remainder will come back into the bag. */
export const isStackInUse = (itemName: string) =>
  pendingRequests(itemName).some(({ item }) => Config.g_stackCounts.has(item.MakeIndex));

/**
 * Called with a newer record of an item: if a request about it is refused, this record comes back. It also clears
 * `isBack`, with which the answer would remove the item from the bag.
 */
export function updateRequestedItem(item: TClientItem) {
  for (const request of Config.g_itemRequests)
    if (request.item.MakeIndex === item.MakeIndex) Object.assign(request, { item, isBack: false });
}

/**
 * Whether the server sent an item before it read the request for which this item has left the bag. Such an item must
 * stay out of the bag.
 */
export const isOutdatedRecord = ({ MakeIndex, Dura }: TClientItem) =>
  indexOfItem(Config.g_BagItemsList, MakeIndex) < 0 &&
  Config.g_itemRequests.some((request) => {
    const isSameRecord = request.item.MakeIndex === MakeIndex && request.item.Dura === Dura;
    return request.isFromBag && isSameRecord && isAwaitingAnswer(request);
  });

function removeRequest(request: ItemRequest | undefined): ItemRequest | null {
  if (!request) return null;
  Config.g_itemRequests.splice(Config.g_itemRequests.indexOf(request), 1);
  const { g_WaitItems: latestRequest } = Config;
  if (latestRequest.Items === request.item) latestRequest.Items = null;
  return request;
}

/** Removes the request that an answer settles, and returns it. The answer names its item. */
export const takeRequestForItem = (ident: number, makeIndex: number): ItemRequest | null =>
  removeRequest(
    Config.g_itemRequests.find((request) => request.ident === ident && request.item.MakeIndex === makeIndex),
  );

/**
 * Removes the request that an answer settles, and returns it. An answer that names no item settles the oldest request
 * of its kind. An answer to a dropped request (`dropRequest`) settles none: only the server knows what has become of
 * that item, so the bag is requested again.
 */
export function takeAnsweredRequest(ident: number, makeIndex = 0): ItemRequest | null {
  const requestForItem = takeRequestForItem(ident, makeIndex);
  if (requestForItem) return requestForItem;
  const droppedIndex = Config.g_droppedRequests.findIndex(
    (dropped) => dropped.ident === ident && dropped.makeIndex === makeIndex,
  );
  if (droppedIndex < 0) {
    const oldestRequest = Config.g_itemRequests.find(
      (request) => request.ident === ident && !request.isAnsweredOnlyWhenRefused,
    );
    return removeRequest(oldestRequest);
  }
  Config.g_droppedRequests.splice(droppedIndex, 1);
  requestBagList();
  return null;
}

/**
 * Removes the request that a refusal is about, and returns it. For requests that are answered only when refused: a
 * refusal belongs to the latest one, and those before it were granted.
 */
export function takeRefusedRequest(ident: number): ItemRequest | null {
  const settledRequests = Config.g_itemRequests.filter((request) => request.ident === ident);
  for (const request of settledRequests) removeRequest(request);
  return settledRequests.at(-1) ?? null;
}

export const isItemRequested = (item: TClientItem) => Config.g_itemRequests.some((request) => request.item === item);

/** Gives up a request, and remembers that its answer may still come. */
function dropRequest(request: ItemRequest) {
  removeRequest(request);
  if (!request.isAnsweredOnlyWhenRefused)
    Config.g_droppedRequests.push({ ident: request.ident, makeIndex: request.item.MakeIndex });
}

/** Gives up all requests about an item: it has gone for good, or there is a newer request. */
export function dropRequests(makeIndex: number) {
  Config.g_stackCounts.delete(makeIndex);
  const requests = Config.g_itemRequests.filter(({ item }) => item.MakeIndex === makeIndex);
  for (const request of requests) dropRequest(request);
}

/**
 * Called when the server sends a list of the bag: gives up the requests that it settles. Returns the list without the
 * items that have left the bag for a request whose answer has not come yet.
 */
export function receiveBagList(items: readonly TClientItem[]): TClientItem[] {
  const { g_bagLists: listCounts, g_BagItemsList: bagItems } = Config;
  if (listCounts.received < listCounts.asked) listCounts.received++;
  /** The server had read the request when it wrote this list. */
  const isReflected = (request: ItemRequest) => request.bagListsRequestedBefore < listCounts.received;
  for (const request of [...Config.g_itemRequests]) {
    // A refusal would have come by now.
    const isGranted =
      request.isAnsweredOnlyWhenRefused && (isReflected(request) || !canStillBeAnswered(request.sentAt));
    // An item missing in the list had left the bag before: its request will be refused, which must not bring it back.
    const isItemGone =
      !request.isAnsweredOnlyWhenRefused && request.isFromBag && indexOfItem(items, request.item.MakeIndex) < 0;
    if (isGranted || isItemGone) dropRequest(request);
  }
  items.forEach(updateRequestedItem);
  const itemsInBag: TClientItem[] = [];
  for (const item of items) {
    const request = Config.g_itemRequests.find((pending) => pending.item.MakeIndex === item.MakeIndex);
    const hasLeft = request?.isFromBag && indexOfItem(bagItems, item.MakeIndex) < 0;
    if (hasLeft) {
      if (!isReflected(request) || canStillBeAnswered(request.sentAt)) continue;
      // The answer is overdue, and the server still lists the item.
      request.isBack = true;
    }
    itemsInBag.push(item);
  }
  return itemsInBag;
}

/**
 * Items that were put into the warehouse so lately that the server may have written its list before. The same request
 * also takes items out, but then it is always answered.
 */
const justStoredItems = () =>
  Config.g_itemRequests
    .filter(
      ({ ident, isAnsweredOnlyWhenRefused, sentAt }) =>
        ident === CM.STORAGEVIEW && isAnsweredOnlyWhenRefused && canStillBeAnswered(sentAt),
    )
    .map(({ item }) => item);
export const isJustStored = ({ MakeIndex }: TClientItem) => indexOfItem(justStoredItems(), MakeIndex) >= 0;

/**
 * The server's list of the warehouse, without the items taken out since, and with those put in. Answers come in the
 * order of the requests: the server wrote this list before it read the requests that still wait.
 */
export function applyPendingMoves(items: readonly TClientItem[]): TClientItem[] {
  const takenOutItems = Config.g_itemRequests
    .filter((request) => request.ident === CM.STORAGEVIEW && isAwaitingAnswer(request))
    .map(({ item }) => item);
  return [
    ...items.filter(({ MakeIndex }) => indexOfItem(takenOutItems, MakeIndex) < 0),
    ...justStoredItems().filter(({ MakeIndex }) => indexOfItem(items, MakeIndex) < 0),
  ];
}

/**
 * Called on a new connection. Earlier requests won't be answered, and the server sends the player's lists again. No
 * dialog is open now, so all boxes are empty. The warehouse is listed only when the player opens it: it is cleared and
 * its window closed. `ENTERS_ANEW` reports the new connection to all other parts of the client.
 */
export function resetItemRequests() {
  releasePlayer('item');
  Object.assign(Config, { g_itemRequests: [], g_droppedRequests: [] });
  Config.g_autoEquipItemList = [];
  Config.g_takeoffData.clear();
  Config.g_bagLists = { asked: 0, received: 0 };
  Config.g_WaitItems = { Items: null, Index: -1 };
  Config.g_auctionBreakUpInfo = null;
  Config.g_boxItemArr.fill(null);
  Object.assign(Config, { g_StoreItemList: [], g_StoreCount: -1 });
  EventMgr.raiseEvent('CLOSEWAREHOUSE');
  EventMgr.raiseEvent('ENTERS_ANEW');
}
