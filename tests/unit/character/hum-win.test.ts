import { expect, test } from 'vitest';
import { HumWin } from '../../../src/character/hum-win/hum-win';
import { Config } from '../../../src/defs/config';
import { U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { HumEquipItem } from '../../../src/items/doll/hum-equip-item';
import { itemActions } from '../../../src/items/info/actions/index';
import { itemButtons } from '../../../src/items/info/card-buttons';
import { equipmentItems, toUnloadEquip } from '../../../src/items/item-moves';
import { delMagic, isPassiveSkill } from '../../../src/items/lists/skills';
import { packet } from '../../../src/net/message';
import { clearPad, upDataSkillView } from '../../../src/scene/skill-setup/placing';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { deliver } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { stage } from '../stage';
import { openWindow, useCharacter } from './own-character';

useCharacter();

const PAGE_NAMES = ['equipView', 'fashionView', 'stateView', 'attrView', 'titleView', 'skillView'];
const visiblePages = ({ node }: { node: Node }) => PAGE_NAMES.filter((page) => node.child(page)?.active);
const textsOf = (node: Node | null) => node?.findComponents(Label).map(({ text }) => text) ?? [];
const pressButton = (node: Node | null) => node?.getComponent(Button)?.onClick?.();

test('the character window reopens on its last tab, and the server can switch to another one', () => {
  enterWorld('tabs').exchange();
  let window = openWindow('HumWin', HumWin);
  expect([visiblePages(window), Config.MainScene?.openHumTab]).toEqual([['equipView'], 1]);
  window.showTab(4);
  expect(visiblePages(window)).toEqual(['attrView']);
  Config.MainScene?.closeWindow('HumWin');
  window = openWindow('HumWin', HumWin);
  expect(visiblePages(window)).toEqual(['attrView']);
  EventMgr.raiseEvent('SHOW_HUM_TAB', 5);
  expect(visiblePages(window)).toEqual(['titleView']);
  window.showTab(9);
  expect(visiblePages(window)).toEqual(['titleView']);
  window.onState_skill();
  expect([visiblePages(window), Config.MainScene?.openHumTab]).toEqual([['skillView'], 5]);
  window.showTab(5);
  expect(visiblePages(window)).toEqual(['titleView']);
});

test('the character window shows the name, guild and power of the player', () => {
  enterWorld('head').exchange();
  Object.assign(ObjectRole.own ?? {}, { labels: { text: '青溪勇士\n青云' }, grildname: '烟雨楼/掌门人' });
  const window = openWindow('HumWin', HumWin);
  EventMgr.raiseEvent('UPDATE_POWERNUM', 421);
  const head = [window.userName, window.guildName, window.fight_num];
  expect(head.map(({ text }) => text)).toEqual(['青云', '烟雨楼', '421']);
  EventMgr.raiseEvent('UPDATE_HUMWIN_GUILDNAME', '听风阁');
  expect(window.guildName.text).toBe('听风阁');
});

test('the character window shows current values on the tabs for state and attributes', () => {
  enterWorld('numbers').exchange();
  const window = openWindow('HumWin', HumWin);
  Object.assign(ObjectRole.own?.m_Abil ?? {}, { HP: 123_456, MaxHP: 200_000_000, Level: 0 });
  Config.g_nMyAntiMagic = 3;
  EventMgr.raiseEvent('UPDATEHUM');
  window.showTab(3);
  expect(textsOf(window.stateContent.node)).toEqual(expect.arrayContaining(['战士', '12万 / 2亿', '0']));
  window.showTab(4);
  expect(textsOf(window.attrContent.node)).toEqual(expect.arrayContaining(['魔法躲避:', '30%']));
});

/** Left and right end of what a label shows. */
const sidesOf = ({ node }: Label) => [node.left, node.right].map((x) => node.toWorld({ x, y: 0 }).x);

test('long names and high numbers do not overlap other texts in the character window', () => {
  enterWorld('long').exchange();
  const labels = { text: '十四个字的名字也要放得下才行' };
  Object.assign(ObjectRole.own ?? {}, { labels, grildname: '天下第一行会天下第一/掌门人' });
  const window = openWindow('HumWin', HumWin);
  Object.assign(ObjectRole.own?.m_Abil ?? {}, { DC: 123_456, MaxDC: 123_456 });
  window.showTab(4);
  const words = window.attrContent.node.findComponents(Label);
  const power = words.findIndex(({ text }) => text === '123456 - 123456');
  const rows = [[window.userName, window.guildName, window.fight_num], words.slice(power - 1, power + 1)];
  for (const row of rows) {
    const sides = row.flatMap(sidesOf);
    expect(sides).toEqual(sides.toSorted((a, b) => a - b));
  }
});

test('the button of a locked jewellery box unlocks it first, then opens and closes it', () => {
  const world = enterWorld('casket');
  world.exchange();
  const window = openWindow('HumWin', HumWin);
  const button = window.node.find('equipView/item_box1');
  expect(button?.grey).toBe(true);
  pressButton(button);
  expect(Config.MainScene?.openShouShi).toBe(false);
  world.exchange();
  expect(button?.grey).toBe(false);
  // News about his hero's fashion changes nothing of this.
  deliver(packet(SM.SHOWFASHION, { tag: 1, series: 1 }));
  expect(button?.active).toBe(true);
  pressButton(button);
  expect(Config.MainScene?.openShouShi).toBe(true);
  pressButton(button);
  expect(Config.MainScene?.openShouShi).toBe(false);
  pressButton(window.node.find('equipView/item_box2'));
  expect(Config.MainScene?.isOpen('ShousWin')).toBe(true);
});

test('an item can be taken off while another one is being put on', () => {
  const world = enterWorld('both at once');
  world.world.carryOutOrders({ give: { items: { 圆盾: 1 } } });
  world.exchange();
  openWindow('HumWin', HumWin);
  const shield = Config.g_BagItemsList.find((it) => it?.s.Name === '圆盾');
  const helmet = Config.g_UserItemList[U_Type.HELMET];
  if (!shield || !helmet) throw new Error('nothing to wear');
  equipmentItems(shield, U_Type.SHIELD);
  toUnloadEquip(helmet, U_Type.HELMET);
  world.exchange();
  expect(Config.g_UserItemList[U_Type.SHIELD]?.s.Name).toBe('圆盾');
  expect(Config.g_UserItemList[U_Type.HELMET]).toBeNull();
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('the fashion checkbox shows the state on the server, even after a refused change', () => {
  const { faults, exchange } = enterWorld('fashion');
  exchange();
  const window = openWindow('HumWin', HumWin);
  window.showTab(2);
  stage.run(0.2);
  const { fashionToggle } = window.humFashionView;
  const before = fashionToggle.isChecked;
  const turn = () => {
    fashionToggle.isChecked = !fashionToggle.isChecked;
    exchange();
    return fashionToggle.isChecked;
  };
  faults.refuseRequests([CM.SHOWFASHION], { times: 1 });
  expect([turn(), turn()]).toEqual([before, !before]);
});

test('after a lost connection, the doll wears what the player wears on the server', () => {
  const world = enterWorld('cut');
  world.exchange();
  const { humEquipView } = openWindow('HumWin', HumWin);
  const belt = Config.g_UserItemList[U_Type.BELT];
  if (!belt) throw new Error('no belt');
  toUnloadEquip(belt, U_Type.BELT);
  world.exchange(1, 0);
  world.cut();
  world.exchange();
  const cell = humEquipView.doll.node.find(`cells/${U_Type.BELT}/${U_Type.BELT}`)?.getComponent(HumEquipItem);
  expect([cell?.equip_data, Config.g_UserItemList[U_Type.BELT]]).toEqual([null, null]);
});

test('the jewellery box changes only after the server has agreed', () => {
  const world = enterWorld('jewels');
  world.world.carryOutOrders({ give: { items: { 四象玉戒: 1 } } });
  world.exchange();
  const jewel = Config.g_BagItemsList.find((it) => it?.s.Name === '四象玉戒');
  const box = Config.MainScene?.open('ShouShiWin');
  if (!jewel) throw new Error('no jewel');
  equipmentItems(jewel, U_Type.JEWELRY4);
  const held = () =>
    box
      ?.descendant(`${U_Type.JEWELRY4}`)
      ?.findComponents(Object)
      .map((one) => Reflect.get(one, 'equip_data')?.s.Name);
  expect(held()).not.toContain('四象玉戒');
  world.exchange();
  expect(held()).toContain('四象玉戒');
  world.faults.refuseRequests([CM.TAKEOFFITEM], {});
  toUnloadEquip(jewel, U_Type.JEWELRY4);
  world.exchange();
  expect(held()).toContain('四象玉戒');
});

test('a skill row keeps the level from when it was added, and removed titles disappear', () => {
  enterWorld('lists').exchange();
  const window = openWindow('HumWin', HumWin);
  window.showTab(6);
  const [skill] = Config.g_UserMagicList;
  if (!skill) throw new Error('nothing learned');
  const level = `${skill.Level}级`;
  skill.Level = 1;
  EventMgr.raiseEvent('MAGIC_REFRESH');
  expect(textsOf(window.humSkillView.skillContent.rowNode(0))).toContain(level);

  window.showTab(5);
  const [first, second] = Config.g_IconCList;
  Config.g_IconCList = Config.g_IconCList.slice(1);
  EventMgr.raiseEvent('UPDATEHUMICON');
  stage.run(0.1);
  const rows = textsOf(window.titleView.titleContent.node);
  expect([rows.includes(first?.s.Name ?? ''), rows[0]]).toEqual([false, second?.s.Name]);
});

test('the selected skill stays selected when the one above it is removed', () => {
  enterWorld('removed').exchange();
  const window = openWindow('HumWin', HumWin);
  window.showTab(6);
  const { skillContent } = window.humSkillView;
  skillContent.onSelect?.({ node: window.node }, 1);
  delMagic(Config.g_UserMagicList[0]?.Def.wMagicId ?? 0);
  expect([0, 1].map((index) => skillContent.rowNode(index)?.child('chosen')?.active)).toEqual([true, false]);
});

test('the skill tab shows in which slots of the skill pad the skills are now', () => {
  enterWorld('slots').exchange();
  const window = openWindow('HumWin', HumWin);
  window.showTab(6);
  const index = Config.g_UserMagicList.findIndex(({ Def }) => !isPassiveSkill(Def.sMagicName));
  const skill = Config.g_UserMagicList[index];
  if (!skill) throw new Error('nothing learned');
  const shownSlot = () =>
    textsOf(window.humSkillView.skillContent.rowNode(index)).filter((text) => text.startsWith('NO.'));
  for (const slot of [4, 1]) {
    upDataSkillView(skill, slot);
    expect(shownSlot()).toEqual([`NO.${slot + 1}`]);
  }
  clearPad();
  expect(shownSlot()).toEqual([]);
});

test('a tapped skill is selected, and a tapped title can be put on and taken off', () => {
  const { exchange } = enterWorld('tapped');
  exchange();
  const window = openWindow('HumWin', HumWin);
  const row = { node: window.node };
  window.showTab(6);
  window.humSkillView.skillContent.onSelect?.(row, 1);
  expect(Config.g_MoveSkill).toBe(Config.g_UserMagicList[1]);

  /** Presses the first button of the card. Returns the name of the title that is worn then. */
  const press = () => {
    const { Items: item } = Config.g_MoveItems;
    const [word = ''] = item ? itemButtons(item).captions : [];
    if (item) itemActions[word]?.({ item, slot: Config.g_SelectIndex, count: 0 });
    exchange();
    return Config.g_UserItemList[U_Type.ICON]?.s.Name;
  };
  window.showTab(5);
  const title = Config.g_IconCList[1]?.s.Name ?? 'none';
  window.titleView.titleContent.onSelect?.(row, 1);
  expect(press()).toBe(title);
  window.titleView.onClickShowTitle();
  expect(press()).toBeUndefined();
});

test('the jewellery box stays in front of the character window and beside the bag', () => {
  enterWorld('boxes').exchange();
  const window = openWindow('HumWin', HumWin);
  const box = Config.MainScene?.open('ShouShiWin');
  const isBefore = () => (box?.siblingIndex ?? -1) > window.node.siblingIndex;
  const bag = Config.MainScene?.open('BagWin');
  if (!box || !bag) throw new Error('not open');
  const isCovered = box.x + box.width / 2 > bag.x - bag.width / 2;
  window.node.emit('touch-start', {} as never);
  expect([isBefore(), isCovered]).toEqual([true, false]);
  expect(window.node.siblingIndex).toBeGreaterThan(bag.siblingIndex);
  Config.MainScene?.closeWindow('HumWin');
  const reopenedWindow = openWindow('HumWin', HumWin);
  expect(box.siblingIndex).toBeGreaterThan(reopenedWindow.node.siblingIndex);
});
