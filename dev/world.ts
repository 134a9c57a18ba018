// Logs in to the sandbox and enters the world without a click, also again after the player has left it.
// Add &alternate or &desktop for the other layouts, &account=test2&role=焚云子 for another character.

import { gameTypeConfig } from '../src/boot/game-type-config';
import * as boot from '../src/boot/index';
import { Config } from '../src/defs/config';
import { bind } from '../src/engine/bind';
import { EventMgr } from '../src/engine/event-bus';
import { loadFont } from '../src/engine/text/font';
import { scheduler } from '../src/engine/time/scheduler';
import { tweens } from '../src/engine/time/tween';
import { Component } from '../src/engine/tree/component';
import { director } from '../src/engine/tree/director';
import { activeVariants, layout } from '../src/engine/tree/layout';
import { prefab, prefabs } from '../src/engine/tree/prefab';
import { features } from '../src/features';
import { installFeatures } from '../src/install';
import { netHost } from '../src/net/host';
import { loginSocket } from '../src/net/login-gate';
import * as play from '../src/play/index';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { ObjectRole } from '../src/world/actors/object-role';
import { chooseServer, createGateViews, createRoleHandlers, loginHandlers, openRoleGate, player } from './gates';
import { readStartFiles, startApp } from './page';

const options = new URLSearchParams(location.search);
const resourceUrl = import.meta.env.VITE_RESOURCE_URL ?? '/';
resourcesMgr.httpUrl = resourceUrl;
Config.isAlt = options.has('alternate');
gameTypeConfig.setFlags();
if (options.has('desktop')) Object.assign(Config, { g_isOnWindows: true, cur_use_app: false });
if (Config.isAlt) activeVariants.add('alternate');
if (Config.g_isOnWindows) activeVariants.add('desktop');

player.account = options.get('account') ?? player.account;
player.role = options.get('role') ?? player.role;
installFeatures(features.filter((feature) => feature !== boot));

await readStartFiles();
await chooseServer(resourceUrl);
Config.g_relogname = player.account;
// Servers with the alternate set add no buttons of their own.
if (Config.isAlt && Config.g_GameConfigWEB) Config.g_GameConfigWEB.h5NEWButtons = [];
bind(netHost, {
  ...createGateViews(
    loginHandlers,
    createRoleHandlers(() => director.loadScene('GameScene')),
  ),
  backToLogin() {
    Config.g_backToRole = false;
    director.loadScene('LoginScene');
  },
});

class LoginScene extends Component {
  protected override start() {
    Config.CurScene = this;
    if (Config.g_backToRole) openRoleGate();
    else loginSocket.createSocket(Config.GAME_IP, Config.GAME_PORT);
    Config.g_backToRole = false;
  }
  protected override update() {
    resourcesMgr.update();
  }
}
prefabs.add([prefab('LoginScene', layout({ name: 'Canvas' }), LoginScene)]);

const [app] = await Promise.all([
  startApp(),
  loadFont('UiSans', `${resourceUrl}fonts/ui.woff2`),
  loadFont('UiTitle', `${resourceUrl}fonts/title.woff2`),
]);
director.loadScene('LoginScene');

const countNodes = (node = director.root): number =>
  1 + node.children.reduce((sum, child) => sum + countNodes(child), 0);
/** For the bench and the console. */
const game = {
  app,
  Config,
  director,
  EventMgr,
  ObjectRole,
  play,
  countObjects: () => ({
    nodes: countNodes(),
    listeners: EventMgr.size,
    timers: scheduler.size,
    tweens: tweens.size,
    textures: app.renderer.texture.managedTextures.filter((texture) => texture !== null).length,
  }),
};
Object.assign(globalThis, { game });
