import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';
import { clock } from '../engine/time/clock';
import { GameMessage } from '../net/dispatcher';
import { lastQuestion, roundTrip } from '../net/under-way';
import { prefabsOf, windowRows } from './windows';

/** When the player closed a window, and the `lastQuestion` at that time, by the name of the window's node. */
const closings = new Map<string, { readonly at: number; readonly question: typeof lastQuestion }>();

/** Notes that a window has closed. A window that the server has closed may open again at once. */
export function noteClosed(window: string) {
  if (GameMessage.isHandling) closings.delete(window);
  else closings.set(window, { at: clock.monotonic(), question: lastQuestion });
}

/**
 * Whether the player closed it less than a round trip ago, while `lastQuestion` was on its way, and has sent no newer
 * question since. Routine requests, such as steps, don't count.
 */
function isJustClosed(window: string): boolean {
  const closing = closings.get(window);
  if (!lastQuestion || closing?.question !== lastQuestion) return false;
  return clock.monotonic() - closing.at < roundTrip && closing.at - lastQuestion.at < roundTrip;
}

/**
 * Whether an answer of the server may open its window, or update an open one. Answers don't say which request they
 * belong to, so in doubt the window opens: one too many is a nuisance, a missing one may be a lost offer.
 */
export function isStillWanted(name: WindowName): boolean {
  if (Config.MainScene?.instanceOfMem(name)?.active) return true;
  const row = windowRows.get(name);
  return !row || !prefabsOf(row).some((prefab) => isJustClosed(prefab.name));
}
