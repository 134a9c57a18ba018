import { add, ball, between, flow, limb, type Paint, type Point, paint, type Solid } from './solid';

export type BeastAction = 'stand' | 'walk' | 'attack' | 'struck' | 'die' | 'remains';

/** Numbers that move a beast's parts. */
export interface Motion {
  /** Phase of the steps, in radians. */
  step: number;
  /** How long the steps are: 0 standing, 1 walking. */
  stride: number;
  /** -1 drawn back, 1 thrown forward. */
  lunge: number;
  /** -1 breathed out, 1 breathed in. */
  breath: number;
}

export const motionOf = (action: BeastAction, t: number): Motion => {
  const turn = t * 2 * Math.PI;
  const still = { step: 0, stride: 0, lunge: 0, breath: 0 };
  switch (action) {
    case 'walk':
      return { ...still, step: turn, stride: 1 };
    case 'attack':
      return { ...still, lunge: attackLunge(t) };
    case 'struck':
      return { ...still, lunge: -1 + t * 0.5 };
    case 'stand':
      return { ...still, breath: Math.sin(turn) };
    default:
      return still;
  }
};

/** A beast draws back, leaps forward and returns. */
const attackLunge = (t: number) => {
  if (t < 0.35) return -t / 0.35;
  if (t < 0.6) return -1 + (t - 0.35) * 8;
  return (1 - t) * 2.5;
};

/** Where a point of a dying beast of that height is: the beast rolls on its side while `fall` rises from 0 to 1. */
export const rolledOver = ([right, forward, up]: Point, fall: number, height: number): Point => {
  const angle = fall * 1.45;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return [right * cos + up * sin - height * sin * 0.8, forward, Math.max(1, up * cos - right * sin + sin * 6)];
};

const dark = paint('#1a1214');
/** -1 the left side, 1 the right. */
const sides = [-1, 1] as const;

/** What is left of a beast of that height when it has been cut up: ribs that stand out of the grass, and a skull. */
export const remains = (height: number): Solid[] => {
  const bone = paint('#f2e8cc');
  const at = (right: number, forward: number, up: number): Point => [
    (right * height) / 20,
    (forward * height) / 20,
    (up * height) / 20,
  ];
  return [
    limb(bone, at(0, -15, 1.6), 1, at(0, 11, 2), 1.7),
    ...[-8, -3, 2, 7].flatMap((f, k) =>
      sides.flatMap((s) =>
        flow(bone, [...at(0, f, 2), 1.2], [...at(s * (6 + k), f, 4), 1.1], [...at(s * (5 + k), f + 1, 10 + k), 0.7]),
      ),
    ),
    ball(bone, at(0, 17, 4), 4),
    limb(bone, at(0, 20, 3.4), 2.6, at(0, 25, 2), 1.6),
    ...sides.map((s) => ball(dark, at(s * 2.4, 19.6, 5.4), 1.3)),
  ];
};

interface Legs {
  long: number;
  /** How far the front legs are before the beast's middle, and the hind legs behind it. */
  front: number;
  back: number;
  /** How far the legs are from the beast's middle to each side. */
  wide: number;
  thick: number;
  coat: Paint;
  /** Paint of the hooves or paws. */
  footPaint: Paint;
}

/** The step of one leg, in radians: legs that stand crosswise move together. */
const legStep = ({ step }: Motion, side: -1 | 1, isFront: boolean) =>
  step + (side > 0 ? 0 : Math.PI) + (isFront ? 0 : Math.PI);

const hoofedLegs = ({ long, front, back, wide, thick, coat, footPaint }: Legs, m: Motion): Solid[] =>
  sides.flatMap((s) =>
    [true, false].flatMap((isFront) => {
      const forward = isFront ? front : -back;
      const step = legStep(m, s, isFront);
      const swing = Math.sin(step) * m.stride * long * 0.3 + (isFront ? m.lunge * 4 : 0);
      const lift = Math.max(0, Math.cos(step)) * m.stride * long * 0.16 + (isFront ? Math.max(0, m.lunge) * 5 : 0);
      const hip: Point = [s * wide, forward, long];
      const knee: Point = [s * wide * 1.05, forward + swing * 0.5 + (isFront ? 1.2 : -2), long * 0.5 + lift * 0.7];
      const foot: Point = [s * wide * 1.05, forward + swing, 2 + lift];
      return [
        limb(coat, hip, thick * 1.6, knee, thick),
        limb(coat, knee, thick, foot, thick * 0.75),
        ball(footPaint, foot, thick * 0.95),
      ];
    }),
  );

