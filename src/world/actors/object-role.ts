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
import { cellToPixels } from '../map/grid';
import {
  type ActorFields,
  createActorFields,
  type EndEvent,
  type KeptFrame,
  PLAYER_STATE,
  STATE_GUARD,
  STATE_STAND,
  STATE_WALK,
} from './actor-fields';
import { isCastleGate } from './actor-frames';
import type { ActorLabels } from './actor-labels';
import { ActorOutfit } from './actor-outfit';
import { ActorParts } from './actor-parts';
import type { ActorRecord } from './actor-record';
import { advanceStep, cellsPerStep, interruptStep, isStepAction } from './actor-steps';
import { removeSingleAni } from './body-effect';
import { emptyStrip } from './frame-strip';
import { frameWaits } from './frame-waits';
import { MinimapDot } from './minimap-dot';
import { ownPlay } from './own-play';
import { surroundings } from './surroundings';

declare module '../../engine/event-bus' {
  interface GameEvents extends Record<EndEvent, ObjectRole> {}
}

const { MONSTER, PLAYER } = OBJECT_Type;
/** Shown until the first frame of an actor with a name is loaded. */
const PLACEHOLDER_IMAGE = 'gameres/png/yingzi.png';
/** Name string of an actor without a visible name: a blank and a colour. */
const BLANK_NAME = '\u3000/255';
/** Race of generals. */
const GENERAL_RACE = 220;
/** With more queued messages, an actor plays its actions faster. */
const MAX_QUEUE_AT_NORMAL_SPEED = 10;
/** Pixels by which castle gates stand beside their cell; y points up. */
const GATE_OFFSET = { x: 20, y: -50 };
/** Milliseconds until another player who moves in the own actor's direction stands. Hides the gap between steps. */
const STAND_DELAY_MS = 40;
const OPAQUE = 255;
const TRANSLUCENT_OPACITY = 178.5;
/** Flag of cells on which something covers the actors. */
const COVERED_CELL_FLAG = 2;

// One declaration gives each field its type, its start value and its reset.
const ComponentWithFields = Component as new () => Component & ActorFields;

/** What `updateskin` stores. Missing values stay as they are, but a missing `endEvent` removes the old one. */
interface SkinValues {
  record?: ActorRecord | undefined;
  dir?: number | null | undefined;
  state?: number;
  loop?: boolean;
  endEvent?: EndEvent | '';
  /** Shows only this frame of the action. With a `state` but without this, all frames are shown. */
  keepFrame?: KeptFrame | undefined;
}

interface ActionOptions extends Pick<SkinValues, 'record' | 'loop' | 'endEvent' | 'keepFrame'> {
  /** Raises `endEvent` at once, not when the frames have run out. */
  raiseNow?: boolean;
}

/** An actor on the map: a monster, an NPC or a player, the own actor included. */
export class ObjectRole extends ComponentWithFields {
  /** The own actor; null while the player is not in the world. */
  static own: ObjectRole | null = null;

  readonly parts = new ActorParts(() => this.node);
  labels: ActorLabels | null = null;
  /** The registry has not set up the node for its actor yet. */
  isFirstCreate = true;
  /** Draws a player in default clothes until his own sheets are loaded. */
  useDefaultRes = true;
  /** Number of the last heartbeat that advanced this actor. */
  lastHeartbeat = 0;
  /** Time at which the node was pooled; the clean-up destroys nodes that are idle for too long. */
  inactiveTime = 0;
  readonly minimapDot = new MinimapDot();
  private readonly outfit = new ActorOutfit(this);
  /** Bytes from which `skin_feature` was read. */
  private lookBytes: Uint8Array | null = null;
  /** Cancels the delay after which the actor stands; null when none is running. */
  private cancelStandDelay: (() => void) | null = null;
  /** Functions that cancel the pending `runLater` timers; called when the actor is removed. */
  private readonly timerCancels = new Set<() => void>();

  constructor() {
    super();
    // The base class only declares the fields of an actor. They are created here.
    Object.assign(this, createActorFields());
  }

  // ---- identity

  get id() {
    return this.data?.record ?? 0;
  }

  get isMe() {
    return this.data !== null && this.data.record === Config.playerID;
  }

  /** Whether this is the own actor. While the player is not in the world, it logs that he was "forced offline". */
  isMyRole() {
    if (!Config.playerID) console.log('>>已强行离线');
    return Config.playerID !== 0 && this.isMe;
  }

