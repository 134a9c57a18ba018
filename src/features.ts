import { bootHost } from './boot/boot-host';
import { GameSdk } from './boot/host/game-sdk';
import { reportLevel } from './boot/host/level-report';
import * as boot from './boot/index';
import { prepareRoles } from './boot/role/role-pictures';
import * as character from './character/index';
import * as companions from './companions/index';
import { bind } from './engine/bind';
import type { Prefab } from './engine/prefab';
import { prefabs } from './engine/prefab';
import * as guild from './guild/index';
import * as items from './items/index';
import { GameMessage, type Handlers } from './net/dispatcher';
import { sessionHandlers } from './net/handlers';
import * as npc from './npc/index';
import * as play from './play/index';
import * as res from './res/index';
import { sceneHost } from './scene/host';
import * as scene from './scene/index';
import * as social from './social/index';
import * as trade from './trade/index';
import * as ui from './ui/index';
import { prefabsOf, type WindowRow, windowRows } from './ui/windows';
import * as world from './world/index';

/** What a folder's `index.ts` gives to the program. */
export interface Feature {
  /** Besides those of its windows. */
  readonly prefabs?: readonly Prefab[];
  readonly windows?: readonly WindowRow[];
  /** Tables of server messages. A message with two handlers stops the start. */
  readonly handlers?: readonly Handlers[];
  /** Runs once: binds what other folders ask for. */
  readonly start?: () => void;
  /** Registers who hears events without a window: the launch scene drops all listeners each time it starts. */
  readonly listen?: () => void;
}

/** Every folder that takes part, in the order in which they start. */
export const features: readonly Feature[] = [
  ...[res, ui, world, items, play, scene],
  ...[character, companions, npc, social, guild, trade, boot],
];

/** Makes windows, message handlers and bindings known, and starts each feature. */
export function install(list: readonly Feature[] = features) {
  if (list === features) GameMessage.add(sessionHandlers);
  for (const feature of list) {
    const { windows = [], handlers = [] } = feature;
    prefabs.add([...(feature.prefabs ?? []), ...windows.flatMap(prefabsOf)]);
    windowRows.add(windows);
    GameMessage.add(...handlers, ...windows.flatMap((row) => (row.handlers ? [row.handlers] : [])));
    feature.start?.();
  }
  if (list === features) connect();
}

/** Where one feature answers another. */
function connect() {
  bind(bootHost, {
    listenAgain() {
      for (const feature of features) feature.listen?.();
    },
  });
  bind(sceneHost, { prepareRoles, abilityChanged: reportLevel, loadingComplete: () => GameSdk.loadingComplete() });
}
