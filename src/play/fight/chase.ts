import { Config } from '../../defs/config';
import { STAND } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { type Cell, distance, getorientation, isSameCell } from '../../world/map/directions';
import { Fightmodule } from '../fight-module';
import { player } from '../player';
import { delhalo } from './target-lock';

const WALK_STEP = 2;
const RUN_STEP = 3;
/** At this distance in cells from the target, the player walks instead of running. */
const TOO_NEAR_TO_RUN = 3;

/** Floored distance in cells. */
export const cellsBetween = (a: Cell, b: Cell) => Math.floor(distance(a, b));

/** Takes one step after the target without waiting for the server's answer, because the target would escape. */
export function startchaseing(own: ObjectRole, target: ObjectRole) {
  if (!Config.chaseing) return;
  if (Config.autohookstate) huntAfter(own, target);
  else newAutohookstateFindPath(own, target);
  Config.firstUpdatePath = false;
}

/** Runs two cells of the path if they lie in one line, otherwise walks one. Returns how many cells. */
function advance(own: ObjectRole, [first, second]: Cell[], mayRun: boolean) {
  if (!first) return 0;
  player.move_call_result = true;
  const dir = getorientation(own.grid, first);
  const isStraight = mayRun && second !== undefined && dir === getorientation(first, second);
  if (isStraight && player.executemove(second, dir, RUN_STEP)) return 2;
  return player.executemove(first, dir, WALK_STEP) ? 1 : 0;
}

/** Hunting keeps to the path that it has once found. */
function huntAfter(own: ObjectRole, target: ObjectRole) {
  if (Fightmodule.path_list.length === 0) Fightmodule.path_list = AStart.find2path(own.grid, target.grid);
  const path = Fightmodule.path_list;
  if (path.length === 0) return giveUp(own);
  const isTarget = (cell: Cell | undefined) =>
    cell !== undefined && (isSameCell(cell, target.grid) || isSameCell(cell, target.target_pos));
  const [first, second] = path;
  if (isTarget(first)) return;
  const mayRun = !isTarget(second);
  const taken = advance(own, path, mayRun);
  path.splice(0, taken);
}

function giveUp(own: ObjectRole) {
  const { lockingID } = Config;
  Config.chaseing = false;
  Fightmodule.path_list = [];
  Fightmodule.path = [];
  Fightmodule.giveUp(lockingID);
  delhalo(lockingID);
  Config.lockingID = 0;
  if (own.cur_state === STAND) Config.attackerID = 0;
}

/** Outside of hunting the way is searched anew for every step. */
function newAutohookstateFindPath(own: ObjectRole, target: ObjectRole) {
  const path = AStart.find2path(own.grid, Config.firstUpdatePath ? target.grid : target.target_pos);
  Fightmodule.path = path;
  const [, second] = path;
  if (path.length === 0) {
    delhalo(Config.lockingID);
    Config.g_boMagicGood = false;
    return;
  }
  const leadsToTarget = second !== undefined && isSameCell(second, target.grid);
  const mayRun = !leadsToTarget && cellsBetween(own.grid, target.grid) !== TOO_NEAR_TO_RUN;
  const taken = advance(own, path, mayRun);
  path.splice(0, taken);
  if (taken > 0) Fightmodule.AttOff_list.clear();
}
