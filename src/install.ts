import { EventMgr } from './engine/event-bus';
import type { Prefab } from './engine/tree/prefab';
import { prefabs } from './engine/tree/prefab';
import { GameMessage, type Handlers } from './net/dispatcher';
import { prefabsOf, type WindowDefinition, windowRegistry } from './ui/windows';

/** What the `index.ts` of a feature's folder exports. */
export interface Feature {
  /** Prefabs that belong to none of its windows. */
  readonly prefabs?: readonly Prefab[];
  readonly windows?: readonly WindowDefinition[];
  /** Handlers of server messages. Two handlers for one message stop the start with an error. */
  readonly handlers?: readonly Handlers[];
  /** Runs once. Implements with `bind` the functions that other folders declare with `boundLater`. */
  readonly start?: () => void;
  /** Registers event listeners that belong to no window. Runs again whenever a scene has removed all listeners. */
  readonly listen?: () => void;
}

const installed = new Set<Feature>();

/** Registers the windows and message handlers of each feature that has not been started yet, and starts it. */
export function installFeatures(list: readonly Feature[]) {
  for (const feature of list) {
    if (installed.has(feature)) continue;
    installed.add(feature);
    const { windows = [], handlers = [] } = feature;
    const windowHandlers = windows.flatMap((row) => (row.handlers ? [row.handlers] : []));
    prefabs.add([...(feature.prefabs ?? []), ...windows.flatMap(prefabsOf)]);
    windowRegistry.add(windows);
    GameMessage.add(...handlers, ...windowHandlers);
    feature.start?.();
    if (feature.listen) EventMgr.addPermanentListeners(feature.listen);
  }
}