/** Legs of a beast of prey: strong above, thin below, the hind ones bent backwards. */
const pawedLegs = ({ long, front, back, wide, thick, coat, footPaint }: Legs, m: Motion): Solid[] =>
  sides.flatMap((s) =>
    [true, false].flatMap((isFront) => {
      const forward = isFront ? front : -back;
      const step = legStep(m, s, isFront);
      const swing = Math.sin(step) * m.stride * long * 0.42 + (isFront ? m.lunge * 5 : 0);
      const lift = Math.max(0, Math.cos(step)) * m.stride * long * 0.22 + (isFront ? Math.max(0, m.lunge) * 6 : 0);
      return [
        ...flow(
          coat,
          [s * wide * 0.8, forward, long * 1.12, thick * 2.2],
          [s * wide, forward + swing * 0.3 + (isFront ? 0 : 1.5), long * 0.72, thick * 1.6],
          [s * wide, forward + swing * 0.7 + (isFront ? -0.8 : -4.5), long * 0.36 + lift * 0.7, thick * 0.86],
          [s * wide, forward + swing, 2.4 + lift, thick * 0.74],
        ),
        limb(
          footPaint,
          [s * wide, forward + swing - 0.4, 1.8 + lift],
          thick * 0.9,
          [s * wide, forward + swing + 2.4, 1.4 + lift],
          thick * 0.7,
        ),
      ];
    }),
  );

/** Three rows of tufts of long hair along a line; they lie backwards. `count` is the tufts of each row. */
const tufts = (look: Paint, from: Point, to: Point, count: number, long: number, thick: number): Solid[] => {
  const middleRow = Array.from({ length: count }, (_, k) => between(from, to, k / (count - 1)));
  return middleRow.flatMap((middle) =>
    [-1, 0, 1].map((row) => {
      const root = add(middle, [row * thick * 1.2, 0, -Math.abs(row) * 1.4]);
      return limb(look, root, thick, add(root, [row * 0.8, -long, 1.2 - Math.abs(row)]), 0.4);
    }),
  );
};

export const wolf = (m: Motion): Solid[] => {
  const coat = paint('#74747a');
  const back = paint('#4e4d55');
  const pale = paint('#b4aea2');
  const wag = m.stride * Math.sin(m.step) * 2;
  const rise = m.breath * 0.4;
  const head = (r: number, f: number, u: number): Point => [r, 24 + f + m.lunge * 6, 30 + u + m.lunge * 2 + rise];
  const [hx, hf, hu] = head(0, 0, 0);
  return [
    ...pawedLegs({ long: 18, front: 10.5, back: 12.5, wide: 4.4, thick: 2.5, coat, footPaint: back }, m),
    ...flow(
      coat,
      [0, -16, 24, 4.6],
      [0, -11, 23.4, 7],
      [0, -2, 23, 6.6 + rise * 0.4],
      [0, 8, 23, 8.6 + rise * 0.4],
      [0, 16, 26.6, 7],
      [hx, hf - 2, hu, 5.6],
      [hx, hf + 4, hu - 1.4, 4.2],
    ),
    ...flow(pale, [0, 13, 19, 4.4], [0, 17, 22, 4.6], [hx, hf - 1, hu - 4, 3.4]),
    ...tufts(back, [0, 19, 33], [0, 7, 31], 4, 5, 2.3),
    ...tufts(back, [0, 6, 31.2], [0, -14, 29.8], 6, 4.4, 1.9),
    ...flow(pale, [hx, hf + 4, hu - 2.6, 2.9], [hx, hf + 9, hu - 3.4, 2.3], [hx, hf + 12, hu - 3.8, 1.7]),
    ...flow(coat, [hx, hf + 3, hu + 0.2, 3.2], [hx, hf + 8.6, hu - 1.8, 1.9], [hx, hf + 12, hu - 2.6, 1.3]),
    ball(dark, head(0, 13.2, -2.6), 1.3),
    ...sides.flatMap((s) => [
      limb(coat, head(s * 4.2, 0.5, -1.5), 2.6, head(s * 6.4, -3.4, -3), 0.7),
      limb(back, head(s * 3, -1, 3.4), 2.2, head(s * 4, -2.4, 9.4), 0.4),
      ball(paint('#ffc832'), head(s * 2.5, 5.4, 1), 0.95),
    ]),
    ...flow(coat, [0, -16, 25, 3], [wag, -22, 22.6, 4], [wag * 1.6, -28, 19, 3.6], [wag * 2, -33, 17, 0.8]),
    ...tufts(back, [wag * 0.6, -20, 26], [wag * 1.6, -28, 21.6], 3, 4, 1.8),
  ];
};

