import { deflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { bind } from '../../../src/engine/bind';
import { EventMgr } from '../../../src/engine/event-bus';
import { ManualClock, useClock } from '../../../src/engine/time/clock';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import { FRAME_KIND, writeFrame } from '../../../src/net/frame';
import { gameSocket } from '../../../src/net/game-gate';
import { setSocketFactory } from '../../../src/net/gate';
import { sessionHandlers } from '../../../src/net/handlers';
import { netHost } from '../../../src/net/host';
import { encodePacket, packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { UnansweredRequests } from '../../../src/net/unanswered-requests';
import { FakeSocket } from './fake-socket';

const utf8 = (text: string) => new TextEncoder().encode(text);
const textFrame = (text: string) => writeFrame(FRAME_KIND.text, utf8(text));
const clock = new ManualClock();
let notices: { text: string; confirm: () => void }[];
let delays: number[];

GameMessage.add(sessionHandlers);

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  useClock(clock);
  setSocketFactory(FakeSocket.make);
  FakeSocket.all = [];
  notices = [];
  delays = [];
  bind(netHost, { showNotice: (text, confirm) => notices.push({ text, confirm }) });
  EventMgr.addEventListener('DELAY_TIME', (time) => delays.push(time));
  gameSocket.createSocket('game', 7200);
});

afterEach(() => {
  gameSocket.activeClose();
  FakeSocket.last.simulateClose();
  EventMgr.resetEventMgr();
  useClock();
  setSocketFactory();
  vi.restoreAllMocks();
});

test('the measured latency is the time until the echo of the server, or 15 s without an echo', () => {
  FakeSocket.last.simulateOpen();
  clock.advance(2000);
  expect(FakeSocket.last.sent).toEqual(['*']);
  clock.advance(120);
  FakeSocket.last.deliver(textFrame('*'));
  expect(delays).toEqual([120]);
  clock.advance(14_900);
  expect(delays).toEqual([120]);
  clock.advance(200);
  expect(delays).toEqual([120, 15_000]);
});

test('an unanswered request is remembered as long as its answer can still arrive', () => {
  const asked = new UnansweredRequests<string>();
  const echo = () => FakeSocket.last.deliver(textFrame('*'));
  FakeSocket.last.simulateOpen();
  clock.advance(2000);
  echo();
  clock.advance(1000);
  asked.add('slow');
  // A round trip now takes ten seconds. The next keep-alive was sent a second after the request.
  clock.advance(10_000);
  expect(asked.pendingSubjects).toEqual(['slow']);
  clock.advance(1000);
  echo();
  expect([asked.pendingSubjects, delays]).toEqual([[], [0, 10_000]]);
});

test('an answer removes its request and all older ones from the list of unanswered requests', () => {
  const asked = new UnansweredRequests<string>();
  FakeSocket.last.simulateOpen();
  for (const what of ['lost', 'answered', 'next', 'last']) asked.add(what);
  expect(asked.takeAnswered((what) => what === 'answered')).toBe('answered');
  // An answer that fits no request belongs to the oldest one.
  expect([asked.takeAnswered(() => false), asked.pendingSubjects]).toEqual(['next', ['last']]);
  FakeSocket.last.simulateClose();
  clock.advance(1000);
  FakeSocket.last.simulateOpen();
  expect(asked.pendingSubjects).toEqual([]);
});

test('an attempt to connect to an empty address does not close the open connection', () => {
  FakeSocket.last.simulateOpen();
  gameSocket.createSocket('', 7200);
  clock.advance(2000);
  expect(FakeSocket.last.sent).toEqual(['*']);
});

test('a keep-alive request from the server is answered at once', () => {
  FakeSocket.last.simulateOpen();
  FakeSocket.last.deliver(writeFrame(FRAME_KIND.keepAlive, new Uint8Array()));
  expect(FakeSocket.last.sent).toEqual(['*']);
  expect(delays).toEqual([]);
});

