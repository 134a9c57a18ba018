import type { SKRSContext2D } from '@napi-rs/canvas';
import { distanceToShape, type GameMap } from '../../../data/maps';
import { FULL_CIRCLE } from '../../kit/paint';
import { cellHeight, cellWidth, flagstone, type Region } from './ground';
import { chance } from './noise';

const blades = ['#6f9440', '#86a84a', '#4a6a2c', '#9ab458'];
const flowers = ['#f4e9c0', '#e8c23c', '#d8705a', '#b08ad8'];
const pebbles = ['#a8a08c', '#8a8272', '#c0b49a'];

/** Small growth on the open ground, always the same for the same cell. */
export const plant = (g: SKRSContext2D, map: GameMap, { left, top, width, height }: Region) => {
  const firstColumn = Math.floor(left / cellWidth) - 1;
  const lastColumn = Math.ceil((left + width) / cellWidth) + 1;
  const firstRow = Math.floor(top / cellHeight) - 1;
  const lastRow = Math.ceil((top + height) / cellHeight) + 2;
  for (let row = firstRow; row <= lastRow; row++)
    for (let column = firstColumn; column <= lastColumn; column++) {
      scatter(g, map, column, row);
      growBetweenStones(g, map, column, row);
      growReeds(g, map, column, row);
    }
};

/** Tufts and flowers in the grass, pebbles on roads and sand. */
const scatter = (g: SKRSContext2D, map: GameMap, column: number, row: number) => {
  for (let i = 0; i < 7; i++) {
    const cellX = column + chance(column, row, i) - 0.5;
    const cellY = row + chance(row, column, i + 20) - 0.5;
    const kind = chance(column, row, i + 40);
    const ground = map.areas.findLast(({ shape }) => distanceToShape(shape, cellX, cellY) < 0.35)?.ground;
    const isGrass = ground === undefined;
    const isStony = ground === 'road' || ground === 'sand';
    const x = cellX * cellWidth;
    const y = cellY * cellHeight;
    if (isGrass && kind < 0.5) tuft(g, x, y, 4 + kind * 7, column + i);
    if (isGrass && kind > 0.985) flower(g, x, y, column + row);
    if (isStony && kind < 0.22) pebble(g, x, y, 1 + kind * 9);
  }
};

/** Grass between the outermost stones of a pavement. */
const growBetweenStones = (g: SKRSContext2D, map: GameMap, column: number, row: number) => {
  const isEdge = map.areas.some(
    ({ ground, shape }) => ground === 'paving' && Math.abs(distanceToShape(shape, column, row)) < 1.1,
  );
  if (!isEdge) return;
  for (let i = 0; i < 26; i++) {
    const x = (column + chance(column, row, i + 80) - 0.5) * cellWidth;
    const y = (row + chance(row, column, i + 110) - 0.5) * cellHeight;
    if (flagstone(x, y).joint < 2) tuft(g, x, y + 1, 4 + chance(column, row, i + 140) * 5, column + i);
  }
};

/** Reeds are high enough to hide people. */
const growReeds = (g: SKRSContext2D, map: GameMap, column: number, row: number) => {
  if (!map.areas.some(({ ground, shape }) => ground === 'reeds' && distanceToShape(shape, column, row) <= 0)) return;
  for (let i = 0; i < 12; i++) {
    const x = (column - 0.5 + i / 12) * cellWidth;
    const y = (row + chance(column, row, i + 60) - 0.3) * cellHeight;
    tuft(g, x, y, 20 + chance(column, row, i) * 14, i);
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
    g.arc(x + dx, y + dy, 1.7, 0, FULL_CIRCLE);
    g.fill();
  }
};

const pebble = (g: SKRSContext2D, x: number, y: number, size: number) => {
  g.fillStyle = 'rgba(30,20,20,.35)';
  g.beginPath();
  g.ellipse(x + 0.8, y + 0.9, size * 1.2, size * 0.8, 0, 0, FULL_CIRCLE);
  g.fill();
  g.fillStyle = pebbles[Math.floor(size * 7) % pebbles.length] ?? '#a8a08c';
  g.beginPath();
  g.ellipse(x, y, size * 1.2, size * 0.8, 0, 0, FULL_CIRCLE);
  g.fill();
};
