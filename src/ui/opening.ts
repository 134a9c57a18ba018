import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';
import { clock } from '../engine/time/clock';
import { GameMessage } from '../net/dispatcher';
import { lastQuestion, roundTrip } from '../net/under-way';
import { prefabsOf, windowRows } from './windows';

/** When the player closed a window, and what he had asked last by then; by the name of the window's node. */
const closings = new Map<string, { readonly at: number; readonly question: typeof lastQuestion }>();

/** A window has closed. What the server closes it may open again at once. */
export function noteClosed(window: string) {
  if (GameMessage.isHandling) closings.delete(window);
  else closings.set(window, { at: clock.monotonic(), question: lastQuestion });
}

/** Whether he closed it less than a round trip ago, while a question was on its way, and has asked nothing since. */
function isJustClosed(window: string): boolean {
  const closing = closings.get(window);
  if (!lastQuestion || closing?.question !== lastQuestion) return false;
  return clock.monotonic() - closing.at < roundTrip && closing.at - lastQuestion.at < roundTrip;
}

/**
 * Whether what the server has sent opens its window, or renews an open one. No answer tells which request it belongs
 * to, so in doubt the window opens: one too many is a nuisance, one that is swallowed is a lost offer.
 */
export function isStillWanted(name: WindowName): boolean {
  if (Config.MainScene?.instanceOfMem(name)?.active) return true;
  const row = windowRows.get(name);
  return !row || !prefabsOf(row).some((prefab) => isJustClosed(prefab.name));
}
