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
import { variants } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { prefab, prefabs } from '../../../src/engine/tree/prefab';
import { sendmessage } from '../../../src/net/send';
import { gameScene } from '../../../src/scene/game-scene';
import { companionOrders } from '../../../src/scene/hud/companion-orders';
import { makeDeal } from '../../../src/trade/deal/make-deal';
import { alertPrefab, deleteAlertWin, onShowTip } from '../../../src/ui/alert';
import { loginSceneProgressBar } from '../../../src/ui/login-scene-progress-bar';
import { showToast, toastPrefab } from '../../../src/ui/messages/toast';
import { windowRows } from '../../../src/ui/windows';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { addActor, takeActors } from '../../../src/world/registry/object-list';
import { item } from '../items/belongings';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';
import { asked, openGate, useFakeWorld } from './world-stage';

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
  windowRows.add([{ prefab: prefab('prefab/Mail', { name: 'Mail' }, Notes), key: 'KeyN' }, makeDeal]);
});

beforeEach(() => {
  variants.clear();
  takeActors(() => true);
  director.loadScene('GameScene');
  stage.run(6);
  openGate();
});

const part = (name: string) => {
  const found = director.find('Canvas/UIMain')?.descendant(name);
  if (!found) throw new Error(`no ${name}`);
  return found;
};
const words = (name: string) => part(name).get(Label)?.text;
const press = (name: string) => part(name).get(Button)?.clicked?.();
const requests = () => asked.splice(0).map(({ ident }) => ident);

/** Adds an actor to the map. */
function meet(id: number, type: number, name: string, inner = name) {
  const actor = new Node('actor').add(ObjectRole);
  Object.assign(actor, {
    data: { record: id },
    type,
    labels: { text: name, cur_name: inner, visibleObjectBlood() {} },
  });
  addActor(actor);
  return actor;
}

// ---- drugs

const potion = item({ Name: '小红药', StdMode: 0, Looks: 1 }, { MakeIndex: 5, Dura: 1 });

function fillBar(bag: boolean) {
  Config.g_DrugItemsList[0] = potion;
  Config.g_BagItemsList[3] = bag ? potion : null;
}

test.each([
  ['is ignored after 800 ms', 800, true, 1],
  ['is ignored after 1200 ms if the first has no answer yet', 1200, false, 1],
  ['drinks again after 1200 ms if the first was answered', 1200, true, 2],
])('a second press on a potion %s', (_case, gap, isAnswered, count) => {
  fillBar(true);
  press('Drug_0');
  // Something else is found meanwhile. The potion keeps its slot, although it has left the bag.
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  expect(Config.g_DrugItemsList[0]).toBe(potion);
  if (isAnswered) releasePlayer('item');
  Config.g_BagItemsList[4] = item({ Name: '小红药', StdMode: 0 }, { MakeIndex: 6 });
  stage.run(gap / 1000);
  press('Drug_0');
  expect(requests()).toEqual(Array(count).fill('EAT'));
});

test('a potion whose request cannot be sent does not block the use of other items', () => {
  fillBar(false);
  press('Drug_0');
  expect([requests(), Config.CanUserItem]).toEqual([[], true]);
  fillBar(true);
  sendmessage.clsocket = null;
  stage.run(1.1);
  press('Drug_0');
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
  expect([Config.autohookstate, requests()]).toEqual([is, said]);
});

test('starting automatic fighting dismounts the player; a second press within 300 ms is ignored', () => {
  meet(9, OBJECT_Type.PLAYER, '云中鹤');
  Config.lockingID = 9;
  ObjectRole.own = meet(1, OBJECT_Type.PLAYER, '我');
  Object.defineProperty(ObjectRole.own, 'rides', { value: true });
  const states = [0, 0.2, 0.31].map((wait) => {
    stage.run(wait);
    press('btn_autohook');
    return Config.autohookstate;
  });
  expect([states, requests(), Config.lockingID]).toEqual([[true, true, false], ['SAY', 'GUI', 'GUI'], 0]);
});

// ---- keys

const key = (code: string, more: Partial<KeyboardEvent> = {}) => {
  input.emit('key-down', { code, ...more } as KeyboardEvent);
  input.emit('key-up', { code, ...more } as KeyboardEvent);
};
const isOpen = (name: string) => director.find(`Canvas/UIBox/${name}`) !== null;

test('hot keys do nothing while the player types or has to answer a question', () => {
  fillBar(true);
  EditBox.focused = new EditBox();
  for (const code of ['Digit1', 'KeyT', 'KeyN']) key(code);
  EditBox.focused = null;
  onShowTip('确定？', 2);
  stage.run(0.1);
  for (const code of ['Digit1', 'KeyT', 'KeyN']) key(code);
  deleteAlertWin();
  // A key that was pressed in a text field and is released on the map, then a shortcut of the browser. Neither counts.
  input.emit('key-up', { code: 'KeyT' } as KeyboardEvent);
  key('KeyN', { ctrlKey: true });
  // Ctrl is let go first, and the key repeats itself meanwhile.
  input.emit('key-down', { code: 'KeyN', ctrlKey: true } as KeyboardEvent);
  input.emit('key-down', { code: 'KeyN', repeat: true } as KeyboardEvent);
  input.emit('key-up', { code: 'KeyN' } as KeyboardEvent);
  expect([requests(), isOpen('Mail')]).toEqual([[], false]);
  for (const code of ['Digit1', 'KeyT', 'KeyN', 'Numpad1']) key(code);
  expect([requests(), isOpen('Mail')]).toEqual([['EAT', 'DEALTRY'], true]);
});

