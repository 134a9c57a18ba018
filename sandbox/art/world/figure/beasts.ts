import { FULL_CIRCLE } from '../../kit/paint';
import { addScaled, lerpPoint } from '../../kit/vector';
import {
  createMaterial,
  createRoundCone,
  createSmoothTube,
  createSphere,
  type Material,
  type Point,
  type Solid,
} from './solid';

export type BeastAction = 'stand' | 'walk' | 'attack' | 'struck' | 'die' | 'remains';

/** What a beast's model is built from at a moment of an action. */
export interface BeastPose {
  /** Phase of the steps, in radians. */
  stepPhase: number;
  /** How long the steps are: 0 standing, 1 walking. */
  strideLength: number;
  /** -1 drawn back, 1 thrown forward. */
  lunge: number;
  /** -1 breathed out, 1 breathed in. */
  breath: number;
}

/** The pose at a moment of an action; `progress` goes from 0 to 1. */
export const computeBeastPose = (action: BeastAction, progress: number): BeastPose => {
  const cycleAngle = progress * FULL_CIRCLE;
  const restingPose: BeastPose = { stepPhase: 0, strideLength: 0, lunge: 0, breath: 0 };
  switch (action) {
    case 'walk':
      return { ...restingPose, stepPhase: cycleAngle, strideLength: 1 };
    case 'attack':
      return { ...restingPose, lunge: computeAttackLunge(progress) };
    case 'struck':
      return { ...restingPose, lunge: -1 + progress * 0.5 };
    case 'stand':
      return { ...restingPose, breath: Math.sin(cycleAngle) };
    default:
      return restingPose;
  }
};

/** A beast draws back (-1), leaps forward (1) and returns (0). */
const computeAttackLunge = (progress: number) => {
  const leapStart = 0.35;
  const leapEnd = 0.6;
  if (progress < leapStart) return -progress / leapStart;
  if (progress < leapEnd) return -1 + (2 * (progress - leapStart)) / (leapEnd - leapStart);
  return (1 - progress) / (1 - leapEnd);
};

/**
 * Where a point of a dying beast is: the beast rolls on its side while `fallProgress` goes from 0 to 1.
 * `height` is that of the standing beast.
 */
export const rollPointSideways = ([right, forward, up]: Point, fallProgress: number, height: number): Point => {
  const angle = fallProgress * 1.45;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return [right * cos + up * sin - height * sin * 0.8, forward, Math.max(1, up * cos - right * sin + sin * 6)];
};

/** Eyes, noses and hooves. */
const darkMaterial = createMaterial('#1a1214');
/** -1 the left side, 1 the right. */
const sides = [-1, 1] as const;

/** What is left of a beast that has been cut up: ribs that stand out of the grass, and a skull. */
export const createRemains = (beastHeight: number): Solid[] => {
  const bone = createMaterial('#f2e8cc');
  // The remains are modelled for a beast 20 units high.
  const scalePoint = (right: number, forward: number, up: number): Point => [
    (right * beastHeight) / 20,
    (forward * beastHeight) / 20,
    (up * beastHeight) / 20,
  ];
  const spine = createRoundCone(bone, scalePoint(0, -15, 1.6), 1, scalePoint(0, 11, 2), 1.7);
  const ribs = [-8, -3, 2, 7].flatMap((forward, i) =>
    sides.flatMap((side) =>
      createSmoothTube(
        bone,
        [...scalePoint(0, forward, 2), 1.2],
        [...scalePoint(side * (6 + i), forward, 4), 1.1],
        [...scalePoint(side * (5 + i), forward + 1, 10 + i), 0.7],
      ),
    ),
  );
  const skull = [
    createSphere(bone, scalePoint(0, 17, 4), 4),
    createRoundCone(bone, scalePoint(0, 20, 3.4), 2.6, scalePoint(0, 25, 2), 1.6),
    ...sides.map((side) => createSphere(darkMaterial, scalePoint(side * 2.4, 19.6, 5.4), 1.3)),
  ];
  return [spine, ...ribs, ...skull];
};

interface LegOptions {
  length: number;
  /** How far the front legs are before the beast's centre, and the hind legs behind it. */
  frontDistance: number;
  hindDistance: number;
  /** How far the legs are from the beast's centre to each side. */
  sideDistance: number;
  radius: number;
  coat: Material;
  /** Of the hooves or paws. */
  footMaterial: Material;
}

