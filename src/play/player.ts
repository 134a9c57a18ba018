import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import { mayAct, releasePlayer } from '../defs/may-act';
import { EventMgr, type GameEvents } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { send } from '../net/send';
import { endTalk } from '../ui/npc-window';
import { GUARD, PLAYER_ACTION, STAND } from '../world/actors/actor-fields';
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

/** Length in cells of the steps that a joystick or the mouse asks for. */
const WALKS = 1;
const RUNS = 2;
const RIDES = 3;
/** Values of `stepState`, one more than the cells of the step: 2 a walk, 3 a run, 4 a ride. */
const WALK_STEP = 2;
const RIDE_STEP = 4;
/** Values of the map's cells. All others are doors. */
const WALKABLE = 0;
const BLOCKED = 1;
/** After so many steps that automatic hunting could not take, the next one no longer waits for an answer. */
const HOOK_LIMIT = 10;
/** In milliseconds. Quick presses of the attack button keep the player on his cell at least so long. */
const ATTACK_BUTTON_HOLD = 300;
/** In milliseconds. If a charge seems to last longer, the message about its end was lost. */
const LONGEST_CHARGE = 3000;

/** Kinds of requests that the server answers. */
export const REQUEST = { STEP: 1, SPELL: 2, BLOW: 3 } as const;

const startValues = () => ({
  /** The last `REQUEST`, 0 for none. */
  controltype: 0,
  /** Whether the last step has been answered, so that the next one may be sent. */
  move_call_result: true,
  /** Steps that hunting could not take while the player stood. */
  obj_hook: 0,
  /** A blow or a spell that waits until the player is ready. */
  use_attack: false,
  use_skill: false,
  /** Further data of the waiting spell. Its effect, magic id and cell are in `Config`. */
  waitingCast: null as { level: number | undefined; coolsLater: boolean } | null,
  /** Effect of the next blow, and those armed after it. */
  atttype: 0,
  skillList: [] as number[],
  /** Whether the server has armed the wide blow (`by`) and the thrust (`cs`). */
  is_open_by: false,
  is_open_cs: true,
  move_dir: null as number | null,
  /** Where the NPC stands that the player spoke to last; (0, 0) for nobody. */
  show_npcdlg_pos: { x: 0, y: 0 } as Cell,
  show_npcdlg_max_dis: 9,
});

// One declaration gives each field its type, its start value and its reset.
const WithFields = class {} as new () => ReturnType<typeof startValues>;

/**
 * Turns the player's input into steps. The own actor moves at once, but the next step waits until the server has
 * answered this one. A correction by the server puts the own actor back.
 */
class Player extends WithFields {
  constructor() {
    super();
    Object.assign(this, startValues());
  }

  // ---- life

  init() {
    Movemodule.init();
    EventMgr.addEventListener('RockerMoveEnd', this.moveend, this);
    EventMgr.addEventListener('MSG_MOVE_RESULT', this.moveresult, this);
  }

  /** The own actor has come. What the former one still waited for will never be answered. */
  bindobj(actor: ObjectRole | null, _map: unknown, x: number, y: number) {
    if (!actor) return;
    Object.assign(this, { move_call_result: true, controltype: 0, use_attack: false, use_skill: false, obj_hook: 0 });
    releasePlayer('charge');
    actor.standOn({ x, y });
  }

  /** The map has been laid out around the player. */
  updatepos(x: number, y: number) {
    ObjectRole.own?.standOn({ x, y });
  }

  resetData() {
    Object.assign(this, startValues());
    EventMgr.removeEventListener('RockerMoveEnd', this.moveend, this);
    EventMgr.removeEventListener('MSG_MOVE_RESULT', this.moveresult, this);
  }

  // ---- what the player wants

  /** With `rocker`, takes one step in its direction (`state` 1 walks, 2 runs). Otherwise walks to the tapped `cell`. */
  objectmove(rocker: { dir: number; state: number } | null, cell?: Cell) {
    const { own } = ObjectRole;
    if (!own) return;
    if (this.begin(own, rocker, cell)) return;
    // A tap waits until the current step or blow ends. If the player stands and can't set out, the tap is dropped.
    const stands = own.cur_state === STAND || own.cur_state === GUARD;
    const tapWaits = !rocker && (Config.moveing || (!stands && mayAct('move')));
    if (!tapWaits) own.lastMoveTarget = null;
  }

