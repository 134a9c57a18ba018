import { Config } from '../../defs/config';
import type { Cell } from './directions';
import { getMovePoint } from './grid';

/** Rows by y, cells by x: 0 walkable, 1 blocked, any other value a door with that number. */
export type WalkMatrix = number[][];

export const WALKABLE = 0;
export const BLOCKED = 1;

const isDoor = (value: number | undefined): value is number =>
  value !== undefined && value !== WALKABLE && value !== BLOCKED;

/** Whether a cell may be entered. The outermost cells of a map are always blocked. */
export function pointlegality(matrix: WalkMatrix | null | undefined, { x, y }: Cell) {
  const row = matrix?.[y];
  if (!matrix || !row || x <= 0 || y <= 0 || x >= row.length - 1 || y >= matrix.length - 1) return false;
  return row[x] !== BLOCKED;
}

/** What the map says about a step. */
export interface StepResult {
  free: boolean;
  /** A closed door on the way. The server should be asked to open it, whatever the caller does with `free`. */
  door?: { cell: Cell; number: number };
}

/** Tests whether the map itself allows a step of one to three cells. */
export function testStep(
  matrix: WalkMatrix | null | undefined,
  cell: Cell,
  direction: number,
  steps: number,
  isDoorOpen: boolean,
): StepResult {
  if (!matrix || ![1, 2, 3].includes(steps)) return { free: false };
  const cells = Array.from({ length: steps }, (_none, index) => getMovePoint(cell, direction, index + 1));
  const free = cells.every((pathCell) => pointlegality(matrix, pathCell));
  const goal = getMovePoint(cell, direction, steps);
  const doorNumber = matrix[goal.y]?.[goal.x];
  // A ride, which is a step of three cells, never asks for a door to open.
  if (steps === 3 || isDoorOpen || !isDoor(doorNumber)) return { free };
  return { free, door: { cell: goal, number: doorNumber } };
}

/** Writes values into the matrix. Cells outside the map are skipped. */
function setCells(matrix: WalkMatrix, cells: Iterable<readonly [x: number, y: number, value: number]>) {
  for (const [x, y, value] of cells) {
    const row = matrix[y];
    if (row && x >= 0 && x < row.length) row[x] = value;
  }
}

const isInMatrix = (matrix: WalkMatrix, x: number, y: number) => matrix[y]?.[x] !== undefined;

/** Frees the cells around a door that the server has opened. Returns whether the door lies on this map. */
export function openDoorCells(matrix: WalkMatrix, x: number, y: number) {
  if (!isInMatrix(matrix, x, y)) return false;
  // Columns and rows of the nine cells, counted from the door. Its own column and row stay as they are.
  const offsets = [-2, -1, 1];
  const cellsAround = offsets.flatMap((dy) => offsets.map((dx) => [x + dx, y + dy, WALKABLE] as const));
  const cellsWithoutDoors = cellsAround.filter(([cellX, cellY]) => !isDoor(matrix[cellY]?.[cellX]));
  setCells(matrix, cellsWithoutDoors);
  return true;
}

/** Cells of a castle gate, relative to its own cell. Those marked `leaf` stay blocked by the open gate. */
const DOOR_CELLS: readonly (readonly [dx: number, dy: number, leaf?: 'leaf'])[] = [
  [0, 0],
  [0, -1],
  [0, -2, 'leaf'],
  [1, -1, 'leaf'],
  [1, -2, 'leaf'],
  [-1, -1],
  [-1, 0],
  [-1, 1],
  [-2, 0],
];

/** Blocks the cells of a castle gate if it is closed, and frees them if it is open or broken. */
export function applyDoorState(matrix: WalkMatrix | null | undefined, x: number, y: number, doorState: number) {
  if (!matrix || !isInMatrix(matrix, x, y)) return;
  const cells = DOOR_CELLS.map(([dx, dy, leaf]) => {
    // Where the leaf of an open gate stands, nobody can pass.
    const isBlocked = doorState === Config.dsClose || (doorState === Config.dsOpen && leaf === 'leaf');
    return [x + dx, y + dy, isBlocked ? BLOCKED : WALKABLE] as const;
  });
  setCells(matrix, cells);
}
