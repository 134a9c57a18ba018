import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import { releasePlayer } from '../../../src/defs/may-act';
import type { TAbility } from '../../../src/defs/records/ability';
import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { EventMgr, type GameEvents } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { Component } from '../../../src/engine/tree/component';
import { director } from '../../../src/engine/tree/director';
import { activeVariants } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { prefab, prefabs } from '../../../src/engine/tree/prefab';
import { sendmessage } from '../../../src/net/send';
import { gameScene } from '../../../src/scene/game-scene';
import { companionOrders } from '../../../src/scene/hud/companion-orders';
import { makeDeal } from '../../../src/trade/deal/make-deal';
import { alertPrefab, deleteAlertWin, onShowTip } from '../../../src/ui/alert';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { showToast, toastPrefab } from '../../../src/ui/messages/toast';
import { windowRegistry } from '../../../src/ui/windows';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { addActor, removeActors } from '../../../src/world/registry/object-list';
import { createItem } from '../items/belongings';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { openGate, sentRequests, useFakeWorld } from './world-stage';

useStage();
useFakeFiles();
useFakeWorld();

class Pad extends Component {}
class Notes extends Component {}

beforeAll(() => {
  prefabs.add([
    gameScene,
    loginSceneProgressBar,
    alertPrefab,
    toastPrefab,
    prefab('prefab/SetSkill/MainSkill', { name: 'MainSkill' }, Pad),
  ]);
  windowRegistry.add([{ prefab: prefab('prefab/Mail', { name: 'Mail' }, Notes), key: 'KeyN' }, makeDeal]);
});

beforeEach(() => {
  activeVariants.clear();
  removeActors(() => true);
  director.loadScene('GameScene');
  stage.run(6);
  openGate();
});

const findPanel = (name: string) => {
  const found = director.find('Canvas/UIMain')?.descendant(name);
  if (!found) throw new Error(`no ${name}`);
  return found;
};
const labelText = (name: string) => findPanel(name).getComponent(Label)?.text;
const pressButton = (name: string) => findPanel(name).getComponent(Button)?.onClick?.();
const takeRequests = () => sentRequests.splice(0).map(({ ident }) => ident);

/** Adds an actor to the map. */
function addActorToMap(id: number, type: number, name: string, internalName = name) {
  const actor = new Node('actor').addComponent(ObjectRole);
  Object.assign(actor, {
    data: { record: id },
    type,
    labels: { text: name, cur_name: internalName, visibleObjectBlood() {} },
  });
  addActor(actor);
  return actor;
}

// ---- drugs

const potion = createItem({ Name: '小红药', StdMode: 0, Looks: 1 }, { MakeIndex: 5, Dura: 1 });

function fillDrugBar(isInBag: boolean) {
  Config.g_DrugItemsList[0] = potion;
  Config.g_BagItemsList[3] = isInBag ? potion : null;
}

test.each([
  ['is ignored after 800 ms', 800, true, 1],
  ['is ignored after 1200 ms if the first has no answer yet', 1200, false, 1],
  ['drinks again after 1200 ms if the first was answered', 1200, true, 2],
])('a second press on a potion %s', (_case, gap, isAnswered, count) => {
  fillDrugBar(true);
  pressButton('Drug_0');
  // Something else is found meanwhile. The potion keeps its slot, although it has left the bag.
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  expect(Config.g_DrugItemsList[0]).toBe(potion);
  if (isAnswered) releasePlayer('item');
  Config.g_BagItemsList[4] = createItem({ Name: '小红药', StdMode: 0 }, { MakeIndex: 6 });
  stage.run(gap / 1000);
  pressButton('Drug_0');
  expect(takeRequests()).toEqual(Array(count).fill('EAT'));
});

test('a potion whose request cannot be sent does not block the use of other items', () => {
  fillDrugBar(false);
  pressButton('Drug_0');
  expect([takeRequests(), Config.CanUserItem]).toEqual([[], true]);
  fillDrugBar(true);
  sendmessage.clsocket = null;
  stage.run(1.1);
  pressButton('Drug_0');
  expect([Config.CanUserItem, Config.g_BagItemsList[3]]).toEqual([true, potion]);
});

// ---- automatic fighting

test.each<[string, boolean, boolean, GameEvents['ONHOOK'], boolean, string[]]>([
  ['the button switches it on', false, false, '3', true, ['GUI']],
  ['the button switches it off', true, false, '3', false, ['GUI']],
  ['the server switches it on', false, false, '1', true, []],
  ['the server cannot switch it on for a dead player', false, true, '1', false, []],
  ['it can be switched off for a dead player', true, true, ['0'], false, []],
  ['an empty order changes nothing', true, false, '', true, []],
])('automatic fighting: %s', (_case, was, isDead, order, is, said) => {
  Object.assign(Config, { autohookstate: was, roledielock: isDead });
  EventMgr.raiseEvent('ONHOOK', order);
  expect([Config.autohookstate, takeRequests()]).toEqual([is, said]);
});

