import { OBJECT_Type } from '../../defs/enums';
import { type Cell, stepOf } from './directions';

/** Width and height of a cell in pixels. */
export const grid_x = 48;
export const grid_y = 32;

/** Position of a cell on the map layer, in pixels. */
export const pointOf = ({ x, y }: Cell) => ({ x: grid_x * x, y: -grid_y * y });

/** The cell `count` steps along a direction, clamped to the map's top and left edge only. */
export function getMovePoint(cell: Cell, direction: number, count: number): Cell {
  const step = stepOf(direction);
  if (!step) return { x: 0, y: 0 };
  return { x: Math.max(0, cell.x + step.x * count), y: Math.max(0, cell.y + step.y * count) };
}

/** The neighbouring cell behind someone who faces `direction`. */
export function cellBehind({ x, y }: Cell, direction: number): Cell {
  const step = stepOf(direction) ?? { x: 0, y: 0 };
  return { x: x - step.x, y: y - step.y };
}

/** @public */
export const getNextPoint = (x: number, y: number, direction: number) => cellBehind({ x, y }, direction);

/** Whether a cell lies within `range` cells in a direction; a diagonal covers its whole square. */
export function checkAttackDirObjOnRange(direction: number, from: Cell, to: Cell, range: number) {
  const step = stepOf(direction);
  if (!step) return false;
  const reaches = (way: number, distance: number) => {
    if (way === 0) return distance === 0;
    const ahead = way * distance;
    return ahead > 0 && ahead <= range;
  };
  return reaches(step.x, to.x - from.x) && reaches(step.y, to.y - from.y);
}

/** Point `k` of `n` equal steps from `a` to `b`, which must differ in x. */
export function equalcoordinate(a: Cell, b: Cell, n: number, k: number): Cell {
  return { x: a.x + (k * (b.x - a.x)) / n, y: a.y + (k * (b.y - a.y)) / n };
}

/** Decides for each direction at which frame a step is measured from its goal instead of its start. */
const HALFWAY_BIAS = [0, 2, 0, -2, -1, -2, 0, 2];

/**
 * Pixel shift (y down) of an actor that moves `steps` cells, at frame `frame` of `frames`: from the start cell in the
 * first part of the step, back from the target cell in the second.
 */
export function moveshift(direction: number, steps: number, frame: number, frames: number): Cell {
  const step = stepOf(direction) ?? { x: 0, y: 0 };
  const shownFrame = Math.min(frame, frames);
  const bias = frames >= 6 ? (HALFWAY_BIAS[direction] ?? 0) : 0;
  const isFirstPart = shownFrame < frames / 2 + bias;
  const part = (isFirstPart ? shownFrame : shownFrame - frames) / frames;
  // The distance is rounded before it gets its sign, so that opposite directions mirror each other.
  const shift = (way: number, size: number) => {
    const pixels = Math.round(Math.abs(way * part * size * steps));
    return way * part < 0 ? 0 - pixels : pixels;
  };
  return { x: shift(step.x, grid_x), y: shift(step.y, grid_y) };
}

/** Pixel position (y down) of a stepping actor. An axis that does not move gives 0: leave that coordinate alone. */
export function movestep(direction: number, start: Cell, shift: Cell, steps: number): Cell {
  const step = stepOf(direction) ?? { x: 0, y: 0 };
  const place = (way: number, from: number, by: number, size: number) => {
    if (way === 0) return 0;
    const isMeasuredFromStart = way * by > 0;
    return size * (isMeasuredFromStart ? from : from + steps * way) + by;
  };
  return { x: place(step.x, start.x, shift.x, grid_x), y: place(step.y, start.y, shift.y, grid_y) };
}

/** The two tests of a step: one for the map (it may ask the server to open a door) and one for actors in the way. */
export interface StepTests {
  CanMove(cell: Cell, direction: number, steps: number): boolean;
  /** Whether no actor is in the way. With `runSteps`, actors that a run may cross do not count. */
  isWayFree(cell: Cell, direction: number, steps: number, runSteps?: number): boolean;
}

/**
 * Returns the cell to which the player may step, or false. If an actor blocks a run or a ride after the first cell,
 * that cell is returned together with `true`: the player only walks.
 */
export function moverule(tests: StepTests, cell: Cell, direction: number, steps: number): Cell | [Cell, true] | false {
  const mapFree = tests.CanMove(cell, direction, steps);
  if (tests.isWayFree(cell, direction, steps)) {
    const nextFree = steps === 1 || tests.isWayFree(cell, direction, 1, steps);
    return mapFree && nextFree ? getMovePoint(cell, direction, steps) : false;
  }
  if ((steps !== 2 && steps !== 3) || !tests.isWayFree(cell, direction, 1, steps)) return false;
  // A run that ends at a wall may still have a free first cell.
  const canWalk = mapFree || tests.CanMove(cell, direction, 1);
  return canWalk ? [getMovePoint(cell, direction, 1), true] : false;
}

/**
 * Where a charge of `steps` cells ends, or false. `neighbour` is the kind of the actor on the next cell: an NPC stops
 * the charge, monsters and players are pushed.
 */
export function canUseYeMan(
  tests: Pick<StepTests, 'CanMove'>,
  neighbour: OBJECT_Type | undefined,
  cell: Cell,
  direction: number,
  steps: number,
): Cell | false {
  const isFree = tests.CanMove(cell, direction, steps) && neighbour !== OBJECT_Type.NPC;
  return isFree ? getMovePoint(cell, direction, steps) : false;
}
