import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { input } from '../../../src/engine/controls/input';
import { screen } from '../../../src/engine/device/screen';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { setSkills } from '../../../src/items/lists/skills';
import { Objectcontrol } from '../../../src/play/player-control';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { mainSkill } from '../../../src/scene/skill-pad/skill-pad';
import { PHONE_SCALE, stage } from '../stage';
import { createOwnActor, requireActor, showActor, useWorld } from '../world/living';
import { learnSkill } from './skills';
import { drag, offsetFromCenter, tap } from './touches';

useWorld();

const useskill = vi.fn((..._cast: unknown[]) => true);
const storm = vi.fn(() => true);
let log: string[];
let pad: Node;

beforeEach(() => {
  useskill.mockClear();
  storm.mockClear();
  Object.assign(Objectcontrol, { useskill, storm });
  Config.activate_ok = null;
  Config.g_UserMagicList = [];
  Config.g_SetupMagicList.fill(null);
  log = [];
  EventMgr.addEventListener('SHOW_LOG', ([{ txt }]) => log.push(txt));
});

/** The pad hangs above the lower right corner of the screen. */
function showPad() {
  createOwnActor(20, 20).m_Abil = { MP: 10 };
  const home = stage.canvas.addChild(new Node('markMainSKill'));
  home.setPosition(568, -170);
  pad = mainSkill.instantiate();
  home.addChild(pad).setPosition(-180, 0);
  stage.run(0.6);
}

const findNode = (name: string) => {
  const found = pad.descendant(name);
  if (!found) throw new Error(`no ${name}`);
  return found;
};
const slotInGrid = (slot: number) => findNode('PanType1').child(`Btn${slot + 1}`);
const ringNames = () =>
  Animationmodule.ani_list.map(({ name }) => name).filter((name) => name.startsWith('mouse_click'));

test.each([
  [null, true],
  ['1', true],
  ['2', false],
])('with the stored layout %s, the skill pad shows the grid: %s', (stored, isGrid) => {
  if (stored) storage.set('skillrocktype', stored);
  showPad();
  expect(
    [findNode('PanType1'), findNode('PanType2'), findNode('Sp_Line')].map((node) => node.activeInHierarchy),
  ).toEqual([isGrid, !isGrid, !isGrid]);
});

test('skills that the server sends late still appear on the skill pad, and a tap before does not open the setup', () => {
  const opened = vi.fn();
  EventMgr.addEventListener('ADD_SETSKILL_PREF', opened);
  const skill = learnSkill({ effect: 1, magic: 1, slot: 2 });
  Config.g_SetupMagicList.fill(null);
  showPad();
  tap(slotInGrid(2));
  expect(opened).not.toHaveBeenCalled();
  setSkills([skill]);
  stage.run(0.6);
  tap(slotInGrid(2));
  expect(useskill).toHaveBeenCalledOnce();
});

test('a tapped skill is cast if there is enough mana, and a tapped empty slot opens the skill setup', () => {
  const opened = vi.fn();
  EventMgr.addEventListener('ADD_SETSKILL_PREF', opened);
  learnSkill({ effect: 1, magic: 1, slot: 0 });
  learnSkill({ effect: 24, magic: 26, slot: 1 }).Def.btDefSpell = 11;
  learnSkill({ effect: 38, magic: 43, slot: 2 });
  showPad();
  showActor({ x: 22, y: 20 });
  tap(slotInGrid(0));
  tap(slotInGrid(1));
  expect([useskill.mock.calls, log, Config.lockingID]).toEqual([[[1, 1, null, 3, false]], ['魔法不足'], 7]);
  expect(opened).not.toHaveBeenCalled();
  tap(slotInGrid(5));
  expect(opened).toHaveBeenCalledOnce();
  expect(useskill).toHaveBeenCalledOnce();
  // A blow is armed at once, although spells with the same effect number strike an area.
  tap(slotInGrid(2));
  expect(useskill).toHaveBeenLastCalledWith(38, 43, null, 3, false);
});

test('an area skill stays armed until it is tapped again or another area skill is tapped', () => {
  const [wall, storms] = [
    learnSkill({ effect: 20, magic: 22, slot: 0 }),
    learnSkill({ effect: 40, magic: 58, slot: 1 }),
  ];
  showPad();
  tap(slotInGrid(0));
  expect([Config.activate_ok, ringNames()]).toEqual([wall, ['mouse_click10', 'mouse_click20']]);
  tap(slotInGrid(1));
  expect([Config.activate_ok, ringNames()]).toEqual([storms, ['mouse_click11', 'mouse_click21']]);
  stage.run(0.1);
  expect([slotInGrid(0), slotInGrid(1)].map((slot) => slot?.child('armed')?.active)).toEqual([false, true]);
  tap(slotInGrid(1));
  expect([Config.activate_ok, ringNames()]).toEqual([null, []]);
  expect(log).toEqual(['点击选择释放的区域！', '点击选择释放的区域！', '技能已取消！']);
  expect(useskill).not.toHaveBeenCalled();
});

