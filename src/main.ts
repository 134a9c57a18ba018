import { bootHost } from './boot/boot-host';
import { GameSdk } from './boot/host/game-sdk';
import * as boot from './boot/index';
import { prepareRoles } from './boot/role/role-pictures';
import { settings } from './boot/settings';
import { App } from './engine/app';
import { bind } from './engine/bind';
import { director } from './engine/director';
import { loadFont } from './engine/font';
import { type Prefab, prefabs } from './engine/prefab';
import { GameMessage, type Handlers } from './net/dispatcher';
import { sessionHandlers } from './net/handlers';
import { logMessages } from './net/log';
import * as play from './play/index';
import * as res from './res/index';
import { resourcesMgr } from './res/resources-mgr';
import { sceneHost } from './scene/host';
import * as scene from './scene/index';
import * as world from './world/index';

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

  bind(bootHost, {
    listenAgain() {
      for (const feature of features) feature.listen?.();
    },
  });
  bind(sceneHost, { prepareRoles, loadingComplete: () => GameSdk.loadingComplete() });

  const app = new App(frame);
  // Without it the system's own letters do.
  const font = loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`).catch(() => {});
  await Promise.all([app.start(), font]);
  director.loadScene('LoginScene');
}

main();
