import { gleaming } from '../../data/item-glows';
import { FULL_DURABILITY, mode } from '../item-kind';

const worn = { DuraMax: FULL_DURABILITY };
/** `OverLap` of jewels that fit a box: instead of their place on the body or, with `Too`, in addition to it. */
const BOX = { jewellery: 2, jewelleryToo: 3, bless: 4, blessToo: 5, either: 6, anywhere: 7 } as const;
/** `Shape` of jewels whose attributes the client hides. */
const UNKNOWN = 130;

/** Necklaces, bracelets and rings. */
export const jewels = [
  ...mode(19, [
    { Name: '琥珀项链', MaxDC: 1, MaxMAC: 1, Price: 500, ...worn },
    { Name: '同心锁', icon: '琥珀项链', OverLap: BOX.either, Expand1: 3, MaxAC: 1, Price: 4000, ...worn },
    {
      ...gleaming.jewel,
      Name: '长生锁',
      icon: '灵石项链',
      OverLap: BOX.bless,
      Expand1: 1,
      HP: 30,
      Price: 4000,
      ...worn,
    },
  ]),
  ...mode(20, [{ Name: '蓝玉项链', MaxAC: 2, MaxMAC: 1, Price: 1400, ...worn }]),
  ...mode(21, [{ Name: '灵石项链', AC: 1, MaxAC: 1, MaxMAC: 2, Price: 1800, ...worn }]),
  ...mode(22, [
    { Name: '铜戒指', MaxDC: 1, Price: 300, ...worn },
    { ...gleaming.jewel, Name: '红宝戒指', DC: 1, MaxDC: 3, Price: 2200, NeedLevel: 20, ...worn },
    { Name: '翡翠戒指', MaxMC: 3, Price: 2200, NeedLevel: 20, ...worn },
    { Name: '无名戒指', icon: '铜戒指', Shape: UNKNOWN, Price: 100, ...worn },
    {
      ...gleaming.jewel,
      Name: '四象玉戒',
      icon: '紫晶戒指',
      OverLap: BOX.jewellery,
      Expand1: 4,
      MaxAC: 1,
      Price: 3000,
      ...worn,
    },
    { Name: '福字指环', icon: '红宝戒指', OverLap: BOX.blessToo, Expand1: 3, HP: 20, Price: 3000, ...worn },
    { Name: '游方指环', icon: '翡翠戒指', OverLap: BOX.anywhere, MaxSC: 1, Price: 3000, ...worn },
  ]),
  ...mode(23, [{ Name: '紫晶戒指', AC: 1, MaxAC: 1, MaxMAC: 1, Price: 2400, ...worn }]),
  ...mode(24, [{ Name: '玉手镯', MaxAC: 1, MaxMAC: 1, Price: 1300, ...worn }]),
  ...mode(26, [
    { Name: '铁手镯', AC: 1, MaxAC: 1, Price: 300, ...worn },
    { Name: '龙纹手镯', AC: 1, MaxAC: 2, MaxDC: 2, Price: 3200, NeedLevel: 24, ...worn },
    { Name: '百宝镯', icon: '玉手镯', OverLap: BOX.jewelleryToo, MaxMAC: 1, Price: 3000, ...worn },
  ]),
];
