import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import { mayAct, releasePlayer } from '../defs/may-act';
import { EventMgr, type GameEvents } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { send } from '../net/send';
import { endTalk } from '../ui/npc-window';
import { PLAYER_STATE, STATE_GUARD, STATE_STAND } from '../world/actors/actor-fields';
import { ObjectRole } from '../world/actors/object-role';
import { ownPlay } from '../world/actors/own-play';
import { AStart } from '../world/map/a-start';
import { type Cell, countMoveDown, countMoveUp, distance, getorientation } from '../world/map/directions';
import { getMovePoint, moverule } from '../world/map/grid';
import { getMapLayerScript } from '../world/map/map-layer';
import { testStep } from '../world/map/walk-matrix';
import { ChangDir } from '../world/net/requests';
import { heartbeat } from '../world/registry/heartbeat';
import { findobject } from '../world/registry/object-list';
import { has2obstacle, isWayFree } from '../world/registry/obstacles';
import { resetLockID } from '../world/registry/targets';
import { Fightmodule } from './fight-module';
import { Movemodule } from './move-module';
import { sendRoleMessage } from './net/requests';

declare module '../engine/event-bus' {
  interface GameEvents {
    /** A joystick was let go. */
    RockerMoveEnd: undefined;
  }
}

/** How many cells one step covers. */
export const WALK_CELLS = 1;
export const RUN_CELLS = 2;
export const RIDE_CELLS = 3;
/** Values of `stepState`. Each is one more than the cells of the step. */
export const STEP_STATE = { WALK: 2, RUN: 3, RIDE: 4 } as const;
export const stepStateOf = (cells: number) => cells + 1;
const cellsOfStep = (stepState: number) => stepState - 1;
/** An action that is over makes way for the next one only after this frame. */
export const LAST_BUSY_FRAME = 5;
/** Values of the map's cells. All others are doors. */
const CELL_WALKABLE = 0;
export const CELL_BLOCKED = 1;
/** After so many steps that automatic hunting could not take, the next one no longer waits for an answer. */
const MAX_REFUSED_STEPS = 10;
/** Quick presses of the attack button keep the player on his cell at least so long. */
const ATTACK_BUTTON_HOLD_MS = 300;
/** If a charge seems to last longer, the message about its end was lost. */
const MAX_CHARGE_MS = 3000;

/** Kinds of requests that the server answers. */
export const REQUEST_KIND = { STEP: 1, SPELL: 2, BLOW: 3 } as const;

/** The fields of `player` with their start values. */
const createPlayerFields = () => ({
  /** Kind of the last request, 0 for none. */
  controltype: 0,
  /** Whether the last step has been answered, so that the next one may be sent. */
  move_call_result: true,
  /** During automatic hunting, counts the steps that could not begin, until one does. */
  obj_hook: 0,
  /** A blow or a spell that waits until the player is ready. */
  use_attack: false,
  use_skill: false,
  /** Further data of the waiting spell. Its effect, magic id and cell are in `Config`. */
  pendingCast: null as { level: number | undefined; delaysCooldown: boolean } | null,
  /** Effect of the next blow, 0 for a plain one. */
  atttype: 0,
  /** Effects of the skills that are armed for the next blows, in their order. */
  skillList: [] as number[],
  /** Whether the server has switched on the wide blow. */
  is_open_by: false,
  /** Whether the thrust is switched on. It is until the server says otherwise. */
  is_open_cs: true,
  /** Direction of the last step or turn. */
  move_dir: null as number | null,
  /** Where the NPC stands that the player spoke to last; (0, 0) for nobody. */
  show_npcdlg_pos: { x: 0, y: 0 } as Cell,
  /** At this distance in cells from that NPC, the talk ends. */
  show_npcdlg_max_dis: 9,
});

// One declaration gives each field its type, its start value and its reset.
const PlayerFields = class {} as new () => ReturnType<typeof createPlayerFields>;

/**
 * Turns the player's input into steps. The own actor moves at once, but the next step waits until the server has
 * answered this one. A correction by the server puts the own actor back.
 */
class Player extends PlayerFields {
  /** Gives all fields their start values, as `resetData` does again when the player leaves the world. */
  constructor() {
    super();
    Object.assign(this, createPlayerFields());
  }

  // ---- life

