import type { SKRSContext2D } from '@napi-rs/canvas';
import { distanceToShape, type GameMap } from '../../../data/maps';
import { FULL_CIRCLE } from '../../kit/paint';
import { CELL_HEIGHT, CELL_WIDTH, findPavingStone, type Region } from './ground';
import { randomAt } from './noise';

const grassColors = ['#6f9440', '#86a84a', '#4a6a2c', '#9ab458'];
const flowerColors = ['#f4e9c0', '#e8c23c', '#d8705a', '#b08ad8'];
const pebbleColors = ['#a8a08c', '#8a8272', '#c0b49a'];

/** The most tufts, flowers or pebbles in a cell. */
const DETAILS_PER_CELL = 7;
const TUFTS_PER_PAVED_CELL = 26;
const REEDS_PER_CELL = 12;

/** Draws small plants and pebbles on the ground of a region, always the same ones in the same cell. */
export const drawPlants = (g: SKRSContext2D, map: GameMap, { left, top, width, height }: Region) => {
  const firstColumn = Math.floor(left / CELL_WIDTH) - 1;
  const lastColumn = Math.ceil((left + width) / CELL_WIDTH) + 1;
  const firstRow = Math.floor(top / CELL_HEIGHT) - 1;
  const lastRow = Math.ceil((top + height) / CELL_HEIGHT) + 2;
  for (let row = firstRow; row <= lastRow; row++)
    for (let column = firstColumn; column <= lastColumn; column++) {
      drawGroundDetails(g, map, column, row);
      drawGrassBetweenStones(g, map, column, row);
      drawReeds(g, map, column, row);
    }
};

/**
 * Tufts and flowers in the grass, pebbles on roads and sand. Here and below, each `randomAt` has a third argument of its
 * own, so that the random numbers of a cell don't depend on one another.
 */
const drawGroundDetails = (g: SKRSContext2D, map: GameMap, column: number, row: number) => {
  for (let i = 0; i < DETAILS_PER_CELL; i++) {
    const cellX = column + randomAt(column, row, i) - 0.5;
    const cellY = row + randomAt(row, column, i + 20) - 0.5;
    const roll = randomAt(column, row, i + 40);
    // The edge of a ground is ragged, so what lies close to it counts as part of it.
    const ground = map.areas.findLast(({ shape }) => distanceToShape(shape, cellX, cellY) < 0.35)?.ground;
    const isGrass = ground === undefined;
    const isStony = ground === 'road' || ground === 'sand';
    const x = cellX * CELL_WIDTH;
    const y = cellY * CELL_HEIGHT;
    if (isGrass && roll < 0.5) drawGrassTuft(g, x, y, 4 + roll * 7, column + i);
    if (isGrass && roll > 0.985) drawFlower(g, x, y, column + row);
    if (isStony && roll < 0.22) drawPebble(g, x, y, 1 + roll * 9);
  }
};

/** Grass between the outermost stones of a pavement. */
const drawGrassBetweenStones = (g: SKRSContext2D, map: GameMap, column: number, row: number) => {
  const isPavementEdge = map.areas.some(
    ({ ground, shape }) => ground === 'paving' && Math.abs(distanceToShape(shape, column, row)) < 1.1,
  );
  if (!isPavementEdge) return;
  for (let i = 0; i < TUFTS_PER_PAVED_CELL; i++) {
    const x = (column + randomAt(column, row, i + 80) - 0.5) * CELL_WIDTH;
    const y = (row + randomAt(row, column, i + 110) - 0.5) * CELL_HEIGHT;
    if (findPavingStone(x, y).jointDistance < 2)
      drawGrassTuft(g, x, y + 1, 4 + randomAt(column, row, i + 140) * 5, column + i);
  }
};

/** Reeds are high enough to hide people. */
const drawReeds = (g: SKRSContext2D, map: GameMap, column: number, row: number) => {
  if (!map.areas.some(({ ground, shape }) => ground === 'reeds' && distanceToShape(shape, column, row) <= 0)) return;
  for (let i = 0; i < REEDS_PER_CELL; i++) {
    const x = (column - 0.5 + i / REEDS_PER_CELL) * CELL_WIDTH;
    const y = (row + randomAt(column, row, i + 60) - 0.3) * CELL_HEIGHT;
    drawGrassTuft(g, x, y, 20 + randomAt(column, row, i) * 14, i);
  }
};

const drawGrassTuft = (g: SKRSContext2D, x: number, y: number, height: number, colorIndex: number) => {
  g.lineWidth = height > 14 ? 2 : 1.2;
  for (let i = -1; i <= 1; i++) {
    g.strokeStyle = grassColors[(colorIndex + i + 4) % grassColors.length] ?? '#6f9440';
    g.beginPath();
    g.moveTo(x + i, y);
    g.quadraticCurveTo(
      x + i * 1.6,
      y - height * 0.6,
      x + i * (2 + height * 0.22),
      y - height + Math.abs(i) * height * 0.2,
    );
    g.stroke();
  }
};

const drawFlower = (g: SKRSContext2D, x: number, y: number, colorIndex: number) => {
  drawGrassTuft(g, x, y, 6, colorIndex);
  g.fillStyle = flowerColors[colorIndex % flowerColors.length] ?? '#f4e9c0';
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

const drawPebble = (g: SKRSContext2D, x: number, y: number, radius: number) => {
  g.fillStyle = 'rgba(30,20,20,.35)';
  g.beginPath();
  g.ellipse(x + 0.8, y + 0.9, radius * 1.2, radius * 0.8, 0, 0, FULL_CIRCLE);
  g.fill();
  // The radius differs from pebble to pebble, so it can choose the colour too.
  g.fillStyle = pebbleColors[Math.floor(radius * 7) % pebbleColors.length] ?? '#a8a08c';
  g.beginPath();
  g.ellipse(x, y, radius * 1.2, radius * 0.8, 0, 0, FULL_CIRCLE);
  g.fill();
};
