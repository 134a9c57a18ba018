import { beforeEach, expect, test, vi } from 'vitest';
import { CreateRole } from '../../../src/boot/role/create-role';
import { RestoreRole } from '../../../src/boot/role/restore-role';
import { preloadRolePictures } from '../../../src/boot/role/role-pictures';
import { RoleScene } from '../../../src/boot/role/role-scene';
import { RoleSlot } from '../../../src/boot/role/role-slot';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { TDeleteHumanInfo } from '../../../src/defs/records/account';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { storage } from '../../../src/engine/device/storage';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import { encode6Bit } from '../../../src/net/sixbit';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { FakeSocket } from '../net/fake-socket';
import { files } from '../res/fake-files';
import { stage } from '../stage';
import {
  alertText,
  answerFromGate,
  openLaunchScene,
  pressAlertButton,
  runFor,
  sceneCanvas,
  sentMessages,
  useLaunch,
} from './launch';

useLaunch();

const ROLE_PATH = 'Canvas/pref_role/Role';
const findComponent = <C>(path: string, Type: abstract new () => C) => {
  const component = director.find(path)?.findComponents(Type)[0];
  if (!component) throw new Error(`${path} is not there`);
  return component;
};
const roleScene = () => findComponent(ROLE_PATH, RoleScene);
const createForm = () => findComponent(`${ROLE_PATH}/img_create`, CreateRole);
const restoreWindow = () => findComponent(`${ROLE_PATH}/img_hf`, RestoreRole);
const roleSlots = () => roleScene().node.findComponents(RoleSlot);
const isShown = (path: string) => director.find(`${ROLE_PATH}/${path}`)?.activeInHierarchy;
const pressButton = (path: string) => findComponent(`${ROLE_PATH}/${path}`, Button).onClick?.();
const visibleFigures = () =>
  director
    .find(`${ROLE_PATH}/stage/preview`)
    ?.children.filter(({ name, active }) => active && name !== 'creatJobShow')
    .map(({ name }) => name);
const lastRequest = () => sentMessages().at(-1);
const receiveRoles = (text: string) => answerFromGate(SM.QUERYCHR, { text });

const WARRIOR = '战神/0/1/40/0';
const WIZARD = '小仙/1/1/7/1';

beforeEach(async () => {
  Object.assign(Config, { g_backToRole: true, GAME_IP: 'gate', g_serverconfig: { nJobmode: 1 } });
  Object.assign(Config, { MsgFromLogin: ['x', '7100', 'code', 'Ann'], firstName: ['李'] });
  await openLaunchScene(0.5);
  storage.set('lastName', '["白"]');
  FakeSocket.last.simulateOpen();
  await runFor();
});

test.each([
  ['the role that was played last', `${WARRIOR}/*${WIZARD}`, ['战神', '小仙'], '小仙', ['femaleF']],
  ['the first role if none is marked as last played', `${WARRIOR}/${WIZARD}/`, ['战神', '小仙'], '战神', ['maleZ']],
  ['the only role of the account', `*${WARRIOR}`, ['战神', ''], '战神', ['maleZ']],
  ['the only role if it is in the second slot', `/////*${WIZARD}`, ['', '小仙'], '小仙', ['femaleF']],
])('role select begins with %s', async (_case, text, names, chosen, preview) => {
  expect([lastRequest()?.ident, lastRequest()?.decodeText()]).toEqual([CM.QUERYCHR, 'ann/code']);
  await receiveRoles(text);
  expect(roleSlots().map(({ lb_name }) => lb_name.text)).toEqual(names);
  expect(roleSlots().map(({ info }) => info.active)).toEqual(names.map(Boolean));
  expect([roleScene().chooseRoleName.text, visibleFigures(), isShown('chooseRole')]).toEqual([chosen, preview, true]);
  const colours = roleSlots().map(({ lb_name }) => lb_name.color);
  expect(colours[names.indexOf(chosen)]).toBe('#FEFE02');
  expect(colours[1 - names.indexOf(chosen)]).toBe('#bbbbbb');
});

