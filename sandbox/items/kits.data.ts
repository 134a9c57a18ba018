import { U_Type } from '../../src/defs/enums';

/** What a character starts with: worn items by slot, and items in the bag with their number. */
export interface Kit {
  wornItems: Readonly<Partial<Record<U_Type, string>>>;
  bagItems: Readonly<Record<string, number>>;
  gold: number;
  ingots: number;
}

const commonSupplies = { 小红药: 10, 小蓝药: 10, 回城卷: 1, 随机传送卷: 1 };

/** For new characters. Their clothes depend on job and sex. */
export const newcomerKit: Kit = {
  wornItems: { [U_Type.WEAPON]: '木剑' },
  bagItems: { ...commonSupplies, 铁剑: 1, 青铜头盔: 1, 骏马: 1, 旧书信: 1 },
  gold: 1000,
  ingots: 0,
};
/** What a new character of each job needs for its spells. */
export const newcomerSupplies = [{}, { 小蓝药: 20 }, { 小蓝药: 20, 护身符: 1, 灰色药粉: 1, 黄色药粉: 1 }] as const;
export const newcomerClothes = [
  ['布衣', '素布裙'],
  ['学徒法衣', '学徒法裙'],
  ['青布道衣', '青布道裙'],
] as const;

/** Characters who start at this level or above have one of every item. */
export const VETERAN_LEVEL = 30;

const veteranArmour = {
  [U_Type.HELMET]: '青铜头盔',
  [U_Type.NECKLACE]: '琥珀项链',
  [U_Type.BELT]: '皮腰带',
  [U_Type.BOOTS]: '布鞋',
  [U_Type.HORSE]: '骏马',
  [U_Type.RINGL]: '铜戒指',
  [U_Type.ARMRINGR]: '铁手镯',
};

/** Clothes by job and sex. */
export const veteranClothes = [
  ['重锁铠', '银鳞战裙'],
  ['星纹法袍', '星纹法裙'],
  ['清风道袍', '清风道裙'],
] as const;

/** Weapon and charm of each job. */
export const veteranEquipment: readonly Kit['wornItems'][] = [
  { ...veteranArmour, [U_Type.WEAPON]: '铁剑' },
  { ...veteranArmour, [U_Type.WEAPON]: '凝霜杖' },
  { ...veteranArmour, [U_Type.WEAPON]: '流云剑', [U_Type.BUJUK]: '护身符' },
];

/** Items in the bag of a veteran. One of every other kind lies in his warehouse, or among his titles. */
export const veteranBag: Readonly<Record<string, number>> = {
  ...commonSupplies,
  大红药: 1,
  大蓝药: 1,
  金阳露: 1,
  回城石: 1,
  随机传送石: 1,
  修复神水: 1,
  小红药包: 1,
  护身符: 1,
  灰色药粉: 1,
  黄色药粉: 1,
  灵符匣: 5,
  经验卷轴: 5,
  聚灵珠: 1,
  行军锦囊: 1,
  开天斩: 1,
  天火术: 1,
  缚灵阵: 1,
  狼牙: 4,
  药引: 3,
  青竹笺: 1,
  木剑: 1,
  赤炎刀: 1,
  皮甲: 1,
  轻皮甲: 1,
  红宝戒指: 1,
  翡翠戒指: 1,
  龙纹手镯: 1,
  四象玉戒: 1,
  虎睛石: 1,
};
