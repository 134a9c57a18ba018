import type { Canvas } from '@napi-rs/canvas';
import { bronze, goldText, lacquer } from '../../kit/lacquer';
import { blend, type Context, glow, within } from '../../kit/paint';
import { frameName } from '../../kit/sheet';
import { symbol } from '../../kit/symbol';
import type { SymbolName } from '../../kit/symbols.data';
import { picturesOf } from '../pictures-of';
import { painted, type Recipe } from '../recipes';
import { hallOfHeroes } from '../scenes';
import { pickedMonster, pickedPlayer } from './skill-pad';

/** An animation of the interface, one numbered file per picture. `t` runs from 0 to just below 1 over the frames. */
type Film = (t: number, frame: number) => Recipe;

const film = (folder: string, first: number, last: number, recipe: Film) =>
  Object.fromEntries(
    Array.from({ length: last - first + 1 }, (_, i) => [
      `Animation/${folder}/${frameName(first + i)}`,
      recipe(i / (last - first + 1), i),
    ]),
  );

const turn = Math.PI * 2;

/** A comet that runs around a circle. */
const orbit = (g: Context, x: number, y: number, radius: number, t: number, width: number, color: string) => {
  g.lineCap = 'round';
  for (let i = 0; i < 22; i++) {
    const share = i / 22;
    g.beginPath();
    g.arc(x, y, radius, (t - 0.55 * (1 - share)) * turn, (t - 0.55 * (1 - share) + 0.03) * turn);
    g.strokeStyle = `rgba(${color},${(share ** 2).toFixed(3)})`;
    g.lineWidth = width * (0.25 + share * 0.75);
    g.stroke();
  }
  const cx = x + Math.cos(t * turn) * radius;
  const cy = y + Math.sin(t * turn) * radius;
  g.fillStyle = glow(
    g,
    cx,
    cy,
    width * 2.2,
    [0, 'rgba(255,255,235,1)'],
    [0.35, `rgba(${color},.8)`],
    [1, `rgba(${color},0)`],
  );
  g.fillRect(cx - width * 3, cy - width * 3, width * 6, width * 6);
};

/** Two comets around a button. */
const highlight =
  (size: number, color: string): Film =>
  (t) =>
    painted(size, size, (g) => {
      const radius = size / 2 - 7;
      // Half a turn is a whole loop, since the two look alike.
      orbit(g, size / 2, size / 2, radius, t / 2, 4.5, color);
      orbit(g, size / 2, size / 2, radius, t / 2 + 0.5, 4.5, color);
    });

/** A ring that widens and fades. */
const ripple =
  (size: number, color: string): Film =>
  (t) =>
    painted(size, size, (g) => {
      for (const late of [0, 0.3]) {
        const age = t - late;
        if (age < 0) continue;
        g.beginPath();
        g.arc(size / 2, size / 2, (0.15 + age * 0.75) * (size / 2 - 3), 0, 7);
        g.lineWidth = 5 * (1 - age) + 0.5;
        g.strokeStyle = `rgba(${color},${((1 - t) * 0.95).toFixed(2)})`;
        g.stroke();
      }
    });

/** A sign that shines and fades. */
const pulse =
  (size: number, name: SymbolName, color: string): Film =>
  (t) =>
    painted(size, size, (g) => {
      const strength = 0.5 - Math.cos(t * turn) / 2;
      const c = size / 2;
      g.fillStyle = glow(
        g,
        c,
        c,
        c,
        [0, `rgba(${color},${strength})`],
        [0.5, `rgba(${color},${strength * 0.6})`],
        [1, `rgba(${color},0)`],
      );
      g.fillRect(0, 0, size, size);
      const s = size * (0.56 + strength * 0.08);
      symbol(g, name, c - s / 2, c - s / 2, s);
    });

/** Words whose letters hop one after another. */
const hoppingWords =
  (text: string): Film =>
  (t) =>
    painted(240, 56, (g) => {
      const letters = [...text];
      const step = 26;
      letters.forEach((letter, i) => {
        const wave = Math.max(0, Math.sin((t - i / (letters.length + 3)) * turn));
        goldText(g, letter, 120 + (i - (letters.length - 1) / 2) * step, 32 - wave * 8, 24);
      });
    });

