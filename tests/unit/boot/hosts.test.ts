import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { desktopShell, type ShellChannel } from '../../../src/boot/host/desktop-shell';
import { external } from '../../../src/boot/host/external';
import { GameSdk } from '../../../src/boot/host/game-sdk';
import { reportLevel } from '../../../src/boot/host/level-report';
import { NativeMsgHandle } from '../../../src/boot/host/native-msg-handle';
import { hostPayment } from '../../../src/boot/host/payment';
import { type NativePlatform, platform } from '../../../src/boot/native/platform';
import type { UpdateManager } from '../../../src/boot/native/update-manager';
import { settings } from '../../../src/boot/settings';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { activeVariants } from '../../../src/engine/tree/layout';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket, packet } from '../../../src/net/message';
import { roleSocket } from '../../../src/net/role-gate';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { FakeSocket } from '../net/fake-socket';
import { files } from '../res/fake-files';
import {
  alertText,
  answerFromGate,
  loginView,
  openLaunchScene,
  runFor,
  sceneCanvas,
  sentMessages,
  serverBar,
  useLaunch,
} from './launch';

useLaunch();
beforeEach(() => {
  GameSdk.game_SDK_H5 = false;
  settings.parentOrigin = '';
});
afterEach(() => {
  platform.native = null;
});

/** Calls a global function of the page, as the host does. */
const callPageFunction = (name: string, ...values: unknown[]) => {
  const pageFunction: unknown = Reflect.get(globalThis, name);
  if (typeof pageFunction !== 'function') throw new Error(`${name} is not on the page`);
  pageFunction(...values);
};

async function connectToLoginGate() {
  await openLaunchScene();
  serverBar().onStartSelect();
  await runFor();
  FakeSocket.last.simulateOpen();
  await runFor();
}

test('every login answer of a phone host goes to the login gate, never to the role gate', async () => {
  const app = { appLogin: vi.fn(), intoLoginScene: vi.fn(), sendVersion: vi.fn(), isSimulator: vi.fn() };
  vi.stubGlobal('$App', app);
  await connectToLoginGate();
  expect([app.intoLoginScene.mock.calls, app.sendVersion.mock.calls]).toEqual([
    [['']],
    [['Version:v1.0.0.8.202309211524']],
  ]);
  await answerFromGate(SM.WEBH5VERSION);
  await runFor(1);
  expect([app.appLogin.mock.calls.length, loginView().imageLogin.active]).toEqual([2, false]);
  callPageFunction('receiveIsSimulator');
  callPageFunction('receivePhoneInfo', 'nobody asked');
  callPageFunction('receiveUserInfo', '{"unionid":"u1"}');
  callPageFunction('receiveUserInfo', { unionid: 'u2' });
  callPageFunction('receiveUserInfo', 'xQWLNtokenQWLNy');
  callPageFunction('receiveUserInfo', 'a unionid of no object');
  const [first, second, token, last] = sentMessages().slice(-4);
  expect([first?.decodeText(), second?.decodeText(), token?.raw, last?.decodeText()]).toEqual([
    'u1',
    'u2',
    'token',
    'a unionid of no object',
  ]);
  expect([first?.ident, first?.tag, token?.ident]).toEqual([CM.WECHATANDQQ, 1, CM.CM_TEST]);
  await answerFromGate(SM.WECHATANDQQ);
  expect(alertText()).toBe('登录失败，请重试！');

  roleSocket.createSocket('gate', 7100);
  FakeSocket.last.simulateOpen();
  const before = sentMessages().length;
  callPageFunction('receiveUserInfo', 'xQWLNsecretQWLN');
  expect(sentMessages().length).toBe(before);
});

test('an iOS host is called through its message handlers', () => {
  const postMessage = vi.fn();
  vi.stubGlobal('webkit', { messageHandlers: { appLogin: { postMessage } } });
  expect(GameSdk.init()).toBe(true);
  GameSdk.login(() => {});
  GameSdk.exit();
  expect(postMessage.mock.calls).toEqual([['']]);
  const openDeal = vi.fn();
  vi.stubGlobal('$App', { openDeal });
  GameSdk.init();
  GameSdk.openDeal(0);
  expect(openDeal.mock.calls).toEqual([[0]]);
});

test('repeated pause or resume calls of a host take effect only once', () => {
  const [paused, resumed] = [vi.fn(), vi.fn()];
  GameSdk.onPause(paused);
  GameSdk.onResume(resumed);
  for (const name of ['receiveOnResume', 'receiveOnPause', 'receiveOnPause', 'receiveOnResume', 'receiveOnResume'])
    callPageFunction(name, '');
  expect([paused.mock.calls.length, resumed.mock.calls.length]).toEqual([1, 1]);
});

