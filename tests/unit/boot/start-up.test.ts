import { expect, test, vi } from 'vitest';
import { gameTypeConfig } from '../../../src/boot/game-type-config';
import { type NativePlatform, platform, type System } from '../../../src/boot/native/platform';
import { Config } from '../../../src/defs/config';
import { bind } from '../../../src/engine/bind';
import { EventMgr } from '../../../src/engine/event-bus';
import { Component } from '../../../src/engine/tree/component';
import { director } from '../../../src/engine/tree/director';
import { layout } from '../../../src/engine/tree/layout';
import { prefab, prefabs } from '../../../src/engine/tree/prefab';
import { worldView } from '../../../src/res/world-view';
import { FakeSocket } from '../net/fake-socket';
import { files } from '../res/fake-files';
import {
  alertText,
  openLaunchScene,
  pressAlertButton,
  runFor,
  sceneCanvas,
  serverBar,
  useLaunch,
  webAnswers,
} from './launch';

useLaunch();

const countRequests = (path: string) =>
  files.requestedPaths.filter((askedPath) => askedPath.split('?')[0] === path).length;

test('the login view with the chosen server appears only once, even if no picture loads', async () => {
  const listen = vi.fn();
  EventMgr.addPermanentListeners(listen);
  await openLaunchScene(0.1);
  expect(sceneCanvas().load_res_bar.active).toBe(true);
  sceneCanvas().setConfig();
  await runFor(2);
  sceneCanvas().setConfig();
  await runFor(1);
  expect([sceneCanvas().load_res_bar.active, serverBar().last_name.text, Config.CurScene]).toEqual([
    false,
    '一区',
    sceneCanvas(),
  ]);
  // The server configuration is loaded twice: for the archive's address, then with all other files.
  expect([
    countRequests('json/serverconfig.txt'),
    sceneCanvas().pref_login.children.length,
    listen.mock.calls.length,
  ]).toEqual([2, 1, 2]);
});

test('the start-up skips a damaged file, but asks to retry if the server configuration is missing', async () => {
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  files.contents.set('json/objectconfig.json', 'no table');
  await openLaunchScene();
  expect([sceneCanvas().load_res_bar.active, silent.mock.calls.length]).toEqual([false, 1]);
  silent.mockRestore();

  files.contents.delete('json/objectconfig.json');
  files.contents.delete('json/serverconfig.txt');
  files.delays.set('json/serverconfig.txt', 500);
  await openLaunchScene();
  expect([alertText(), sceneCanvas().load_res_bar.active]).toEqual(['网络中断，请点击【确定】重新连接游戏', true]);
  files.contents.set('json/serverconfig.txt', 'gamelist=http://web/GameList');
  await pressAlertButton();
  await runFor(2);
  expect(sceneCanvas().load_res_bar.active).toBe(false);
});

test.each([
  [undefined, '获取服务器失败，请重试'],
  [{ returnCode: 500, errorMessage: '满' }, '满'],
  [{ data: [] }, '未获取到服务器信息，请检查网络'],
])('the server list %j gives the notice "%s"', async (list, text) => {
  if (list) webAnswers.set('GameList', list);
  else webAnswers.delete('GameList');
  await openLaunchScene();
  expect([alertText(), serverBar().last_name.text]).toEqual([text, '点击选择区服']);
});

test.each([
  ['refused', { returnCode: 500 }, () => serverBar().onStartSelect(), () => FakeSocket.all.length === 1],
  ['empty', { data: [] }, () => serverBar().clickChangeServer(), () => serverBar().pref_login_server.active],
])('a server list that was %s is requested again when a button is pressed', async (_case, list, press, goesOn) => {
  const servers = webAnswers.get('GameList');
  webAnswers.set('GameList', list);
  await openLaunchScene();
  const told = alertText();
  await pressAlertButton();
  press();
  await runFor();
  expect([alertText(), goesOn(), sceneCanvas().load_mask.active]).toEqual([told, false, false]);
  await pressAlertButton();
  webAnswers.set('GameList', servers);
  press();
  await runFor();
  expect([alertText(), goesOn(), serverBar().last_name.text]).toEqual([undefined, true, '一区']);
});

