import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { ObjectRole } from '../actors/object-role';
import { type Cell, isSameCell } from '../map/directions';
import { getMovePoint } from '../map/grid';
import { is_in_safezone } from '../map/safe-zone';
import { object_list } from './object-list';

const { MONSTER, NPC, PLAYER } = OBJECT_Type;

/** Whether a run may pass through actors of this type. */
export function boCanAcross(type: number) {
  return (
    (type === NPC && !Config.g_boNoAcrossNpc) ||
    (type === MONSTER && !Config.g_boNoAcrossMon) ||
    (type === PLAYER && !Config.g_boNoAcrossHuman)
  );
}

/** Whether an actor stands on a cell or steps onto it. */
export const occupiesCell = ({ grid, target_pos }: ObjectRole, cell: Cell) =>
  isSameCell(grid, cell) || isSameCell(target_pos, cell);
/** The next `count` cells in a direction. */
const cellsAhead = (cell: Cell, dir: number, count: number) =>
  Array.from({ length: count }, (_none, index) => getMovePoint(cell, dir, index + 1));

/**
 * Whether no actor stands on the next `steps` cells. A run may pass through actors if the server allows it. To test only
 * the first cell of a run, give its length as `runSteps`.
 */
export function isWayFree(cell: Cell, dir: number, steps: number, runSteps?: number): boolean {
  if (steps < 1 || steps > 3) return false;
  const isRun = steps !== 1;
  const isStartOfRun = runSteps !== undefined && runSteps !== 1;
  const pathCells = cellsAhead(cell, dir, 3);
  const [, secondCell] = pathCells;
  // With this setting, players may run through everyone in a safe zone.
  if (isRun && Config.g_boIsSafeRun && secondCell && is_in_safezone(cell) && is_in_safezone(secondCell)) return true;
  const isCellFree = pathCells.map(() => true);
  for (const actor of object_list) {
    if (actor.isMe || actor.is_die) continue;
    for (const [index, pathCell] of pathCells.entries()) {
      if (!occupiesCell(actor, pathCell)) continue;
      const isPartOfRun = isRun || (index === 0 && isStartOfRun);
      // With several actors on one cell the last one decides.
      isCellFree[index] = isPartOfRun && boCanAcross(actor.type);
    }
  }
  return isCellFree.slice(0, steps).every(Boolean);
}

// Values of `stepState`. Each is one more than the number of cells that such a step covers.
const WALK_STATE = 2;
const RUN_STATE = 3;
const RIDE_STATE = 4;

/** @public */
export const hasobstacle = (...args: Parameters<typeof isWayFree>) => isWayFree(...args);

/** Whether an actor stands in the way. `stepState` is one more than the cells: 2 for a walk, 3 a run, 4 a ride. */
export function has2obstacle(cell: Cell, dir: number, stepState: number): boolean {
  // With this setting, nobody is in the way in a safe zone.
  if (Config.g_boIsSafeRun && is_in_safezone(getMovePoint(cell, dir, stepState - 1))) return false;
  if (stepState < WALK_STATE || stepState > RIDE_STATE) return false;
  const pathCells = cellsAhead(cell, dir, stepState - 1);
  // Automatic hunting never runs through actors.
  const canCrossActors = stepState === RUN_STATE && !Config.autohookstate;
  return object_list.some((actor) => {
    if (actor.isMe || actor.is_die || (canCrossActors && boCanAcross(actor.type))) return false;
    return pathCells.some((pathCell) => occupiesCell(actor, pathCell));
  });
}

/** Returns the living actor on the next cell. */
export function hasobstacleID(cell: Cell, dir: number): ObjectRole | null {
  const nextCell = getMovePoint(cell, dir, 1);
  return object_list.find((actor) => !actor.isMe && !actor.is_die && isSameCell(actor.grid, nextCell)) ?? null;
}
