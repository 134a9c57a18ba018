import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { bind } from '../../../src/engine/bind';
import { EventMgr } from '../../../src/engine/event-bus';
import { setSocketFactory } from '../../../src/net/gate';
import { netHost } from '../../../src/net/host';
import { ROOM_CMD, VoiceSocket } from '../../../src/net/voice';
import { FakeSocket } from './fake-socket';

let hostCommands: [command: string, value: unknown][];
let voiceEvents: string[];
const log = vi.fn();

beforeEach(() => {
  FakeSocket.all = [];
  setSocketFactory(FakeSocket.make);
  hostCommands = [];
  voiceEvents = [];
  log.mockClear();
  vi.spyOn(console, 'log').mockImplementation(log);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  bind(netHost, {
    sendtonative: (command, text) => hostCommands.push([command, text.startsWith('{') ? JSON.parse(text) : text]),
  });
  EventMgr.addEventListener('VOICE_EVENT', (word) => voiceEvents.push(word));
  Config.g_ServerName = '一区';
  Config.g_RoleName = '张三';
});

afterEach(() => {
  for (const socket of FakeSocket.all) socket.simulateClose();
  EventMgr.resetEventMgr();
  bind(netHost, { sendtonative: () => {} });
  setSocketFactory();
  vi.restoreAllMocks();
});

const openConnection = () => {
  VoiceSocket.connect('voice', 9000);
  FakeSocket.last.simulateOpen();
};
const receive = (message: unknown) =>
  FakeSocket.last.onmessage?.({ data: typeof message === 'string' ? message : JSON.stringify(message) });
const sentMessages = () => FakeSocket.last.sent.map((text) => JSON.parse(text));
const CONFIGURATION = {
  CMD: 1,
  DATA: { GME: { _appid: 'app', OpenID: 10007, Key: 'k' }, RoomTypes: ['附近', '行会'] },
};

test('the host app receives the credentials and the room of the voice chat', () => {
  openConnection();
  expect(FakeSocket.last.url).toBe('ws://voice:9000');
  expect(sentMessages()).toEqual([{ CMD: 1, DATA: { AreaName: '一区', CharacterName: '张三' } }]);
  receive(CONFIGURATION);
  expect(VoiceSocket._roomtypes).toEqual(['关闭', '附近', '行会']);
  expect(voiceEvents).toEqual(['onvoiceopen']);
  receive({ CMD: 2, DATA: { RoomMarkName: 'room-5' } });
  expect(hostCommands).toEqual([
    ['initAudio', { appid: 'app', openid: 10007, key: 'k' }],
    ['enterAudioRoom', { appid: 'app', openid: 10007, roomid: 'room-5', key: 'k' }],
  ]);
});

test('a request to enter or leave a voice room is sent only if a room type is given', () => {
  openConnection();
  receive(CONFIGURATION);
  hostCommands = [];
  FakeSocket.last.sent.length = 0;
  for (const none of [0, null, undefined, '']) {
    VoiceSocket.switchroom(ROOM_CMD.enter, none, 'x');
    VoiceSocket.exitroom(none, 'x');
  }
  expect([hostCommands, sentMessages()]).toEqual([[], []]);
  VoiceSocket.switchroom(ROOM_CMD.enter, 2, '行会');
  VoiceSocket.exitroom(2, '行会');
  const room = { RoomType: 2, RoomName: '行会', OpenID: 10007 };
  expect(sentMessages()).toEqual([
    { CMD: 2, DATA: { RoomCmdType: 1, ...room } },
    { CMD: 2, DATA: { RoomCmdType: 2, ...room } },
  ]);
  VoiceSocket.switchsound(true);
  VoiceSocket.switchMic(false);
  expect(hostCommands).toEqual([
    ['exitAudioRoom', 'exit'],
    ['enableSpeaker', { enable: true }],
    ['enableMic', { enable: false }],
  ]);
});

test.each<[string, unknown]>([
  ['invalid JSON', '{'],
  ['an empty value', null],
  ['no room types', { CMD: 1, DATA: { GME: { _appid: 'other', OpenID: 1, Key: 'x' } } }],
])('a message of the voice server with %s is ignored, and the next one is handled', (_case, message) => {
  openConnection();
  receive(message);
  expect([hostCommands, voiceEvents]).toEqual([[], []]);
  receive(CONFIGURATION);
  expect(voiceEvents).toEqual(['onvoiceopen']);
});

test.each([
  ['', 9000],
  ['voice', 0],
  ['voice', 65535],
])('the voice chat does not connect to the invalid address "%s" with port %i', (address, port) => {
  VoiceSocket.connect(address, port);
  expect(FakeSocket.all).toEqual([]);
  expect(log).toHaveBeenCalledWith('port error');
});

test.each([
  ['closed', 'simulateClose'],
  ['failed', 'simulateError'],
] as const)('a voice connection that %s is reported once as closed', (_case, end) => {
  openConnection();
  expect(VoiceSocket._socket.connected).toBe(true);
  FakeSocket.last[end]();
  expect([voiceEvents, VoiceSocket._socket.connected]).toEqual([['onvoiceclose'], false]);
  VoiceSocket.send('x');
  expect(log).toHaveBeenCalledWith('语音服务器已断开');
});
