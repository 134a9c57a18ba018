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
import { variants } from '../../../src/engine/tree/layout';
import { prefab, prefabs } from '../../../src/engine/tree/prefab';
import { Message } from '../../../src/net/message';
import { noteReceived } from '../../../src/net/under-way';
import { ComAnim } from '../../../src/res/animation/com-anim';
import { mainCity } from '../../../src/scene/alternate/city/main-city';
import { mainBottomMode } from '../../../src/scene/alternate/main-bottom-mode';
import { gameScene } from '../../../src/scene/game-scene';
import { hudHandlers } from '../../../src/scene/net/hud-handlers';
import { alertPrefab } from '../../../src/ui/alert';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { windowRows } from '../../../src/ui/windows';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { asked, openGate, useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

class Generals extends Component {}
prefabs.add([gameScene, loginSceneProgressBar, alertPrefab, mainBottomMode, mainHeroItem]);
windowRows.add([{ prefab: prefab('prefab/NewHero', { name: 'NewHero' }, Generals) }]);

/** Opens the game screen with these settings from the server's configuration. */
function enter(settings: object = {}, isAlt = false) {
  Object.assign(Config, { g_isOnWindows: false, isAlt, ...settings });
  variants.clear();
  if (isAlt) variants.add('alternate');
  director.loadScene('GameScene');
  variants.clear();
  stage.run(6);
  openGate();
  asked.length = 0;
}
const part = (name: string) => {
  const found = director.root.descendant(name);
  if (!found) throw new Error(`no ${name}`);
  return found;
};
const press = (name: string) => part(name).get(Button)?.clicked?.();
const requests = () => asked.splice(0).map(({ ident, record }) => `${ident} ${record}`);
const tell = (record: number, param: number, series: number) =>
  hudHandlers[SM.SENDH5TOPEFFECT]?.(new Message(SM.SENDH5TOPEFFECT, record, param, 0, series));

test('the server decides which buttons there are, and which are lit', () => {
  const fun = { jiaoYi: 0, hangHui: 1, qiMa: 0 };
  const h5NEWButtons = [{ dsp: 0 }, { dsp: 1, picPath: 'GameScene/btn_active.png', cmd: '@活动' }];
  const g_GameConfigWEB = { funActivity: { fun }, h5NEWButtons };
  enter({ g_eventBtn: [1, 0, true], g_otherBtn: [0, 1], g_GameConfigWEB });
  const shown = (...names: string[]) => names.map((name) => part(name).active);
  expect(shown('btn_vip', 'bnt_game_fl', 'bnt_bysc', 'bnt_game_hd', 'btn_other1', 'btn_other2')).toEqual([
    true,
    false,
    true,
    true,
    false,
    true,
  ]);
  expect(shown('btn_jiaoyi', 'btn_hanghui', 'btn_set', 'btn_get_item')).toEqual([false, true, true, false]);
  expect(part('btn_btnList').children.filter(({ name }) => name === 'btn_server')).toHaveLength(1);
  tell(12, 1, 1);
  tell(0, 0, 1);
  tell(40, 1, 1);
  expect(shown('btn_other3', 'btn_vip')).toEqual([true, false]);
  const lights = () => part('bnt_bysc').all(ComAnim).length;
  const seen = [1, 1, 0].map((on) => {
    tell(2, on, 0);
    return lights();
  });
  expect(seen).toEqual([1, 1, 0]);
  for (const name of ['bnt_bysc', 'btn_other3']) press(name);
  // The second of two quick taps on the button that opens the menu is not meant for what lies in it.
  const [own] = part('btn_btnList').children.filter(({ name }) => name === 'btn_server');
  for (const isStray of [true, false]) own?.emit('touch-start', { isStray } as never);
  expect(requests()).toEqual(['GUI -1', 'GUI -1', 'GUI -3']);
});

test('the list of generals that arrives after a login does not open their window, later lists do', () => {
  enter();
  EventMgr.raiseEvent('CREATE_PLAYER', {
    record: 0,
    param: 0,
    tag: 0,
    series: 0,
    lParam2: 0,
    fea: { buffer: new Uint8Array(THumFeature.size) },
  });
  stage.run(1.1);
  expect(requests()).toEqual(['HEROLIST 0']);
  const list = [{ battleStatus: 1 }] as GeneralRecord[];
  const isOpen = () => director.find('Canvas/UIBox/NewHero') !== null;
  EventMgr.raiseEvent('GET_HERO_LIST', list);
  expect([Config.isSummon, isOpen()]).toEqual([HEROSUMMON_Type.NOSTAGE, false]);
  const call = part('panel_node').child('herocall_btn');
  const pressCall = () => call?.get(Button)?.clicked?.();
  // The button has a cooldown of two seconds, and also waits for the answer.
  for (const wait of [0, 1.9, 0.2, 2.1]) {
    stage.run(wait);
    pressCall();
    if (wait === 0.2) noteReceived(SM.ARMY_FIGHT_ONOFF_ALL);
  }
  EventMgr.raiseEvent('HERO_FIGHT_ONOFF', null);
  expect([requests(), call?.child('Label')?.get(Label)?.text]).toEqual([
    ['ARMY_FIGHT_ONOFF_ALL 0', 'ARMY_FIGHT_ONOFF_ALL 0'],
    '召回',
  ]);
  EventMgr.raiseEvent('ROLE_DIE');
  expect([Config.isSummon, call?.child('Label')?.get(Label)?.text]).toEqual([HEROSUMMON_Type.NOSTAGE, '召唤']);
  EventMgr.raiseEvent('GET_HERO_LIST', list);
  expect(isOpen()).toBe(true);
});

test('the lower bar of the alternate set shows level, health and mana, and can call the hero', () => {
  enter({}, true);
  const ability = { Level: 7, Exp: 1, MaxExp: 3, HP: 50, MaxHP: 100, MP: 0, MaxMP: 0 } as TAbility;
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  const bar = part('MainBottomMode');
  const words = (name: string) => bar.descendant(name)?.get(Label)?.text;
  expect([words('lbl_level'), words('lbl_exp')]).toEqual(['7', '33.33%']);
  expect(['img_hp', 'img_mp', 'img_exp'].map((name) => bar.descendant(name))).toMatchObject([
    { height: 45.5 },
    { height: 0 },
    { width: 36 },
  ]);
  Config.g_ClientConfig = { ...Config.g_ClientConfig, DOpenHeroButton: 1 } as typeof Config.g_ClientConfig;
  const call = bar.descendant('herocall_btn')?.get(Button);
  for (const _press of [1, 2]) {
    call?.clicked?.();
    noteReceived(SM.HEROLOGON_OK);
  }
  expect(requests()).toEqual(['CONFIG 1', 'HEROLOGON 0', 'CONFIG 1', 'HEROLOGON 0']);
});

test('a short tap on a building of the city map shows its tip, a longer touch does not', () => {
  stage.canvas.addChild(mainCity.make());
  stage.run(0.1);
  const { x, y } = part('build_layer').children[0]?.toWorld() ?? { x: 0, y: 0 };
  const tips = [0.15, 0.05].map((seconds) => {
    input.down(1, x, y);
    stage.run(seconds);
    input.up(1, x, y);
    return part('tips').active;
  });
  input.down(1, 568, 20);
  expect([...tips, part('tips').active]).toEqual([false, true, false]);
});