  /** The look of a player, or none. */
  get playerLook(): THumFeature | null {
    const look = this.skin_feature;
    return look && 'btJob' in look ? look : null;
  }

  /** The look of a monster or an NPC, or none. */
  get monsterLook(): TMonFeature | null {
    const look = this.skin_feature;
    return look && 'wAppr' in look ? look : null;
  }

  /** Whether the actor is a general, a member of a player's army. */
  isWuJiang() {
    return this.playerLook?.wRace === GENERAL_RACE;
  }

  /** Job of a player; null for a monster or an NPC. */
  getJob() {
    return this.playerLook?.btJob ?? null;
  }

  getLevel() {
    return this.m_Abil.Level ?? this.level ?? this.data?.level ?? null;
  }

  /** Sheet and frame name of a monster's or an NPC's picture. */
  get portrait() {
    return this.monsterLook && this.outfit.portrait;
  }

  /** Whether the actor sits on a horse. */
  get rides() {
    return this.parts.obj_hores.isWorn;
  }

  /** Names of the body's frames for the current action. */
  get obj_frames() {
    return this.parts.sp.frames;
  }

  /** Path of the body's current picture, for effects that replay it. */
  get fl_name() {
    return this.parts.sp.currentFrame?.path ?? null;
  }

  // ---- set-up and removal

  /** Sets up the node for an actor. */
  initdata(record: ActorRecord, type: OBJECT_Type) {
    const { record: id, param: x, tag: y } = record;
    Object.assign(this, createActorFields());
    frameWaits.checkInNextTick(this);
    this.lookBytes = null;
    this.data = { ...record };
    this.type = type;
    this.parseLook();
    this.outfit.reset();
    if (this.isMe) ObjectRole.own = this;

    this.parts.addToMap(this.cur_dir);
    this.parts.sp.setStrip(emptyStrip);
    this.parts.hidden = this.isHiddenBySettings;
    this.minimapDot.addToMap(type, this.isMe);
    const hasVisibleName = Boolean(record.str) && record.str !== BLANK_NAME;
    if (hasVisibleName) {
      loadPicture(PLACEHOLDER_IMAGE, (frame) => {
        if (frame && this.isValid && this.data?.record === id) this.parts.sp.showPlaceholder(frame);
      });
    }
    this.labels?.init();
    this.placeOnCell({ x, y });
    this.setPosOfObjectNameAndBlood();
    this.updateAlpha();
  }

  /** Hides a corpse or shows it again. */
  setCorpseHidden(isHidden: boolean) {
    if (isHidden) this.moveEffectsToMap();
    this.node.active = !isHidden;
    this.parts.hidden = isHidden || this.isHiddenBySettings;
    this.labels?.showOverhead(!isHidden);
    if (isHidden) this.minimapDot.removeFromMap();
    else this.minimapDot.addToMap(this.type, this.isMe);
  }

  /** The settings hide this kind of actor. */
  private get isHiddenBySettings() {
    const { hidePlayer, hideMonster } = Config.GlobalCfglist;
    if (this.type === MONSTER) return hideMonster === true;
    return this.type === PLAYER && !this.isMe && hidePlayer === true;
  }

  /** Removes the actor. Its node is either destroyed or hidden and kept for another actor. */
  removeSelf(destroysNode: boolean) {
    for (const cancel of [...this.timerCancels]) cancel();
    // The player's lock on this target ends.
    if (this.is_halo) ownPlay.delhalo(Config.lockingID);
    this.labels?.clear();
    this.moveEffectsToMap();
    for (const ani of this.node.findComponents(ComAnim)) removeSingleAni(ani);
    this.msg_list.length = 0;
    this.parts.removeFromMap();
    this.minimapDot.removeFromMap();
    if (ObjectRole.own === this) ObjectRole.own = null;
    if (destroysNode) return this.node.destroy();
    this.node.active = false;
    this.inactiveTime = clock.now();
  }

  /** Moves animations that play once to the map, so that a teleport or a last hit is still shown to its end. */
  private moveEffectsToMap() {
    const mapNode = getMapLayerNode();
    if (!mapNode) return;
    for (const ani of this.node.findComponents(ComAnim))
      if (!ani.isLoop && ani.node.parent === this.node) ani.changeParent(mapNode, this.node);
  }

  protected override onDestroy() {
    this.parts.destroy();
    this.minimapDot.destroy();
    this.labels?.destroy();
    if (ObjectRole.own === this) ObjectRole.own = null;
  }

