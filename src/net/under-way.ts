import { CM, SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import type { Packet } from './message';
import { _MAKELONG } from './words';

type About = (request: Packet) => unknown;
const thing: About = ({ record }) => record;
const wish: About = ({ body }) => body;
const item: About = ({ param, tag }) => _MAKELONG(param, tag);

/** Some refusals are only said. */
const SAID = SM.SYSMESSAGE;

/**
 * What spends, moves or deletes something, with the messages that answer it. Such a request is sent once: until one of
 * its answers is there, `send` keeps back the next of its kind that is about the same.
 *
 * Not here is what a player rightly asks for again at once (goods, material, blows), what the server need not answer,
 * and what is asked about an item of the bag: `items/lists/requests-in-flight` knows each of them.
 */
const answers = new Map<number, readonly [about: About, ...idents: number[]]>([
  [CM.PLUSAUCTIONPRICE, [thing, SM.AUCTIONPLUSPRICE]],
  [CM.AUCTIONBUYOUT, [thing, SM.AUCTIONBUYOUT]],
  [CM.PUTONTHESHELF, [thing, SM.AUCTIONPUTONTHESHELF]],
  [CM.OFFTHESHELF, [thing, SM.AUCTIONOFFTHESHELF]],
  [CM.BUYBAITANITEM, [item, SM.BUYBAITANITEM, SAID]],
  [CM.BUYCRISTAL, [thing, SM.BUYCRISTAL]],
  [CM.SELLCRISTAL, [thing, SM.SELLCRISTAL]],

  [CM.GETMAILITEM, [thing, SM.UPDATEUSERMAILITEM, SM.MAIL_FAIL]],
  [CM.GETALLMAIL, [thing, SM.UPDATEUSERMAILITEM, SM.MAIL_FAIL]],
  [CM.DELETEALLMAIL, [thing, SM.DELETEALLMAIL, SM.MAIL_FAIL]],

  [CM.CREATEGROUP, [thing, SM.CREATEGROUP_OK, SM.CREATEGROUP_FAIL]],
  [CM.ADDGROUPMEMBER, [wish, SM.GROUPADDMEM_OK, SM.GROUPADDMEM_FAIL]],
  [CM.DELGROUPMEMBER, [wish, SM.GROUPDELMEM_OK, SM.GROUPDELMEM_FAIL, SM.GROUPCANCEL]],
  [CM.GROUPLEAVE, [thing, SM.GROUPCANCEL, SM.GROUPDELMEM_FAIL]],
  [CM.GUILNEWCREATE, [thing, SM.BUILDGUILD_OK, SM.BUILDGUILD_FAIL]],

  [CM.HEROLOGON, [thing, SM.HEROLOGON_OK, SM.HEROLOGOUT_OK, SAID]],
  [CM.HERO_BATTLE_ONOFF, [wish, SM.HERO_BATTLE_ONOFF]],
  [CM.ARMY_FIGHT_ONOFF_ALL, [wish, SM.ARMY_FIGHT_ONOFF_ALL]],
  [CM.ARMY_MATERIAL_LEVEL, [thing, SM.ARMY_MATERIAL_LEVEL]],
  [CM.ARMY_MATERIAL_MOVE, [thing, SM.ARMY_MATERIAL_MOVE]],
  [CM.HERO_TREASURE_FIND_EXCHANGE, [thing, SM.HERO_TREASURE_FIND_EXCHANGE]],
  [CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET, [thing, SM.HERO_TREASURE_WAREHOUSE_ONKEY_GET]],

  // Their answers open a window, and close it when it is open.
  [CM.QUERYSELECTSHOPINFO, [thing, SM.VIEWBAITAN, SM.QUERYSELECTSHOPINFO_FAIL]],

  [CM.ADJUST_BONUS, [thing, SM.ADJUST_BONUS]],
  [CM.EXTENDLOCKEDBAGSLOT, [thing, SM.EXTENDBAGSLOT, SAID]],
]);

/** Whoever has read a request and not answered it by then never will: the player can try again. */
const LONGEST_WAIT = 8000;

/** What was asked before has been read: a later keep-alive has come back since. */
let readUntil = Number.POSITIVE_INFINITY;
/** How long that keep-alive took there and back. */
export let roundTrip = 0;
export function noteEcho(sentAt: number) {
  readUntil = sentAt;
  roundTrip = clock.monotonic() - sentAt;
}

/** What left at that time has certainly arrived. */
export const hasArrived = (sentAt: number): boolean => sentAt < readUntil;

const routines = new WeakSet<Packet>();
/** Marks a request that asks for no window: moving, fighting, and what the client finds out by itself. */
export function routine(request: Packet): Packet {
  routines.add(request);
  return request;
}

/** The last of all other requests: nobody knows what the server opens for them. */
export let lastQuestion: { readonly at: number } | undefined;

/** Whether an answer may still come to what was asked at that time. On a slow line it takes longer. */
export const mayBeAnswered = (askedAt: number): boolean =>
  clock.monotonic() - askedAt < LONGEST_WAIT || askedAt >= readUntil;

/** The oldest first: answers come in the order of the requests, and most don't say to which they belong. */
let sent: { readonly ident: number; readonly about: unknown; readonly at: number }[] = [];

/** Whether this request, or one that comes to the same, waits for its answer. */
export function isUnderWay(request: Packet): boolean {
  const about = answers.get(request.ident)?.[0](request);
  return sent.some((one) => one.ident === request.ident && one.about === about && mayBeAnswered(one.at));
}

export function noteSent(request: Packet) {
  if (!routines.has(request)) lastQuestion = { at: clock.monotonic() };
  const [about] = answers.get(request.ident) ?? [];
  if (about) sent.push({ ident: request.ident, about: about(request), at: clock.monotonic() });
}

/** The server has spoken: of each kind that it answers the oldest is no longer under way. */
export function noteHeard(answer: number) {
  if (sent.length === 0) return;
  const settled = new Set<number>();
  sent = sent.filter(({ ident, at }) => {
    if (!mayBeAnswered(at)) return false;
    if (settled.has(ident) || !answers.get(ident)?.includes(answer)) return true;
    settled.add(ident);
    return false;
  });
}

/** A new connection answers nothing that went over an earlier one. */
export function forgetSent() {
  sent = [];
  lastQuestion = undefined;
}
