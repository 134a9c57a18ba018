import type { ItemIcon } from '../../data/item-icons';
import type { Material, SymbolName } from '../kit/symbols.data';

export interface ItemLook {
  symbol: SymbolName;
  main?: Material;
  second?: Material;
  trim?: Material;
  /** Colour of the shine behind precious things, as "red,green,blue". */
  aura?: string;
  /** Clothes that are cut for women. */
  sex?: 1;
  /** A small sign upon it. */
  sign?: SymbolName;
}

const [blue, violet, amber] = ['70,140,255', '190,90,255', '255,170,40'];

/** How the icon of each item is drawn. */
export const itemLooks: Readonly<Record<ItemIcon, ItemLook>> = {
  小红药: { symbol: 'potion' },
  小蓝药: { symbol: 'potion', main: 'blue' },
  大红药: { symbol: 'gourd', main: 'red', second: 'gold' },
  大蓝药: { symbol: 'gourd', main: 'blue', second: 'gold' },
  回春露: { symbol: 'phial', main: 'jade', aura: blue },
  金阳露: { symbol: 'phial', main: 'fire', aura: amber },
  解毒丸: { symbol: 'pill', main: 'green' },
  大力丸: { symbol: 'pill', main: 'fire', second: 'red' },
  烤肉: { symbol: 'meat' },
  灵草: { symbol: 'herb' },
  回城卷: { symbol: 'scroll' },
  随机传送卷: { symbol: 'scroll', second: 'blue', trim: 'black' },
  行会回城卷: { symbol: 'scroll', second: 'green', trim: 'gold' },
  祈福油: { symbol: 'phial', main: 'gold', aura: amber },
  修复油: { symbol: 'phial', main: 'copper' },
  护身符: { symbol: 'talisman' },
  绿毒粉: { symbol: 'bag', main: 'green', second: 'venom' },
  红毒粉: { symbol: 'bag', main: 'red', second: 'fire' },

  木剑: { symbol: 'sword', main: 'wood', second: 'wood', trim: 'leather' },
  铁剑: { symbol: 'sword', main: 'iron', trim: 'copper' },
  青锋剑: { symbol: 'sword', main: 'jade' },
  阔刀: { symbol: 'blade', second: 'leather' },
  战斧: { symbol: 'axe', main: 'iron' },
  开山斧: { symbol: 'axe', main: 'gold', trim: 'red', aura: blue },
  赤炎刀: { symbol: 'blade', main: 'fire', aura: amber },
  龙牙剑: { symbol: 'sword', main: 'bone', second: 'red', aura: violet },
  长枪: { symbol: 'spear' },
  短弓: { symbol: 'bow' },
  木杖: { symbol: 'staff', main: 'green' },
  赤玉杖: { symbol: 'staff', main: 'red', aura: blue },
  寒冰杖: { symbol: 'staff', main: 'ice', second: 'blue', aura: violet },
  拂尘: { symbol: 'whisk' },
  翠羽扇: { symbol: 'fan', aura: blue },
  银鳞剑: { symbol: 'sword', main: 'ice', second: 'black', aura: violet },

  布衣: { symbol: 'robe', main: 'cloth', trim: 'leather' },
  皮甲: { symbol: 'armour', main: 'leather', trim: 'copper' },
  铁甲: { symbol: 'armour', main: 'iron' },
  重锁铠: { symbol: 'armour', aura: blue },
  龙鳞甲: { symbol: 'armour', main: 'red', aura: amber },
  星纹法袍: { symbol: 'robe', aura: blue },
  紫霞袍: { symbol: 'robe', main: 'purple', aura: violet },
  清风道袍: { symbol: 'robe', main: 'jade', aura: blue },
  学徒法衣: { symbol: 'robe', main: 'blue', trim: 'leather' },
  青布道衣: { symbol: 'robe', main: 'cloth', second: 'jade', trim: 'jade' },
  素布裙: { symbol: 'robe', main: 'red', second: 'cloth', sex: 1 },

  青铜头盔: { symbol: 'helmet', main: 'copper' },
  钢盔: { symbol: 'helmet' },
  道冠: { symbol: 'mask', main: 'jade' },
  斗笠: { symbol: 'hat' },
  琥珀项链: { symbol: 'necklace', second: 'fire' },
  蓝玉项链: { symbol: 'necklace', main: 'steel', second: 'blue', aura: blue },
  灵石项链: { symbol: 'necklace', second: 'purple', aura: violet },
  铁手镯: { symbol: 'bracelet', main: 'iron', second: 'steel' },
  玉手镯: { symbol: 'bracelet', main: 'jade', second: 'gold', aura: blue },
  龙纹手镯: { symbol: 'bracelet', second: 'red', aura: amber },
  铜戒指: { symbol: 'ring', main: 'copper', second: 'steel' },
  红宝戒指: { symbol: 'ring', aura: blue },
  翡翠戒指: { symbol: 'ring', second: 'green', aura: blue },
  紫晶戒指: { symbol: 'ring', main: 'steel', second: 'purple', aura: violet },
  皮腰带: { symbol: 'belt' },
  金腰带: { symbol: 'belt', main: 'red', aura: amber },
  布鞋: { symbol: 'boots', main: 'cloth', second: 'leather' },
  皮靴: { symbol: 'boots' },
  疾风靴: { symbol: 'boots', main: 'blue', aura: blue },
  勇气勋章: { symbol: 'medal' },
  荣誉勋章: { symbol: 'medal', main: 'steel', second: 'blue', trim: 'purple', aura: violet },
  守护石: { symbol: 'gem', main: 'ice', aura: blue },
  军鼓: { symbol: 'drum' },
  圆盾: { symbol: 'shield', main: 'red' },
  骏马: { symbol: 'horse' },
  白马: { symbol: 'horse', main: 'bone', second: 'cloth', aura: blue },

  战士秘籍: { symbol: 'book', main: 'red' },
  法师秘籍: { symbol: 'book' },
  道士秘籍: { symbol: 'book', main: 'green' },
  黑铁矿: { symbol: 'ore', main: 'black', second: 'iron' },
  铜矿: { symbol: 'ore', main: 'copper' },
  金矿: { symbol: 'ore' },
  紫水晶: { symbol: 'gem' },
  红宝石: { symbol: 'gem', main: 'red' },
  祖母绿: { symbol: 'gem', main: 'green' },
  金币: { symbol: 'coins' },
  元宝: { symbol: 'ingot', aura: amber },
  宝箱: { symbol: 'chest' },
  宝箱钥匙: { symbol: 'key' },
  号角: { symbol: 'horn' },
  礼盒: { symbol: 'gift' },

  狼牙: { symbol: 'fang' },
  兽筋: { symbol: 'coil' },
  药引: { symbol: 'root' },
  碎玉: { symbol: 'broken' },
  令旗: { symbol: 'flag' },
  旧书信: { symbol: 'letter' },
  青竹笺: { symbol: 'slips' },
  行军锦囊: { symbol: 'bag', main: 'purple' },
  护身符匣: { symbol: 'case' },
  小红药包: { symbol: 'bottles' },
  小蓝药包: { symbol: 'bottles', main: 'blue' },
  虎睛石: { symbol: 'orb', aura: amber },
  护甲石: { symbol: 'tablet', main: 'ice', sign: 'shield', aura: blue },
  磨刀石: { symbol: 'slab' },
  锋芒石: { symbol: 'tablet', main: 'red', sign: 'blade', aura: amber },
  随心石: { symbol: 'tablet', main: 'purple', sign: 'heart', aura: violet },
  稳固石: { symbol: 'tablet', main: 'green', sign: 'anvil', aura: blue },
  轻皮甲: { symbol: 'armour', main: 'leather', trim: 'copper', sex: 1 },
  学徒法裙: { symbol: 'robe', main: 'blue', trim: 'leather', sex: 1 },
  青布道裙: { symbol: 'robe', main: 'cloth', second: 'jade', trim: 'jade', sex: 1 },
};
