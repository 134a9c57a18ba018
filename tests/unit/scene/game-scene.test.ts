import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { TLogonDesc } from '../../../src/defs/provisional/bodies';
import { THumFeature } from '../../../src/defs/records/actor';
import { bind } from '../../../src/engine/bind';
import { appEvents } from '../../../src/engine/device/app-events';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { Component } from '../../../src/engine/tree/component';
import { director } from '../../../src/engine/tree/director';
import { layout } from '../../../src/engine/tree/layout';
import type { Node } from '../../../src/engine/tree/node';
import { prefab, prefabs } from '../../../src/engine/tree/prefab';
import { MessageTable } from '../../../src/net/dispatcher';
import { gameSocket } from '../../../src/net/game-gate';
import { setSocketFactory } from '../../../src/net/gate';
import { netHost } from '../../../src/net/host';
import { encodePacket, Message, packet } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { joysticks } from '../../../src/play/rockers/rocker';
import { audioManager } from '../../../src/res/sound/audio-manager';
import { gameScene } from '../../../src/scene/game-scene';
import { entryHandlers } from '../../../src/scene/net/handlers';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { mapItems } from '../../../src/world/ground/map-items';
import { showDangerMask } from '../../../src/world/labels/danger-mask';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { FakeSocket } from '../net/fake-socket';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

const backToLogin = vi.fn();
const countNodes = (node: Node): number => 1 + node.children.reduce((sum, one) => sum + countNodes(one), 0);
const countLeftovers = () => ({ ...stage.count(), nodes: countNodes(director.root) });

beforeAll(() => {
  class Login extends Component {}
  prefabs.add([gameScene, loginSceneProgressBar, prefab('LoginScene', layout({ name: 'Canvas' }), Login)]);
});

beforeEach(() => {
  FakeSocket.all = [];
  setSocketFactory(FakeSocket.make);
  backToLogin.mockClear();
  bind(netHost, { backToLogin });
  Config.GAME_IP = '10.0.0.1';
  Config.g_server_area = { serverAddr: '10.0.0.1', port: 7000 };
  Config.dataFromRoleScene = { ip: '', port: '7200', code: 'c', name: '青云', uid: 'test' };
});

afterEach(() => {
  gameSocket.activeClose();
  Config.isForeground = true;
  setSocketFactory();
});

/** From role select into the world. */
function enterWorld() {
  Config.dataFromRoleScene = { ip: '', port: '7200', code: 'c', name: '青云', uid: 'test' };
  director.loadScene('GameScene');
  stage.run(0.1);
}

const leaveWorld = () => EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'exit_to_role' });

test('on entering the world, the client connects to the game gate and sends one login message', () => {
  enterWorld();
  expect(FakeSocket.last.url).toContain('10.0.0.1:7200');
  stage.run(3);
  expect(FakeSocket.last.sent).toEqual([]);
  FakeSocket.last.simulateOpen();
  stage.run(1.1);
  expect(FakeSocket.last.sent.filter((text) => text !== '*')).toHaveLength(1);
});

test('the loading screen disappears when its progress bar is full', () => {
  enterWorld();
  const words = () => director.find('Canvas/mask/LoginSceneProgressBar/info')?.getComponent(Label)?.text;
  stage.run(4.3);
  expect(words()).toMatch(/^游戏加载中\.\.\.9\d%$/);
  stage.run(0.3);
  expect(director.find('Canvas/mask')).toBeNull();
});

test('the loading screen disappears at once if its progress bar cannot be loaded', () => {
  const load = vi.spyOn(prefabs, 'load').mockImplementation((_path, done) => done(null));
  enterWorld();
  load.mockRestore();
  expect(director.find('Canvas/mask')).toBeNull();
});

test.each([
  [55, 0.6],
  [15, 0.1],
  [25, 0.3],
  [85, 0.8],
  [0, 0],
])('a saved volume setting of %d plays sounds at volume %d', (gameVoice, volume) => {
  Config.g_relogname = 'a';
  Config.g_playerName = 'b';
  storage.set('abrole_set_cfglist', JSON.stringify({ gameVoice }));
  enterWorld();
  expect(audioManager.soundScale).toBe(volume);
});

test('damaged settings do not change the volume', () => {
  Config.g_relogname = 'a';
  Config.g_playerName = 'b';
  storage.set('abrole_set_cfglist', '{"gameVoice":');
  audioManager.setSoundVolume(0.7);
  enterWorld();
  expect([audioManager.soundScale, director.sceneName]).toEqual([0.7, 'GameScene']);
});

test('sound plays again in the world if the page was shown again during the login', () => {
  enterWorld();
  appEvents.emit('hide');
  director.loadScene('LoginScene');
  stage.run(0.1);
  appEvents.emit('show');
  enterWorld();
  expect([Config.isForeground, audioManager.isStop]).toEqual([true, false]);
});

