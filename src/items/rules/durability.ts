import { Config } from '../../defs/config';

/** `Dura` counts thousandths of a point. */
export const DURA_PER_POINT = 1000;

const divideRounded = (value: number, divisor: number) => Math.round(value / divisor);

/** Current and greatest durability, halves rounded up. */
export const getDuraStr = (current: number, max: number, divisor: number) =>
  `${divideRounded(current, divisor)}/${divideRounded(max, divisor)}`;

/** A charge in units of 10,000 points. */
const chargeText = (current: number, max: number) => `${divideRounded(current, 1000)}万/${divideRounded(max, 1000)}万`;

/** Charge of a health stone; empty until the server has sent how stones are used up. */
export const getDuraHPStoneStr = (current: number, max: number) =>
  Config.g_HPStoneDec ? chargeText(current, max) : '';
/** Charge of a mana stone; empty until the server has sent how stones are used up. */
export const getDuraMPStoneStr = (current: number, max: number) =>
  Config.g_MPStoneDec ? chargeText(current, max) : '';