  /** Runs a callback after `ms` milliseconds unless the actor is removed before. Returns a function that cancels it. */
  runLater(ms: number, callback: () => void): () => void {
    const stopTimer = this.after(ms, () => {
      this.timerCancels.delete(cancel);
      callback();
    });
    const cancel = () => {
      this.timerCancels.delete(cancel);
      stopTimer();
    };
    this.timerCancels.add(cancel);
    return cancel;
  }

  /** Copies the fields of a message onto the stored record. A new look is drawn with the next action. */
  syndata(record: ActorRecord) {
    const presentFields = Object.entries(record).filter(([, value]) => value !== undefined);
    this.data ??= { ...record };
    Object.assign(this.data, Object.fromEntries(presentFields));
    this.parseLook();
  }

  // ---- actions

  /** Starts an action. `endEvent` is raised when its frames have run out, or at once with `raiseNow`. */
  changestate(
    state: number,
    dir?: number | null,
    { record, loop = false, endEvent = '', raiseNow = false, keepFrame }: ActionOptions = {},
  ) {
    this.cancelStandDelay?.();
    this.cancelStandDelay = null;
    const isSame = state === this.cur_state && dir === this.cur_dir && !this.outfit.isOutdated;
    const isStep = isStepAction(this.type, state);
    if (this.is_moveing && !isStep) interruptStep(this);
    if (typeof dir === 'number') this.cur_frame_index = 0;
    this.is_moveing = isStep;
    const isFrozen = this.ddl_state !== 0;
    // The frames of the present action are kept, and an actor that the server has frozen starts no other one before it
    // dies. Only a monster that comes out of the ground, or sinks into it, takes every action.
    if (!this.is_born) {
      if (isSame && this.obj_frames.length > 0) return;
      if (isFrozen && !this.is_die) return;
    }
    // An actor who stands no longer leaves the trail of a charge.
    surroundings.resetCollisionValueOnStanding(this.id, state === STATE_STAND);
    if (this.is_moveing) this.trans_count = 0;
    this.updateskin({ record, dir, state, loop, endEvent, keepFrame });
    this.resetTargetDisOnNoMoveState();
    if (raiseNow && endEvent) {
      this.call_str = '';
      EventMgr.raiseEvent(endEvent, this);
    }
  }

