import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import type { WindowName } from '../../../src/defs/windows';
import { Button } from '../../../src/engine/controls/button';
import { EventMgr } from '../../../src/engine/event-bus';
import { Component } from '../../../src/engine/tree/component';
import { layout } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { prefab } from '../../../src/engine/tree/prefab';
import { packet } from '../../../src/net/message';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { Portrait } from '../../../src/scene/hud/portrait';
import { MainScene } from '../../../src/scene/main-scene';
import { WindowTouchMove } from '../../../src/ui/kit/window-touch-move';
import { windowRegistry } from '../../../src/ui/windows';
import { stage, useStage } from '../stage';
import { sentRequests, useFakeWorld } from './world-stage';

useStage();
useFakeWorld();

let windows: MainScene;
const uiBox = () => stage.canvas.child('UIBox');
const windowNames = () => uiBox()?.children.map(({ name }) => name);

class Window extends Component {}
const makePrefab = <const N extends WindowName | 'NewRankWin'>(name: N) =>
  prefab(`prefab/${name}`, layout({ name }), Window);
let mayTrade = true;

beforeAll(() =>
  windowRegistry.add([
    { prefab: makePrefab('HumWin'), buttons: ['bnt_role'] },
    { prefab: makePrefab('RankWin'), alternate: makePrefab('NewRankWin'), ask: () => [packet(CM.NEWRANKING)] },
    { prefab: makePrefab('GuildWin'), opensOnAnswer: true, ask: () => [packet(CM.OPENNEWGUILDDLG)] },
    { prefab: makePrefab('MakeDeal'), opensOnAnswer: true, opensOnly: true, ask: () => [packet(CM.DEALTRY)] },
    { prefab: makePrefab('AuctionhouseWin'), canOpen: () => mayTrade },
    { prefab: makePrefab('MyShop'), placement: 'row' },
    { prefab: makePrefab('SetShopItemPrice'), over: 'MyShop' },
    { prefab: makePrefab('Mail'), hidesOnClose: true, ignoresQuickPresses: true },
  ]),
);

beforeEach(() => {
  stage.canvas
    .addChild(new Node('UIMain'))
    .addChild(new Node('panel'))
    .addChild(new Node('bnt_role'))
    .addComponent(Button);
  stage.canvas.addChild(new Node('UIBox')).addChild(new Node('dragLayer'));
  windows = stage.canvas.addComponent(MainScene);
});

test('a touched window comes to the front, but stays below questions and dragged items', () => {
  uiBox()?.addChild(new Node('alert'));
  const opened = ['A', 'B', 'C'].map((name) => new Node(name));
  for (const window of opened) windows.openWindow(window);
  expect(windowNames()).toEqual(['A', 'B', 'C', 'alert', 'dragLayer']);
  windows.touchStartSetIndex(opened[0] ?? null);
  expect(windowNames()).toEqual(['B', 'C', 'A', 'alert', 'dragLayer']);
});

test('the price form stays in front of the stall window when the stall window is touched', () => {
  for (const name of ['MyShop', 'SetShopItemPrice'] as const) windows.open(name);
  windows.touchStartSetIndex(uiBox()?.child('publicLayoutNode') ?? null);
  expect(windowNames()).toEqual(['publicLayoutNode', 'SetShopItemPrice', 'dragLayer']);
});

test('closing a window twice raises its closing event only once', () => {
  const told: unknown[] = [];
  EventMgr.addEventListener('REMOEV_ANI', ([name]) => told.push([name, windows.instanceOfMem('HumWin')?.isValid]));
  windows.openWindow(new Node('HumWin'));
  windows.closeWindow('HumWin');
  windows.closeWindow('HumWin');
  expect([told, windowNames()]).toEqual([[['HumWin', true]], ['dragLayer']]);
});

test('a button of the main screen opens its window, and closes it at the next press', () => {
  const button = stage.canvas.child('UIMain')?.descendant('bnt_role');
  const press = () => button?.getComponent(Button)?.onClick?.();
  stage.run(0.1);
  expect(Config.MainScene?.openRole).toBe(false);
  press();
  expect([windowNames(), Config.MainScene?.openRole]).toEqual([['HumWin', 'dragLayer'], true]);
  press();
  expect([windowNames(), Config.MainScene?.openRole]).toEqual([['dragLayer'], false]);
});

