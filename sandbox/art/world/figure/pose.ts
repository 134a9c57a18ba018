import { FULL_CIRCLE } from '../../kit/paint';
import { addScaled, cross, dot, lerpPoint, normalize } from '../../kit/vector';
import type { Point } from './solid';

/** What a person can be drawn doing; on horseback, every action is drawn as `ride`. */
export type PersonAction = 'stand' | 'walk' | 'run' | 'hit' | 'sweep' | 'spell' | 'struck' | 'die' | 'kneel' | 'ride';

/** Joints of a person, left and right in this order, and where the weapon points. */
export interface Pose {
  pelvis: Point;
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
  bladeDirection: Point;
  /** How far cloth is blown back, in units of the model. */
  windOffset: number;
  /** 0 standing, 1 lying. */
  fallProgress: number;
}

/** Indices of the left and the right joint. */
export const sides = [0, 1] as const;
/** -1 for the left side, 1 for the right. */
export const getSideSign = (side: 0 | 1) => (side ? 1 : -1);

/** Moves a point by distances in the directions of the upper body. */
export const offsetPoint = (
  { side, front, up }: Pick<Pose, 'side' | 'front' | 'up'>,
  point: Point,
  right: number,
  forward: number,
  upwards: number,
): Point => addScaled(addScaled(addScaled(point, side, right), front, forward), up, upwards);

/** What a pose is computed from: where the hips, hands and feet are, and how the upper body is turned. */
interface Stance {
  pelvis: Point;
  /** How far the upper body bends forward, in radians. */
  lean: number;
  /** How far the upper body turns to the left, in radians. */
  twist: number;
  feet: readonly [Point, Point];
  /** Places of the hands, counted from the middle between the shoulders. */
  hands: readonly [Point, Point];
  bladeDirection: Point;
  windOffset: number;
}

const PELVIS_HEIGHT = 35;
const restingStance: Stance = {
  pelvis: [0, 0, PELVIS_HEIGHT],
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
  bladeDirection: [0.2, 0.86, 0.34],
  windOffset: 0,
};

const lerpStance = (a: Stance, b: Stance, t: number): Stance => ({
  pelvis: lerpPoint(a.pelvis, b.pelvis, t),
  lean: a.lean + (b.lean - a.lean) * t,
  twist: a.twist + (b.twist - a.twist) * t,
  feet: [lerpPoint(a.feet[0], b.feet[0], t), lerpPoint(a.feet[1], b.feet[1], t)],
  hands: [lerpPoint(a.hands[0], b.hands[0], t), lerpPoint(a.hands[1], b.hands[1], t)],
  bladeDirection: lerpPoint(a.bladeDirection, b.bladeDirection, t),
  windOffset: a.windOffset + (b.windOffset - a.windOffset) * t,
});

/** What is left out is as in `restingStance`. */
interface StanceKeyframe extends Partial<Stance> {
  /** When the action reaches the stance, from 0 to 1. */
  progress: number;
}

/** The stance between the two keyframes around `progress`. */
const interpolateStance = (keyframes: readonly StanceKeyframe[], progress: number): Stance => {
  const next = keyframes.find((keyframe) => keyframe.progress >= progress) ?? keyframes.at(-1) ?? { progress: 1 };
  const previous = keyframes.findLast((keyframe) => keyframe.progress < progress) ?? next;
  const duration = next.progress - previous.progress;
  const t = duration > 0 ? Math.min(1, (progress - previous.progress) / duration) : 1;
  return lerpStance({ ...restingStance, ...previous }, { ...restingStance, ...next }, t);
};

const lungeFeet: Stance['feet'] = [
  [-6, 9, 4],
  [6, -8, 4],
];

