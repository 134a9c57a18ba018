import { AStart } from './a-start';
import type { Cell } from './directions';
import { cellBehind } from './grid';
import { WALKABLE } from './walk-matrix';

/** Whether the map itself leaves a cell free. Actors are ignored. */
export const isWalkable = ({ x, y }: Cell) => AStart.cur_matx?.[y]?.[x] === WALKABLE;

/** The eight cells around a cell. */
export const neighbourCells = (cell: Cell) => [0, 1, 2, 3, 4, 5, 6, 7].map((dir) => cellBehind(cell, dir));
