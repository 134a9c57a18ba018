/**
 * Looks of the people and monsters in the sandbox, with the numbers by which the server names them.
 * Pure data: the painter draws from it and the sandbox server sends it.
 */

/** Dress numbers are 2 x look + sex; the sex is 0 for men, 1 for women. */
export const dresses = {
  布衣: 0,
  皮甲: 1,
  重锁铠: 2,
  星纹法袍: 3,
  清风道袍: 4,
  龙鳞甲: 5,
  紫霞袍: 6,
  碧波道袍: 7,
  学徒法衣: 8,
  青布道衣: 9,
} as const;

/** Weapon numbers are 2 x shape + sex; shape 0 is the bare hand. */
export const weapons = { 木剑: 1, 铁剑: 2, 战斧: 3, 赤炎刀: 4, 流云剑: 5, 凝霜杖: 8 } as const;

/** Hats (255 for none) and hair styles. */
export const hats = { 战盔: 0, 法师帽: 1, 道冠: 2 } as const;
export const NO_HAT = 255;
export const HAIR_STYLE_COUNT = 3;
/** Hair by job, of men and women: a knot, a tail, or the long hair of wizards. */
export const hairByJob = [
  [0, 1],
  [2, 2],
  [0, 0],
] as const;

/** The only shield and the only mount. */
export const SHIELD_NUMBER = 2;
export const HORSE_NUMBER = 1;

/** Wings on the back, as dress effect. */
export const WING_NUMBER = 1;

export interface Creature {
  name: string;
  /** Race image and appearance of its look record. */
  race: number;
  look: number;
}

export const monsters = {
  hen: { name: '鸡', race: 11, look: 11 },
  deer: { name: '鹿', race: 11, look: 12 },
  wolf: { name: '山狼', race: 19, look: 14 },
  /** The client never chooses a monster with this look as a target by itself, and players can't harm guards. */
  guard: { name: '卫士', race: 12, look: 71 },
  skeleton: { name: '骷髅兵', race: 19, look: 20 },
  brute: { name: '蛮山巨汉', race: 19, look: 22 },
  spider: { name: '洞穴毒蛛', race: 19, look: 23 },
  snake: { name: '赤纹蛇', race: 19, look: 25 },
  /** Its body can be cut up. */
  boar: { name: '野猪', race: 11, look: 160 },
  chief: { name: '枯骨统领', race: 19, look: 26 },
} as const satisfies Record<string, Creature>;
export type MonsterKind = keyof typeof monsters;

/** Look of the chief: a monster of the server's own design, whose frames come in a file. */
export const customChief = { ...monsters.chief, race: 156 };

export const npcs = {
  smith: { name: '铁匠', race: 50, look: 0 },
  tailor: { name: '裁缝', race: 50, look: 1 },
  apothecary: { name: '药师', race: 50, look: 2 },
  keeper: { name: '仓库管理员', race: 50, look: 3 },
  elder: { name: '镇长', race: 50, look: 4 },
  captain: { name: '守卫队长', race: 50, look: 5 },
  guide: { name: '引路人', race: 50, look: 6 },
  coachman: { name: '车夫', race: 50, look: 7 },
  trader: { name: '行商', race: 50, look: 8 },
  herald: { name: '司礼官', race: 50, look: 9 },
} as const satisfies Record<string, Creature>;
export type NpcKind = keyof typeof npcs;