  private begin(own: ObjectRole, rocker: { dir: number; state: number } | null, cell?: Cell) {
    this.endLostCharge();
    if (!mayAct('move')) return false;
    Config.autopickstate = false;
    const now = clock.now();
    if (now - Config.attack_lock_time > ATTACK_BUTTON_HOLD) {
      Config.attack_lock_time = now;
      releasePlayer('attackButton');
    }
    // Even if the tap leads to no step, the player no longer wants to reach his old goal.
    if (cell) Movemodule.dropGoal();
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
    resetLockID();
    return true;
  }

  /** Whether a push of the joystick or a tap may start a step now. */
  rockerrule() {
    const { own } = ObjectRole;
    if (!own || !this.isAnswered() || this.use_attack || own.is_springback || !mayAct('steer')) return false;
    const { cur_state: state, action_over, cur_frame_index } = own;
    if (state === STAND) return true;
    const job = own.getJob() ?? -1;
    if (state === GUARD && job >= 0 && job <= 2) return true;
    return action_over && cur_frame_index > 5;
  }

  /** Takes one step of a joystick. If the way is blocked, the player turns or slips past the obstacle. */
  contiunemove(dir: number, flag: number) {
    const { own } = ObjectRole;
    if (!own || !mayAct('move')) return;
    const { grid } = own;
    let steps = this.isAtDoor(grid, dir) ? WALKS : flag;
    if (steps === RUNS && own.rides) steps = RIDES;
    const step = this.findStep(grid, dir, steps);
    if (step) this.executemove(step.goal, dir, step.stepState);
    else if (own.cur_dir !== dir) this.turn(own, dir);
    else if (steps === RUNS || !this.slide(grid, dir)) this.standStill(own);
  }

  /** The step of `steps` cells, or a walk if only the first cell is free. Null if the way is blocked. */
  private findStep(cell: Cell, dir: number, steps: number) {
    const map = getMapLayerScript();
    if (!map) return null;
    const answer = moverule({ CanMove: (...step) => map.CanMove(...step), isWayFree }, cell, dir, steps);
    if (!answer) return null;
    return Array.isArray(answer) ? { goal: answer[0], stepState: WALK_STEP } : { goal: answer, stepState: steps + 1 };
  }

  private isAtDoor(cell: Cell, dir: number) {
    const ahead = [1, 2].map((count) => {
      const { x, y } = getMovePoint(cell, dir, count);
      return AStart.cur_matx?.[y]?.[x];
    });
    const isDoor = (value: number | undefined) => value !== WALKABLE && value !== BLOCKED;
    return !ahead.includes(undefined) && ahead.some(isDoor);
  }

  private turn(own: ObjectRole, dir: number) {
    this.move_dir = dir;
    own.changestate(STAND, dir, { loop: true });
    send(ChangDir(own.grid, dir));
  }

  private slide(cell: Cell, dir: number) {
    for (const beside of [countMoveDown(dir), countMoveUp(dir)]) {
      const step = this.findStep(cell, beside, WALKS);
      if (step) return this.executemove(step.goal, beside, step.stepState);
    }
    return false;
  }

  /** Makes the player stand when he pushes against a wall. Otherwise he would freeze in the middle of a stride. */
  private standStill(own: ObjectRole) {
    if (own.cur_state !== STAND && own.cur_state !== GUARD) own.changestate(STAND, own.cur_dir, { loop: true });
  }

  // ---- steps