const stanceKeyframes: Record<'hit' | 'sweep' | 'spell' | 'struck' | 'kneel', readonly StanceKeyframe[]> = {
  hit: [
    {
      progress: 0,
      feet: lungeFeet,
      pelvis: [0, 0, 33],
      hands: [
        [-10, 12, -8],
        [11, 10, -6],
      ],
      bladeDirection: [-0.15, 0.55, 0.85],
      twist: -0.15,
    },
    {
      progress: 0.25,
      feet: lungeFeet,
      pelvis: [0, -1, 34],
      lean: -0.1,
      hands: [
        [-12, 12, -6],
        [13, -3, 13],
      ],
      bladeDirection: [0.1, -0.65, 0.75],
      twist: 0.3,
    },
    {
      progress: 0.5,
      feet: lungeFeet,
      pelvis: [0, 3, 32],
      lean: 0.16,
      hands: [
        [-13, 2, -14],
        [8, 18, 4],
      ],
      bladeDirection: [-0.1, 0.85, 0.5],
      twist: -0.2,
      windOffset: 3,
    },
    {
      progress: 0.7,
      feet: lungeFeet,
      pelvis: [0, 4, 31],
      lean: 0.28,
      hands: [
        [-15, -3, -15],
        [-1, 18, -13],
      ],
      bladeDirection: [-0.45, 0.8, -0.4],
      twist: -0.4,
      windOffset: 4,
    },
    {
      progress: 1,
      feet: lungeFeet,
      pelvis: [0, 2, 32],
      lean: 0.12,
      hands: [
        [-14, 3, -16],
        [3, 14, -15],
      ],
      bladeDirection: [-0.3, 0.9, -0.1],
      twist: -0.2,
      windOffset: 1,
    },
  ],
  sweep: [
    {
      progress: 0,
      feet: lungeFeet,
      pelvis: [0, 0, 32],
      hands: [
        [-8, 13, -8],
        [17, -4, -5],
      ],
      bladeDirection: [0.9, -0.35, 0.25],
      twist: 0.5,
    },
    {
      progress: 0.35,
      feet: lungeFeet,
      pelvis: [0, 1, 31],
      lean: 0.1,
      hands: [
        [-12, 8, -10],
        [18, 8, -7],
      ],
      bladeDirection: [0.85, 0.5, 0.08],
      twist: 0.25,
      windOffset: 2,
    },
    {
      progress: 0.6,
      feet: lungeFeet,
      pelvis: [0, 3, 31],
      lean: 0.15,
      hands: [
        [-15, 0, -14],
        [6, 18, -7],
      ],
      bladeDirection: [-0.1, 1, 0.04],
      twist: -0.25,
      windOffset: 5,
    },
    {
      progress: 0.85,
      feet: lungeFeet,
      pelvis: [0, 2, 31],
      lean: 0.12,
      hands: [
        [-16, -4, -14],
        [-9, 13, -6],
      ],
      bladeDirection: [-0.95, 0.3, 0.1],
      twist: -0.6,
      windOffset: 4,
    },
    {
      progress: 1,
      feet: lungeFeet,
      pelvis: [0, 1, 32],
      lean: 0.06,
      hands: [
        [-15, 0, -16],
        [-2, 13, -10],
      ],
      bladeDirection: [-0.7, 0.7, 0.15],
      twist: -0.35,
      windOffset: 1,
    },
  ],
  spell: [
    {
      progress: 0,
      hands: [
        [-9, 12, -9],
        [10, 12, -9],
      ],
      bladeDirection: [0.1, 0.25, 0.95],
    },
    {
      progress: 0.4,
      pelvis: [0, -1, 35],
      lean: -0.1,
      hands: [
        [-13, 8, 11],
        [13, 7, 12],
      ],
      bladeDirection: [0.12, -0.1, 1],
      windOffset: 2,
    },
    {
      progress: 0.7,
      pelvis: [0, 2, 34],
      lean: 0.14,
      hands: [
        [-7, 21, 1],
        [10, 18, 3],
      ],
      bladeDirection: [0.05, 0.5, 0.85],
      windOffset: 5,
    },
    {
      progress: 1,
      pelvis: [0, 1, 34],
      lean: 0.08,
      hands: [
        [-7, 19, -3],
        [10, 16, -3],
      ],
      bladeDirection: [0.1, 0.45, 0.88],
      windOffset: 2,
    },
  ],
  struck: [
    {
      progress: 0,
      pelvis: [0, -3, 33],
      lean: -0.2,
      hands: [
        [-15, 9, -8],
        [16, 8, -9],
      ],
      twist: 0.25,
      windOffset: -3,
    },
    {
      progress: 1,
      pelvis: [0, -1, 34],
      lean: -0.08,
      hands: [
        [-15, 6, -15],
        [16, 8, -14],
      ],
      twist: 0.1,
    },
  ],
  kneel: [
    {
      progress: 0,
      pelvis: [0, -2, 24],
      lean: 0.3,
      feet: [
        [-6, 8, 4],
        [6, -10, 4],
      ],
      hands: [
        [-11, 14, -20],
        [13, 12, -18],
      ],
      bladeDirection: [0.5, 0.8, -0.05],
    },
    {
      progress: 1,
      pelvis: [0, -2, 19],
      lean: 0.55,
      feet: [
        [-6, 8, 4],
        [6, -11, 4],
      ],
      hands: [
        [-8, 16, -25],
        [11, 15, -23],
      ],
      bladeDirection: [0.6, 0.75, 0],
    },
  ],
};

