import { FOUNDING_ITEM } from '../../../src/guild/founding.data';
import { mode } from '../item-kind';

/** A stack of materials holds one more than its `Dura` and is full at `DuraMax`. */
const stack = { Reserved: 1, Reserved1: 10, DuraMax: 10 };

/** Materials, food, and items for errands. */
export const materials = [
  ...mode(17, [{ Name: '兽筋', ...stack, Price: 10 }]),
  ...mode(18, [{ Name: '狼牙', ...stack, Price: 12 }]),
  ...mode(40, [
    { Name: '烤肉', DuraMax: 10_000, Price: 15, Weight: 2 },
    { Name: '竹叶青', icon: '回春露', DuraMax: 10_000, Price: 120 },
    { Name: '强骨药酒', icon: '回春露', DuraMax: 10_000, Price: 600 },
    { Name: '野味', icon: '烤肉', Shape: 1, Reserved: 1, Reserved1: 50, DuraMax: 50, Price: 8 },
    { Name: '经验丹', Shape: 1, Reserved: 1, Reserved1: 50, DuraMax: 50, Price: 200 },
    { Name: '干粮', icon: '烤肉', Shape: 1, ...stack, Price: 8 },
  ]),
  ...mode(41, [
    { Name: '青竹笺', ...stack, Price: 20 },
    { Name: '寻宝券', ...stack, Price: 100 },
    { Name: '兵书残卷', ...stack, Price: 80 },
  ]),
  ...mode(42, [
    { Name: '药引', ...stack, Price: 18 },
    { Name: '山泉酒曲', icon: '灵草', ...stack, Price: 40 },
    { Name: '将魂石', ...stack, Price: 300 },
  ]),
  ...mode(43, [
    { Name: '铜矿', DuraMax: 20_000, Price: 60, Weight: 5, fresh: { Dura: 12_000 } },
    { Name: '赤铜锭', icon: '金矿', DuraMax: 20_000, Price: 90, Weight: 4 },
  ]),
  // The player can't use these himself: they are kept, sold or handed over.
  ...mode(46, [
    { Name: '旧书信', Price: 1, IsBind: 1 },
    { Name: '碎玉', Price: 30 },
    { Name: '铜牌', icon: '勇气勋章', Price: 30 },
    { Name: '令旗', Price: 30 },
    { Name: FOUNDING_ITEM, icon: '令旗', Price: 2000 },
    // The treasure hunt shows the diamonds of the purse as this item.
    { Name: '金刚石', Price: 500 },
    // A gem's `AniCount` and `AC` choose what it gives, `MaxMAC` and `MaxAC` how much.
    { Name: '虎睛石', Shape: 3, AniCount: 3, MaxMAC: 2, AC: 1, MaxAC: 1, Price: 3000 },
    { Name: '护甲石', Price: 800 },
    { Name: '磨刀石', Price: 800 },
    { Name: '锋芒石', Price: 900 },
    { Name: '随心石', Price: 900 },
    { Name: '稳固石', Price: 900 },
    { Name: '宝箱钥匙', Price: 200 },
    { Name: '空白玉佩', icon: '祖母绿', Price: 500 },
  ]),
];