test('after a lost connection the client tries to reconnect five times, then asks the player', () => {
  FakeSocket.last.simulateOpen();
  FakeSocket.last.simulateClose();
  for (let tries = 1; tries <= 5; tries++) {
    clock.advance(999);
    expect(FakeSocket.all).toHaveLength(tries);
    clock.advance(1);
    expect(FakeSocket.all).toHaveLength(tries + 1);
    expect(notices).toHaveLength(0);
    FakeSocket.last.simulateError();
  }
  clock.advance(10_000);
  gameSocket.reConnect();
  expect(FakeSocket.all).toHaveLength(6);
  expect(notices.map(({ text }) => text)).toEqual(['网络中断请点击【确定】重连']);

  notices[0]?.confirm();
  clock.advance(1000);
  expect(FakeSocket.all).toHaveLength(7);
  FakeSocket.last.simulateOpen();
  expect(FakeSocket.last.sent).toEqual([expect.stringContaining(encodePacket(packet(CM.REFRESHVIEWRANGE)))]);
});

test.each([
  ['asked to reconnect if the server stayed silent', false, ['网络中断请点击【确定】重连']],
  ['not asked to reconnect if the server sent messages', true, []],
])('after several lost connections the player is %s', (_case, speaks, questions) => {
  for (let opened = 0; opened < 6; opened++) {
    expect(notices).toEqual([]);
    FakeSocket.last.simulateOpen();
    if (speaks) FakeSocket.last.deliver(textFrame('+GOOD!'));
    clock.advance(17_000);
  }
  expect(notices.map(({ text }) => text)).toEqual(questions);
  expect(FakeSocket.all).toHaveLength(speaks ? 7 : 6);
});

test('the overlay for a lost connection stays until the server sends a message again', () => {
  const shown: number[] = [];
  Config.CurScene = { node: new Node(), disconnectionAniCrl: (on) => shown.push(on) };
  FakeSocket.last.simulateOpen();
  FakeSocket.last.simulateClose();
  clock.advance(1000);
  FakeSocket.last.simulateOpen();
  clock.advance(2000);
  FakeSocket.last.deliver(textFrame('*'));
  expect(shown).toEqual([1]);
  for (let texts = 0; texts < 2; texts++) FakeSocket.last.deliver(textFrame('+GOOD!'));
  expect(shown).toEqual([1, 0]);
  Config.CurScene = null;
});

test.each<[string, () => void]>([
  ['itself', () => gameSocket.activeClose()],
  [
    'while it waits to reconnect',
    () => {
      FakeSocket.last.simulateClose();
      clock.advance(500);
      gameSocket.activeClose();
    },
  ],
])('a connection that the client closes %s is not opened again', (_case, close) => {
  FakeSocket.last.simulateOpen();
  Config.g_serverRunixTime = undefined;
  close();
  // News that was still on its way would change what the next character has.
  FakeSocket.last.deliver(textFrame(encodePacket(packet(SM.SERVERUNIXTIME, { text: '42' }))));
  expect(Config.g_serverRunixTime).toBeUndefined();
  FakeSocket.last.simulateClose();
  clock.advance(20_000);
  expect(FakeSocket.all).toHaveLength(1);
  expect(notices).toHaveLength(0);
});

test.each([
  ['an ordinary browser keeps the connection', { quorlAPP: false, releaseChannel: '无' }, 1],
  ['a page inside a host app reconnects', { quorlAPP: true, releaseChannel: 'quorl' }, 2],
  ['a build for a host app reconnects', { quorlAPP: false, releaseChannel: 'quorl' }, 2],
])('after more than ten seconds without data from the server, %s', (_case, host, sockets) => {
  // Every start sets `quorlNative`, wherever the client runs.
  Object.assign(Config, { ...host, quorlNative: true });
  FakeSocket.last.simulateOpen();
  clock.advance(12_000);
  expect(FakeSocket.all).toHaveLength(sockets);
  Object.assign(Config, { quorlAPP: false, releaseChannel: '', quorlNative: false });
});

test('the client reconnects after more than 15 seconds without data from the server', () => {
  FakeSocket.last.simulateOpen();
  clock.advance(14_000);
  FakeSocket.last.deliver(textFrame('+GOOD!'));
  clock.advance(15_000);
  expect(FakeSocket.all).toHaveLength(1);
  clock.advance(1500);
  expect(FakeSocket.all).toHaveLength(2);
});

