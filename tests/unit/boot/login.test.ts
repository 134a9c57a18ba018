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
  answer,
  confirm,
  launch,
  loginView,
  notice,
  run,
  sceneCanvas,
  sent,
  sentIds,
  serverBar,
  useLaunch,
  webAnswers,
} from './launch';

useLaunch();

async function connect() {
  await launch();
  serverBar().onStartSelect();
  await run();
  FakeSocket.last.open();
  await run();
}

async function logIn(account = 'Ann', password = 'Pass') {
  loginView().tex_name.text = account;
  loginView().tex_psw.text = password;
  loginView().onLoginClick();
  await run();
}

test('choosing a server and logging in leads to role select', async () => {
  const opened = vi.fn();
  await connect();
  EventMgr.addEventListener('LOGINVIEW_CHANGETO_ROLEVIEW', opened);
  expect([FakeSocket.last.url, serverBar().img_select.active, sceneCanvas().load_mask.active]).toEqual([
    'ws://gate:7000',
    false,
    false,
  ]);
  await answer(SM.WEBH5VERSION, { record: 3, param: 1, tag: 20 });
  expect([loginView().imageLogin.active, storage.get('cl_version')]).toEqual([true, '3.1.20']);
  await logIn();
  expect([sent().at(-1)?.ident, sent().at(-1)?.text(), sent().at(-1)?.tag]).toEqual([CM.IDPASSWORD, 'ann/Pass', 1]);
  expect([sceneCanvas().load_mask.active, storage.get('username')]).toEqual([true, null]);
  await answer(SM.PASSOK_SELECTSERVER, { text: '一区/0' });
  expect([sent().at(-1)?.text(), sent().at(-1)?.record, storage.get('username')]).toEqual(['一区', 3, 'Ann']);
  expect(storage.get('userpsw')).toBeNull();
  for (let frame = 22; frame <= 31; frame++) files.all.set(`resources/Animation/door/0000${frame}.png`, '');
  await answer(SM.SELECTSERVER_OK, { text: 'x/7100/code' });
  expect(Config.MsgFromLogin).toEqual(['x', '7100', 'code', 'Ann']);
  expect([sceneCanvas().load_mask.active, opened.mock.calls.length]).toEqual([false, 0]);
  await run(3);
  expect([opened.mock.calls.length, sceneCanvas().pref_login.active]).toEqual([1, false]);
});

test('role select opens even if the pictures of the door animation are missing', async () => {
  await connect();
  const opened = vi.fn();
  EventMgr.addEventListener('LOGINVIEW_CHANGETO_ROLEVIEW', opened);
  await answer(SM.SELECTSERVER_OK, { text: 'x/7100/code' });
  await run(2);
  expect([opened.mock.calls.length, sceneCanvas().load_mask.active]).toEqual([1, false]);
});

test.each([
  [-1, '密码错误！'],
  [-3, '此帐号已经登录或被异常锁定，请稍候再登录！'],
  [7, '此帐号不存在或出现未知错误！！'],
])('a login refused with code %i gives the notice %s', async (record, text) => {
  await connect();
  await answer(SM.WEBH5VERSION);
  await logIn();
  await answer(SM.PASSWD_FAIL, { record });
  expect([notice(), sceneCanvas().load_mask.active, loginView().tex_name.text]).toEqual([text, false, 'Ann']);
});

test('if the account is still logged in, a host login is repeated with the latest password after a notice', async () => {
  await connect();
  await logIn('Ann', 'mistyped');
  await logIn('Ann', 'Right');
  Config.releaseChannel = 'quorl';
  await answer(SM.PASSWD_FAIL, { record: -3 });
  await confirm();
  expect(sent().at(-1)?.text()).toBe('ann/Right');
});

