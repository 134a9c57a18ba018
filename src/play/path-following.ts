import { Config } from '../defs/config';
import { OBJECT_Type } from '../defs/enums';
import { leaveNpc } from '../ui/npc-window';
import { ObjectRole } from '../world/actors/object-role';
import { type Cell, getorientation, isSameCell } from '../world/map/directions';
import { object_list } from '../world/registry/object-list';
import { Movemodule } from './move-module';
import { player, RIDE_CELLS, RUN_CELLS, stepStateOf } from './player';
import { talkTo } from './talking';

/** A walk ends after more searches for a new path (`refindpathtimes`). */
const MAX_REPLANS = 5;
/** After more steps that the server took back (`springbacktimes`), a new path is searched. */
const MAX_CORRECTIONS = 2;

/** Speaks to the NPC to whom the player has walked, if he is still there. */
function talkToGoalNpc() {
  const cell = Config.g_mapnpc;
  const npc = cell && object_list.find(({ type, grid }) => type === OBJECT_Type.NPC && isSameCell(grid, cell));
  if (!npc) return;
  leaveNpc();
  // The player may have chosen the NPC in the map window, which would cover the dialog.
  Config.MainScene?.closeWindow('MiniMapWin');
  talkTo(npc);
  Config.g_mapnpc = null;
}

/** The direction in which the path begins, and how many of its cells lie in a straight line, up to `maxCells`. */
function findStraightStretch(cell: Cell, path: readonly Cell[], maxCells: number) {
  const [firstCell] = path;
  const dir = firstCell && getorientation(cell, firstCell);
  let count = 1;
  for (; count < maxCells; count++) {
    const previousCell = path[count - 1];
    const nextCell = path[count];
    if (!previousCell || !nextCell || getorientation(previousCell, nextCell) !== dir) break;
  }
  return { dir, count };
}

/** Takes the next step of the walk, or searches a new path if too many steps have failed. `cell` is the player's. */
export function moveing(cell: Cell) {
  const { own } = ObjectRole;
  if (!own) return;
  // The player has tapped another cell during the last step.
  if (Config.moveing && own.lastMoveTarget) {
    const target = own.lastMoveTarget;
    Movemodule.move_list = [];
    player.objectmove(null, target);
    own.lastMoveTarget = null;
    return;
  }
  const { end_point } = Movemodule;
  if (end_point && isSameCell(end_point, cell)) {
    talkToGoalNpc();
    Movemodule.end_point = null;
  }
  const { move_list: path, refindpathtimes: replanCount, springbacktimes: correctionCount } = Movemodule;
  // The server has taken back several steps of this path.
  const isCorrectedOften = correctionCount > MAX_CORRECTIONS && replanCount <= MAX_REPLANS;
  if (isCorrectedOften && !Config.autohookstate && path.length > 0) return Movemodule.retrymove(cell);
  // The walk was stopped before its goal, which still counts.
  if (!Config.moveing && path.length === 0 && Movemodule.end_point) return Movemodule.retrymove(cell);
  const isOver = !Config.moveing || Movemodule.move_index >= path.length || replanCount > MAX_REPLANS;
  if (isOver) {
    Movemodule.refindpathtimes = 0;
    Movemodule.stopmove();
    return;
  }
  Movemodule.syncPathIndex(cell);
  const remainingPath = path.slice(Movemodule.move_index);
  if (remainingPath.length === 0) return;
  const maxCells = own.rides ? RIDE_CELLS : RUN_CELLS;
  const { dir, count } = findStraightStretch(cell, remainingPath, maxCells);
  // A horse covers one cell or three, never two.
  const stepCells = count === maxCells ? maxCells : 1;
  const goal = remainingPath[stepCells - 1];
  if (!goal) return;
  if (player.executemove(goal, dir, stepStateOf(stepCells))) Movemodule.move_index += stepCells;
  else Movemodule.retrymove(cell);
}