test.each([
  ['while the player types, the next keys are not hot keys', () => {}, false],
  ['after Enter, the next keys are hot keys', (box: EditBox) => box.enter(), true],
  [
    'after Enter and one more digit, the next keys are not hot keys',
    (box: EditBox) => [box.enter(), box.typed('50')],
    false,
  ],
  ['after the player has left its text field, the next keys are hot keys', (box: EditBox) => box.blur(), true],
])('when a form closes %s', (_case, before, isMeant) => {
  fillBar(true);
  const window = director.root.addChild(new Node('window'));
  const box = window.addChild(new Node('amount')).add(EditBox);
  box.entered = () => {};
  box.focus();
  box.typed('5');
  before(box);
  window.destroy();
  for (const code of ['Digit1', 'KeyN']) key(code);
  expect([requests(), isOpen('Mail')]).toEqual([isMeant ? ['EAT'] : [], isMeant]);
  stage.run(1.1);
  if (!isMeant) key('Digit1');
  expect(requests()).toEqual(isMeant ? [] : ['EAT']);
});

// ---- the target

test.each([
  [OBJECT_Type.MONSTER, '称号\n山狼', '', ['山狼', '???', '100%'], false],
  [OBJECT_Type.MONSTER, '', 'MainDoor01', ['城门', '???', '100%'], false],
  [OBJECT_Type.PLAYER, '行会\n云中鹤', '', ['云中鹤', '???', '100%'], true],
])(
  'the target panel describes a target of type %d called %j (internal name %j)',
  (type, name, inner, shown, hasMenu) => {
    meet(9, type, name, inner);
    Config.lockingID = 9;
    EventMgr.raiseEvent('show_target_head', true);
    press('target_head');
    expect(['target_name', 'target_level', 'target_hpNum'].map(words)).toEqual(shown);
    expect(part('target_menu').active).toBe(hasMenu);
    EventMgr.raiseEvent('updateTargetHp', [1, 300]);
    expect([words('target_hpNum'), part('target_hpBar').scaleX]).toEqual(['1%', 0]);
    // The menu would name the former target and act on the new one.
    EventMgr.raiseEvent('show_target_head', true);
    expect(part('target_menu').active).toBe(false);
  },
);

test('each entry in the menu of a targeted player works, and does nothing once he is gone', () => {
  meet(9, OBJECT_Type.PLAYER, '云中鹤');
  Config.lockingID = 9;
  press('target_head');
  const entries = ['menu_info', 'menu_friend', 'menu_team', 'menu_guild'];
  for (const entry of entries) press(entry);
  Config.G_Team_Grop_List = ['我', '他'];
  press('menu_team');
  const drafts: string[] = [];
  EventMgr.addEventListener('SHOW_CHAT_DLG', ({ name }) => drafts.push(name));
  press('menu_chat');
  // Without the slash, everybody would read the whisper.
  expect(drafts).toEqual(['/云中鹤 ']);
  expect(requests()).toEqual(['QUERYUSERSTATE', 'FRIENDS', 'CREATEGROUP', 'GUILDOPERATE', 'ADDGROUPMEMBER']);
  const shield = () => part('menu_shield').child('word')?.get(Label)?.text;
  const seen = [shield()];
  for (const _press of [1, 2]) {
    press('menu_shield');
    seen.push(`${shield()} ${Config.G_PRIVATE_CHAT_list}`);
  }
  expect(seen).toEqual(['屏敝发言', '解除发言 云中鹤', '屏敝发言 ']);
  takeActors(() => true);
  for (const entry of [...entries, 'menu_chat', 'menu_shield']) press(entry);
  expect([requests(), drafts.length, Config.G_PRIVATE_CHAT_list]).toEqual([[], 1, []]);
});

test('the pet is sent to the target of the player, and gets no order without a target', () => {
  meet(9, OBJECT_Type.MONSTER, '山狼');
  Config.lockingID = 9;
  press('pet_lock');
  press('btn_lock');
  press('pet_lock');
  expect(asked.map(({ ident, record }) => `${ident} ${record}`)).toEqual(['SLAVETARGET 9']);
});

test('the hero target button alternates between its two orders', () => {
  meet(9, OBJECT_Type.MONSTER, '山狼');
  Object.assign(Config, { lockingID: 9, g_HeroLockType: 0, g_myHero: { id: 5 } });
  for (const _press of [1, 2, 3]) companionOrders.heroLock();
  expect(asked.map(({ record, series }) => [record, series])).toEqual([0, 1, 0].map((type) => [9, type]));
});

