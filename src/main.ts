import { bindBootHost } from './boot/boot-host';
import { GameSdk } from './boot/host/game-sdk';
import * as boot from './boot/index';
import { settings } from './boot/settings';
import { App } from './engine/app';
import { director } from './engine/director';
import { loadFont } from './engine/font';
import { type Prefab, prefabs } from './engine/prefab';
import { GameMessage, type Handlers } from './net/dispatcher';
import { sessionHandlers } from './net/handlers';
import { logMessages } from './net/log';
import * as play from './play/index';
import * as res from './res/index';
import { resourcesMgr } from './res/resources-mgr';
import * as scene from './scene/index';
import { bindModules } from './scene/modules';
import { dropItemMgr } from './world/drop-item-mgr';
import * as world from './world/index';
import { mapItems } from './world/map-items';
import { ObjectManage } from './world/object-manage';

/** Each gives its `prefabs` and `handlers`, and what has to run once in `start`. */
interface Feature {
  readonly prefabs: readonly Prefab[];
  readonly handlers: Handlers;
  start?(): void;
  /** Registers who hears events without a window: the launch scene drops all listeners each time it starts. */
  listen?(): void;
}
const features: readonly Feature[] = [res, world, play, scene, boot];

async function main() {
  const frame = document.getElementById('game');
  if (!frame) throw new Error('the page has no place for the game');

  const { VITE_RESOURCE_URL = './', VITE_PARENT_ORIGIN = '', VITE_REGISTER_EMAIL } = import.meta.env;
  resourcesMgr.httpUrl = VITE_RESOURCE_URL;
  settings.parentOrigin = VITE_PARENT_ORIGIN;
  if (VITE_REGISTER_EMAIL) settings.registerEmail = VITE_REGISTER_EMAIL;

  logMessages(import.meta.env.DEV);
  GameMessage.add(sessionHandlers);
  for (const feature of features) {
    prefabs.add(feature.prefabs);
    GameMessage.add(feature.handlers);
    feature.start?.();
  }

  bindBootHost({
    listenAgain() {
      for (const feature of features) feature.listen?.();
    },
  });
  const { Objectcontrol, Movemodule, Fightmodule, joysticks, roleSettings } = play;
  bindModules({
    host: GameSdk,
    ObjectManage,
    dropItemMgr,
    itemMgr: mapItems,
    Objectcontrol,
    Movemodule,
    Fightmodule,
    joysticks,
    roleSettings,
  });

  const app = new App(frame);
  // Without it the system's own letters do.
  const font = loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`).catch(() => {});
  await Promise.all([app.start(), font]);
  director.loadScene('LoginScene');
}

main();
