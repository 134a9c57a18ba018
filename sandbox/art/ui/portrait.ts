import { Path2D } from '@napi-rs/canvas';
import { medallion } from '../kit/lacquer';
import { type Context, within } from '../kit/paint';
import { solid } from '../kit/symbol';
import type { Material } from '../kit/symbols.data';
import { painted, type Recipe } from './recipes';

type Part = readonly [Material, string];

const shoulders: readonly (readonly Part[])[] = [
  // Warrior: steel plates. Wizard: blue robe with a high collar. Taoist: light robe with a dark hem.
  [
    ['steel', 'M8 100C8 76 24 70 50 70C76 70 92 76 92 100Z'],
    ['gold', 'M4 92C4 72 18 68 30 74L26 96ZM96 92C96 72 82 68 70 74L74 96Z'],
  ],
  [
    ['blue', 'M8 100C8 78 26 70 50 70C74 70 92 78 92 100Z'],
    ['gold', 'M30 68L42 74L50 92L58 74L70 68L62 100L38 100Z'],
  ],
  [
    ['cloth', 'M8 100C8 78 26 70 50 70C74 70 92 78 92 100Z'],
    ['jade', 'M34 70L42 72L54 100L44 100ZM66 70L58 72L50 86L54 92Z'],
  ],
];

const hair: readonly string[] = [
  'M24 50C20 18 36 10 52 11C70 12 80 22 76 50C72 42 72 36 68 32C58 36 44 34 36 30C30 36 30 42 24 50Z',
  'M22 78C14 40 22 10 50 10C78 10 86 40 78 78C72 74 74 56 71 40C62 36 52 32 46 25C42 34 34 38 29 42C27 56 28 74 22 78Z',
];

const headgear: readonly (readonly Part[])[] = [
  [
    ['steel', 'M24 38C24 12 36 6 50 6C64 6 76 12 76 38L68 32C58 27 42 27 32 32Z'],
    ['gold', 'M46 2L54 2L55 30L50 36L45 30Z'],
  ],
  [
    ['gold', 'M24 32C34 24 66 24 76 32L75 37C64 30 36 30 25 37Z'],
    ['red', 'M45 28L50 21L55 28L50 35Z'],
  ],
  [
    ['black', 'M38 15L42 0L58 0L62 15C56 19 44 19 38 15Z'],
    ['jade', 'M34 11L66 8L66 12L34 15Z'],
  ],
];

const paintParts = (g: Context, parts: readonly Part[]) => {
  for (const [material, path] of parts) solid(g, new Path2D(path), material);
};

/** Face and shoulders of a player on a field of 100 by 100: sex 0 is a man; jobs are warrior, wizard and Taoist. */
export const bust = (g: Context, sex: number, job: number) => head(g, sex, job, shoulders[job]);

/** The head alone, bare without a job; a collar lies over its neck. */
export const head = (g: Context, sex: number, job = -1, collar: readonly Part[] = []) => {
  const paint = (parts: readonly Part[]) => paintParts(g, parts);
  if (sex) paint([['black', 'M20 84C12 40 22 12 50 12C78 12 88 40 80 84Z']]);
  paint([['skin', 'M41 56L59 56L61 78L50 84L39 78Z']]);
  paint(collar);
  paint([
    [
      'skin',
      sex
        ? 'M30 42C30 20 70 20 70 42C70 60 60 71 50 73C40 71 30 60 30 42Z'
        : 'M28 42C28 20 72 20 72 42L69 60C64 70 57 74 50 74C43 74 36 70 31 60Z',
    ],
  ]);
  g.strokeStyle = '#2a120c';
  g.lineCap = 'round';
  for (const side of [-1, 1]) {
    const x = 50 + side * 10;
    const open = sex ? 4.2 : 3;
    const lid = () => {
      g.beginPath();
      g.moveTo(x - 6, 47.5);
      g.quadraticCurveTo(x, 47.5 - open * 1.9, x + 6, 46.5);
      g.quadraticCurveTo(x, 47.5 + open * 0.9, x - 6, 47.5);
    };
    lid();
    g.fillStyle = '#f6eee2';
    g.fill();
    within(g, () => {
      lid();
      g.clip();
      g.beginPath();
      g.arc(x, 46.4, 3.3, 0, 7);
      g.fillStyle = '#3a1d12';
      g.fill();
      g.fillStyle = '#fff';
      g.fillRect(x - 1.8, 44.6, 1.4, 1.4);
    });
    g.lineWidth = 1.7;
    g.beginPath();
    g.moveTo(x - 6.4, 47.4);
    g.quadraticCurveTo(x, 47 - open * 1.9, x + 6.4, 46.2);
    g.stroke();
    g.lineWidth = sex ? 1.6 : 3;
    g.beginPath();
    g.moveTo(50 + side * 5, sex ? 41.5 : 42.5);
    g.quadraticCurveTo(50 + side * 11, sex ? 37.5 : 38.5, 50 + side * 17, sex ? 41 : 40);
    g.stroke();
  }
  g.lineWidth = 1.3;
  g.strokeStyle = 'rgba(110,50,25,.8)';
  g.beginPath();
  g.moveTo(50, 49);
  g.lineTo(48.5, 56);
  g.lineTo(51, 56.5);
  g.stroke();
  g.lineWidth = sex ? 2.8 : 2;
  g.strokeStyle = sex ? '#b3352c' : '#84412c';
  g.beginPath();
  g.moveTo(45.5, 63);
  g.quadraticCurveTo(50, sex ? 65.5 : 64.5, 54.5, 63);
  g.stroke();
  paint([['black', hair[sex] ?? '']]);
  if (!sex && job === 2) paint([['black', 'M46 68L54 68L50 84Z']]);
  paint(headgear[job] ?? []);
};

/** The bust on a medallion. */
export const portrait = (size: number, sex: number, job: number): Recipe =>
  painted(size, size, (g) => {
    medallion(g, size / 2, size / 2, size / 2 - 0.5);
    within(g, () => {
      g.beginPath();
      g.arc(size / 2, size / 2, size * 0.42, 0, 7);
      g.clip();
      g.translate(size * 0.11, size * 0.12);
      g.scale((size * 0.78) / 100, (size * 0.78) / 100);
      bust(g, sex, job);
    });
  });
