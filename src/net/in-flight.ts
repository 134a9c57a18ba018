import { CM, SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import type { Packet } from './message';
import { _MAKELONG } from './words';

/** Reads what a request is about. */
type SubjectOf = (request: Packet) => unknown;
const recordField: SubjectOf = ({ record }) => record;
const bodyText: SubjectOf = ({ body }) => body;
const itemNumber: SubjectOf = ({ param, tag }) => _MAKELONG(param, tag);

/** Some requests are refused only by a system message. */
const REFUSAL_MESSAGE = SM.SYSMESSAGE;

/**
 * Requests that spend, move or delete something, with the messages that answer them. Until one of these has arrived,
 * `send` holds back another request of the same kind about the same thing.
 *
 * Not listed are requests that a player may repeat at once (buying goods, feeding material to a general, striking),
 * those that the server need not answer, and those about items in the bag: `items/lists/requests-in-flight` tracks
 * these.
 */
const answersByRequest = new Map<number, readonly [subjectOf: SubjectOf, ...answeredBy: number[]]>([
  [CM.PLUSAUCTIONPRICE, [recordField, SM.AUCTIONPLUSPRICE]],
  [CM.AUCTIONBUYOUT, [recordField, SM.AUCTIONBUYOUT]],
  [CM.PUTONTHESHELF, [recordField, SM.AUCTIONPUTONTHESHELF]],
  [CM.OFFTHESHELF, [recordField, SM.AUCTIONOFFTHESHELF]],
  [CM.BUYBAITANITEM, [itemNumber, SM.BUYBAITANITEM, REFUSAL_MESSAGE]],
  [CM.BUYCRISTAL, [recordField, SM.BUYCRISTAL]],
  [CM.SELLCRISTAL, [recordField, SM.SELLCRISTAL]],

  [CM.GETMAILITEM, [recordField, SM.UPDATEUSERMAILITEM, SM.MAIL_FAIL]],
  [CM.GETALLMAIL, [recordField, SM.UPDATEUSERMAILITEM, SM.MAIL_FAIL]],
  [CM.DELETEALLMAIL, [recordField, SM.DELETEALLMAIL, SM.MAIL_FAIL]],

  [CM.CREATEGROUP, [recordField, SM.CREATEGROUP_OK, SM.CREATEGROUP_FAIL]],
  [CM.ADDGROUPMEMBER, [bodyText, SM.GROUPADDMEM_OK, SM.GROUPADDMEM_FAIL]],
  [CM.DELGROUPMEMBER, [bodyText, SM.GROUPDELMEM_OK, SM.GROUPDELMEM_FAIL, SM.GROUPCANCEL]],
  [CM.GROUPLEAVE, [recordField, SM.GROUPCANCEL, SM.GROUPDELMEM_FAIL]],
  [CM.GUILNEWCREATE, [recordField, SM.BUILDGUILD_OK, SM.BUILDGUILD_FAIL]],

  [CM.HEROLOGON, [recordField, SM.HEROLOGON_OK, SM.HEROLOGOUT_OK, REFUSAL_MESSAGE]],
  [CM.HERO_BATTLE_ONOFF, [bodyText, SM.HERO_BATTLE_ONOFF]],
  [CM.ARMY_FIGHT_ONOFF_ALL, [bodyText, SM.ARMY_FIGHT_ONOFF_ALL]],
  [CM.ARMY_MATERIAL_LEVEL, [recordField, SM.ARMY_MATERIAL_LEVEL]],
  [CM.ARMY_MATERIAL_MOVE, [recordField, SM.ARMY_MATERIAL_MOVE]],
  [CM.HERO_TREASURE_FIND_EXCHANGE, [recordField, SM.HERO_TREASURE_FIND_EXCHANGE]],
  [CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET, [recordField, SM.HERO_TREASURE_WAREHOUSE_ONKEY_GET]],

  // The answer toggles a window: a second one would close it again.
  [CM.QUERYSELECTSHOPINFO, [recordField, SM.VIEWBAITAN, SM.QUERYSELECTSHOPINFO_FAIL]],

  [CM.ADJUST_BONUS, [recordField, SM.ADJUST_BONUS]],
  [CM.EXTENDLOCKEDBAGSLOT, [recordField, SM.EXTENDBAGSLOT, REFUSAL_MESSAGE]],
]);

/** Milliseconds after which a request that the server has read counts as never answered: it can be sent again. */
const MAX_ANSWER_MS = 8000;

/** The server has read every request sent before this time, since it has answered a keep-alive sent then. */
let acknowledgedUntil = Number.POSITIVE_INFINITY;
/** Milliseconds between that keep-alive and its answer. */
export let roundTripMs = 0;
/** Called when the server has answered a keep-alive, so it has read all earlier requests. Returns how long it took. */
export function recordEcho(sentAt: number): number {
  acknowledgedUntil = sentAt;
  roundTripMs = clock.monotonic() - sentAt;
  return roundTripMs;
}

/** Whether a request sent at that time has certainly reached the server. */
export const hasReachedServer = (sentAt: number): boolean => sentAt < acknowledgedUntil;

const routineRequests = new WeakSet<Packet>();
/**
 * Marks a request that opens no window, such as a step. When an answer would reopen a window that the player has just
 * closed, the client checks whether he has sent a new request since. Marked ones don't count.
 */
export function asRoutine(request: Packet): Packet {
  routineRequests.add(request);
  return request;
}

/** The last request that isn't a routine. The server may open any window in answer to it. */
export let lastWindowRequest: { readonly at: number } | undefined;

/** Whether a request sent at that time may still be answered, on a slow connection even after `MAX_ANSWER_MS`. */
export const canStillBeAnswered = (askedAt: number): boolean =>
  clock.monotonic() - askedAt < MAX_ANSWER_MS || askedAt >= acknowledgedUntil;

/** Unanswered requests, the oldest first: answers come in the same order, and most don't say which one they answer. */
let unanswered: {
  readonly ident: number;
  readonly subject: unknown;
  readonly answeredBy: readonly number[];
  readonly sentAt: number;
}[] = [];

/** Whether a request of the same kind and about the same thing, such as the same item, still waits for its answer. */
export function isInFlight(request: Packet): boolean {
  const [subjectOf] = answersByRequest.get(request.ident) ?? [];
  const subject = subjectOf?.(request);
  return unanswered.some(
    (pending) => pending.ident === request.ident && pending.subject === subject && canStillBeAnswered(pending.sentAt),
  );
}

/** Called for every request that was sent. Remembers those that must not be repeated before their answer. */
export function trackRequest(request: Packet) {
  // The server may answer any other request by opening a window.
  if (!routineRequests.has(request)) lastWindowRequest = { at: clock.monotonic() };
  const row = answersByRequest.get(request.ident);
  if (!row) return;
  const [subjectOf, ...answeredBy] = row;
  unanswered.push({ ident: request.ident, subject: subjectOf(request), answeredBy, sentAt: clock.monotonic() });
}

/** Called for every received message. Of each kind of request that it answers, the oldest one is settled. */
export function settleRequests(answerIdent: number) {
  if (unanswered.length === 0) return;
  const settledKinds = new Set<number>();
  const stillUnanswered: typeof unanswered = [];
  for (const request of unanswered) {
    if (!canStillBeAnswered(request.sentAt)) continue;
    const isSettled = request.answeredBy.includes(answerIdent) && !settledKinds.has(request.ident);
    if (isSettled) settledKinds.add(request.ident);
    else stillUnanswered.push(request);
  }
  unanswered = stillUnanswered;
}

/** Called for a new connection: requests sent over the earlier one are never answered. */
export function clearInFlight() {
  unanswered = [];
  lastWindowRequest = undefined;
}