test.each([
  ['hidden', () => clock.advance(60_000)],
  [
    'busy',
    () => {
      // Time passes, and no timer runs.
      const now = clock.monotonic.bind(clock);
      vi.spyOn(clock, 'monotonic').mockImplementation(() => now() + 60_000);
    },
  ],
])('time while the page is %s does not count as silence of the server', (state, pass) => {
  FakeSocket.last.simulateOpen();
  clock.advance(1000);
  Config.isForeground = state !== 'hidden';
  pass();
  Config.isForeground = true;
  clock.advance(13_000);
  expect(FakeSocket.all).toHaveLength(1);
  clock.advance(4000);
  expect(FakeSocket.all).toHaveLength(2);
});

test('after a login of the same account elsewhere, the client does not reconnect by itself', () => {
  FakeSocket.last.simulateOpen();
  FakeSocket.last.deliver(textFrame(encodePacket(packet(SM.SERVERCLOSE, { record: 1 }))));
  FakeSocket.last.simulateClose();
  clock.advance(20_000);
  expect([notices.length, FakeSocket.all.length]).toEqual([1, 1]);
});

test('a replaced connection that closes late does not affect the new one', () => {
  const old = FakeSocket.last;
  old.simulateOpen();
  gameSocket.createSocket('other', 7200);
  FakeSocket.last.simulateOpen();
  old.simulateClose();
  clock.advance(1500);
  expect(FakeSocket.all).toHaveLength(2);
  expect(gameSocket.isConnected).toBe(true);
});

test.each([
  ['data that is not a frame', utf8('HTTP/1.1 400 Bad Request')],
  ['a frame that was cut off', textFrame('+GOOD!').subarray(0, 23)],
])('after %s, messages can be read on the next connection', (_case, bytes) => {
  Config.g_serverRunixTime = undefined;
  FakeSocket.last.simulateOpen();
  FakeSocket.last.deliver(bytes);
  FakeSocket.last.simulateClose();
  clock.advance(1000);
  FakeSocket.last.simulateOpen();
  FakeSocket.last.deliver(textFrame(encodePacket(packet(SM.SERVERUNIXTIME, { text: '42' }))));
  expect(Config.g_serverRunixTime).toBe(42);
});

test('valid messages are handled even if damaged ones came before them', () => {
  const replies: string[] = [];
  GameMessage.sendresult = (reply) => {
    replies.push(reply);
  };
  FakeSocket.last.simulateOpen();
  const time = utf8('aw<<<<<<<<<<<<<<HOXlH?<lH?<lH?<lH<');
  for (const bytes of [
    textFrame('+GOOD!'),
    textFrame('+FAIL!').fill(0, -1),
    writeFrame(FRAME_KIND.zlibText, deflateSync(Buffer.alloc(9 * 1024 * 1024))),
    writeFrame(FRAME_KIND.zlibText, utf8('not compressed')),
    textFrame('§§§§§§§§§§§§§§§§'),
    textFrame(`${encodePacket(packet(SM.SERVERUNIXTIME))}""""`),
    writeFrame(FRAME_KIND.zlibText, deflateSync(time)),
  ]) {
    FakeSocket.last.deliver(bytes);
  }
  expect(replies).toEqual(['+GOOD!']);
  expect(Config.g_serverRunixTime).toBe(1_700_000_000_000);
  expect(FakeSocket.all).toHaveLength(1);
});

test('each request is numbered with the next digit, and 9 is followed by 0', () => {
  expect(send(packet(CM.SAY))).toBe(false);
  FakeSocket.last.simulateOpen();
  for (let i = 0; i < 11; i++) expect(send(packet(CM.SAY))).toBe(true);
  const digits = FakeSocket.last.sent.map((text) => Number(text[1]));
  expect(digits).toEqual(digits.map((_, i) => ((digits[0] ?? 0) + i) % 10));
  Config.verify_through = false;
  expect(send(packet(CM.SAY))).toBe(false);
  Config.verify_through = true;
});