test('nothing is sent without account, password or connection', async () => {
  await connect();
  const before = sentIds();
  for (const [account, password, text] of [
    ['', 'x', '请输入用户名'],
    ['x', '', '请输入密码'],
  ] as const) {
    await logIn(account, password);
    expect(notice()).toBe(text);
  }
  FakeSocket.last.closed();
  await run();
  await logIn();
  expect([sentIds(), notice(), sceneCanvas().load_mask.active]).toEqual([
    before,
    '连接已中断,点击【确定】进行重连',
    false,
  ]);
  await confirm();
  expect(director.sceneName).toBe('LoginScene');
});

test.each([
  ['70000', '连接服务器失败请稍后再试,点击【确定】进行重连'],
  ['none', '连接服务器失败请稍后再试,点击【确定】进行重连'],
])('a server with the invalid port %s gives a notice and does not block the screen', async (port, text) => {
  webAnswers.set('GameConfig?gameId=7', { data: { id: 7, port } });
  await launch();
  serverBar().onStartSelect();
  await run();
  expect([notice(), sceneCanvas().load_mask.active, FakeSocket.all.length]).toEqual([text, false, 0]);
});

test('null entries in the server list are skipped', async () => {
  webAnswers.set('GameList', { data: [null, { id: 7, serverName: '一区', serverAddr: 'gate' }] });
  await launch();
  expect([serverBar().last_name.text, notice()]).toEqual(['一区', undefined]);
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
  await connect();
  await answer(SM.WEBH5VERSION);
  await logIn();
  answerFirst(late());
  await run();
  expect([notice(), sceneCanvas().load_mask.active, sentIds().at(-1)]).toEqual([undefined, true, CM.IDPASSWORD]);
});

test('announcements wait for their background', async () => {
  files.all.set('resources/LoginScene/velmorian/notice_list_bg.png', '');
  files.delays.set('resources/LoginScene/velmorian/notice_list_bg.png', 3000);
  director.loadScene('LoginScene');
  await run(2);
  expect(loginView().notice.children).toHaveLength(0);
  await run(2);
  expect(loginView().notice.children).toHaveLength(1);
});

test('opening the announcements closes the agreement, and the other way round', async () => {
  files.all.set('resources/LoginScene/velmorian/notice_list_bg.png', '');
  director.loadScene('LoginScene');
  await run(2);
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
  await launch();
  serverBar().onStartSelect();
  await run();
  expect([notice(), sceneCanvas().load_mask.active]).toEqual([
    '获取服务器信息失败，请检查网络！点击确定重试或点击取消重启游戏',
    false,
  ]);
  webAnswers.set('GameConfig?gameId=7', { data: { id: 7, port: 7000 } });
  await confirm();
  expect(FakeSocket.all.length).toBe(1);
});

test.each([
  ['does not open', () => {}, '连接服务器失败请稍后再试,点击【确定】进行重连'],
  ['opens but sends nothing', () => FakeSocket.last.open(), '连接已中断,点击【确定】进行重连'],
])('a gate that %s is given up', async (_case, open, text) => {
  await launch();
  serverBar().onStartSelect();
  await run();
  open();
  await run(10);
  expect(notice()).toBeUndefined();
  await run(10);
  expect(notice()).toBe(text);
});

test('an unanswered login ends the connection with a notice, an unanswered login token does not', async () => {
  await connect();
  await answer(SM.WEBH5VERSION);
  external.showAlert('QWLNtokenQWLN');
  expect(sentIds().at(-1)).toBe(CM.CM_TEST);
  await run(20);
  expect(notice()).toBeUndefined();
  await logIn();
  await run(20);
  expect([notice(), sceneCanvas().load_mask.active]).toEqual(['连接已中断,点击【确定】进行重连', false]);
});

test('a closed server accepts only listed accounts, even if other servers are open', async () => {
  webAnswers.set('GameList', {
    data: [8, 7].map((id) => ({ id, serverName: id === 7 ? '一区' : '二区', serverAddr: 'gate' })),
  });
  storage.set('loginUrl', '{"serverName":"一区","serverId":7}');
  files.all.set('json/serverconfig.txt', 'gamelist=http://web/GameList\r\nAllserverStates=一区\r\nAccountSettings=Bob');
  await connect();
  await logIn();
  await answer(SM.PASSOK_SELECTSERVER, { text: '一区' });
  expect([notice(), sentIds().includes(CM.SELECTSERVER)]).toEqual(['当前服务器维护中', false]);
  await logIn('Bob');
  await answer(SM.PASSOK_SELECTSERVER, { text: '一区' });
  expect(sentIds().at(-1)).toBe(CM.SELECTSERVER);
});

