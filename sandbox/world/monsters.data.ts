import type { MonsterKind } from '../data/cast';
import { type Cell, cave, type GameMap, town } from '../data/maps';

export interface MonsterStats {
  level: number;
  hp: number;
  /** Harm of one blow; 0 for those that never strike back. */
  power: number;
  /** Strikes from afar too. */
  castsMagic?: boolean;
  /** Items that it may leave behind, and the chance of each in percent. */
  drops: readonly (readonly [item: string, chance: number])[];
  /** Item that can be cut off its body. */
  meat?: string;
  /** Most gold that it leaves. Half of the time it leaves none. */
  maxGold: number;
  /** Amount of ore that its killer gets. */
  ore?: number;
}

export const monsterStats: Partial<Record<MonsterKind, MonsterStats>> = {
  hen: { level: 1, hp: 12, power: 0, drops: [['野味', 15]], maxGold: 6 },
  deer: { level: 3, hp: 24, power: 0, drops: [['野味', 20]], maxGold: 12 },
  wolf: {
    level: 8,
    hp: 60,
    power: 5,
    maxGold: 60,
    drops: [
      ['小红药', 30],
      ['狼牙', 30],
      ['兵书残卷', 6],
      ['布鞋', 1],
      ['铜戒指', 1],
    ],
  },
  boar: { level: 6, hp: 45, power: 4, meat: '兽筋', maxGold: 30, drops: [['野味', 30]] },
  snake: {
    level: 10,
    hp: 55,
    power: 6,
    maxGold: 70,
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
    maxGold: 120,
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
    castsMagic: true,
    maxGold: 110,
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
    maxGold: 260,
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
    castsMagic: true,
    maxGold: 900,
    ore: 300,
    drops: [
      ['金阳露', 90],
      ['赤炎刀', 25],
      ['重锁铠', 25],
    ],
  },
};

/** Where monsters live: `count` of a kind, up to `radius` cells around a cell. */
export interface SpawnArea extends Cell {
  kind: MonsterKind;
  map: GameMap;
  count: number;
  radius: number;
}

const spawnArea = (
  map: GameMap,
  kind: MonsterKind,
  count: number,
  x: number,
  y: number,
  radius: number,
): SpawnArea => ({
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
export const spawnAreas: readonly SpawnArea[] = [
  spawnArea(town, 'hen', 5, 49, 55, 5),
  spawnArea(town, 'hen', 4, 69, 42, 4),
  spawnArea(town, 'hen', 4, 29, 45, 4),
  spawnArea(town, 'deer', 4, 44, 60, 5),
  spawnArea(town, 'deer', 4, 75, 44, 4),
  spawnArea(town, 'deer', 3, 37, 26, 4),
  spawnArea(town, 'boar', 4, 31, 65, 3),
  spawnArea(town, 'boar', 4, 76, 27, 4),
  spawnArea(town, 'wolf', 4, 67, 66, 4),
  spawnArea(town, 'wolf', 4, 20, 27, 4),
  spawnArea(town, 'snake', 4, 78, 61, 4),
  spawnArea(town, 'wolf', 4, 37, 13, 5),
  spawnArea(town, 'snake', 3, 64, 13, 4),
  spawnArea(cave, 'skeleton', 4, 21, 21, 3),
  spawnArea(cave, 'spider', 3, 19, 14, 2),
  spawnArea(cave, 'brute', 2, 33, 13, 1),
  spawnArea(cave, 'chief', 1, 37, 16, 1),
];

/** Where guards stand: at the gates. */
export const guardPosts: readonly (Cell & { map: GameMap })[] = [
  { map: town, x: 48, y: 48 },
  { map: town, x: 53, y: 48 },
  { map: town, x: 38, y: 41 },
  { map: town, x: 63, y: 40 },
  { map: town, x: 49, y: 27 },
  { map: cave, x: 25, y: 26 },
];
