// Straight into the world, and out of it again: the gates of the sandbox are passed without a click.
// world.html?alternate, ?desktop for the other layouts.
import { Config } from '../src/defs/config';
import { SM } from '../src/defs/ids';
import type { ActionFrames } from '../src/defs/state/server-config.types';
import { App } from '../src/engine/app';
import { Component } from '../src/engine/component';
import { director } from '../src/engine/director';
import { EventMgr } from '../src/engine/event-bus';
import { loadFont } from '../src/engine/font';
import { layout, variants } from '../src/engine/layout';
import { prefab, prefabs } from '../src/engine/prefab';
import { scheduler } from '../src/engine/scheduler';
import { tweens } from '../src/engine/tween';
import { GameMessage } from '../src/net/dispatcher';
import { sessionHandlers } from '../src/net/handlers';
import { bindNetHost } from '../src/net/host';
import { loginSocket } from '../src/net/login-gate';
import type { Message } from '../src/net/message';
import { sendLogin, sendNewRole, sendQueryRole, sendSelectRole, sendSelectServer } from '../src/net/requests';
import { roleSocket } from '../src/net/role-gate';
import { send } from '../src/net/send';
import * as play from '../src/play/index';
import * as res from '../src/res/index';
import { resourcesMgr } from '../src/res/resources-mgr';
import { setSaveData } from '../src/res/save-data';
import * as scene from '../src/scene/index';
import { ObjectRole } from '../src/world/actors/object-role';
import * as world from '../src/world/index';

const options = new URLSearchParams(location.search);
const url = import.meta.env.VITE_RESOURCE_URL ?? '/';
resourcesMgr.httpUrl = url;
Config.isAlt = options.has('alternate');
Config.g_isOnWindows = options.has('desktop');
if (Config.isAlt) variants.add('alternate');
if (Config.g_isOnWindows) variants.add('desktop');

GameMessage.add(sessionHandlers);
for (const feature of [res, world, play, scene]) {
  prefabs.add(feature.prefabs);
  GameMessage.add(feature.handlers);
}
res.start();
world.start();
play.start();

const load = (path: string) => new Promise<unknown>((done) => resourcesMgr.handleLoad(path, (result) => done(result)));
setSaveData('g_atlasRule', JSON.stringify(await load('imageSetRule.json')));
Config.obj_config = (await load('json/objectconfig.json')) as Record<string, Record<string, ActionFrames>>;

const [server] = (await (await fetch(`${url}GameList`)).json()).data;
const { data: config } = await (await fetch(`${url}GameConfig?gameId=${server.id}`)).json();
Config.sectionInfo = server.selfId;
Config.g_serverconfigtxt['gamelist'] = 'GameList';
Config.g_GameConfigWEB = config;
Config.g_server_area = { ...config, serverAddr: server.serverAddr };
Config.GAME_IP = server.serverAddr;
Config.GAME_PORT = config.port;
Config.port_key = config.passWord;
Config.g_relogname = 'Test';
Config.g_relogpsw = '123456';

const code = () => Config.MsgFromLogin[2] ?? '';
const view = (onSvrConnect: () => void, answers: Record<number, (message: Message) => void>) => ({
  onSvrConnect,
  onMsgFromSvr: (message: Message) => answers[message.ident]?.(message),
});
const openRoles = () => roleSocket.createSocket(Config.GAME_IP, Number(Config.MsgFromLogin[1]));
const loginView = view(() => {}, {
  [SM.WEBH5VERSION]: () => send(sendLogin('test', '123456')),
  [SM.PASSOK_SELECTSERVER]: (message) => send(sendSelectServer(message.text().split('/')[0] ?? '')),
  [SM.SELECTSERVER_OK]: (message) => {
    Config.MsgFromLogin = [...message.text().split('/'), 'Test'];
    loginSocket.activeClose(openRoles);
  },
});
const roleView = view(() => send(sendQueryRole('test', code())), {
  [SM.QUERYCHR]: (message) =>
    send(message.text().includes('青云') ? sendSelectRole('test', '青云') : sendNewRole('test', '青云', 2, 1)),
  [SM.NEWCHR_SUCCESS]: () => send(sendQueryRole('test', code())),
  [SM.STARTPLAY]: (message) => {
    const [ip = '', port = ''] = message.text().split('/');
    Config.g_playerName = '青云';
    Config.dataFromRoleScene = { ip, port, code: code(), name: '青云', uid: 'test' };
    director.loadScene('GameScene');
  },
});
bindNetHost({ loginView: () => loginView, roleView: () => roleView });

class Login extends Component {
  protected override start() {
    Config.CurScene = this;
    if (Config.g_backToRole) openRoles();
    else loginSocket.createSocket(Config.GAME_IP, Config.GAME_PORT);
    Config.g_backToRole = false;
  }
  protected override update() {
    resourcesMgr.update();
  }
}
prefabs.add([prefab('LoginScene', layout({ name: 'Canvas' }), Login)]);

const frame = document.getElementById('game');
if (!frame) throw new Error('no place for the game');
const app = new App(frame);
await Promise.all([app.start(), loadFont('UiSans', `${url}fonts/ui.woff2`)]);
director.loadScene('LoginScene');

const countNodes = (node = director.root): number => 1 + node.children.reduce((sum, one) => sum + countNodes(one), 0);
/** For the browser test. */
const game = {
  app,
  Config,
  director,
  EventMgr,
  ObjectRole,
  play,
  count: () => ({
    nodes: countNodes(),
    listeners: EventMgr.size,
    timers: scheduler.size,
    tweens: tweens.size,
    textures: app.renderer.texture.managedTextures.filter((one) => one !== null).length,
  }),
};
Object.assign(globalThis, { game: game });
