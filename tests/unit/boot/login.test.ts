import { expect, test, vi } from 'vitest';
import { external } from '../../../src/boot/host/external';
import { AreaList } from '../../../src/boot/login/area-list';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { director } from '../../../src/engine/tree/director';
import { FakeSocket } from '../net/fake-socket';
import { files } from '../res/fake-files';
import {
  alertText,
  answerFromGate,
  loginView,
  openLaunchScene,
  pressAlertButton,
  runFor,
  sceneCanvas,
  sentMessageIds,
  sentMessages,
  serverBar,
  useLaunch,
  webAnswers,
} from './launch';

useLaunch();

async function connectToLoginGate() {
  await openLaunchScene();
  serverBar().onStartSelect();
  await runFor();
  FakeSocket.last.simulateOpen();
  await runFor();
}

async function logIn(account = 'Ann', password = 'Pass') {
  loginView().tex_name.text = account;
  loginView().tex_psw.text = password;
  loginView().onLoginClick();
  await runFor();
}

test('choosing a server and logging in leads to role select', async () => {
  const opened = vi.fn();
  await connectToLoginGate();
  EventMgr.addEventListener('LOGINVIEW_CHANGETO_ROLEVIEW', opened);
  expect([FakeSocket.last.url, serverBar().img_select.active, sceneCanvas().load_mask.active]).toEqual([
    'ws://gate:7000',
    false,
    false,
  ]);
  await answerFromGate(SM.WEBH5VERSION, { record: 3, param: 1, tag: 20 });
  expect([loginView().imageLogin.active, storage.get('cl_version')]).toEqual([true, '3.1.20']);
  await logIn();
  expect([sentMessages().at(-1)?.ident, sentMessages().at(-1)?.decodeText(), sentMessages().at(-1)?.tag]).toEqual([
    CM.IDPASSWORD,
    'ann/Pass',
    1,
  ]);
  expect([sceneCanvas().load_mask.active, storage.get('username')]).toEqual([true, null]);
  await answerFromGate(SM.PASSOK_SELECTSERVER, { text: '一区/0' });
  expect([sentMessages().at(-1)?.decodeText(), sentMessages().at(-1)?.record, storage.get('username')]).toEqual([
    '一区',
    3,
    'Ann',
  ]);
  expect(storage.get('userpsw')).toBeNull();
  for (let frame = 22; frame <= 31; frame++) files.contents.set(`resources/Animation/door/0000${frame}.png`, '');
  await answerFromGate(SM.SELECTSERVER_OK, { text: 'x/7100/code' });
  expect(Config.MsgFromLogin).toEqual(['x', '7100', 'code', 'Ann']);
  expect([sceneCanvas().load_mask.active, opened.mock.calls.length]).toEqual([false, 0]);
  await runFor(3);
  expect([opened.mock.calls.length, sceneCanvas().pref_login.active]).toEqual([1, false]);
});

test('role select opens even if the pictures of the door animation are missing', async () => {
  await connectToLoginGate();
  const opened = vi.fn();
  EventMgr.addEventListener('LOGINVIEW_CHANGETO_ROLEVIEW', opened);
  await answerFromGate(SM.SELECTSERVER_OK, { text: 'x/7100/code' });
  await runFor(2);
  expect([opened.mock.calls.length, sceneCanvas().load_mask.active]).toEqual([1, false]);
});

test('if the host logs its user in twice, the door opens once, and a refusal of the second login is not shown', async () => {
  await connectToLoginGate();
  const opened = vi.fn();
  EventMgr.addEventListener('LOGINVIEW_CHANGETO_ROLEVIEW', opened);
  for (let frame = 22; frame <= 31; frame++) files.contents.set(`resources/Animation/door/0000${frame}.png`, '');
  for (const code of ['first', 'second']) {
    await answerFromGate(SM.WECHATANDQQ, { text: '一区/1/acc/pw/1' });
    // It can come before the door opens, or after that.
    await answerFromGate(SM.PASSWD_FAIL, { record: -3 });
    await answerFromGate(SM.SELECTSERVER_OK, { text: `x/7100/${code}` });
  }
  await answerFromGate(SM.WECHATANDQQ);
  const loginCount = sentMessageIds().filter((id) => id === CM.IDPASSWORD).length;
  expect([sceneCanvas().load_mask.active, loginCount]).toEqual([false, 1]);
  await runFor(3);
  expect([opened.mock.calls.length, Config.MsgFromLogin[2], alertText()]).toEqual([1, 'second', undefined]);
});

