import { beforeEach, expect, test, vi } from 'vitest';
import { answerWallet } from '../../../sandbox/trade/wallet-service';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { packet } from '../../../src/net/message';
import { changeCount, diamondValueOf, type ExchangeAmounts, orePriceOf } from '../../../src/trade/wallet/exchange';
import { walletSettings } from '../../../src/trade/wallet/settings';
import { connection, deliver, sentRequests } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { enterText, isShown, pressButton, readNotice, readText, useTradeWindows } from './trade-stage';

useTradeWindows();

const WINDOW = 'CrystalBg';
const PHONE = '13800000000';
let isOnline = true;
beforeEach(() => {
  isOnline = true;
  Object.assign(walletSettings, { url: 'http://wallet', page: 'http://page' });
});

/** The client, the game's server, and the wallet's service. */
function openWallet() {
  const world = enterWorld('wallet', 1);
  vi.stubGlobal('fetch', async (url: string, { headers, body }: { headers: Record<string, string>; body: string }) => {
    if (!isOnline) throw new TypeError('no line');
    const token = headers['Authorization']?.replace('Bearer ', '') ?? '';
    const reply = answerWallet(world.shared.wallet, url.replace('http://wallet', ''), body, token);
    return new Response(JSON.stringify(reply?.body), { status: reply?.status ?? 404 });
  });
  world.world.carryOutOrders({ give: { ore: 1000 } });
  world.exchange();
  deliver(packet(SM.OPENCRISTALFORM));
  world.exchange();
  const tokens = () => world.shared.wallet.owners[PHONE]?.tokens;
  return { ...world, tokens };
}

/** Waits for a reply of the wallet's service. */
const waitForReply = () => new Promise((resolve) => setTimeout(resolve, 5));

/** Presses a button that makes the service send a code, and returns the code. */
async function requestCode(button: string) {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  pressButton(WINDOW, button);
  await waitForReply();
  const logText = log.mock.calls.flat().join();
  log.mockRestore();
  return logText.match(/is (\d+)/)?.[1] ?? '';
}

async function register() {
  pressButton(WINDOW, 'btn_smelt');
  pressButton(WINDOW, 'btn_bind_ok');
  pressButton(WINDOW, 'txt_cell_register');
  enterText(WINDOW, 'registerPhone', PHONE);
  enterText(WINDOW, 'registerCode', await requestCode('btn_register_code'));
  enterText(WINDOW, 'registerPassword', 'secret');
  pressButton(WINDOW, 'btn_register');
  await waitForReply();
}
async function logIn(password = 'secret') {
  pressButton(WINDOW, 'btn_register_back');
  pressButton(WINDOW, 'txt_login_psw');
  enterText(WINDOW, 'loginName', PHONE);
  enterText(WINDOW, 'loginPassword', password);
  pressButton(WINDOW, 'btn_login');
  await waitForReply();
  return readNotice();
}

test('the wallet exchanges ore for tokens and tokens for diamonds', async () => {
  const { exchange, faults, tokens, role } = openWallet();
  await register();
  expect(readNotice()).toBe('注册成功！');
  expect(await logIn('wrong')).toContain('登录失败');
  expect(await logIn()).toBe('登录成功！');
  await waitForReply();
  pressButton(WINDOW, 'btn_smelt');
  pressButton(WINDOW, 'btn_buykxn_max');
  expect(['lab_buykxn_num', 'lab_costsmelt', 'lab_havesmelt'].map((name) => readText(WINDOW, name))).toEqual([
    '9',
    '945',
    '55',
  ]);
  pressButton(WINDOW, 'btn_buykxn_plus');
  pressButton(WINDOW, 'btn_buykxn_minus');
  // The form stays as long as the request can't be sent.
  for (const isOpen of [false, true]) {
    connection.isOpen = isOpen;
    pressButton(WINDOW, 'btn_buykxn_ok');
    expect(isShown(WINDOW, 'bg_buy')).toBe(!isOpen);
  }
  exchange();
  expect([readNotice(), readText(WINDOW, 'lab_havekxn'), readText(WINDOW, 'lab_owniron'), tokens()]).toEqual([
    '冶炼砂贝成功，请等待砂贝钱包通信完成后查看账户！',
    '8',
    '160',
    8,
  ]);

  const diamonds = Config.g_nGameDiamond.value;
  pressButton(WINDOW, 'btn_change');
  await waitForReply();
  pressButton(WINDOW, 'btn_sellkxn_plus');
  pressButton(WINDOW, 'btn_sellkxn_plus');
  faults.refuseRequests([CM.SELLCRISTAL]);
  pressButton(WINDOW, 'btn_sellkxn_ok');
  exchange();
  expect([readNotice(), readText(WINDOW, 'lab_havekxn'), Config.g_nGameDiamond.value]).toEqual([
    '兑换金刚石失败！',
    '8',
    diamonds,
  ]);

  pressButton(WINDOW, 'btn_change');
  await waitForReply();
  pressButton(WINDOW, 'btn_sellkxn_max');
  pressButton(WINDOW, 'btn_sellkxn_ok');
  exchange();
  expect([readText(WINDOW, 'lab_havekxn'), tokens(), Config.g_nGameDiamond.value]).toEqual(['0', 0, diamonds + 8 * 27]);
  expect(role.parts?.items.diamonds).toBe(diamonds + 8 * 27);

  isOnline = false;
  pressButton(WINDOW, 'btn_change');
  await waitForReply();
  pressButton(WINDOW, 'btn_sellkxn_ok');
  expect([readNotice(), readText(WINDOW, 'lab_havekxn')]).toEqual(['兑换数量不能为0！', '0']);
});

