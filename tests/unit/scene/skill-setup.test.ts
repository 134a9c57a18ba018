import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { setSkills } from '../../../src/items/lists/skills';
import { PadSlot } from '../../../src/scene/skill-pad/pad-slot';
import { skillSetup } from '../../../src/scene/skill-setup/skill-setup';
import { alertPrefab } from '../../../src/ui/alert';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { learn } from './skills';
import { tap } from './touches';
import { asked, useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();
if (!prefabs.has(alertPrefab.path)) prefabs.add([alertPrefab]);

let box: Node;

beforeEach(() => {
  Config.g_UserMagicList = [];
  Config.g_SetupMagicList.fill(null);
  Config.activate_ok = null;
  Config.useingSkillType = '1';
});

function open() {
  box = stage.canvas.addChild(new Node('UIBox'));
  Config.CurScene = { node: stage.canvas, UIBox: box };
  box.addChild(skillSetup.prefab.make());
  stage.run(0.1);
}

const part = (name: string) => box.descendant(name);
const choose = (index: number) => tap(part('listSkill')?.need(VirtualList).rowOf(index));
const keys = () => asked.map(({ ident, record, param }) => `${ident} ${record} ${param}`);
const frames = () => part('listSkill')?.need(VirtualList).rowOf(0)?.child('imgSelected')?.active;

test.each([
  ['into an empty slot', undefined, 2, ['1 51']],
  ['into a different slot', 2, 4, ['1 0', '1 53']],
  ['into the slot of another skill', undefined, 7, ['2 0', '1 56']],
  ['into the slot where it already is', 3, 3, []],
])('the skill setup puts a skill %s', (_case, before, slot, told) => {
  const skill = learn({ effect: 9, magic: 1, slot: before });
  learn({ effect: 1, magic: 2, slot: 7 });
  Config.activate_ok = before === undefined ? null : skill;
  open();
  choose(0);
  expect(frames()).toBe(true);
  tap(part(`Pan1Btn${slot + 1}`));
  expect(keys()).toEqual(told.map((one) => `MAGICKEYCHANGE ${one}`));
  expect([Config.g_SetupMagicList.indexOf(skill), skill.Key]).toEqual([slot, 49 + slot]);
  // The skill was armed in its former slot, and stays armed only there.
  expect(Config.activate_ok).toBe(before === slot ? skill : null);
  expect(frames()).toBe(before === slot);
});

test('a slot change that did not reach the server is undone when it sends the skills again', () => {
  const told = { ...learn({ effect: 9, magic: 1, slot: 0 }) };
  open();
  choose(0);
  tap(part('Pan1Btn3'));
  Config.g_SetupMagicList.fill(null);
  setSkills([told]);
  expect(['Pan1Btn1', 'Pan1Btn3'].map((name) => part(name)?.get(PadSlot)?.skillInfo)).toEqual([told, null]);
});

test('a passive skill cannot be put on the skill pad, and a notice says so', () => {
  learn({ effect: 3, magic: 3 }).Def.sMagicName = '护体神盾';
  open();
  choose(0);
  tap(part('Pan1Btn1'));
  stage.run(0.1);
  expect([keys(), Config.g_SetupMagicList[0], box.child('alert') !== null]).toEqual([[], null, true]);
});

test('the reset button removes all skills from the skill pad', () => {
  for (const slot of [0, 3, 7]) Config.activate_ok = learn({ effect: 20, magic: 10 + slot, slot: slot });
  open();
  let seen = 0;
  EventMgr.addEventListener('REMOVE_MAGIC', () => {
    seen = Config.g_SetupMagicList.filter((skill) => skill !== null).length;
  });
  tap(part('btnReset'));
  expect(keys()).toEqual([10, 13, 17].map((id) => `MAGICKEYCHANGE ${id} 0`));
  expect([seen, Config.activate_ok, Config.g_SetupMagicList.every((skill) => skill === null)]).toEqual([3, null, true]);
});

test('the choice between grid and wheel for the skill pad is saved on the device', () => {
  open();
  const shown = () => ['btnLeft', 'btnRight', 'PanSkillType1', 'PanSkillType2'].map((name) => part(name)?.active);
  const told: string[] = [];
  EventMgr.addEventListener('CHANGE_TYPE', (type) => told.push(type));
  tap(part('btnLeft'));
  expect([shown(), storage.get('skillrocktype')]).toEqual([[false, true, false, true], '2']);
  tap(part('btnRight'));
  expect([shown(), storage.get('skillrocktype'), told]).toEqual([[true, false, true, false], '1', ['2', '1']]);
});
