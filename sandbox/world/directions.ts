import type { Cell } from '../data/maps';

const STEPS = [
  [0, -1],
  [1, -1],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
] as const;

/** The cell that lies so many steps away in a direction. */
export function ahead({ x, y }: Cell, dir: number, steps = 1): Cell {
  const [dx, dy] = STEPS[dir & 7] ?? [0, 0];
  return { x: x + dx * steps, y: y + dy * steps };
}

/** Number of steps from one cell to the other; a diagonal step counts as one. */
export const distance = (a: Cell, b: Cell) => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y));

/** The direction from one cell to another; down when they are the same. */
export function towards(from: Cell, to: Cell): number {
  const dir = STEPS.findIndex(([dx, dy]) => dx === Math.sign(to.x - from.x) && dy === Math.sign(to.y - from.y));
  return dir < 0 ? 4 : dir;
}
