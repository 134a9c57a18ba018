import { createCanvas } from '@napi-rs/canvas';
import type { ImageSet } from '../kit/image-set';
import { type ArtJob, fileJob, pictureJob } from '../kit/job';
import { renderCanvas } from '../kit/paint';
import { CELL_HEIGHT, CELL_WIDTH } from './land/ground';

/** A small yard in the older map format: a file that starts with its size, one with walls, tiles of 12 x 12 cells. */
const yard = { file: 'yard', width: 24, height: 24, door: { x: 12, y: 6, number: 7 } };

/** The file's width and height, two bytes each. */
const HEADER_BYTES = 4;
const BYTES_PER_CELL = 12;
/** Cells along each side of a tile. */
const CELLS_PER_TILE_SIDE = 12;

/** The client only reads the size from this file, so the cells stay empty. */
const encodeGridFile = () => {
  const bytes = Buffer.alloc(HEADER_BYTES + yard.width * yard.height * BYTES_PER_CELL);
  bytes.writeUInt16LE(yard.width, 0);
  bytes.writeUInt16LE(yard.height, 2);
  return bytes;
};

const FREE_CELL = 0;
const WALL_CELL = 1;

/** The cells of the yard: `FREE_CELL`, `WALL_CELL` or a door's number. A wall with one door runs across the yard. */
const createYardMatrix = (): number[][] => {
  const { width, height, door } = yard;
  return Array.from({ length: height }, (_, y) =>
    Array.from({ length: width }, (_, x) => {
      if (x === door.x && y === door.y) return door.number;
      const isEdge = x === 0 || y === 0 || x === width - 1 || y === height - 1;
      return isEdge || y === door.y ? WALL_CELL : FREE_CELL;
    }),
  );
};

const getCellColor = (cell: number, x: number, y: number) => {
  if (cell === WALL_CELL) return '#5c5448';
  const isDoor = cell !== FREE_CELL;
  if (isDoor) return '#8e3226';
  return (x + y) % 2 ? '#9a8f78' : '#948972';
};

const renderTile = (row: number, column: number) => {
  const canvas = createCanvas(CELLS_PER_TILE_SIDE * CELL_WIDTH, CELLS_PER_TILE_SIDE * CELL_HEIGHT);
  const g = canvas.getContext('2d');
  const matrix = createYardMatrix();
  for (let y = 0; y < CELLS_PER_TILE_SIDE; y++)
    for (let x = 0; x < CELLS_PER_TILE_SIDE; x++) {
      const cell = matrix[row * CELLS_PER_TILE_SIDE + y]?.[column * CELLS_PER_TILE_SIDE + x] ?? WALL_CELL;
      g.fillStyle = getCellColor(cell, x, y);
      g.fillRect(x * CELL_WIDTH, y * CELL_HEIGHT, CELL_WIDTH, CELL_HEIGHT);
    }
  return canvas;
};

export const jobs: readonly ArtJob[] = [
  fileJob(`data/mapdata/mapbin/${yard.file}.bin`, encodeGridFile),
  fileJob(`data/mapdata/matrix/${yard.file}matrix.txt`, () => `var matrix = ${JSON.stringify(createYardMatrix())};`),
  ...[0, 1].flatMap((row) =>
    [0, 1].map((column) => pictureJob(`data/map/${yard.file}/00${row}000${column}.png`, () => renderTile(row, column))),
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
      canvas: renderCanvas(288, 192, (g) => {
        for (const row of [0, 1])
          for (const column of [0, 1]) g.drawImage(renderTile(row, column), column * 144, row * 96, 144, 96);
      }),
    }),
  },
];
