import { deflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { bind } from '../../../src/engine/bind';
import { EventMgr } from '../../../src/engine/event-bus';
import { HandClock, useClock } from '../../../src/engine/time/clock';
import { Node } from '../../../src/engine/tree/node';
import { Asked } from '../../../src/net/asked';
import { GameMessage } from '../../../src/net/dispatcher';
import { FRAME, writeFrame } from '../../../src/net/frame';
import { gameSocket } from '../../../src/net/game-gate';
import { useSockets } from '../../../src/net/gate';
import { sessionHandlers } from '../../../src/net/handlers';
import { netHost } from '../../../src/net/host';
import { messageText, packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { FakeSocket } from './fake-socket';

const utf8 = (text: string) => new TextEncoder().encode(text);
const frame = (text: string) => writeFrame(FRAME.text, utf8(text));
const clock = new HandClock();
let alerts: { text: string; confirm: () => void }[];
let delays: number[];

GameMessage.add(sessionHandlers);

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  useClock(clock);
  useSockets(FakeSocket.make);
  FakeSocket.all = [];
  alerts = [];
  delays = [];
  bind(netHost, { notice: (text, confirm) => alerts.push({ text, confirm }) });
  EventMgr.addEventListener('DELAY_TIME', (time) => delays.push(time));
  gameSocket.createSocket('game', 7200);
});

afterEach(() => {
  gameSocket.activeClose();
  FakeSocket.last.closed();
  EventMgr.resetEventMgr();
  useClock();
  useSockets();
  vi.restoreAllMocks();
});

test('latency is the time to the echo, and 15 s when none comes', () => {
  FakeSocket.last.open();
  clock.advance(2000);
  expect(FakeSocket.last.sent).toEqual(['*']);
  clock.advance(120);
  FakeSocket.last.deliver(frame('*'));
  expect(delays).toEqual([120]);
  clock.advance(14_900);
  expect(delays).toEqual([120]);
  clock.advance(200);
  expect(delays).toEqual([120, 15_000]);
});

test('what a request was for is known as long as the line may keep its answer', () => {
  const asked = new Asked<string>();
  const echo = () => FakeSocket.last.deliver(frame('*'));
  FakeSocket.last.open();
  clock.advance(2000);
  echo();
  clock.advance(1000);
  asked.add('slow');
  // A round trip now takes ten seconds. The next keep-alive was sent a second after the request.
  clock.advance(10_000);
  expect(asked.waiting).toEqual(['slow']);
  clock.advance(1000);
  echo();
  expect([asked.waiting, delays]).toEqual([[], [0, 10_000]]);
});

test('an answer settles the request that it fits and those before it; on a new connection none is left', () => {
  const asked = new Asked<string>();
  FakeSocket.last.open();
  for (const what of ['lost', 'answered', 'next', 'last']) asked.add(what);
  expect(asked.answered((what) => what === 'answered')).toBe('answered');
  // An answer that fits no request belongs to the oldest one.
  expect([asked.answered(() => false), asked.waiting]).toEqual(['next', ['last']]);
  FakeSocket.last.closed();
  clock.advance(1000);
  FakeSocket.last.open();
  expect(asked.waiting).toEqual([]);
});

test('an address that is none does not harm the open gate', () => {
  FakeSocket.last.open();
  gameSocket.createSocket('', 7200);
  clock.advance(2000);
  expect(FakeSocket.last.sent).toEqual(['*']);
});

test('a keep-alive request is answered at once and is no echo', () => {
  FakeSocket.last.open();
  FakeSocket.last.deliver(writeFrame(FRAME.keepAlive, new Uint8Array()));
  expect(FakeSocket.last.sent).toEqual(['*']);
  expect(delays).toEqual([]);
});

test('a lost gate is tried five times, a second apart, then the player is asked once', () => {
  FakeSocket.last.open();
  FakeSocket.last.closed();
  for (let tries = 1; tries <= 5; tries++) {
    clock.advance(999);
    expect(FakeSocket.all).toHaveLength(tries);
    clock.advance(1);
    expect(FakeSocket.all).toHaveLength(tries + 1);
    expect(alerts).toHaveLength(0);
    FakeSocket.last.failed();
  }
  clock.advance(10_000);
  gameSocket.reConnect();
  expect(FakeSocket.all).toHaveLength(6);
  expect(alerts.map(({ text }) => text)).toEqual(['网络中断请点击【确定】重连']);

  alerts[0]?.confirm();
  clock.advance(1000);
  expect(FakeSocket.all).toHaveLength(7);
  FakeSocket.last.open();
  expect(FakeSocket.last.sent).toEqual([expect.stringContaining(messageText(packet(CM.REFRESHVIEWRANGE)))]);
});

test.each([
  ['stays silent', false, ['网络中断请点击【确定】重连']],
  ['speaks before it is lost', true, []],
])('a gate that opens again and again and %s', (_case, speaks, questions) => {
  for (let opened = 0; opened < 6; opened++) {
    expect(alerts).toEqual([]);
    FakeSocket.last.open();
    if (speaks) FakeSocket.last.deliver(frame('+GOOD!'));
    clock.advance(17_000);
  }
  expect(alerts.map(({ text }) => text)).toEqual(questions);
  expect(FakeSocket.all).toHaveLength(speaks ? 7 : 6);
});

