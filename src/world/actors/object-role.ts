import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { THumFeature, TMonFeature } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { GameMessage } from '../../net/dispatcher';
import { ComAnim } from '../../res/animation/com-anim';
import { loadPicture } from '../../res/loading/pictures';
import { getMapLayerNode } from '../../res/scene-nodes';
import { type Cell, isSameDir } from '../map/directions';
import { pointOf } from '../map/grid';
import { type ActorFields, actorFields, type EndEvent, GUARD, PLAYER_ACTION, STAND, WALK } from './actor-fields';
import type { ActorLabels } from './actor-labels';
import { ActorOutfit } from './actor-outfit';
import { ActorParts } from './actor-parts';
import type { ActorRecord } from './actor-record';
import { advanceStep, breakOffStep, cellsOfStep, isStepAction } from './actor-steps';
import { removeOnly } from './body-effect';
import { isCastleGate } from './dress';
import { frameRest } from './frame-rest';
import { noFrames } from './frame-strip';
import { MapMark } from './map-mark';
import { ownPlay } from './own-play';
import { surroundings } from './surroundings';

declare module '../../engine/event-bus' {
  interface GameEvents extends Record<EndEvent, ObjectRole> {}
}

const { MONSTER, PLAYER } = OBJECT_Type;
const { RUN, CHARGE } = PLAYER_ACTION;
const PLACEHOLDER = 'gameres/png/yingzi.png';
const BLANK_NAME = '\u3000/255';
/** Milliseconds until another player who moves in the own actor's direction stands. Hides the gap between steps. */
const PAUSE_MS = 40;
const HALF_HIDDEN = 178.5;
/** Flag of cells on which something covers the actors. */
const COVERED = 2;

// One declaration gives each field its type, its start value and its reset.
const WithFields = Component as new () => Component & ActorFields;

interface SkinValues {
  record?: ActorRecord | undefined;
  dir?: number | null | undefined;
  state?: number;
  loop?: boolean;
  endEvent?: EndEvent | '';
  keepFrame?: 'first' | 'last' | undefined;
}

interface ActionOptions extends Pick<SkinValues, 'record' | 'loop' | 'endEvent' | 'keepFrame'> {
  raiseNow?: boolean;
}

/** An actor on the map: a monster, an NPC or a player, the own actor included. */
export class ObjectRole extends WithFields {
  /** The own actor; null while the player is not in the world. */
  static own: ObjectRole | null = null;

  readonly parts = new ActorParts(() => this.node);
  labels: ActorLabels | null = null;
  /** The registry has not set up the node for its actor yet. */
  isFirstCreate = true;
  /** Draws a player in default clothes until his own sheets are loaded. */
  useDefaultRes = true;
  /** Number of the last heartbeat that advanced this actor. */
  beat = 0;
  /** Time at which the node was pooled; the clean-up destroys nodes that are idle for too long. */
  inactiveTime = 0;
  readonly mark = new MapMark();
  private readonly outfit = new ActorOutfit(this);
  /** Bytes from which `skin_feature` was read. */
  private lookBytes: Uint8Array | null = null;
  private cancelPause: (() => void) | null = null;
  /** Functions that cancel the pending `later` timers; called when the actor is removed. */
  private readonly plans = new Set<() => void>();

  constructor() {
    super();
    Object.assign(this, actorFields());
  }

  // ---- identity

  get id() {
    return this.data?.record ?? 0;
  }

  get isMe() {
    return this.data !== null && this.data.record === Config.playerID;
  }

  isMyRole() {
    if (!Config.playerID) console.log('>>已强行离线');
    return Config.playerID !== 0 && this.isMe;
  }

  /** The look of a player, or none. */
  get humLook(): THumFeature | null {
    const look = this.skin_feature;
    return look && 'btJob' in look ? look : null;
  }

  /** The look of a monster or an NPC, or none. */
  get monLook(): TMonFeature | null {
    const look = this.skin_feature;
    return look && 'wAppr' in look ? look : null;
  }

