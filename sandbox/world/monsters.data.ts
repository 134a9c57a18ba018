import type { MonsterKind } from '../data/cast';
import { type Cell, cave, type GameMap, town } from '../data/maps';

export interface Nature {
  level: number;
  hp: number;
  /** Harm of one blow; 0 for those that never strike back. */
  power: number;
  /** Strikes from afar too. */
  casts?: boolean;
  /** Items that it may leave behind, and the chance of each in percent. */
  drops: readonly (readonly [item: string, chance: number])[];
  /** Item that can be cut off its body. */
  meat?: string;
  /** Most gold that it leaves. Half of the time it leaves none. */
  gold: number;
  /** Amount of ore that its killer gets. */
  ore?: number;
}

export const natures: Partial<Record<MonsterKind, Nature>> = {
  hen: { level: 1, hp: 12, power: 0, drops: [['野味', 15]], gold: 6 },
  deer: { level: 3, hp: 24, power: 0, drops: [['野味', 20]], gold: 12 },
  wolf: {
    level: 8,
    hp: 60,
    power: 5,
    gold: 60,
    drops: [
      ['小红药', 30],
      ['狼牙', 30],
      ['兵书残卷', 6],
      ['布鞋', 1],
      ['铜戒指', 1],
    ],
  },
  boar: { level: 6, hp: 45, power: 4, meat: '兽筋', gold: 30, drops: [['野味', 30]] },
  snake: {
    level: 10,
    hp: 55,
    power: 6,
    gold: 70,
    drops: [
      ['小蓝药', 40],
      ['药引', 15],
      ['琥珀项链', 1],
    ],
  },
  skeleton: {
    level: 14,
    hp: 90,
    power: 9,
    gold: 120,
    drops: [
      ['小红药', 40],
      ['兵书残卷', 12],
      ['将魂石', 4],
      ['铁剑', 2],
      ['青铜头盔', 2],
    ],
  },
  spider: {
    level: 16,
    hp: 80,
    power: 10,
    casts: true,
    gold: 110,
    drops: [
      ['小蓝药', 40],
      ['药引', 20],
      ['铁手镯', 2],
    ],
  },
  brute: {
    level: 20,
    hp: 180,
    power: 14,
    gold: 260,
    drops: [
      ['小红药', 60],
      ['将魂石', 8],
      ['战斧', 4],
      ['皮甲', 4],
    ],
  },
  chief: {
    level: 30,
    hp: 420,
    power: 22,
    casts: true,
    gold: 900,
    ore: 300,
    drops: [
      ['金阳露', 90],
      ['赤炎刀', 25],
      ['重锁铠', 25],
    ],
  },
};

/** Where monsters live: `count` of a kind, up to `radius` cells around a cell. */
export interface Home extends Cell {
  kind: MonsterKind;
  map: GameMap;
  count: number;
  radius: number;
}

const home = (map: GameMap, kind: MonsterKind, count: number, x: number, y: number, radius: number): Home => ({
  map,
  kind,
  count,
  x,
  y,
  radius,
});

/**
 * Monsters get stronger with the distance from the town's gates. A beginner must be able to flee from any of them in
 * the valley, because automatic hunting leads him all over it. Worse ones live in the cave, the worst at its far end.
 */
export const homes: readonly Home[] = [
  home(town, 'hen', 5, 49, 55, 5),
  home(town, 'hen', 4, 69, 42, 4),
  home(town, 'hen', 4, 29, 45, 4),
  home(town, 'deer', 4, 44, 60, 5),
  home(town, 'deer', 4, 75, 44, 4),
  home(town, 'deer', 3, 37, 26, 4),
  home(town, 'boar', 4, 31, 65, 3),
  home(town, 'boar', 4, 76, 27, 4),
  home(town, 'wolf', 4, 67, 66, 4),
  home(town, 'wolf', 4, 20, 27, 4),
  home(town, 'snake', 4, 78, 61, 4),
  home(town, 'wolf', 4, 37, 13, 5),
  home(town, 'snake', 3, 64, 13, 4),
  home(cave, 'skeleton', 4, 21, 21, 3),
  home(cave, 'spider', 3, 19, 14, 2),
  home(cave, 'brute', 2, 33, 13, 1),
  home(cave, 'chief', 1, 37, 16, 1),
];

/** Where guards stand: at the gates. */
export const posts: readonly (Cell & { map: GameMap })[] = [
  { map: town, x: 48, y: 48 },
  { map: town, x: 53, y: 48 },
  { map: town, x: 38, y: 41 },
  { map: town, x: 63, y: 40 },
  { map: town, x: 49, y: 27 },
  { map: cave, x: 25, y: 26 },
];
