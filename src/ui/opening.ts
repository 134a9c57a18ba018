import { Config } from '../defs/config';
import type { WindowName } from '../defs/windows';
import { clock } from '../engine/time/clock';
import { GameMessage } from '../net/dispatcher';
import { lastWindowRequest, roundTripMs } from '../net/in-flight';
import { prefabsOf, windowRegistry } from './windows';

/** When the player closed a window, and the `lastWindowRequest` at that time, by the name of the window's node. */
const recentClosings = new Map<string, { readonly at: number; readonly request: typeof lastWindowRequest }>();

/**
 * Notes that the player has closed a window, so that an answer that is still on its way doesn't open it again. A window
 * that the server has closed may open again at once.
 */
export function recordClosing(window: string) {
  if (GameMessage.isHandling) recentClosings.delete(window);
  else recentClosings.set(window, { at: clock.monotonic(), request: lastWindowRequest });
}

/**
 * Whether an answer that arrives now may still be that to a request from before the player closed the window. This is
 * so if he closed it less than a round trip ago, while `lastWindowRequest` was on its way, and has sent no newer
 * request since. Routine requests, such as steps, don't count.
 */
function wasJustClosed(window: string): boolean {
  const closing = recentClosings.get(window);
  if (!lastWindowRequest || closing?.request !== lastWindowRequest) return false;
  return clock.monotonic() - closing.at < roundTripMs && closing.at - lastWindowRequest.at < roundTripMs;
}

/**
 * Whether an answer of the server may open its window, or update an open one. Answers don't say which request they
 * belong to, so in doubt the window opens: one too many is a nuisance, a missing one may be a lost offer.
 */
export function isStillWanted(name: WindowName): boolean {
  const openWindow = Config.MainScene?.instanceOfMem(name);
  if (openWindow?.active) return true;
  const definition = windowRegistry.get(name);
  return !definition || !prefabsOf(definition).some((prefab) => wasJustClosed(prefab.name));
}