  /** Whether the actor is a general. */
  isWuJiang() {
    return this.humLook?.wRace === 220;
  }

  getJob() {
    return this.humLook?.btJob ?? null;
  }

  getLevel() {
    return this.m_Abil.Level ?? this.level ?? this.data?.level ?? null;
  }

  /** Sheet and frame name of a monster's or an NPC's picture. */
  get likeness() {
    return this.monLook && this.outfit.likeness;
  }

  /** Whether the actor sits on a horse. */
  get rides() {
    return this.parts.obj_hores.used;
  }

  get obj_frames() {
    return this.parts.sp.frames;
  }

  /** Path of the body's current picture, for effects that replay it. */
  get fl_name() {
    return this.parts.sp.shown?.path ?? null;
  }

  // ---- set-up and removal

  /** Sets up the node for an actor. */
  initdata(record: ActorRecord, type: OBJECT_Type) {
    Object.assign(this, actorFields());
    frameRest.end(this);
    this.lookBytes = null;
    this.data = { ...record };
    this.type = type;
    this.readLook();
    this.outfit.begin();
    if (this.isMe) ObjectRole.own = this;

    this.parts.enter(this.cur_dir);
    this.parts.sp.wear(noFrames);
    this.parts.hidden = this.isUnwanted;
    this.mark.enter(type, this.isMe);
    if (record.str && record.str !== BLANK_NAME) {
      loadPicture(PLACEHOLDER, (frame) => {
        if (frame && this.isValid && this.data?.record === record.record) this.parts.sp.showInstead(frame);
      });
    }
    this.labels?.begin();
    this.standOn({ x: record.param, y: record.tag });
    this.setPosOfObjectNameAndBlood();
    this.updateAlpha();
  }

  /** Hides a corpse or shows it again. */
  setCorpseHidden(isHidden: boolean) {
    if (isHidden) this.leaveEffects();
    this.node.active = !isHidden;
    this.parts.hidden = isHidden || this.isUnwanted;
    this.labels?.showOver(!isHidden);
    if (isHidden) this.mark.leave();
    else this.mark.enter(this.type, this.isMe);
  }

  /** The settings hide this kind of actor. */
  private get isUnwanted() {
    const { hidePlayer, hideMonster } = Config.GlobalCfglist;
    if (this.type === MONSTER) return hideMonster === true;
    return this.type === PLAYER && !this.isMe && hidePlayer === true;
  }

  /** Removes the actor. Its node is either destroyed or hidden and kept for another actor. */
  removeSelf(destroy: boolean) {
    for (const cancel of [...this.plans]) cancel();
    if (this.is_halo) ownPlay.delhalo(Config.lockingID);
    this.labels?.leave();
    this.leaveEffects();
    for (const ani of this.node.all(ComAnim)) removeOnly(ani);
    this.msg_list.length = 0;
    this.parts.leave();
    this.mark.leave();
    if (ObjectRole.own === this) ObjectRole.own = null;
    if (destroy) return this.node.destroy();
    this.node.active = false;
    this.inactiveTime = clock.now();
  }

  /** Moves animations that play once to the map, so that a teleport or a last hit is still shown to its end. */
  private leaveEffects() {
    const ground = getMapLayerNode();
    if (!ground) return;
    for (const ani of this.node.all(ComAnim))
      if (!ani.isLoop && ani.node.parent === this.node) ani.moveTo(ground, this.node);
  }

  protected override onDestroy() {
    this.parts.destroy();
    this.mark.destroy();
    this.labels?.destroy();
    if (ObjectRole.own === this) ObjectRole.own = null;
  }

  /** Runs a callback after `ms` milliseconds unless the actor is removed before. */
  later(ms: number, run: () => void): () => void {
    const stopTimer = this.after(ms, () => {
      this.plans.delete(cancel);
      run();
    });
    const cancel = () => {
      this.plans.delete(cancel);
      stopTimer();
    };
    this.plans.add(cancel);
    return cancel;
  }

