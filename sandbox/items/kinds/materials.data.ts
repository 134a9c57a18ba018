import { FOUNDING_ITEM } from '../../../src/guild/founding.data';
import { withStdMode } from '../item-kind';

/** A stack of materials holds one more than its `Dura` and is full at `DuraMax`. */
const stackOfTen = { Reserved: 1, Reserved1: 10, DuraMax: 10 };

/** Materials, food, and items for errands. */
export const materials = [
  ...withStdMode(17, [{ Name: '兽筋', ...stackOfTen, Price: 10 }]),
  ...withStdMode(18, [{ Name: '狼牙', ...stackOfTen, Price: 12 }]),
  ...withStdMode(40, [
    { Name: '烤肉', DuraMax: 10_000, Price: 15, Weight: 2 },
    { Name: '竹叶青', icon: '回春露', DuraMax: 10_000, Price: 120 },
    { Name: '强骨药酒', icon: '回春露', DuraMax: 10_000, Price: 600 },
    { Name: '野味', icon: '烤肉', Shape: 1, Reserved: 1, Reserved1: 50, DuraMax: 50, Price: 8 },
    { Name: '经验丹', Shape: 1, Reserved: 1, Reserved1: 50, DuraMax: 50, Price: 200 },
    { Name: '干粮', icon: '烤肉', Shape: 1, ...stackOfTen, Price: 8 },
  ]),
  ...withStdMode(41, [
    { Name: '青竹笺', ...stackOfTen, Price: 20 },
    { Name: '寻宝券', ...stackOfTen, Price: 100 },
    { Name: '兵书残卷', ...stackOfTen, Price: 80 },
  ]),
  ...withStdMode(42, [
    { Name: '药引', ...stackOfTen, Price: 18 },
    { Name: '山泉酒曲', icon: '灵草', ...stackOfTen, Price: 40 },
    { Name: '将魂石', ...stackOfTen, Price: 300 },
  ]),
  ...withStdMode(43, [
    { Name: '铜矿', DuraMax: 20_000, Price: 60, Weight: 5, initialFields: { Dura: 12_000 } },
    { Name: '赤铜锭', icon: '金矿', DuraMax: 20_000, Price: 90, Weight: 4 },
  ]),
  // The player can't use these himself: they are kept, sold or handed over.
  ...withStdMode(46, [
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
