import { CM, SM } from '../defs/ids';
import { clock } from '../engine/time/clock';

/**
 * What spends, moves or deletes something, and the messages that answer it. Such a request is sent once: until one of
 * its answers is there, `send` keeps back the next of its kind.
 */
const answers = new Map<number, readonly number[]>([
  [CM.PLUSAUCTIONPRICE, [SM.AUCTIONPLUSPRICE]],
  [CM.AUCTIONBUYOUT, [SM.AUCTIONBUYOUT]],
]);

/** Whoever has not answered by then never will: the player can try again. */
const LONGEST_WAIT = 8000;

const sentAt = new Map<number, number>();

/** Whether a request of that kind waits for its answer. */
export function isUnderWay(ident: number): boolean {
  const since = sentAt.get(ident);
  return since !== undefined && clock.monotonic() - since < LONGEST_WAIT;
}

export function noteSent(ident: number) {
  if (answers.has(ident)) sentAt.set(ident, clock.monotonic());
}

/** The server has spoken: what it answers is no longer under way. */
export function noteHeard(ident: number) {
  for (const request of sentAt.keys()) if (answers.get(request)?.includes(ident)) sentAt.delete(request);
}

/** A new connection answers nothing that went over an earlier one. */
export const forgetSent = () => sentAt.clear();
