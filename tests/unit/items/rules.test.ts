import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { TItemScoreRecord } from '../../../src/defs/records/item-score';
import { isShowArrow, scoreComparison } from '../../../src/items/rules/better-item';
import { getDuraStr } from '../../../src/items/rules/durability';
import { getItemScore } from '../../../src/items/rules/score';
import { suitUseItemCnt } from '../../../src/items/rules/sets';
import { getItemType, getItemTypeEx } from '../../../src/items/rules/slots';
import {
  checkDrugItemCanBeStacked,
  checkItemCanBreakUp,
  checkMaterialItemCanBeStacked,
  getTypeCount,
  stackCount,
} from '../../../src/items/rules/stacks';
import { checkEquipItem } from '../../../src/items/rules/wearing';
import { _MAKELONG } from '../../../src/net/words';
import { createItem, setOwnActor, useBelongings } from './belongings';

useBelongings();

test.each([
  ['a ring blessed for place 3 is worn in that slot of the god-bless bag', { StdMode: 22, Expand1: 3, OverLap: 5 }, 42],
  ['a ring for place 3 of the jewellery box is worn in that slot', { StdMode: 22, Expand1: 3, OverLap: 2 }, 32],
  [
    'a ring for any place of the jewellery box can be worn in all its slots',
    { StdMode: 22, Expand1: 0, OverLap: 2 },
    209,
  ],
  [
    'a ring for a place that the jewellery box does not have is worn on the hand',
    { StdMode: 22, Expand1: 9, OverLap: 2 },
    7,
  ],
  ['a necklace for the god-bless bag is worn in its first slot', { StdMode: 19, Expand1: 5, OverLap: 4 }, 40],
  ['a necklace that also fits the jewellery box is worn around the neck', { StdMode: 19, OverLap: 3 }, 3],
  ['a helmet for any place can be worn in several slots', { StdMode: 15, OverLap: 7 }, 208],
  ['a fishing rod is worn in the weapon slot', { StdMode: 95 }, 1],
  ['bait is worn in the amulet slot', { StdMode: 96 }, 9],
  ['an experience orb cannot be worn', { StdMode: 49 }, -1],
])('%s', (_case, s, slot) => {
  expect(getItemType(createItem(s).s)).toBe(slot);
  if (slot === 208) expect(getItemTypeEx(createItem(s).s)).toBe(4);
});

const SWORD = 1;
const BOOTS = 11;
test.each([
  ['a weapon above the weight limit for hands cannot be worn', { StdMode: 5, Weight: 51 }, SWORD, false],
  [
    'a weapon within the weight limit for hands can be worn, whatever else is worn',
    { StdMode: 5, Weight: 50 },
    SWORD,
    true,
  ],
  ['boots above the total weight limit cannot be worn', { StdMode: 28, Weight: 11 }, BOOTS, false],
  ['boots just within the total weight limit can be worn', { StdMode: 28, Weight: 10 }, BOOTS, true],
  ['a new dress is weighed without the one that it replaces', { StdMode: 10, Weight: 100 }, 0, true],
  ['a man cannot wear a dress for women', { StdMode: 11 }, 0, false],
  ['a broken hat cannot be worn', { StdMode: 16, AniCount: 2 }, 13, false],
  [
    'a warrior with 30 attack can wear an item for warriors with 30 attack',
    { Need: 11, NeedLevel: _MAKELONG(0, 30) },
    SWORD,
    true,
  ],
  ['a warrior cannot wear an item for wizards', { Need: 11, NeedLevel: _MAKELONG(1, 10) }, SWORD, false],
  [
    'a player who was never reborn cannot wear an item for the reborn',
    { Need: 40, NeedLevel: _MAKELONG(1, 10) },
    SWORD,
    false,
  ],
  ['a guild member can wear an item for guild members', { Need: 6 }, SWORD, true],
  ['a guild member cannot wear an item for guild leaders', { Need: 60 }, SWORD, false],
  ['an item for VIP members cannot be worn', { Need: 8 }, SWORD, false],
  ['an item with a time limit can be worn', { Need: 101, NeedLevel: 3600 }, SWORD, true],
])('%s', (_case, s, slot, canWear) => {
  setOwnActor({ MaxDC: 30 });
  Config.G_Guild_Name = '青云阁';
  Config.g_UserItemList[0] = createItem({ Weight: 90 });
  Config.g_UserItemList[SWORD] = createItem({ Weight: 40 });
  expect(checkEquipItem(createItem(s), slot)).toBe(canWear);
});

test('a level that the server sends separately decides what the player can wear', () => {
  const sword = createItem({ StdMode: 5, NeedLevel: 35 });
  expect(checkEquipItem(sword, SWORD)).toBe(false);
  Config.g_rolelevel = 35;
  expect(checkEquipItem(sword, SWORD)).toBe(true);
});

const ore = { StdMode: 40, Reserved: 1, Reserved1: 2 };
const potion = { StdMode: 0, Source: 5 };
test.each([
  ['six pieces of material form a stack', ore, 5, [true, true, false, true, 6]],
  ['a single piece of material can join a stack but cannot be split', ore, 0, [false, true, false, false, 1]],
  ['five potions form a stack of potions', potion, 5, [false, false, true, true, 5]],
  [
    'six experience scrolls form a stack of material',
    { ...ore, StdMode: 31, Name: '经验卷轴(大)' },
    5,
    [true, true, false, true, 6],
  ],
  ['a sword cannot be stacked', { StdMode: 5, Reserved: 1, Reserved1: 2 }, 5, [false, false, false, false, 1]],
])('%s', (_case, s, Dura, expected) => {
  const it = createItem(s, { Dura });
  const isMaterial = [checkMaterialItemCanBeStacked(it), checkMaterialItemCanBeStacked(it, true)];
  expect([...isMaterial, checkDrugItemCanBeStacked(it), checkItemCanBreakUp(it), stackCount(it)]).toEqual(expected);
});