/** The phase of one leg's steps, in radians: legs that stand crosswise move together. */
const computeLegPhase = ({ stepPhase }: BeastPose, side: -1 | 1, isFront: boolean) =>
  stepPhase + (side > 0 ? 0 : Math.PI) + (isFront ? 0 : Math.PI);

const createHoofedLegs = (
  { length, frontDistance, hindDistance, sideDistance, radius, coat, footMaterial }: LegOptions,
  pose: BeastPose,
): Solid[] =>
  sides.flatMap((side) =>
    [true, false].flatMap((isFront) => {
      const forward = isFront ? frontDistance : -hindDistance;
      const phase = computeLegPhase(pose, side, isFront);
      const swing = Math.sin(phase) * pose.strideLength * length * 0.3 + (isFront ? pose.lunge * 4 : 0);
      const lift =
        Math.max(0, Math.cos(phase)) * pose.strideLength * length * 0.16 + (isFront ? Math.max(0, pose.lunge) * 5 : 0);
      const hip: Point = [side * sideDistance, forward, length];
      const knee: Point = [
        side * sideDistance * 1.05,
        forward + swing * 0.5 + (isFront ? 1.2 : -2),
        length * 0.5 + lift * 0.7,
      ];
      const foot: Point = [side * sideDistance * 1.05, forward + swing, 2 + lift];
      return [
        createRoundCone(coat, hip, radius * 1.6, knee, radius),
        createRoundCone(coat, knee, radius, foot, radius * 0.75),
        createSphere(footMaterial, foot, radius * 0.95),
      ];
    }),
  );

/** Legs of a beast of prey: strong above, thin below, the hind ones bent backwards. */
const createPawedLegs = (
  { length, frontDistance, hindDistance, sideDistance, radius, coat, footMaterial }: LegOptions,
  pose: BeastPose,
): Solid[] =>
  sides.flatMap((side) =>
    [true, false].flatMap((isFront) => {
      const right = side * sideDistance;
      const forward = isFront ? frontDistance : -hindDistance;
      const phase = computeLegPhase(pose, side, isFront);
      const swing = Math.sin(phase) * pose.strideLength * length * 0.42 + (isFront ? pose.lunge * 5 : 0);
      const lift =
        Math.max(0, Math.cos(phase)) * pose.strideLength * length * 0.22 + (isFront ? Math.max(0, pose.lunge) * 6 : 0);
      return [
        ...createSmoothTube(
          coat,
          [right * 0.8, forward, length * 1.12, radius * 2.2],
          [right, forward + swing * 0.3 + (isFront ? 0 : 1.5), length * 0.72, radius * 1.6],
          [right, forward + swing * 0.7 + (isFront ? -0.8 : -4.5), length * 0.36 + lift * 0.7, radius * 0.86],
          [right, forward + swing, 2.4 + lift, radius * 0.74],
        ),
        createRoundCone(
          footMaterial,
          [right, forward + swing - 0.4, 1.8 + lift],
          radius * 0.9,
          [right, forward + swing + 2.4, 1.4 + lift],
          radius * 0.7,
        ),
      ];
    }),
  );

/** Three rows of tufts of long hair along a line; they lie backwards. */
const createTufts = (
  material: Material,
  from: Point,
  to: Point,
  tuftsPerRow: number,
  tuftLength: number,
  tuftRadius: number,
): Solid[] => {
  const middleRow = Array.from({ length: tuftsPerRow }, (_, i) => lerpPoint(from, to, i / (tuftsPerRow - 1)));
  return middleRow.flatMap((middle) =>
    [-1, 0, 1].map((row) => {
      const root = addScaled(middle, [row * tuftRadius * 1.2, 0, -Math.abs(row) * 1.4]);
      const tip = addScaled(root, [row * 0.8, -tuftLength, 1.2 - Math.abs(row)]);
      return createRoundCone(material, root, tuftRadius, tip, 0.4);
    }),
  );
};

