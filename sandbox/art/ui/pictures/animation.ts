import type { Canvas } from '@napi-rs/canvas';
import { bronze, goldText, lacquer } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';
import { frameName } from '../../kit/sheet';
import { symbol } from '../../kit/symbol';
import type { SymbolName } from '../../kit/symbols.data';
import { picturesOf } from '../pictures-of';
import { painted, type Recipe } from '../recipes';
import { hallOfHeroes } from '../scenes';
import { pickedMonster, pickedPlayer } from './skill-pad';

/** An animation of the interface, one numbered file per picture. `t` runs from 0 to just below 1 over the frames. */
type Film = (t: number, frame: number) => Recipe;

/** The recipes of a film whose files are numbered from `first` to `last`. */
const frames = (folder: string, first: number, last: number, film: Film) => {
  const count = last - first + 1;
  return Object.fromEntries(
    Array.from({ length: count }, (_, frame) => [
      `Animation/${folder}/${frameName(first + frame)}`,
      film(frame / count, frame),
    ]),
  );
};

/** A comet that runs around a circle and draws a tail behind it. */
const comet = (g: Context, x: number, y: number, radius: number, t: number, width: number, color: string) => {
  g.lineCap = 'round';
  for (let i = 0; i < 22; i++) {
    // From the faint end of the tail to the head.
    const strength = i / 22;
    const start = t - 0.55 * (1 - strength);
    g.beginPath();
    g.arc(x, y, radius, start * FULL_CIRCLE, (start + 0.03) * FULL_CIRCLE);
    g.strokeStyle = `rgba(${color},${(strength ** 2).toFixed(3)})`;
    g.lineWidth = width * (0.25 + strength * 0.75);
    g.stroke();
  }
  const headX = x + Math.cos(t * FULL_CIRCLE) * radius;
  const headY = y + Math.sin(t * FULL_CIRCLE) * radius;
  g.fillStyle = radialGradient(
    g,
    headX,
    headY,
    width * 2.2,
    [0, 'rgba(255,255,235,1)'],
    [0.35, `rgba(${color},.8)`],
    [1, `rgba(${color},0)`],
  );
  g.fillRect(headX - width * 3, headY - width * 3, width * 6, width * 6);
};

/** Two comets around a button. */
const highlight =
  (size: number, color: string): Film =>
  (t) =>
    painted(size, size, (g) => {
      const radius = size / 2 - 7;
      // Half a turn is a whole loop, since the two look alike.
      comet(g, size / 2, size / 2, radius, t / 2, 4.5, color);
      comet(g, size / 2, size / 2, radius, t / 2 + 0.5, 4.5, color);
    });

/** Two rings, one after the other, that widen and fade. */
const ripple =
  (size: number, color: string): Film =>
  (t) =>
    painted(size, size, (g) => {
      for (const delay of [0, 0.3]) {
        const age = t - delay;
        if (age < 0) continue;
        g.beginPath();
        g.arc(size / 2, size / 2, (0.15 + age * 0.75) * (size / 2 - 3), 0, FULL_CIRCLE);
        g.lineWidth = 5 * (1 - age) + 0.5;
        g.strokeStyle = `rgba(${color},${((1 - t) * 0.95).toFixed(2)})`;
        g.stroke();
      }
    });

/** A ripple on the ground, which is flat because the ground is seen at an angle. */
const groundRipple: Film = (t, frame) =>
  painted(72, 40, (g, state) => {
    const circle = ripple(72, '255,214,110')(t, frame)(state);
    g.drawImage(circle, 0, 0, 72, 40);
  });

/** A sign that shines and fades. */
const pulse =
  (size: number, name: SymbolName, color: string): Film =>
  (t) =>
    painted(size, size, (g) => {
      const strength = 0.5 - Math.cos(t * FULL_CIRCLE) / 2;
      const middle = size / 2;
      g.fillStyle = radialGradient(
        g,
        middle,
        middle,
        middle,
        [0, `rgba(${color},${strength})`],
        [0.5, `rgba(${color},${strength * 0.6})`],
        [1, `rgba(${color},0)`],
      );
      g.fillRect(0, 0, size, size);
      const symbolSize = size * (0.56 + strength * 0.08);
      symbol(g, name, middle - symbolSize / 2, middle - symbolSize / 2, symbolSize);
    });

