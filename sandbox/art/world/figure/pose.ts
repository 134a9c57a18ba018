import { add, between, cross, dot, type Point, unit } from './solid';

/** What a person can be drawn doing; on horseback, every action is drawn as `ride`. */
export type PersonAction = 'stand' | 'walk' | 'run' | 'hit' | 'sweep' | 'spell' | 'struck' | 'die' | 'kneel' | 'ride';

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

/** Indices of the left and the right joint. */
export const sides = [0, 1] as const;
/** -1 for the left side, 1 for the right. */
export const signOf = (side: 0 | 1) => (side ? 1 : -1);

/** A point near `from`, so far away in the directions of the upper body. */
export const offset = (
  { side, front, up }: Pick<Joints, 'side' | 'front' | 'up'>,
  from: Point,
  right: number,
  forward: number,
  upwards: number,
): Point => add(add(add(from, side, right), front, forward), up, upwards);

interface Stance {
  hips: Point;
  /** How far the upper body bends forward, in radians. */
  lean: number;
  /** How far the upper body turns to the left, in radians. */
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

const stanceAt = (track: Track, t: number): Stance => {
  const later = track.find(([moment]) => moment >= t) ?? track.at(-1) ?? [1, rest];
  const earlier = track.findLast(([moment]) => moment < t) ?? later;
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
const stepping = (phase: number, sign: -1 | 1, reach: number, lift: number): Point => {
  const t = phase - Math.floor(phase);
  if (t < 0.5) return [sign * 5, reach * (1 - 4 * t), 4];
  return [sign * 5, reach * (4 * t - 3), 4 + Math.sin((t - 0.5) * 2 * Math.PI) * lift];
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
    case 'walk': {
      const swing = Math.cos(turn) * 8;
      return {
        ...rest,
        hips: [0, 0, hipHeight - 1 - Math.abs(Math.cos(turn)) * 1.6],
        lean: 0.07,
        twist: Math.cos(turn) * 0.12,
        feet: [stepping(t + 0.5, -1, 10, 5), stepping(t, 1, 10, 5)],
        hands: [
          [-15, 4 + swing, -19],
          [15, 6 - swing * 0.7, -17],
        ],
        blade: [0.2, 0.84, 0.38 - Math.cos(turn) * 0.08],
        wind: 4 + Math.sin(turn * 2) * 1.2,
      };
    }
    case 'run': {
      const swing = Math.cos(turn) * 11;
      return {
        ...rest,
        hips: [0, 0, hipHeight - 1 - Math.abs(Math.cos(turn)) + Math.abs(Math.sin(turn)) * 2],
        lean: 0.24,
        twist: Math.cos(turn) * 0.2,
        feet: [stepping(t + 0.5, -1, 14, 11), stepping(t, 1, 14, 11)],
        hands: [
          [-15, 4 + swing, -14 + swing * 0.25],
          [15, 6 - swing * 0.7, -13],
        ],
        blade: [0.25, 0.75, 0.5],
        wind: 8 + Math.sin(turn * 2) * 1.2,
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
      return stanceAt(tracks[action], t);
  }
};

/** Bends a limb of two bones so that it ends at `end`, if it is long enough; its joint goes to the side of `pole`. */
const bend = (
  from: Point,
  end: Point,
  upper: number,
  lower: number,
  pole: Point,
): readonly [joint: Point, end: Point] => {
  const way = add(end, from, -1);
  const line = unit(way);
  // A limb is never quite straight.
  const distance = Math.min(Math.hypot(...way), (upper + lower) * 0.998);
  const along = (upper * upper - lower * lower + distance * distance) / (2 * distance);
  const aside = Math.sqrt(Math.max(0, upper * upper - along * along));
  const side = unit(add(pole, line, -dot(pole, line)));
  return [add(add(from, line, along), side, aside), add(from, line, distance)];
};

/** The joints of a person at a moment (0 to 1) of an action. */
export const joints = (action: PersonAction, t: number): Joints => {
  const stance = stanceOf(action, t);
  const { hips, lean, twist, wind } = stance;
  const up: Point = [0, Math.sin(lean), Math.cos(lean)];
  const side: Point = [Math.cos(twist), Math.sin(twist), 0];
  const front = unit(cross(up, side));
  const directions = { side, front, up };
  const betweenShoulders = add(hips, up, 24);
  const shoulder = [add(betweenShoulders, side, -10.5), add(betweenShoulders, side, 10.5)] as const;
  const hip = [add(hips, [-4.6, 0, -1]), add(hips, [4.6, 0, -1])] as const;
  const arm = (i: 0 | 1) => {
    const elbowSide = add(add([0, 0, -0.6], front, -1), side, signOf(i) * 0.9);
    return bend(shoulder[i], offset(directions, betweenShoulders, ...stance.hands[i]), 12.5, 12.5, elbowSide);
  };
  const leg = (i: 0 | 1) => bend(hip[i], stance.feet[i], 16, 16.5, [signOf(i) * 0.25, 1, 0]);
  const [leftElbow, leftHand] = arm(0);
  const [rightElbow, rightHand] = arm(1);
  const [leftKnee, leftFoot] = leg(0);
  const [rightKnee, rightFoot] = leg(1);
  return {
    hips,
    chest: add(hips, up, 17),
    neck: add(hips, up, 28),
    head: add(add(hips, up, 37.5), front, 0.8),
    up,
    front,
    side,
    hip,
    knee: [leftKnee, rightKnee],
    foot: [leftFoot, rightFoot],
    shoulder,
    elbow: [leftElbow, rightElbow],
    hand: [leftHand, rightHand],
    blade: unit(offset(directions, [0, 0, 0], ...stance.blade)),
    wind,
    fall: action === 'die' ? Math.min(1, t * 1.2) : 0,
  };
};

/** Where a point of a falling person is: the body turns around its heels until it lies on its back. */
export const fallen = ([right, forward, up]: Point, fall: number): Point => {
  const angle = fall * fall * 1.5;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return [right, forward * cos - up * sin + sin * 34, Math.max(forward * sin * 0.75 + up * cos + sin * 5, 1)];
};