export const createWolf = (pose: BeastPose): Solid[] => {
  const coat = createMaterial('#74747a');
  const darkFur = createMaterial('#4e4d55');
  const paleFur = createMaterial('#b4aea2');
  const tailSwing = pose.strideLength * Math.sin(pose.stepPhase) * 2;
  const breathLift = pose.breath * 0.4;
  const headPoint = (right: number, forward: number, up: number): Point => [
    right,
    24 + forward + pose.lunge * 6,
    30 + up + pose.lunge * 2 + breathLift,
  ];
  const [headRight, headForward, headUp] = headPoint(0, 0, 0);
  return [
    ...createPawedLegs(
      {
        length: 18,
        frontDistance: 10.5,
        hindDistance: 12.5,
        sideDistance: 4.4,
        radius: 2.5,
        coat,
        footMaterial: darkFur,
      },
      pose,
    ),
    ...createSmoothTube(
      coat,
      [0, -16, 24, 4.6],
      [0, -11, 23.4, 7],
      [0, -2, 23, 6.6 + breathLift * 0.4],
      [0, 8, 23, 8.6 + breathLift * 0.4],
      [0, 16, 26.6, 7],
      [headRight, headForward - 2, headUp, 5.6],
      [headRight, headForward + 4, headUp - 1.4, 4.2],
    ),
    ...createSmoothTube(paleFur, [0, 13, 19, 4.4], [0, 17, 22, 4.6], [headRight, headForward - 1, headUp - 4, 3.4]),
    ...createTufts(darkFur, [0, 19, 33], [0, 7, 31], 4, 5, 2.3),
    ...createTufts(darkFur, [0, 6, 31.2], [0, -14, 29.8], 6, 4.4, 1.9),
    ...createSmoothTube(
      paleFur,
      [headRight, headForward + 4, headUp - 2.6, 2.9],
      [headRight, headForward + 9, headUp - 3.4, 2.3],
      [headRight, headForward + 12, headUp - 3.8, 1.7],
    ),
    ...createSmoothTube(
      coat,
      [headRight, headForward + 3, headUp + 0.2, 3.2],
      [headRight, headForward + 8.6, headUp - 1.8, 1.9],
      [headRight, headForward + 12, headUp - 2.6, 1.3],
    ),
    createSphere(darkMaterial, headPoint(0, 13.2, -2.6), 1.3),
    ...sides.flatMap((side) => [
      createRoundCone(coat, headPoint(side * 4.2, 0.5, -1.5), 2.6, headPoint(side * 6.4, -3.4, -3), 0.7),
      createRoundCone(darkFur, headPoint(side * 3, -1, 3.4), 2.2, headPoint(side * 4, -2.4, 9.4), 0.4),
      createSphere(createMaterial('#ffc832'), headPoint(side * 2.5, 5.4, 1), 0.95),
    ]),
    ...createSmoothTube(
      coat,
      [0, -16, 25, 3],
      [tailSwing, -22, 22.6, 4],
      [tailSwing * 1.6, -28, 19, 3.6],
      [tailSwing * 2, -33, 17, 0.8],
    ),
    ...createTufts(darkFur, [tailSwing * 0.6, -20, 26], [tailSwing * 1.6, -28, 21.6], 3, 4, 1.8),
  ];
};

export const createBoar = (pose: BeastPose): Solid[] => {
  const coat = createMaterial('#5c4638');
  const bristles = createMaterial('#33261f');
  const snout = createMaterial('#b08070');
  const headPoint = (right: number, forward: number, up: number): Point => [
    right,
    21 + forward + pose.lunge * 6,
    17 + up + pose.lunge + pose.breath * 0.4,
  ];
  const [headRight, headForward, headUp] = headPoint(0, 0, 0);
  return [
    ...createPawedLegs(
      {
        length: 12,
        frontDistance: 9,
        hindDistance: 11,
        sideDistance: 5,
        radius: 2.4,
        coat,
        footMaterial: darkMaterial,
      },
      pose,
    ),
    ...createSmoothTube(
      coat,
      [0, -15, 18, 5],
      [0, -10, 18, 8.6],
      [0, 0, 19, 10],
      [0, 9, 20.4, 11],
      [0, 16, 19, 8.6],
      [headRight, headForward + 1, headUp, 6.2],
      [headRight, headForward + 8, headUp - 3, 3.6],
    ),
    ...createTufts(bristles, [0, 17, 28.6], [0, -10, 26.4], 9, 4.6, 2),
    createRoundCone(snout, headPoint(0, 9, -3.4), 3.1, headPoint(0, 12, -3.8), 2.9),
    ...sides.flatMap((side) => [
      createSphere(darkMaterial, headPoint(side * 1.2, 14.4, -3.4), 0.7),
      createRoundCone(coat, headPoint(side * 4.4, -1, 4), 2, headPoint(side * 6.4, -2.4, 8), 0.7),
      createSphere(createMaterial('#e8502a'), headPoint(side * 3.8, 5, 0.8), 0.9),
      ...createSmoothTube(
        createMaterial('#f6ecd0', 0.3),
        [side * 2.6, headForward + 9, headUp - 5.4, 1],
        [side * 4.6, headForward + 11.4, headUp - 3.6, 0.9],
        [side * 4.8, headForward + 12, headUp + 0.6, 0.3],
      ),
    ]),
    createRoundCone(bristles, [0, -19, 20], 1, [pose.strideLength * Math.sin(pose.stepPhase) * 2, -23, 15], 1.3),
  ];
};