test('an armed skill is disarmed when the player switches off aiming by hand for it', () => {
  const [blast, wall] = [
    learnSkill({ effect: 21, magic: 23, slot: 0 }),
    learnSkill({ effect: 20, magic: 22, slot: 1 }),
  ];
  showPad();
  const afterTurning = (isManual: boolean) => {
    Config.GlobalCfglist.manualBombFire = isManual;
    EventMgr.raiseEvent('SETAUTOSKILLANI');
    return Config.activate_ok;
  };
  afterTurning(true);
  tap(slotInGrid(0));
  expect([afterTurning(true), afterTurning(false)]).toEqual([blast, null]);
  tap(slotInGrid(1));
  expect(afterTurning(false)).toBe(wall);
});

test.each([
  ['9 pixels to the left attacks', -9, 0, 'strikes', 7, 1],
  ['10 pixels to the left locks the next monster', -10, 0, '', 7, 1],
  ['10 pixels up locks the next player', 0, 10, '', 8, 1],
  ['far outside at the lower left locks the next monster', -80, -90, '', 7, 1],
  ['14 pixels up on a phone still attacks', 0, 14, 'strikes', 7, PHONE_SCALE],
])('a touch on the attack button that ends %s', (_case, x, y, struck, locked, scale) => {
  screen.scale = scale;
  const commands: string[] = [];
  EventMgr.addEventListener('GAME_DLG_CMD', ({ id }) => commands.push(id));
  Config.g_GameConfigWEB = { funActivity: { atkRange: 8 } };
  showPad();
  showActor({ id: 7, x: 22, y: 20 });
  showActor({ id: 8, x: 21, y: 21, name: '云中鹤', hum: { btJob: 1 } });
  const button = findNode('BtnAtt');
  drag(offsetFromCenter(button, 0, 0), offsetFromCenter(button, x, y));
  expect([commands, Config.lockingID]).toEqual([struck ? ['actor_att'] : [], locked]);
  expect(requireActor(locked).is_halo).toBe(true);
});

test('blows and skills go to the locked target, whoever else is near', () => {
  learnSkill({ effect: 1, magic: 1, slot: 0 });
  showPad();
  showActor({ id: 7, x: 22, y: 20 });
  showActor({ id: 8, x: 21, y: 20 });
  const locked = [findNode('BtnAtt'), findNode('BtnAtt'), slotInGrid(0)].map((button) => {
    tap(button);
    return Config.lockingID;
  });
  expect(locked).toEqual([8, 8, 8]);
});

test.each([
  ['leaves it', -200],
  ['is lifted', 0],
])('the storm button strikes again and again, until the finger %s', (_case, way) => {
  showPad();
  const { x, y } = offsetFromCenter(findNode('ButStorm'), 0, 0);
  input.down(1, x, y);
  expect(storm).toHaveBeenCalledOnce();
  stage.run(0.48);
  expect(storm).toHaveBeenCalledOnce();
  stage.run(0.54);
  expect(storm).toHaveBeenCalledTimes(7);
  input.up(1, x + way, y);
  stage.run(0.5);
  expect(storm).toHaveBeenCalledTimes(7);
});

test('the skill pad counts down the cooldown of a skill and then shows it as ready', () => {
  learnSkill({ effect: 1, magic: 1, slot: 3, cooldown: 1500 });
  showPad();
  EventMgr.raiseEvent('SKILL_CD_ANI', 3);
  const mask = slotInGrid(3)?.child('cdMask');
  const seen = new Set<string>();
  for (let tick = 0; tick < 86; tick++) {
    seen.add(mask?.child('cdLabel')?.getComponent(Label)?.text ?? '');
    stage.run(1 / 59);
  }
  expect([[...seen].slice(0, 3), mask?.active]).toEqual([['1.5', '1.4', '1.3'], true]);
  stage.run(0.1);
  expect(mask?.active).toBe(false);
});

test.each([
  [28, 0, 0],
  [32, -90, 0],
  [32, -90, 28],
  [32, 0, 32],
])('the skill wheel turned by %d degrees stops at %d degrees (after turning back by %d)', (there, rest, back) => {
  storage.set('skillrocktype', '2');
  learnSkill({ effect: 1, magic: 1, slot: 0 });
  showPad();
  const at = (degrees: number) => {
    const turn = (degrees * Math.PI) / 180;
    return { x: 1136 + 190 * Math.cos(turn), y: 190 * Math.sin(turn) };
  };
  // A tap on an empty slot, just before, does not keep the wheel from turning.
  drag(at(124));
  // The drag begins on the first skill, which must not be cast.
  drag(at(168), at(160), at(168 - there));
  stage.run(0.3);
  if (back) drag(at(110), at(118), at(110 + back));
  stage.run(0.3);
  const { angle, children } = findNode('PanType2');
  expect([angle, children[0]?.angle]).toEqual([expect.closeTo(rest), expect.closeTo(-rest)]);
  expect(useskill).not.toHaveBeenCalled();
});

test.each([
  [true, false, 2],
  [false, false, 0],
  [true, true, 0],
])('with automatic use %s and desktop %s, a skill has %d marks on the skill pad', (isOn, isDesktop, count) => {
  learnSkill({ effect: 24, magic: 26, slot: 4 });
  Config.GlobalCfglist.z_autoskill_2 = isOn;
  Config.g_isOnWindows = isDesktop;
  showPad();
  expect(ringNames()).toHaveLength(count);
});