/** The busy sign: a wheel of eight lights. */
const wheel =
  (paintCentre: (g: Context) => void): Film =>
  (_t, frame) =>
    painted(120, 120, (g) => {
      g.beginPath();
      g.arc(60, 60, 55, 0, 7);
      g.fillStyle = 'rgba(14,7,6,.72)';
      g.fill();
      g.lineWidth = 3;
      g.strokeStyle = bronze(g, 4, 116);
      g.stroke();
      for (let i = 0; i < 8; i++) {
        const age = (frame - i + 8) % 8;
        const x = 60 + Math.sin((i / 8) * turn) * 41;
        const y = 60 - Math.cos((i / 8) * turn) * 41;
        const strength = 1 - age / 8;
        g.fillStyle = glow(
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
        g.arc(x, y, 3.6, 0, 7);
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
    const open = (frame / 9) ** 1.5;
    const leaf = 568 * (1 - open);
    hall ??= hallOfHeroes()('up');
    g.drawImage(hall, 0, 0);
    g.fillStyle = `rgba(255,214,140,${(0.75 * (1 - open)).toFixed(2)})`;
    g.fillRect(0, 0, 1136, 600);
    if (leaf < 2) return;
    for (const side of [1, -1])
      within(g, () => {
        if (side < 0) {
          g.translate(1136, 0);
          g.scale(-1, 1);
        }
        // The free edge comes towards the viewer while it turns.
        g.transform(leaf / 568, (-open * 36) / 568, 0, 1, 0, 0);
        lacquer(g, 0, -60, 568, 720, 0);
        g.fillStyle = 'rgba(150,30,16,.5)';
        g.fillRect(0, -60, 568, 720);
        for (const x of [0, 544]) {
          g.fillStyle = blend(g, x, 0, x + 24, 0, [0, '#5a3512'], [0.4, '#ffdc8c'], [0.7, '#a26d28'], [1, '#3b220c']);
          g.fillRect(x, -60, 24, 720);
        }
        for (let row = 0; row < 7; row++)
          for (let column = 0; column < 6; column++) {
            const x = 74 + column * 84;
            const y = 18 + row * 94;
            g.fillStyle = glow(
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
            g.arc(x, y, 18, 0, 7);
            g.fill();
          }
        g.lineWidth = 9;
        g.strokeStyle = '#4a2a0c';
        g.beginPath();
        g.arc(500, 330, 34, 0, 7);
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
    g.fillStyle = blend(g, -20, -20, 20, 20, [0, '#fffdf2'], [0.6, '#ecd9ae'], [1, '#a98a58']);
    g.fill();
    for (const [x, y] of pips[value] ?? []) {
      g.beginPath();
      g.arc(x * 11, y * 11, value === 1 ? 7 : 4.3, 0, 7);
      g.fillStyle = value === 1 || value === 4 ? '#c0241a' : '#2a1a20';
      g.fill();
    }
  });

/** The mark of worn-out equipment: an anvil that blinks. */
const worn =
  (color: string, main: 'gold' | 'red'): Film =>
  (t) =>
    painted(30, 30, (g) => {
      const strength = 0.5 - Math.cos(t * turn) / 2;
      g.fillStyle = glow(g, 15, 15, 15, [0, `rgba(${color},${strength})`], [1, `rgba(${color},0)`]);
      g.fillRect(0, 0, 30, 30);
      symbol(g, 'anvil', 5, 5, 20, { main });
    });

const bobbing =
  (size: number, paint: (g: Context) => void, height: number): Film =>
  (t) =>
    painted(size, size + height, (g) => {
      g.translate(0, height * (0.5 + Math.sin(t * turn) / 2));
      paint(g);
    });

/** A frame of light around a row of the task list. */
const taskGlow =
  (color: string): Film =>
  (t) =>
    painted(200, 62, (g) => {
      const at = t * 1.4 - 0.2;
      const stop = (x: number) => Math.min(1, Math.max(0, x));
      g.lineWidth = 3;
      g.strokeStyle = blend(
        g,
        0,
        0,
        200,
        0,
        [0, `rgba(${color},.45)`],
        [stop(at - 0.2), `rgba(${color},.45)`],
        [stop(at), 'rgba(255,255,240,1)'],
        [stop(at + 0.2), `rgba(${color},.45)`],
        [1, `rgba(${color},.45)`],
      );
      g.beginPath();
      g.roundRect(3, 3, 194, 56, 7);
      g.stroke();
    });

const mark = (text: string, color: string) => (g: Context) => {
  g.fillStyle = glow(g, 22, 22, 22, [0, `rgba(${color},.55)`], [1, `rgba(${color},0)`]);
  g.fillRect(0, 0, 44, 44);
  goldText(g, text, 22, 22, 38);
};

/** Flames along the hero's power bar when it is full. */
const burning: Film = (_t, frame) =>
  painted(130, 26, (g) => {
    for (let i = 0; i < 16; i++) {
      const height = 8 + 12 * (0.5 + Math.sin(i * 2.3 + (frame / 6) * turn) / 2);
      const x = 5 + i * 8;
      g.fillStyle = blend(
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
  ...film(
    'loading',
    1,
    8,
    wheel((g) => symbol(g, 'flame', 38, 36, 44)),
  ),
  ...film(
    'disconnection',
    1,
    8,
    wheel((g) => {
      symbol(g, 'signal', 38, 34, 44);
      symbol(g, 'cross', 64, 62, 18, { main: 'red' });
    }),
  ),
  ...film('door', 22, 31, door),
  ...film('dicing', 1, 4, (_t, frame) => die([2, 5, 3, 6][frame] ?? 1, 0.4 + frame * 0.9)),
  ...film('dicing', 11, 16, (_t, frame) => die(frame + 1, 0)),

  ...film('mouse_click', 1, 9, (t) => (state) => {
    const flat = ripple(72, '255,214,110')(t, 0)(state);
    return painted(72, 40, (g) => g.drawImage(flat, 0, 0, 72, 40))(state);
  }),
  ...film('mouse_click', 20, 31, highlight(74, '255,140,50')),
  ...film('mouse_click', 41, 52, highlight(104, '255,210,110')),
  ...film('skill', 1, 8, ripple(96, '255,226,150')),
  ...film('skill', 16, 23, pickedPlayer),
  ...film('skill', 24, 31, pickedMonster),
  ...film('autohook', 1, 10, hoppingWords('自动战斗中')),
  ...film('autohook', 12, 21, highlight(66, '120,255,150')),
  ...film('bonus', 1, 6, bonus),
  ...film('mainhint', 0, 9, pulse(52, 'letter', '255,220,140')),
  ...film('mainhint', 10, 19, pulse(52, 'figure', '140,220,255')),
  ...film('mainhint', 20, 29, pulse(52, 'banner', '255,120,90')),
  ...film('mainhint', 30, 39, pulse(52, 'gift', '255,90,60')),
  ...film('mainhint', 40, 49, pulse(52, 'pair', '150,255,150')),
  ...film('equip', 1, 8, worn('255,200,60', 'gold')),
  ...film('equip', 11, 18, worn('255,60,40', 'red')),
  ...film(
    'equipment_comparison',
    0,
    3,
    bobbing(22, (g) => symbol(g, 'up', 1, 1, 20, { main: 'green' }), 6),
  ),
  ...film(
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
  ...film('hero_power', 1, 6, burning),
  ...film('task', 72, 83, taskGlow('255,190,80')),
  ...film('task', 84, 95, taskGlow('110,220,120')),
  ...film('task', 96, 107, taskGlow('120,180,255')),
  ...film('tasknpc', 0, 7, bobbing(44, mark('！', '255,190,60'), 10)),
  ...film('tasknpc', 8, 15, bobbing(44, mark('？', '120,255,140'), 10)),
  ...film('minimap', 530, 539, ripple(36, '120,255,140')),
  ...film('halo', 0, 7, highlight(70, '255,200,90')),
  ...film('otherActivity', 0, 8, highlight(70, '255,200,90')),
  ...film('otherRedPack', 0, 8, highlight(70, '255,90,60')),
  ...film('otherChongzhi', 0, 8, highlight(70, '255,220,120')),
  ...film('halo/otherBoss', 0, 8, highlight(70, '255,120,50')),
  ...film('otherSummon', 0, 8, highlight(70, '200,130,255')),
};

export const jobs = picturesOf(recipes);
