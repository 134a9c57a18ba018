import { createCanvas } from '@napi-rs/canvas';
import type { ArtJob } from '../../kit/job';
import { linearGradient } from '../../kit/paint';
import { skeletonJob } from './atlas';

/** Frames of the whole animation. */
const length = 36;

/** `beat` is the number of frames after which a tongue turns back. */
const tongues = [
  { name: 'left', x: -24, high: 96, lean: -0.5, beat: 11 },
  { name: 'right', x: 24, high: 108, lean: 0.45, beat: 13 },
  { name: 'middle', x: 0, high: 150, lean: 0.2, beat: 9 },
  { name: 'core', x: 2, high: 84, lean: -0.25, beat: 7 },
] as const;

/** Outline of a tongue of fire with a smaller one at each side, 1 wide and 1 high. Each row is a Bézier curve. */
const outline = [
  [-0.36, 0, -0.54, 0.18, -0.42, 0.4],
  [-0.36, 0.52, -0.38, 0.6, -0.47, 0.7],
  [-0.28, 0.66, -0.2, 0.56, -0.17, 0.46],
  [-0.16, 0.66, -0.06, 0.84, 0.12, 1],
  [0.07, 0.84, 0.2, 0.72, 0.21, 0.5],
  [0.3, 0.56, 0.36, 0.64, 0.35, 0.8],
  [0.52, 0.6, 0.54, 0.4, 0.46, 0.22],
  [0.4, 0.06, 0.2, 0, 0, 0],
] as const;

/** Layers of a flame from its dark rim to its white middle: size, colour and strength. */
const coats = [
  [1, '190,30,4', 0.7],
  [0.84, '250,84,10', 0.8],
  [0.64, '255,160,36', 0.85],
  [0.42, '255,226,120', 0.9],
  [0.24, '255,252,226', 0.95],
] as const;

/** A tongue of fire, `high` pixels high. It stands on the picture's lower edge; `lean` bends its tip to a side. */
export const tongue = (high: number, lean: number) => {
  const wide = Math.round(high * 0.78);
  const canvas = createCanvas(wide, high);
  const g = canvas.getContext('2d');
  g.filter = `blur(${high * 0.014}px)`;
  for (const [size, color, strength] of coats) {
    const at = (x: number, y: number) =>
      [
        wide / 2 + (x * size ** 0.8 * Math.sign(lean) + lean * (y * size) ** 2 * 0.3) * high * 0.58,
        high * (0.97 - y * size * 0.95),
      ] as const;
    g.beginPath();
    g.moveTo(...at(0, 0));
    for (const [a, b, c, d, e, f] of outline) g.bezierCurveTo(...at(a, b), ...at(c, d), ...at(e, f));
    g.fillStyle = linearGradient(
      g,
      0,
      high * (1 - size),
      0,
      high,
      [0, `rgba(${color},${strength * 0.55})`],
      [0.6, `rgba(${color},${strength})`],
    );
    g.fill();
  }
  return canvas;
};

/** Key frames that go to and fro between two values. The last one is equal to the first, because the animation repeats. */
const toAndFro = (beat: number, low: number, high: number) => {
  const turns = Math.floor(length / beat);
  const frames = Array.from({ length: turns }, (_, i) => ({
    value: i % 2 ? high : low,
    duration: i === turns - 1 ? length - beat * i : beat,
    tweenEasing: 0,
  }));
  return [...frames, { value: low, duration: 0 }];
};

/** A brazier's fire: tongues that stretch and lean, each in its own time. */
export const jobs: readonly ArtJob[] = [
  skeletonJob('fire', 'fire', () => {
    const parts = tongues.map(({ name, high, lean }) => ({ name, canvas: tongue(high, lean) }));
    return {
      parts,
      source: {
        frameRate: 24,
        name: 'fire',
        version: '5.5',
        compatibleVersion: '5.5',
        armature: [
          {
            type: 'Armature',
            frameRate: 24,
            name: 'Sprite',
            aabb: { x: -60, y: -140, width: 120, height: 140 },
            bone: tongues.map(({ name, x }) => ({ name, transform: { x, y: 0 } })),
            slot: tongues.map(({ name }) => ({ name, parent: name })),
            skin: [
              {
                slot: tongues.map(({ name, high }) => ({
                  name,
                  display: [{ name, transform: { x: 0, y: -high / 2 } }],
                })),
              },
            ],
            animation: [
              {
                name: 'Sprite',
                duration: length,
                playTimes: 0,
                bone: tongues.map(({ name, beat }) => ({
                  name,
                  rotateFrame: toAndFro(beat, -5, 5).map(({ value, ...frame }) => ({ ...frame, rotate: value })),
                  scaleFrame: toAndFro(beat, 0.82, 1.1).map(({ value, ...frame }) => ({
                    ...frame,
                    x: 2 - value,
                    y: value,
                  })),
                })),
              },
            ],
            defaultActions: [{ gotoAndPlay: 'Sprite' }],
          },
        ],
      },
    };
  }),
];
