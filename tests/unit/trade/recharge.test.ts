import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { bind } from '../../../src/engine/bind';
import { getMoneyPay } from '../../../src/trade/recharge/pay-text';
import { payment } from '../../../src/trade/recharge/payment';
import { enterWorld } from '../items/own-world';
import { enterText, findWindow, isShown, pressButton, readText, useTradeWindows } from './trade-stage';

useTradeWindows();

const WINDOW = 'RechargeWin';
const onServiceCall = vi.fn();
const recordCall =
  (name: string) =>
  (...values: unknown[]) =>
    void onServiceCall(name, ...values) === undefined;
bind(payment, {
  callChannel: recordCall('channel'),
  payWithHostSdk: recordCall('hostSdk'),
  gotopay: recordCall('gotopay'),
  requestpaylist: recordCall('requestpaylist'),
});
const takeCalls = () => {
  const recordedCalls = onServiceCall.mock.calls.map((call) => [...call]);
  onServiceCall.mockClear();
  return recordedCalls;
};
beforeEach(() => {
  Config.cur_game_type = 0;
  bind(payment, { payWithHostApp: () => false, hasAppPayList: () => false });
});
const rowTexts = (index: number) => ['text', 'money'].map((name) => readText(WINDOW, `contentNode/${index}/${name}`));

test("the recharge window lists the server's packages, and rows without one do nothing", () => {
  getMoneyPay('3|元宝,100,1000:10,3000:30');
  expect([rowTexts(0), rowTexts(1), rowTexts(2), rowTexts(7)]).toEqual([
    ['1000元宝', '￥10'],
    ['3000元宝', '￥30'],
    ['', ''],
    ['其他', '其他'],
  ]);
  pressButton(WINDOW, '2');
  expect([isShown(WINDOW, 'payNode'), takeCalls()]).toEqual([false, []]);
  getMoneyPay('3|元宝,100,:,6000:60');
  expect([rowTexts(0), rowTexts(1)]).toEqual([
    ['1000元宝', '￥10'],
    ['6000元宝', '￥60'],
  ]);
  // The player looks at one package and buys another.
  for (const button of ['0', '1', 'payWX']) pressButton(WINDOW, button);
  expect([readText(WINDOW, 'payNum'), takeCalls()]).toEqual(['6000', [['channel', 'callpayforzz', '6000', 2001]]]);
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
  pressButton(WINDOW, '7');
  enterText(WINDOW, 'customEditBox', '9');
  pressButton(WINDOW, 'custom_ok');
  expect([isShown(WINDOW, 'customPayNode'), takeCalls()]).toEqual([true, []]);
  enterText(WINDOW, 'customEditBox', '10');
  pressButton(WINDOW, 'custom_ok');
  expect([isShown(WINDOW, 'customPayNode'), takeCalls()]).toEqual([false, expected ? [expected] : []]);
});

test('an amount that the player buys for a price of his own is exact', () => {
  getMoneyPay('3|元宝,1.1,11:10');
  pressButton(WINDOW, '7');
  enterText(WINDOW, 'customEditBox', '12');
  pressButton(WINDOW, 'custom_ok');
  expect(readText(WINDOW, 'payNum')).toBe('13.2');
  // One payment service counts in hundredths.
  Config.cur_game_type = 4;
  getMoneyPay('3|元宝,1.15,11:10');
  pressButton(WINDOW, '7');
  enterText(WINDOW, 'customEditBox', '14');
  pressButton(WINDOW, 'custom_ok');
  expect(takeCalls()).toEqual([['channel', 'OxvendH5Pay', 1610, '元宝']]);
});

test('in a host application, an order contains the payment address from the server', () => {
  bind(payment, { hasAppPayList: () => true });
  Config.Charge_Value = '充值\r\nhttp://pay\r\nhttp://other';
  Config.dataFromRoleScene = { ...Config.dataFromRoleScene, uid: '77' };
  Config.MsgFromLogin = ['x', '7100', 'code', 'Ann'];
  getMoneyPay('3|元宝,100,1000:10');
  for (const areaQuery of ['data=1&a=11', 'a=12']) getMoneyPay(`9|x&${areaQuery}&c=3`);
  pressButton(WINDOW, '0');
  pressButton(WINDOW, 'payZFB');
  const order = { areaid: '12', uid: '77', yuanbao: '1000', money: '10', type: 1001, url: 'http://pay' };
  expect(takeCalls()).toEqual([
    ['requestpaylist', 'a=11&b=ann'],
    ['requestpaylist', 'a=12&b=ann'],
    ['gotopay', JSON.stringify(order)],
  ]);
});

test('if the server names a pay list, the payment channel gets the id of that list', () => {
  getMoneyPay('2|list?id=77');
  expect(takeCalls()).toEqual([['channel', 'callpaylistforzz', '77']]);
});

test('an order that the host application accepts is not sent to another payment service', () => {
  bind(payment, { payWithHostApp: recordCall('hostApp') });
  Config.cur_game_type = 7;
  getMoneyPay('3|元宝,100,1000:10');
  pressButton(WINDOW, '0');
  expect(takeCalls().map(([name]) => name)).toEqual(['hostApp']);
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
])('only web addresses from the server are opened: %s', (text, expectedUrl) => {
  const open = vi.fn();
  vi.stubGlobal('open', open);
  getMoneyPay(text);
  expect(open.mock.calls.map(([address]) => address)).toEqual(expectedUrl ? [expectedUrl] : []);
});

test('the recharge window opens when the server sends its packages', () => {
  const { ask } = enterWorld('pay', 1);
  ask(CM.GUI, { record: -1, text: '充值' });
  expect([findWindow(WINDOW) !== undefined, rowTexts(6)]).toEqual([true, ['100000元宝', '￥1000']]);
});