/** Where a foot is in a cycle of two steps: planted while it moves back, lifted while it swings forward. */
const computeSteppingFoot = (cycle: number, sideSign: -1 | 1, stepLength: number, stepHeight: number): Point => {
  const t = cycle - Math.floor(cycle);
  const isPlanted = t < 0.5;
  if (isPlanted) return [sideSign * 5, stepLength * (1 - 4 * t), 4];
  return [sideSign * 5, stepLength * (4 * t - 3), 4 + Math.sin((t - 0.5) * FULL_CIRCLE) * stepHeight];
};

const computeStance = (action: PersonAction, progress: number): Stance => {
  const cycleAngle = progress * FULL_CIRCLE;
  switch (action) {
    case 'stand': {
      const breath = Math.sin(cycleAngle) * 0.7;
      return {
        ...restingStance,
        pelvis: [0, 0, PELVIS_HEIGHT - 0.3],
        hands: [
          [-15, 4, -20 + breath],
          [15, 7, -18 + breath],
        ],
        windOffset: breath,
      };
    }
    case 'walk': {
      const armSwing = Math.cos(cycleAngle) * 8;
      return {
        ...restingStance,
        pelvis: [0, 0, PELVIS_HEIGHT - 1 - Math.abs(Math.cos(cycleAngle)) * 1.6],
        lean: 0.07,
        twist: Math.cos(cycleAngle) * 0.12,
        feet: [computeSteppingFoot(progress + 0.5, -1, 10, 5), computeSteppingFoot(progress, 1, 10, 5)],
        hands: [
          [-15, 4 + armSwing, -19],
          [15, 6 - armSwing * 0.7, -17],
        ],
        bladeDirection: [0.2, 0.84, 0.38 - Math.cos(cycleAngle) * 0.08],
        windOffset: 4 + Math.sin(cycleAngle * 2) * 1.2,
      };
    }
    case 'run': {
      const armSwing = Math.cos(cycleAngle) * 11;
      return {
        ...restingStance,
        pelvis: [0, 0, PELVIS_HEIGHT - 1 - Math.abs(Math.cos(cycleAngle)) + Math.abs(Math.sin(cycleAngle)) * 2],
        lean: 0.24,
        twist: Math.cos(cycleAngle) * 0.2,
        feet: [computeSteppingFoot(progress + 0.5, -1, 14, 11), computeSteppingFoot(progress, 1, 14, 11)],
        hands: [
          [-15, 4 + armSwing, -14 + armSwing * 0.25],
          [15, 6 - armSwing * 0.7, -13],
        ],
        bladeDirection: [0.25, 0.75, 0.5],
        windOffset: 8 + Math.sin(cycleAngle * 2) * 1.2,
      };
    }
    case 'ride':
      return {
        ...restingStance,
        pelvis: [0, -2, 47 + Math.sin(cycleAngle) * 1.2],
        feet: [
          [-13, 5, 24],
          [13, 5, 24],
        ],
        hands: [
          [-7, 14, -15],
          [7, 14, -15],
        ],
        lean: 0.06,
        windOffset: 2 + Math.sin(cycleAngle),
      };
    case 'die':
      return {
        ...restingStance,
        hands: [
          [-19, 3, -12 - progress * 2],
          [18, 6, -10],
        ],
        windOffset: -2 * progress,
        lean: -0.1,
      };
    default:
      return interpolateStance(stanceKeyframes[action], progress);
  }
};

