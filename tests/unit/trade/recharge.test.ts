import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { bind } from '../../../src/engine/bind';
import { getMoneyPay } from '../../../src/trade/recharge/pay-text';
import { payment } from '../../../src/trade/recharge/payment';
import { enterWorld } from '../items/own-world';
import { isShown, press, read, useTrade, window, write } from './trade-stage';

useTrade();

const WIN = 'RechargeWin';
const told = vi.fn();
const way =
  (name: string) =>
  (...values: unknown[]) =>
    void told(name, ...values) === undefined;
bind(payment, {
  channel: way('channel'),
  hostSdk: way('hostSdk'),
  gotopay: way('gotopay'),
  requestpaylist: way('requestpaylist'),
});
const calls = () => {
  const heard = told.mock.calls.map((call) => [...call]);
  told.mockClear();
  return heard;
};
beforeEach(() => {
  Config.cur_game_type = 0;
  bind(payment, { hostApp: () => false, hasPayList: () => false });
});
const row = (index: number) => ['text', 'money'].map((name) => read(WIN, `contentNode/${index}/${name}`));

test("the recharge window lists the server's packages, and rows without one do nothing", () => {
  getMoneyPay('3|元宝,100,1000:10,3000:30');
  expect([row(0), row(1), row(2), row(7)]).toEqual([
    ['1000元宝', '￥10'],
    ['3000元宝', '￥30'],
    ['', ''],
    ['其他', '其他'],
  ]);
  press(WIN, '2');
  expect([isShown(WIN, 'payNode'), calls()]).toEqual([false, []]);
  getMoneyPay('3|元宝,100,:,6000:60');
  expect([row(0), row(1)]).toEqual([
    ['1000元宝', '￥10'],
    ['6000元宝', '￥60'],
  ]);
  // The player looks at one package and buys another.
  for (const button of ['0', '1', 'payWX']) press(WIN, button);
  expect([read(WIN, 'payNum'), calls()]).toEqual(['6000', [['channel', 'callpayforzz', '6000', 2001]]]);
});

test.each([
  [3, ['channel', 'OxvendPay', 10, '元宝', 100, 1000]],
  [4, ['channel', 'OxvendH5Pay', 100_000, '元宝']],
  [5, undefined],
  [7, ['hostSdk', { count: 1000, productName: '元宝', exchangeRate: 100, money: 10 }]],
  [9, ['channel', 'lumagatepay', 0, '', 0, 10, 1000, '元宝']],
])('the login type decides how an amount typed by the player is ordered, if at all: %i', (type, expected) => {
  getMoneyPay('3|元宝,50,500:10');
  getMoneyPay('3|元宝,100,1000:10');
  Config.cur_game_type = type;
  press(WIN, '7');
  write(WIN, 'customEditBox', '9');
  press(WIN, 'custom_ok');
  expect([isShown(WIN, 'customPayNode'), calls()]).toEqual([true, []]);
  write(WIN, 'customEditBox', '10');
  press(WIN, 'custom_ok');
  expect([isShown(WIN, 'customPayNode'), calls()]).toEqual([false, expected ? [expected] : []]);
});

test('in a host application, an order contains the payment address from the server', () => {
  bind(payment, { hasPayList: () => true });
  Config.Charge_Value = '充值\r\nhttp://pay\r\nhttp://other';
  Config.dataFromRoleScene = { ...Config.dataFromRoleScene, uid: '77' };
  Config.MsgFromLogin = ['x', '7100', 'code', 'Ann'];
  getMoneyPay('3|元宝,100,1000:10');
  for (const place of ['data=1&a=11', 'a=12']) getMoneyPay(`9|x&${place}&c=3`);
  press(WIN, '0');
  press(WIN, 'payZFB');
  const order = { areaid: '12', uid: '77', yuanbao: '1000', money: '10', type: 1001, url: 'http://pay' };
  expect(calls()).toEqual([
    ['requestpaylist', 'a=11&b=ann'],
    ['requestpaylist', 'a=12&b=ann'],
    ['gotopay', JSON.stringify(order)],
  ]);
});

test('if the server names a pay list, the payment channel gets the id of that list', () => {
  getMoneyPay('2|list?id=77');
  expect(calls()).toEqual([['channel', 'callpaylistforzz', '77']]);
});

test('an order that the host application accepts is not sent to another payment service', () => {
  bind(payment, { hostApp: way('hostApp') });
  Config.cur_game_type = 7;
  getMoneyPay('3|元宝,100,1000:10');
  press(WIN, '0');
  expect(calls().map(([name]) => name)).toEqual(['hostApp']);
});

test("a payment page in a frame of the page around the game gets the player's account in its address", () => {
  class Frame {
    src = '';
  }
  const frame = new Frame();
  const getElementById = (id: string) => (id === 'chongzhi' ? frame : { style: {} });
  const page = { HTMLIFrameElement: Frame, document: { getElementById }, innerWidth: 800, innerHeight: 600 };
  for (const [name, value] of Object.entries(page)) vi.stubGlobal(name, value);
  Config.dataFromRoleScene = { ...Config.dataFromRoleScene, uid: 'ann&1' };
  getMoneyPay('1|https://pay.example/?user=%account');
  expect(frame.src).toBe('https://pay.example/?user=ann%261');
});

test.each([
  ['https://pay.example/?a=1', 'https://pay.example/?a=1'],
  ['javascript:alert(1)', undefined],
  [' java\tscript:alert(1)', undefined],
  ['data:text/html,x', undefined],
  ['blob:https://pay.example/1', undefined],
])('only web addresses from the server are opened: %s', (text, opened) => {
  const open = vi.fn();
  vi.stubGlobal('open', open);
  getMoneyPay(text);
  expect(open.mock.calls.map(([address]) => address)).toEqual(opened ? [opened] : []);
});

test('the recharge window opens when the server sends its packages', () => {
  const { ask } = enterWorld('pay', 1);
  ask(CM.GUI, { record: -1, text: '充值' });
  expect([window(WIN) !== undefined, row(6)]).toEqual([true, ['100000元宝', '￥1000']]);
});