export const createDeer = (pose: BeastPose): Solid[] => {
  const coat = createMaterial('#b87c42');
  const paleFur = createMaterial('#f0dcb8');
  const antler = createMaterial('#e0cfa0');
  const headDrop = Math.max(0, pose.lunge) * 9;
  const headPoint = (right: number, forward: number, up: number): Point => [
    right,
    22 + forward + pose.lunge * 4,
    47 + up - headDrop + pose.breath * 0.6,
  ];
  return [
    ...createHoofedLegs(
      { length: 24, frontDistance: 10, hindDistance: 11, sideDistance: 4, radius: 2, coat, footMaterial: darkMaterial },
      pose,
    ),
    createRoundCone(coat, [0, 11, 29], 8, [0, -11, 30], 7.6),
    createRoundCone(paleFur, [0, 9, 25.6], 6.4, [0, -9, 26], 6),
    ...[-9, -4, 1, 6].flatMap((forward, i) =>
      sides.map((side) => createSphere(paleFur, [side * 5.6, forward, 33.4 + (i % 2) * 1.6], 1.5)),
    ),
    createRoundCone(coat, [0, 13, 32], 6, headPoint(0, -3, -1), 3.8),
    createRoundCone(coat, headPoint(0, -1, 0), 4.8, headPoint(0, 7, -3), 2.7),
    createSphere(darkMaterial, headPoint(0, 9.4, -2.6), 1.2),
    createSphere(paleFur, [0, -19, 33], 3),
    ...sides.flatMap((side) => [
      createSphere(darkMaterial, headPoint(side * 3.4, 3, 1), 1.1),
      createRoundCone(coat, headPoint(side * 3.4, -2, 3), 1.6, headPoint(side * 8, -3, 5), 1),
      createRoundCone(antler, headPoint(side * 2, -1, 4), 1.1, headPoint(side * 6, -4, 13), 1),
      createRoundCone(antler, headPoint(side * 6, -4, 13), 1, headPoint(side * 5, -1, 20), 0.5),
      createRoundCone(antler, headPoint(side * 4.6, -3, 10), 0.9, headPoint(side * 6, 4, 14), 0.4),
    ]),
  ];
};

export const createHen = (pose: BeastPose): Solid[] => {
  const whiteFeathers = createMaterial('#f2ead8');
  const brownFeathers = createMaterial('#d8b890');
  const comb = createMaterial('#d8322a');
  const beakAndLegs = createMaterial('#eaa832');
  const peck = Math.max(0, pose.lunge);
  const headBob = Math.sin(pose.stepPhase * 2) * pose.strideLength * 1.6;
  const headPoint = (right: number, forward: number, up: number): Point => [
    right,
    9 + forward + peck * 5 + headBob,
    24 + up - peck * 12 + pose.breath * 0.6,
  ];
  return [
    ...sides.flatMap((side) => {
      const swing = Math.sin(pose.stepPhase + (side > 0 ? 0 : Math.PI)) * pose.strideLength * 4;
      return [
        createRoundCone(beakAndLegs, [side * 2.6, 0, 9], 1.2, [side * 2.8, swing, 2], 1),
        createRoundCone(beakAndLegs, [side * 2.8, swing - 1, 1.4], 1, [side * 3.2, swing + 4, 1], 0.9),
      ];
    }),
    createRoundCone(whiteFeathers, [0, 3, 13.5], 7.4, [0, -5, 14], 6.6),
    createRoundCone(whiteFeathers, [0, 5, 16], 5, headPoint(0, 0, -2), 3.4),
    createSphere(whiteFeathers, headPoint(0, 0.4, 0), 4),
    createRoundCone(beakAndLegs, headPoint(0, 3.4, 0), 1.4, headPoint(0, 6.6, -0.8), 0.5),
    createRoundCone(comb, headPoint(0, 1.6, 4.2), 1.5, headPoint(0, -1.6, 4.6), 1.6),
    createSphere(comb, headPoint(0, 3, -3), 1.4),
    ...sides.flatMap((side) => [
      createSphere(darkMaterial, headPoint(side * 2.8, 2, 0.9), 0.9),
      createRoundCone(brownFeathers, [side * 6, 2, 15], 4, [side * 6, -6, 14], 2.2, { axis: [1, 0, 0], factor: 0.5 }),
    ]),
    ...[-1, 0, 1].map((right) =>
      createRoundCone(right ? brownFeathers : whiteFeathers, [right * 1.6, -9, 17], 2.8, [right * 3.4, -15, 23], 1.6),
    ),
  ];
};

