import { createCanvas } from '@napi-rs/canvas';
import type { ArtJob } from '../../kit/job';
import { linearGradient } from '../../kit/paint';
import { skeletonJob } from './atlas';

const ANIMATION_FRAMES = 36;

/**
 * `swingFrames` is the number of frames after which a tongue turns back. An even number of swings must fit into the
 * animation, because it repeats.
 */
const flameTongues = [
  { name: 'left', x: -24, height: 96, lean: -0.5, swingFrames: 8 },
  { name: 'right', x: 24, height: 108, lean: 0.45, swingFrames: 13 },
  { name: 'middle', x: 0, height: 150, lean: 0.2, swingFrames: 9 },
  { name: 'core', x: 2, height: 84, lean: -0.25, swingFrames: 6 },
] as const;

/**
 * Outline of a tongue of fire with a smaller one at each side, 1 wide and 1 high. Each row is a Bézier curve: two
 * control points and the end.
 */
const flameOutline = [
  [-0.36, 0, -0.54, 0.18, -0.42, 0.4],
  [-0.36, 0.52, -0.38, 0.6, -0.47, 0.7],
  [-0.28, 0.66, -0.2, 0.56, -0.17, 0.46],
  [-0.16, 0.66, -0.06, 0.84, 0.12, 1],
  [0.07, 0.84, 0.2, 0.72, 0.21, 0.5],
  [0.3, 0.56, 0.36, 0.64, 0.35, 0.8],
  [0.52, 0.6, 0.54, 0.4, 0.46, 0.22],
  [0.4, 0.06, 0.2, 0, 0, 0],
] as const;

/** From the dark rim of a flame to its white middle. */
const flameLayers = [
  { size: 1, rgb: '190,30,4', opacity: 0.7 },
  { size: 0.84, rgb: '250,84,10', opacity: 0.8 },
  { size: 0.64, rgb: '255,160,36', opacity: 0.85 },
  { size: 0.42, rgb: '255,226,120', opacity: 0.9 },
  { size: 0.24, rgb: '255,252,226', opacity: 0.95 },
] as const;

/** A tongue of fire that stands on the picture's lower edge. `lean` bends its tip to a side: less than 0 to the left. */
export const renderFlameTongue = (height: number, lean: number) => {
  const width = Math.round(height * 0.78);
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  g.filter = `blur(${height * 0.014}px)`;
  for (const { size, rgb, opacity } of flameLayers) {
    const toPixels = (x: number, y: number) =>
      [
        width / 2 + (x * size ** 0.8 * Math.sign(lean) + lean * (y * size) ** 2 * 0.3) * height * 0.58,
        height * (0.97 - y * size * 0.95),
      ] as const;
    g.beginPath();
    g.moveTo(...toPixels(0, 0));
    for (const [x1, y1, x2, y2, endX, endY] of flameOutline)
      g.bezierCurveTo(...toPixels(x1, y1), ...toPixels(x2, y2), ...toPixels(endX, endY));
    g.fillStyle = linearGradient(
      g,
      0,
      height * (1 - size),
      0,
      height,
      [0, `rgba(${rgb},${opacity * 0.55})`],
      [0.6, `rgba(${rgb},${opacity})`],
    );
    g.fill();
  }
  return canvas;
};

/**
 * Key frames that swing between two values. The last one is equal to the first, because the animation repeats.
 */
const createSwingKeyFrames = (swingFrames: number, from: number, to: number) => {
  const swingCount = Math.floor(ANIMATION_FRAMES / swingFrames);
  const keyFrames = Array.from({ length: swingCount }, (_, i) => ({
    value: i % 2 ? to : from,
    duration: i === swingCount - 1 ? ANIMATION_FRAMES - swingFrames * i : swingFrames,
    tweenEasing: 0,
  }));
  return [...keyFrames, { value: from, duration: 0 }];
};

/** A brazier's fire: tongues that stretch and lean, each in its own time. */
export const jobs: readonly ArtJob[] = [
  skeletonJob('fire', 'fire', () => {
    const parts = flameTongues.map(({ name, height, lean }) => ({ name, canvas: renderFlameTongue(height, lean) }));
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
            bone: flameTongues.map(({ name, x }) => ({ name, transform: { x, y: 0 } })),
            slot: flameTongues.map(({ name }) => ({ name, parent: name })),
            skin: [
              {
                slot: flameTongues.map(({ name, height }) => ({
                  name,
                  display: [{ name, transform: { x: 0, y: -height / 2 } }],
                })),
              },
            ],
            animation: [
              {
                name: 'Sprite',
                duration: ANIMATION_FRAMES,
                playTimes: 0,
                bone: flameTongues.map(({ name, swingFrames }) => ({
                  name,
                  rotateFrame: createSwingKeyFrames(swingFrames, -5, 5).map(({ value, ...keyFrame }) => ({
                    ...keyFrame,
                    rotate: value,
                  })),
                  scaleFrame: createSwingKeyFrames(swingFrames, 0.82, 1.1).map(({ value, ...keyFrame }) => ({
                    ...keyFrame,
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