  /** Called when the game screen opens. */
  init() {
    Movemodule.init();
    EventMgr.addEventListener('RockerMoveEnd', this.moveend, this);
    EventMgr.addEventListener('MSG_MOVE_RESULT', this.moveresult, this);
  }

  /** Called when the own actor has appeared. What the former one still waited for will never be answered. */
  bindobj(actor: ObjectRole | null, _map: unknown, x: number, y: number) {
    if (!actor) return;
    Object.assign(this, { move_call_result: true, controltype: 0, use_attack: false, use_skill: false, obj_hook: 0 });
    releasePlayer('charge');
    actor.placeOnCell({ x, y });
  }

  /** Called when the map has been laid out around the player. */
  updatepos(x: number, y: number) {
    ObjectRole.own?.placeOnCell({ x, y });
  }

  /** Called when the game scene ends. */
  resetData() {
    Object.assign(this, createPlayerFields());
    EventMgr.removeEventListener('RockerMoveEnd', this.moveend, this);
    EventMgr.removeEventListener('MSG_MOVE_RESULT', this.moveresult, this);
  }

  // ---- what the player wants

  /** With `rocker`, takes one step in its direction (`state` 1 walks, 2 runs). Otherwise walks to the tapped `cell`. */
  objectmove(rocker: { dir: number; state: number } | null, cell?: Cell) {
    const { own } = ObjectRole;
    if (!own) return;
    if (this.moveIfReady(own, rocker, cell)) return;
    // A tap waits until the current step or blow ends. If the player stands and can't set out, the tap is dropped.
    const isStanding = own.cur_state === STATE_STAND || own.cur_state === STATE_GUARD;
    const keepsTap = !rocker && (Config.moveing || (!isStanding && mayAct('move')));
    if (!keepsTap) own.lastMoveTarget = null;
  }

  /** Carries out a push of the joystick or a tap at once. Returns false if the player isn't ready for it. */
  private moveIfReady(own: ObjectRole, rocker: { dir: number; state: number } | null, cell?: Cell) {
    this.endOverdueCharge();
    if (!mayAct('move')) return false;
    Config.autopickstate = false;
    const now = clock.now();
    // Quick presses of the attack button keep the player on his cell. A moment after them, he may go again.
    if (now - Config.attack_lock_time > ATTACK_BUTTON_HOLD_MS) {
      Config.attack_lock_time = now;
      releasePlayer('attackButton');
    }
    // Even if the tap leads to no step, the player no longer wants to reach his old goal.
    if (cell) Movemodule.clearGoal();
    // A tap also ends the fight, except during automatic hunting.
    if (cell && !Config.autohookstate) {
      Fightmodule.leavefight();
      this.use_attack = false;
    }
    if (!this.rockerrule()) return false;
    if (rocker) this.contiunemove(rocker.dir, rocker.state);
    else if (cell) {
      own.lastMoveTarget = null;
      Movemodule.startmove(own.grid, cell);
    }
    // Whoever switches through the targets begins with the nearest again.
    resetLockID();
    return true;
  }

  /** Whether a push of the joystick or a tap may start a step now. */
  rockerrule() {
    const { own } = ObjectRole;
    if (!own || !this.canSendAction()) return false;
    const { use_attack: isBlowWaiting } = this;
    const { is_springback: isCharging, cur_state: state, action_over, cur_frame_index } = own;
    if (isBlowWaiting || isCharging || !mayAct('steer')) return false;
    if (state === STATE_STAND) return true;
    // The job is unknown until the own actor's look has arrived.
    const job = own.getJob() ?? -1;
    const hasKnownJob = job >= 0 && job <= 2;
    if (state === STATE_GUARD && hasKnownJob) return true;
    return action_over && cur_frame_index > LAST_BUSY_FRAME;
  }

  /** Takes one step in a direction. If the way is blocked, the player turns or slips past the obstacle. */
  contiunemove(dir: number, requestedCells: number) {
    const { own } = ObjectRole;
    if (!own || !mayAct('move')) return;
    const { grid } = own;
    // Near a door, the player only walks.
    let cells = this.isAtDoor(grid, dir) ? WALK_CELLS : requestedCells;
    if (cells === RUN_CELLS && own.rides) cells = RIDE_CELLS;
    // A run may pass through other actors, a ride never does. The rider goes up to them and around them at a walk.
    if (cells === RIDE_CELLS && has2obstacle(grid, dir, STEP_STATE.RIDE)) cells = WALK_CELLS;
    const step = this.findStep(grid, dir, cells);
    if (step) this.executemove(step.goal, dir, step.stepState);
    else if (own.cur_dir !== dir) this.turn(own, dir);
    else if (cells === RUN_CELLS || !this.slipPastObstacle(grid, dir)) this.standStill(own);
  }