test.each([
  [-1, '密码错误！'],
  [-3, '此帐号已经登录或被异常锁定，请稍候再登录！'],
  [7, '此帐号不存在或出现未知错误！！'],
])('a login refused with code %i gives the notice %s', async (record, text) => {
  await connectToLoginGate();
  await answerFromGate(SM.WEBH5VERSION);
  await logIn();
  await answerFromGate(SM.PASSWD_FAIL, { record });
  expect([alertText(), sceneCanvas().load_mask.active, loginView().tex_name.text]).toEqual([text, false, 'Ann']);
});

test('if the account is still logged in, a host login is repeated with the latest password after a notice', async () => {
  await connectToLoginGate();
  await logIn('Ann', 'mistyped');
  await logIn('Ann', 'Right');
  Config.releaseChannel = 'quorl';
  await answerFromGate(SM.PASSWD_FAIL, { record: -3 });
  await pressAlertButton();
  expect(sentMessages().at(-1)?.decodeText()).toBe('ann/Right');
});

test('nothing is sent without account, password or connection', async () => {
  await connectToLoginGate();
  const before = sentMessageIds();
  for (const [account, password, text] of [
    ['', 'x', '请输入用户名'],
    ['x', '', '请输入密码'],
  ] as const) {
    await logIn(account, password);
    expect(alertText()).toBe(text);
  }
  FakeSocket.last.simulateClose();
  await runFor();
  await logIn();
  expect([sentMessageIds(), alertText(), sceneCanvas().load_mask.active]).toEqual([
    before,
    '连接已中断,点击【确定】进行重连',
    false,
  ]);
  await pressAlertButton();
  expect(director.sceneName).toBe('LoginScene');
});

test.each([
  ['70000', '连接服务器失败请稍后再试,点击【确定】进行重连'],
  ['none', '连接服务器失败请稍后再试,点击【确定】进行重连'],
])('a server with the invalid port %s gives a notice and does not block the screen', async (port, text) => {
  webAnswers.set('GameConfig?gameId=7', { data: { id: 7, port } });
  await openLaunchScene();
  serverBar().onStartSelect();
  await runFor();
  expect([alertText(), sceneCanvas().load_mask.active, FakeSocket.all.length]).toEqual([text, false, 0]);
});

test('null entries in the server list are skipped', async () => {
  webAnswers.set('GameList', { data: [null, { id: 7, serverName: '一区', serverAddr: 'gate' }] });
  await openLaunchScene();
  expect([serverBar().last_name.text, alertText()]).toEqual(['一区', undefined]);
});

test.each([
  ['fails', () => new Response('', { status: 502 })],
  ['is empty', () => Response.json({ data: [] })],
  ['is refused', () => Response.json({ returnCode: 500 })],
])('a late server list that %s does not disturb a login in progress', async (_case, late) => {
  const { fetch } = globalThis;
  let answerFirst = (_answer: Response) => {};
  vi.stubGlobal('fetch', () => {
    vi.stubGlobal('fetch', fetch);
    return new Promise<Response>((answer) => {
      answerFirst = answer;
    });
  });
  await connectToLoginGate();
  await answerFromGate(SM.WEBH5VERSION);
  await logIn();
  answerFirst(late());
  await runFor();
  expect([alertText(), sceneCanvas().load_mask.active, sentMessageIds().at(-1)]).toEqual([
    undefined,
    true,
    CM.IDPASSWORD,
  ]);
});

test('announcements wait for their background', async () => {
  files.contents.set('resources/LoginScene/velmorian/notice_list_bg.png', '');
  files.delays.set('resources/LoginScene/velmorian/notice_list_bg.png', 3000);
  director.loadScene('LoginScene');
  await runFor(2);
  expect(loginView().notice.children).toHaveLength(0);
  await runFor(2);
  expect(loginView().notice.children).toHaveLength(1);
});

test('opening the announcements closes the agreement, and the other way round', async () => {
  files.contents.set('resources/LoginScene/velmorian/notice_list_bg.png', '');
  director.loadScene('LoginScene');
  await runFor(2);
  const login = loginView();
  const seen = () => [login.notice.children.some(({ active }) => active), login.agreement_bg.active];
  expect(seen()).toEqual([true, false]);
  login.onShowAgreement();
  expect(seen()).toEqual([false, true]);
  login.onShowNotice();
  expect(seen()).toEqual([true, false]);
  login.onShowAgreement();
  login.onCloseAgreement();
  expect(seen()).toEqual([false, false]);
});

