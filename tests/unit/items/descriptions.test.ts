import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../../src/defs/enums';
import { SM } from '../../../src/defs/ids';
import { rgbCode } from '../../../src/defs/palette';
import { TItemScoreRecord } from '../../../src/defs/records/item-score';
import { formatServerDate, msToServerDate } from '../../../src/defs/wire/server-date';
import { bind } from '../../../src/engine/bind';
import type { ItemInfoLine } from '../../../src/items/descriptions/info-line';
import { getItemInfo } from '../../../src/items/descriptions/item-info';
import { itemHost } from '../../../src/items/host';

import { packet } from '../../../src/net/message';
import { _MAKELONG } from '../../../src/net/words';
import { setSaveData } from '../../../src/res/loading/save-data';
import { createItem, deliver, setOwnActor, useBelongings } from './belongings';

useBelongings();
beforeEach(() => {
  setSaveData('g_ItemDesc', '');
  setOwnActor({ MaxDC: 20, MaxMC: 5 });
});

const COLOURS = new Map([
  ['#ffffff', ''],
  ['#00ff00', 'green '],
  ['#ff0000', 'red '],
  [Config.clLime, 'lime '],
  [Config.clAqua, 'aqua '],
  [Config.clGray, 'grey '],
  [Config.clYellow, 'yellow '],
  [Config.clWhite, 'white '],
]);
const nameOf = (hex: string) => COLOURS.get(hex) ?? `${hex} `;
/** The colour of a palette entry, as `told` writes it. */
const colour = (index: number) => nameOf(rgbCode.Get2RGB(index)).trim();
function told(one: ItemInfoLine): string {
  if ('stars' in one) return one.stars;
  if ('name' in one) return one.name === 'desc' ? `desc ${one.str}` : 'custom';
  return `${one.color === undefined ? 'plain ' : nameOf(one.color)}${one.text}`;
}
/** All lines after the item's name. */
const rest = (it: ReturnType<typeof createItem>, inspected = false) => getItemInfo(it, inspected).slice(1).map(told);