  /** Finds a step of `cells` cells, or a walk if only the first cell is free. Null if the way is blocked. */
  private findStep(cell: Cell, dir: number, cells: number) {
    const map = getMapLayerScript();
    if (!map) return null;
    const result = moverule({ CanMove: (...step) => map.CanMove(...step), isWayFree }, cell, dir, cells);
    if (!result) return null;
    // `moverule` marks a walk by returning its cell in a list.
    const canOnlyWalk = Array.isArray(result);
    return canOnlyWalk
      ? { goal: result[0], stepState: STEP_STATE.WALK }
      : { goal: result, stepState: stepStateOf(cells) };
  }

  /** Whether one of the next two cells is a door. */
  private isAtDoor(cell: Cell, dir: number) {
    const cellValues = [1, 2].map((count) => {
      const { x, y } = getMovePoint(cell, dir, count);
      return AStart.cur_matx?.[y]?.[x];
    });
    const isDoor = (value: number | undefined) => value !== CELL_WALKABLE && value !== CELL_BLOCKED;
    return !cellValues.includes(undefined) && cellValues.some(isDoor);
  }

  /** Turns the player on his cell, and tells the server. */
  private turn(own: ObjectRole, dir: number) {
    this.move_dir = dir;
    own.changestate(STATE_STAND, dir, { loop: true });
    send(ChangDir(own.grid, dir));
  }

  /** Takes one step past an obstacle, if possible in a neighbouring direction. Returns whether the step began. */
  private slipPastObstacle(cell: Cell, dir: number) {
    // In a narrow lane, the way ahead may still be free for a rider: only too short for a ride.
    for (const stepDir of [countMoveDown(dir), countMoveUp(dir), dir]) {
      const step = this.findStep(cell, stepDir, WALK_CELLS);
      if (step) return this.executemove(step.goal, stepDir, step.stepState);
    }
    return false;
  }

  /** Makes the player stand when he pushes against a wall. Otherwise he would freeze in the middle of a stride. */
  private standStill(own: ObjectRole) {
    if (own.cur_state !== STATE_STAND && own.cur_state !== STATE_GUARD)
      own.changestate(STATE_STAND, own.cur_dir, { loop: true });
  }

  // ---- steps

  /**
   * Starts one step to a cell and sends it to the server. `stepState` is a value of `STEP_STATE`. Returns whether the step
   * began.
   */
  executemove(cell: Cell, dir: number | undefined, stepState: number): boolean {
    const { own } = ObjectRole;
    if (!own || !mayAct('travel')) return false;
    const from = own.grid;
    let goal = cell;
    let stepDir = dir ?? getorientation(from, cell);
    // Only the player's own cell has no direction. He then steps to any free side.
    if (stepDir === undefined && !Config.autohookstate) {
      const stepCells = cellsOfStep(stepState);
      const isFree = (candidateDir: number) =>
        !has2obstacle(from, candidateDir, stepState) &&
        testStep(AStart.cur_matx, from, candidateDir, stepCells, true).free;
      stepDir = [7, 6, 5, 4, 3, 2, 1, 0].find(isFree);
      if (stepDir !== undefined) goal = getMovePoint(from, stepDir, stepCells);
    }
    if (stepDir === undefined || stepState === 0 || !this.movecheck(goal, from, stepState)) {
      Movemodule.stopmove();
      return false;
    }
    const isBlocked = has2obstacle(from, stepDir, stepState);
    // The answer to the last step may have been lost. Automatic hunting must not wait for it for ever.
    if (this.obj_hook > MAX_REFUSED_STEPS) this.move_call_result = true;
    if (isBlocked || !this.canSendAction()) {
      this.countRefusedStep(own, isBlocked);
      return false;
    }
    this.sendStep(own, goal, stepDir, stepState);
    return true;
  }

