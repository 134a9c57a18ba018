import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { font } from '../../kit/fonts';
import { type ArtJob, picture } from '../../kit/job';
import { type Context, draw } from '../../kit/paint';
import { frameName } from '../../kit/sheet';
import { type Tint, tints } from './brushes';
import { burst } from './charms';

type Frame = (t: number) => Canvas;

const film = (folder: string, first: number, last: number, frame: Frame): ArtJob[] =>
  Array.from({ length: last - first + 1 }, (_, i) => {
    const path = `resources/Animation/${folder}/${frameName(first + i)}.png`;
    return picture(path, () => frame(i / (last - first + 1)));
  });

/** A ring of turning arcs on the ground, under the chosen target. */
const halo =
  ({ core, rim }: Omit<Tint, 'deep'>): Frame =>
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
const word =
  (text: string, color: string): Frame =>
  (t) =>
    draw(90, 80, (g) => {
      g.globalAlpha = t > 0.55 ? 1 - (t - 0.55) * 1.6 : 1;
      lettering(g, text, 45, 60 - t * 44, 22 - t * 3, color);
    });

/** The words "finding the way", whose letters hop one after another. */
const walking: Frame = (t) =>
  draw(220, 52, (g) =>
    [...'自动寻路中'].forEach((letter, i) => {
      const hop = Math.max(0, Math.sin((t * 1.4 - i * 0.11) * 2 * Math.PI));
      lettering(g, letter, 34 + i * 38, 32 - hop * 8, 26, hop > 0.4 ? '#fff2b0' : '#ffc850');
    }),
  );

const struck: Frame = (t) => {
  const canvas = createCanvas(110, 110);
  const g = canvas.getContext('2d');
  g.translate(55, 55);
  burst(tints.holy, 40, 'struck')(g, t, 0);
  return canvas;
};

/** Single pictures of the world's small animations. */
export const jobs: readonly ArtJob[] = [
  ...film('halo', 550, 555, halo({ core: '255,220,190', rim: '240,60,40' })),
  ...film('halo', 556, 561, halo({ core: '255,250,210', rim: '250,180,50' })),
  ...film('moveing', 1, 12, walking),
  ...film('goneWord', 360, 364, word('红毒', '#ff5a46')),
  ...film('goneWord', 370, 374, word('绿毒', '#78e650')),
  ...film('goneWord', 380, 384, word('复活', '#ffe68c')),
  ...film('goneWord', 390, 394, word('麻痹', '#d2d2dc')),
  ...film('struck', 0, 5, struck),
];
