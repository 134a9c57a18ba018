import { beforeEach, expect, test, vi } from 'vitest';
import { answerWallet } from '../../../sandbox/trade/wallet-service';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { packet } from '../../../src/net/message';
import { diamondsFor, oreFor, stepChoice } from '../../../src/trade/wallet/exchange';
import { walletSettings } from '../../../src/trade/wallet/settings';
import { asked, connection, deliver } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { isShown, press, read, readNotice, useTrade, write } from './trade-stage';

useTrade();

const WIN = 'CrystalBg';
const PHONE = '13800000000';
let isOnline = true;
beforeEach(() => {
  isOnline = true;
  Object.assign(walletSettings, { url: 'http://wallet', page: 'http://page' });
});

/** The client, the game's server, and the wallet's service. */
function meet() {
  const world = enterWorld('wallet', 1);
  vi.stubGlobal('fetch', async (url: string, { headers, body }: { headers: Record<string, string>; body: string }) => {
    if (!isOnline) throw new TypeError('no line');
    const token = headers['Authorization']?.replace('Bearer ', '') ?? '';
    const reply = answerWallet(world.shared.wallet, url.replace('http://wallet', ''), body, token);
    return new Response(JSON.stringify(reply?.body), { status: reply?.status ?? 404 });
  });
  world.world.order({ give: { ore: 1000 } });
  world.exchange();
  deliver(packet(SM.OPENCRISTALFORM));
  world.exchange();
  const tokens = () => world.shared.wallet.owners[PHONE]?.tokens;
  return { ...world, tokens };
}

/** Waits for a reply of the wallet's service. */
const reply = () => new Promise((next) => setTimeout(next, 5));

/** Presses a button that makes the service send a code, and returns the code. */
async function codeBy(button: string) {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  press(WIN, button);
  await reply();
  const said = log.mock.calls.flat().join();
  log.mockRestore();
  return said.match(/is (\d+)/)?.[1] ?? '';
}

async function register() {
  press(WIN, 'btn_smelt');
  press(WIN, 'btn_bind_ok');
  press(WIN, 'txt_cell_register');
  write(WIN, 'registerPhone', PHONE);
  write(WIN, 'registerCode', await codeBy('btn_register_code'));
  write(WIN, 'registerPassword', 'secret');
  press(WIN, 'btn_register');
  await reply();
}
async function logIn(password = 'secret') {
  press(WIN, 'btn_register_back');
  press(WIN, 'txt_login_psw');
  write(WIN, 'loginName', PHONE);
  write(WIN, 'loginPassword', password);
  press(WIN, 'btn_login');
  await reply();
  return readNotice();
}

test('the wallet exchanges ore for tokens and tokens for diamonds', async () => {
  const { exchange, faults, tokens, role } = meet();
  await register();
  expect(readNotice()).toBe('注册成功！');
  expect(await logIn('wrong')).toContain('登录失败');
  expect(await logIn()).toBe('登录成功！');
  await reply();
  press(WIN, 'btn_smelt');
  press(WIN, 'btn_buykxn_max');
  expect(['lab_buykxn_num', 'lab_costsmelt', 'lab_havesmelt'].map((name) => read(WIN, name))).toEqual([
    '9',
    '945',
    '55',
  ]);
  press(WIN, 'btn_buykxn_plus');
  press(WIN, 'btn_buykxn_minus');
  // The form stays as long as the request can't be sent.
  for (const isOpen of [false, true]) {
    connection.isOpen = isOpen;
    press(WIN, 'btn_buykxn_ok');
    expect(isShown(WIN, 'bg_buy')).toBe(!isOpen);
  }
  exchange();
  expect([readNotice(), read(WIN, 'lab_havekxn'), read(WIN, 'lab_owniron'), tokens()]).toEqual([
    '冶炼砂贝成功，请等待砂贝钱包通信完成后查看账户！',
    '8',
    '160',
    8,
  ]);

  const diamonds = Config.g_nGameDiamond.value;
  press(WIN, 'btn_change');
  await reply();
  press(WIN, 'btn_sellkxn_plus');
  press(WIN, 'btn_sellkxn_plus');
  faults.refuse([CM.SELLCRISTAL]);
  press(WIN, 'btn_sellkxn_ok');
  exchange();
  expect([readNotice(), read(WIN, 'lab_havekxn'), Config.g_nGameDiamond.value]).toEqual([
    '兑换金刚石失败！',
    '8',
    diamonds,
  ]);

  press(WIN, 'btn_change');
  await reply();
  press(WIN, 'btn_sellkxn_max');
  press(WIN, 'btn_sellkxn_ok');
  exchange();
  expect([read(WIN, 'lab_havekxn'), tokens(), Config.g_nGameDiamond.value]).toEqual(['0', 0, diamonds + 8 * 27]);
  expect(role.parts?.items.diamonds).toBe(diamonds + 8 * 27);

  isOnline = false;
  press(WIN, 'btn_change');
  await reply();
  press(WIN, 'btn_sellkxn_ok');
  expect([readNotice(), read(WIN, 'lab_havekxn')]).toEqual(['兑换数量不能为0！', '0']);
});