/** Words whose letters hop one after another. */
const hoppingWords =
  (text: string): Film =>
  (t) =>
    painted(240, 56, (g) => {
      const letters = [...text];
      const step = 26;
      letters.forEach((letter, i) => {
        const wave = Math.max(0, Math.sin((t - i / (letters.length + 3)) * FULL_CIRCLE));
        goldText(g, letter, 120 + (i - (letters.length - 1) / 2) * step, 32 - wave * 8, 24);
      });
    });

/** The busy sign: a wheel of eight lights. */
const wheel =
  (paintCentre: (g: Context) => void): Film =>
  (_t, frame) =>
    painted(120, 120, (g) => {
      g.beginPath();
      g.arc(60, 60, 55, 0, FULL_CIRCLE);
      g.fillStyle = 'rgba(14,7,6,.72)';
      g.fill();
      g.lineWidth = 3;
      g.strokeStyle = bronze(g, 4, 116);
      g.stroke();
      for (let i = 0; i < 8; i++) {
        const age = (frame - i + 8) % 8;
        const x = 60 + Math.sin((i / 8) * FULL_CIRCLE) * 41;
        const y = 60 - Math.cos((i / 8) * FULL_CIRCLE) * 41;
        const strength = 1 - age / 8;
        g.fillStyle = radialGradient(
          g,
          x,
          y,
          15,
          [0, `rgba(255,${190 + strength * 60},120,${strength})`],
          [0.3, `rgba(240,130,40,${strength * 0.7})`],
          [1, 'rgba(200,70,10,0)'],
        );
        g.fillRect(x - 15, y - 15, 30, 30);
        g.beginPath();
        g.arc(x, y, 3.6, 0, FULL_CIRCLE);
        g.fillStyle = `rgba(255,226,150,${0.3 + strength * 0.7})`;
        g.fill();
      }
      paintCentre(g);
    });

/** The hall of the role view, seen behind the opening door: the change to the real view then goes unnoticed. */
let hall: Canvas | undefined;

/** Two lacquered leaves that swing away, from closed to wide open. */
const door: Film = (_t, frame) =>
  painted(1136, 600, (g) => {
    const lastFrame = 9;
    const open = (frame / lastFrame) ** 1.5;
    const leafWidth = 568 * (1 - open);
    hall ??= hallOfHeroes()('up');
    g.drawImage(hall, 0, 0);
    g.fillStyle = `rgba(255,214,140,${(0.75 * (1 - open)).toFixed(2)})`;
    g.fillRect(0, 0, 1136, 600);
    if (leafWidth < 2) return;
    for (const isRightLeaf of [false, true])
      paintAndRestore(g, () => {
        if (isRightLeaf) {
          g.translate(1136, 0);
          g.scale(-1, 1);
        }
        // The free edge comes towards the viewer while it turns.
        g.transform(leafWidth / 568, (-open * 36) / 568, 0, 1, 0, 0);
        lacquer(g, 0, -60, 568, 720, 0);
        g.fillStyle = 'rgba(150,30,16,.5)';
        g.fillRect(0, -60, 568, 720);
        for (const x of [0, 544]) {
          g.fillStyle = linearGradient(
            g,
            x,
            0,
            x + 24,
            0,
            [0, '#5a3512'],
            [0.4, '#ffdc8c'],
            [0.7, '#a26d28'],
            [1, '#3b220c'],
          );
          g.fillRect(x, -60, 24, 720);
        }
        for (let row = 0; row < 7; row++)
          for (let column = 0; column < 6; column++) {
            const x = 74 + column * 84;
            const y = 18 + row * 94;
            g.fillStyle = radialGradient(
              g,
              x - 5,
              y - 6,
              26,
              [0, '#fff0bd'],
              [0.35, '#d8a042'],
              [0.8, '#6f4414'],
              [1, '#2b1608'],
            );
            g.beginPath();
            g.arc(x, y, 18, 0, FULL_CIRCLE);
            g.fill();
          }
        g.lineWidth = 9;
        g.strokeStyle = '#4a2a0c';
        g.beginPath();
        g.arc(500, 330, 34, 0, FULL_CIRCLE);
        g.stroke();
        g.lineWidth = 5;
        g.strokeStyle = '#f0c468';
        g.stroke();
        g.fillStyle = `rgba(0,0,0,${open * 0.5})`;
        g.fillRect(0, -60, 568, 720);
      });
  });

