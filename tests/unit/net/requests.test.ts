import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { bind } from '../../../src/engine/bind';
import { ManualClock, useClock } from '../../../src/engine/time/clock';
import { MessageTable } from '../../../src/net/dispatcher';
import { type Gate, setSocketFactory } from '../../../src/net/gate';
import { netHost } from '../../../src/net/host';
import { loginSocket } from '../../../src/net/login-gate';
import { Message, packet } from '../../../src/net/message';
import { sendLogin, sendLoginToken, sendQueryRole } from '../../../src/net/requests';
import { roleSocket } from '../../../src/net/role-gate';
import { send, sendmessage } from '../../../src/net/send';
import { DecodeString } from '../../../src/net/sixbit';
import { _HIWORD, _LOWORD, _MAKELONG, serverItemName } from '../../../src/net/words';
import { FakeSocket } from './fake-socket';

test.each([
  [1, 40000, -1673527295],
  [65535, 65535, -1],
  [330, 268, 17563978],
])('%i and %i are packed into one 32-bit number and unpacked again', (low, high, long) => {
  expect(_MAKELONG(low, high)).toBe(long);
  expect([_LOWORD(long), _HIWORD(long)]).toEqual([low, high]);
});

test('an item name is shortened to the part after the mark "(*)"', () => {
  expect(['木剑', '极品(*)木剑'].map(serverItemName)).toEqual(['木剑', '木剑']);
});

test('the first login after a login token adds "@2" to the account name, the second does not', () => {
  expect(sendLoginToken('a/b=c').body).toBe('a/b=c');
  expect(DecodeString(sendLogin('abc', '1').body)).toBe('abc@2/1');
  expect(DecodeString(sendLogin('abc', '1').body)).toBe('abc/1');
});

test('the request for the character list contains the server section and the terminal type', () => {
  Config.sectionInfo = 7;
  expect(sendQueryRole('abc', '99')).toMatchObject({ record: 7, tag: 280, series: 0 });
});

const clock = new ManualClock();
const originalHost = { ...netHost };
let notices: string[];
let loginReturns: number;
beforeEach(() => {
  notices = [];
  loginReturns = 0;
  FakeSocket.all = [];
  useClock(clock);
  setSocketFactory(FakeSocket.make);
  bind(netHost, {
    showNotice(text, confirmed) {
      notices.push(text);
      confirmed();
    },
    backToLogin: () => loginReturns++,
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  useClock();
  setSocketFactory();
  bind(netHost, originalHost);
});

test('the client tells the login gate which server was chosen last', () => {
  vi.stubGlobal('localStorage', { getItem: () => '{"serverId":7}' });
  loginSocket.createSocket('host', 7000);
  FakeSocket.last.simulateOpen();
  expect(FakeSocket.last.sent).toEqual(['#1n\\XC<<<<<<<<<<<<!']);
  loginSocket.activeClose();
  FakeSocket.last.simulateClose();
});

test.each([
  ['closes the connection', () => FakeSocket.last.simulateClose(), '连接已中断,点击【确定】进行重连'],
  ['cannot be reached', () => FakeSocket.last.simulateError(), '连接服务器失败请稍后再试,点击【确定】进行重连'],
])('the player gets one notice and returns to the login if the role gate %s', (_case, end, text) => {
  roleSocket.createSocket('host', 7100);
  end();
  expect(notices).toEqual([text]);
  expect(loginReturns).toBe(1);
});

test('the callback for closing a connection is called after three seconds at the latest', () => {
  const done: string[] = [];
  roleSocket.activeClose(() => done.push('was not open'));
  roleSocket.createSocket('host', 7100);
  FakeSocket.last.simulateOpen();
  roleSocket.activeClose(() => done.push('closed'));
  expect(done).toEqual(['was not open']);
  FakeSocket.last.simulateClose();
  roleSocket.createSocket('host', 7100);
  FakeSocket.last.simulateOpen();
  roleSocket.activeClose(() => done.push('dead line'));
  clock.advance(3000);
  FakeSocket.last.simulateClose();
  expect(done).toEqual(['was not open', 'closed', 'dead line']);
  expect(notices).toEqual([]);
});

test.each([
  ['', 7100],
  ['host', 0],
  ['host', 65535],
  ['host', Number.NaN],
])('no connection is opened for the invalid address "%s" with port %d', (host, port) => {
  roleSocket.createSocket(host, port);
  expect(FakeSocket.all).toHaveLength(0);
});

test('a request that spends something is not sent again while its answer is pending', () => {
  const buy = () => send(packet(CM.AUCTIONBUYOUT, { record: 7 }));
  const gate = { send: () => true } as unknown as Gate;
  const answered = () => new MessageTable().onhandlmsg(new Message(SM.AUCTIONBUYOUT, -4, 0, 0, 0));
  const ends = {
    answered,
    'a new line': () => sendmessage.useGate(gate, 'game_gate'),
    silence: () => clock.advance(8000),
  };
  Config.verify_through = true;
  sendmessage.useGate(gate, 'game_gate');
  for (const [name, end] of Object.entries(ends)) {
    expect([buy(), buy(), send(packet(CM.AUCTIONLIST))], name).toEqual([true, false, true]);
    end();
  }
  expect(buy()).toBe(true);
});

test.each([
  [
    'auction orders',
    packet(CM.AUCTIONBUYOUT, { record: 7 }),
    packet(CM.AUCTIONBUYOUT, { record: 8 }),
    SM.AUCTIONBUYOUT,
  ],
  [
    'team members',
    packet(CM.ADDGROUPMEMBER, { text: '甲' }),
    packet(CM.ADDGROUPMEMBER, { text: '乙' }),
    SM.GROUPADDMEM_OK,
  ],
  [
    'items of a stall',
    packet(CM.BUYBAITANITEM, { record: 5, param: 1 }),
    packet(CM.BUYBAITANITEM, { record: 5, param: 2 }),
    SM.BUYBAITANITEM,
  ],
])('requests about two different %s do not block each other', (_case, one, other, answer) => {
  Config.verify_through = true;
  sendmessage.useGate({ send: () => true } as unknown as Gate, 'game_gate');
  expect([send(one), send(other)]).toEqual([true, true]);
  new MessageTable().onhandlmsg(new Message(answer, 0, 0, 0, 0));
  expect([send(other), send(one)]).toEqual([false, true]);
});