export const createSpider = (pose: BeastPose): Solid[] => {
  const shell = createMaterial('#4c3450', 0.3);
  const markings = createMaterial('#d8482e');
  const legMaterial = createMaterial('#33243a', 0.2);
  const frontLift = Math.max(0, pose.lunge) * 6;
  const forwardShift = pose.lunge * 4;
  return [
    createSphere(shell, [0, -13, 17 + pose.breath * 0.6], 12.5),
    createRoundCone(markings, [0, -13, 28], 3, [0, -19, 25.5], 2),
    createSphere(markings, [0, -7, 27], 2.4),
    createRoundCone(
      shell,
      [0, 2 + forwardShift, 13 + frontLift * 0.5],
      7.4,
      [0, 9 + forwardShift, 12 + frontLift],
      5.6,
    ),
    ...sides.flatMap((side) => [
      createSphere(createMaterial('#ffd23a'), [side * 2, 14 + forwardShift, 15 + frontLift], 1.3),
      createSphere(createMaterial('#ffd23a'), [side * 4.4, 12 + forwardShift, 15 + frontLift], 1),
      createRoundCone(
        createMaterial('#f0e0c0'),
        [side * 2, 14 + forwardShift, 10 + frontLift],
        1.4,
        [side * 1.4, 16 + forwardShift, 5 + frontLift],
        0.4,
      ),
      ...[14, 7, -1, -9].flatMap((footForward, i) => {
        const phase = pose.stepPhase + (i % 2 ? Math.PI : 0) + (side > 0 ? 0 : Math.PI);
        const swing = Math.sin(phase) * pose.strideLength * 4;
        const lift = Math.max(0, Math.cos(phase)) * pose.strideLength * 5 + (i === 0 ? frontLift * 2 : 0);
        const knee: Point = [side * (17 - i), footForward + swing * 0.6, 25 + lift * 0.6 - i * 1.2];
        const foot: Point = [side * (26 - i * 1.5), footForward * 1.5 + swing, 1.5 + lift];
        return [
          createRoundCone(legMaterial, [side * 4, 5 - i * 2.4 + forwardShift, 13], 2.3, knee, 1.8),
          createRoundCone(legMaterial, knee, 1.8, foot, 0.8),
        ];
      }),
    ]),
  ];
};

