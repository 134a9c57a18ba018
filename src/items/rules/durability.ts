import { Config } from '../../defs/config';

const rounded = (value: number, divisor: number) => Math.round(value / divisor);

/** Current and greatest durability, halves rounded up. */
export const getDuraStr = (current: number, most: number, divisor: number) =>
  `${rounded(current, divisor)}/${rounded(most, divisor)}`;

const charge = (current: number, most: number) => `${rounded(current, 1000)}万/${rounded(most, 1000)}万`;

/** Charge of a health stone; empty until the server has sent how stones are used up. */
export const getDuraHPStoneStr = (current: number, most: number) => (Config.g_HPStoneDec ? charge(current, most) : '');
export const getDuraMPStoneStr = (current: number, most: number) => (Config.g_MPStoneDec ? charge(current, most) : '');
