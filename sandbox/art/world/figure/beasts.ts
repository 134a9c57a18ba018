import { add, ball, limb, type Paint, type Point, paint, type Solid } from './solid';

export type BeastAction = 'stand' | 'walk' | 'attack' | 'struck' | 'die' | 'rise';

/** Numbers that move a beast's parts. */
export interface Motion {
  /** Angle of the steps; still beasts only breathe. */
  step: number;
  stride: number;
  /** -1 drawn back, 1 thrown forward. */
  lunge: number;
  breath: number;
}

export const motionOf = (action: BeastAction, t: number): Motion => {
  const turn = t * 2 * Math.PI;
  const still = { step: 0, stride: 0, lunge: 0, breath: 0 };
  switch (action) {
    case 'walk':
      return { ...still, step: turn, stride: 1 };
    case 'attack':
      return { ...still, lunge: t < 0.35 ? -t / 0.35 : t < 0.6 ? -1 + (t - 0.35) * 8 : (1 - t) * 2.5 };
    case 'struck':
      return { ...still, lunge: -1 + t * 0.5 };
    case 'stand':
      return { ...still, breath: Math.sin(turn) };
    default:
      return still;
  }
};

/** Rolls a dying beast on its side. */
export const rolling =
  (fall: number, height: number) =>
  ([right, forward, up]: Point): Point => {
    const angle = fall * 1.45;
    const [c, s] = [Math.cos(angle), Math.sin(angle)];
    return [right * c + up * s - height * s * 0.8, forward, Math.max(1, up * c - right * s + s * 6)];
  };

const dark = paint('#1a1214');
const sides = [-1, 1] as const;

interface Legs {
  long: number;
  front: number;
  back: number;
  wide: number;
  thick: number;
  coat: Paint;
  hoof: Paint;
}

const fourLegs = ({ long, front, back, wide, thick, coat, hoof }: Legs, m: Motion): Solid[] =>
  sides.flatMap((s) =>
    ([front, -back] as const).flatMap((f, pair) => {
      const phase = m.step + (s > 0 ? 0 : Math.PI) + pair * Math.PI;
      const swing = Math.sin(phase) * m.stride * long * 0.3 + (pair === 0 ? m.lunge * 4 : 0);
      const lift = Math.max(0, Math.cos(phase)) * m.stride * long * 0.16 + (pair === 0 ? Math.max(0, m.lunge) * 5 : 0);
      const hip: Point = [s * wide, f, long];
      const knee: Point = [s * wide * 1.05, f + swing * 0.5 + (pair === 0 ? 1.2 : -2), long * 0.5 + lift * 0.7];
      const foot: Point = [s * wide * 1.05, f + swing, 2 + lift];
      return [
        limb(coat, hip, thick * 1.6, knee, thick),
        limb(coat, knee, thick, foot, thick * 0.75),
        ball(hoof, foot, thick * 0.95),
      ];
    }),
  );

export const wolf = (m: Motion): Solid[] => {
  const coat = paint('#6e7078');
  const back = paint('#45464e');
  const pale = paint('#b8b4ac');
  const head = (r: number, f: number, u: number): Point => [
    r,
    23 + f + m.lunge * 6,
    31 + u + m.lunge * 2 + m.breath * 0.5,
  ];
  return [
    ...fourLegs({ long: 18, front: 11, back: 12, wide: 4.5, thick: 2.6, coat, hoof: back }, m),
    limb(coat, [0, 12, 24 + m.breath * 0.4], 9, [0, -11, 23], 7),
    limb(back, [0, 12, 29], 6.4, [0, -12, 27], 4.6),
    limb(back, [0, 11, 28], 7.4, head(0, -4, 0), 5.4),
    limb(coat, head(0, 0, 0), 6, head(0, 5, -1.5), 4.4),
    limb(pale, head(0, 5, -2.6), 3.4, head(0, 12, -3.6), 2),
    ball(dark, head(0, 13.4, -2.6), 1.4),
    ...sides.flatMap((s) => [
      limb(back, head(s * 3.4, -1, 5), 2.2, head(s * 4.4, -2, 10), 0.5),
      ball(paint('#ffc832'), head(s * 3, 6, 1.6), 1.1),
      limb(paint('#f4ead8'), head(s * 1.4, 11, -5), 0.9, head(s * 1.4, 11, -7.4), 0.3),
    ]),
    limb(coat, [0, -16, 25], 3.2, [m.stride * Math.sin(m.step) * 2, -26, 21], 4),
    limb(pale, [m.stride * Math.sin(m.step) * 2, -26, 21], 3.4, [m.stride * Math.sin(m.step) * 3, -32, 19], 1),
  ];
};

export const deer = (m: Motion): Solid[] => {
  const coat = paint('#b87c42');
  const pale = paint('#f0dcb8');
  const horn = paint('#e0cfa0');
  const low = Math.max(0, m.lunge) * 9;
  const head = (r: number, f: number, u: number): Point => [r, 22 + f + m.lunge * 4, 47 + u - low + m.breath * 0.6];
  return [
    ...fourLegs({ long: 24, front: 10, back: 11, wide: 4, thick: 2, coat, hoof: dark }, m),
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
  const back = paint('#b8402c', 0.2);
  const band = paint('#3a2024', 0.2);
  const belly = paint('#f0c878');
  const slide = m.step + m.breath * 0.25;
  const coil = Array.from({ length: 15 }, (_, k): Point => {
    const along = 6 - k * 2.7;
    return [Math.sin(k * 0.72 + slide) * (5 + k * 0.25), along, 3.4];
  });
  const neck = coil[0] ?? [0, 0, 0];
  const strike = m.lunge * 9;
  const head = (r: number, f: number, u: number): Point => [
    neck[0] * 0.3 + r,
    12 + f + strike,
    27 + u - Math.max(0, m.lunge) * 9 + m.breath,
  ];
  return [
    ...coil.slice(1).map((at, k) => limb(k % 3 === 2 ? band : back, coil[k] ?? at, 4.6 - k * 0.22, at, 4.4 - k * 0.22)),
    limb(back, neck, 4.6, [neck[0] * 0.5, 9 + strike * 0.2, 13], 4.4),
    limb(back, [neck[0] * 0.5, 9 + strike * 0.2, 13], 4.4, head(0, -2, -2), 4),
    limb(belly, [neck[0] * 0.5, 12 + strike * 0.2, 12], 2.8, head(0, 1, -4), 2.8),
    ball(back, head(0, -3, -4), 7.6, { axis: [0, 1, 0.1], by: 0.4 }),
    limb(back, head(0, 0, 1), 4.6, head(0, 6, -0.6), 3.2),
    limb(paint('#ff5a6a'), head(0, 9, -1.6), 0.7, head(0, 14, -2.6), 0.5),
    ...sides.map((s) => ball(paint('#ffe04a'), head(s * 3, 4, 2.6), 1.3)),
  ].map((solid) => ({ ...solid, a: add(solid.a, [0, 4, 0]), b: add(solid.b, [0, 4, 0]) }));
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
    ...fourLegs({ long: 26, front: 14, back: 15, wide: 5.4, thick: 2.9, coat, hoof: dark }, m),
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
