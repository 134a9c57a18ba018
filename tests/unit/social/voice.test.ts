import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { bind } from '../../../src/engine/bind';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { setSocketFactory } from '../../../src/net/gate';
import { netHost } from '../../../src/net/host';
import { MainScene } from '../../../src/scene/main-scene';
import { listen } from '../../../src/social/index';
import { ChatConfigWin, chatConfigWin } from '../../../src/social/voice/chat-config-win';
import { alertPrefab } from '../../../src/ui/alert';
import { windowRegistry } from '../../../src/ui/windows';
import { useBelongings } from '../items/belongings';
import { FakeSocket } from '../net/fake-socket';
import { stage } from '../stage';

useBelongings();
beforeAll(() => {
  windowRegistry.add([chatConfigWin]);
  prefabs.add([alertPrefab]);
});
const hostCommands: string[] = [];
beforeEach(() => {
  hostCommands.length = 0;
  FakeSocket.all = [];
  setSocketFactory(FakeSocket.make);
  bind(netHost, { sendtonative: (command) => hostCommands.push(command) });
  stage.canvas.addChild(new Node('UIBox')).setSize(1136, 600);
  stage.canvas.addComponent(MainScene);
  Config.g_serverconfig = { boVoice: 1, sVoiceIP: 'voice', nVoicePort: 9000 };
  Config.g_ServerName = '一区';
});
afterEach(() => {
  for (const socket of FakeSocket.all) socket.simulateClose();
  setSocketFactory();
});

const openVoiceWindow = () => Config.MainScene?.open('chatconfigWin')?.getComponent(ChatConfigWin) as ChatConfigWin;
const roomToggles = (win: ChatConfigWin) => win.chatRommContentNode.toggles;
const roomLabels = (win: ChatConfigWin) => roomToggles(win).map(({ node }) => node.findComponents(Label)[0]?.text);
const chooseRoom = (win: ChatConfigWin, word: string) => {
  const toggle = roomToggles(win)[roomLabels(win).indexOf(word)];
  if (toggle) toggle.isChecked = true;
  stage.run(1.1);
};

test('a voice room is left before the next one is entered, even from a reopened window', () => {
  const first = openVoiceWindow();
  const socket = FakeSocket.last;
  socket.simulateOpen();
  const hear = (data: string) => socket.onmessage?.({ data });
  hear(
    JSON.stringify({
      CMD: 1,
      DATA: { GME: { _appid: 'a', OpenID: 5, Key: 'k' }, RoomTypes: ['队伍', '本区', '跨服'] },
    }),
  );
  expect(roomLabels(first)).toEqual(['关闭', '队伍', '本区', '跨服']);
  const asked = () =>
    socket.sent.splice(0).map((text) => {
      const { RoomCmdType, RoomType, RoomName } = JSON.parse(`${text}`).DATA;
      return [RoomCmdType, RoomType, RoomName];
    });
  asked();
  chooseRoom(first, '本区');
  expect(asked()).toEqual([[1, 3, 'Area_一区']]);
  EventMgr.raiseEvent('VOICE_EVENT', 'onenterroomsuccess');
  stage.run(0.1);
  expect([first.vocieCheck.isChecked, hostCommands.slice(-2)]).toEqual([true, ['enableSpeaker', 'enableMic']]);
  expect(input.isMultiTouch).toBe(false);
  first.onCloseView();
  stage.run(0.1);
  expect(input.isMultiTouch).toBe(true);

  const second = openVoiceWindow();
  expect([roomToggles(second).findIndex(({ isChecked }) => isChecked), second.vocieCheck.isChecked]).toEqual([2, true]);
  chooseRoom(second, '队伍');
  expect(asked()).toEqual([[2, 3, 'Area_一区']]);
  expect(
    stage.canvas
      .find('UIBox/alert')
      ?.findComponents(Label)
      .map(({ text }) => text),
  ).toContain('你没有队伍');
  Config.G_Team_Grop_List = ['张三;1'];
  chooseRoom(second, '跨服');
  chooseRoom(second, '队伍');
  chooseRoom(second, '关闭');
  expect(asked()).toEqual([
    [1, 4, ''],
    [2, 4, ''],
    [1, 1, 'Team_张三'],
    [2, 1, 'Team_张三'],
  ]);
  // Without a team its room is refused; it can be chosen once there is one. Of two quick taps only the last one counts.
  Config.G_Team_Grop_List = [];
  chooseRoom(second, '队伍');
  expect(roomToggles(second).some(({ isChecked }) => isChecked)).toBe(false);
  Config.G_Team_Grop_List = ['张三;1'];
  chooseRoom(second, '队伍');
  const toggle = (index: number) => Object.assign(roomToggles(second)[index] ?? {}, { isChecked: true });
  toggle(2);
  toggle(3);
  stage.run(1.1);
  chooseRoom(second, '关闭');
  expect(asked()).toEqual([
    [1, 1, 'Team_张三'],
    [2, 1, 'Team_张三'],
    [1, 4, ''],
    [2, 4, ''],
  ]);
  socket.simulateClose();
  expect(roomToggles(second)).toEqual([]);
});

test('the client does not connect to the voice server if the game server has turned voice chat off', () => {
  Config.g_serverconfig.boVoice = '0';
  openVoiceWindow();
  expect(FakeSocket.all).toEqual([]);
});

test('the microphone follows its switch, and leaving the world also leaves the voice room', () => {
  listen();
  const win = openVoiceWindow();
  const socket = FakeSocket.last;
  socket.simulateOpen();
  const config = { GME: { _appid: 'a', OpenID: 5, Key: 'k' }, RoomTypes: ['本区'] };
  socket.onmessage?.({ data: JSON.stringify({ CMD: 1, DATA: config }) });
  chooseRoom(win, '本区');
  const told = vi.fn();
  bind(netHost, { sendtonative: told });
  for (const isOn of [true, false]) {
    win.microphoneCheck.isChecked = isOn;
    stage.run(0.1);
    expect(told).toHaveBeenLastCalledWith('enableMic', JSON.stringify({ enable: isOn }));
  }
  EventMgr.raiseEvent('LEAVES_WORLD');
  expect(told).toHaveBeenLastCalledWith('exitAudioRoom', 'exit');
  expect(socket.readyState).toBe(2);
});
