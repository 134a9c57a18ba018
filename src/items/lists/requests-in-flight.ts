import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { lift } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { ItemRequest } from '../../defs/state/items';
import { clock } from '../../engine/clock';
import { EventMgr } from '../../engine/event-bus';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { checkItemCanBreakUp, stackCount } from '../rules/stacks';
import { placeOf } from './item-list';

/** So long a list of the bag may be on its way. */
const LIST_TIME = 3000;

/** Sends a request for which an item may leave the bag. */
export function sendAbout({ MakeIndex }: TClientItem, request: Packet): boolean {
  if (!send(request)) return false;
  if (placeOf(Config.g_BagItemsList, MakeIndex) >= 0) Config.g_askedAt.set(MakeIndex, clock.monotonic());
  return true;
}

/** Whether an item is out of the bag for a request that the server may not have read when it wrote its last list. */
export const hasJustLeftBag = ({ MakeIndex }: TClientItem) =>
  placeOf(Config.g_BagItemsList, MakeIndex) < 0 &&
  clock.monotonic() - (Config.g_askedAt.get(MakeIndex) ?? -Infinity) < LIST_TIME;

/**
 * Sends a request about an item and keeps the item until the answer, so that a refusal can give it back. False when the
 * request did not leave: the item then stays where it is.
 */
export function ask(request: Packet, item: TClientItem, index = -1): boolean {
  if (!sendAbout(item, request)) return false;
  Config.g_WaitItems = { Items: item, Index: index };
  Config.g_itemRequests.push({ ident: request.ident, item, index });
  // What is split off stays the player's own.
  const kept = request.ident === CM.PACKAGEITEM ? request.param : 0;
  if (checkItemCanBreakUp(item)) Config.g_stackCounts.set(item.MakeIndex, stackCount(item) - kept);
  return true;
}

function take(found: ItemRequest | undefined): ItemRequest | null {
  if (!found) return null;
  Config.g_itemRequests.splice(Config.g_itemRequests.indexOf(found), 1);
  Config.g_askedAt.delete(found.item.MakeIndex);
  if (Config.g_WaitItems.Items === found.item) Config.g_WaitItems.Items = null;
  return found;
}

/** The request about that very item which an answer settles. */
export const settleOf = (ident: number, makeIndex: number): ItemRequest | null =>
  take(Config.g_itemRequests.find((one) => one.ident === ident && one.item.MakeIndex === makeIndex));

/** The same for answers that may name no item: they settle the oldest request of their kind. */
export const settle = (ident: number, makeIndex = 0): ItemRequest | null =>
  settleOf(ident, makeIndex) ?? take(Config.g_itemRequests.find((one) => one.ident === ident));

/** Of some requests only one of the two answers is ever told: then the latest is the one that is answered. */
export function settleLatest(ident: number): ItemRequest | null {
  const all = Config.g_itemRequests.filter((one) => one.ident === ident).map(take);
  return all.at(-1) ?? null;
}

export const isAskedFor = (item: TClientItem) => Config.g_itemRequests.some((one) => one.item === item);

/** An item has gone for good, whatever was asked about it. */
export function dropRequests(makeIndex: number) {
  for (const one of Config.g_itemRequests.filter(({ item }) => item.MakeIndex === makeIndex)) take(one);
}

/**
 * A new connection: nothing that was asked before will be answered, and the server tells the player's lists again. What
 * lies in the warehouse it only tells who opens it.
 */
export function forgetRequests() {
  lift('item');
  Config.g_itemRequests = [];
  Config.g_autoEquipItemList = [];
  Config.g_takeoffData.clear();
  Config.g_askedAt.clear();
  Config.g_WaitItems = { Items: null, Index: -1 };
  EventMgr.raiseEvent('CLOSEWAREHOUSE');
}