export const boar = (m: Motion): Solid[] => {
  const coat = paint('#5c4638');
  const bristle = paint('#33261f');
  const snout = paint('#b08070');
  const head = (r: number, f: number, u: number): Point => [r, 21 + f + m.lunge * 6, 17 + u + m.lunge + m.breath * 0.4];
  const [hx, hf, hu] = head(0, 0, 0);
  return [
    ...pawedLegs({ long: 12, front: 9, back: 11, wide: 5, thick: 2.4, coat, footPaint: dark }, m),
    ...flow(
      coat,
      [0, -15, 18, 5],
      [0, -10, 18, 8.6],
      [0, 0, 19, 10],
      [0, 9, 20.4, 11],
      [0, 16, 19, 8.6],
      [hx, hf + 1, hu, 6.2],
      [hx, hf + 8, hu - 3, 3.6],
    ),
    ...tufts(bristle, [0, 17, 28.6], [0, -10, 26.4], 9, 4.6, 2),
    limb(snout, head(0, 9, -3.4), 3.1, head(0, 12, -3.8), 2.9),
    ...sides.flatMap((s) => [
      ball(dark, head(s * 1.2, 14.4, -3.4), 0.7),
      limb(coat, head(s * 4.4, -1, 4), 2, head(s * 6.4, -2.4, 8), 0.7),
      ball(paint('#e8502a'), head(s * 3.8, 5, 0.8), 0.9),
      ...flow(
        paint('#f6ecd0', 0.3),
        [s * 2.6, hf + 9, hu - 5.4, 1],
        [s * 4.6, hf + 11.4, hu - 3.6, 0.9],
        [s * 4.8, hf + 12, hu + 0.6, 0.3],
      ),
    ]),
    limb(bristle, [0, -19, 20], 1, [m.stride * Math.sin(m.step) * 2, -23, 15], 1.3),
  ];
};

export const deer = (m: Motion): Solid[] => {
  const coat = paint('#b87c42');
  const pale = paint('#f0dcb8');
  const horn = paint('#e0cfa0');
  const low = Math.max(0, m.lunge) * 9;
  const head = (r: number, f: number, u: number): Point => [r, 22 + f + m.lunge * 4, 47 + u - low + m.breath * 0.6];
  return [
    ...hoofedLegs({ long: 24, front: 10, back: 11, wide: 4, thick: 2, coat, footPaint: dark }, m),
    limb(coat, [0, 11, 29], 8, [0, -11, 30], 7.6),
    limb(pale, [0, 9, 25.6], 6.4, [0, -9, 26], 6),
    ...[-9, -4, 1, 6].flatMap((f, k) => sides.map((s) => ball(pale, [s * 5.6, f, 33.4 + (k % 2) * 1.6], 1.5))),
    limb(coat, [0, 13, 32], 6, head(0, -3, -1), 3.8),
    limb(coat, head(0, -1, 0), 4.8, head(0, 7, -3), 2.7),
    ball(dark, head(0, 9.4, -2.6), 1.2),
    ball(pale, [0, -19, 33], 3),
    ...sides.flatMap((s) => [
      ball(dark, head(s * 3.4, 3, 1), 1.1),
      limb(coat, head(s * 3.4, -2, 3), 1.6, head(s * 8, -3, 5), 1),
      limb(horn, head(s * 2, -1, 4), 1.1, head(s * 6, -4, 13), 1),
      limb(horn, head(s * 6, -4, 13), 1, head(s * 5, -1, 20), 0.5),
      limb(horn, head(s * 4.6, -3, 10), 0.9, head(s * 6, 4, 14), 0.4),
    ]),
  ];
};