test('starting automatic fighting dismounts the player; a second press within 300 ms is ignored', () => {
  addActorToMap(9, OBJECT_Type.PLAYER, '云中鹤');
  Config.lockingID = 9;
  ObjectRole.own = addActorToMap(1, OBJECT_Type.PLAYER, '我');
  Object.defineProperty(ObjectRole.own, 'rides', { value: true });
  const states = [0, 0.2, 0.31].map((wait) => {
    stage.run(wait);
    pressButton('btn_autohook');
    return Config.autohookstate;
  });
  expect([states, takeRequests(), Config.lockingID]).toEqual([[true, true, false], ['SAY', 'GUI', 'GUI'], 0]);
});

// ---- keys

const pressKey = (code: string, modifiers: Partial<KeyboardEvent> = {}) => {
  input.emit('key-down', { code, ...modifiers } as KeyboardEvent);
  input.emit('key-up', { code, ...modifiers } as KeyboardEvent);
};
const isOpen = (name: string) => director.find(`Canvas/UIBox/${name}`) !== null;

test('hot keys do nothing while the player types or has to answer a question', () => {
  fillDrugBar(true);
  EditBox.focused = new EditBox();
  for (const code of ['Digit1', 'KeyT', 'KeyN']) pressKey(code);
  EditBox.focused = null;
  onShowTip('确定？', 2);
  stage.run(0.1);
  for (const code of ['Digit1', 'KeyT', 'KeyN']) pressKey(code);
  deleteAlertWin();
  // A key that was pressed in a text field and is released on the map, then a shortcut of the browser. Neither counts.
  input.emit('key-up', { code: 'KeyT' } as KeyboardEvent);
  pressKey('KeyN', { ctrlKey: true });
  // Ctrl is let go first, and the key repeats itself meanwhile.
  input.emit('key-down', { code: 'KeyN', ctrlKey: true } as KeyboardEvent);
  input.emit('key-down', { code: 'KeyN', repeat: true } as KeyboardEvent);
  input.emit('key-up', { code: 'KeyN' } as KeyboardEvent);
  expect([takeRequests(), isOpen('Mail')]).toEqual([[], false]);
  for (const code of ['Digit1', 'KeyT', 'KeyN', 'Numpad1']) pressKey(code);
  expect([takeRequests(), isOpen('Mail')]).toEqual([['EAT', 'DEALTRY'], true]);
});

test.each([
  ['while the player types, the next keys are not hot keys', () => {}, false],
  ['after Enter, the next keys are hot keys', (box: EditBox) => box.handleEnter(), true],
  [
    'after Enter and one more digit, the next keys are not hot keys',
    (box: EditBox) => [box.handleEnter(), box.handleInput('50')],
    false,
  ],
  ['after the player has left its text field, the next keys are hot keys', (box: EditBox) => box.blur(), true],
])('when a form closes %s', (_case, before, isMeant) => {
  fillDrugBar(true);
  const window = director.root.addChild(new Node('window'));
  const box = window.addChild(new Node('amount')).addComponent(EditBox);
  box.onEnter = () => {};
  box.focus();
  box.handleInput('5');
  before(box);
  window.destroy();
  for (const code of ['Digit1', 'KeyN']) pressKey(code);
  expect([takeRequests(), isOpen('Mail')]).toEqual([isMeant ? ['EAT'] : [], isMeant]);
  stage.run(1.1);
  if (!isMeant) pressKey('Digit1');
  expect(takeRequests()).toEqual(isMeant ? [] : ['EAT']);
});

// ---- the target

test.each([
  [OBJECT_Type.MONSTER, '称号\n山狼', '', ['山狼', '???', '100%'], false],
  [OBJECT_Type.MONSTER, '', 'MainDoor01', ['城门', '???', '100%'], false],
  [OBJECT_Type.PLAYER, '行会\n云中鹤', '', ['云中鹤', '???', '100%'], true],
])(
  'the target panel describes a target of type %d called %j (internal name %j)',
  (type, name, inner, shown, hasMenu) => {
    addActorToMap(9, type, name, inner);
    Config.lockingID = 9;
    EventMgr.raiseEvent('show_target_head', true);
    pressButton('target_head');
    expect(['target_name', 'target_level', 'target_hpNum'].map(labelText)).toEqual(shown);
    expect(findPanel('target_menu').active).toBe(hasMenu);
    EventMgr.raiseEvent('updateTargetHp', [1, 300]);
    expect([labelText('target_hpNum'), findPanel('target_hpBar').scaleX]).toEqual(['1%', 0]);
    // The menu would name the former target and act on the new one.
    EventMgr.raiseEvent('show_target_head', true);
    expect(findPanel('target_menu').active).toBe(false);
  },
);

