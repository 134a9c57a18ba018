import { add, between, cross, type Point, unit } from './solid';

/** What a person can be drawn doing; on horseback, every action is drawn as `ride`. */
export type PersonAction =
  'stand' | 'walk' | 'run' | 'hit' | 'sweep' | 'spell' | 'struck' | 'die' | 'kneel' | 'ride' | 'pose';

/** Joints of a person, left and right in this order, and where the weapon points. */
export interface Joints {
  hips: Point;
  chest: Point;
  neck: Point;
  head: Point;
  /** Directions of the upper body. */
  up: Point;
  front: Point;
  side: Point;
  hip: readonly [Point, Point];
  knee: readonly [Point, Point];
  foot: readonly [Point, Point];
  shoulder: readonly [Point, Point];
  elbow: readonly [Point, Point];
  hand: readonly [Point, Point];
  blade: Point;
  /** How far cloth is blown back, in units of the model. */
  wind: number;
  /** 0 standing, 1 lying. */
  fall: number;
}

interface Stance {
  hips: Point;
  lean: number;
  twist: number;
  feet: readonly [Point, Point];
  /** Places of the hands, counted from the middle between the shoulders. */
  hands: readonly [Point, Point];
  blade: Point;
  wind: number;
}

const hipHeight = 35;
const rest: Stance = {
  hips: [0, 0, hipHeight],
  lean: 0,
  twist: 0,
  feet: [
    [-5.5, -1, 4],
    [5.5, 1, 4],
  ],
  hands: [
    [-15, 4, -20],
    [15, 7, -18],
  ],
  blade: [0.2, 0.86, 0.34],
  wind: 0,
};

const mixStance = (a: Stance, b: Stance, t: number): Stance => ({
  hips: between(a.hips, b.hips, t),
  lean: a.lean + (b.lean - a.lean) * t,
  twist: a.twist + (b.twist - a.twist) * t,
  feet: [between(a.feet[0], b.feet[0], t), between(a.feet[1], b.feet[1], t)],
  hands: [between(a.hands[0], b.hands[0], t), between(a.hands[1], b.hands[1], t)],
  blade: between(a.blade, b.blade, t),
  wind: a.wind + (b.wind - a.wind) * t,
});

/** Stances in order, each with its moment from 0 to 1. */
type Track = readonly (readonly [moment: number, stance: Partial<Stance>])[];

const follow = (track: Track, t: number): Stance => {
  const next = track.findIndex(([moment]) => moment >= t);
  const later = track[next === -1 ? track.length - 1 : next] ?? [1, rest];
  const earlier = track[Math.max(0, (next === -1 ? track.length : next) - 1)] ?? later;
  const span = later[0] - earlier[0];
  const part = span > 0 ? Math.min(1, (t - earlier[0]) / span) : 1;
  return mixStance({ ...rest, ...earlier[1] }, { ...rest, ...later[1] }, part);
};

const lunge: Stance['feet'] = [
  [-6, 9, 4],
  [6, -8, 4],
];

