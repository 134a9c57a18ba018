import type { SKRSContext2D } from '@napi-rs/canvas';
import { distance, type GameMap } from '../../../data/maps';
import { flagstone, type Region } from './ground';
import { chance } from './noise';

const blades = ['#6f9440', '#86a84a', '#4a6a2c', '#9ab458'];
const flowers = ['#f4e9c0', '#e8c23c', '#d8705a', '#b08ad8'];
const pebbles = ['#a8a08c', '#8a8272', '#c0b49a'];

/**
 * Small growth on the open ground, always the same for the same cell: tufts, flowers, pebbles, and reeds that hide
 * people.
 */
export const plant = (g: SKRSContext2D, map: GameMap, { left, top, width, height }: Region) => {
  const x0 = Math.floor(left / 48) - 1;
  const x1 = Math.ceil((left + width) / 48) + 1;
  const y0 = Math.floor(top / 32) - 1;
  const y1 = Math.ceil((top + height) / 32) + 2;
  for (let y = y0; y <= y1; y++)
    for (let x = x0; x <= x1; x++) {
      for (let i = 0; i < 7; i++) {
        const u = x + chance(x, y, i) - 0.5;
        const v = y + chance(y, x, i + 20) - 0.5;
        const kind = chance(x, y, i + 40);
        const ground = map.areas.findLast(({ shape }) => distance(shape, u, v) < 0.35)?.ground;
        if (ground === undefined) {
          if (kind < 0.5) tuft(g, u * 48, v * 32, 4 + kind * 7, x + i);
          else if (kind > 0.985) flower(g, u * 48, v * 32, x + y);
        } else if ((ground === 'road' || ground === 'sand') && kind < 0.22) pebble(g, u * 48, v * 32, 1 + kind * 9);
      }
      // Grass between the outermost stones of a pavement.
      if (map.areas.some(({ ground, shape }) => ground === 'paving' && Math.abs(distance(shape, x, y)) < 1.1))
        for (let i = 0; i < 26; i++) {
          const u = (x + chance(x, y, i + 80) - 0.5) * 48;
          const v = (y + chance(y, x, i + 110) - 0.5) * 32;
          if (flagstone(u, v).joint < 2) tuft(g, u, v + 1, 4 + chance(x, y, i + 140) * 5, x + i);
        }
      if (map.areas.some(({ ground, shape }) => ground === 'reeds' && distance(shape, x, y) <= 0))
        for (let i = 0; i < 12; i++)
          tuft(g, (x - 0.5 + i / 12) * 48, (y + chance(x, y, i + 60) - 0.3) * 32, 20 + chance(x, y, i) * 14, i);
    }
};

const tuft = (g: SKRSContext2D, x: number, y: number, high: number, pick: number) => {
  g.lineWidth = high > 14 ? 2 : 1.2;
  for (let i = -1; i <= 1; i++) {
    g.strokeStyle = blades[(pick + i + 4) % blades.length] ?? '#6f9440';
    g.beginPath();
    g.moveTo(x + i, y);
    g.quadraticCurveTo(x + i * 1.6, y - high * 0.6, x + i * (2 + high * 0.22), y - high + Math.abs(i) * high * 0.2);
    g.stroke();
  }
};

const flower = (g: SKRSContext2D, x: number, y: number, pick: number) => {
  tuft(g, x, y, 6, pick);
  g.fillStyle = flowers[pick % flowers.length] ?? '#f4e9c0';
  for (const [dx, dy] of [
    [-2, -6],
    [2, -7],
    [0, -9],
  ] as const) {
    g.beginPath();
    g.arc(x + dx, y + dy, 1.7, 0, 7);
    g.fill();
  }
};

const pebble = (g: SKRSContext2D, x: number, y: number, size: number) => {
  g.fillStyle = 'rgba(30,20,20,.35)';
  g.beginPath();
  g.ellipse(x + 0.8, y + 0.9, size * 1.2, size * 0.8, 0, 0, 7);
  g.fill();
  g.fillStyle = pebbles[Math.floor(size * 7) % pebbles.length] ?? '#a8a08c';
  g.beginPath();
  g.ellipse(x, y, size * 1.2, size * 0.8, 0, 0, 7);
  g.fill();
};