test('opening an open window shows it again, in front', () => {
  const first = windows.open('HumWin');
  windows.open('RankWin');
  if (first) first.active = false;
  expect(windows.open('HumWin')).toBe(first);
  expect([windowNames(), first?.active]).toEqual([['RankWin', 'HumWin', 'dragLayer'], true]);
});

test.each([
  [false, 'RankWin'],
  [true, 'NewRankWin'],
])('with the alternate set %s, the ranking opens as %s and requests its list', (isAlt, name) => {
  Config.isAlt = isAlt;
  windows.toggle('RankWin');
  expect([windowNames(), Config.MainScene?.openRank]).toEqual([[name, 'dragLayer'], true]);
  expect(sentRequests.map(({ ident }) => ident)).toEqual(['NEWRANKING']);
  windows.toggle('RankWin');
  expect(windowNames()).toEqual(['dragLayer']);
  Config.isAlt = false;
});

test('a window that needs an answer of the server opens only when the answer arrives', () => {
  windows.toggle('GuildWin');
  expect([windowNames(), sentRequests.map(({ ident }) => ident)]).toEqual([['dragLayer'], ['OPENNEWGUILDDLG']]);
  // The answer opens the window, which sends no further request.
  windows.open('GuildWin');
  expect([windowNames(), sentRequests.length]).toEqual([['GuildWin', 'dragLayer'], 1]);
});

test('a second press of the deal button does not close an open deal', () => {
  const deal = windows.open('MakeDeal');
  windows.toggle('MakeDeal');
  expect([deal?.isValid, sentRequests.map(({ ident }) => ident)]).toEqual([true, ['DEALTRY']]);
});

test.each([
  [700, 200],
  [-900, -200],
  [100, -700],
])('a window that was dragged to %i, %i can be closed whatever size the page gets', (x, y) => {
  const room = stage.canvas.child('UIBox');
  const window = windows.open('HumWin');
  if (!room || !window) throw new Error('nothing is open');
  window.setSize(500, 400);
  window.addComponent(WindowTouchMove);
  room.setSize(1600, 1700);
  window.setPosition(x, y);
  for (const height of [1700, 852, 600]) {
    room.setSize(1136, height);
    const close = { x: window.x + 250 - 26, y: window.y + 200 - 26 };
    expect(Math.abs(close.x), `${height}`).toBeLessThan(568);
    expect(Math.abs(close.y), `${height}`).toBeLessThan(height / 2);
  }
});

test('a window stays closed if its condition for opening is not met', () => {
  mayTrade = false;
  windows.toggle('AuctionhouseWin');
  mayTrade = true;
  expect(windowNames()).toEqual(['dragLayer']);
});

test('two windows of the same name are an error', () => {
  expect(() => windowRegistry.add([{ prefab: makePrefab('HumWin') }])).toThrow('HumWin');
});

test.each([
  [[2500], ['equip-1-8']],
  [[0, 2500], ['equip-11-18']],
  [[3000], []],
])('worn equipment with the durability %j shows the warnings %j on the portrait', (duras, clips) => {
  const head = stage.canvas.addChild(new Node('head'));
  head.addComponent(Portrait);
  const wear = (list: number[]) => {
    Config.g_UserItemList = list.map((Dura) => ({ Dura }) as TClientItem);
    EventMgr.raiseEvent('showDuraHum');
    return Animationmodule.ani_list.filter((ani) => ani.isValid && ani.node.isChildOf(head)).map((ani) => ani.clipName);
  };
  expect(wear(duras)).toEqual(clips);
  expect(wear([5000])).toEqual([]);
});

test('a hidden window reopens in the middle; a second press within half a second is ignored', () => {
  const states = [0, 0.3, 0.3, 0.6].map((wait) => {
    stage.run(wait);
    windows.toggle('Mail');
    const mail = windows.instanceOfMem('Mail');
    const { active, x } = mail ?? {};
    mail?.setPosition(90, 0);
    return [active, x];
  });
  expect(states).toEqual([
    [true, 0],
    [true, 90],
    [false, 90],
    [true, 0],
  ]);
});