const tracks: Record<'hit' | 'sweep' | 'spell' | 'struck' | 'kneel', Track> = {
  hit: [
    [
      0,
      {
        feet: lunge,
        hips: [0, 0, 33],
        hands: [
          [-10, 12, -8],
          [11, 10, -6],
        ],
        blade: [-0.15, 0.55, 0.85],
        twist: -0.15,
      },
    ],
    [
      0.25,
      {
        feet: lunge,
        hips: [0, -1, 34],
        lean: -0.1,
        hands: [
          [-12, 12, -6],
          [13, -3, 13],
        ],
        blade: [0.1, -0.65, 0.75],
        twist: 0.3,
      },
    ],
    [
      0.5,
      {
        feet: lunge,
        hips: [0, 3, 32],
        lean: 0.16,
        hands: [
          [-13, 2, -14],
          [8, 18, 4],
        ],
        blade: [-0.1, 0.85, 0.5],
        twist: -0.2,
        wind: 3,
      },
    ],
    [
      0.7,
      {
        feet: lunge,
        hips: [0, 4, 31],
        lean: 0.28,
        hands: [
          [-15, -3, -15],
          [-1, 18, -13],
        ],
        blade: [-0.45, 0.8, -0.4],
        twist: -0.4,
        wind: 4,
      },
    ],
    [
      1,
      {
        feet: lunge,
        hips: [0, 2, 32],
        lean: 0.12,
        hands: [
          [-14, 3, -16],
          [3, 14, -15],
        ],
        blade: [-0.3, 0.9, -0.1],
        twist: -0.2,
        wind: 1,
      },
    ],
  ],
  sweep: [
    [
      0,
      {
        feet: lunge,
        hips: [0, 0, 32],
        hands: [
          [-8, 13, -8],
          [17, -4, -5],
        ],
        blade: [0.9, -0.35, 0.25],
        twist: 0.5,
      },
    ],
    [
      0.35,
      {
        feet: lunge,
        hips: [0, 1, 31],
        lean: 0.1,
        hands: [
          [-12, 8, -10],
          [18, 8, -7],
        ],
        blade: [0.85, 0.5, 0.08],
        twist: 0.25,
        wind: 2,
      },
    ],
    [
      0.6,
      {
        feet: lunge,
        hips: [0, 3, 31],
        lean: 0.15,
        hands: [
          [-15, 0, -14],
          [6, 18, -7],
        ],
        blade: [-0.1, 1, 0.04],
        twist: -0.25,
        wind: 5,
      },
    ],
    [
      0.85,
      {
        feet: lunge,
        hips: [0, 2, 31],
        lean: 0.12,
        hands: [
          [-16, -4, -14],
          [-9, 13, -6],
        ],
        blade: [-0.95, 0.3, 0.1],
        twist: -0.6,
        wind: 4,
      },
    ],
    [
      1,
      {
        feet: lunge,
        hips: [0, 1, 32],
        lean: 0.06,
        hands: [
          [-15, 0, -16],
          [-2, 13, -10],
        ],
        blade: [-0.7, 0.7, 0.15],
        twist: -0.35,
        wind: 1,
      },
    ],
  ],
  spell: [
    [
      0,
      {
        hands: [
          [-9, 12, -9],
          [10, 12, -9],
        ],
        blade: [0.1, 0.25, 0.95],
      },
    ],
    [
      0.4,
      {
        hips: [0, -1, 35],
        lean: -0.1,
        hands: [
          [-13, 8, 11],
          [13, 7, 12],
        ],
        blade: [0.12, -0.1, 1],
        wind: 2,
      },
    ],
    [
      0.7,
      {
        hips: [0, 2, 34],
        lean: 0.14,
        hands: [
          [-7, 21, 1],
          [10, 18, 3],
        ],
        blade: [0.05, 0.5, 0.85],
        wind: 5,
      },
    ],
    [
      1,
      {
        hips: [0, 1, 34],
        lean: 0.08,
        hands: [
          [-7, 19, -3],
          [10, 16, -3],
        ],
        blade: [0.1, 0.45, 0.88],
        wind: 2,
      },
    ],
  ],
  struck: [
    [
      0,
      {
        hips: [0, -3, 33],
        lean: -0.2,
        hands: [
          [-15, 9, -8],
          [16, 8, -9],
        ],
        twist: 0.25,
        wind: -3,
      },
    ],
    [
      1,
      {
        hips: [0, -1, 34],
        lean: -0.08,
        hands: [
          [-15, 6, -15],
          [16, 8, -14],
        ],
        twist: 0.1,
      },
    ],
  ],
  kneel: [
    [
      0,
      {
        hips: [0, -2, 24],
        lean: 0.3,
        feet: [
          [-6, 8, 4],
          [6, -10, 4],
        ],
        hands: [
          [-11, 14, -20],
          [13, 12, -18],
        ],
        blade: [0.5, 0.8, -0.05],
      },
    ],
    [
      1,
      {
        hips: [0, -2, 19],
        lean: 0.55,
        feet: [
          [-6, 8, 4],
          [6, -11, 4],
        ],
        hands: [
          [-8, 16, -25],
          [11, 15, -23],
        ],
        blade: [0.6, 0.75, 0],
      },
    ],
  ],
};

/** A foot through one step: planted while it moves back, lifted while it swings forward. */
const stepping = (phase: number, side: number, reach: number, lift: number): Point => {
  const p = phase - Math.floor(phase);
  if (p < 0.5) return [side * 5, reach * (1 - 4 * p), 4];
  return [side * 5, reach * (4 * p - 3), 4 + Math.sin((p - 0.5) * 2 * Math.PI) * lift];
};

