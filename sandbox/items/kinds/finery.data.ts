import { dresses, weapons } from '../../data/cast';
import { FULL_DURABILITY, withStdMode } from '../item-kind';

const fashion = { DuraMax: FULL_DURABILITY, Price: 1000 };
const WEEK_SECONDS = 7 * 24 * 3600;
/** `Need` of items that vanish after `NeedLevel` seconds. */
const NEED_TIME_LIMIT = 101;

/** Titles, and fashion that is worn over the other clothes for its look. */
export const finery = [
  ...withStdMode(70, [{ Name: '青溪新秀', MaxMAC: 1 }]),
  ...withStdMode(71, [{ Name: '百步穿杨', MaxAC: 1, MaxMAC: 1 }]),
  ...withStdMode(72, [{ Name: '气定神闲', MaxAC: 1, MaxMAC: 1 }]),
  ...withStdMode(73, [{ Name: '青溪勇士', AC: 1, MaxAC: 2, MaxDC: 2, HP: 50 }]),
  ...withStdMode(74, [{ Name: '百毒不侵', MaxAC: 2, MaxMAC: 2, DuraMax: 1, NeedLevel: WEEK_SECONDS }]),
  ...withStdMode(66, [{ Name: '紫霞时装', Shape: dresses.紫霞袍, ...fashion }]),
  ...withStdMode(67, [{ Name: '碧波时装', Shape: dresses.碧波道袍, ...fashion }]),
  ...withStdMode(68, [{ Name: '流云佩剑', icon: '银鳞剑', Shape: weapons.流云剑, ...fashion }]),
  ...withStdMode(69, [{ Name: '凝霜佩杖', icon: '寒冰杖', Shape: weapons.凝霜杖, ...fashion }]),
  ...withStdMode(75, [{ Name: '珍珠颈饰', icon: '蓝玉项链', ...fashion }]),
  ...withStdMode(76, [{ Name: '珊瑚颈饰', icon: '琥珀项链', ...fashion }]),
  ...withStdMode(77, [{ Name: '玛瑙颈饰', icon: '灵石项链', ...fashion }]),
  ...withStdMode(178, [{ Name: '花翎冠', ...fashion }]),
  ...withStdMode(79, [{ Name: '银丝腕饰', icon: '铁手镯', ...fashion }]),
  ...withStdMode(80, [{ Name: '金丝腕饰', icon: '龙纹手镯', ...fashion }]),
  ...withStdMode(81, [{ Name: '银丝指饰', icon: '铜戒指', ...fashion }]),
  ...withStdMode(82, [
    { Name: '金丝指饰', icon: '红宝戒指', Need: NEED_TIME_LIMIT, NeedLevel: WEEK_SECONDS, ...fashion },
  ]),
  ...withStdMode(83, [{ Name: '花灯', icon: '礼盒', ...fashion }]),
  ...withStdMode(84, [{ Name: '锦绣腰封', icon: '金腰带', ...fashion }]),
  ...withStdMode(85, [{ Name: '素绢腰封', icon: '皮腰带', ...fashion }]),
  ...withStdMode(86, [{ Name: '绣花鞋', icon: '布鞋', ...fashion }]),
  ...withStdMode(87, [{ Name: '云头履', icon: '疾风靴', ...fashion }]),
  ...withStdMode(88, [{ Name: '香囊', icon: '绿毒粉', ...fashion }]),
  ...withStdMode(89, [{ Name: '玉佩', icon: '祖母绿', ...fashion }]),
];
