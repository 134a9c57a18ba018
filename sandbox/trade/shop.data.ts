import { SHOP_MONEY_TYPE } from '../../src/defs/enums';

export interface Good {
  name: string;
  price: number;
  money: SHOP_MONEY_TYPE.g_GameCionNum | SHOP_MONEY_TYPE.g_GameGoldNum;
}

const GOLD = SHOP_MONEY_TYPE.g_GameCionNum as const;
const INGOTS = SHOP_MONEY_TYPE.g_GameGoldNum as const;
const goodsFor = (money: Good['money'], goods: Readonly<Record<string, number>>): Good[] =>
  Object.entries(goods).map(([name, price]) => ({ name, price, money }));

/** Five tabs, and the curious goods beside them. */
export const goodsByTab: readonly (readonly Good[])[] = [
  [
    ...goodsFor(GOLD, { 小红药包: 110, 小蓝药包: 110, 修复神水: 400 }),
    ...goodsFor(INGOTS, { 经验卷轴: 8, 回城石: 10, 聚灵珠: 15, 骏马: 90 }),
  ],
  goodsFor(GOLD, {
    小红药: 20,
    小蓝药: 20,
    大红药: 80,
    大蓝药: 80,
    金阳露: 500,
    提神香: 300,
    回城卷: 100,
    随机传送卷: 100,
    护身符: 200,
    灰色药粉: 200,
    黄色药粉: 200,
    灵符匣: 900,
  }),
  goodsFor(INGOTS, {
    磨刀石: 8,
    护甲石: 8,
    锋芒石: 9,
    稳固石: 9,
    虎睛石: 30,
    养元石: 20,
    血玉: 30,
    将魂石: 12,
    寻宝券: 10,
  }),
  [
    ...goodsFor(GOLD, { 铁剑: 800, 战斧: 2000, 圆盾: 2400, 皮甲: 900, 轻皮甲: 900, 青铜头盔: 400 }),
    ...goodsFor(INGOTS, { 红宝戒指: 20, 翡翠戒指: 20, 紫晶戒指: 24, 龙纹手镯: 30, 四象玉戒: 40, 福字指环: 40 }),
  ],
  goodsFor(INGOTS, { 紫霞时装: 60, 碧波时装: 60, 流云佩剑: 50, 凝霜佩杖: 50, 花翎冠: 40, 金丝腕饰: 30 }),
  goodsFor(INGOTS, { 赤炎刀: 200, 青溪勇士: 300, 随机传送石: 10 }),
];