  /** Whether a goal is near enough for a walking or running step. The length of a ride isn't checked. */
  movecheck(goal: Cell, from: Cell, stepState: number) {
    const maxCells = stepState === STEP_STATE.RIDE ? Number.POSITIVE_INFINITY : cellsOfStep(stepState);
    const cells = Math.max(Math.abs(goal.x - from.x), Math.abs(goal.y - from.y));
    return cells > 0 && cells <= maxCells;
  }

  /** Moves the own actor at once, and asks the server for the step. The next one waits for the answer. */
  private sendStep(own: ObjectRole, goal: Cell, dir: number, stepState: number) {
    const from = own.grid;
    const isWalk = stepState === STEP_STATE.WALK;
    const isRide = own.rides && !isWalk;
    this.move_call_result = false;
    // From here on, counts the steps that automatic hunting tries in vain.
    this.obj_hook = 0;
    this.move_dir = dir;
    this.controltype = REQUEST_KIND.STEP;
    this.use_attack = false;
    this.use_skill = false;
    own.action_over = false;
    own.target_pos = { ...goal };
    own.changestate(isRide ? PLAYER_STATE.RUN : stepState, dir);
    const runIdent = isRide ? CM.HORSERUN : CM.RUN;
    send(sendRoleMessage(isWalk ? CM.WALK : runIdent, goal, dir));
    // Too far away to go on talking.
    if (distance(from, this.show_npcdlg_pos) >= this.show_npcdlg_max_dis) this.leaveNpc();
  }

  /** Called when the player has gone away from the last NPC. Ends the talk and closes the windows that need an NPC. */
  leaveNpc() {
    const { x, y } = this.show_npcdlg_pos;
    const hasSpoken = x !== 0 || y !== 0;
    if (!hasSpoken) return;
    this.show_npcdlg_pos = { x: 0, y: 0 };
    endTalk();
    EventMgr.raiseEvent('CLOSEWAREHOUSE');
  }

  /** Called when a step could not begin. During automatic hunting, an obstacle makes the player give up his target. */
  private countRefusedStep(own: ObjectRole, isBlocked: boolean) {
    if (!Config.autohookstate) return;
    if (isBlocked && Config.lockingID) ownPlay.delhalo(Config.lockingID);
    // After many such steps, `executemove` no longer waits for the server's answer.
    else if (own.cur_state === STATE_STAND) this.obj_hook += 1;
  }

  /** Whether the next step or blow may be sent. A charge that lasts too long is ended first. */
  canSendAction() {
    this.endOverdueCharge();
    return this.move_call_result;
  }

  /** Ends a charge or a leap that lasts too long, because the server's message about its end may be lost. */
  endOverdueCharge() {
    if (clock.now() - Config.G_SkillTime <= MAX_CHARGE_MS) return;
    releasePlayer('charge');
    const isWaitingForCast = this.controltype > REQUEST_KIND.STEP;
    if (isWaitingForCast) this.move_call_result = true;
  }

  /** Lets the player act again after the server has moved him or refused to. No other answer will come. */
  allowNextAction() {
    releasePlayer('charge');
    this.move_call_result = true;
  }

  // ---- the server's answers to steps

  /** Puts the own actor on the cell where the server has the player. */
  springback(x: number, y: number) {
    const { own } = ObjectRole;
    if (!own) return;
    // The server has already said where a push ends.
    const cell = own.is_backstep ? own.target_pos : { x, y };
    // He stops gliding towards the goal of his step.
    own.is_moveing = false;
    own.trans_count = 0;
    // His step is over. A waiting spell comes before the next one, even while the joystick is held.
    own.action_over = true;
    heartbeat.play_count = 0;
    own.placeOnCell(cell);
    this.allowNextAction();
    Fightmodule.path_list = [];
    // After several corrections, the walk searches a new path.
    if (Config.moveing) Movemodule.springbacktimes += 1;
  }

  /** Puts any actor on the cell that the server has decided on. */
  private moveresult([id, x, y]: GameEvents['MSG_MOVE_RESULT']) {
    const actor = findobject(id);
    if (!actor) return;
    actor.placeOnCell({ x, y });
    actor.changestate(STATE_STAND, actor.cur_dir, { loop: true });
    if (actor.isMe) this.allowNextAction();
  }

  /** Called when a joystick was let go. Drops the blow or spell that waits, and no longer waits for an answer. */
  private moveend() {
    this.use_attack = false;
    this.use_skill = false;
    this.move_call_result = true;
    Config.use_move_start = false;
  }
}

export const player = new Player();