test('the first role of an account enters the world right after its creation', async () => {
  await receiveRoles('');
  expect([isShown('img_create'), isShown('chooseRole'), createForm().tex_name.text]).toEqual([true, false, '李白']);
  pressButton('img_create/board/jobs/btn_c_fs');
  pressButton('img_create/board/sexes/btn_c_nv');
  expect([visibleFigures(), createForm().btn_c_zs.isChecked, createForm().btn_c_fs.isChecked]).toEqual([
    ['femaleF'],
    false,
    true,
  ]);
  pressButton('img_create/btn_c_ok');
  expect([lastRequest()?.ident, lastRequest()?.decodeText()]).toEqual([CM.NEWCHR, 'ann/李白/1/1/1']);
  await answerFromGate(SM.NEWCHR_SUCCESS);
  expect([lastRequest()?.ident, Config.E_NewRoleName, isShown('img_create')]).toEqual([CM.QUERYCHR, '李白', false]);
  await receiveRoles('李白/1/1/1/1');
  expect([lastRequest()?.ident, lastRequest()?.decodeText(), lastRequest()?.tag]).toEqual([CM.SELCHR, 'ann/李白', 1]);
  await answerFromGate(SM.STARTFAIL);
  const before = sentMessages().length;
  await receiveRoles('李白/1/1/1/1');
  expect(sentMessages().length).toBe(before);
});

test.each(['', '70000'])('the invalid role gate port "%s" gives a notice instead of an empty screen', async (port) => {
  Config.MsgFromLogin = ['x', port, 'code', 'Ann'];
  await openLaunchScene(0.5);
  expect(alertText()).toBe('连接服务器失败请稍后再试,点击【确定】进行重连');
});

test('the walking speed from the server configuration is kept after returning from the world', async () => {
  Config.g_serverconfig = { nSpeed: 12 };
  Config.resetConfig();
  await openLaunchScene(0.5);
  expect(Config.g_rolemovespeed).toBe(12);
});

test.each([
  ['青云𠮷', false],
  ['青云😀', false],
  ['青云镕·喆１a', true],
])('the name %s is accepted for a new role: %s', async (name, isWritten) => {
  await receiveRoles('');
  createForm().tex_name.text = name;
  pressButton('img_create/btn_c_ok');
  await runFor();
  expect([alertText(), isShown('img_create')]).toEqual([isWritten ? undefined : '输入的角色名包含非法字符！', true]);
  if (!isWritten) {
    expect(lastRequest()?.ident).toBe(CM.QUERYCHR);
    await pressAlertButton();
    createForm().tex_name.text = '青云';
    pressButton('img_create/btn_c_ok');
  }
  expect(lastRequest()?.decodeText()).toBe(
    `ann/${isWritten ? name : '青云'}/1/${createForm().job}/${createForm().sex}`,
  );
});

test('a refused role creation shows a notice, and no role enters the world by itself', async () => {
  await receiveRoles(WARRIOR);
  roleSlots()[1]?.create();
  pressButton('img_create/btn_c_ok');
  await answerFromGate(SM.NEWCHR_FAIL, { record: 1 });
  expect([alertText(), isShown('chooseRole'), isShown('img_create')]).toEqual(['创建角色失败！失败码：1', true, false]);
  const before = sentMessages().length;
  await receiveRoles(WARRIOR);
  expect(sentMessages().length).toBe(before);
});

test.each([
  [0, [true, false, false], [true, false], [0]],
  [2, [true, false, false], [false, true], [1]],
  [undefined, [true, false, false], [true, true], [0, 1]],
  [1, [true, true, true], [true, true], [0, 1]],
])('job mode %s allows the jobs %j and the sexes %j for a new role', async (nJobmode, jobs, sexes, possible) => {
  Config.g_serverconfig = { nJobmode };
  await receiveRoles('');
  const { btn_c_zs, btn_c_fs, btn_c_ds, btn_c_nan, btn_c_nv } = createForm();
  expect([btn_c_zs, btn_c_fs, btn_c_ds].map(({ node }) => node.active)).toEqual(jobs);
  expect([btn_c_nan, btn_c_nv].map(({ node }) => node.active)).toEqual(sexes);
  const drawn = new Set<number>();
  for (let i = 0; i < 60; i++) {
    createForm().open();
    drawn.add(createForm().sex);
    if (nJobmode !== 1) expect(createForm().job).toBe(0);
  }
  expect([...drawn].sort()).toEqual(possible);
});