test('everything after "token=" in the page address is used as the login token', async () => {
  vi.stubGlobal('location', { href: 'http://x/?a=1&token=t1&b=token=2', search: '', protocol: 'http:' });
  await connect();
  expect([sent().at(-1)?.ident, sent().at(-1)?.raw, Config.releaseChannel]).toEqual([
    CM.CM_TEST,
    't1&b=token=2',
    'pxo',
  ]);
  await answer(SM.WEBH5VERSION);
  expect(loginView().imageLogin.active).toBe(false);
  await answer(SM.WECHATANDQQ, { tag: 0, text: '一区/1/acc/pw/1' });
  expect([sent().at(-1)?.text(), Config.g_relogname]).toEqual(['acc@2/pw', 'acc']);
});

test('a player with accounts in several areas can choose one; the two played last have their own buttons', async () => {
  await connect();
  await answer(SM.WECHATANDQQ, { tag: 1, text: 'D/4/d/p/3|A/1/a/p/7|odd/2|C/3/c/p/9|B/2/b/p/5' });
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
  list?.get(AreaList)?.dornhale_list.selected?.({} as never, 1);
  const logins = sent().filter(({ ident }) => ident === CM.IDPASSWORD);
  expect(logins.map((message) => message.text())).toEqual(['c/p', 'a/p', 'b/p']);
  expect([Config.g_Server_Name, Config.g_RoleAccountId]).toEqual(['B', 'b']);
});

test('the start button connects to the server that was chosen in the panel', async () => {
  webAnswers.set('GameList', { data: [7, 8].map((id) => ({ id, serverName: `${id}区`, serverAddr: `gate${id}` })) });
  webAnswers.set('GameConfig?gameId=8', { data: { id: 8, serverName: '8区', port: 8000 } });
  await launch();
  serverBar().clickChangeServer();
  await run();
  const panel = director.find('Canvas/pref_login/Login/servers/server_bar/pref_login_server/LoginServer');
  const row = panel?.find('list_right_server/content')?.children[1];
  const at = row?.toWorld() ?? { x: 0, y: 0 };
  const { input } = await import('../../../src/engine/controls/input');
  input.down(1, at.x, at.y);
  input.up(1, at.x, at.y);
  await run();
  expect([serverBar().last_name.text, serverBar().pref_login_server.active, FakeSocket.all.length]).toEqual([
    '8区',
    false,
    0,
  ]);
  serverBar().onStartSelect();
  await run();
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
    await launch();
    chooseElsewhere();
    serverBar().clickChangeServer();
    EventMgr.raiseEvent('SHOW_CHANGE_SERVER_BAR');
    expect([serverBar().last_name.text, Config.g_selectServerId]).toEqual(['7区', 7]);
    serverBar().onStartSelect();
    await run();
    chooseElsewhere();
    FakeSocket.last.open();
    await run();
    expect([FakeSocket.last.url, sent()[0]?.record, loginView().tex_name.text]).toEqual(['ws://gate7:7000', 7, 'ann']);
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
  await connect();
  expect([FakeSocket.last.url, Config.port_key, Config.g_ServerList[0]]).toMatchObject([
    'ws://gate:7000',
    '12',
    { id: '07', serverName: '1', isConnection: 2 },
  ]);
  expect([Config.g_serverconfig, Config.g_autopick]).toMatchObject([{ nJobmode: 1, sPicUrl: '5' }, true]);
  expect(Config.g_GameConfigWEB?.funActivity).toMatchObject({ npcX: -3, gameConfig: { shuangYaoGan: 0 } });
  expect(Config.g_customBtn).toMatchObject([{ nX: 3, sName: '1', sCmd: '2' }]);
});
