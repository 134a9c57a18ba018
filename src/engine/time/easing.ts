export type Easing = (t: number) => number;

const inOut =
  (ease: Easing): Easing =>
  (t) =>
    t < 0.5 ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;
const out =
  (ease: Easing): Easing =>
  (t) =>
    1 - ease(1 - t);

const quad: Easing = (t) => t * t;
const cubic: Easing = (t) => t ** 3;
const quart: Easing = (t) => t ** 4;
const sine: Easing = (t) => 1 - Math.cos((t * Math.PI) / 2);
const circ: Easing = (t) => 1 - Math.sqrt(1 - t * t);
const back: Easing = (t) => t * t * (2.70158 * t - 1.70158);

export const easings = {
  linear: (t: number) => t,
  quadIn: quad,
  quadOut: out(quad),
  quadInOut: inOut(quad),
  cubicIn: cubic,
  cubicOut: out(cubic),
  cubicInOut: inOut(cubic),
  quartIn: quart,
  quartOut: out(quart),
  quartInOut: inOut(quart),
  sineIn: sine,
  sineOut: out(sine),
  sineInOut: inOut(sine),
  circIn: circ,
  circOut: out(circ),
  circInOut: inOut(circ),
  backIn: back,
  backOut: out(back),
};

export type EasingName = keyof typeof easings;
