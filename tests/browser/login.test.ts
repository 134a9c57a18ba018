import { expect, inject, test, vi } from 'vitest';
import { gainExperience } from '../../sandbox/play/experience';
import { expForLevel } from '../../sandbox/play/stats';
import { Character } from '../../sandbox/world/character';
import { ALERT_PATH, click, importGameModule, readNotice, readTexts, replaceText, waitUntilShown } from './game';
import { openPage, screenshot } from './page';
import { enterWorld, openGame, redirectLogins, startTestServer } from './world';

const VIEW = 'Canvas/pref_login/Login';
const SERVERS = `${VIEW}/servers/server_bar`;
const PANEL = `${VIEW}/imageLogin`;
const FORM = `${VIEW}/reg_bg/panel`;

/** The page is small, since drawing without a graphics card takes most of the time. */
const SMALL = { width: 568, height: 300 };
/** Timeout in milliseconds, for a busy machine. */
const PATIENCE = 200_000;

test(
  'a new player can register and reaches the character selection',
  async () => {
    const server = await startTestServer('login');
    const page = await openGame(server, '', { viewport: SMALL });
    await waitUntilShown(page, VIEW);
    await waitUntilShown(page, '!Canvas/load_res_bar');
    await waitUntilShown(page, `${VIEW}/notice/Notice`);
    await screenshot(page, 'login-notice');
    await click(page, `${VIEW}/notice/Notice/btn_close`);
    await screenshot(page, 'login-server-bar');

    await click(page, `${SERVERS}/img_select/change_select`);
    await waitUntilShown(page, `${SERVERS}/pref_login_server/LoginServer/list_right_server/content/serverItem`);
    await screenshot(page, 'login-servers');
    await click(page, `${SERVERS}/pref_login_server/LoginServer/btn_closeaccount_list`);
    await click(page, `${SERVERS}/img_select/start_select`);

    await replaceText(page, `${PANEL}/tex_name`, 'test');
    await page.keyboard.press('Enter');
    await page.keyboard.type('wrong');
    await screenshot(page, 'login-panel');
    await page.keyboard.press('Enter');
    expect(await readNotice(page)).toBe('密码错误！');

    await click(page, `${PANEL}/btn_zc`);
    const answers = ['Hero01', 'secret', 'secret', '1990/01/01', 'q1', 'a1', 'q2', 'a2'];
    await click(page, `${FORM}/username`);
    for (const answer of answers) {
      await page.keyboard.type(answer);
      await page.keyboard.press('Tab');
    }
    await replaceText(page, `${FORM}/confirmpassword`, 'other');
    await click(page, `${FORM}/btn_reg`);
    expect(await readNotice(page)).toBe('两次密码输入不一致！');
    await replaceText(page, `${FORM}/confirmpassword`, 'secret');
    await screenshot(page, 'login-form');
    await click(page, `${FORM}/btn_reg`);
    await waitUntilShown(page, `${VIEW}/img_register`);
    expect(await readTexts(page, `${VIEW}/img_register`)).toEqual(expect.arrayContaining(['Hero01', 'secret']));
    await screenshot(page, 'login-registered');

    await click(page, `${VIEW}/img_register/btn_register`);
    await waitUntilShown(page, 'Canvas/pref_role/Role');
    expect(JSON.stringify(await page.evaluate(() => ({ ...localStorage })))).not.toContain('secret');
  },
  PATIENCE,
);

test(
  'the page that embeds the game can log its user in and is told of levels and purchases',
  async () => {
    const server = await startTestServer('embedded');
    const parent = inject('sandboxUrl');
    const game = `${inject('pageUrl')}?GameSdk=1`;
    const page = await openPage('about:blank', { viewport: SMALL });
    await redirectLogins(server, page);
    await page.route('**/favicon.ico', (route) => route.fulfill({ status: 204 }));
    await page.goto(`${parent}pay.html`);
    await page.setContent(
      `<iframe id="game" src="${game}" style="border:0;width:540px;height:280px"></iframe><iframe id="stranger"></iframe>
    <script>heard = []; addEventListener('message', ({ data, origin }) =>
      heard.push([data.operation, origin, data.roleParam ?? data.orderInfo]))</script>`,
    );
    const frame = await (await page.waitForSelector('#game')).contentFrame();
    if (!frame) throw new Error('the game is not embedded');
    await waitUntilShown(frame, VIEW);
    await waitUntilShown(frame, '!Canvas/load_res_bar');
    await click(frame, `${VIEW}/notice/Notice/btn_close`);
    await click(frame, `${SERVERS}/img_select/start_select`);
    const origin = new URL(game).origin;
    /** Waits for a message of this name from the game to the embedding page. Returns the data of the latest one. */
    const heard = async (operation: string) => {
      const found = await page.waitForFunction(
        (wanted) => Reflect.get(window, 'heard').findLast(([name]: string[]) => name === wanted),
        operation,
        { timeout: 0 },
      );
      const [, from, text = '{}'] = await found.jsonValue();
      expect(from).toBe(origin);
      return JSON.parse(text);
    };
    await heard('login');

    // The other frame has the right origin but is not the parent.
    await page.evaluate(() => {
      const stranger = document.querySelector<HTMLIFrameElement>('#stranger')?.contentWindow;
      const script = stranger?.document.createElement('script');
      if (!stranger || !script) return;
      script.textContent = `parent.frames[0].postMessage({ operation: 'receiveUserInfo', data: 'stranger' }, '*')`;
      stranger.document.body.append(script);
    });
    await page.waitForTimeout(300);
    const config = await importGameModule<typeof import('../../src/defs/config')>(frame, 'defs/config');
    const state = async () => config.evaluate(({ Config }) => Config.g_native_code);
    expect(await state()).toBe(0);
    await page.evaluate(() => {
      window.frames[0]?.postMessage({ operation: 'receiveUserInfo', data: 'user' }, '*');
    });
    await waitUntilShown(frame, 'Canvas/pref_role/Role');
    expect(await state()).toBe('user');

    await click(frame, 'Canvas/pref_role/Role/chooseRole/btn_start');
    expect(await heard('uploadRoleInfo')).toMatchObject({ RoleId: '战神', RoleLevel: 40, profession: '战士', sex: 1 });
    const [player] = [...server.sandbox.world.realm.onlinePlayers].filter((one) => one instanceof Character);
    if (player) gainExperience(player, expForLevel(40));
    await vi.waitUntil(async () => (await heard('uploadRoleInfo')).RoleLevel === 41, 10_000);
    // The frame has had the keyboard focus since the first click, although no text field was clicked.
    await waitUntilShown(frame, '!Canvas/mask');
    await page.keyboard.press('KeyP');
    await click(frame, 'Canvas/UIBox/ShopWin/recharge');
    await click(frame, 'Canvas/UIBox/RechargeWin/contentNode/1');
    expect(await heard('openPay')).toMatchObject({ Money: 30, ProductCount: 3000, RoleId: '战神' });
  },
  PATIENCE,
);

test(
  'a player who is logged out by a second login sees the reason in the notice',
  async () => {
    const server = await startTestServer('twice');
    const former = await enterWorld(server);
    await enterWorld(server);
    await waitUntilShown(former, `${ALERT_PATH}/content`);
    await screenshot(former, 'put-out');
    expect((await readTexts(former, `${ALERT_PATH}/content`))[0]).toContain('你的账号在别处登录了');
  },
  PATIENCE,
);
