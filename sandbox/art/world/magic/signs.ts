import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { font } from '../../kit/fonts';
import { type ArtJob, picture } from '../../kit/job';
import { type Context, draw } from '../../kit/paint';
import { frameName } from '../../kit/sheet';
import { type Tint, tints } from './brushes';
import { burst } from './charms';

/** Draws one moment of an animation; `t` goes from 0 to 1. */
type DrawFrame = (t: number) => Canvas;

const animation = (folder: string, first: number, last: number, drawFrame: DrawFrame): ArtJob[] => {
  const count = last - first + 1;
  return Array.from({ length: count }, (_, i) => {
    const path = `resources/Animation/${folder}/${frameName(first + i)}.png`;
    return picture(path, () => drawFrame(i / count));
  });
};

/** A ring of turning arcs on the ground, under the chosen target. */
const halo =
  ({ core, rim }: Omit<Tint, 'deep'>): DrawFrame =>
  (t) =>
    draw(84, 54, (g) => {
      g.translate(42, 27);
      g.scale(1, 0.6);
      for (const [radius, width, color, speed] of [
        [33, 7, `rgba(${rim},.32)`, 0],
        [33, 2.6, `rgba(${rim},1)`, 1],
        [27, 1.4, `rgba(${core},.9)`, -1],
      ] as const)
        for (let i = 0; i < 4; i++) {
          const start = (i + t * speed) * (Math.PI / 2);
          g.beginPath();
          g.arc(0, 0, radius, start, start + (speed ? 1.15 : Math.PI / 2));
          g.lineWidth = width;
          g.strokeStyle = color;
          g.stroke();
        }
    });

const lettering = (g: Context, text: string, x: number, y: number, size: number, fill: string) => {
  g.font = font('serif', size);
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  g.lineWidth = size / 5;
  g.strokeStyle = '#1c0e10';
  g.strokeText(text, x, y);
  g.fillStyle = fill;
  g.fillText(text, x, y);
};

/** A word that rises from somebody. */
const risingWord =
  (text: string, color: string): DrawFrame =>
  (t) =>
    draw(90, 80, (g) => {
      g.globalAlpha = t > 0.55 ? 1 - (t - 0.55) * 1.6 : 1;
      lettering(g, text, 45, 60 - t * 44, 22 - t * 3, color);
    });

/** The words "finding the way", whose letters hop one after another. */
const walking: DrawFrame = (t) =>
  draw(220, 52, (g) =>
    [...'自动寻路中'].forEach((letter, i) => {
      const hop = Math.max(0, Math.sin((t * 1.4 - i * 0.11) * 2 * Math.PI));
      lettering(g, letter, 34 + i * 38, 32 - hop * 8, 26, hop > 0.4 ? '#fff2b0' : '#ffc850');
    }),
  );

const struck: DrawFrame = (t) => {
  const canvas = createCanvas(110, 110);
  const g = canvas.getContext('2d');
  g.translate(55, 55);
  burst(tints.holy, 40, 'struck')(g, t, 0);
  return canvas;
};

/** Single pictures of the world's small animations. */
export const jobs: readonly ArtJob[] = [
  ...animation('halo', 550, 555, halo({ core: '255,220,190', rim: '240,60,40' })),
  ...animation('halo', 556, 561, halo({ core: '255,250,210', rim: '250,180,50' })),
  ...animation('moveing', 1, 12, walking),
  ...animation('goneWord', 360, 364, risingWord('红毒', '#ff5a46')),
  ...animation('goneWord', 370, 374, risingWord('绿毒', '#78e650')),
  ...animation('goneWord', 380, 384, risingWord('复活', '#ffe68c')),
  ...animation('goneWord', 390, 394, risingWord('麻痹', '#d2d2dc')),
  ...animation('struck', 0, 5, struck),
];