  /** Starts one step and sends it to the server. Returns whether the step began. */
  executemove(cell: Cell, dir: number | undefined, stepState: number): boolean {
    const { own } = ObjectRole;
    if (!own || !mayAct('travel')) return false;
    const from = own.grid;
    let goal = cell;
    let way = dir ?? getorientation(from, cell);
    if (way === undefined && !Config.autohookstate) {
      const isFree = (one: number) =>
        !has2obstacle(from, one, stepState) && testStep(AStart.cur_matx, from, one, stepState - 1, true).free;
      way = [7, 6, 5, 4, 3, 2, 1, 0].find(isFree);
      if (way !== undefined) goal = getMovePoint(from, way, stepState - 1);
    }
    if (way === undefined || stepState === 0 || !this.movecheck(goal, from, stepState)) {
      Movemodule.stopmove();
      return false;
    }
    const isBlocked = has2obstacle(from, way, stepState);
    if (this.obj_hook > HOOK_LIMIT) this.move_call_result = true;
    if (isBlocked || !this.isAnswered()) {
      this.countRefusal(own, isBlocked);
      return false;
    }
    this.take(own, goal, way, stepState);
    return true;
  }

  movecheck(goal: Cell, from: Cell, stepState: number) {
    const reach = stepState === RIDE_STEP ? Number.POSITIVE_INFINITY : stepState - 1;
    const cells = Math.max(Math.abs(goal.x - from.x), Math.abs(goal.y - from.y));
    return cells > 0 && cells <= reach;
  }

  private take(own: ObjectRole, goal: Cell, dir: number, stepState: number) {
    const from = own.grid;
    const isWalk = stepState === WALK_STEP;
    const isRide = own.rides && !isWalk;
    this.move_call_result = false;
    this.obj_hook = 0;
    this.move_dir = dir;
    this.controltype = REQUEST.STEP;
    this.use_attack = false;
    this.use_skill = false;
    own.action_over = false;
    own.target_pos = { ...goal };
    own.changestate(isRide ? PLAYER_ACTION.RUN : stepState, dir);
    const runIdent = isRide ? CM.HORSERUN : CM.RUN;
    send(sendRoleMessage(isWalk ? CM.WALK : runIdent, goal, dir));
    // Too far away to go on talking.
    if (distance(from, this.show_npcdlg_pos) >= this.show_npcdlg_max_dis) this.leaveNpc();
  }

  /** Called when the player has gone away from the last NPC. Ends the talk and closes the windows that need an NPC. */
  leaveNpc() {
    const { x, y } = this.show_npcdlg_pos;
    if (x === 0 && y === 0) return;
    this.show_npcdlg_pos = { x: 0, y: 0 };
    endTalk();
    EventMgr.raiseEvent('CLOSEWAREHOUSE');
  }

  private countRefusal(own: ObjectRole, isBlocked: boolean) {
    if (!Config.autohookstate) return;
    if (isBlocked && Config.lockingID) ownPlay.delhalo(Config.lockingID);
    else if (own.cur_state === STAND) this.obj_hook += 1;
  }

  /** Whether the next step or blow may be sent. A charge that lasts too long is ended first. */
  isAnswered() {
    this.endLostCharge();
    return this.move_call_result;
  }

  /** Ends a charge or a leap that lasts too long, because the server's message about its end may be lost. */
  endLostCharge() {
    if (clock.now() - Config.G_SkillTime <= LONGEST_CHARGE) return;
    releasePlayer('charge');
    if (this.controltype > REQUEST.STEP) this.move_call_result = true;
  }

  /** Lets the player act again after the server has moved him or refused to. No other answer will come. */
  letActAgain() {
    releasePlayer('charge');
    this.move_call_result = true;
  }

  // ---- the server's answers to steps

  /** Puts the own actor on the cell where the server has the player. */
  springback(x: number, y: number) {
    const { own } = ObjectRole;
    if (!own) return;
    const cell = own.is_backstep ? own.target_pos : { x, y };
    own.is_moveing = false;
    own.trans_count = 0;
    heartbeat.play_count = 0;
    own.standOn(cell);
    this.letActAgain();
    Fightmodule.path_list = [];
    if (Config.moveing) Movemodule.springbacktimes += 1;
  }

  /** Puts any actor on the cell that the server has decided on. */
  private moveresult([id, x, y]: GameEvents['MSG_MOVE_RESULT']) {
    const actor = findobject(id);
    if (!actor) return;
    actor.standOn({ x, y });
    actor.changestate(STAND, actor.cur_dir, { loop: true });
    if (actor.isMe) this.letActAgain();
  }

  private moveend() {
    this.use_attack = false;
    this.use_skill = false;
    this.move_call_result = true;
    Config.use_move_start = false;
  }
}

export const player = new Player();
