import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { TClientMagic } from '../../../src/defs/records/magic';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { Slider } from '../../../src/engine/controls/slider';
import { Toggle } from '../../../src/engine/controls/toggle';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { appEvents } from '../../../src/engine/device/app-events';
import { EventMgr } from '../../../src/engine/event-bus';
import { TextTag } from '../../../src/engine/text/tag';
import { Node, type Point } from '../../../src/engine/tree/node';
import { MainAuxiliary, mainAuxiliary } from '../../../src/play/assistant/main-auxiliary';
import { Profession } from '../../../src/play/assistant/profession';
import { Skillmodule } from '../../../src/play/index';
import { initRoleSet, readRoleSettings } from '../../../src/play/settings/role-settings';
import { getSaveData, setSaveData } from '../../../src/res/loading/save-data';
import { FILTER_COLUMN, itemCheck } from '../../../src/world/ground/item-filter';
import { tagLayer } from '../../../src/world/map/map-layers';
import { createItem } from '../items/belongings';
import { drag, offsetFromCenter } from '../scene/touches';
import { stage } from '../stage';
import { runFrames, showActor } from '../world/living';
import { createPlayer, useMapPlayer } from './walker';

useMapPlayer();

let window: Node;
const findNode = (name: string) => {
  const node = window.descendant(name);
  if (!node) throw new Error(`no ${name}`);
  return node;
};
const setSwitch = (name: string, isOn = true) => {
  findNode(name).ensureComponent(Toggle).isChecked = isOn;
};
const pressButton = (name: string) => findNode(name).ensureComponent(Button).onClick?.();
const showTab = (tab: number) => {
  const group = window.getComponent(MainAuxiliary)?.tog_Container;
  if (group) group.selectedIndex = tab;
};

beforeEach(() => {
  Config.g_relogname = 'test';
  Config.g_playerName = '青云';
  const things = { 铁剑: { itemname: '铁剑', itemtype: '武器类' }, 草药: { itemname: '草药', itemtype: '药品类' } };
  setSaveData('AllItemList', JSON.stringify(things));
  initRoleSet();
  window = stage.canvas.addChild(new Node('UIBox')).addChild(mainAuxiliary.prefab.instantiate());
});

test.each<[string, () => void]>([
  ['the assistant window is hidden', () => (window.active = false)],
  ['the page is hidden while the window is open', () => appEvents.emit('hide')],
])('a changed setting applies at once and is saved when %s', (_case, leave) => {
  setSwitch('lab_HideMonster');
  expect(Config.GlobalCfglist.hideMonster).toBe(true);
  leave();
  expect(readRoleSettings()?.hideMonster).toBe(true);
});

test('the switch for monster names shows or hides the names in view even if the window closes at once', () => {
  Config.G_SHOW_ROLE_HP = true;
  createPlayer();
  showActor({ name: '稻草人' });
  const isNamed = () =>
    [...(tagLayer('roleLabLayer')?.tags ?? [])].some(
      (tag) => tag instanceof TextTag && tag.text === '稻草人' && tag.visible,
    );
  for (const isOn of [true, false]) {
    window.active = true;
    setSwitch('lab_NameShow1', isOn);
    window.active = false;
    runFrames(60);
    expect(isNamed()).toBe(isOn);
  }
});

test.each<[number, string, number, object]>([
  [2, 'hp_vs', 0.6, { hp_vs: 60, hppercentagetext: 60 }],
  [1, 'sli_DsLimit', 0, { ds_limit_slider: 1, ds_cure_limit: '1' }],
  [1, 'sli_group_skill_num', 0.3, { group_skill_num: 3 }],
  [1, 'sli_group_skill_num', 0.95, { group_skill_num: 9 }],
  [0, 'sli_GameVoice', 0.47, { gameVoice: '47' }],
])('on tab %i, moving the slider %s to %d stores %j', (tab, name, progress, expected) => {
  showTab(tab);
  const slider = findNode(name).ensureComponent(Slider);
  slider.progress = progress;
  slider.onChange?.(progress);
  expect(Config.GlobalCfglist).toMatchObject(expected);
});