/** Lengths of the bones in units of the model. */
const armLengths = { upper: 12.5, lower: 12.5 };
const legLengths = { upper: 16, lower: 16.5 };

/**
 * Bends an arm or leg of two bones so that it reaches from `root` to `target`, or as far as it can. Its elbow or knee
 * points towards `bendDirection`.
 */
const bendLimb = (
  root: Point,
  target: Point,
  { upper, lower }: typeof armLengths,
  bendDirection: Point,
): readonly [joint: Point, end: Point] => {
  const toTarget = addScaled(target, root, -1);
  const direction = normalize(toTarget);
  // A limb is never quite straight.
  const distance = Math.min(Math.hypot(...toTarget), (upper + lower) * 0.998);
  // The joint's distance from the root along the straight line to the end, and from that line.
  const along = (upper * upper - lower * lower + distance * distance) / (2 * distance);
  const aside = Math.sqrt(Math.max(0, upper * upper - along * along));
  const sideDirection = normalize(addScaled(bendDirection, direction, -dot(bendDirection, direction)));
  return [addScaled(addScaled(root, direction, along), sideDirection, aside), addScaled(root, direction, distance)];
};

/** The pose of a person at a moment of an action; `progress` goes from 0 to 1. */
export const computePose = (action: PersonAction, progress: number): Pose => {
  const stance = computeStance(action, progress);
  const { pelvis, lean, twist, windOffset } = stance;
  const up: Point = [0, Math.sin(lean), Math.cos(lean)];
  const side: Point = [Math.cos(twist), Math.sin(twist), 0];
  const front = normalize(cross(up, side));
  const directions = { side, front, up };
  const betweenShoulders = addScaled(pelvis, up, 24);
  const shoulder = [addScaled(betweenShoulders, side, -10.5), addScaled(betweenShoulders, side, 10.5)] as const;
  const hip = [addScaled(pelvis, [-4.6, 0, -1]), addScaled(pelvis, [4.6, 0, -1])] as const;
  const bendArm = (i: 0 | 1) => {
    const elbowDirection = addScaled(addScaled([0, 0, -0.6], front, -1), side, getSideSign(i) * 0.9);
    const hand = offsetPoint(directions, betweenShoulders, ...stance.hands[i]);
    return bendLimb(shoulder[i], hand, armLengths, elbowDirection);
  };
  const bendLeg = (i: 0 | 1) => bendLimb(hip[i], stance.feet[i], legLengths, [getSideSign(i) * 0.25, 1, 0]);
  const [leftElbow, leftHand] = bendArm(0);
  const [rightElbow, rightHand] = bendArm(1);
  const [leftKnee, leftFoot] = bendLeg(0);
  const [rightKnee, rightFoot] = bendLeg(1);
  return {
    pelvis,
    chest: addScaled(pelvis, up, 17),
    neck: addScaled(pelvis, up, 28),
    head: addScaled(addScaled(pelvis, up, 37.5), front, 0.8),
    up,
    front,
    side,
    hip,
    knee: [leftKnee, rightKnee],
    foot: [leftFoot, rightFoot],
    shoulder,
    elbow: [leftElbow, rightElbow],
    hand: [leftHand, rightHand],
    bladeDirection: normalize(offsetPoint(directions, [0, 0, 0], ...stance.bladeDirection)),
    windOffset,
    fallProgress: action === 'die' ? Math.min(1, progress * 1.2) : 0,
  };
};

/**
 * Where a point of a falling person is: while `fallProgress` goes from 0 to 1, the body turns around its heels
 * until it lies on its back.
 */
export const tipPointBackwards = ([right, forward, up]: Point, fallProgress: number): Point => {
  const angle = fallProgress * fallProgress * 1.5;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return [right, forward * cos - up * sin + sin * 34, Math.max(forward * sin * 0.75 + up * cos + sin * 5, 1)];
};