test('each entry in the menu of a targeted player works, and does nothing once he is gone', () => {
  addActorToMap(9, OBJECT_Type.PLAYER, '云中鹤');
  Config.lockingID = 9;
  pressButton('target_head');
  const entries = ['menu_info', 'menu_friend', 'menu_team', 'menu_guild'];
  for (const entry of entries) pressButton(entry);
  Config.G_Team_Grop_List = ['我', '他'];
  pressButton('menu_team');
  const drafts: string[] = [];
  EventMgr.addEventListener('SHOW_CHAT_DLG', ({ name }) => drafts.push(name));
  pressButton('menu_chat');
  // Without the slash, everybody would read the whisper.
  expect(drafts).toEqual(['/云中鹤 ']);
  expect(takeRequests()).toEqual(['QUERYUSERSTATE', 'FRIENDS', 'CREATEGROUP', 'GUILDOPERATE', 'ADDGROUPMEMBER']);
  const shield = () => findPanel('menu_shield').child('word')?.getComponent(Label)?.text;
  const seen = [shield()];
  for (const _press of [1, 2]) {
    pressButton('menu_shield');
    seen.push(`${shield()} ${Config.G_PRIVATE_CHAT_list}`);
  }
  expect(seen).toEqual(['屏敝发言', '解除发言 云中鹤', '屏敝发言 ']);
  removeActors(() => true);
  for (const entry of [...entries, 'menu_chat', 'menu_shield']) pressButton(entry);
  expect([takeRequests(), drafts.length, Config.G_PRIVATE_CHAT_list]).toEqual([[], 1, []]);
});

test('the pet is sent to the target of the player, and gets no order without a target', () => {
  addActorToMap(9, OBJECT_Type.MONSTER, '山狼');
  Config.lockingID = 9;
  pressButton('pet_lock');
  pressButton('btn_lock');
  pressButton('pet_lock');
  expect(sentRequests.map(({ ident, record }) => `${ident} ${record}`)).toEqual(['SLAVETARGET 9']);
});

test('the buttons for pets vanish with the last pet, unless it may only rest out of sight', () => {
  const isShownLater = () => {
    stage.run(2);
    return findPanel('petState_btn').active;
  };
  EventMgr.raiseEvent('show_petBtn');
  const seen = [isShownLater()];
  EventMgr.raiseEvent('show_petBtn');
  pressButton('petState_btn');
  seen.push(isShownLater());
  expect(seen).toEqual([false, true]);
});

test('the hero target button alternates between its two orders', () => {
  addActorToMap(9, OBJECT_Type.MONSTER, '山狼');
  Object.assign(Config, { lockingID: 9, g_HeroLockType: 0, g_myHero: { id: 5 } });
  for (const _press of [1, 2, 3]) companionOrders.heroLock();
  expect(sentRequests.map(({ record, series }) => [record, series])).toEqual([0, 1, 0].map((type) => [9, type]));
});

test('the horse button mounts and dismounts, and the pick-up button starts automatic pick-up', () => {
  ObjectRole.own = addActorToMap(1, OBJECT_Type.PLAYER, '我');
  for (const value of [false, true]) {
    Object.defineProperty(ObjectRole.own, 'rides', { value, configurable: true });
    pressButton('btn_get_item');
  }
  expect(sentRequests.map(({ text }) => text)).toEqual(['@骑马', '@下马']);
  pressButton('auto_pick');
  expect(Config.autopickstate).toBe(true);
});

test('choosing an attack mode sends its number to the server', () => {
  for (const mode of ['atttype_all', 'atttype_peace', 'atttype_red']) pressButton(mode);
  expect(sentRequests.map(({ ident, record }) => `${ident} ${record}`)).toEqual(
    [0, 1, 6].map((one) => `H5ATTACKMODE ${one}`),
  );
});

// ---- buffs