test('a released zoom slider moves to the nearest zoom level, unless it is touched again', () => {
  const slider = findNode('sli_ViewControl').ensureComponent(Slider);
  const at = (progress: number) => offsetFromCenter(slider.node, (progress - 0.5) * slider.node.width, 0);
  const scale = () => Config.CurScene?.maplayer?.scale;
  drag(at(0.2), at(0.6));
  expect(scale()).toBe(1.25);
  stage.run(0.2);
  input.down(1, at(0.6).x, at(0.6).y);
  input.move(1, at(0.9).x, at(0.9).y);
  stage.run(0.1);
  expect(slider.progress).toBeCloseTo(0.9);
  input.up(1, at(0.9).x, at(0.9).y);
  stage.run(1);
  expect([scale(), slider.progress, Config.GlobalCfglist.viewScale]).toEqual([1.5, 1, 150]);
});

test('the assistant stores the value at which a slider is released', () => {
  showTab(2);
  const { node } = findNode('hp_vs').ensureComponent(Slider);
  drag(offsetFromCenter(node, 0.4 * node.width, 0), offsetFromCenter(node, -0.2 * node.width, 0));
  expect(Config.GlobalCfglist.hp_vs).toBe(30);
});

test('a threshold that is dragged to the start of its slider stays as it was, and the slider shows it', () => {
  showTab(2);
  const slider = findNode('hp_vs').ensureComponent(Slider);
  const { node } = slider;
  drag(offsetFromCenter(node, -0.2 * node.width, 0), offsetFromCenter(node, -node.width, 0));
  expect([Config.GlobalCfglist.hppercentagetext, slider.progress]).toEqual([30, 0.3]);
});

test('the tab with the job rules is scrolled to the top each time it is opened', () => {
  const { view } = findNode('Profession').ensureComponent(Profession);
  for (const tab of [0, 2]) {
    showTab(1);
    view.scrollToOffset({ y: 100 });
    expect(view.offset.y).toBe(100);
    showTab(1);
    expect(view.offset.y).toBe(100);
    showTab(tab);
    showTab(1);
    expect(view.offset.y).toBe(0);
  }
});

/** Chooses from the list that has just opened. */
const chooseFromList = (list: string, index: number) =>
  findNode(list).findComponents(VirtualList)[0]?.onSelect?.({ node: new Node() }, index);

test('the skill and poison chosen for the job rules are kept when another skill is learned', () => {
  const spells = [
    [22, '火墙'],
    [33, '冰咆哮'],
  ] as const;
  Skillmodule.onanalyzeJson(spells.map(([id, name]) => ({ type: id, id, name, mode: 1 })));
  Config.g_UserMagicList = spells.map(([id, sMagicName]) =>
    TClientMagic.read(TClientMagic.write({ Def: { btEffect: id, wMagicId: id, sMagicName } })),
  );
  showTab(1);
  pressButton('group_ds_list');
  chooseFromList('SetingItem', 1);
  pressButton('btn_DautoSkill1');
  chooseFromList('ComBoBox', 1);
  // The player learns another skill.
  EventMgr.raiseEvent('UPDATE_AUTOSKILL');
  expect(Config.GlobalCfglist).toMatchObject({ group_ds_list: '冰咆哮', d_autoskill_1: '红毒' });
});

const createPotion = (name: string) => createItem({ StdMode: 0, AC: 9, Looks: 7, Name: name, DBName: name });

test('the player can choose a potion for a rule and remove it again', () => {
  const scroll = createItem({ StdMode: 3, Looks: 8, Name: '回城卷', DBName: '回城卷' });
  Config.g_BagItemsList = [null, createPotion('红药'), scroll];
  showTab(2);
  pressButton('hpN_img');
  const [offered] = findNode('SetingItem').findComponents(VirtualList);
  expect(offered?.numItems).toBe(1);
  offered?.onSelect?.({ node: new Node() }, 0);
  expect(Config.GlobalCfglist).toMatchObject({ hpN_img: '红药', hpN_imgdrug: 7 });
  pressButton('reset_hpN_img');
  expect([Config.GlobalCfglist.hpN_img, Config.GlobalCfglist.hpN_imgdrug]).toEqual([undefined, undefined]);
  pressButton('tp_img');
  chooseFromList('SetingItem', 0);
  expect(Config.GlobalCfglist.tp_img).toBe('回城卷');
});