export const hen = (m: Motion): Solid[] => {
  const white = paint('#f2ead8');
  const wing = paint('#d8b890');
  const red = paint('#d8322a');
  const yellow = paint('#eaa832');
  const peck = Math.max(0, m.lunge);
  const nod = Math.sin(m.step * 2) * m.stride * 1.6;
  const head = (r: number, f: number, u: number): Point => [
    r,
    9 + f + peck * 5 + nod,
    24 + u - peck * 12 + m.breath * 0.6,
  ];
  return [
    ...sides.flatMap((s) => {
      const swing = Math.sin(m.step + (s > 0 ? 0 : Math.PI)) * m.stride * 4;
      return [
        limb(yellow, [s * 2.6, 0, 9], 1.2, [s * 2.8, swing, 2], 1),
        limb(yellow, [s * 2.8, swing - 1, 1.4], 1, [s * 3.2, swing + 4, 1], 0.9),
      ];
    }),
    limb(white, [0, 3, 13.5], 7.4, [0, -5, 14], 6.6),
    limb(white, [0, 5, 16], 5, head(0, 0, -2), 3.4),
    ball(white, head(0, 0.4, 0), 4),
    limb(yellow, head(0, 3.4, 0), 1.4, head(0, 6.6, -0.8), 0.5),
    limb(red, head(0, 1.6, 4.2), 1.5, head(0, -1.6, 4.6), 1.6),
    ball(red, head(0, 3, -3), 1.4),
    ...sides.flatMap((s) => [
      ball(dark, head(s * 2.8, 2, 0.9), 0.9),
      limb(wing, [s * 6, 2, 15], 4, [s * 6, -6, 14], 2.2, { axis: [1, 0, 0], by: 0.5 }),
    ]),
    ...[-1, 0, 1].map((r) => limb(r ? wing : white, [r * 1.6, -9, 17], 2.8, [r * 3.4, -15, 23], 1.6)),
  ];
};

export const spider = (m: Motion): Solid[] => {
  const shell = paint('#4c3450', 0.3);
  const mark = paint('#d8482e');
  const legs = paint('#33243a', 0.2);
  const rear = Math.max(0, m.lunge) * 6;
  const fore = m.lunge * 4;
  return [
    ball(shell, [0, -13, 17 + m.breath * 0.6], 12.5),
    limb(mark, [0, -13, 28], 3, [0, -19, 25.5], 2),
    ball(mark, [0, -7, 27], 2.4),
    limb(shell, [0, 2 + fore, 13 + rear * 0.5], 7.4, [0, 9 + fore, 12 + rear], 5.6),
    ...sides.flatMap((s) => [
      ball(paint('#ffd23a'), [s * 2, 14 + fore, 15 + rear], 1.3),
      ball(paint('#ffd23a'), [s * 4.4, 12 + fore, 15 + rear], 1),
      limb(paint('#f0e0c0'), [s * 2, 14 + fore, 10 + rear], 1.4, [s * 1.4, 16 + fore, 5 + rear], 0.4),
      ...[14, 7, -1, -9].flatMap((reach, k) => {
        const phase = m.step + (k % 2 ? Math.PI : 0) + (s > 0 ? 0 : Math.PI);
        const swing = Math.sin(phase) * m.stride * 4;
        const lift = Math.max(0, Math.cos(phase)) * m.stride * 5 + (k === 0 ? rear * 2 : 0);
        const knee: Point = [s * (17 - k), reach + swing * 0.6, 25 + lift * 0.6 - k * 1.2];
        const foot: Point = [s * (26 - k * 1.5), reach * 1.5 + swing, 1.5 + lift];
        return [limb(legs, [s * 4, 5 - k * 2.4 + fore, 13], 2.3, knee, 1.8), limb(legs, knee, 1.8, foot, 0.8)];
      }),
    ]),
  ];
};

