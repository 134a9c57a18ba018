import { Config } from '../../defs/config';
import { STATE_STAND } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { type Cell, distance, getorientation, isSameCell } from '../../world/map/directions';
import { Fightmodule } from '../fight-module';
import { player, STEP_STATE } from '../player';
import { delhalo } from './target-lock';

/** At this distance from the target, the player walks instead of running. */
const WALK_DISTANCE_CELLS = 3;

/** Floored distance in cells. */
export const cellsBetween = (a: Cell, b: Cell) => Math.floor(distance(a, b));

/** Takes one step after the target without waiting for the server's answer, because the target would escape. */
export function startchaseing(own: ObjectRole, target: ObjectRole) {
  const { chaseing: isChasing, autohookstate: isHunting } = Config;
  if (!isChasing) return;
  if (isHunting) chaseWhileHunting(own, target);
  else newAutohookstateFindPath(own, target);
  // The next step no longer leads to where the target stands, but to where it is going.
  Config.firstUpdatePath = false;
}

/** Runs two cells of the path if they lie in one line, otherwise walks one. Returns the number of cells. */
function stepAlongPath(own: ObjectRole, [first, second]: Cell[], mayRun: boolean) {
  if (!first) return 0;
  // In a chase, a step doesn't wait for the answer to the last one.
  player.move_call_result = true;
  const dir = getorientation(own.grid, first);
  const isStraight = mayRun && second !== undefined && dir === getorientation(first, second);
  if (isStraight && player.executemove(second, dir, STEP_STATE.RUN)) return 2;
  return player.executemove(first, dir, STEP_STATE.WALK) ? 1 : 0;
}

/** Takes a step after the target of automatic hunting, on the path that was found at the beginning of the chase. */
function chaseWhileHunting(own: ObjectRole, target: ObjectRole) {
  if (Fightmodule.path_list.length === 0) Fightmodule.path_list = AStart.find2path(own.grid, target.grid);
  const path = Fightmodule.path_list;
  if (path.length === 0) return abandonTarget(own);
  const isTarget = (cell: Cell | undefined) =>
    cell !== undefined && (isSameCell(cell, target.grid) || isSameCell(cell, target.target_pos));
  const [first, second] = path;
  // The player already stands beside the target.
  if (isTarget(first)) return;
  const mayRun = !isTarget(second);
  const stepCount = stepAlongPath(own, path, mayRun);
  path.splice(0, stepCount);
}

/** Releases a target to which no path leads, and makes automatic hunting ignore it. */
function abandonTarget(own: ObjectRole) {
  const { lockingID } = Config;
  Config.chaseing = false;
  Fightmodule.path_list = [];
  Fightmodule.path = [];
  Fightmodule.markUnreachable(lockingID);
  delhalo(lockingID);
  Config.lockingID = 0;
  if (own.cur_state === STATE_STAND) Config.attackerID = 0;
}

/** Takes a step after the target while automatic hunting is off. The path is searched anew for every step. */
function newAutohookstateFindPath(own: ObjectRole, target: ObjectRole) {
  // The first step of a chase leads to where the target stands, the others to where it is going.
  const goal = Config.firstUpdatePath ? target.grid : target.target_pos;
  const path = AStart.find2path(own.grid, goal);
  Fightmodule.path = path;
  const [, second] = path;
  if (path.length === 0) {
    delhalo(Config.lockingID);
    // The assistant no longer repeats the last spell.
    Config.g_boMagicGood = false;
    return;
  }
  const leadsToTarget = second !== undefined && isSameCell(second, target.grid);
  const isAtWalkDistance = cellsBetween(own.grid, target.grid) === WALK_DISTANCE_CELLS;
  const mayRun = !leadsToTarget && !isAtWalkDistance;
  const stepCount = stepAlongPath(own, path, mayRun);
  path.splice(0, stepCount);
  // From another cell, automatic hunting may reach the targets that it has given up.
  if (stepCount > 0) Fightmodule.AttOff_list.clear();
}