test('double taps neither choose from a list that has just opened, nor press what lies under a chosen potion', () => {
  Config.g_BagItemsList = [createPotion('红药')];
  showTab(2);
  const doubleTap = (place: Point) => {
    for (let taps = 0; taps < 2; taps++) {
      drag(place);
      stage.run(0.2);
    }
    stage.run(0.5);
    return Config.GlobalCfglist.hpN_img;
  };
  expect(doubleTap(offsetFromCenter(findNode('hpN_img'), 0, 0))).toBeUndefined();
  expect(doubleTap(offsetFromCenter(findNode('reset_hpN_img'), 0, 10))).toBe('红药');
});

test('a quick press on another rule, right after a potion was chosen, opens its list', () => {
  Config.g_BagItemsList = [createPotion('红药')];
  showTab(2);
  pressButton('hpN_img');
  stage.run(0.5);
  drag(offsetFromCenter(findNode('choice'), 0, 0));
  stage.run(0.2);
  drag(offsetFromCenter(findNode('tp1_img'), 0, 0));
  expect([Config.GlobalCfglist.hpN_img, window.child('SetingItem') !== null]).toEqual(['红药', true]);
});

test('a swipe right after the list of potions has opened scrolls the list', () => {
  Config.g_BagItemsList = Array.from({ length: 9 }, (_, i) => createPotion(`${i}`));
  showTab(2);
  drag(offsetFromCenter(findNode('hpN_img'), 0, 0));
  const list = findNode('choices').ensureComponent(VirtualList);
  drag(offsetFromCenter(list.node, 0, 0), offsetFromCenter(list.node, 0, 50), offsetFromCenter(list.node, 0, 100));
  expect(list.offset.y).toBeGreaterThan(0);
});

test('the pick-up switch of an item type affects only items of this type', () => {
  showTab(3);
  const row = findNode('PickUp').child('1');
  const toggle = row?.child('tog_PickUp')?.ensureComponent(Toggle);
  for (const isOn of [false, true]) if (toggle) toggle.isChecked = isOn;
  expect([itemCheck('铁剑', FILTER_COLUMN.prompt), itemCheck('草药', FILTER_COLUMN.prompt)]).toEqual([true, false]);
  expect(getSaveData('AllItemList')).toContain('"prompt":true');
});

test('automatic pick-up can be switched on and off for a single item', () => {
  showTab(3);
  findNode('PickUp').child('1')?.child('btn_PickUpCheck')?.ensureComponent(Button).onClick?.();
  runFrames(5);
  const toggle = findNode('SetingPickUp').descendant('tog_AutoPick')?.ensureComponent(Toggle);
  for (const isOn of [true, false]) {
    if (toggle) toggle.isChecked = isOn;
    expect([FILTER_COLUMN.ispickup, FILTER_COLUMN.prompt].map((column) => itemCheck('铁剑', column))).toEqual([
      isOn,
      isOn,
    ]);
  }
});

test('an item that the server adds to a switched-off item type is not picked up either', () => {
  showTab(3);
  const toggle = findNode('PickUp').child('5')?.child('tog_PickUp')?.ensureComponent(Toggle);
  if (toggle) toggle.isChecked = false;
  const added = [
    ['新药', '药品类'],
    ['新剑', '武器类'],
  ] as const;
  Config.g_itemFilter = new Map(added.map(([itemname, itemtype]) => [itemname, { itemname, itemtype, prompt: true }]));
  initRoleSet();
  expect(added.map(([name]) => itemCheck(name, FILTER_COLUMN.prompt))).toEqual([false, true]);
});
