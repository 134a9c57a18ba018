import { expect, test } from 'vitest';
import { mainHeroItem } from '../../../src/companions/hero/main-hero-item';
import { Config } from '../../../src/defs/config';
import { HEROSUMMON_Type } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import type { TAbility } from '../../../src/defs/records/ability';
import { THumFeature } from '../../../src/defs/records/actor';
import type { GeneralRecord } from '../../../src/defs/records/general';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { Component } from '../../../src/engine/tree/component';
import { director } from '../../../src/engine/tree/director';
import { activeVariants } from '../../../src/engine/tree/layout';
import { prefab, prefabs } from '../../../src/engine/tree/prefab';
import { settleRequests } from '../../../src/net/in-flight';
import { Message } from '../../../src/net/message';
import { ComAnim } from '../../../src/res/animation/com-anim';
import { mainCity } from '../../../src/scene/alternate/city/main-city';
import { mainBottomMode } from '../../../src/scene/alternate/main-bottom-mode';
import { gameScene } from '../../../src/scene/game-scene';
import { hudHandlers } from '../../../src/scene/net/hud-handlers';
import { alertPrefab } from '../../../src/ui/alert';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { windowRegistry } from '../../../src/ui/windows';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { openGate, sentRequests, useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

class Generals extends Component {}
prefabs.add([gameScene, loginSceneProgressBar, alertPrefab, mainBottomMode, mainHeroItem]);
windowRegistry.add([{ prefab: prefab('prefab/NewHero', { name: 'NewHero' }, Generals) }]);

/** Opens the game screen with these settings from the server's configuration. */
function enterWorld(settings: object = {}, isAlt = false) {
  Object.assign(Config, { g_isOnWindows: false, isAlt, ...settings });
  activeVariants.clear();
  if (isAlt) activeVariants.add('alternate');
  director.loadScene('GameScene');
  activeVariants.clear();
  stage.run(6);
  openGate();
  sentRequests.length = 0;
}
const findNode = (name: string) => {
  const found = director.root.descendant(name);
  if (!found) throw new Error(`no ${name}`);
  return found;
};
const pressButton = (name: string) => findNode(name).getComponent(Button)?.onClick?.();
const takeRequests = () => sentRequests.splice(0).map(({ ident, record }) => `${ident} ${record}`);
const switchButton = (record: number, param: number, series: number) =>
  hudHandlers[SM.SENDH5TOPEFFECT]?.(new Message(SM.SENDH5TOPEFFECT, record, param, 0, series));

test('the server decides which buttons there are, and which are lit', () => {
  const fun = { jiaoYi: 0, hangHui: 1, qiMa: 0 };
  const h5NEWButtons = [{ dsp: 0 }, { dsp: 1, picPath: 'GameScene/btn_active.png', cmd: '@活动' }];
  const g_GameConfigWEB = { funActivity: { fun }, h5NEWButtons };
  enterWorld({ g_eventBtn: [1, 0, true], g_otherBtn: [0, 1], g_GameConfigWEB });
  const shown = (...names: string[]) => names.map((name) => findNode(name).active);
  expect(shown('btn_vip', 'bnt_game_fl', 'bnt_bysc', 'bnt_game_hd', 'btn_other1', 'btn_other2')).toEqual([
    true,
    false,
    true,
    true,
    false,
    true,
  ]);
  expect(shown('btn_jiaoyi', 'btn_hanghui', 'btn_set', 'btn_get_item')).toEqual([false, true, true, false]);
  expect(findNode('btn_btnList').children.filter(({ name }) => name === 'btn_server')).toHaveLength(1);
  switchButton(12, 1, 1);
  switchButton(0, 0, 1);
  switchButton(40, 1, 1);
  expect(shown('btn_other3', 'btn_vip')).toEqual([true, false]);
  const lights = () => findNode('bnt_bysc').findComponents(ComAnim).length;
  const seen = [1, 1, 0].map((on) => {
    switchButton(2, on, 0);
    return lights();
  });
  expect(seen).toEqual([1, 1, 0]);
  for (const name of ['bnt_bysc', 'btn_other3']) pressButton(name);
  // The second of two quick taps on the button that opens the menu is not meant for what lies in it.
  const [own] = findNode('btn_btnList').children.filter(({ name }) => name === 'btn_server');
  for (const isStray of [true, false]) own?.emit('touch-start', { isStray } as never);
  expect(takeRequests()).toEqual(['GUI -1', 'GUI -1', 'GUI -3']);
});

test('the list of generals that arrives after a login does not open their window, later lists do', () => {
  enterWorld();
  EventMgr.raiseEvent('CREATE_PLAYER', {
    record: 0,
    param: 0,
    tag: 0,
    series: 0,
    lParam2: 0,
    fea: { buffer: new Uint8Array(THumFeature.size) },
  });
  stage.run(1.1);
  expect(takeRequests()).toEqual(['HEROLIST 0']);
  const list = [{ battleStatus: 1 }] as GeneralRecord[];
  const isOpen = () => director.find('Canvas/UIBox/NewHero') !== null;
  EventMgr.raiseEvent('GET_HERO_LIST', list);
  expect([Config.isSummon, isOpen()]).toEqual([HEROSUMMON_Type.NOSTAGE, false]);
  const call = findNode('panel_node').child('herocall_btn');
  const pressCall = () => call?.getComponent(Button)?.onClick?.();
  // The button has a cooldown of two seconds, and also waits for the answer.
  for (const wait of [0, 1.9, 0.2, 2.1]) {
    stage.run(wait);
    pressCall();
    if (wait === 0.2) settleRequests(SM.ARMY_FIGHT_ONOFF_ALL);
  }
  EventMgr.raiseEvent('HERO_FIGHT_ONOFF', null);
  expect([takeRequests(), call?.child('Label')?.getComponent(Label)?.text]).toEqual([
    ['ARMY_FIGHT_ONOFF_ALL 0', 'ARMY_FIGHT_ONOFF_ALL 0'],
    '召回',
  ]);
  EventMgr.raiseEvent('ROLE_DIE');
  expect([Config.isSummon, call?.child('Label')?.getComponent(Label)?.text]).toEqual([HEROSUMMON_Type.NOSTAGE, '召唤']);
  EventMgr.raiseEvent('GET_HERO_LIST', list);
  expect(isOpen()).toBe(true);
});

test('the lower bar of the alternate set shows level, health and mana, and can call the hero', () => {
  enterWorld({}, true);
  const ability = { Level: 7, Exp: 1, MaxExp: 3, HP: 50, MaxHP: 100, MP: 0, MaxMP: 0 } as TAbility;
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  const bar = findNode('MainBottomMode');
  const words = (name: string) => bar.descendant(name)?.getComponent(Label)?.text;
  expect([words('lbl_level'), words('lbl_exp')]).toEqual(['7', '33.33%']);
  expect(['img_hp', 'img_mp', 'img_exp'].map((name) => bar.descendant(name))).toMatchObject([
    { height: 45.5 },
    { height: 0 },
    { width: 36 },
  ]);
  Config.g_ClientConfig = { ...Config.g_ClientConfig, DOpenHeroButton: 1 } as typeof Config.g_ClientConfig;
  const call = bar.descendant('herocall_btn')?.getComponent(Button);
  for (const _press of [1, 2]) {
    call?.onClick?.();
    settleRequests(SM.HEROLOGON_OK);
  }
  expect(takeRequests()).toEqual(['CONFIG 1', 'HEROLOGON 0', 'CONFIG 1', 'HEROLOGON 0']);
});

test('a short tap on a building of the city map shows its tip, a longer touch does not', () => {
  stage.canvas.addChild(mainCity.instantiate());
  stage.run(0.1);
  const { x, y } = findNode('build_layer').children[0]?.toWorld() ?? { x: 0, y: 0 };
  const tips = [0.15, 0.05].map((seconds) => {
    input.down(1, x, y);
    stage.run(seconds);
    input.up(1, x, y);
    return findNode('tips').active;
  });
  input.down(1, 568, 20);
  expect([...tips, findNode('tips').active]).toEqual([false, true, false]);
});
