import { U_Type } from '../../src/defs/enums';

export interface Champion {
  name: string;
  job: number;
  sex: number;
  level: number;
  /** Names of items by slot. */
  wears: Readonly<Record<number, string>>;
  titles: readonly string[];
}

const { DRESS, WEAPON, SHIELD, HELMET, NECKLACE, ARMRINGL, ARMRINGR, RINGL, BOOTS, BELT, HORSE, ICON } = U_Type;
const { FASHIONDRESS, FASHIONWEAPON, FASHIONHELMET, FASHIONNECKLACE, JEWELRY4, GODBLESS1 } = U_Type;

const jewels = { [NECKLACE]: '琥珀项链', [ARMRINGL]: '龙纹手镯', [ARMRINGR]: '玉手镯', [RINGL]: '红宝戒指' };
const travel = { [BOOTS]: '疾风靴', [BELT]: '金腰带', [HORSE]: '骏马' };

/** Simulated players in the rankings. */
export const champions: readonly Champion[] = [
  {
    name: '云中鹤',
    job: 0,
    sex: 0,
    level: 58,
    titles: ['青溪勇士', '百步穿杨'],
    wears: {
      ...jewels,
      ...travel,
      [DRESS]: '重锁铠',
      [WEAPON]: '铁剑',
      [SHIELD]: '圆盾',
      [HELMET]: '青铜头盔',
      [FASHIONDRESS]: '紫霞时装',
      [FASHIONWEAPON]: '流云佩剑',
      [FASHIONHELMET]: '花翎冠',
      [ICON]: '青溪勇士',
      [FASHIONNECKLACE]: '珍珠颈饰',
      [JEWELRY4]: '四象玉戒',
      [GODBLESS1]: '长生锁',
    },
  },
  {
    name: '小药仙',
    job: 2,
    sex: 1,
    level: 45,
    titles: ['百毒不侵'],
    wears: { ...jewels, [DRESS]: '清风道裙', [WEAPON]: '木剑', [FASHIONDRESS]: '碧波时装' },
  },
  {
    name: '柳依依',
    job: 1,
    sex: 1,
    level: 55,
    titles: [],
    wears: { ...jewels, ...travel, [DRESS]: '星纹法裙', [WEAPON]: '木剑', [FASHIONWEAPON]: '凝霜佩杖' },
  },
  {
    name: '陆行舟',
    job: 0,
    sex: 0,
    level: 47,
    titles: ['青溪新秀'],
    wears: { [DRESS]: '重锁铠', [WEAPON]: '铁剑', [SHIELD]: '圆盾' },
  },
  {
    name: '夜归人',
    job: 1,
    sex: 0,
    level: 43,
    titles: [],
    wears: { ...travel, [DRESS]: '星纹法袍', [WEAPON]: '木剑', [HELMET]: '青铜头盔' },
  },
  {
    name: '松间客',
    job: 2,
    sex: 0,
    level: 39,
    titles: [],
    wears: { [DRESS]: '清风道袍', [WEAPON]: '木剑', [ICON]: '青溪新秀' },
  },
  { name: '阿豆', job: 0, sex: 0, level: 12, titles: [], wears: { [DRESS]: '皮甲', [WEAPON]: '木剑' } },
];
