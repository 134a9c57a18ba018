import type { Material, SymbolName } from '../kit/symbols.data';

export interface ItemLook {
  name: string;
  symbol: SymbolName;
  main?: Material;
  second?: Material;
  trim?: Material;
  /** Colour of the shine behind precious things, as "red,green,blue". */
  aura?: string;
}

const [blue, violet, amber] = ['70,140,255', '190,90,255', '255,170,40'];

/** Icons of the pack "items": an item's `Looks` is its place in this list. */
export const itemLooks: readonly ItemLook[] = [
  { name: '小红药', symbol: 'potion' },
  { name: '小蓝药', symbol: 'potion', main: 'blue' },
  { name: '大红药', symbol: 'gourd', main: 'red', second: 'gold' },
  { name: '大蓝药', symbol: 'gourd', main: 'blue', second: 'gold' },
  { name: '回春露', symbol: 'phial', main: 'jade', aura: blue },
  { name: '金阳露', symbol: 'phial', main: 'fire', aura: amber },
  { name: '解毒丸', symbol: 'pill', main: 'green' },
  { name: '大力丸', symbol: 'pill', main: 'fire', second: 'red' },
  { name: '烤肉', symbol: 'meat' },
  { name: '灵草', symbol: 'herb' },
  { name: '回城卷', symbol: 'scroll' },
  { name: '随机传送卷', symbol: 'scroll', second: 'blue', trim: 'black' },
  { name: '行会回城卷', symbol: 'scroll', second: 'green', trim: 'gold' },
  { name: '祈福油', symbol: 'phial', main: 'gold', aura: amber },
  { name: '修复油', symbol: 'phial', main: 'copper' },
  { name: '护身符', symbol: 'talisman' },
  { name: '绿毒粉', symbol: 'bag', main: 'green', second: 'venom' },
  { name: '红毒粉', symbol: 'bag', main: 'red', second: 'fire' },

  { name: '木剑', symbol: 'sword', main: 'wood', second: 'wood', trim: 'leather' },
  { name: '铁剑', symbol: 'sword', main: 'iron', trim: 'copper' },
  { name: '青锋剑', symbol: 'sword', main: 'jade' },
  { name: '阔刀', symbol: 'blade', second: 'leather' },
  { name: '战斧', symbol: 'axe', main: 'iron' },
  { name: '开山斧', symbol: 'axe', main: 'gold', trim: 'red', aura: blue },
  { name: '赤炎刀', symbol: 'blade', main: 'fire', aura: amber },
  { name: '龙牙剑', symbol: 'sword', main: 'bone', second: 'red', aura: violet },
  { name: '长枪', symbol: 'spear' },
  { name: '短弓', symbol: 'bow' },
  { name: '木杖', symbol: 'staff', main: 'green' },
  { name: '赤玉杖', symbol: 'staff', main: 'red', aura: blue },
  { name: '寒冰杖', symbol: 'staff', main: 'ice', second: 'blue', aura: violet },
  { name: '拂尘', symbol: 'whisk' },
  { name: '翠羽扇', symbol: 'fan', aura: blue },
  { name: '银鳞剑', symbol: 'sword', main: 'ice', second: 'black', aura: violet },

  { name: '布衣', symbol: 'robe', main: 'cloth', trim: 'leather' },
  { name: '皮甲', symbol: 'armour', main: 'leather', trim: 'copper' },
  { name: '铁甲', symbol: 'armour', main: 'iron' },
  { name: '重锁铠', symbol: 'armour', aura: blue },
  { name: '龙鳞甲', symbol: 'armour', main: 'red', aura: amber },
  { name: '星纹法袍', symbol: 'robe', aura: blue },
  { name: '紫霞袍', symbol: 'robe', main: 'purple', aura: violet },
  { name: '清风道袍', symbol: 'robe', main: 'jade', aura: blue },
  { name: '素布裙', symbol: 'robe', main: 'red', second: 'cloth' },

  { name: '青铜头盔', symbol: 'helmet', main: 'copper' },
  { name: '钢盔', symbol: 'helmet' },
  { name: '道冠', symbol: 'mask', main: 'jade' },
  { name: '斗笠', symbol: 'hat' },
  { name: '琥珀项链', symbol: 'necklace', second: 'fire' },
  { name: '蓝玉项链', symbol: 'necklace', main: 'steel', second: 'blue', aura: blue },
  { name: '灵石项链', symbol: 'necklace', second: 'purple', aura: violet },
  { name: '铁手镯', symbol: 'bracelet', main: 'iron', second: 'steel' },
  { name: '玉手镯', symbol: 'bracelet', main: 'jade', second: 'gold', aura: blue },
  { name: '龙纹手镯', symbol: 'bracelet', second: 'red', aura: amber },
  { name: '铜戒指', symbol: 'ring', main: 'copper', second: 'steel' },
  { name: '红宝戒指', symbol: 'ring', aura: blue },
  { name: '翡翠戒指', symbol: 'ring', second: 'green', aura: blue },
  { name: '紫晶戒指', symbol: 'ring', main: 'steel', second: 'purple', aura: violet },
  { name: '皮腰带', symbol: 'belt' },
  { name: '金腰带', symbol: 'belt', main: 'red', aura: amber },
  { name: '布鞋', symbol: 'boots', main: 'cloth', second: 'leather' },
  { name: '皮靴', symbol: 'boots' },
  { name: '疾风靴', symbol: 'boots', main: 'blue', aura: blue },
  { name: '勇气勋章', symbol: 'medal' },
  { name: '荣誉勋章', symbol: 'medal', main: 'steel', second: 'blue', trim: 'purple', aura: violet },
  { name: '守护石', symbol: 'gem', main: 'ice', aura: blue },
  { name: '军鼓', symbol: 'drum' },
  { name: '圆盾', symbol: 'shield', main: 'red' },
  { name: '骏马', symbol: 'horse' },
  { name: '白马', symbol: 'horse', main: 'bone', second: 'cloth', aura: blue },

  { name: '战士秘籍', symbol: 'book', main: 'red' },
  { name: '法师秘籍', symbol: 'book' },
  { name: '道士秘籍', symbol: 'book', main: 'green' },
  { name: '黑铁矿', symbol: 'ore', main: 'black', second: 'iron' },
  { name: '铜矿', symbol: 'ore', main: 'copper' },
  { name: '金矿', symbol: 'ore' },
  { name: '紫水晶', symbol: 'gem' },
  { name: '红宝石', symbol: 'gem', main: 'red' },
  { name: '祖母绿', symbol: 'gem', main: 'green' },
  { name: '金币', symbol: 'coins' },
  { name: '元宝', symbol: 'ingot', aura: amber },
  { name: '宝箱', symbol: 'chest' },
  { name: '宝箱钥匙', symbol: 'key' },
  { name: '号角', symbol: 'horn' },
  { name: '礼盒', symbol: 'gift' },
];