test('the horse button mounts and dismounts, and the pick-up button starts automatic pick-up', () => {
  ObjectRole.own = meet(1, OBJECT_Type.PLAYER, '我');
  for (const value of [false, true]) {
    Object.defineProperty(ObjectRole.own, 'rides', { value, configurable: true });
    press('btn_get_item');
  }
  expect(asked.map(({ text }) => text)).toEqual(['@骑马', '@下马']);
  press('auto_pick');
  expect(Config.autopickstate).toBe(true);
});

test('choosing an attack mode sends its number to the server', () => {
  for (const mode of ['atttype_all', 'atttype_peace', 'atttype_red']) press(mode);
  expect(asked.map(({ ident, record }) => `${ident} ${record}`)).toEqual([0, 1, 6].map((one) => `H5ATTACKMODE ${one}`));
});

// ---- buffs

test('the time of a buff goes on while its row is out of view', () => {
  const own = meet(1, OBJECT_Type.PLAYER, '我');
  Config.playerID = 1;
  const kind = { Name: '护体', Describe: '防御增加%s点', FileIndex: 0, StartIndex: 3 };
  Config.g_customItemAttr = { GameBuff: Array(9).fill(kind) };
  const seconds = [125, 60, 59, 0, 300, 300, 300, 300, 300, 300];
  own.buff_list = seconds.map((left, index) => [index, left, index]);
  own.buff_time = stage.clock.now();
  press('btn_selfbuff');
  expect(part('no_buff').active).toBe(true);
  own.isNewBuff = true;
  press('btn_selfbuff');
  expect(part('no_buff').active).toBe(false);
  const list = part('list_buffinfo').get(VirtualList);
  const rowAt = (index: number) =>
    ['describe', 'time'].map((name) => list?.rowOf(index)?.child(name)?.get(Label)?.text).join(' ');
  expect([list?.numItems, rowAt(0), rowAt(2)]).toEqual([8, '防御增加0点 2分5秒', '防御增加2点 0分59秒']);
  const colours = [1, 2].map((index) => list?.rowOf(index)?.child('time')?.get(Label)?.color);
  expect(colours).toEqual(['#2aff2f', '#ff2a2a']);
  list?.scrollTo(7);
  stage.run(10);
  expect(list?.rowOf(0)).toBeNull();
  list?.scrollTo(0);
  expect(rowAt(0)).toBe('防御增加0点 1分55秒');
  stage.run(2);
  EventMgr.raiseEvent('buffCountDown');
  expect(rowAt(0)).toBe('防御增加0点 1分53秒');
  press('btn_closebuff');
  expect([part('bg_buff').active, own.isNewBuff, Config.g_buffOnwerId]).toEqual([false, true, 0]);
});

// ---- rising hints

const rising = () => part('hintTXT').children.map((node) => node.get(Label)?.text);

test('hints appear one after another, and the oldest is dropped if more than seven wait', () => {
  for (let i = 1; i <= 9; i++) EventMgr.raiseEvent('item_hint', [`技${i}`, i, 2]);
  expect(rising()).toEqual(['技能 技1 增加熟练度 1']);
  stage.run(0.45);
  expect(rising()).toEqual(['技能 技1 增加熟练度 1', '技能 技4 增加熟练度 4']);
  stage.run(5);
  expect(rising()).toEqual([]);
});

test('hints show how much health, attributes and experience the character has gained', () => {
  const told: unknown[] = [];
  EventMgr.addEventListener('item_hint', (hint) => told.push(hint));
  const ability = { Level: 7, Exp: 50, MaxHP: 50, MaxDC: 5, DC: 2, MaxAC: 1, AC: 0 } as TAbility;
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', ability);
  ObjectRole.own = meet(1, OBJECT_Type.PLAYER, '我');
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
  const pad = part('markMainSKill');
  expect(pad.children.map(({ name }) => name)).toEqual(['MainSkill']);
  const [shown, away] = [part('mark1').x, part('mark2').x];
  press('btn_function');
  stage.run(0.2);
  press('btn_function');
  stage.run(0.5);
  expect([pad.x, part('markBtnList').x]).toEqual([away, shown]);
  director.resize(1400, 600);
  stage.run(0.05);
  expect([pad.x, part('markBtnList').x]).toEqual([part('mark2').x, part('mark4').x]);
  director.resize(1136, 600);
});

test('one button hides the panels of the main screen and shows them again', () => {
  let replays = 0;
  EventMgr.addEventListener('HEAD_SHOW', () => replays++);
  const groups = ['role_head', 'panel_node', 'MainTopMiniMap', 'funBtn', 'chat_node', 'RankButton'];
  const seen = [1, 2].map(() => {
    press('cleanUIBtn');
    return [...new Set(groups.map((name) => part(name).active)), replays];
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