const upgraded = (...btValue: number[]) => ({ btValue });
test.each([
  [
    'a sword',
    {
      StdMode: 5,
      Weight: 12,
      DC: 3,
      MaxDC: 9,
      Source: -60,
      MaxAC: 2,
      MaxMAC: 12,
      AC: 1,
      MAC: 1,
      HP: 5,
      Need: 1,
      NeedLevel: 20,
      ...upgraded(2, 0, 0, 0, 1),
    },
    [
      '重量: 12',
      'red 持久: 3/10',
      'green 攻击: 3-9(+2)',
      '神圣: -10',
      '准确: +2',
      '攻击速度: +2',
      '幸运: +1',
      'green 诅咒: +1',
      'green 体力值: +5',
      'green 需要攻击: 20',
    ],
  ],
  [
    'a dress for wizards',
    { StdMode: 11, AC: 1, MaxAC: 2, MAC: 3, MaxMAC: 4, Need: 12, NeedLevel: _MAKELONG(1, 30), ...upgraded(0, 1) },
    ['重量: 0', 'red 持久: 3/10', '防御: 1-2', 'green 魔防: 3-4(+1)', 'red 所需职业: 法师', 'red 魔法所需：30'],
  ],
  [
    'a bracelet for warriors',
    { StdMode: 24, MaxAC: 2, MaxMAC: 1, MP: 4, Need: 10, NeedLevel: _MAKELONG(0, 50) },
    [
      '重量: 0',
      'red 持久: 3/10',
      '准确: +2',
      '敏捷: +1',
      'green 魔法值: 4',
      'green 所需职业: 战士',
      'green 所需等级: 50',
    ],
  ],
  [
    'a ring',
    { StdMode: 23, AC: 1, MAC: 2, MaxAC: 3, Need: 2, NeedLevel: 9, NewValue: [0, 4, ...new Array(9).fill(0), 7, 15] },
    [
      '重量: 0',
      'red 持久: 3/10',
      '攻击速度: +1',
      '攻击速度: -2',
      '毒物躲避: +30% ',
      'red 所需魔法: 9',
      'aqua 增加攻击伤害: 4%',
      'aqua 增加[雷电术]技能威力15%',
    ],
  ],
  ['an unidentified ring', { StdMode: 22, Shape: 131, DC: 1 }, ['????']],
  [
    'a title',
    { StdMode: 73, NeedLevel: 3600, MaxAC: 1, HP: 5 },
    ['plain 剩余时间: 1 小时 ', '防御: 0-1', 'green 体力值: 5'],
  ],
  ['a potion', { StdMode: 0, AC: 50, MAC: 30 }, ['重量: 0', 'green HP: +50', 'green MP: 30']],
  ['a book', { StdMode: 4, Shape: 1, DuraMax: 7 }, ['重量: 0', 'red 所需职业: 法师秘籍', 'red 所需等级: 7']],
  [
    'a wine',
    { StdMode: 60, Shape: 8, AC: 3, Reserved: 52, Need: 10 },
    ['重量: 0', 'green 容量: 3/10', '品质: 3', 'green 酒精度: 52°', '有强筋健骨之用，需酒量10方可饮用'],
  ],
  ['an amulet', { StdMode: 25, Shape: 6, Source: 1 }, ['重量: 0', 'green 次数: 29/100']],
  [
    'an item that upgrades defence',
    { StdMode: 57, Shape: 1, DuraMax: 80, MaxAC: 1, MaxDC: 1 },
    ['重量: 0', 'red 成功机率80%', '防御+1', '用于[所有装备]'],
  ],
  [
    'an item whose upgrade may destroy attributes',
    { StdMode: 58, Shape: 24, Source: 2, AniCount: 5, DuraMax: 9, Need: 150 },
    [
      '重量: 0',
      'green 随机增加: 2属性点',
      'green +5以下装备',
      'red 成功机率9%',
      "失败后属性[消失']:几率50%",
      '用于[手镯]',
    ],
  ],
  [
    'a gem',
    { StdMode: 46, Shape: 3, AniCount: 13, MaxMAC: 3, AC: 1, MaxAC: 2 },
    ['lime 毒物躲避:+30%', 'lime 暴击几率:+2%'],
  ],
  ['an item with a time limit', { StdMode: 3, Need: 101, NeedLevel: 60 }, ['重量: 0', 'lime 限时装备: 60秒']],
])('the card shows the right text for %s', (_case, s, lines) => {
  bind(itemHost, { skillName: (id) => (id === 7 ? '雷电术' : undefined) });
  expect(rest(createItem(s, { Dura: 2999, DuraMax: 10_000 }))).toEqual(lines);
});

test('the card of an upgraded item shows its upgrades as stars, and its name mark only once', () => {
  const sword = createItem({ btValue: [...new Array(10).fill(0), 1], btUpgradeCount: 125, IsBind: 1, Color: 249 });
  getItemInfo(sword);
  const [name, ...others] = getItemInfo(sword);
  expect([name, others.slice(0, 2).map(told)]).toEqual([
    { text: '(*)木剑 已绑定', color: rgbCode.Get2RGB(249) },
    ['★★★★★★★★★★', '★★●●●●●'],
  ]);
});

test('an experience orb in the shop is described as empty', () => {
  const orb = createItem({ StdMode: 49, Need: 5 }, { Dura: 9, DuraMax: 9 });
  Config.g_GameGoldNum.key = '元宝';
  expect(rest(orb)).toEqual(['重量: 0', '经验值容量(9)万  ', '可消耗5元宝释放']);
  Config.g_OpenIdx = OPEN_ITEMINFO_WIN_TYPE.SHOP;
  expect([rest(orb)[1], orb.Dura]).toEqual(['累积经验0/9万 ', 9]);
});

