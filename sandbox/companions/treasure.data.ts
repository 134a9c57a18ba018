/** Items: the first shows the diamonds of the purse, the second pays for a draw, the third is bought with diamonds. */
export const DIAMOND = '金刚石';
export const TICKET = '寻宝券';
export const PILL = '经验丹';

export const DIAMONDS_PER_DRAW = 100;
export const TICKETS_PER_DRAW = 1;
export const POINTS_PER_DRAW = 10;

/** Prizes: the item, its number of pieces, and how often it comes in a thousand draws. */
export const prizes = [
  ['赤炎刀', 1, 5],
  ['紫霞时装', 1, 15],
  ['碧波时装', 1, 15],
  ['龙纹手镯', 1, 30],
  ['红宝戒指', 1, 35],
  ['翡翠戒指', 1, 35],
  ['凝霜杖', 1, 15],
  ['流云剑', 1, 15],
  ['将魂石', 2, 150],
  ['兵书残卷', 3, 180],
  ['聚灵珠', 1, 45],
  ['护甲石', 1, 60],
  ['磨刀石', 1, 60],
  ['锋芒石', 1, 60],
  ['经验卷轴', 2, 80],
  ['青铜头盔', 1, 100],
  ['皮靴', 1, 100],
] as const;
export const BIG_PRIZE = prizes[0][0];

/** Items that can be bought with score: the price, the number of pieces, and how often a player can buy them. */
export const goods = [
  { name: '寻宝券', point: 50, count: 1, num: 20 },
  { name: '将魂石', point: 60, count: 2, num: 30 },
  { name: '兵书残卷', point: 40, count: 3, num: 30 },
  { name: '经验丹', point: 20, count: 5, num: 50 },
  { name: '聚灵珠', point: 100, count: 1, num: 10 },
  { name: '疾风靴', point: 300, count: 1, num: 3 },
  { name: '荣誉勋章', point: 400, count: 1, num: 3 },
  { name: '赤炎刀', point: 3000, count: 1, num: 1 },
] as const;

/** Items of the treasure warehouse with a lower price are sold by recycling. */
export const MIN_VALUABLE_PRICE = 1000;
