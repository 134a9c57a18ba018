import { OBJECT_Type } from '../../defs/enums';
import { type Cell, unitStepOf } from './directions';

/** Width and height of a cell in pixels. */
export const grid_x = 48;
export const grid_y = 32;

/** Position of a cell on the map layer, in pixels. */
export const cellToPixels = ({ x, y }: Cell) => ({ x: grid_x * x, y: -grid_y * y });

/**
 * The cell `count` steps along a direction. Beyond the top or left edge of the map, it is a cell on that edge; for an
 * invalid direction, the corner (0, 0). Nobody can enter these cells.
 */
export function getMovePoint(cell: Cell, direction: number, count: number): Cell {
  const unitStep = unitStepOf(direction);
  if (!unitStep) return { x: 0, y: 0 };
  return { x: Math.max(0, cell.x + unitStep.x * count), y: Math.max(0, cell.y + unitStep.y * count) };
}

/** The neighbouring cell behind someone who faces `direction`. */
export function cellBehind({ x, y }: Cell, direction: number): Cell {
  const unitStep = unitStepOf(direction) ?? { x: 0, y: 0 };
  return { x: x - unitStep.x, y: y - unitStep.y };
}

/** @public */
export const getNextPoint = (x: number, y: number, direction: number) => cellBehind({ x, y }, direction);

/** Whether a cell lies within `range` cells in a direction; a diagonal covers its whole square. */
export function checkAttackDirObjOnRange(direction: number, from: Cell, to: Cell, range: number) {
  const unitStep = unitStepOf(direction);
  if (!unitStep) return false;
  // Tests one coordinate. `axisStep` is its part of the unit step: -1, 0 or 1.
  const isInRange = (axisStep: number, distance: number) => {
    if (axisStep === 0) return distance === 0;
    const distanceAhead = axisStep * distance;
    return distanceAhead > 0 && distanceAhead <= range;
  };
  return isInRange(unitStep.x, to.x - from.x) && isInRange(unitStep.y, to.y - from.y);
}

/** The point on the line from `start` to `end` after `partIndex` of `partCount` equal parts. */
export function equalcoordinate(start: Cell, end: Cell, partCount: number, partIndex: number): Cell {
  return {
    x: start.x + (partIndex * (end.x - start.x)) / partCount,
    y: start.y + (partIndex * (end.y - start.y)) / partCount,
  };
}

/**
 * From its middle frame on, a step is measured from its goal instead of its start. These numbers shift that frame in each
 * direction.
 */
const MIDDLE_FRAME_OFFSET = [0, 2, 0, -2, -1, -2, 0, 2];

/**
 * How far from a cell a stepping actor is drawn, in pixels (y down): from the start in the first part of the step, from
 * the goal in the second. The step covers `steps` cells and is at frame `frame` of `frameCount`.
 */
export function moveshift(direction: number, steps: number, frame: number, frameCount: number): Cell {
  const unitStep = unitStepOf(direction) ?? { x: 0, y: 0 };
  const shownFrame = Math.min(frame, frameCount);
  // In some directions, the second part begins a little earlier or later.
  const middleOffset = frameCount >= 6 ? (MIDDLE_FRAME_OFFSET[direction] ?? 0) : 0;
  const isFirstPart = shownFrame < frameCount / 2 + middleOffset;
  const progress = (isFirstPart ? shownFrame : shownFrame - frameCount) / frameCount;
  // The distance is rounded before it gets its sign, so that opposite directions mirror each other.
  const axisShift = (axisStep: number, cellPixels: number) => {
    const pixels = Math.round(Math.abs(axisStep * progress * cellPixels * steps));
    return axisStep * progress < 0 ? 0 - pixels : pixels;
  };
  return { x: axisShift(unitStep.x, grid_x), y: axisShift(unitStep.y, grid_y) };
}

/**
 * Where to draw a stepping actor, in pixels (y down). `shift` is the result of `moveshift`. An axis along which he does
 * not move gives 0: leave that coordinate alone.
 */
export function movestep(direction: number, start: Cell, shift: Cell, steps: number): Cell {
  const unitStep = unitStepOf(direction) ?? { x: 0, y: 0 };
  const axisPosition = (axisStep: number, startCell: number, axisShift: number, cellPixels: number) => {
    if (axisStep === 0) return 0;
    // In the second part of the step, the shift leads back from the goal, against the direction of the step.
    const isMeasuredFromStart = axisStep * axisShift > 0;
    const goalCell = startCell + steps * axisStep;
    return cellPixels * (isMeasuredFromStart ? startCell : goalCell) + axisShift;
  };
  return {
    x: axisPosition(unitStep.x, start.x, shift.x, grid_x),
    y: axisPosition(unitStep.y, start.y, shift.y, grid_y),
  };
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
export function moverule(
  stepTests: StepTests,
  cell: Cell,
  direction: number,
  steps: number,
): Cell | [Cell, true] | false {
  const isMapFree = stepTests.CanMove(cell, direction, steps);
  if (stepTests.isWayFree(cell, direction, steps)) {
    // In a safe zone, a run may count as free whoever is in the way. Its first cell is therefore tested by itself.
    const isNextCellFree = steps === 1 || stepTests.isWayFree(cell, direction, 1, steps);
    return isMapFree && isNextCellFree ? getMovePoint(cell, direction, steps) : false;
  }
  if ((steps !== 2 && steps !== 3) || !stepTests.isWayFree(cell, direction, 1, steps)) return false;
  // A run that ends at a wall may still have a free first cell.
  const canWalk = isMapFree || stepTests.CanMove(cell, direction, 1);
  return canWalk ? [getMovePoint(cell, direction, 1), true] : false;
}

/**
 * Where a charge of `steps` cells ends, or false. `neighbourType` is the type of the actor on the next cell: an NPC stops
 * the charge, monsters and players are pushed.
 */
export function canUseYeMan(
  stepTests: Pick<StepTests, 'CanMove'>,
  neighbourType: OBJECT_Type | undefined,
  cell: Cell,
  direction: number,
  steps: number,
): Cell | false {
  const isFree = stepTests.CanMove(cell, direction, steps) && neighbourType !== OBJECT_Type.NPC;
  return isFree ? getMovePoint(cell, direction, steps) : false;
}