  /** Copies the fields of a message onto the stored record. A new look is drawn with the next action. */
  syndata(record: ActorRecord) {
    const presentFields = Object.entries(record).filter(([, value]) => value !== undefined);
    this.data ??= { ...record };
    Object.assign(this.data, Object.fromEntries(presentFields));
    this.readLook();
  }

  // ---- actions

  /**
   * Starts an action. `endEvent` is raised when its frames have run out, or with `raiseNow` at once. `keepFrame` shows
   * only one of them.
   */
  changestate(
    state: number,
    dir?: number | null,
    { record, loop = false, endEvent = '', raiseNow = false, keepFrame }: ActionOptions = {},
  ) {
    this.cancelPause?.();
    this.cancelPause = null;
    const isSame = state === this.cur_state && dir === this.cur_dir && !this.outfit.isOutdated;
    const isStep = isStepAction(this.type, state);
    if (this.is_moveing && !isStep) breakOffStep(this);
    if (typeof dir === 'number') this.cur_frame_index = 0;
    this.is_moveing = isStep;
    if (!this.is_born) {
      if (isSame && this.obj_frames.length > 0) return;
      if (this.ddl_state !== 0 && !this.is_die) return;
    }
    surroundings.resetCollisionValueOnStanding(this.id, state === STAND);
    if (this.is_moveing) this.trans_count = 0;
    this.updateskin({ record, dir, state, loop, endEvent, keepFrame });
    this.resetTargetDisOnNoMoveState();
    if (raiseNow && endEvent) {
      this.call_str = '';
      EventMgr.raiseEvent(endEvent, this);
    }
  }

  /** Stores the given values and builds the frames of all layers. */
  updateskin({ record, dir, state, loop, endEvent = '', keepFrame }: SkinValues = {}) {
    if (record) this.syndata(record);
    if (typeof dir === 'number') this.cur_dir = dir;
    if (typeof state === 'number' && state !== this.cur_state) {
      this.lastState = this.cur_state;
      this.cur_state = state;
    }
    if (typeof state === 'number') this.keptFrame = keepFrame;
    if (typeof loop === 'boolean') this.is_loop = loop;
    this.call_str = endEvent;
    frameRest.end(this);
    this.cur_state ||= STAND;
    this.cur_dir ??= 0;
    if (this.data) this.outfit.wear(this.cur_dir);
    if (this.keptFrame) this.parts.keepFrame(this.keptFrame);
  }

  private readLook() {
    const bytes = this.data?.fea?.buffer;
    if (!bytes || bytes === this.lookBytes) return;
    this.lookBytes = bytes;
    this.skin_feature = (this.type === PLAYER ? THumFeature : TMonFeature).read(bytes);
  }

  /** Resets the distance of a chase when the own actor or his target stops. */
  private resetTargetDisOnNoMoveState() {
    const isMoving = this.cur_state === WALK || this.cur_state === RUN;
    const ownStops = this.isMe && Config.otherPlayerCatch && !isMoving;
    const targetStops = this.id === Config.attackerID && !isMoving;
    if (!ownStops && !targetStops && Config.attackerID !== 0) return;
    Config.otherPlayerCatch = false;
    Config.disAfterTargetMoved = 0;
  }

  // ---- frames

  /** Draws the next frame of every layer; with `moving` the position advances along the current step as well. */
  updateselfskin(moving: boolean) {
    if (moving && this.is_moveing) this.updateselfpos();
    this.outfit.draw();
    this.cur_frame_index += 1;
    const isReady = this.cur_state === STAND || this.cur_state === GUARD;
    if (this.isMe && (isReady || this.cur_frame_index >= this.obj_frames.length)) ownPlay.actionEndChain();
    this.updateframe();
    this.setPosOfObjectNameAndBlood();
    this.updateAlpha();
  }