test('tokens can be bought from the pool when the main stock is empty', async () => {
  const { exchange, shared, tokens } = openWallet();
  shared.wallet.total = 0;
  deliver(packet(SM.OPENCRISTALFORM));
  exchange();
  await register();
  readNotice();
  await logIn();
  pressButton(WINDOW, 'btn_smelt');
  pressButton(WINDOW, 'btn_buykxn_plus');
  pressButton(WINDOW, 'btn_buykxn_ok');
  exchange();
  expect(tokens()).toBe(1);
});

test('a player who logs in to the wallet with a code from his phone can buy tokens', async () => {
  const { exchange, shared, tokens } = openWallet();
  await register();
  readNotice();
  Object.assign(shared.wallet.owners[PHONE] ?? {}, { tokens: 5 });
  pressButton(WINDOW, 'btn_register_back');
  enterText(WINDOW, 'cellPhone', PHONE);
  enterText(WINDOW, 'cellCode', await requestCode('btn_cell_code'));
  readNotice();
  pressButton(WINDOW, 'btn_cell');
  await waitForReply();
  expect(readNotice()).toBe('登录成功！');
  pressButton(WINDOW, 'btn_smelt');
  pressButton(WINDOW, 'btn_buykxn_plus');
  pressButton(WINDOW, 'btn_buykxn_ok');
  expect(JSON.parse(sentRequests.at(-1)?.decodeText() ?? '')).toMatchObject({ num: 1, phone: Number(PHONE) });
  exchange();
  expect([tokens(), readText(WINDOW, 'lab_havekxn')]).toEqual([6, '6']);
});

test('the wallet asks for a new login when its service rejects the old one', async () => {
  openWallet();
  const open = vi.fn();
  vi.stubGlobal('open', open);
  await register();
  readNotice();
  pressButton(WINDOW, 'btn_kxntrade');
  expect(isShown(WINDOW, 'bg_cell')).toBe(true);
  await logIn();
  pressButton(WINDOW, 'btn_kxntrade');
  await waitForReply();
  const [address, ...windowOptions] = open.mock.lastCall ?? [];
  expect([address, windowOptions]).toEqual([
    `http://page/home?token=${encodeURIComponent(Config.g_crystal_token)}`,
    ['_blank', 'noopener,noreferrer'],
  ]);
  vi.stubGlobal('fetch', async () => new Response('{"message":"登录失败"}', { status: 401 }));
  pressButton(WINDOW, 'btn_kxntrade');
  await waitForReply();
  expect([open.mock.calls.length, isShown(WINDOW, 'bg_cell'), readText(WINDOW, 'lab_kxn_state')]).toEqual([
    1,
    true,
    '未登录',
  ]);
});

test.each([
  ['cellPhone', 'btn_cell_code', '', '手机号码不能为空！'],
  ['cellPhone', 'btn_cell_code', '1380000000', '手机号码格式错误！'],
  ['cellPhone', 'btn_cell', PHONE, '验证码不能为空！'],
  ['registerPhone', 'btn_register', PHONE, '验证码不能为空！'],
  ['loginName', 'btn_login', PHONE, '密码不能为空！'],
])(
  'the wallet reports missing or wrong input: field %s, button %s, text "%s"',
  (field, button, text, expectedNotice) => {
    openWallet();
    enterText(WINDOW, field, text);
    pressButton(WINDOW, button);
    expect(readNotice()).toBe(expectedNotice);
  },
);

test('the forms of the wallet report a failure if its service cannot be reached', async () => {
  openWallet();
  walletSettings.url = '';
  enterText(WINDOW, 'cellPhone', PHONE);
  pressButton(WINDOW, 'btn_cell_code');
  await waitForReply();
  expect(readNotice()).toBe('验证码发送失败！');
  enterText(WINDOW, 'cellCode', '1');
  pressButton(WINDOW, 'btn_cell');
  await waitForReply();
  expect(readNotice()).toBe('连接失败！');
});

test('the wallet calculates amounts of ore and diamonds with fees and rounding', () => {
  const rate = { exchangePer: 10, procedureRadio: 5 };
  expect([orePriceOf(0, rate), orePriceOf(1, rate), orePriceOf(3, rate)]).toEqual([0, 11, 32]);
  expect([diamondValueOf(0.29, 0), diamondValueOf(0.3, 10)]).toEqual([28, 27]);
  const amounts = (count: number, total: number, remaining: number): ExchangeAmounts => ({ count, total, remaining });
  const addToken = (before: ExchangeAmounts) => changeCount(before, 1, { remaining: 11, total: 11 });
  const threeTokens = addToken(addToken(addToken(amounts(0, 0, 33))));
  expect([threeTokens, addToken(threeTokens)]).toEqual([amounts(3, 33, 0), amounts(3, 33, 0)]);
  expect(changeCount(amounts(12.5, 337.5, 0), -1, { remaining: 1, total: 27 })).toEqual(amounts(11, 310, 1));
  expect(changeCount(amounts(0, 0, 5), 1, { remaining: 0, total: 0 }).count).toBe(0);
});