test('similar items in the bag are counted by their pieces or remaining uses', () => {
  const scroll = { StdMode: 2, Shape: 3 };
  const [ten, four] = [createItem(potion, { Dura: 10, DuraMax: 20 }), createItem(potion, { Dura: 4, DuraMax: 20 })];
  const used = createItem(scroll, { Dura: 250 });
  Config.g_BagItemsList = [ten, null, four, used, createItem({ ...scroll, Shape: 1 })];
  expect([getTypeCount(ten), getTypeCount(used)]).toEqual([14, 3]);
});

test('durability is shown in rounded points', () => {
  expect([getDuraStr(1500, 2000, 1000), getDuraStr(1499, 3000, 1000)]).toEqual(['2/2', '1/3']);
});

test('a second worn ring of the same name counts only if the set contains two of them', () => {
  Config.g_UserItemList[7] = createItem({ Name: '玉戒' });
  Config.g_UserItemList[8] = createItem({ Name: '玉戒' });
  expect([suitUseItemCnt('玉戒|250/玉戒|玉镯', false), suitUseItemCnt('玉戒', false)]).toEqual([2, 1]);
});

const weights = (values: Parameters<typeof TItemScoreRecord.write>[0]) => {
  Config.g_ItemScoreRecord = TItemScoreRecord.read(TItemScoreRecord.write({ BoOpen: 1, ...values }));
};

test('item scores are exact even beyond the range of safe integers', () => {
  const most = 2 ** 31 - 1;
  weights({ DC: most, MaxDC: 1 });
  expect(getItemScore(createItem({ StdMode: 5, DC: most, MaxDC: 1 }))).toBe(4611686014132420610n);
});

test.each([
  ['a necklace uses the weights for its own attributes', { StdMode: 19, MaxAC: 2, MaxMAC: 3 }, 80n],
  ['a helmet uses the weights for defence', { StdMode: 15, MaxAC: 2, MaxMAC: 3 }, 2n],
  [
    'extra attributes and special powers are added',
    { StdMode: 15, NewValue: [3, 0, 0], AniCount: 161 },
    3n * 7n + 500n,
  ],
  ['a potion gets the score that the server lists for its name', { StdMode: 0, Name: '金阳露', MaxAC: 9 }, 12n],
])('item score: %s', (_case, s, score) => {
  weights({ AntiMC: 10, Lucky: 20, MaxAC: 1, Crit: 7, ADDHurt: -9, Paralysis: 200, Revival: 300, boItemBaseScore: 1 });
  Config.g_EquipScoreList = ['1,金阳露,12', '2,金阳露,99'];
  expect(getItemScore(createItem(s))).toBe(score);
});

test("the extra score of a single item counts even without the server's weights", () => {
  const it = createItem();
  Config.g_EquipScoreExList = [5, 9].map((iExtItemScore) => ({ MakeIndex: it.MakeIndex, stdIndex: 0, iExtItemScore }));
  expect([getItemScore(it), scoreComparison(it)]).toEqual([5n, false]);
});

test('a ring is compared with both worn rings, or with the one in its jewellery box slot', () => {
  weights({ MaxDC: 1 });
  const ring = (MaxDC: number, more = {}) => createItem({ StdMode: 22, MaxDC, ...more });
  Config.g_UserItemList[7] = ring(5);
  Config.g_UserItemList[8] = ring(3);
  Config.g_UserItemList[32] = ring(9);
  expect([3, 4].map((MaxDC) => scoreComparison(ring(MaxDC)))).toEqual([false, true]);
  expect([9, 10].map((MaxDC) => scoreComparison(ring(MaxDC, { OverLap: 2, Expand1: 3 })))).toEqual([false, true]);
});

const WIZARD = { btJob: 1 };
test.each([
  ['more magic is better for a wizard, whatever the score', WIZARD, { MaxMC: 3 }, true],
  ['less magic is worse for a wizard, whatever the attack', WIZARD, { MaxMC: 1, MaxDC: 99 }, false],
  ['with equal magic, more attack is better', WIZARD, { MaxMC: 2, MaxDC: 6 }, true],
  ['with equal magic and attack, a higher score is better', WIZARD, { MaxMC: 2, MaxDC: 5, HP: 1 }, true],
  ['with equal scores too, a heavier item is better', WIZARD, { MaxMC: 2, MaxDC: 5, Weight: 2 }, true],
  ['an item without any advantage is not better', WIZARD, { MaxMC: 2, MaxDC: 5 }, false],
  ['an item for another job is not better', {}, { MaxDC: 99, Need: 10, NeedLevel: _MAKELONG(1, 1) }, false],
  ['an item for the other gender is not better', {}, { StdMode: 11, MaxDC: 99 }, false],
])('comparing items by job: %s', (_case, look, s, isBetter) => {
  setOwnActor({}, look);
  weights({ MaxDC: 1, MaxHP: 1, boJobShowItemScore: 1 });
  Config.g_UserItemList[7] = createItem({ StdMode: 22, MaxMC: 2, MaxDC: 5, Weight: 1 });
  expect(isShowArrow(7, createItem({ StdMode: 22, ...s }))).toBe(isBetter);
});