  /** Stores the given values, and builds the frames of body, clothes and weapon for them. */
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
    // The heartbeat skips the actor until its old frame ends. A frame of the new action may end earlier.
    frameWaits.checkInNextTick(this);
    this.cur_state ||= STATE_STAND;
    this.cur_dir ??= 0;
    if (this.data) this.outfit.buildFrames(this.cur_dir);
    if (this.keptFrame) this.parts.reduceToFrame(this.keptFrame);
  }

  /** Decodes the look of the stored record if it has changed. */
  private parseLook() {
    const bytes = this.data?.fea?.buffer;
    if (!bytes || bytes === this.lookBytes) return;
    this.lookBytes = bytes;
    this.skin_feature = (this.type === PLAYER ? THumFeature : TMonFeature).read(bytes);
  }

  /**
   * For the chase after a player: forgets how far away he has moved, if nobody is attacked or if he or the own actor
   * stops.
   */
  private resetTargetDisOnNoMoveState() {
    const { attackerID: targetId } = Config;
    const isMoving = this.cur_state === STATE_WALK || this.cur_state === PLAYER_STATE.RUN;
    const ownStops = this.isMe && Config.otherPlayerCatch && !isMoving;
    const targetStops = this.id === targetId && !isMoving;
    if (!ownStops && !targetStops && targetId !== 0) return;
    Config.otherPlayerCatch = false;
    Config.disAfterTargetMoved = 0;
  }

  // ---- frames

  /** Draws the next frame of every layer; with `isStepping` the position advances along the current step as well. */
  updateselfskin(isStepping: boolean) {
    if (isStepping && this.is_moveing) this.updateselfpos();
    this.outfit.draw();
    this.cur_frame_index += 1;
    const isReady = this.cur_state === STATE_STAND || this.cur_state === STATE_GUARD;
    // The player's next step, blow or spell begins here.
    if (this.isMe && (isReady || this.cur_frame_index >= this.obj_frames.length)) ownPlay.actionEndChain();
    this.updateframe();
    this.setPosOfObjectNameAndBlood();
    this.updateAlpha();
  }

  /** Decides what follows the last frame: a queued message, a loop, the end event or standing. */
  updateframe() {
    if (this.cur_frame_index < this.obj_frames.length) return;
    // The monster has come out of the ground, or the gate has closed.
    if (this.is_born) {
      this.is_born = false;
      this.changestate(STATE_STAND, null, { loop: true });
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
    const isFrozen = this.ddl_state !== 0;
    if (this.is_die || isFrozen) return;
    // The player walks on, steered by the joystick or along a path.
    if (this.isMe && (Config.use_move_start || Config.moveing)) return;
    // Otherwise a player who runs along with the own actor would seem to stop between his steps.
    if (this.movesWithOwnActor()) this.cancelStandDelay ??= this.runLater(STAND_DELAY_MS, () => this.startStanding());
    else this.startStanding();
  }

  private startStanding() {
    this.changestate(STATE_STAND, this.cur_dir, { loop: true });
  }

  /** Whether this is another player who runs along with the own actor: in his direction, at least two cells away. */
  private movesWithOwnActor() {
    const { own } = ObjectRole;
    const isMoving = this.cur_state === STATE_WALK || this.cur_state === PLAYER_STATE.RUN;
    if (this.type !== PLAYER || !own || own === this || !isMoving) return false;
    const distance = Math.hypot(this.grid.x - own.grid.x, this.grid.y - own.grid.y);
    if (own.cur_dir === null || this.cur_dir === null) return false;
    return isSameDir(own.cur_dir, this.cur_dir) && distance >= 2;
  }

  // ---- message queue

  /** Carries out the oldest message that has waited for the end of the actor's last action. */
  playorder() {
    const queue = this.msg_list;
    const [oldest] = queue;
    if (!oldest) return;
    if (oldest.ident === SM.HIT) {
      // Up to three blows in a row are shown as one, so that the actor catches up.
      if (queue[1]?.ident === SM.HIT && queue[2]?.ident === SM.HIT) queue.splice(2, 1);
      if (queue[1]?.ident === SM.HIT) queue.splice(1, 1);
    } else {
      const isCharging = this.cur_state === PLAYER_STATE.CHARGE || oldest.ident === SM.RUSH;
      // An actor with many waiting messages plays its actions faster, to catch up.
      this.super_time = !isCharging && queue.length > MAX_QUEUE_AT_NORMAL_SPEED;
    }
    try {
      GameMessage.onhandlmsg(oldest);
    } finally {
      const index = queue.indexOf(oldest);
      if (index >= 0) queue.splice(index, 1);
    }
  }

  // ---- movement

  /** Cells of one step in the current action. */
  getstep() {
    return cellsPerStep(this);
  }

  /** Advances the current step, or ends it at once. */
  updateselfpos({ endNow } = { endNow: false }) {
    advanceStep(this, endNow);
  }

  /** Places the actor on a cell and drops the goal of his step. */
  placeOnCell(cell: Cell) {
    this.grid = { x: cell.x, y: cell.y };
    this.target_pos = { x: cell.x, y: cell.y };
    const { x, y } = cellToPixels(cell);
    this.updatePos(x, y);
  }

  /** Places the node at a pixel of the map. The pictures of castle gates stand a little beside their cell. */
  updatePos(x: number, y: number) {
    if (isCastleGate(this.monsterLook)) this.node.setPosition(x + GATE_OFFSET.x, y + GATE_OFFSET.y);
    else this.node.setPosition(x, y);
    this.minimapDot.moveTo(this.node);
  }

  /** Raises name, health and title to the height of the figure. */
  setPosOfObjectNameAndBlood() {
    this.outfit.measureHeight();
    this.labels?.setHeight(this.outfit.extraHeight);
  }

  // ---- visibility

  /** Shows or hides the figure of any actor but the own one. */
  showFigure(isShown: boolean) {
    if (!this.isMe) this.parts.hidden = !isShown || !this.node.active;
  }

  /**
   * Despite its name, `true` shows the actor.
   * @public
   */
  updateHidePlayer(isShown: boolean) {
    this.showFigure(isShown);
  }

  setInvisable(isInvisible: boolean) {
    this.invisable = isInvisible;
  }

  /** Draws the actor translucent while it is invisible or stands under something. */
  updateAlpha() {
    const isTranslucent = this.invisable || surroundings.cellFlag(this.grid) === COVERED_CELL_FLAG;
    this.parts.opacity = isTranslucent ? TRANSLUCENT_OPACITY : OPAQUE;
  }
}

/** The node's box is the hit box of players. */
export const objectRole = prefab(
  'prefab/ObjectRole',
  layout({ name: 'ObjectRole', size: [50, 90], anchor: [0.5, 0.2] }),
  ObjectRole,
);