test('the time of a buff goes on while its row is out of view', () => {
  const own = addActorToMap(1, OBJECT_Type.PLAYER, '我');
  Config.playerID = 1;
  const kind = { Name: '护体', Describe: '防御增加%s点', FileIndex: 0, StartIndex: 3 };
  Config.g_customItemAttr = { GameBuff: Array(9).fill(kind) };
  const seconds = [125, 60, 59, 0, 300, 300, 300, 300, 300, 300];
  own.buff_list = seconds.map((left, index) => [index, left, index]);
  own.buff_time = stage.clock.now();
  pressButton('btn_selfbuff');
  expect(findPanel('no_buff').active).toBe(true);
  own.isNewBuff = true;
  pressButton('btn_selfbuff');
  expect(findPanel('no_buff').active).toBe(false);
  const list = findPanel('list_buffinfo').getComponent(VirtualList);
  const rowAt = (index: number) =>
    ['describe', 'time'].map((name) => list?.rowNode(index)?.child(name)?.getComponent(Label)?.text).join(' ');
  expect([list?.numItems, rowAt(0), rowAt(2)]).toEqual([8, '防御增加0点 2分5秒', '防御增加2点 0分59秒']);
  const colours = [1, 2].map((index) => list?.rowNode(index)?.child('time')?.getComponent(Label)?.color);
  expect(colours).toEqual(['#2aff2f', '#ff2a2a']);
  list?.scrollTo(7);
  stage.run(10);
  expect(list?.rowNode(0)).toBeNull();
  list?.scrollTo(0);
  expect(rowAt(0)).toBe('防御增加0点 1分55秒');
  stage.run(2);
  EventMgr.raiseEvent('buffCountDown');
  expect(rowAt(0)).toBe('防御增加0点 1分53秒');
  pressButton('btn_closebuff');
  expect([findPanel('bg_buff').active, own.isNewBuff, Config.g_buffOnwerId]).toEqual([false, true, 0]);
});

// ---- rising hints

const risingHints = () => findPanel('hintTXT').children.map((node) => node.getComponent(Label)?.text);

test('hints appear one after another, and the oldest is dropped if more than seven wait', () => {
  for (let i = 1; i <= 9; i++) EventMgr.raiseEvent('item_hint', [`技${i}`, i, 2]);
  expect(risingHints()).toEqual(['技能 技1 增加熟练度 1']);
  stage.run(0.45);
  expect(risingHints()).toEqual(['技能 技1 增加熟练度 1', '技能 技4 增加熟练度 4']);
  stage.run(5);
  expect(risingHints()).toEqual([]);
});

test('hints show how much health, attributes and experience the character has gained', () => {
  const told: unknown[] = [];
  EventMgr.addEventListener('item_hint', (hint) => told.push(hint));
  const ability = { Level: 7, Exp: 50, MaxHP: 50, MaxDC: 5, DC: 2, MaxAC: 1, AC: 0 } as TAbility;
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  ObjectRole.own = addActorToMap(1, OBJECT_Type.PLAYER, '我');
  ObjectRole.own.m_Abil = ability;
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', { ...ability, Exp: 80, MaxHP: 60, DC: 3, AC: 1 });
  expect(told).toEqual([
    ['生命值', 10, 4, 0],
    ['攻击', 0, 4, 1],
    ['防御', 0, 4, 1],
    ['经验', 30, 1],
  ]);
});

// ---- the corner of the skill pad

test('the menu button shows the menu in place of the skill pad, also after the page is resized', () => {
  for (const _notice of [1, 2]) EventMgr.raiseEvent('LOAD_MAINSKILL_PREF');
  const pad = findPanel('markMainSKill');
  expect(pad.children.map(({ name }) => name)).toEqual(['MainSkill']);
  const [shown, away] = [findPanel('mark1').x, findPanel('mark2').x];
  pressButton('btn_function');
  stage.run(0.2);
  pressButton('btn_function');
  stage.run(0.5);
  expect([pad.x, findPanel('markBtnList').x]).toEqual([away, shown]);
  director.resize(1400, 600);
  stage.run(0.05);
  expect([pad.x, findPanel('markBtnList').x]).toEqual([findPanel('mark2').x, findPanel('mark4').x]);
  director.resize(1136, 600);
});

test('one button hides the panels of the main screen and shows them again', () => {
  let replays = 0;
  EventMgr.addEventListener('HEAD_SHOW', () => replays++);
  const groups = ['role_head', 'panel_node', 'MainTopMiniMap', 'funBtn', 'chat_node', 'RankButton'];
  const seen = [1, 2].map(() => {
    pressButton('cleanUIBtn');
    return [...new Set(groups.map((name) => findPanel(name).active)), replays];
  });
  expect(seen).toEqual([
    [false, 0],
    [true, 1],
  ]);
});

test('toast messages disappear when the player dies', () => {
  const isShown = () => director.find('Canvas/UIBox/Toast') !== null;
  showToast({ content: '小心', f_color: '#fff', outLineColor: '#000', time: 60, msgId: 1 });
  stage.run(0.1);
  const before = isShown();
  EventMgr.raiseEvent('ROLE_DIE');
  expect([before, isShown()]).toEqual([true, false]);
});
