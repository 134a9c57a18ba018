import { CM, SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import type { Packet } from './message';
import { _MAKELONG } from './words';

type About = (request: Packet) => unknown;
const thing: About = ({ record }) => record;
const wish: About = ({ body }) => body;
const item: About = ({ param, tag }) => _MAKELONG(param, tag);

/** Some requests are refused only by a system message. */
const SAID = SM.SYSMESSAGE;

/**
 * Requests that spend, move or delete something, with the messages that answer them. Until one of these has arrived,
 * `send` holds back another request of the same kind about the same thing.
 *
 * Not listed are requests that a player may repeat at once (buying goods, feeding material to a general, striking),
 * those that the server need not answer, and those about items in the bag: `items/lists/requests-in-flight` tracks
 * these.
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

  // The answer toggles a window: a second one would close it again.
  [CM.QUERYSELECTSHOPINFO, [thing, SM.VIEWBAITAN, SM.QUERYSELECTSHOPINFO_FAIL]],

  [CM.ADJUST_BONUS, [thing, SM.ADJUST_BONUS]],
  [CM.EXTENDLOCKEDBAGSLOT, [thing, SM.EXTENDBAGSLOT, SAID]],
]);

/** Milliseconds after which a request that the server has read counts as never answered: it can be sent again. */
const LONGEST_WAIT = 8000;

/** The server has read every request sent before this time, since it has answered a keep-alive sent then. */
let readUntil = Number.POSITIVE_INFINITY;
/** Milliseconds between that keep-alive and its answer. */
export let roundTrip = 0;
export function noteEcho(sentAt: number) {
  readUntil = sentAt;
  roundTrip = clock.monotonic() - sentAt;
}

/** Whether a request sent at that time has certainly reached the server. */
export const hasArrived = (sentAt: number): boolean => sentAt < readUntil;

const routines = new WeakSet<Packet>();
/** Marks a request that opens no window: moving, fighting, and requests that the client sends by itself. */
export function routine(request: Packet): Packet {
  routines.add(request);
  return request;
}

/** The last request that isn't a `routine`. The server may open any window in answer to it. */
export let lastQuestion: { readonly at: number } | undefined;

/** Whether a request sent at that time may still be answered, on a slow connection even after `LONGEST_WAIT`. */
export const mayBeAnswered = (askedAt: number): boolean =>
  clock.monotonic() - askedAt < LONGEST_WAIT || askedAt >= readUntil;

/** Unanswered requests, the oldest first: answers come in the same order, and most don't say which one they answer. */
let sent: { readonly ident: number; readonly about: unknown; readonly at: number }[] = [];

/** Whether this request, or an equivalent one, waits for its answer. */
export function isUnderWay(request: Packet): boolean {
  const about = answers.get(request.ident)?.[0](request);
  return sent.some((one) => one.ident === request.ident && one.about === about && mayBeAnswered(one.at));
}

export function noteSent(request: Packet) {
  if (!routines.has(request)) lastQuestion = { at: clock.monotonic() };
  const [about] = answers.get(request.ident) ?? [];
  if (about) sent.push({ ident: request.ident, about: about(request), at: clock.monotonic() });
}

/** Called for every received message. Of each kind of request that it answers, the oldest one is settled. */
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

/** Called for a new connection: requests sent over the earlier one are never answered. */
export function forgetSent() {
  sent = [];
  lastQuestion = undefined;
}
