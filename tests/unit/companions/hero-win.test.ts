import { expect, test } from 'vitest';
import { serverPacket as says } from '../../../sandbox/server-packet';
import { HeroBagWin } from '../../../src/companions/hero/hero-bag-win';
import { HeroWin } from '../../../src/companions/hero/hero-win';
import { Config } from '../../../src/defs/config';
import { U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { itemActions } from '../../../src/items/info/actions/index';
import { itemButtons } from '../../../src/items/info/card-buttons';
import { sendAndTakeFromHeroBag } from '../../../src/items/lists/hero';
import { HeroDropItems } from '../../../src/items/net/requests';
import { getItemType } from '../../../src/items/rules/slots';
import { packet } from '../../../src/net/message';
import { deliver } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { stage } from '../stage';
import { toggleWindow, useCompanionWindows, viewOf } from './windows';

useCompanionWindows();

const { press, isShown } = viewOf('HeroWin');
const textsOf = (node: Node | null | undefined) => node?.findComponents(Label).map(({ text }) => text) ?? [];
const findWindow = <C>(name: 'HeroWin' | 'HeroBagWin', Main: new () => C) => {
  const window = Config.MainScene?.instanceOfMem(name)?.getComponent(Main);
  if (!window) throw new Error(`${name} is not open`);
  return window;
};

function callHero(seed: string, level = 40) {
  const world = enterWorld(seed, level);
  world.ask(CM.HEROLOGON);
  world.exchange();
  return world;
}
function openHeroWindow() {
  toggleWindow('HeroWin');
  stage.run(0.2);
  return findWindow('HeroWin', HeroWin);
}
const selectTab = (index: number) => press(`tabBarButton/${index}`);

test('the hero window shows current values, and 0 for those that the server has not sent', () => {
  callHero('numbers');
  for (const key of ['g_nHeroAntiMagic', 'g_nHeroHitPoint'] as const) Config[key] = undefined;
  const { stateContent, attrContent } = openHeroWindow();
  expect([isShown('equipView'), isShown('stateView')]).toEqual([true, false]);
  selectTab(2);
  const stateTexts = (row: number) => textsOf(stateContent.rowNode(row));
  expect([stateTexts(1), stateTexts(2)]).toEqual([
    ['等   级：    ', '40'],
    ['当前经验：', '0'],
  ]);
  expect(stateTexts(4)[1]).toMatch(/^(\d+) \/ \1$/);
  expect([stateContent.numItems, attrContent.numItems]).toEqual([9, 16]);
  deliver(packet(SM.HEROWINEXP, { record: 700 }));
  expect(stateTexts(2)[1]).toBe('700');
  selectTab(3);
  expect([8, 12].map((row) => textsOf(attrContent.rowNode(row))[1])).toEqual(['0%', '0']);
});

test('without a hero, the hero window shows no values', () => {
  enterWorld('alone').exchange();
  const { stateContent } = openHeroWindow();
  selectTab(2);
  expect([stateContent.numItems, isShown('stateView')]).toEqual([0, true]);
});

test('a tap on a skill of the hero switches it off and on, also on the server', () => {
  const { cut, exchange, role } = callHero('skills');
  const { skillContent } = openHeroWindow();
  selectTab(4);
  const serverKeys = () => role.parts?.companions.skills.map(({ key }) => key);
  const shownNames = () => [0, 1].map((row) => textsOf(skillContent.rowNode(row))[0]);
  expect(textsOf(skillContent.rowNode(0)).slice(1)).toEqual(['0级', '经验：（0/50）', '']);
  const [firstName, secondName] = shownNames();
  const tapSecondSkill = () => {
    const row = skillContent.rowNode(1);
    if (row) skillContent.onSelect?.({ node: row }, 1);
  };
  for (const [suffix, key] of [
    ['[已关闭]', 112],
    ['', 0],
  ] as const) {
    tapSecondSkill();
    exchange();
    expect(shownNames()).toEqual([firstName, secondName + suffix]);
    expect(serverKeys()).toEqual([0, key, 0, 0]);
    expect(textsOf(skillContent.rowNode(1)).at(-1)).toBe('');
  }
  tapSecondSkill();
  cut();
  expect(Config.g_myHero).toBeNull();
  exchange();
  expect(shownNames()).toEqual([firstName, secondName]);
  deliver(packet(SM.HERODELMAGIC, { record: Config.g_HeroMagicList[0]?.Def.wMagicId ?? 0 }));
  expect(shownNames()[0]).toBe(secondName);
});

test('the hero puts on a weapon from the player and is stronger at once', () => {
  const { world, exchange } = callHero('dressed');
  const { attrContent, equipView } = openHeroWindow();
  selectTab(3);
  const readAttack = () => textsOf(attrContent.rowNode(2))[1];
  const previousAttack = readAttack();
  world.carryOutOrders({ give: { items: { 赤炎刀: 1, 四象玉戒: 1 } } });
  exchange();
  const runAction = (actionName: string, list: typeof Config.g_BagItemsList, name = '赤炎刀') => {
    const item = list.find((other) => other?.s.Name === name);
    if (item) itemActions[actionName]?.({ item, slot: getItemType(item.s), count: 0 });
    exchange();
  };
  runAction('转给英雄', Config.g_BagItemsList);
  runAction('英雄装备', Config.g_HeroBagItemsList);
  expect(Config.g_HeroItemList[U_Type.WEAPON]?.s.Name).toBe('赤炎刀');
  expect(readAttack()).not.toBe(previousAttack);
  // Only the blade weighs on his hands, also when he tells his weights anew.
  world.advanceClock(1000);
  exchange();
  expect(Config.g_myHero?.m_Abil?.HandWeight).toBe(40);
  expect(equipView.equipScore.text).toMatch(/^装备评分：/);
  expect(Config.g_HeroBagItemsList.filter((one) => one).map((one) => one?.s.Name)).toEqual(['铁剑']);
  // This item belongs in a box that the hero doesn't have, so it stays in his bag.
  runAction('转给英雄', Config.g_BagItemsList, '四象玉戒');
  runAction('英雄装备', Config.g_HeroBagItemsList, '四象玉戒');
  expect(Config.g_HeroBagItemsList.some((one) => one?.s.Name === '四象玉戒')).toBe(true);
  const blade = Config.g_HeroItemList[U_Type.WEAPON];
  if (blade) deliver(says('HERODELITEM', { body: blade }));
  expect(Config.g_HeroItemList[U_Type.WEAPON]).toBeNull();
  // What the server puts into his bag is worn no more.
  const dress = Config.g_HeroItemList[U_Type.DRESS];
  deliver(packet(SM.HERODURACHANGE, { record: 5000, param: U_Type.DRESS, tag: 7000 }));
  expect(dress).toMatchObject({ Dura: 5000, DuraMax: 7000 });
  if (dress) deliver(says('HEROADDITEM', { body: dress }));
  expect(Config.g_HeroItemList[U_Type.DRESS]).toBeNull();
  // Nor does it stay in the player's bag.
  const ownItem = Config.g_BagItemsList.find((one) => one);
  if (ownItem) deliver(says('HEROADDITEM', { body: ownItem }));
  expect(Config.g_BagItemsList).not.toContain(ownItem);
});

test('after a lost connection, the hero window shows what he wears on the server', () => {
  const { cut, exchange } = callHero('cut');
  const { equipView } = openHeroWindow();
  const score = () => equipView.equipScore.text;
  const before = score();
  const weapon = Config.g_HeroItemList[U_Type.WEAPON];
  if (weapon) itemActions['英雄卸下']?.({ item: weapon, slot: U_Type.WEAPON, count: 0 });
  exchange(1, 0);
  cut();
  exchange();
  expect([Config.g_HeroItemList[U_Type.WEAPON], score() === before]).toEqual([undefined, false]);
});

test('the hero window shows the new values of an item that he wears', () => {
  callHero('improved');
  const { equipView } = openHeroWindow();
  const previousScore = equipView.equipScore.text;
  const weapon = Config.g_HeroItemList[U_Type.WEAPON];
  if (weapon) deliver(says('HEROUPDATEITEM', { body: { ...weapon, s: { ...weapon.s, MaxDC: 99 } } }));
  expect(equipView.equipScore.text).not.toBe(previousScore);
});

test('the bag of the hero counts a stack once and forgets an item that the server deletes', () => {
  const { world, exchange } = callHero('bag');
  toggleWindow('HeroBagWin');
  stage.run(0.1);
  const window = findWindow('HeroBagWin', HeroBagWin);
  expect(window.count.text).toBe('0/40');
  world.carryOutOrders({ give: { items: { 狼牙: 5 } } });
  exchange();
  const fangs = Config.g_BagItemsList.find((one) => one?.s.Name === '狼牙');
  if (fangs) itemActions['转给英雄']?.({ item: fangs, slot: -1, count: 0 });
  exchange();
  const locks = () =>
    window.ScrollView.findComponents(Sprite).filter(({ image }) => image === 'BagWin/lock_img.png').length;
  expect([window.count.text, locks()]).toEqual(['1/40', 8]);
  deliver(says('HEROBAGCOUNT', { param: 44 }));
  expect([window.count.text, locks()]).toEqual(['1/44', 4]);
  // A tap on it offers what one does with the hero's things.
  window.ScrollView.children[0]?.emit('touch-end', {} as never);
  expect(fangs && itemButtons(fangs).captions).toContain('英雄叠加');
  // What the server has deleted meanwhile doesn't come back with a refusal.
  if (fangs) {
    sendAndTakeFromHeroBag(fangs, HeroDropItems(fangs, 1));
    deliver(
      says('HERODELITEMS', { body: [{ name: '狼牙', id: fangs.MakeIndex }] }),
      packet(SM.HERODROPITEM_FAIL, { record: fangs.MakeIndex }),
    );
  }
  expect(window.count.text).toBe('0/44');
});
