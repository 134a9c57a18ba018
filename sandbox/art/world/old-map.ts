import { createCanvas } from '@napi-rs/canvas';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, fileJob, picture } from '../kit/job';
import { draw } from '../kit/paint';
import { cellHeight, cellWidth } from './land/ground';

/** A small yard in the older map format: a file that starts with its size, one with walls, tiles of 12 x 12 cells. */
const yard = { file: 'yard', width: 24, height: 24, door: { x: 12, y: 6, number: 7 } };

const bytesOfCell = 12;
/** Cells along each side of a tile. */
const tileCells = 12;

const gridFile = () => {
  const bytes = Buffer.alloc(4 + yard.width * yard.height * bytesOfCell);
  bytes.writeUInt16LE(yard.width, 0);
  bytes.writeUInt16LE(yard.height, 2);
  return bytes;
};

/** 0 is free, 1 a wall, anything else the number of a door. A wall with one door runs across the yard. */
const yardMatrix = (): number[][] => {
  const { width, height, door } = yard;
  return Array.from({ length: height }, (_, y) =>
    Array.from({ length: width }, (_, x) => {
      if (x === door.x && y === door.y) return door.number;
      const isEdge = x === 0 || y === 0 || x === width - 1 || y === height - 1;
      return isEdge || y === door.y ? 1 : 0;
    }),
  );
};

const cellColor = (cell: number, x: number, y: number) => {
  if (cell === 1) return '#5c5448';
  if (cell !== 0) return '#8e3226';
  return (x + y) % 2 ? '#9a8f78' : '#948972';
};

const tile = (row: number, column: number) => {
  const canvas = createCanvas(tileCells * cellWidth, tileCells * cellHeight);
  const g = canvas.getContext('2d');
  const matrix = yardMatrix();
  for (let y = 0; y < tileCells; y++)
    for (let x = 0; x < tileCells; x++) {
      const cell = matrix[row * tileCells + y]?.[column * tileCells + x] ?? 1;
      g.fillStyle = cellColor(cell, x, y);
      g.fillRect(x * cellWidth, y * cellHeight, cellWidth, cellHeight);
    }
  return canvas;
};

export const jobs: readonly ArtJob[] = [
  fileJob(`data/mapdata/mapbin/${yard.file}.bin`, gridFile),
  fileJob(`data/mapdata/matrix/${yard.file}matrix.txt`, () => `var matrix = ${JSON.stringify(yardMatrix())};`),
  ...[0, 1].flatMap((row) =>
    [0, 1].map((column) => picture(`data/map/${yard.file}/00${row}000${column}.png`, () => tile(row, column))),
  ),
];

/** Minimap 10028, the only one that the client takes from a sheet of its own. */
export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/mmap10',
    first: 28,
    last: 28,
    framesPerSheet: 1,
    options: { trim: false },
    draw: () => ({
      canvas: draw(288, 192, (g) => {
        for (const row of [0, 1])
          for (const column of [0, 1]) g.drawImage(tile(row, column), column * 144, row * 96, 144, 96);
      }),
    }),
  },
];