test('the game exchanges messages only with the configured parent page', () => {
  const parent = { postMessage: vi.fn() };
  vi.stubGlobal('window', { parent });
  GameSdk.game_SDK_H5 = true;
  GameSdk.init();
  const heard = vi.fn();
  GameSdk.login(heard);
  const message = { operation: 'receiveUserInfo', data: 'me' };
  const post = (source: unknown, origin: string, data: unknown = message) =>
    GameSdk.onGameSDKMessage({ source, origin, data } as MessageEvent);
  post(parent, '');
  expect([parent.postMessage.mock.calls.length, heard.mock.calls.length]).toEqual([0, 0]);

  settings.parentOrigin = 'https://portal';
  GameSdk.login(heard);
  expect(parent.postMessage.mock.calls).toEqual([[{ operation: 'login' }, 'https://portal']]);
  post({}, 'https://portal');
  post(parent, 'https://other');
  for (const data of [null, 'text', {}, { operation: 'constructor' }, { operation: 'alert' }])
    post(parent, 'https://portal', data);
  expect(heard).not.toHaveBeenCalled();
  post(parent, 'https://portal');
  expect(heard.mock.calls).toEqual([['me']]);
});

test('a new role is reported to the host as new only once', () => {
  const uploadRoleInfo = vi.fn();
  vi.stubGlobal('$App', { uploadRoleInfo });
  GameSdk.init();
  Config.E_NewRoleName = '战神';
  const news = { roleName: '战神', level: 1, uploadType: 3, job: '战士', gender: 0 };
  external.upLoadRoleInfoInRumok(news);
  external.upLoadRoleInfoInRumok({ ...news, gender: 1 });
  const reports = uploadRoleInfo.mock.calls.map(([text]) => JSON.parse(text));
  expect(reports.map(({ isCreateRole, sex }) => [isCreateRole, sex])).toEqual([
    [true, 1],
    [false, 2],
  ]);
  expect(Object.keys(reports[0]).slice(-3)).toEqual(['profession', 'sex', 'newServerId']);
});

test.each([
  ['r-7', 3, [['r-7', 3]]],
  ['7', 0, []],
  ['', 3, []],
])('a host is told the level only if role id and level are known: id %j, level %i', (id, level, expected) => {
  const uploadRoleInfo = vi.fn();
  vi.stubGlobal('$App', { uploadRoleInfo });
  GameSdk.init();
  Config.cur_game_type = 7;
  GameMessage.onMsgFromSvr(encodePacket(packet(SM.ROLEID, { text: id })));
  reportLevel(level, true);
  reportLevel(level, false);
  const reports = uploadRoleInfo.mock.calls.map(([text]) => JSON.parse(text));
  expect(reports.map(({ RoleId, RoleLevel }) => [RoleId, RoleLevel])).toEqual(expected);
});

test('a purchase is ordered once from the host that is there, for the right character and server', () => {
  const openPay = vi.fn();
  const parent = { postMessage: vi.fn() };
  vi.stubGlobal('window', { parent });
  settings.parentOrigin = 'https://portal';
  Object.assign(Config, { cur_game_type: 7, g_RoleName: '战神', g_selectProductId: 'p-1', g_selectServerId: 's-2' });
  Config.g_RoleAccountId = 'a-3';
  GameMessage.onMsgFromSvr(encodePacket(packet(SM.ROLEID, { text: 'r-7' })));
  const purchase = { count: 1000, productName: '元宝', exchangeRate: 100, money: 10 };
  const pay = () => {
    GameSdk.init();
    const { payWithHostApp, payWithHostSdk, callChannel } = hostPayment;
    return [payWithHostApp(purchase), payWithHostSdk(purchase), callChannel('OxvendPay', 10)];
  };
  expect(pay()).toEqual([false, false, false]);
  vi.stubGlobal('$App', { openPay });
  GameSdk.game_SDK_H5 = true;
  expect(pay()).toEqual([false, true, false]);
  expect([openPay.mock.calls.length, parent.postMessage.mock.calls.length]).toEqual([1, 0]);
  const order = {
    Money: 10,
    ProductCount: 1000,
    ProductId: 'p-1',
    newServerId: 's-2',
    RoleId: 'r-7',
    RoleName: '战神',
    account: 'a-3',
  };
  expect(JSON.parse(openPay.mock.lastCall?.[0])).toMatchObject(order);
});