export const snake = (m: Motion): Solid[] => {
  const back = paint('#a8402c', 0.25);
  const mark = paint('#2c1a1e', 0.2);
  const belly = paint('#eccb86');
  const slide = m.step + m.breath * 0.25;
  const strike = m.lunge * 8;
  const low = Math.max(0, m.lunge) * 9;
  const thick = (k: number) => 4.8 * (1 - (k / 12) ** 2) + 0.5;
  const coil = Array.from({ length: 13 }, (_, k): readonly [...Point, number] => [
    Math.sin(k * 0.8 + slide) * (6 + k * 0.35),
    9 - k * 3.1,
    thick(k) * 0.85,
    thick(k),
  ]);
  const [nx, nf] = coil[0] ?? [0, 0];
  const head = (r: number, f: number, u: number): Point => [nx * 0.2 + r, 16 + f + strike, 25 + u - low + m.breath];
  const [hx, hf, hu] = head(0, 0, 0);
  const neck: readonly (readonly [...Point, number])[] = [
    [nx, nf, 4, 4.8],
    [nx * 0.8, nf + 4, 8, 4.7],
    [nx * 0.4, nf + 3 + strike * 0.3, 15 - low * 0.4, 4.2],
    [hx, hf - 4, hu - 2, 3.6],
    [hx, hf, hu, 3.6],
  ];
  return [
    ...flow(back, ...[...coil].reverse(), ...neck.slice(1)),
    ...flow(belly, ...neck.slice(1, 4).map(([x, f, u, r]) => [x, f + 1.6, u - 0.8, r * 0.82] as const)),
    // Dark patches across the back.
    ...coil.slice(1, -1).map(([x, f, u, r]) => ball(mark, [x, f, u + r * 0.42], r * 0.72)),
    ...neck.slice(1, 4).map(([x, f, u, r]) => ball(mark, [x, f - r * 0.5, u + r * 0.2], r * 0.66)),
    // A broad, flat head with a forked tongue.
    ball(back, head(0, 1, 0.4), 4.9, { axis: [0, 0, 1], by: 0.66 }),
    limb(back, head(0, 3, 0), 3.5, head(0, 8, -0.8), 2.2),
    limb(belly, head(0, 3, -1.6), 2.8, head(0, 7.6, -2), 1.8),
    ...sides.flatMap((s) => [
      ball(paint('#ffe04a'), head(s * 3.1, 4.4, 1.4), 1),
      limb(paint('#ff4a5a'), head(0, 10, -1.6), 0.5, head(s * 1.6, 14.4, -2.2), 0.35),
    ]),
  ];
};

/** A saddled horse. */
export const horse = (m: Motion): Solid[] => {
  const coat = paint('#8a5230');
  const mane = paint('#33201a');
  const red = paint('#a82c2c');
  const gold = paint('#e0b04a', 0.8);
  const nod = Math.sin(m.step * 2) * m.stride * 1.6 + m.breath * 0.6;
  const head = (r: number, f: number, u: number): Point => [r, 31 + f, 55 + u + nod];
  return [
    ...hoofedLegs({ long: 26, front: 14, back: 15, wide: 5.4, thick: 2.9, coat, footPaint: dark }, m),
    limb(coat, [0, 14, 32], 10, [0, -14, 32.5], 10),
    limb(coat, [0, 18, 36], 7.6, head(0, -3, -3), 4.8),
    limb(coat, head(0, -1, 0), 5, head(0, 9, -7), 3.2),
    ball(dark, head(0, 11.4, -7.6), 1.4),
    ...[0, 1, 2, 3, 4].map((k) => ball(mane, [0, 13.5 + k * 3.3, 44 + k * 3.9 + nod * 0.2 * k], 3.4)),
    limb(mane, [0, -23, 36], 3, [Math.sin(m.step) * m.stride * 3, -31, 18], 3.4),
    ...sides.flatMap((s) => [
      limb(coat, head(s * 2.6, -2, 4), 1.6, head(s * 3.4, -2, 9), 0.6),
      ball(dark, head(s * 4, 2.6, 0), 1.1),
      limb(red, [s * 6, 4, 40], 4, [s * 10, 3, 30], 4),
      limb(red, [s * 6, -6, 40], 4, [s * 10, -6, 30], 4),
      limb(gold, [s * 11.6, 7, 27], 1.1, [s * 11.6, -9, 27], 1.1),
    ]),
    limb(red, [0, 5, 41], 5, [0, -7, 41], 5.4),
    limb(gold, head(-3.4, 6, -5), 0.9, head(3.4, 6, -3), 0.9),
  ];
};