const stanceOf = (action: PersonAction, t: number): Stance => {
  const turn = t * 2 * Math.PI;
  switch (action) {
    case 'stand': {
      const breath = Math.sin(turn) * 0.7;
      return {
        ...rest,
        hips: [0, 0, hipHeight - 0.3],
        hands: [
          [-15, 4, -20 + breath],
          [15, 7, -18 + breath],
        ],
        wind: breath,
      };
    }
    case 'walk':
    case 'run': {
      const fast = action === 'run';
      const swing = Math.cos(turn) * (fast ? 11 : 8);
      return {
        ...rest,
        hips: [
          0,
          0,
          hipHeight - 1 - Math.abs(Math.cos(turn)) * (fast ? 1 : 1.6) + (fast ? Math.abs(Math.sin(turn)) * 2 : 0),
        ],
        lean: fast ? 0.24 : 0.07,
        twist: Math.cos(turn) * (fast ? 0.2 : 0.12),
        feet: [stepping(t + 0.5, -1, fast ? 14 : 10, fast ? 11 : 5), stepping(t, 1, fast ? 14 : 10, fast ? 11 : 5)],
        hands: [
          [-15, 4 + swing, fast ? -14 + swing * 0.25 : -19],
          [15, 6 - swing * 0.7, fast ? -13 : -17],
        ],
        blade: fast ? [0.25, 0.75, 0.5] : [0.2, 0.84, 0.38 - Math.cos(turn) * 0.08],
        wind: (fast ? 8 : 4) + Math.sin(turn * 2) * 1.2,
      };
    }
    case 'ride':
      return {
        ...rest,
        hips: [0, -2, 47 + Math.sin(turn) * 1.2],
        feet: [
          [-13, 5, 24],
          [13, 5, 24],
        ],
        hands: [
          [-7, 14, -15],
          [7, 14, -15],
        ],
        lean: 0.06,
        wind: 2 + Math.sin(turn),
      };
    case 'pose':
      return {
        ...rest,
        feet: [
          [-7.5, 0, 4],
          [7.5, 2, 4],
        ],
        hands: [
          [-17, 6, -17],
          [20, 8, -10],
        ],
        blade: [0.42, 0.12, 0.9],
      };
    case 'die':
      return {
        ...rest,
        hands: [
          [-19, 3, -12 - t * 2],
          [18, 6, -10],
        ],
        wind: -2 * t,
        lean: -0.1,
      };
    default:
      return follow(tracks[action], t);
  }
};

/** Bends a limb of two bones so that it ends at `end`; `pole` is the side to which the joint goes. */
const bend = (from: Point, end: Point, upper: number, lower: number, pole: Point): readonly [Point, Point] => {
  const away = add(end, from, -1);
  const far = Math.min(Math.hypot(...away), (upper + lower) * 0.998);
  const line = unit(away);
  const along = (upper * upper - lower * lower + far * far) / (2 * far);
  const out = Math.sqrt(Math.max(0, upper * upper - along * along));
  const side = unit(add(pole, line, -(pole[0] * line[0] + pole[1] * line[1] + pole[2] * line[2])));
  return [add(add(from, line, along), side, out), add(from, line, far)];
};

/** The joints of a person at a moment (0 to 1) of an action. */
export const joints = (action: PersonAction, t: number): Joints => {
  const s = stanceOf(action, t);
  const up: Point = [0, Math.sin(s.lean), Math.cos(s.lean)];
  const side: Point = [Math.cos(s.twist), Math.sin(s.twist), 0];
  const front = unit(cross(up, side));
  const chest = add(s.hips, up, 17);
  const shoulders = add(s.hips, up, 24);
  const local = (p: Point) => add(add(add(shoulders, side, p[0]), front, p[1]), up, p[2]);
  const shoulder = [add(shoulders, side, -10.5), add(shoulders, side, 10.5)] as const;
  const hip = [add(s.hips, [-4.6, 0, -1]), add(s.hips, [4.6, 0, -1])] as const;
  const arm = (i: 0 | 1) =>
    bend(shoulder[i], local(s.hands[i]), 12.5, 12.5, add(add([0, 0, -0.6], front, -1), side, i ? 0.9 : -0.9));
  const leg = (i: 0 | 1) => bend(hip[i], s.feet[i], 16, 16.5, [i ? 0.25 : -0.25, 1, 0]);
  const left = arm(0);
  const right = arm(1);
  const leftLeg = leg(0);
  const rightLeg = leg(1);
  const blade = unit(add(add(add([0, 0, 0], side, s.blade[0]), front, s.blade[1]), up, s.blade[2]));
  return {
    hips: s.hips,
    chest,
    neck: add(s.hips, up, 28),
    head: add(add(s.hips, up, 37.5), front, 0.8),
    up,
    front,
    side,
    hip,
    knee: [leftLeg[0], rightLeg[0]],
    foot: [leftLeg[1], rightLeg[1]],
    shoulder,
    elbow: [left[0], right[0]],
    hand: [left[1], right[1]],
    blade,
    wind: s.wind,
    fall: action === 'die' ? Math.min(1, t * 1.2) : 0,
  };
};

/** Lays a falling body on its back, turning it around its heels. */
export const falling =
  (fall: number) =>
  ([right, forward, up]: Point): Point => {
    const angle = fall * fall * 1.5;
    const c = Math.cos(angle);
    const s = Math.sin(angle);
    return [right, forward * c - up * s + s * 34, Math.max(forward * s * 0.75 + up * c + s * 5, 1)];
  };
