/** Turns the elapsed share of a tween's time into the share of its change, both from 0 to 1. */
export type Easing = (t: number) => number;

/** Eases in during the first half, and out during the second. */
const toInOut =
  (ease: Easing): Easing =>
  (t) =>
    t < 0.5 ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;
/** Reverses an easing that begins slowly, so that it ends slowly. */
const toOut =
  (ease: Easing): Easing =>
  (t) =>
    1 - ease(1 - t);

const quad: Easing = (t) => t * t;
const cubic: Easing = (t) => t ** 3;
const quart: Easing = (t) => t ** 4;
const sine: Easing = (t) => 1 - Math.cos((t * Math.PI) / 2);
const circ: Easing = (t) => 1 - Math.sqrt(1 - t * t);
/** Goes back a little before it begins: with the usual constant 1.70158, by a tenth of the change. */
const back: Easing = (t) => t * t * (2.70158 * t - 1.70158);

export const easings = {
  linear: (t: number) => t,
  quadIn: quad,
  quadOut: toOut(quad),
  quadInOut: toInOut(quad),
  cubicIn: cubic,
  cubicOut: toOut(cubic),
  cubicInOut: toInOut(cubic),
  quartIn: quart,
  quartOut: toOut(quart),
  quartInOut: toInOut(quart),
  sineIn: sine,
  sineOut: toOut(sine),
  sineInOut: toInOut(sine),
  circIn: circ,
  circOut: toOut(circ),
  circInOut: toInOut(circ),
  backIn: back,
  backOut: toOut(back),
};

export type EasingName = keyof typeof easings;
