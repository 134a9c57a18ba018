import { glowFields } from '../../data/item-glows';
import { FULL_DURABILITY, withStdMode } from '../item-kind';

const newDurability = { DuraMax: FULL_DURABILITY };
/** `OverLap` of jewels that fit a box: instead of their place on the body or, with `Too`, in addition to it. */
const BOX_FIT = { jewellery: 2, jewelleryToo: 3, bless: 4, blessToo: 5, either: 6, anywhere: 7 } as const;
/** `Shape` of jewels whose attributes the client hides. */
const SHAPE_UNIDENTIFIED = 130;

/** Necklaces, bracelets and rings. */
export const jewels = [
  ...withStdMode(19, [
    { Name: '琥珀项链', MaxDC: 1, MaxMAC: 1, Price: 500, ...newDurability },
    { Name: '同心锁', icon: '琥珀项链', OverLap: BOX_FIT.either, Expand1: 3, MaxAC: 1, Price: 4000, ...newDurability },
    {
      ...glowFields.jewel,
      Name: '长生锁',
      icon: '灵石项链',
      OverLap: BOX_FIT.bless,
      Expand1: 1,
      HP: 30,
      Price: 4000,
      ...newDurability,
    },
  ]),
  ...withStdMode(20, [{ Name: '蓝玉项链', MaxAC: 2, MaxMAC: 1, Price: 1400, ...newDurability }]),
  ...withStdMode(21, [{ Name: '灵石项链', AC: 1, MaxAC: 1, MaxMAC: 2, Price: 1800, ...newDurability }]),
  ...withStdMode(22, [
    { Name: '铜戒指', MaxDC: 1, Price: 300, ...newDurability },
    { ...glowFields.jewel, Name: '红宝戒指', DC: 1, MaxDC: 3, Price: 2200, NeedLevel: 20, ...newDurability },
    { Name: '翡翠戒指', MaxMC: 3, Price: 2200, NeedLevel: 20, ...newDurability },
    { Name: '无名戒指', icon: '铜戒指', Shape: SHAPE_UNIDENTIFIED, Price: 100, ...newDurability },
    {
      ...glowFields.jewel,
      Name: '四象玉戒',
      icon: '紫晶戒指',
      OverLap: BOX_FIT.jewellery,
      Expand1: 4,
      MaxAC: 1,
      Price: 3000,
      ...newDurability,
    },
    {
      Name: '福字指环',
      icon: '红宝戒指',
      OverLap: BOX_FIT.blessToo,
      Expand1: 3,
      HP: 20,
      Price: 3000,
      ...newDurability,
    },
    { Name: '游方指环', icon: '翡翠戒指', OverLap: BOX_FIT.anywhere, MaxSC: 1, Price: 3000, ...newDurability },
  ]),
  ...withStdMode(23, [{ Name: '紫晶戒指', AC: 1, MaxAC: 1, MaxMAC: 1, Price: 2400, ...newDurability }]),
  ...withStdMode(24, [{ Name: '玉手镯', MaxAC: 1, MaxMAC: 1, Price: 1300, ...newDurability }]),
  ...withStdMode(26, [
    { Name: '铁手镯', AC: 1, MaxAC: 1, Price: 300, ...newDurability },
    { Name: '龙纹手镯', AC: 1, MaxAC: 2, MaxDC: 2, Price: 3200, NeedLevel: 24, ...newDurability },
    { Name: '百宝镯', icon: '玉手镯', OverLap: BOX_FIT.jewelleryToo, MaxMAC: 1, Price: 3000, ...newDurability },
  ]),
];