test('the start-up does not wait forever for a picture or a web service that never answers', async () => {
  files.delays.set('resources/LoginScene/login0.png', 40_000);
  const never = (_url: string, { signal }: RequestInit) =>
    new Promise((_answer, refuse) => signal?.addEventListener('abort', () => refuse(new Error('given up'))));
  vi.stubGlobal('fetch', never);
  await openLaunchScene(12);
  await runFor(20);
  expect(alertText()).toBe('获取服务器失败，请重试');
  await runFor(10);
});

test.each([['LOGINVIEW_CHANGETO_ROLEVIEW'], ['LOGINVIEW_CHANGETO_ROLEVIEW', 'ENTERS_ANEW']] as const)(
  'a file that failed to load at the start is loaded at login number %$',
  async (...logins) => {
    const dressActors = vi.fn();
    bind(worldView, { dressActors });
    Config.obj_config = {};
    await openLaunchScene();
    const table = { HA: {} };
    for (const [index, login] of logins.entries()) {
      if (index === logins.length - 1) files.contents.set('json/objectconfig.json', table);
      EventMgr.raiseEvent(login);
      await runFor();
    }
    expect([Config.obj_config, dressActors.mock.calls.length]).toEqual([table, 1]);
  },
);

test('the way back from the world leads to role select without loading anew', async () => {
  Config.g_backToRole = true;
  await openLaunchScene();
  expect([
    sceneCanvas().pref_login.active,
    sceneCanvas().pref_role.active,
    countRequests('json/serverconfig.txt'),
  ]).toEqual([false, true, 0]);
  Config.g_backToRole = false;
});

test('a player who starts before the game scene is loaded enters it as soon as it is ready', async () => {
  const preload = vi.spyOn(director, 'preloadScene');
  await openLaunchScene();
  const [, progress, done] = preload.mock.lastCall ?? [];
  const enter = vi.spyOn(director, 'loadScene').mockImplementation(() => {});
  sceneCanvas().isLoadGameDone = false;
  sceneCanvas().startPlay();
  progress?.(0.5);
  expect([sceneCanvas().load_game_bar.progress, enter.mock.calls.length]).toEqual([0.5, 0]);
  done?.(true);
  expect(enter.mock.calls).toEqual([['GameScene']]);
  vi.restoreAllMocks();
});

test('a failed download of the game scene is repeated, with a notice only if the player is waiting', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const enter = vi.spyOn(director, 'loadScene');
  const bring = vi.fn(async () => Promise.reject(new Error('offline')));
  prefabs.setLazyLoader(bring);
  await openLaunchScene();
  expect([bring.mock.calls.length, alertText()]).toEqual([1, undefined]);
  await runFor(3.2);
  expect([bring.mock.calls.length, alertText()]).toEqual([2, undefined]);

  sceneCanvas().startPlay();
  await runFor(3.2);
  expect([alertText(), sceneCanvas().load_game_bar.progress > 0]).toEqual([
    '网络中断，请点击【确定】继续加载游戏',
    true,
  ]);
  prefabs.setLazyLoader(async () => prefabs.add([prefab('GameScene', layout({ name: 'Canvas' }), Component)]));
  enter.mockClear();
  await pressAlertButton();
  await runFor();
  expect([enter.mock.calls, director.sceneName]).toEqual([[['GameScene']], 'GameScene']);
  vi.restoreAllMocks();
});

const makeNativePlatform = (system: System) => ({ system, writablePath: '/w/' }) as NativePlatform;
const setUserAgent = (userAgent: string) => vi.stubGlobal('navigator', { userAgent });

test.each([
  ['an Android build', () => (platform.native = makeNativePlatform('android')), [7, true, '', false, '/w/']],
  ['a Windows build', () => (platform.native = makeNativePlatform('windows')), [7, false, '', false, '/w/']],
  [
    'a page on a phone inside a host',
    () => setUserAgent('Android') && vi.stubGlobal('$App', {}),
    [7, true, 'quorl', true, ''],
  ],
  ['a page on a phone', () => setUserAgent('iPhone'), [0, true, '无', false, '']],
  ['a page on a computer', () => setUserAgent('Windows NT 10'), [0, false, '无', false, '']],
])('the client recognises %s', (_name, prepare, expected) => {
  prepare();
  gameTypeConfig.setFlags();
  const channel = platform.native ? '' : Config.releaseChannel;
  const { cur_game_type, cur_use_app, quorlAPP } = Config;
  expect([cur_game_type, cur_use_app, channel, quorlAPP, gameTypeConfig.localFileDir]).toEqual(expected);
  platform.native = null;
});
