import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { setSkills } from '../../../src/items/lists/skills';
import { PadSlot } from '../../../src/scene/skill-pad/pad-slot';
import { skillSetup } from '../../../src/scene/skill-setup/skill-setup';
import { alertPrefab } from '../../../src/ui/alert';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { learnSkill } from './skills';
import { tap } from './touches';
import { sentRequests, useFakeWorld } from './world-stage';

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

function openWindow() {
  box = stage.canvas.addChild(new Node('UIBox'));
  Config.CurScene = { node: stage.canvas, UIBox: box };
  box.addChild(skillSetup.prefab.instantiate());
  stage.run(0.1);
}

const findNode = (name: string) => box.descendant(name);
const selectSkill = (index: number) => tap(findNode('listSkill')?.ensureComponent(VirtualList).rowNode(index));
const requestTexts = () => sentRequests.map(({ ident, record, param }) => `${ident} ${record} ${param}`);
const isFirstSelected = () =>
  findNode('listSkill')?.ensureComponent(VirtualList).rowNode(0)?.child('imgSelected')?.active;

test.each([
  ['into an empty slot', undefined, 2, ['1 51']],
  ['into a different slot', 2, 4, ['1 0', '1 53']],
  ['into the slot of another skill', undefined, 7, ['2 0', '1 56']],
  ['into the slot where it already is', 3, 3, []],
])('the skill setup puts a skill %s', (_case, before, slot, told) => {
  const skill = learnSkill({ effect: 9, magic: 1, slot: before });
  learnSkill({ effect: 1, magic: 2, slot: 7 });
  Config.activate_ok = before === undefined ? null : skill;
  openWindow();
  selectSkill(0);
  expect(isFirstSelected()).toBe(true);
  tap(findNode(`Pan1Btn${slot + 1}`));
  expect(requestTexts()).toEqual(told.map((one) => `MAGICKEYCHANGE ${one}`));
  expect([Config.g_SetupMagicList.indexOf(skill), skill.Key]).toEqual([slot, 49 + slot]);
  // The skill was armed in its former slot, and stays armed only there.
  expect(Config.activate_ok).toBe(before === slot ? skill : null);
  expect(isFirstSelected()).toBe(before === slot);
});

test('a slot change that did not reach the server is undone when it sends the skills again', () => {
  const told = { ...learnSkill({ effect: 9, magic: 1, slot: 0 }) };
  openWindow();
  selectSkill(0);
  tap(findNode('Pan1Btn3'));
  Config.g_SetupMagicList.fill(null);
  setSkills([told]);
  expect(['Pan1Btn1', 'Pan1Btn3'].map((name) => findNode(name)?.getComponent(PadSlot)?.skillInfo)).toEqual([
    told,
    null,
  ]);
});

test('a passive skill cannot be put on the skill pad, and a notice says so', () => {
  learnSkill({ effect: 3, magic: 3 }).Def.sMagicName = '护体神盾';
  openWindow();
  selectSkill(0);
  tap(findNode('Pan1Btn1'));
  stage.run(0.1);
  expect([requestTexts(), Config.g_SetupMagicList[0], box.child('alert') !== null]).toEqual([[], null, true]);
});

test('empty cells of the skill setup look the same with the alternate set', () => {
  Config.isAlt = true;
  openWindow();
  Config.isAlt = false;
  expect(findNode('Pan1Btn1')?.getComponent(Sprite)?.image).toBe('SetSkill/att_base.png');
});

test('the reset button removes all skills from the skill pad', () => {
  for (const slot of [0, 3, 7]) Config.activate_ok = learnSkill({ effect: 20, magic: 10 + slot, slot });
  openWindow();
  let seen = 0;
  EventMgr.addEventListener('REMOVE_MAGIC', () => {
    seen = Config.g_SetupMagicList.filter((skill) => skill !== null).length;
  });
  tap(findNode('btnReset'));
  expect(requestTexts()).toEqual([10, 13, 17].map((id) => `MAGICKEYCHANGE ${id} 0`));
  expect([seen, Config.activate_ok, Config.g_SetupMagicList.every((skill) => skill === null)]).toEqual([3, null, true]);
});

test('the choice between grid and wheel for the skill pad is saved on the device', () => {
  openWindow();
  const shown = () => ['btnLeft', 'btnRight', 'PanSkillType1', 'PanSkillType2'].map((name) => findNode(name)?.active);
  const told: string[] = [];
  EventMgr.addEventListener('CHANGE_TYPE', (type) => told.push(type));
  tap(findNode('btnLeft'));
  expect([shown(), storage.get('skillrocktype')]).toEqual([[false, true, false, true], '2']);
  tap(findNode('btnRight'));
  expect([shown(), storage.get('skillrocktype'), told]).toEqual([[true, false, true, false], '1', ['2', '1']]);
});