test('a native build starts when its host has sent the address of the game files', async () => {
  const callHost = vi.fn((_class: string, method: string) => (method === 'getBattery' ? '80' : undefined));
  const manager: Partial<UpdateManager> = { onEvent: null, checkUpdate() {}, update() {}, downloadFailedFiles() {} };
  const makeUpdateManager = () => manager;
  const rest = { writablePath: '/w/', downloadCache: { has: () => false, drop() {} }, makeUpdateManager };
  platform.native = { system: 'android', callHost, ...rest } as unknown as NativePlatform;
  const background = 'resources/LoginScene/login0.png';
  files.contents.set(background, '');
  resourcesMgr.httpUrl = 'http://elsewhere/';
  await openLaunchScene(1);
  expect(sceneCanvas().load_res_bar.findComponents(Sprite)[0]?.frame).toBeNull();
  expect(callHost.mock.calls).toEqual([['com/kv/tplay/AppBridge', 'requestUrl', '()V']]);
  NativeMsgHandle.gameUrl('');
  await runFor();
  expect(Config.CurScene).not.toBe(sceneCanvas());
  NativeMsgHandle.gameUrl('http://server/indexapp.html');
  await runFor();
  expect([resourcesMgr.httpUrl, Config.CurScene]).toEqual(['http://server/', sceneCanvas()]);
  manager.onEvent?.({ kind: 'up-to-date' });
  await runFor(2);
  expect([sceneCanvas().load_res_bar.active, callHost.mock.lastCall?.[1]]).toEqual([false, 'loadingComplete']);
  expect(sceneCanvas().load_res_bar.findComponents(Sprite)[0]?.frame).not.toBeNull();
  // A second answer of the host neither adds nor removes event listeners.
  const listeners = EventMgr.size;
  NativeMsgHandle.gameUrl('http://server/index.html');
  await runFor();
  expect([EventMgr.size, sceneCanvas().load_res_bar.active]).toEqual([listeners, false]);
  expect([NativeMsgHandle.getBattery(), NativeMsgHandle.getSignal()]).toEqual(['80', '未获取到数据']);
  NativeMsgHandle.openPay({ count: 100, productName: '元宝', exchangeRate: 100, money: 1 });
  const order = expect.stringContaining('"Money":1,');
  expect(callHost).toHaveBeenLastCalledWith('com/kv/tplay/AppBridge', 'openPay', expect.any(String), order);
  platform.native = { ...platform.native, system: 'windows' };
  expect(NativeMsgHandle.getBattery()).toBe('0');
});

test('in the desktop shell, the client uses the desktop layout and files stored by the shell', async () => {
  const listeners = new Map<string, (message: unknown) => void>();
  const shell = {
    send: vi.fn(),
    on: (channel, heard) => listeners.set(channel, heard),
    sendSync: vi.fn((channel: string, text: string) =>
      channel === 'getWritablePath' ? 'file:///copy/' : text.endsWith('here.png'),
    ),
  } satisfies ShellChannel;
  vi.stubGlobal('desktopShell', shell);
  await openLaunchScene();
  // `delete` tells whether the desktop's windows are in use, and ends it for the other tests.
  expect([Config.g_isOnWindows, activeVariants.delete('desktop')]).toEqual([true, true]);
  expect(shell.send.mock.calls[0]).toEqual(['fromRenderWeb', '渲染层加载完毕']);
  expect([resourcesMgr.localCopy?.has('here.png'), resourcesMgr.localCopy?.has('gone.png')]).toEqual([true, false]);
  expect(shell.send.mock.calls.some(([channel]) => channel === 'saveResToPackage')).toBe(true);
  const before = sceneCanvas().pref_login.children.length;
  for (const message of [null, 'x', { info: '解压', per: 0.5, code: 1 }, { info: '解压', per: 1, code: 2 }])
    listeners.get('progress')?.(message);
  await runFor();
  expect(sceneCanvas().pref_login.children.length).toBe(before);
  resourcesMgr.localCopy = null;
  expect(desktopShell.detectShell()).toBe(true);

  vi.stubGlobal('location', { href: 'http://site/game/index.html' });
  desktopShell.getWritablePath('./');
  desktopShell.saveResToPackage('./按钮 (2).png');
  expect([shell.sendSync.mock.lastCall, shell.send.mock.lastCall]).toEqual([
    ['getWritablePath', 'http://site/game/'],
    ['saveResToPackage', 'http://site/game/按钮 (2).png'],
  ]);
});
