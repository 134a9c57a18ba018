import { AStart } from '../world/map/a-start';
import type { Cell } from '../world/map/directions';
import { cellBehind } from '../world/map/grid';

/** Distance of two cells in a straight line, in cells. */
export const distance = (a: Cell, b: Cell) => Math.hypot(a.x - b.x, a.y - b.y);

/** Whether nothing of the map itself blocks a cell. */
export const isWalkable = ({ x, y }: Cell) => AStart.cur_matx?.[y]?.[x] === 0;

/** The eight cells around one. */
export const neighbours = (cell: Cell) => [0, 1, 2, 3, 4, 5, 6, 7].map((dir) => cellBehind(cell, dir));
