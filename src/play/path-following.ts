import { Config } from '../defs/config';
import { OBJECT_Type } from '../defs/enums';
import { leaveNpc } from '../ui/npc-window';
import { ObjectRole } from '../world/actors/object-role';
import { type Cell, getorientation, isSameCell } from '../world/map/directions';
import { object_list } from '../world/registry/object-list';
import { Movemodule } from './move-module';
import { player } from './player';
import { talkTo } from './talking';

/** A walk ends when `refindpathtimes` is greater than this. */
const MOST_REPLANS = 5;
const MOST_CORRECTIONS = 2;

/** The player has come to an NPC: he speaks to him, if he is still there. */
function greet() {
  const cell = Config.g_mapnpc;
  const npc = cell && object_list.find(({ type, grid }) => type === OBJECT_Type.NPC && isSameCell(grid, cell));
  if (!npc) return;
  leaveNpc();
  // The player may have chosen the NPC in the map window, which would cover the dialog.
  Config.MainScene?.closeWindow('MiniMapWin');
  talkTo(npc);
  Config.g_mapnpc = null;
}

/** The direction of the path, and how many cells ahead lie in it, up to `most`. */
function stretchAhead(cell: Cell, path: readonly Cell[], most: number) {
  const [first] = path;
  const dir = first && getorientation(cell, first);
  let count = 1;
  for (; count < most; count++) {
    const before = path[count - 1];
    const next = path[count];
    if (!before || !next || getorientation(before, next) !== dir) break;
  }
  return { dir, count };
}

/** The next step of the walk, as far as the player can get at once. */
export function moveing(cell: Cell) {
  const { own } = ObjectRole;
  if (!own) return;
  if (Config.moveing && own.lastMoveTarget) {
    const target = own.lastMoveTarget;
    Movemodule.move_list = [];
    player.objectmove(null, target);
    own.lastMoveTarget = null;
    return;
  }
  const { end_point } = Movemodule;
  if (end_point && isSameCell(end_point, cell)) {
    greet();
    Movemodule.end_point = null;
  }
  const { move_list: path, refindpathtimes, springbacktimes } = Movemodule;
  const isTakenBack = springbacktimes > MOST_CORRECTIONS && refindpathtimes <= MOST_REPLANS;
  if (isTakenBack && !Config.autohookstate && path.length > 0) return Movemodule.retrymove(cell);
  if (!Config.moveing && path.length === 0 && Movemodule.end_point) return Movemodule.retrymove(cell);
  const isOver = !Config.moveing || Movemodule.move_index >= path.length || refindpathtimes > MOST_REPLANS;
  if (isOver) {
    Movemodule.refindpathtimes = 0;
    Movemodule.stopmove();
    return;
  }
  Movemodule.resume(cell);
  const ahead = path.slice(Movemodule.move_index);
  if (ahead.length === 0) return;
  const most = own.rides ? 3 : 2;
  const { dir, count } = stretchAhead(cell, ahead, most);
  // A horse covers one cell or three, never two.
  const cells = count === most ? most : 1;
  const goal = ahead[cells - 1];
  if (!goal) return;
  if (player.executemove(goal, dir, cells + 1)) Movemodule.move_index += cells;
  else Movemodule.retrymove(cell);
}
