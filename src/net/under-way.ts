import { CM, SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import type { Packet } from './message';
import { _MAKELONG } from './words';

type About = (request: Packet) => unknown;
const byRecord: About = ({ record }) => record;
const byBody: About = ({ body }) => body;
const byItem: About = ({ param, tag }) => _MAKELONG(param, tag);

/** Some requests are refused only by a system message. */
const REFUSAL = SM.SYSMESSAGE;

/**
 * Requests that spend, move or delete something, with the messages that answer them. Until one of these has arrived,
 * `send` holds back another request of the same kind about the same thing.
 *
 * Not listed are requests that a player may repeat at once (buying goods, feeding material to a general, striking),
 * those that the server need not answer, and those about items in the bag: `items/lists/requests-in-flight` tracks
 * these.
 */
const answers = new Map<number, readonly [aboutOf: About, ...answeredBy: number[]]>([
  [CM.PLUSAUCTIONPRICE, [byRecord, SM.AUCTIONPLUSPRICE]],
  [CM.AUCTIONBUYOUT, [byRecord, SM.AUCTIONBUYOUT]],
  [CM.PUTONTHESHELF, [byRecord, SM.AUCTIONPUTONTHESHELF]],
  [CM.OFFTHESHELF, [byRecord, SM.AUCTIONOFFTHESHELF]],
  [CM.BUYBAITANITEM, [byItem, SM.BUYBAITANITEM, REFUSAL]],
  [CM.BUYCRISTAL, [byRecord, SM.BUYCRISTAL]],
  [CM.SELLCRISTAL, [byRecord, SM.SELLCRISTAL]],

  [CM.GETMAILITEM, [byRecord, SM.UPDATEUSERMAILITEM, SM.MAIL_FAIL]],
  [CM.GETALLMAIL, [byRecord, SM.UPDATEUSERMAILITEM, SM.MAIL_FAIL]],
  [CM.DELETEALLMAIL, [byRecord, SM.DELETEALLMAIL, SM.MAIL_FAIL]],

  [CM.CREATEGROUP, [byRecord, SM.CREATEGROUP_OK, SM.CREATEGROUP_FAIL]],
  [CM.ADDGROUPMEMBER, [byBody, SM.GROUPADDMEM_OK, SM.GROUPADDMEM_FAIL]],
  [CM.DELGROUPMEMBER, [byBody, SM.GROUPDELMEM_OK, SM.GROUPDELMEM_FAIL, SM.GROUPCANCEL]],
  [CM.GROUPLEAVE, [byRecord, SM.GROUPCANCEL, SM.GROUPDELMEM_FAIL]],
  [CM.GUILNEWCREATE, [byRecord, SM.BUILDGUILD_OK, SM.BUILDGUILD_FAIL]],

  [CM.HEROLOGON, [byRecord, SM.HEROLOGON_OK, SM.HEROLOGOUT_OK, REFUSAL]],
  [CM.HERO_BATTLE_ONOFF, [byBody, SM.HERO_BATTLE_ONOFF]],
  [CM.ARMY_FIGHT_ONOFF_ALL, [byBody, SM.ARMY_FIGHT_ONOFF_ALL]],
  [CM.ARMY_MATERIAL_LEVEL, [byRecord, SM.ARMY_MATERIAL_LEVEL]],
  [CM.ARMY_MATERIAL_MOVE, [byRecord, SM.ARMY_MATERIAL_MOVE]],
  [CM.HERO_TREASURE_FIND_EXCHANGE, [byRecord, SM.HERO_TREASURE_FIND_EXCHANGE]],
  [CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET, [byRecord, SM.HERO_TREASURE_WAREHOUSE_ONKEY_GET]],

  // The answer toggles a window: a second one would close it again.
  [CM.QUERYSELECTSHOPINFO, [byRecord, SM.VIEWBAITAN, SM.QUERYSELECTSHOPINFO_FAIL]],

  [CM.ADJUST_BONUS, [byRecord, SM.ADJUST_BONUS]],
  [CM.EXTENDLOCKEDBAGSLOT, [byRecord, SM.EXTENDBAGSLOT, REFUSAL]],
]);

/** Milliseconds after which a request that the server has read counts as never answered: it can be sent again. */
const LONGEST_WAIT = 8000;

/** The server has read every request sent before this time, since it has answered a keep-alive sent then. */
let readUntil = Number.POSITIVE_INFINITY;
/** Milliseconds between that keep-alive and its answer. */
export let roundTrip = 0;
export function noteEcho(sentAt: number): number {
  readUntil = sentAt;
  roundTrip = clock.monotonic() - sentAt;
  return roundTrip;
}

/** Whether a request sent at that time has certainly reached the server. */
export const hasArrived = (sentAt: number): boolean => sentAt < readUntil;

const routines = new WeakSet<Packet>();
/** Marks a request that opens no window: moving, fighting, and requests that the client sends by itself. */
export function asRoutine(request: Packet): Packet {
  routines.add(request);
  return request;
}

/** The last request that isn't a routine. The server may open any window in answer to it. */
export let lastQuestion: { readonly at: number } | undefined;

/** Whether a request sent at that time may still be answered, on a slow connection even after `LONGEST_WAIT`. */
export const mayBeAnswered = (askedAt: number): boolean =>
  clock.monotonic() - askedAt < LONGEST_WAIT || askedAt >= readUntil;

/** Unanswered requests, the oldest first: answers come in the same order, and most don't say which one they answer. */
let unanswered: {
  readonly ident: number;
  readonly about: unknown;
  readonly answeredBy: readonly number[];
  readonly at: number;
}[] = [];

/** Whether this request, or an equivalent one, waits for its answer. */
export function isUnderWay(request: Packet): boolean {
  const [aboutOf] = answers.get(request.ident) ?? [];
  const about = aboutOf?.(request);
  return unanswered.some((one) => one.ident === request.ident && one.about === about && mayBeAnswered(one.at));
}

export function noteSent(request: Packet) {
  if (!routines.has(request)) lastQuestion = { at: clock.monotonic() };
  const row = answers.get(request.ident);
  if (!row) return;
  const [aboutOf, ...answeredBy] = row;
  unanswered.push({ ident: request.ident, about: aboutOf(request), answeredBy, at: clock.monotonic() });
}

/** Called for every received message. Of each kind of request that it answers, the oldest one is settled. */
export function noteReceived(answer: number) {
  if (unanswered.length === 0) return;
  const settledKinds = new Set<number>();
  const stillUnanswered: typeof unanswered = [];
  for (const request of unanswered) {
    if (!mayBeAnswered(request.at)) continue;
    const isSettled = request.answeredBy.includes(answer) && !settledKinds.has(request.ident);
    if (isSettled) settledKinds.add(request.ident);
    else stillUnanswered.push(request);
  }
  unanswered = stillUnanswered;
}

/** Called for a new connection: requests sent over the earlier one are never answered. */
export function forgetSent() {
  unanswered = [];
  lastQuestion = undefined;
}