test('a lost connection is shown until the server speaks again: before that nothing is answered', () => {
  const shown: number[] = [];
  Config.CurScene = { node: new Node(), disconnectionAniCrl: (on) => shown.push(on) };
  FakeSocket.last.open();
  FakeSocket.last.closed();
  clock.advance(1000);
  FakeSocket.last.open();
  clock.advance(2000);
  FakeSocket.last.deliver(frame('*'));
  expect(shown).toEqual([1]);
  for (let texts = 0; texts < 2; texts++) FakeSocket.last.deliver(frame('+GOOD!'));
  expect(shown).toEqual([1, 0]);
  Config.CurScene = null;
});

test.each<[string, () => void]>([
  ['closed on purpose before it was lost', () => gameSocket.activeClose()],
  [
    'closed on purpose while a try was still to come',
    () => {
      FakeSocket.last.closed();
      clock.advance(500);
      gameSocket.activeClose();
    },
  ],
])('a gate that was %s stays closed', (_case, close) => {
  FakeSocket.last.open();
  Config.g_serverRunixTime = undefined;
  close();
  // News that was still on its way would change what the next character has.
  FakeSocket.last.deliver(frame(messageText(packet(SM.SERVERUNIXTIME, { text: '42' }))));
  expect(Config.g_serverRunixTime).toBeUndefined();
  FakeSocket.last.closed();
  clock.advance(20_000);
  expect(FakeSocket.all).toHaveLength(1);
  expect(alerts).toHaveLength(0);
});

test.each([
  ['an ordinary browser', { quorlAPP: false, releaseChannel: '无' }, 1],
  ['the page inside its host', { quorlAPP: true, releaseChannel: 'quorl' }, 2],
  ['a build of the host', { quorlAPP: false, releaseChannel: 'quorl' }, 2],
])('in %s, ten silent seconds', (_case, host, sockets) => {
  // Every start sets `quorlNative`, wherever the client runs.
  Object.assign(Config, { ...host, quorlNative: true });
  FakeSocket.last.open();
  clock.advance(12_000);
  expect(FakeSocket.all).toHaveLength(sockets);
  Object.assign(Config, { quorlAPP: false, releaseChannel: '', quorlNative: false });
});

test('a gate that is silent for longer than the latency can tell is opened anew', () => {
  FakeSocket.last.open();
  clock.advance(14_000);
  FakeSocket.last.deliver(frame('+GOOD!'));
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
])('while the page is %s no silence is counted, and afterwards from the start', (state, pass) => {
  FakeSocket.last.open();
  clock.advance(1000);
  Config.isForeground = state !== 'hidden';
  pass();
  Config.isForeground = true;
  clock.advance(13_000);
  expect(FakeSocket.all).toHaveLength(1);
  clock.advance(4000);
  expect(FakeSocket.all).toHaveLength(2);
});

test('whoever logs in elsewhere keeps the character: this window does not connect again by itself', () => {
  FakeSocket.last.open();
  FakeSocket.last.deliver(frame(messageText(packet(SM.SERVERCLOSE, { record: 1 }))));
  FakeSocket.last.closed();
  clock.advance(20_000);
  expect([alerts.length, FakeSocket.all.length]).toEqual([1, 1]);
});

test('what an old socket still says is not heard', () => {
  const old = FakeSocket.last;
  old.open();
  gameSocket.createSocket('other', 7200);
  FakeSocket.last.open();
  old.closed();
  clock.advance(1500);
  expect(FakeSocket.all).toHaveLength(2);
  expect(gameSocket.isConnected).toBe(true);
});

test.each([
  ['that is no frame costs the connection, which', utf8('HTTP/1.1 400 Bad Request')],
  ['that is cut off in the middle of a frame', frame('+GOOD!').subarray(0, 23)],
])('a stream %s comes back clean', (_case, bytes) => {
  Config.g_serverRunixTime = undefined;
  FakeSocket.last.open();
  FakeSocket.last.deliver(bytes);
  FakeSocket.last.closed();
  clock.advance(1000);
  FakeSocket.last.open();
  FakeSocket.last.deliver(frame(messageText(packet(SM.SERVERUNIXTIME, { text: '42' }))));
  expect(Config.g_serverRunixTime).toBe(42);
});

test('texts reach their handlers whatever came before them', () => {
  const replies: string[] = [];
  GameMessage.sendresult = (reply) => {
    replies.push(reply);
  };
  FakeSocket.last.open();
  const time = utf8('aw<<<<<<<<<<<<<<HOXlH?<lH?<lH?<lH<');
  for (const bytes of [
    frame('+GOOD!'),
    frame('+FAIL!').fill(0, -1),
    writeFrame(FRAME.zlibText, deflateSync(Buffer.alloc(9 * 1024 * 1024))),
    writeFrame(FRAME.zlibText, utf8('not compressed')),
    frame('§§§§§§§§§§§§§§§§'),
    frame(`${messageText(packet(SM.SERVERUNIXTIME))}""""`),
    writeFrame(FRAME.zlibText, deflateSync(time)),
  ]) {
    FakeSocket.last.deliver(bytes);
  }
  expect(replies).toEqual(['+GOOD!']);
  expect(Config.g_serverRunixTime).toBe(1_700_000_000_000);
  expect(FakeSocket.all).toHaveLength(1);
});

test('the sync digit runs from 1 to 9 and 0, and a request without an open gate is reported', () => {
  expect(send(packet(CM.SAY))).toBe(false);
  FakeSocket.last.open();
  for (let i = 0; i < 11; i++) expect(send(packet(CM.SAY))).toBe(true);
  const digits = FakeSocket.last.sent.map((text) => Number(text[1]));
  expect(digits).toEqual(digits.map((_, i) => ((digits[0] ?? 0) + i) % 10));
  Config.verify_through = false;
  expect(send(packet(CM.SAY))).toBe(false);
  Config.verify_through = true;
});