test('a role can be deleted after a question, and restored from the list of deleted roles', async () => {
  await receiveRoles('');
  pressButton('img_create/btn_c_qx');
  pressButton('chooseRole/btn_dr');
  expect(isShown('img_del')).toBe(false);

  await receiveRoles(`${WARRIOR}/${WIZARD}`);
  roleSlots()[1]?.select();
  pressButton('chooseRole/btn_dr');
  expect(roleScene().lb_del.text).toBe('确定删除【小仙】吗?');
  pressButton('img_del/panel/btn_del_ok');
  expect([lastRequest()?.ident, lastRequest()?.decodeText(), isShown('img_del')]).toEqual([CM.DELCHR, '小仙', false]);
  await answerFromGate(SM.DELCHR_SUCCESS);
  expect(lastRequest()?.ident).toBe(CM.QUERYCHR);
  await receiveRoles(WARRIOR);

  pressButton('chooseRole/btn_recover');
  expect([lastRequest()?.ident, lastRequest()?.decodeText()]).toEqual([CM.QUERYDELCHR, 'ann']);
  await answerFromGate(SM.QUERYDELCHR);
  const before = sentMessages().length;
  expect([isShown('img_hf'), restoreWindow().list_rr.numItems]).toEqual([true, 0]);
  pressButton('img_hf/panel/btn_hf_ok');
  expect([isShown('img_hf'), sentMessages().length]).toEqual([false, before]);

  const pieces = [
    { sChrName: '小仙', nLevel: 7, btJob: 1, btSex: 1 },
    { sChrName: '老道', nLevel: 30, btJob: 9, btSex: 0 },
  ].map((role) => `${encode6Bit(TDeleteHumanInfo.write(role))}/`);
  await answerFromGate(SM.QUERYDELCHR, { raw: pieces.join('') });
  const rows = [0, 1].map((index) => restoreWindow().list_rr.rowNode(index));
  expect(rows.map((row) => row?.findComponents(Label).map(({ text }) => text))).toEqual([
    ['小仙', '女', '7', '法师'],
    ['老道', '男', '30', ''],
  ]);
  for (const index of [1, 0]) {
    const { x, y } = rows[index]?.toWorld() ?? { x: 0, y: 0 };
    input.down(1, x, y);
    input.up(1, x, y);
  }
  expect(rows.map((row) => row?.child('selected')?.active)).toEqual([true, false]);
  pressButton('img_hf/panel/btn_hf_ok');
  expect([lastRequest()?.ident, lastRequest()?.decodeText()]).toEqual([CM.GETBACKDELCHR, 'ann/小仙']);
  await answerFromGate(SM.GETBAKCHAR_SUCCESS);
  expect(lastRequest()?.ident).toBe(CM.QUERYCHR);
  await receiveRoles(`${WARRIOR}/${WIZARD}`);

  // The next list no longer contains the role that has come back.
  pressButton('chooseRole/btn_recover');
  await answerFromGate(SM.QUERYDELCHR, { raw: pieces[1] ?? '' });
  expect(restoreWindow().list_rr.rowNode(0)?.findComponents(Label)[0]?.text).toBe('老道');
});

test.each([
  [SM.NEWCHR_FAIL, { record: 0 }, '输入的角色名包含非法字符！'],
  [SM.NEWCHR_FAIL, { record: 205 }, '插入新建角色数据失败！'],
  [SM.DELCHR_FAIL, { record: -1, param: 3 }, '一天内只能删除3个角色！'],
  [SM.DELCHR_FAIL, { record: -3 }, '禁止删除游戏角色！'],
  [SM.DELCHR_FAIL, { record: 5 }, '删除游戏角色时出现错误！'],
  [SM.STARTFAIL, {}, undefined],
])('refusal %i of the role gate with %j gives the notice %s', async (ident, fields, text) => {
  await receiveRoles(WARRIOR);
  pressButton('chooseRole/btn_start');
  expect(sceneCanvas().load_mask.active).toBe(true);
  await answerFromGate(ident, fields);
  expect([alertText(), sceneCanvas().load_mask.active, isShown('chooseRole')]).toEqual([text, false, true]);
});