export const createSnake = (pose: BeastPose): Solid[] => {
  const scales = createMaterial('#a8402c', 0.25);
  const markings = createMaterial('#2c1a1e', 0.2);
  const belly = createMaterial('#eccb86');
  const wavePhase = pose.stepPhase + pose.breath * 0.25;
  const strikeDistance = pose.lunge * 8;
  const headDrop = Math.max(0, pose.lunge) * 9;
  const getBodyRadius = (i: number) => 4.8 * (1 - (i / 12) ** 2) + 0.5;
  const body = Array.from({ length: 13 }, (_, i): readonly [...Point, number] => [
    Math.sin(i * 0.8 + wavePhase) * (6 + i * 0.35),
    9 - i * 3.1,
    getBodyRadius(i) * 0.85,
    getBodyRadius(i),
  ]);
  const [neckRight, neckForward] = body[0] ?? [0, 0];
  const headPoint = (right: number, forward: number, up: number): Point => [
    neckRight * 0.2 + right,
    16 + forward + strikeDistance,
    25 + up - headDrop + pose.breath,
  ];
  const [headRight, headForward, headUp] = headPoint(0, 0, 0);
  const neck: readonly (readonly [...Point, number])[] = [
    [neckRight, neckForward, 4, 4.8],
    [neckRight * 0.8, neckForward + 4, 8, 4.7],
    [neckRight * 0.4, neckForward + 3 + strikeDistance * 0.3, 15 - headDrop * 0.4, 4.2],
    [headRight, headForward - 4, headUp - 2, 3.6],
    [headRight, headForward, headUp, 3.6],
  ];
  return [
    ...createSmoothTube(scales, ...[...body].reverse(), ...neck.slice(1)),
    ...createSmoothTube(
      belly,
      ...neck
        .slice(1, 4)
        .map(([right, forward, up, radius]) => [right, forward + 1.6, up - 0.8, radius * 0.82] as const),
    ),
    // Dark patches across the back.
    ...body
      .slice(1, -1)
      .map(([right, forward, up, radius]) =>
        createSphere(markings, [right, forward, up + radius * 0.42], radius * 0.72),
      ),
    ...neck
      .slice(1, 4)
      .map(([right, forward, up, radius]) =>
        createSphere(markings, [right, forward - radius * 0.5, up + radius * 0.2], radius * 0.66),
      ),
    // A broad, flat head with a forked tongue.
    createSphere(scales, headPoint(0, 1, 0.4), 4.9, { axis: [0, 0, 1], factor: 0.66 }),
    createRoundCone(scales, headPoint(0, 3, 0), 3.5, headPoint(0, 8, -0.8), 2.2),
    createRoundCone(belly, headPoint(0, 3, -1.6), 2.8, headPoint(0, 7.6, -2), 1.8),
    ...sides.flatMap((side) => [
      createSphere(createMaterial('#ffe04a'), headPoint(side * 3.1, 4.4, 1.4), 1),
      createRoundCone(createMaterial('#ff4a5a'), headPoint(0, 10, -1.6), 0.5, headPoint(side * 1.6, 14.4, -2.2), 0.35),
    ]),
  ];
};

/** A saddled horse. */
export const createHorse = (pose: BeastPose): Solid[] => {
  const coat = createMaterial('#8a5230');
  const mane = createMaterial('#33201a');
  const saddle = createMaterial('#a82c2c');
  const gold = createMaterial('#e0b04a', 0.8);
  const headBob = Math.sin(pose.stepPhase * 2) * pose.strideLength * 1.6 + pose.breath * 0.6;
  const headPoint = (right: number, forward: number, up: number): Point => [right, 31 + forward, 55 + up + headBob];
  return [
    ...createHoofedLegs(
      {
        length: 26,
        frontDistance: 14,
        hindDistance: 15,
        sideDistance: 5.4,
        radius: 2.9,
        coat,
        footMaterial: darkMaterial,
      },
      pose,
    ),
    createRoundCone(coat, [0, 14, 32], 10, [0, -14, 32.5], 10),
    createRoundCone(coat, [0, 18, 36], 7.6, headPoint(0, -3, -3), 4.8),
    createRoundCone(coat, headPoint(0, -1, 0), 5, headPoint(0, 9, -7), 3.2),
    createSphere(darkMaterial, headPoint(0, 11.4, -7.6), 1.4),
    ...[0, 1, 2, 3, 4].map((i) => createSphere(mane, [0, 13.5 + i * 3.3, 44 + i * 3.9 + headBob * 0.2 * i], 3.4)),
    createRoundCone(mane, [0, -23, 36], 3, [Math.sin(pose.stepPhase) * pose.strideLength * 3, -31, 18], 3.4),
    ...sides.flatMap((side) => [
      createRoundCone(coat, headPoint(side * 2.6, -2, 4), 1.6, headPoint(side * 3.4, -2, 9), 0.6),
      createSphere(darkMaterial, headPoint(side * 4, 2.6, 0), 1.1),
      createRoundCone(saddle, [side * 6, 4, 40], 4, [side * 10, 3, 30], 4),
      createRoundCone(saddle, [side * 6, -6, 40], 4, [side * 10, -6, 30], 4),
      createRoundCone(gold, [side * 11.6, 7, 27], 1.1, [side * 11.6, -9, 27], 1.1),
    ]),
    createRoundCone(saddle, [0, 5, 41], 5, [0, -7, 41], 5.4),
    createRoundCone(gold, headPoint(-3.4, 6, -5), 0.9, headPoint(3.4, 6, -3), 0.9),
  ];
};
