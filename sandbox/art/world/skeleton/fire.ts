import { createCanvas } from '@napi-rs/canvas';
import type { ArtJob } from '../../kit/job';
import { light, tints } from '../magic/brushes';
import { skeletonJob } from './atlas';

const tongues = [
  { name: 'left', x: -26, high: 90, beat: 11 },
  { name: 'right', x: 24, high: 100, beat: 13 },
  { name: 'middle', x: 0, high: 140, beat: 9 },
  { name: 'core', x: 2, high: 74, beat: 7 },
] as const;

/** A tongue of fire of a height; it stands on the lower edge. */
export const tongue = (high: number) => {
  const wide = 46 + high * 0.34;
  const canvas = createCanvas(Math.round(wide), high);
  const g = canvas.getContext('2d');
  for (let i = 0; i < 14; i++) {
    const up = i / 13;
    const radius = (wide / 2) * (1 - up * 0.8) * (0.75 + Math.min(1, up * 3) * 0.25);
    light(
      g,
      wide / 2 + Math.sin(up * 5) * 4 * up,
      high - radius - up * (high - radius * 1.4),
      radius,
      tints.fire,
      0.55,
    );
  }
  return canvas;
};

/** A brazier's fire: tongues that stretch and lean, each in its own time. */
export const jobs: readonly ArtJob[] = [
  skeletonJob('fire', 'fire', () => {
    const length = 36;
    const parts = tongues.map(({ name, high }) => ({ name, canvas: tongue(high) }));
    const waves = (beat: number, low: number, high: number) => {
      const frames = Array.from({ length: Math.floor(length / beat) }, (_, i) => (i % 2 ? high : low));
      const spans = frames.map((value, i) => ({
        value,
        duration: i === frames.length - 1 ? length - beat * i : beat,
        tweenEasing: 0,
      }));
      return [...spans, { value: frames[0] ?? 0, duration: 0 }];
    };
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
            slot: tongues.map(({ name }) => ({ name, parent: name, blendMode: 'add' })),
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
                  rotateFrame: waves(beat, -5, 5).map(({ value, ...frame }) => ({ ...frame, rotate: value })),
                  scaleFrame: waves(beat, 0.82, 1.1).map(({ value, ...frame }) => ({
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