test('if the roles cannot be loaded, the player returns to the login', async () => {
  await answerFromGate(SM.QUERYCHR_FAIL);
  expect(alertText()).toBe('未查询到角色或角色还在游戏中，请重试！');
  const { last: gate } = FakeSocket;
  await pressAlertButton();
  expect([Config.g_backToRole, director.find('Canvas/pref_role/Role')]).toEqual([false, null]);
  expect(gate.readyState).toBe(2);
});

test('all buttons of role select stay on the screen when a tablet is turned', async () => {
  await receiveRoles(WARRIOR);
  const rightmost = () => {
    const buttons = roleScene().chooseRole.findComponents(Button);
    return Math.max(...buttons.map(({ node }) => node.toWorld({ x: node.right, y: 0 }).x));
  };
  for (const width of [800, 450, 1136]) {
    director.resize(width, 600);
    await runFor();
    expect(rightmost()).toBeLessThanOrEqual(width);
    expect(rightmost()).toBeGreaterThan(0.9 * width);
  }
});

test('a repeated answer to the start request enters the game scene only once', async () => {
  const enter = vi.spyOn(director, 'loadScene').mockImplementation(() => {});
  await receiveRoles(`${WARRIOR}/*${WIZARD}`);
  sceneCanvas().isLoadGameDone = true;
  pressButton('chooseRole/btn_start');
  await answerFromGate(SM.STARTPLAY, { text: '10.0.0.1/7200' });
  await answerFromGate(SM.STARTPLAY, { text: '10.0.0.1/7200' });
  expect(enter.mock.calls).toEqual([['GameScene']]);
  expect(Config.dataFromRoleScene).toEqual({ ip: '10.0.0.1', port: '7200', code: 'code', name: '小仙', uid: 'ann' });
  expect([Config.g_playerName, Config.g_RoleName, storage.get('g_RoleName')]).toEqual(['小仙', '小仙', '小仙']);
  expect(Config.g_levelForCaiji).toBe('7');
  enter.mockRestore();
});

test.each([
  ['its pictures have loaded', 10, 0.1],
  ['three seconds if a picture never loads', 60_000, 3.1],
])('role select opens after %s', async (_case, delay, seconds) => {
  const hall = 'LoginScene/velmorian/rolescene_bg.png';
  resourcesMgr.resClean([hall]);
  files.contents.set(`resources/${hall}`, '');
  files.delays.set('resources/RoleScene/pen.png', delay);
  const done = vi.fn();
  preloadRolePictures(done);
  stage.run(seconds - 0.1);
  expect(done).not.toHaveBeenCalled();
  stage.run(0.2);
  expect(resourcesMgr.getRes(hall)).toBeTruthy();
  stage.run(70);
  expect(done).toHaveBeenCalledOnce();
});

test('leaving the launch scene releases its pictures, except the background of the area list', async () => {
  const kept = 'LoginScene/2serverView_bg.png';
  const freed = ['LoginScene/velmorian/rolescene_bg.png', 'LoginScene/velmorian/login_bg.png', 'RoleScene/z.png'];
  Config.g_backToRole = false;
  for (const path of [kept, ...freed]) files.contents.set(`resources/${path}`, '');
  await openLaunchScene();
  sceneCanvas().evtMgrLoginViewChangeToRoleViewHandle();
  for (const path of [kept, ...freed]) resourcesMgr.handleLoad(path, () => {});
  await runFor();
  expect(freed.every((path) => resourcesMgr.getRes(path))).toBe(true);
  sceneCanvas().node.destroy();
  await runFor();
  expect([resourcesMgr.getRes(kept) !== false, ...freed.map((path) => resourcesMgr.getRes(path))]).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