  /** Decides what follows the last frame: a queued message, a loop, the end event or standing. */
  updateframe() {
    if (this.cur_frame_index < this.obj_frames.length) return;
    if (this.is_born) {
      this.is_born = false;
      this.changestate(STAND, null, { loop: true });
    }
    if (this.msg_list.length > 0) return this.playorder();
    if (this.is_loop) {
      this.cur_frame_index = 0;
      return;
    }
    if (this.call_str) {
      const event = this.call_str;
      this.call_str = '';
      EventMgr.raiseEvent(event, this);
      return;
    }
    if (this.is_die || this.ddl_state !== 0) return;
    if (this.isMe && (Config.use_move_start || Config.moveing)) return;
    if (this.walksAlong()) this.cancelPause ??= this.later(PAUSE_MS, () => this.stand());
    else this.stand();
  }

  private stand() {
    this.changestate(STAND, this.cur_dir, { loop: true });
  }

  /** Whether this is another player who moves in the own actor's direction, at least two cells away. */
  private walksAlong() {
    const { own } = ObjectRole;
    if (this.type !== PLAYER || !own || own === this || (this.cur_state !== WALK && this.cur_state !== RUN))
      return false;
    const distance = Math.hypot(this.grid.x - own.grid.x, this.grid.y - own.grid.y);
    return isSameDir(own.cur_dir ?? -1, this.cur_dir ?? -1) && distance >= 2;
  }

  // ---- message queue

  /** Hands the oldest queued message to the dispatcher. */
  playorder() {
    const queue = this.msg_list;
    const [head] = queue;
    if (!head) return;
    if (head.ident === SM.HIT) {
      // Merges repeated hits.
      if (queue[1]?.ident === SM.HIT && queue[2]?.ident === SM.HIT) queue.splice(2, 1);
      if (queue[1]?.ident === SM.HIT) queue.splice(1, 1);
    } else this.super_time = this.cur_state !== CHARGE && queue.length > 10 && head.ident !== SM.RUSH;
    try {
      GameMessage.onhandlmsg(head);
    } finally {
      const at = queue.indexOf(head);
      if (at >= 0) queue.splice(at, 1);
    }
  }

  // ---- movement

  /** Cells of one step in the current action. */
  getstep() {
    return cellsOfStep(this);
  }

  /** Advances the current step, or ends it at once. */
  updateselfpos({ endNow } = { endNow: false }) {
    advanceStep(this, endNow);
  }

  /** Places the actor on a cell and drops the goal of his step. */
  standOn(cell: Cell) {
    this.grid = { x: cell.x, y: cell.y };
    this.target_pos = { x: cell.x, y: cell.y };
    const { x, y } = pointOf(cell);
    this.updatePos(x, y);
  }

  /** Places the node at a pixel of the map; castle gates have an offset. */
  updatePos(x: number, y: number) {
    if (isCastleGate(this.monLook)) this.node.setPosition(x + 20, y - 50);
    else this.node.setPosition(x, y);
    this.mark.place(this.node);
  }

  /** Raises name, health and title to the height of the figure. */
  setPosOfObjectNameAndBlood() {
    this.outfit.measure();
    this.labels?.place(this.outfit.lift);
  }

  // ---- visibility

  /** Shows or hides the figure of any actor but the own one. */
  showFigure(on: boolean) {
    if (!this.isMe) this.parts.hidden = !on || !this.node.active;
  }

  /** @public */
  updateHidePlayer(show: boolean) {
    this.showFigure(show);
  }

  setInvisable(on: boolean) {
    this.invisable = on;
  }

  updateAlpha() {
    const isHalfHidden = this.invisable || surroundings.flagOf(this.grid) === COVERED;
    this.parts.opacity = isHalfHidden ? HALF_HIDDEN : 255;
  }
}

/** The node's box is the hit box of players. */
export const objectRole = prefab(
  'prefab/ObjectRole',
  layout({ name: 'ObjectRole', size: [50, 90], anchor: [0.5, 0.2] }),
  ObjectRole,
);