test.each([null, 5])('a server configuration with the data %s can be requested again after a notice', async (data) => {
  webAnswers.set('GameConfig?gameId=7', { data });
  await openLaunchScene();
  serverBar().onStartSelect();
  await runFor();
  expect([alertText(), sceneCanvas().load_mask.active]).toEqual([
    '获取服务器信息失败，请检查网络！点击确定重试或点击取消重启游戏',
    false,
  ]);
  webAnswers.set('GameConfig?gameId=7', { data: { id: 7, port: 7000 } });
  await pressAlertButton();
  expect(FakeSocket.all.length).toBe(1);
});

test.each([
  ['does not open', () => {}, '连接服务器失败请稍后再试,点击【确定】进行重连'],
  ['opens but sends nothing', () => FakeSocket.last.simulateOpen(), '连接已中断,点击【确定】进行重连'],
])('a gate that %s is given up', async (_case, open, text) => {
  await openLaunchScene();
  serverBar().onStartSelect();
  await runFor();
  open();
  await runFor(10);
  expect(alertText()).toBeUndefined();
  await runFor(10);
  expect(alertText()).toBe(text);
});

test('an unanswered login ends the connection with a notice, an unanswered login token does not', async () => {
  await connectToLoginGate();
  await answerFromGate(SM.WEBH5VERSION);
  external.showAlert('QWLNtokenQWLN');
  expect(sentMessageIds().at(-1)).toBe(CM.CM_TEST);
  await runFor(20);
  expect(alertText()).toBeUndefined();
  await logIn();
  await runFor(20);
  expect([alertText(), sceneCanvas().load_mask.active]).toEqual(['连接已中断,点击【确定】进行重连', false]);
});

test('a closed server accepts only listed accounts, even if other servers are open', async () => {
  webAnswers.set('GameList', {
    data: [8, 7].map((id) => ({ id, serverName: id === 7 ? '一区' : '二区', serverAddr: 'gate' })),
  });
  storage.set('loginUrl', '{"serverName":"一区","serverId":7}');
  files.contents.set(
    'json/serverconfig.txt',
    'gamelist=http://web/GameList\r\nAllserverStates=一区\r\nAccountSettings=Bob',
  );
  await connectToLoginGate();
  await logIn();
  await answerFromGate(SM.PASSOK_SELECTSERVER, { text: '一区' });
  expect([alertText(), sentMessageIds().includes(CM.SELECTSERVER)]).toEqual(['当前服务器维护中', false]);
  await logIn('Bob');
  await answerFromGate(SM.PASSOK_SELECTSERVER, { text: '一区' });
  expect(sentMessageIds().at(-1)).toBe(CM.SELECTSERVER);
});

test('everything after "token=" in the page address is used as the login token', async () => {
  vi.stubGlobal('location', { href: 'http://x/?a=1&token=t1&b=token=2', search: '', protocol: 'http:' });
  await connectToLoginGate();
  expect([sentMessages().at(-1)?.ident, sentMessages().at(-1)?.raw, Config.releaseChannel]).toEqual([
    CM.CM_TEST,
    't1&b=token=2',
    'pxo',
  ]);
  await answerFromGate(SM.WEBH5VERSION);
  expect(loginView().imageLogin.active).toBe(false);
  await answerFromGate(SM.WECHATANDQQ, { tag: 0, text: '一区/1/acc/pw/1' });
  expect([sentMessages().at(-1)?.decodeText(), Config.g_relogname]).toEqual(['acc@2/pw', 'acc']);
});

test('a player with accounts in several areas can choose one; the two played last have their own buttons', async () => {
  await connectToLoginGate();
  await answerFromGate(SM.WECHATANDQQ, { tag: 1, text: 'D/4/d/p/3|A/1/a/p/7|odd/2|C/3/c/p/9|B/2/b/p/5' });
  const list = director.find('Canvas/pref_login/Login/img_dornhale_list');
  const tap = (name: string) => {
    const button = list?.child(name);
    button?.emit('touch-end', { target: button } as never);
  };
  expect(list?.active).toBe(true);
  tap('dornhale_arer_near1');
  tap('dornhale_arer_near1');
  tap('dornhale_arer_near2');
  // The list is sorted by the ids of the areas: this is the second row.
  list?.getComponent(AreaList)?.dornhale_list.onSelect?.({} as never, 1);
  const logins = sentMessages().filter(({ ident }) => ident === CM.IDPASSWORD);
  expect(logins.map((message) => message.decodeText())).toEqual(['c/p', 'a/p', 'b/p']);
  expect([Config.g_Server_Name, Config.g_RoleAccountId]).toEqual(['B', 'b']);
});

