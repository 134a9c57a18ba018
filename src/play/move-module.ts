import { Config } from '../defs/config';
import { mayAct } from '../defs/may-act';
import { EventMgr } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { ObjectRole } from '../world/actors/object-role';
import { ownPlay } from '../world/actors/own-play';
import { AStart } from '../world/map/a-start';
import { isWalkable, neighbours } from '../world/map/cells';
import { type Cell, distance, isSameCell } from '../world/map/directions';
import { object_list } from '../world/registry/object-list';
import { roaming } from './auto/roaming';
import { Fightmodule } from './fight-module';
import { PathTrail } from './path-trail';

/** Farther goals are searched over the whole map. */
const NEAR = 20;
const RETRY_MS = 500;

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
  retryTime = 0;
  refindpathtimes = 0;
  /** Steps of this walk that the server took back. */
  springbacktimes = 0;
  private begin: Cell | null = null;
  private readonly trail = new PathTrail();

  /** Called when the game screen opens. */
  init() {
    this.trail.prepare();
  }

  get xunlu_list() {
    return this.trail.dots;
  }

  drawXunluPoint(x: number, y: number) {
    this.trail.add(x, y);
  }

  // ---- setting out

  /** Starts a short walk, around the actors that stand in the way. */
  startmove(from: Cell, to: Cell, hasTrail = false) {
    if (isSameCell(from, to)) return;
    if (this.start3move(from, to)) {
      if (hasTrail) this.trail.draw(this.move_list);
      return;
    }
    if (Config.autohookstate) {
      Fightmodule.giveUp(Config.lockingID);
      if (Config.lockingID) ownPlay.delhalo(Config.lockingID);
      Config.lockingID = 0;
    }
    Config.attackerID = 0;
  }

  /** Like `startmove`, but without a trail. Returns whether there is a path. */
  start3move(from: Cell, to: Cell) {
    return this.walk(from, AStart.find2path(from, to));
  }

  /** Starts a long walk. Its path is searched over the whole map. */
  start2move(from: Cell, to: Cell) {
    this.refindpathtimes = 0;
    this.springbacktimes = 0;
    const path = AStart.findpath(from, this.haveObj(to));
    if (this.walk(from, path)) this.trail.draw(path);
  }

  private walk(from: Cell, path: Cell[]) {
    if (path.length === 0) return false;
    Config.moveing = true;
    this.begin = { ...from };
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
    if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', ['0']);
    const { own } = ObjectRole;
    this.end_point = { x: goal.x, y: goal.y };
    if (!own) return true;
    if (distance(own.grid, goal) > NEAR) this.start2move(own.grid, goal);
    else this.startmove(own.grid, goal, true);
    EventMgr.raiseEvent('startCalPosTrue');
    this.trail.showCursor();
    return true;
  }

  /** Returns the goal. If another actor stands on it, a free cell beside it becomes the goal. */
  private haveObj(goal: Cell): Cell {
    let free = goal;
    for (const { isMe, is_die, grid } of object_list) {
      if (isMe || is_die || !isSameCell(grid, free)) continue;
      const beside = neighbours(free).find(isWalkable);
      if (!beside) continue;
      free = beside;
      this.end_point = beside;
    }
    return free;
  }

  // ---- on the way

  /** Finds the player's place on the path, wherever a correction has put him. */
  resume(cell: Cell) {
    const index = this.move_list.findIndex((one) => isSameCell(one, cell));
    if (index >= 0) this.move_index = index + 1;
    else if (this.begin && isSameCell(this.begin, cell)) this.move_index = 0;
  }

  /** The trail follows the player's place on the path. */
  moveDotsOn() {
    const { move_list: path, move_index: index } = this;
    if (!this.end_point || index >= path.length) return;
    const passed = index - this.last_move_index;
    this.last_move_index = index;
    this.trail.moveOn(path, index, passed);
  }

  /** A step failed: the way to the goal is searched anew, twice a second at most. */
  retrymove(cell: Cell) {
    const now = clock.now();
    if (now - this.retryTime <= RETRY_MS) return;
    const goal = this.end_point;
    this.stopmove();
    if (goal) {
      this.start2move(cell, goal);
      this.trail.showCursor();
    }
    this.springbacktimes = 0;
    this.refindpathtimes += 1;
    this.retryTime = now;
  }

  /** Drops the goal because the player wants to go elsewhere. Its trail disappears at once. */
  dropGoal() {
    this.end_point = null;
    this.trail.hideCursor();
    this.trail.clear();
  }

  /** Ends the walk but keeps its goal. A walk after a target that runs away only ends with `force`. */
  stopmove(force = false) {
    if (ObjectRole.own) ObjectRole.own.lastMoveTarget = null;
    if (Config.disAfterTargetMoved > 0 && !force) return;
    Config.moveing = false;
    this.move_list = [];
    this.move_index = 0;
    this.last_move_index = 0;
    this.autoMovePos = null;
    roaming.randPos = null;
    Fightmodule.path_list = [];
    this.trail.hideCursor();
    this.trail.clear();
  }

  resetData() {
    this.stopmove(true);
    this.trail.forget();
    this.end_point = null;
    this.begin = null;
    this.retryTime = 0;
    this.refindpathtimes = 0;
    this.springbacktimes = 0;
  }
}

export const Movemodule = new MoveModule();
