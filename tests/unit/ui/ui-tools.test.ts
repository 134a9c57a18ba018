import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { input } from '../../../src/engine/controls/input';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { MessageTable } from '../../../src/net/dispatcher';
import { Message, packet } from '../../../src/net/message';
import { worldView } from '../../../src/res/world-view';
import * as ui from '../../../src/ui/index';
import { ComBoBox, comBoBox } from '../../../src/ui/kit/com-bo-box';
import { LoginSceneProgressBar, loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { deleteToast, timeStyle } from '../../../src/ui/messages/toast';
import { stage, useStage } from '../stage';

useStage();
if (!prefabs.has('prefab/alert/alert')) prefabs.add(ui.prefabs);
const messageTable = new MessageTable();
messageTable.add(...ui.handlers);

let windowLayerNode: Node;
beforeEach(() => {
  windowLayerNode = stage.canvas.addChild(new Node('UIBox'));
  windowLayerNode.setSize(1136, 600);
  Config.CurScene = { node: stage.canvas };
  Config.G_RollMsg.clear();
  worldView.ownActor = () => stage.canvas;
});

/** Handles a message as if the server had sent it. */
function receiveMessage(
  ident: number,
  text: string,
  fields: { record?: number; param?: number; tag?: number; series?: number },
) {
  const { record = 0, param = 0, tag = 0, series = 0 } = fields;
  messageTable.onhandlmsg(new Message(ident, record, param, tag, series, packet(ident, { text }).body));
}
const labelTexts = (node: Node | null | undefined) => node?.findComponents(Label).map((label) => label.text) ?? [];
const toastTexts = () => labelTexts(windowLayerNode.child('Toast'));
const tapAt = ({ x, y }: { x: number; y: number }) => {
  input.down(1, x, y);
  input.up(1, x, y);
};

test.each([
  [59, '59秒'],
  [60, '1分0秒'],
  [75, '1分15秒'],
  [3600, '60分0秒'],
])('%i seconds are shown as %s', (seconds, text) => expect(timeStyle(seconds)).toBe(text));

test('a countdown in a toast shows every second and disappears after the last one', () => {
  receiveMessage(SM.DELAYMESSAGE, '还有%d,%s', { record: 1, param: 2 });
  receiveMessage(SM.DELAYMESSAGE, '再见', { record: 2, param: 3 });
  stage.run(0.1);
  // Both toasts came while their column was loading, but there is only one column.
  expect(windowLayerNode.children.filter((child) => child.name === 'Toast')).toHaveLength(1);
  expect(toastTexts()).toEqual(['还有2秒,%s', '再见']);
  stage.run(1);
  expect(toastTexts()).toEqual(['还有1秒,%s', '再见']);
  stage.run(1);
  expect(toastTexts()).toEqual(['再见']);
  stage.run(1);
  expect(toastTexts()).toEqual([]);
});

test('the server can remove toasts, even before they appear', () => {
  receiveMessage(SM.DELAYMESSAGE, 'a', { record: 7, param: 9 });
  receiveMessage(SM.DELAYMESSAGE, 'b', { record: 8, param: 9 });
  receiveMessage(SM.DELETEDELAYMESSAGE, '', { record: 7 });
  stage.run(0.1);
  expect(toastTexts()).toEqual(['b']);
  receiveMessage(SM.DELETEDELAYMESSAGE, '', { record: 8 });
  expect(windowLayerNode.child('Toast')).toBeNull();
  receiveMessage(SM.DELAYMESSAGE, 'c', { record: 9, param: 9 });
  deleteToast();
  stage.run(0.1);
  expect(toastTexts()).toEqual([]);
});

test.each([
  ['99 at once', 99, '小心'],
  ['a text of 1000 characters', 9, '小'.repeat(1000)],
  ['a text of 300 lines', 9, '小心\n'.repeat(300)],
])('toasts never cover the whole game: %s', (_case, count, text) => {
  for (let record = 0; record < count; record++) receiveMessage(SM.DELAYMESSAGE, text, { record, param: 65535 });
  receiveMessage(SM.DELAYMESSAGE, '最后', { record: count, param: 65535 });
  stage.run(0.1);
  expect(toastTexts().at(-1)).toBe('最后');
  expect(windowLayerNode.child('Toast')?.height).toBeLessThan(450);
});

test('a large message on the screen stands still, or rises and fades', () => {
  receiveMessage(SM.SENDNEWLINEMSG, 'still', { record: 2, tag: 30, series: 80 });
  receiveMessage(SM.SENDNEWLINEMSG, 'rising', { record: 1, tag: 30 + 256, series: 80 });
  const [still, rising] = windowLayerNode.children;
  expect([still?.y, rising?.y]).toEqual([-80, 0]);
  stage.run(1.6);
  expect(rising?.opacity).toBeCloseTo(255);
  expect(rising?.y).toBeCloseTo(60);
  stage.run(0.5);
  expect([still?.isValid, rising?.isValid]).toEqual([false, true]);
  stage.run(2);
  expect(rising?.isValid).toBe(false);
});

const findBanner = () => stage.canvas.child('BroadCastMsg');

test('a banner is repeated as often as the server asks before the next message follows', () => {
  receiveMessage(SM.MOVEMESSAGE, 'AB', { record: 1, series: 50 });
  receiveMessage(SM.MOVEMESSAGE, 'next', { series: 50 });
  stage.run(0.1);
  const strip = findBanner();
  expect([strip?.width, strip?.y]).toEqual([1136, 300 + 15 - 50]);
  const queue = Config.G_RollMsg.get(50);
  const pass = (1136 + 16) / 150;
  expect(strip?.child('content')?.width).toBe(16);
  stage.run(pass * 1.5);
  expect(queue?.map((entry) => entry.txt)).toEqual(['ab', 'next']);
  stage.run(pass);
  expect(queue).toHaveLength(1);
  stage.run(pass);
  expect([queue?.length, findBanner()]).toEqual([0, null]);
});

test('new banners still appear after one has disappeared with its scene', () => {
  receiveMessage(SM.MOVEMESSAGE, 'one', { series: 60 });
  stage.run(0.1);
  findBanner()?.destroy();
  stage.run(0.1);
  receiveMessage(SM.MOVEMESSAGE, 'two', { series: 60 });
  stage.run(0.1);
  expect(findBanner()).not.toBeNull();
  // A banner that could not be shown at all doesn't mute its channel either.
  Config.CurScene = null;
  receiveMessage(SM.MOVEMESSAGE, 'three', { series: 61 });
  stage.run(0.1);
  Config.CurScene = { node: stage.canvas };
  receiveMessage(SM.MOVEMESSAGE, 'four', { series: 61 });
  stage.run(0.1);
  expect(Config.G_RollMsg.get(61)?.map((entry) => entry.txt)).toEqual(['four']);
  expect(stage.canvas.children.filter((child) => child.name === 'BroadCastMsg')).toHaveLength(2);
});

const findRisingLines = () => stage.canvas.children.filter((child) => child.name === 'superTxt');

test('rising messages appear one after the other', () => {
  receiveMessage(SM.MOVEUPMESSAGE, 'one||two', { tag: 20, series: 100 });
  stage.run(1.9);
  expect(findRisingLines().map((line) => line.y)).toEqual([200]);
  stage.run(0.9);
  expect(findRisingLines()[0]?.y).toBeCloseTo(210);
  stage.run(1.3);
  expect(findRisingLines()).toHaveLength(1);
  stage.run(0.1);
  expect(findRisingLines()).toHaveLength(2);
  stage.run(0.4);
  expect(findRisingLines()).toHaveLength(1);
  stage.run(2.1);
  expect(findRisingLines()).toHaveLength(0);
});

test('rising messages disappear when the player has left the world', () => {
  receiveMessage(SM.MOVEUPMESSAGE, 'one||two', { tag: 20, series: 100 });
  worldView.ownActor = () => null;
  stage.run(2.1);
  expect(findRisingLines()).toHaveLength(0);
});

test('a progress bar disappears when it is full, and no second one appears beside it', () => {
  const bar = () => labelTexts(windowLayerNode.child('GameSceneProgressBar'));
  receiveMessage(SM.PROGRESSBARDLG, '挖宝%x', { record: 5 });
  receiveMessage(SM.PROGRESSBARDLG, '采集', { record: 9 });
  stage.run(0.25);
  expect(bar()).toEqual(['挖宝4%']);
  receiveMessage(SM.PROGRESSBARDLG, '采集', { record: 9 });
  stage.run(4.85);
  expect(windowLayerNode.children).toHaveLength(0);
  receiveMessage(SM.PROGRESSBARDLG, '采集', { record: 0 });
  stage.run(0.1);
  expect(windowLayerNode.children).toHaveLength(0);
});

test.each([
  [0.29, 29],
  [0.07, 7],
  [0.285, 29],
  [0.999, 100],
  [0, 0],
])('the loading bar shows a progress of %f as %i%%', (ratio, percentage) => {
  const bar = stage.canvas.addChild(loginSceneProgressBar.instantiate());
  bar.getComponent(LoginSceneProgressBar)?.handleProgress('加载配置文件', ratio);
  expect(labelTexts(bar)).toEqual([`加载配置文件...${percentage}%`]);
});

test.each([
  [3, 75.6],
  [10, 151.2],
])('a drop-down list of %i texts is %f high and closes after any tap', (count, height) => {
  const choices = Array.from({ length: count }, (_, i) => `item ${i}`);
  const below = stage.canvas.addChild(new Node('below'));
  below.setSize(1136, 600);
  const touched = vi.fn();
  below.on('touch-end', touched);
  const picked = vi.fn();
  const open = () => {
    const list = stage.canvas.addChild(comBoBox.instantiate());
    list.getComponent(ComBoBox)?.upDataView({ choices, width: 120 }, picked);
    stage.run(0.1);
    return list;
  };
  let list = open();
  expect(list.child('nodeState')?.height).toBeCloseTo(height);
  tapAt({ x: 568, y: 300 - 25.2 * 1.5 });
  expect([picked.mock.calls, touched.mock.calls.length, list.isValid]).toEqual([[['item 1']], 0, false]);
  list = open();
  tapAt({ x: 50, y: 50 });
  expect([picked.mock.calls.length, touched.mock.calls.length, list.isValid]).toEqual([1, 1, false]);
});
