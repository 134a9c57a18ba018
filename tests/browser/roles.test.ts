import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { applyOrders } from '../../sandbox/control';
import { click, importGameModule, readNotice, readTexts, replaceText, waitUntilShown } from './game';
import { screenshot } from './page';
import { openGame, startTestServer } from './world';

const LOGIN = 'Canvas/pref_login/Login';
const ROLE = 'Canvas/pref_role/Role';
const CHOOSE = `${ROLE}/chooseRole`;
const CREATE = `${ROLE}/img_create`;

async function register(page: Page) {
  await waitUntilShown(page, '!Canvas/load_res_bar');
  await click(page, `${LOGIN}/notice/Notice/btn_close`);
  await click(page, `${LOGIN}/servers/server_bar/img_select/start_select`);
  await click(page, `${LOGIN}/imageLogin/btn_zc1`);
  await click(page, `${LOGIN}/img_register/btn_register`);
}

async function deleteRole(page: Page) {
  await click(page, `${CHOOSE}/btn_dr`);
  await click(page, `${ROLE}/img_del/panel/btn_del_ok`);
}

const configOf = (page: Page) => importGameModule<typeof import('../../src/defs/config')>(page, 'defs/config');

/** Waits until the player is in the world. The scene appears before the server has let him in. */
async function inWorld(page: Page) {
  await waitUntilShown(page, 'Canvas/MapLayer');
  const config = await configOf(page);
  await vi.waitUntil(() => config.evaluate(({ Config }) => Config.playerID !== 0), 60_000);
}

test('a character is created, deleted, restored, and enters the world', async () => {
  const server = await startTestServer('roles');
  const page = await openGame(server, '', { viewport: { width: 568, height: 300 } });
  await register(page);
  await waitUntilShown(page, CREATE);
  await replaceText(page, `${CREATE}/board/tex_name`, '坏 名');
  await screenshot(page, 'roles-create');
  await click(page, `${CREATE}/btn_c_ok`);
  expect(await readNotice(page)).toBe('输入的角色名包含非法字符！');

  // After the first creation the client enters the world at once. The server refuses that, so the role is shown.
  applyOrders(server.sandbox, { refuse: { ident: 'SELCHR' } });
  await click(page, `${CHOOSE}/slots/role/creat`);
  await click(page, `${CREATE}/board/jobs/btn_c_fs`);
  await replaceText(page, `${CREATE}/board/tex_name`, '小法师');
  await click(page, `${CREATE}/btn_c_ok`);
  await waitUntilShown(page, `${CHOOSE}/slots/role/info`);
  await waitUntilShown(page, '!Canvas/mask');
  expect(await readTexts(page, `${CHOOSE}/slots/role/info`)).toEqual(['小法师', '等级：', '1']);
  await screenshot(page, 'roles-choose');

  applyOrders(server.sandbox, { refuse: { ident: 'DELCHR' } });
  await deleteRole(page);
  expect(await readNotice(page)).toBe('一天内只能删除3个角色！');
  await deleteRole(page);
  await waitUntilShown(page, CREATE);
  await click(page, `${CREATE}/btn_c_qx`);
  await click(page, `${CHOOSE}/btn_recover`);
  await click(page, `${ROLE}/img_hf/panel/list_rr/content/rrItem`);
  expect(await readTexts(page, `${ROLE}/img_hf/panel/list_rr`)).toEqual(expect.arrayContaining(['小法师', '法师']));
  await screenshot(page, 'roles-restore');
  await click(page, `${ROLE}/img_hf/panel/btn_hf_ok`);
  await waitUntilShown(page, `${CHOOSE}/slots/role/info`);

  await click(page, `${CHOOSE}/btn_start`);
  await inWorld(page);
  await screenshot(page, 'roles-world');

  applyOrders(server.sandbox, { send: { ident: 'SOFTCLOSE' } });
  await waitUntilShown(page, `${CHOOSE}/slots/role/info`);
  await screenshot(page, 'roles-back');
  expect(await readTexts(page, `${CHOOSE}/bg_name`)).toEqual(['小法师']);

  // When the server closes a session in the world, the client logs in again and returns there, not to the roles.
  await click(page, `${CHOOSE}/btn_start`);
  await inWorld(page);
  const config = await configOf(page);
  const codeNow = () => config.evaluate(({ Config }) => Config.dataFromRoleScene.code);
  const code = await codeNow();
  applyOrders(server.sandbox, { send: { ident: 'SERVERCLOSE', record: 4 } });
  await vi.waitUntil(async () => (await codeNow()) !== code, 60_000);
  await waitUntilShown(page, '!Canvas/disconnection');
  await waitUntilShown(page, 'Canvas/MapLayer');
}, 200_000);
