import { Config } from '../defs/config';
import { HOOK_STATE } from '../defs/enums';
import { mayAct } from '../defs/may-act';
import { EventMgr } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { ObjectRole } from '../world/actors/object-role';
import { ownPlay } from '../world/actors/own-play';
import { AStart } from '../world/map/a-start';
import { isWalkable, neighbourCells } from '../world/map/cells';
import { type Cell, distance, isSameCell } from '../world/map/directions';
import { object_list } from '../world/registry/object-list';
import { roaming } from './auto/roaming';
import { Fightmodule } from './fight-module';
import { PathTrail } from './path-trail';

/** The path to a farther goal is searched over the whole map. */
const MAX_SHORT_WALK_CELLS = 20;
const MIN_REPLAN_INTERVAL_MS = 500;

/** Finds, shows, replans and drops the path that the player walks. `moveing` takes the steps. */
class MoveModule {
  /** The path without its first cell, where the walk began. The goal comes last. */
  move_list: Cell[] = [];
  /** The next cell of `move_list`. */
  move_index = 0;
  /** `move_index` when the trail was last moved on. */
  last_move_index = 0;
  /** The goal that the player keeps walking to, even after failed steps. A tap on the ground doesn't set it. */
  end_point: Cell | null = null;
  /** Goal of the last walk that the server ordered and that began. It counts while there is an `end_point`. */
  autoMovePos: Cell | null = null;
  /** When `retrymove` last searched for a new path. */
  retryTime = 0;
  /** Counts the calls of `retrymove`. A long walk that begins sets it to 0. */
  refindpathtimes = 0;
  /** Steps of this walk that the server took back. */
  springbacktimes = 0;
  private startCell: Cell | null = null;
  private readonly pathTrail = new PathTrail();

  /** Called when the game screen opens. Loads the sign for automatic walking. */
  init() {
    this.pathTrail.preloadIndicator();
  }

  /** The dots that mark the path on the map. */
  get xunlu_list() {
    return this.pathTrail.dots;
  }

  /** Marks a cell of the path with a dot. */
  drawXunluPoint(x: number, y: number) {
    this.pathTrail.addDot(x, y);
  }

  // ---- setting out

  /** Starts a short walk, around the actors that stand in the way. */
  startmove(from: Cell, to: Cell, showsTrail = false) {
    if (isSameCell(from, to)) return;
    if (this.start3move(from, to)) {
      if (showsTrail) this.pathTrail.drawPath(this.move_list);
      return;
    }
    // No path leads there. Automatic hunting looks for another target.
    if (Config.autohookstate) {
      Fightmodule.markUnreachable(Config.lockingID);
      if (Config.lockingID) ownPlay.delhalo(Config.lockingID);
      Config.lockingID = 0;
    }
    Config.attackerID = 0;
  }

  /**
   * Starts a short walk, for example to an item, without marking the path on the map. If there is no path, changes nothing
   * and returns false.
   */
  start3move(from: Cell, to: Cell) {
    return this.followPath(from, AStart.find2path(from, to));
  }

  /** Starts a long walk. Its path is searched over the whole map. */
  start2move(from: Cell, to: Cell) {
    this.refindpathtimes = 0;
    this.springbacktimes = 0;
    const path = AStart.findpath(from, this.haveObj(to));
    if (this.followPath(from, path)) this.pathTrail.drawPath(path);
  }

  /** Makes the player walk along a path. Returns false if the path is empty. */
  private followPath(from: Cell, path: Cell[]) {
    if (path.length === 0) return false;
    Config.moveing = true;
    this.startCell = { ...from };
    this.move_list = path;
    this.move_index = 0;
    this.last_move_index = 0;
    this.springbacktimes = 0;
    return true;
  }

  /**
   * Starts a walk to a goal that the player chose, for example on a map, or that the server sent. `npc` is the cell of
   * the NPC to talk to on arrival. Returns false if the goal is blocked or the player may not walk now.
   */
  autoMove(goal: Cell, npc: Cell | null = null): boolean {
    if (!isWalkable(goal) || !mayAct('travel')) return false;
    Config.g_mapnpc = npc;
    Fightmodule.leavefight();
    this.stopmove();
    if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', [HOOK_STATE.OFF]);
    const { own } = ObjectRole;
    this.end_point = { x: goal.x, y: goal.y };
    if (!own) return true;
    if (distance(own.grid, goal) > MAX_SHORT_WALK_CELLS) this.start2move(own.grid, goal);
    else this.startmove(own.grid, goal, true);
    // The map window marks the goal.
    EventMgr.raiseEvent('startCalPosTrue');
    this.pathTrail.showIndicator();
    return true;
  }

  /** Returns the goal. If another actor stands on it, a free cell beside it becomes the goal. */
  private haveObj(goal: Cell): Cell {
    let freeGoal = goal;
    for (const { isMe, is_die, grid } of object_list) {
      if (isMe || is_die || !isSameCell(grid, freeGoal)) continue;
      const neighbour = neighbourCells(freeGoal).find(isWalkable);
      if (!neighbour) continue;
      freeGoal = neighbour;
      this.end_point = neighbour;
    }
    return freeGoal;
  }

  // ---- on the way

  /** Sets `move_index` to the player's place on the path, wherever a correction has put him. */
  syncPathIndex(cell: Cell) {
    const index = this.move_list.findIndex((pathCell) => isSameCell(pathCell, cell));
    if (index >= 0) this.move_index = index + 1;
    else if (this.startCell && isSameCell(this.startCell, cell)) this.move_index = 0;
  }

  /** Removes the dots behind the player and adds new ones ahead. */
  updateTrail() {
    const { move_list: path, move_index: index } = this;
    if (!this.end_point || index >= path.length) return;
    const stepCount = index - this.last_move_index;
    this.last_move_index = index;
    this.pathTrail.advance(path, index, stepCount);
  }

  /** Searches a new path to the goal after a failed step, twice a second at most. */
  retrymove(cell: Cell) {
    const now = clock.now();
    if (now - this.retryTime <= MIN_REPLAN_INTERVAL_MS) return;
    const goal = this.end_point;
    this.stopmove();
    if (goal) {
      this.start2move(cell, goal);
      this.pathTrail.showIndicator();
    }
    // The server's corrections are counted anew. After too many searches, `moveing` ends the walk.
    this.springbacktimes = 0;
    this.refindpathtimes += 1;
    this.retryTime = now;
  }

  /** Drops the goal because the player wants to go elsewhere. Its trail disappears at once. */
  clearGoal() {
    this.end_point = null;
    this.pathTrail.hideIndicator();
    this.pathTrail.removeDots();
  }

  /** Ends the walk but keeps its goal. A walk after a target that runs away only ends with `force`. */
  stopmove(force = false) {
    if (ObjectRole.own) ObjectRole.own.lastMoveTarget = null;
    const isTargetFleeing = Config.disAfterTargetMoved > 0;
    if (isTargetFleeing && !force) return;
    Config.moveing = false;
    this.move_list = [];
    this.move_index = 0;
    this.last_move_index = 0;
    this.autoMovePos = null;
    roaming.randPos = null;
    Fightmodule.path_list = [];
    this.pathTrail.hideIndicator();
    this.pathTrail.removeDots();
  }

  /** Called when the game scene ends. Forgets the walk, its goal and its trail. */
  resetData() {
    this.stopmove(true);
    this.pathTrail.resetDots();
    this.end_point = null;
    this.startCell = null;
    this.retryTime = 0;
    this.refindpathtimes = 0;
    this.springbacktimes = 0;
  }
}

export const Movemodule = new MoveModule();