test('the start button connects to the server that was chosen in the panel', async () => {
  webAnswers.set('GameList', { data: [7, 8].map((id) => ({ id, serverName: `${id}区`, serverAddr: `gate${id}` })) });
  webAnswers.set('GameConfig?gameId=8', { data: { id: 8, serverName: '8区', port: 8000 } });
  await openLaunchScene();
  serverBar().clickChangeServer();
  await runFor();
  const panel = director.find('Canvas/pref_login/Login/servers/server_bar/pref_login_server/LoginServer');
  const row = panel?.find('list_right_server/content')?.children[1];
  const at = row?.toWorld() ?? { x: 0, y: 0 };
  const { input } = await import('../../../src/engine/controls/input');
  input.down(1, at.x, at.y);
  input.up(1, at.x, at.y);
  await runFor();
  expect([serverBar().last_name.text, serverBar().pref_login_server.active, FakeSocket.all.length]).toEqual([
    '8区',
    false,
    0,
  ]);
  serverBar().onStartSelect();
  await runFor();
  expect(FakeSocket.last.url).toBe('ws://gate8:8000');
});

test('a browser tab enters the server that it shows, even if another tab has chosen another one', async () => {
  const servers = [7, 8].map((id) => ({
    id,
    serverName: `${id}区`,
    serverAddr: `gate${id}`,
    currencyInfos: [{ curId: 1 }],
  }));
  webAnswers.set('GameList', { data: servers });
  for (const id of [7, 8])
    webAnswers.set(`GameConfig?gameId=${id}`, { data: { id, serverName: `${id}区`, port: 7000 } });
  const chooseElsewhere = () => {
    storage.set('loginUrl', '{"serverName":"8区","serverId":8,"url":"http://web/GameConfig?gameId=8"}');
    storage.set('serverObj', '{"lastserver_name":"8区","lastgroup_idx":0}');
    storage.set('username', 'bob');
  };
  storage.set('loginUrl', '{"serverName":"7区","serverId":7}');
  // Another page has stored a different server here.
  storage.set('serverObj', '{"lastserver_name":"8区","serverId":8}');
  storage.set('username', 'ann');
  for (const _load of ['first', 'again']) {
    await openLaunchScene();
    chooseElsewhere();
    serverBar().clickChangeServer();
    EventMgr.raiseEvent('SHOW_CHANGE_SERVER_BAR');
    expect([serverBar().last_name.text, Config.g_selectServerId]).toEqual(['7区', 7]);
    serverBar().onStartSelect();
    await runFor();
    chooseElsewhere();
    FakeSocket.last.simulateOpen();
    await runFor();
    expect([FakeSocket.last.url, sentMessages()[0]?.record, loginView().tex_name.text]).toEqual([
      'ws://gate7:7000',
      7,
      'ann',
    ]);
  }
});

test('numbers that the web service sends as text are read as numbers, and texts stay texts', async () => {
  webAnswers.set('GameList', {
    returnCode: '200',
    data: [{ id: '07', serverName: '1', serverAddr: 'gate', isConnection: '2' }],
  });
  const funActivity = { jobMode: '1', autoPick: '1', npcX: '-3', picUrl: '5', gameConfig: { shuangYaoGan: '0' } };
  const button = { open: '1', x: '3', name: '1', cmd: '2' };
  const h5DIYButtons = [button, { ...button, open: '0' }];
  webAnswers.set('GameConfig?gameId=07', {
    data: { id: '07', port: '7000', passWord: '12', funActivity, h5DIYButtons },
  });
  await connectToLoginGate();
  expect([FakeSocket.last.url, Config.port_key, Config.g_ServerList[0]]).toMatchObject([
    'ws://gate:7000',
    '12',
    { id: '07', serverName: '1', isConnection: 2 },
  ]);
  expect([Config.g_serverconfig, Config.g_autopick]).toMatchObject([{ nJobmode: 1, sPicUrl: '5' }, true]);
  expect(Config.g_GameConfigWEB?.funActivity).toMatchObject({ npcX: -3, gameConfig: { shuangYaoGan: 0 } });
  expect(Config.g_customBtn).toMatchObject([{ nX: 3, sName: '1', sCmd: '2' }]);
});