const pips: Record<number, readonly (readonly [number, number])[]> = {
  1: [[0, 0]],
  2: [
    [-1, -1],
    [1, 1],
  ],
  3: [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  4: [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  5: [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  6: [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
};

const die = (value: number, tilt: number): Recipe =>
  painted(64, 64, (g) => {
    g.translate(32, 32);
    g.rotate(tilt);
    g.beginPath();
    g.roundRect(-21, -21, 42, 42, 8);
    g.lineWidth = 4;
    g.strokeStyle = '#2b140b';
    g.stroke();
    g.fillStyle = linearGradient(g, -20, -20, 20, 20, [0, '#fffdf2'], [0.6, '#ecd9ae'], [1, '#a98a58']);
    g.fill();
    for (const [x, y] of pips[value] ?? []) {
      g.beginPath();
      g.arc(x * 11, y * 11, value === 1 ? 7 : 4.3, 0, FULL_CIRCLE);
      g.fillStyle = value === 1 || value === 4 ? '#c0241a' : '#2a1a20';
      g.fill();
    }
  });

/** The mark of worn-out equipment: an anvil that blinks. */
const wornOut =
  (color: string, main: 'gold' | 'red'): Film =>
  (t) =>
    painted(30, 30, (g) => {
      const strength = 0.5 - Math.cos(t * FULL_CIRCLE) / 2;
      g.fillStyle = radialGradient(g, 15, 15, 15, [0, `rgba(${color},${strength})`], [1, `rgba(${color},0)`]);
      g.fillRect(0, 0, 30, 30);
      symbol(g, 'anvil', 5, 5, 20, { main });
    });

const bobbing =
  (size: number, paint: (g: Context) => void, height: number): Film =>
  (t) =>
    painted(size, size + height, (g) => {
      g.translate(0, height * (0.5 + Math.sin(t * FULL_CIRCLE) / 2));
      paint(g);
    });

/** A frame around a row of the task list, with a gleam that runs from left to right. */
const taskGlow =
  (color: string): Film =>
  (t) =>
    painted(200, 62, (g) => {
      const gleam = t * 1.4 - 0.2;
      const clamp = (x: number) => Math.min(1, Math.max(0, x));
      g.lineWidth = 3;
      g.strokeStyle = linearGradient(
        g,
        0,
        0,
        200,
        0,
        [0, `rgba(${color},.45)`],
        [clamp(gleam - 0.2), `rgba(${color},.45)`],
        [clamp(gleam), 'rgba(255,255,240,1)'],
        [clamp(gleam + 0.2), `rgba(${color},.45)`],
        [1, `rgba(${color},.45)`],
      );
      g.beginPath();
      g.roundRect(3, 3, 194, 56, 7);
      g.stroke();
    });

const mark = (text: string, color: string) => (g: Context) => {
  g.fillStyle = radialGradient(g, 22, 22, 22, [0, `rgba(${color},.55)`], [1, `rgba(${color},0)`]);
  g.fillRect(0, 0, 44, 44);
  goldText(g, text, 22, 22, 38);
};

/** Flames along the hero's power bar when it is full. */
const burning: Film = (_t, frame) =>
  painted(130, 26, (g) => {
    for (let i = 0; i < 16; i++) {
      const height = 8 + 12 * (0.5 + Math.sin(i * 2.3 + (frame / 6) * FULL_CIRCLE) / 2);
      const x = 5 + i * 8;
      g.fillStyle = linearGradient(
        g,
        0,
        24 - height,
        0,
        24,
        [0, 'rgba(255,120,40,0)'],
        [0.5, 'rgba(255,150,50,.8)'],
        [1, 'rgba(255,240,170,.95)'],
      );
      g.beginPath();
      g.moveTo(x - 6, 24);
      g.quadraticCurveTo(x - 3, 24 - height * 0.5, x, 24 - height);
      g.quadraticCurveTo(x + 3, 24 - height * 0.5, x + 6, 24);
      g.fill();
    }
  });

const bonus: Film = pulse(60, 'gift', '255,200,80');

const recipes: Record<string, Recipe> = {
  ...frames(
    'loading',
    1,
    8,
    wheel((g) => symbol(g, 'flame', 38, 36, 44)),
  ),
  ...frames(
    'disconnection',
    1,
    8,
    wheel((g) => {
      symbol(g, 'signal', 38, 34, 44);
      symbol(g, 'cross', 64, 62, 18, { main: 'red' });
    }),
  ),
  ...frames('door', 22, 31, door),
  ...frames('dicing', 1, 4, (_t, frame) => die([2, 5, 3, 6][frame] ?? 1, 0.4 + frame * 0.9)),
  ...frames('dicing', 11, 16, (_t, frame) => die(frame + 1, 0)),

  ...frames('mouse_click', 1, 9, groundRipple),
  ...frames('mouse_click', 20, 31, highlight(74, '255,140,50')),
  ...frames('mouse_click', 41, 52, highlight(104, '255,210,110')),
  ...frames('skill', 1, 8, ripple(96, '255,226,150')),
  ...frames('skill', 16, 23, pickedPlayer),
  ...frames('skill', 24, 31, pickedMonster),
  ...frames('autohook', 1, 10, hoppingWords('自动战斗中')),
  ...frames('autohook', 12, 21, highlight(66, '120,255,150')),
  ...frames('bonus', 1, 6, bonus),
  ...frames('mainhint', 0, 9, pulse(52, 'letter', '255,220,140')),
  ...frames('mainhint', 10, 19, pulse(52, 'figure', '140,220,255')),
  ...frames('mainhint', 20, 29, pulse(52, 'banner', '255,120,90')),
  ...frames('mainhint', 30, 39, pulse(52, 'gift', '255,90,60')),
  ...frames('mainhint', 40, 49, pulse(52, 'pair', '150,255,150')),
  ...frames('equip', 1, 8, wornOut('255,200,60', 'gold')),
  ...frames('equip', 11, 18, wornOut('255,60,40', 'red')),
  ...frames(
    'equipment_comparison',
    0,
    3,
    bobbing(22, (g) => symbol(g, 'up', 1, 1, 20, { main: 'green' }), 6),
  ),
  ...frames(
    'dropDownArrow',
    1,
    10,
    bobbing(
      36,
      (g) => {
        g.translate(36, 36);
        g.rotate(Math.PI);
        symbol(g, 'up', 2, 2, 32);
      },
      10,
    ),
  ),
  ...frames('hero_power', 1, 6, burning),
  ...frames('task', 72, 83, taskGlow('255,190,80')),
  ...frames('task', 84, 95, taskGlow('110,220,120')),
  ...frames('task', 96, 107, taskGlow('120,180,255')),
  ...frames('tasknpc', 0, 7, bobbing(44, mark('！', '255,190,60'), 10)),
  ...frames('tasknpc', 8, 15, bobbing(44, mark('？', '120,255,140'), 10)),
  ...frames('minimap', 530, 539, ripple(36, '120,255,140')),
  ...frames('halo', 0, 7, highlight(70, '255,200,90')),
  ...frames('otherActivity', 0, 8, highlight(70, '255,200,90')),
  ...frames('otherRedPack', 0, 8, highlight(70, '255,90,60')),
  ...frames('otherChongzhi', 0, 8, highlight(70, '255,220,120')),
  ...frames('halo/otherBoss', 0, 8, highlight(70, '255,120,50')),
  ...frames('otherSummon', 0, 8, highlight(70, '200,130,255')),
};

export const jobs = picturesOf(recipes);
