import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import type { TClientItem } from '../../../src/defs/records/item';
import { bind } from '../../../src/engine/bind';
import { Component } from '../../../src/engine/component';
import { EventMgr } from '../../../src/engine/event-bus';
import { layout } from '../../../src/engine/layout';
import { Node } from '../../../src/engine/node';
import { prefab, prefabs } from '../../../src/engine/prefab';
import { Animationmodule } from '../../../src/res/animation-module';
import { Portrait } from '../../../src/scene/hud/portrait';
import { MainScene } from '../../../src/scene/main-scene';
import { WINDOWS, windowContents } from '../../../src/scene/windows';
import { stage, useStage } from '../stage';
import { asked, useWorld } from './world-stage';

useStage();
useWorld();

let windows: MainScene;
const box = () => stage.canvas.child('UIBox');
const names = () => box()?.children.map(({ name }) => name);

beforeAll(() => {
  class Window extends Component {}
  const auction = 'AuctionhouseWin';
  for (const [name, path] of Object.entries(WINDOWS))
    prefabs.add([prefab(path, layout({ name: name.includes(auction) ? auction : name }), Window)]);
});

beforeEach(() => {
  stage.canvas.addChild(new Node('UIBox')).addChild(new Node('dragLayer'));
  windows = stage.canvas.add(MainScene);
});

test('the touched window comes to the front, below what is dragged', () => {
  const opened = ['A', 'B', 'C'].map((name) => new Node(name));
  for (const window of opened) windows.openWindow(window);
  expect(names()).toEqual(['A', 'B', 'C', 'dragLayer']);
  windows.touchStartSetIndex(opened[0] ?? null);
  expect(names()).toEqual(['B', 'C', 'A', 'dragLayer']);
});

test('a window hears of its end once', () => {
  const told: unknown[] = [];
  EventMgr.addEventListener('REMOEV_ANI', ([name]) => told.push([name, windows.instanceOfMem(name)?.isValid]));
  windows.openWindow(new Node('HumWin'));
  windows.closeWindow('HumWin');
  windows.closeWindow('HumWin');
  expect([told, names()]).toEqual([[['HumWin', true]], ['dragLayer']]);
});

test('the character window opens on a tab, and is shown again as it was', () => {
  const tabs: unknown[] = [];
  bind(windowContents, { showHum: (_window, tab) => tabs.push(tab) });
  windows.showNewLogo(true, '3');
  expect([names(), windows.openHumTab]).toEqual([['HumWin', 'dragLayer'], 3]);
  windows.showNewLogo(false);
  expect(windows.instanceOfMem('HumWin')?.active).toBe(false);
  windows.showNewLogo(true, '2');
  windows.showNewLogo(true, '4');
  expect([tabs, windows.instanceOfMem('HumWin')?.active]).toEqual([[undefined, 4], true]);
  // The window keeps this flag itself.
  windows.openRole = true;
  windows.onClickRole();
  expect(names()).toEqual(['dragLayer']);
});

test('the auction house is one window, and only where the server has one', () => {
  const told: string[] = [];
  EventMgr.addEventListener('UPDATE_ALL_AUCTIONDATA', () => told.push('data'));
  EventMgr.raiseEvent('OPENAUCTIONWIN');
  Config.g_customItemAttr = { AuctionEnable: 1 };
  EventMgr.raiseEvent('OPENAUCTIONWIN');
  EventMgr.raiseEvent('OPENAUCTIONWIN');
  expect([told.length, names()?.filter((name) => name === 'AuctionhouseWin').length]).toEqual([2, 1]);
});

test('commands open the guild window once and the world of guilds in turn', () => {
  for (const id of ['show_hanghui', 'show_hanghui', 'show_hanghui_world', 'show_hanghui_world', 'show_box'])
    EventMgr.raiseEvent('GAME_DLG_CMD', { id });
  expect(names()).toEqual(['GuildWin', 'dragLayer']);
});

test('shop and ranking ask for what they show', () => {
  Config.G_Cur_Shop_Page = 1;
  windows.onClicShopBtn();
  windows.onClickRankBtn();
  windows.onClickRankBtn();
  const tabs = [0, 1, 2, 3, 4].map((tab) => ({
    ident: 'GETSHOPITEMS',
    record: 0,
    param: tab + 256 * (999 & 255),
    tag: 999,
  }));
  expect(asked).toEqual([
    ...tabs,
    { ident: 'GETSHOPITEMS', record: 0, param: 5, tag: 0 },
    { ident: 'NEWRANKING', record: 0, param: 0, tag: 0 },
  ]);
  expect(names()).toEqual(['ShopWin', 'dragLayer']);
});

test.each([
  [[2500], ['equip-1-8']],
  [[0, 2500], ['equip-11-18']],
  [[3000], []],
])('worn equipment of %j thousandths warns with %j', (duras, clips) => {
  const head = stage.canvas.addChild(new Node('head'));
  head.add(Portrait);
  const wear = (list: number[]) => {
    Config.g_UserItemList = list.map((Dura) => ({ Dura }) as TClientItem);
    EventMgr.raiseEvent('showDuraHum');
    return Animationmodule.ani_list.filter((ani) => ani.isValid && ani.node.isChildOf(head)).map((ani) => ani.clipName);
  };
  expect(wear(duras)).toEqual(clips);
  expect(wear([5000])).toEqual([]);
});