test('tokens can be bought from the pool when the main stock is empty', async () => {
  const { exchange, shared, tokens } = meet();
  shared.wallet.total = 0;
  deliver(packet(SM.OPENCRISTALFORM));
  exchange();
  await register();
  readNotice();
  await logIn();
  press(WIN, 'btn_smelt');
  press(WIN, 'btn_buykxn_plus');
  press(WIN, 'btn_buykxn_ok');
  exchange();
  expect(tokens()).toBe(1);
});

test('a player who logs in to the wallet with a code from his phone can buy tokens', async () => {
  const { exchange, shared, tokens } = meet();
  await register();
  readNotice();
  Object.assign(shared.wallet.owners[PHONE] ?? {}, { tokens: 5 });
  press(WIN, 'btn_register_back');
  write(WIN, 'cellPhone', PHONE);
  write(WIN, 'cellCode', await codeBy('btn_cell_code'));
  readNotice();
  press(WIN, 'btn_cell');
  await reply();
  expect(readNotice()).toBe('登录成功！');
  press(WIN, 'btn_smelt');
  press(WIN, 'btn_buykxn_plus');
  press(WIN, 'btn_buykxn_ok');
  expect(JSON.parse(asked.at(-1)?.text() ?? '')).toMatchObject({ num: 1, phone: Number(PHONE) });
  exchange();
  expect([tokens(), read(WIN, 'lab_havekxn')]).toEqual([6, '6']);
});

test('the wallet asks for a new login when its service rejects the old one', async () => {
  meet();
  const open = vi.fn();
  vi.stubGlobal('open', open);
  await register();
  readNotice();
  press(WIN, 'btn_kxntrade');
  expect(isShown(WIN, 'bg_cell')).toBe(true);
  await logIn();
  press(WIN, 'btn_kxntrade');
  await reply();
  const [address, ...more] = open.mock.lastCall ?? [];
  expect([address, more]).toEqual([
    `http://page/home?token=${encodeURIComponent(Config.g_crystal_token)}`,
    ['_blank', 'noopener,noreferrer'],
  ]);
  vi.stubGlobal('fetch', async () => new Response('{"message":"登录失败"}', { status: 401 }));
  press(WIN, 'btn_kxntrade');
  await reply();
  expect([open.mock.calls.length, isShown(WIN, 'bg_cell'), read(WIN, 'lab_kxn_state')]).toEqual([1, true, '未登录']);
});

test.each([
  ['cellPhone', 'btn_cell_code', '', '手机号码不能为空！'],
  ['cellPhone', 'btn_cell_code', '1380000000', '手机号码格式错误！'],
  ['cellPhone', 'btn_cell', PHONE, '验证码不能为空！'],
  ['registerPhone', 'btn_register', PHONE, '验证码不能为空！'],
  ['loginName', 'btn_login', PHONE, '密码不能为空！'],
])('the wallet reports missing or wrong input: field %s, button %s, text "%s"', (field, button, text, trouble) => {
  meet();
  write(WIN, field, text);
  press(WIN, button);
  expect(readNotice()).toBe(trouble);
});

test('the forms of the wallet report a failure if its service cannot be reached', async () => {
  meet();
  walletSettings.url = '';
  write(WIN, 'cellPhone', PHONE);
  press(WIN, 'btn_cell_code');
  await reply();
  expect(readNotice()).toBe('验证码发送失败！');
  write(WIN, 'cellCode', '1');
  press(WIN, 'btn_cell');
  await reply();
  expect(readNotice()).toBe('连接失败！');
});

test('the wallet calculates amounts of ore and diamonds with fees and rounding', () => {
  const rate = { exchangePer: 10, procedureRadio: 5 };
  expect([oreFor(0, rate), oreFor(1, rate), oreFor(3, rate)]).toEqual([0, 11, 32]);
  expect([diamondsFor(0.29, 0), diamondsFor(0.3, 10)]).toEqual([28, 27]);
  const each = { free: 11, sum: 11 };
  const three = [1, 1, 1].reduce((now) => stepChoice(now, 1, each), { count: 0, sum: 0, free: 33 });
  expect([three, stepChoice(three, 1, each)]).toEqual(Array(2).fill({ count: 3, sum: 33, free: 0 }));
  expect(stepChoice({ count: 12.5, sum: 337.5, free: 0 }, -1, { free: 1, sum: 27 })).toEqual({
    count: 11,
    sum: 310,
    free: 1,
  });
  expect(stepChoice({ count: 0, sum: 0, free: 5 }, 1, { free: 0, sum: 0 }).count).toBe(0);
});
