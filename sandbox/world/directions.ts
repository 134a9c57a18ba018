import type { Cell } from '../data/maps';

/** The x and y of one step in each direction. Directions are numbered clockwise from up. */
const DIRECTION_OFFSETS = [
  [0, -1],
  [1, -1],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
] as const;
export const DIRECTION_COUNT = DIRECTION_OFFSETS.length;
export const DOWN = 4;

/** After a full turn the eight directions begin again. */
const DIRECTION_MASK = 7;

/** The direction after a clockwise turn by so many eighths of a circle. */
export const turnClockwise = (dir: number, eighths: number) => (dir + eighths) & DIRECTION_MASK;

/** The cell that lies so many steps away in a direction. */
export function cellAhead({ x, y }: Cell, dir: number, steps = 1): Cell {
  const [dx, dy] = DIRECTION_OFFSETS[dir & DIRECTION_MASK] ?? [0, 0];
  return { x: x + dx * steps, y: y + dy * steps };
}

/** Number of steps from one cell to the other; a diagonal step counts as one. */
export const distance = (a: Cell, b: Cell) => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y));

/** The direction from one cell to another; down when they are the same. */
export function directionTo(from: Cell, to: Cell): number {
  const dir = DIRECTION_OFFSETS.findIndex(
    ([dx, dy]) => dx === Math.sign(to.x - from.x) && dy === Math.sign(to.y - from.y),
  );
  return dir < 0 ? DOWN : dir;
}
