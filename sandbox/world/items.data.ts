import { dresses, horseNumber, weapons } from '../data/cast';

/** What items do, by kind; their icons come from the list of looks, by name. */
export interface ItemKind {
  name: string;
  /** `StdMode`: which slot takes it, or how it is used. */
  mode: number;
  /** `Shape`: what it looks like when worn, or which scroll it is. */
  shape?: number;
  weight?: number;
  price?: number;
  /** Level that its bearer needs. */
  level?: number;
  /** Minimum and maximum of what it gives. Potions give hit points and magic. */
  AC?: number;
  MaxAC?: number;
  MAC?: number;
  MaxMAC?: number;
  DC?: number;
  MaxDC?: number;
  MC?: number;
  MaxMC?: number;
  SC?: number;
  MaxSC?: number;
}

export const POTION = 0;
export const SCROLL = 3;
export const SCROLLS = { town: 1, random: 2 } as const;
const [SWORD, MAN, WOMAN, HELMET, NECKLACE, RING, BRACELET, BELT, BOOTS, HORSE, MEAT, ORE] = [
  5, 10, 11, 15, 19, 22, 26, 64, 62, 78, 40, 43,
];

export const itemKinds: readonly ItemKind[] = [
  { name: '小红药', mode: POTION, AC: 30, price: 20 },
  { name: '小蓝药', mode: POTION, MAC: 40, price: 20 },
  { name: '大红药', mode: POTION, AC: 90, price: 80 },
  { name: '大蓝药', mode: POTION, MAC: 120, price: 80 },
  { name: '金阳露', mode: POTION, shape: 1, AC: 200, MAC: 200, price: 500 },
  { name: '烤肉', mode: MEAT, price: 15, weight: 2 },
  { name: '回城卷', mode: SCROLL, shape: SCROLLS.town, price: 100 },
  { name: '随机传送卷', mode: SCROLL, shape: SCROLLS.random, price: 100 },
  { name: '铜矿', mode: ORE, price: 60, weight: 5 },
  { name: '木剑', mode: SWORD, shape: weapons.木剑, DC: 2, MaxDC: 5, price: 50, weight: 8 },
  { name: '铁剑', mode: SWORD, shape: weapons.铁剑, DC: 4, MaxDC: 10, price: 800, weight: 12, level: 10 },
  { name: '战斧', mode: SWORD, shape: weapons.战斧, DC: 0, MaxDC: 18, price: 2000, weight: 30, level: 18 },
  { name: '赤炎刀', mode: SWORD, shape: weapons.赤炎刀, DC: 8, MaxDC: 24, price: 9000, weight: 40, level: 30 },
  { name: '布衣', mode: MAN, shape: dresses.布衣, AC: 1, MaxAC: 2, price: 50, weight: 5 },
  { name: '素布裙', mode: WOMAN, shape: dresses.布衣, AC: 1, MaxAC: 2, price: 50, weight: 5 },
  { name: '皮甲', mode: MAN, shape: dresses.皮甲, AC: 3, MaxAC: 5, price: 900, weight: 8, level: 11 },
  {
    name: '重锁铠',
    mode: MAN,
    shape: dresses.重锁铠,
    AC: 5,
    MaxAC: 9,
    MAC: 1,
    MaxMAC: 2,
    price: 5000,
    weight: 23,
    level: 22,
  },
  { name: '青铜头盔', mode: HELMET, AC: 1, MaxAC: 2, price: 400, weight: 4 },
  { name: '琥珀项链', mode: NECKLACE, MaxDC: 1, price: 500, weight: 1 },
  { name: '铜戒指', mode: RING, MaxDC: 1, price: 300, weight: 1 },
  { name: '铁手镯', mode: BRACELET, AC: 1, MaxAC: 1, price: 300, weight: 1 },
  { name: '皮腰带', mode: BELT, AC: 1, MaxAC: 1, price: 200, weight: 2 },
  { name: '布鞋', mode: BOOTS, MaxAC: 1, price: 150, weight: 2 },
  { name: '骏马', mode: HORSE, shape: horseNumber, price: 20000, weight: 1 },
  { name: '金币', mode: MEAT, price: 1 },
];
