import { createCanvas } from '@napi-rs/canvas';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, file, picture } from '../kit/job';
import { draw } from '../kit/paint';

/** A small yard in the older map format: a file that starts with its size, one with walls, tiles of 12 x 12 cells. */
const yard = { file: 'yard', width: 24, height: 24, door: { x: 12, y: 6, number: 7 } };

const bytesOfCell = 12;

const grid = () => {
  const bytes = Buffer.alloc(4 + yard.width * yard.height * bytesOfCell);
  bytes.writeUInt16LE(yard.width, 0);
  bytes.writeUInt16LE(yard.height, 2);
  return bytes;
};

/** 0 is free, 1 a wall, anything else the number of a door. A wall with one door runs across the yard. */
const yardMatrix = (): number[][] =>
  Array.from({ length: yard.height }, (_, y) =>
    Array.from({ length: yard.width }, (_, x) => {
      if (x === yard.door.x && y === yard.door.y) return yard.door.number;
      return y === yard.door.y || x === 0 || y === 0 || x === yard.width - 1 || y === yard.height - 1 ? 1 : 0;
    }),
  );

const tile = (row: number, column: number) => {
  const canvas = createCanvas(576, 384);
  const g = canvas.getContext('2d');
  const matrix = yardMatrix();
  for (let y = 0; y < 12; y++)
    for (let x = 0; x < 12; x++) {
      const cell = matrix[row * 12 + y]?.[column * 12 + x] ?? 1;
      g.fillStyle = cell === 1 ? '#5c5448' : cell === 0 ? ((x + y) % 2 ? '#9a8f78' : '#948972') : '#8e3226';
      g.fillRect(x * 48, y * 32, 48, 32);
    }
  return canvas;
};

export const jobs: readonly ArtJob[] = [
  file(`data/mapdata/mapbin/${yard.file}.bin`, grid),
  file(`data/mapdata/matrix/${yard.file}matrix.txt`, () => `var matrix = ${JSON.stringify(yardMatrix())};`),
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
    step: 1,
    options: { trim: false },
    draw: () => ({
      canvas: draw(288, 192, (g) => {
        for (const row of [0, 1])
          for (const column of [0, 1]) g.drawImage(tile(row, column), column * 144, row * 96, 144, 96);
      }),
    }),
  },
];