test('the card lists gems and empty sockets, unless the number of sockets is too high', () => {
  const gem = { Name: '红宝石', StdMode: 46, Shape: 3, AniCount: 3, MaxMAC: 5, w26: 249 };
  const sword = (nFlutCount: number) => createItem({}, { nFlutCount, nGemCount: 1, GemItem: [gem, gem], Dura: 9000 });
  expect(rest(sword(2)).slice(-2)).toEqual([`${colour(249)} 红宝石:攻击力:+5 `, 'grey 未镶嵌宝石']);
  expect(rest(sword(9))).toEqual(['重量: 0', '持久: 9/0', 'green 所需等级: 0']);
});

test("the card ends with the score, the server's description and the origin of the item", () => {
  Config.g_ItemScoreRecord = TItemScoreRecord.read(TItemScoreRecord.write({ BoOpen: 1, boOpenShowItemScore: 1 }));
  const texts = ['木剑=<b>250/旧剑\n', '铁剑=别的\n', '木剑 ＝ 第二句\n'].map(
    (text) => packet(SM.ITEMDESCLIST, { text }).body,
  );
  deliver(packet(SM.ITEMDESCLIST, { param: texts[0]?.length ?? 0, raw: texts.slice(0, 2).join('') }));
  const MakeDate = msToServerDate(Date.UTC(2026, 0, 1, 10));
  const ItemSrc = { MakeType: 4, MakeDate, MakeMap: '竹林', MakeObject: '山魈', MakePlay: '</color>甲' };
  expect(rest(createItem({}, { ItemSrc })).slice(3)).toEqual([
    '装备评分: 0',
    'desc <b>250/旧剑\n',
    'yellow  ',
    '#a2b5cd [物品来源]',
    'yellow 物品来源: 杀怪掉落',
    'yellow 地图: 竹林',
    'yellow 怪物: 山魈',
    'yellow 击杀者: </color>甲',
    `yellow 时间: ${formatServerDate(MakeDate)}`,
  ]);
});

test.each(['no JSON', '{"a":1}', '[null,5,"no sign"]'])('damaged saved descriptions are ignored: %s', (stored) => {
  setSaveData('g_ItemDesc', stored);
  expect(rest(createItem({ StdMode: 3 }))).toEqual(['重量: 0']);
});

test("the card shows only sets that contain the item's full name, and counts each worn item once", () => {
  const sets = ['249/青云|3|木剑|250/玉戒|玉戒:穿齐有福', '空|2|大木剑|木:无'];
  deliver(packet(SM.TZDESCLIST, { text: sets.join('\r\n') }));
  Config.g_UserItemList[7] = createItem({ Name: '玉戒' });
  expect(rest(createItem({ StdMode: 3 }))).toEqual([
    '重量: 0',
    `${colour(249)} 青云(1/3)`,
    `${colour(57)} 木剑`,
    `${colour(250)} 玉戒`,
    `${colour(57)} 玉戒`,
    'desc 穿齐有福',
  ]);
});

test('effects of a scripted set are grey until the player wears all its pieces', () => {
  const say = (text: string) => packet(SM.LUASOCKET, { param: 146, text });
  deliver(
    say('#1|1~#木剑~&2~#玉戒~&~@攻击~!5~@复活~!1~@防御~!3'),
    say('#1|1~#大木剑~&~@攻击~!5'),
    say('#5|攻击,复活,防御||||'),
  );
  Config.g_UserItemList[1] = createItem();
  const sword = createItem({ StdMode: 3 });
  expect(rest(sword)).toEqual([
    '重量: 0',
    'white 套装激活条件: 1 / 2',
    `${colour(254)} 木剑`,
    'plain 玉戒',
    'white 激活效果:',
    'grey 攻击+5  复活',
    'grey 防御+3',
  ]);
  Config.g_UserItemList[7] = createItem({ Name: '玉戒' });
  expect(rest(sword).at(-1)).toBe(`${colour(254)} 防御+3`);
});
