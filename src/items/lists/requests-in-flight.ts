import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { lift } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import type { ItemRequest, Price } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { _MAKELONG } from '../../net/words';
import { QueryBagItems } from '../net/requests';
import { checkItemCanBreakUp, stackCount } from '../rules/stacks';
import { placeOf } from './item-list';

/** Whoever has not answered by then, and has told the bag since, never will. */
const ANSWER_TIME = 3000;

/** Has the server tell the whole bag again, after its answers to all that was asked before. */
export function askForBag(): boolean {
  if (!send(QueryBagItems())) return false;
  for (const asked of Config.g_askedAt.values()) asked.isListAsked = true;
  return true;
}

const MERGES: readonly number[] = [CM.OVERLAPITEM, CM.OVERLAPDRUG];
const mergeOf = ({ ident, param, tag }: Packet) => MERGES.includes(ident) && { onto: _MAKELONG(param, tag) };
/** Whether one of them is a merge of a stack that the other is about too. */
const isEntangled = (a: ItemRequest, b: ItemRequest) => {
  const [first, second] = [a, b].map(({ item, onto }) => [item.MakeIndex, onto]);
  return (a.onto ?? b.onto) !== undefined && first?.some((id) => id !== undefined && second?.includes(id));
};

/** Sends a request for which an item may leave the bag. */
export function sendAbout({ MakeIndex }: TClientItem, request: Packet): boolean {
  if (!send(request)) return false;
  if (placeOf(Config.g_BagItemsList, MakeIndex) >= 0) {
    Config.g_askedAt.set(MakeIndex, { at: clock.monotonic(), isListAsked: false });
  }
  return true;
}

/** Whether an item is out of the bag for a request that the server had not read when it wrote its last list. */
function hasJustLeftBag({ MakeIndex }: TClientItem) {
  const asked = Config.g_askedAt.get(MakeIndex);
  if (!asked || placeOf(Config.g_BagItemsList, MakeIndex) >= 0) return false;
  return !asked.isListAsked || clock.monotonic() - asked.at < ANSWER_TIME;
}

/**
 * Sends a request about an item and keeps the item until the answer, so that a refusal can give it back. False when the
 * request did not leave: the item then stays where it is.
 */
export function ask(request: Packet, item: TClientItem, index = -1, price: Price = {}): boolean {
  if (!sendAbout(item, request)) return false;
  Config.g_WaitItems = { Items: item, Index: index, ...price };
  const asked = { ident: request.ident, item, index, ...price, ...mergeOf(request) };
  // What comes of two requests about one stack only the server can tell.
  if (Config.g_itemRequests.some((other) => isEntangled(asked, other))) askForBag();
  Config.g_itemRequests.push(asked);
  noteCount(item, request);
  return true;
}

/** These take some pieces of a stack. */
const TAKES_PART: readonly number[] = [CM.EAT, CM.PACKAGEITEM, ...MERGES];

/** What comes back of a stack is no news. What is split off stays the player's own. */
function noteCount(item: TClientItem, { ident, param }: Packet) {
  const count = stackCount(item);
  const comesBack = ident === CM.DROPITEM ? param < count : TAKES_PART.includes(ident);
  if (comesBack && checkItemCanBreakUp(item))
    Config.g_stackCounts.set(item.MakeIndex, count - (ident === CM.PACKAGEITEM ? param : 0));
}

const isUnderWay = (makeIndex: number) => Config.g_itemRequests.some(({ item }) => item.MakeIndex === makeIndex);

/** Whether the server is being asked about a thing of that name, which has left the bag for it. */
export const isOnItsWay = (name: string) =>
  Config.g_itemRequests.some(({ item }) => item.s.Name === name && placeOf(Config.g_BagItemsList, item.MakeIndex) < 0);

/** The server tells an item anew: that is what a refusal gives back. */
export function renewRequested(item: TClientItem) {
  for (const one of Config.g_itemRequests) if (one.item.MakeIndex === item.MakeIndex) one.item = item;
}

function take(found: ItemRequest | undefined): ItemRequest | null {
  if (!found) return null;
  Config.g_itemRequests.splice(Config.g_itemRequests.indexOf(found), 1);
  if (!isUnderWay(found.item.MakeIndex)) Config.g_askedAt.delete(found.item.MakeIndex);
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

/** What goes between the player and his hero may be with either of them. */
const WITH_HERO: readonly number[] = [CM.MASTERBAGTOHEROBAG, CM.HEROBAGTOMASTERBAG, CM.HEROTAKEONITEM, CM.HEROEAT];
const mayBeWithHero = (makeIndex: number) =>
  Config.g_itemRequests.some(({ ident, item }) => item.MakeIndex === makeIndex && WITH_HERO.includes(ident));

/** Of the bag as the server tells it, what has not left it since for a request that still waits. */
export function withoutAsked(items: readonly TClientItem[]): TClientItem[] {
  for (const makeIndex of [...Config.g_askedAt.keys()])
    if (placeOf(items, makeIndex) < 0 && !mayBeWithHero(makeIndex)) dropRequests(makeIndex);
  items.forEach(renewRequested);
  return items.filter((item) => !hasJustLeftBag(item));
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
  Config.g_auctionBreakUpInfo = null;
  EventMgr.raiseEvent('CLOSEWAREHOUSE');
  EventMgr.raiseEvent('ENTERS_ANEW');
}
