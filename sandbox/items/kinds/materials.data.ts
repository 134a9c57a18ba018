import { FOUNDING_ITEM } from '../../../src/guild/founding.data';
import { mode } from '../item-kind';

/** A stack of materials holds one more than its `Dura` and is full at `DuraMax`. */
const stack = { Reserved: 1, Reserved1: 10, DuraMax: 10 };

/** What is gathered, worked with or kept for an errand. */
export const materials = [
  ...mode(17, [{ Name: '兽筋', ...stack, Price: 10 }]),
  ...mode(18, [{ Name: '狼牙', ...stack, Price: 12 }]),
  ...mode(40, [
    { Name: '烤肉', DuraMax: 10_000, Price: 15, Weight: 2 },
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
    { Name: '将魂石', ...stack, Price: 300 },
  ]),
  ...mode(43, [{ Name: '铜矿', DuraMax: 20_000, Price: 60, Weight: 5, fresh: { Dura: 12_000 } }]),
  ...mode(9, [{ Name: '旧书信', Price: 1, IsBind: 1 }]),
  ...mode(12, [{ Name: '碎玉', Price: 30 }]),
  ...mode(13, [{ Name: '铜牌', icon: '勇气勋章', Price: 30 }]),
  ...mode(14, [
    { Name: '令旗', Price: 30 },
    { Name: FOUNDING_ITEM, icon: '令旗', Price: 2000 },
  ]),
  ...mode(44, [{ Name: '赤铜锭', icon: '金矿', Price: 90, Weight: 4 }]),
  // What lies in the purse for the treasure hunt looks like this one.
  ...mode(44, [{ Name: '金刚石', Price: 500 }]),
  // A gem's `AniCount` and `AC` choose what it gives, `MaxMAC` and `MaxAC` how much.
  ...mode(46, [{ Name: '虎睛石', Shape: 3, AniCount: 3, MaxMAC: 2, AC: 1, MaxAC: 1, Price: 3000 }]),
  ...mode(55, [{ Name: '护甲石', Shape: 10, AniCount: 9, DuraMax: 60, MaxAC: 1, Price: 800 }]),
  ...mode(56, [{ Name: '磨刀石', Shape: 5, AniCount: 9, DuraMax: 50, NeedLevel: 20, Price: 800 }]),
  ...mode(57, [{ Name: '锋芒石', Shape: 2, DuraMax: 45, MaxDC: 1, Price: 900 }]),
  ...mode(58, [{ Name: '随心石', Source: 3, Need: 150, DuraMax: 40, Price: 900 }]),
  ...mode(59, [{ Name: '稳固石', Shape: 20, DuraMax: 80, Price: 900 }]),
  ...mode(149, [{ Name: '宝箱钥匙', Price: 200 }]),
  ...mode(201, [{ Name: '空白玉佩', icon: '祖母绿', Price: 500, fresh: { nFlutCount: 1 } }]),
];