test('showing the page again reconnects only if the connection was lost', () => {
  enterWorld();
  FakeSocket.last.simulateOpen();
  const reConnect = vi.spyOn(gameSocket, 'reConnect').mockReturnValue();
  const away = () => {
    appEvents.emit('hide');
    expect([Config.isForeground, audioManager.isStop]).toEqual([false, true]);
    appEvents.emit('show');
    expect([Config.isForeground, audioManager.isStop]).toEqual([true, false]);
    reConnect.mockClear();
    stage.run(1.1);
    return reConnect.mock.calls.length;
  };
  const open = away();
  FakeSocket.last.simulateClose();
  const lost = away();
  gameSocket.activeClose();
  expect([open, lost > 0, away()]).toEqual([0, true, 0]);
  reConnect.mockRestore();
});

test('a restart of the application is reported only while the player is in the world', () => {
  const alert = vi.fn();
  vi.stubGlobal('alert', alert);
  enterWorld();
  appEvents.emit('restart');
  director.loadScene('LoginScene');
  stage.run(0.1);
  appEvents.emit('restart');
  expect(alert.mock.calls).toEqual([['gameScene-start']]);
});

test('a change of map clears the old map and stops the player', () => {
  enterWorld();
  const order: string[] = [];
  const note = (name: string) => () => void order.push(name);
  const spies = [
    vi.spyOn(ObjectManage, 'delobject').mockImplementation(note('actors')),
    vi.spyOn(mapItems, 'DelItemFromMap').mockImplementation(note('items')),
    vi.spyOn(joysticks, 'release').mockImplementation(note('joysticks')),
  ];
  EventMgr.addEventListener('DELETE_MAP_ITEMS', () => order.push('ground'));
  const { maplayer } = Config.CurScene ?? {};
  showDangerMask(true);
  EventMgr.raiseEvent('ROLE_DIE');
  expect([maplayer?.grey, Config.roledielock]).toEqual([true, true]);
  expect(director.find('Canvas/dangerMask')?.active).toBe(false);
  Object.assign(Config, { Actionlock: false, rockerlock: false, open_minimap: true, chaseing: true });
  Config.g_cannotPick.set(5, 1);
  EventMgr.raiseEvent('UPDATA_MAP', ['town', 5, 6, 0]);
  expect(order).toEqual(['ground', 'items', 'joysticks', 'actors']);
  for (const spy of spies) spy.mockRestore();
  expect([Config.Actionlock, Config.rockerlock, Config.open_minimap, Config.chaseing]).toEqual([
    true,
    true,
    false,
    false,
  ]);
  expect([Config.g_cannotPick.size, maplayer?.grey, Config.roledielock]).toEqual([0, false, true]);
});

test('a valid logon message removes the former own actor, a damaged one changes nothing', () => {
  const table = new MessageTable();
  table.add(entryHandlers);
  enterWorld();
  const delobject = vi.spyOn(ObjectManage, 'delobject').mockReturnValue();
  Config.playerID = 5;
  const logon = (look: number) => {
    const bytes = new Uint8Array(TLogonDesc.size + look);
    table.onhandlmsg(new Message(SM.LOGON, 6, 1, 1, 0, packet(SM.LOGON, { bytes }).body));
  };
  logon(3);
  expect([delobject.mock.calls, Config.playerID]).toEqual([[], 5]);
  logon(THumFeature.size);
  expect([delobject.mock.calls, Config.playerID]).toEqual([[[5], [6]], 6]);
  delobject.mockRestore();
});

test('leaving the world ends at the login screen if the login gate does not answer', () => {
  enterWorld();
  FakeSocket.last.simulateOpen();
  leaveWorld();
  // Without this request the character would stay in the world until the server misses the client.
  expect(FakeSocket.last.sent.at(-1)).toContain(encodePacket(packet(CM.SOFTCLOSE)));
  expect([Config.g_backToRole, EventMgr.size]).toEqual([true, 0]);
  stage.run(14);
  expect(backToLogin).not.toHaveBeenCalled();
  // The game gate also gets some seconds to close.
  stage.run(5);
  expect([backToLogin.mock.calls.length, Config.g_isReLog]).toEqual([1, false]);
});

test('leaving the world repeatedly leaves no nodes, listeners or timers behind', () => {
  const counts = [1, 2, 3, 4].map(() => {
    enterWorld();
    stage.run(6);
    const inWorld = countLeftovers();
    leaveWorld();
    director.loadScene('LoginScene');
    stage.run(0.5);
    sendmessage.clsocket = null;
    expect([Config.CurScene, Config.MainScene]).toEqual([null, null]);
    return [inWorld, countLeftovers()];
  });
  expect(counts[2]).toEqual(counts[1]);
  expect(counts[3]).toEqual(counts[1]);
});
