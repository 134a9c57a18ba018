import { EventMgr } from './engine/event-bus';
import type { Prefab } from './engine/tree/prefab';
import { prefabs } from './engine/tree/prefab';
import { GameMessage, type Handlers } from './net/dispatcher';
import { prefabsOf, type WindowRow, windowRows } from './ui/windows';

/** What a folder's `index.ts` gives to the program. */
export interface Feature {
  /** Besides those of its windows. */
  readonly prefabs?: readonly Prefab[];
  readonly windows?: readonly WindowRow[];
  /** Tables of server messages. A message with two handlers stops the start. */
  readonly handlers?: readonly Handlers[];
  /** Runs once: binds what other folders ask for. */
  readonly start?: () => void;
  /** Registers who hears events without a window; runs anew whenever a scene has dropped all listeners. */
  readonly listen?: () => void;
}

const installed = new Set<Feature>();

/** Makes windows, message handlers and bindings known, and starts each feature that has not been started yet. */
export function installFeatures(list: readonly Feature[]) {
  for (const feature of list) {
    if (installed.has(feature)) continue;
    installed.add(feature);
    const { windows = [], handlers = [] } = feature;
    prefabs.add([...(feature.prefabs ?? []), ...windows.flatMap(prefabsOf)]);
    windowRows.add(windows);
    GameMessage.add(...handlers, ...windows.flatMap((row) => (row.handlers ? [row.handlers] : [])));
    feature.start?.();
    if (feature.listen) EventMgr.always(feature.listen);
  }
}
