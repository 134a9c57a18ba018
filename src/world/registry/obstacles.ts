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

const standsOn = ({ grid, target_pos }: ObjectRole, cell: Cell) =>
  isSameCell(grid, cell) || isSameCell(target_pos, cell);
const cellsAhead = (cell: Cell, dir: number, count: number) =>
  Array.from({ length: count }, (_none, index) => getMovePoint(cell, dir, index + 1));

/** Whether no actor stands in the way. With `runSteps` above 1, one step may pass actors that a run may cross. */
export function isWayFree(cell: Cell, dir: number, steps: number, runSteps?: number): boolean {
  if (steps < 1 || steps > 3) return false;
  const isRun = steps !== 1;
  const beginsRun = runSteps !== undefined && runSteps !== 1;
  const way = cellsAhead(cell, dir, 3);
  const [, second] = way;
  if (isRun && Config.g_boIsSafeRun && second && is_in_safezone(cell) && is_in_safezone(second)) return true;
  const free = way.map(() => true);
  for (const actor of object_list) {
    if (actor.isMe || actor.is_die) continue;
    for (const [index, one] of way.entries()) {
      if (!standsOn(actor, one)) continue;
      const isPartOfRun = isRun || (index === 0 && beginsRun);
      // With several actors on one cell the last one decides.
      free[index] = isPartOfRun && boCanAcross(actor.type);
    }
  }
  return free.slice(0, steps).every(Boolean);
}

/** @public */
export const hasobstacle = (...way: Parameters<typeof isWayFree>) => isWayFree(...way);

/** Whether an actor stands in the way. `stepState`: 2 walks one cell, 3 runs two, 4 rides three. */
export function has2obstacle(cell: Cell, dir: number, stepState: number): boolean {
  if (Config.g_boIsSafeRun && is_in_safezone(getMovePoint(cell, dir, stepState - 1))) return false;
  if (stepState < 2 || stepState > 4) return false;
  const way = cellsAhead(cell, dir, stepState - 1);
  const isRun = stepState === 3 && !Config.autohookstate;
  return object_list.some((actor) => {
    if (actor.isMe || actor.is_die || (isRun && boCanAcross(actor.type))) return false;
    return way.some((one) => standsOn(actor, one));
  });
}

/** Returns the living actor on the next cell. */
export function hasobstacleID(cell: Cell, dir: number): ObjectRole | null {
  const next = getMovePoint(cell, dir, 1);
  return object_list.find((actor) => !actor.isMe && !actor.is_die && isSameCell(actor.grid, next)) ?? null;
}
