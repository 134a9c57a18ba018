import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { clock } from '../../engine/time/clock';
import { chargeTrail } from '../actions/charge-trail';
import { PLAYER_STATE, STATE_GUARD, STATE_STAND, STATE_WALK } from '../actors/actor-fields';
import { interruptStep } from '../actors/actor-steps';
import { frameWaits } from '../actors/frame-waits';
import type { ObjectRole } from '../actors/object-role';
import { ownPlay } from '../actors/own-play';
import { isSameCell } from '../map/directions';
import { grid_x, grid_y } from '../map/grid';
import { COUNT_PER_TICK, moveTick, ticksPerFrame } from '../pace';
import { object_list } from './object-list';

/** For this long after the attack interval the own actor advances on every heartbeat, to attack again. */
const ATTACK_WINDOW_MS = 50;
/** Longest time of the first standing frame after a step, in milliseconds. */
const MAX_FIRST_STAND_FRAME_MS = 80;

/** Frames of an attack. Worn items shorten it as a whole, so each frame has a part of this. */
const ATTACK_FRAME_COUNT = 6;

/** Milliseconds per frame by action; 0 and missing ones use the frame table's time. */
const frameMsByState = [0, 200, 80, 100, 100, 100, 200, 90, 80, 90, 60, 50, 300, 60, 120];

/**
 * By how many milliseconds a frame of a player is shorter than usual, since the server and worn items make blows, spells
 * and steps faster. `nAttackSpeed`, `nSpellSpeed` and `nMoveSpeed` are in thousandths, `attsp` and `skillsp` in hundredths.
 */
export function analyspeed(state: number, type: number, frameMs: number, actor: ObjectRole): number {
  if (type !== OBJECT_Type.PLAYER) return 0;
  const { nAttackSpeed = 0, nSpellSpeed = 0, nMoveSpeed = 0, btItemSpeed = 0 } = Config.g_ClientConfig;
  const isAttack = state >= STATE_GUARD && state <= PLAYER_STATE.HEAVY_HIT;
  if (isAttack) {
    const remainingMs = Math.floor((frameMs * (1000 - nAttackSpeed)) / 1000);
    const savedByItems = ((actor.realSpeed ?? Config.rolespeed) * btItemSpeed) / ATTACK_FRAME_COUNT;
    return frameMs - remainingMs + Math.floor((remainingMs * actor.attsp) / 100) + savedByItems;
  }
  if (state === PLAYER_STATE.SPELL) {
    const remainingMs = Math.max(0, frameMs - Math.floor((frameMs * actor.skillsp) / 100));
    return frameMs - remainingMs + Math.floor((remainingMs * nSpellSpeed) / 1000);
  }
  return Math.floor((frameMs * nMoveSpeed) / 1000);
}

/**
 * Milliseconds for which the actor shows its current frame. After a step, a player's first standing frame is short, since
 * the own actor begins his next action only with the next frame.
 */
function frameDuration(actor: ObjectRole) {
  const { cur_state: state, type, lastState } = actor;
  const usualMs = frameMsByState[state] || actor.ftime;
  const savedMs = analyspeed(state, type, usualMs, actor);
  const frameMs = Math.max(1, usualMs - savedMs);
  const startsStanding = type === OBJECT_Type.PLAYER && state === STATE_STAND && actor.cur_frame_index === 0;
  const hasJustStopped = startsStanding && (lastState === STATE_WALK || lastState === PLAYER_STATE.RUN);
  return hasJustStopped ? Math.min(MAX_FIRST_STAND_FRAME_MS, frameMs) : frameMs;
}

/** Whether the actor has nothing to do until its next frame. */
const isIdleUntilNextFrame = (actor: ObjectRole) =>
  !actor.is_moveing && !actor.super_time && actor.msg_list.length === 0 && !actor.isMe;

/** Advances the frames of all actors. */
class Heartbeat {
  /** Grows by 20 a tick; moving actors advance each time it passes `moveTick`. */
  play_count = 0;
  /** Number of ticks so far. */
  private heartbeatCount = 0;

  /** Called in each tick. Advances all actors whose next frame is due. */
  run() {
    const { g_ClientConfig: serverConfig, g_rolemovespeed } = Config;
    // A configuration without this field means full speed.
    const hasConfigArrived = Object.keys(serverConfig).length > 0;
    const { nMoveSpeed = hasConfigArrived ? 1000 : 0 } = serverConfig;
    const countPerFrame = moveTick(nMoveSpeed, g_rolemovespeed);
    // In the ticks in which this counter passes `countPerFrame`, moving actors show their next frame.
    this.play_count += COUNT_PER_TICK;
    const isMoveTick = this.play_count > countPerFrame;
    if (isMoveTick) this.play_count = 0;
    const now = clock.now();
    this.heartbeatCount += 1;
    // Removals during the loop shift the list; `lastHeartbeat` keeps an actor from advancing twice.
    for (let i = object_list.length - 1; i >= 0; i--) {
      const actor = object_list[i];
      if (!actor || frameWaits.isWaiting(i, actor, now) || actor.lastHeartbeat === this.heartbeatCount) continue;
      actor.lastHeartbeat = this.heartbeatCount;
      this.advance(actor, ticksPerFrame(countPerFrame), isMoveTick, now);
      if (object_list[i] === actor && isIdleUntilNextFrame(actor))
        frameWaits.skipUntil(i, actor, actor.play_time + frameDuration(actor));
    }
  }

  /** Advances one actor if his next frame is due. `frameTicks`: how long moving actors show each frame. */
  private advance(actor: ObjectRole, frameTicks: number, isMoveTick: boolean, now: number) {
    const isIdle = isIdleUntilNextFrame(actor);
    if (isIdle && !this.isDue(actor, now)) return;
    if (actor.obj_frames.length === 0) {
      // Without frames a step would never come to its end.
      if (actor.is_moveing) interruptStep(actor);
      return;
    }
    const isStanding = actor.cur_state === STATE_STAND || actor.cur_state === STATE_GUARD;
    if (isStanding && actor.msg_list.length > 0) return actor.playorder();
    if (actor.is_moveing) {
      if (Config.GlobalCfglist.smooth) this.interpolateStep(actor, frameTicks);
      // An actor with many queued messages hurries: it shows a new frame in every tick.
      if (!isMoveTick && !actor.super_time) return;
      // The first frame of a step may be cut short. The glide then leaves out the missing ticks.
      actor.trans_count = Math.max(actor.trans_count, frameTicks);
      actor.play_time = now;
      return actor.updateselfskin(true);
    }
    // For idle actors, this has been tested above.
    if (!isIdle && !this.isDue(actor, now)) return;
    if (actor.cur_state === STATE_STAND) actor.lastState = STATE_STAND;
    actor.play_time = now;
    actor.updateselfskin(false);
  }

  /** Lets an actor glide on towards the goal of its step. */
  private interpolateStep(actor: ObjectRole, frameTicks: number) {
    const { grid: start, target_pos: goal } = actor;
    const tickCount = frameTicks * actor.obj_frames.length;
    // A push-back is twice as fast as a step.
    const lastTick = actor.is_backstep ? Math.floor(tickCount / 2) : tickCount;
    if (isSameCell(start, goal) || actor.trans_count >= lastTick) return;
    actor.trans_count += 1;
    const progress = actor.trans_count / lastTick;
    actor.node.setPosition(
      Math.floor(grid_x * (start.x + (goal.x - start.x) * progress)),
      -Math.floor(grid_y * (start.y + (goal.y - start.y) * progress)),
    );
    chargeTrail.onGlide(actor);
  }

  /**
   * Whether the actor shows its next frame now. The own actor begins his next action with a frame, so he doesn't always
   * wait for the end of the last one.
   */
  private isDue(actor: ObjectRole, now: number) {
    if (now - actor.play_time >= frameDuration(actor)) return true;
    // An actor with many queued messages hurries.
    if (!actor.isMe) return actor.super_time;
    // From this moment on the player may strike again.
    const msSinceReady = now - Config.attack_call_time - ownPlay.attackIntervalMs();
    if (msSinceReady > 0 && msSinceReady < ATTACK_WINDOW_MS) return true;
    // On a path, the next step follows at once.
    if (actor.type === OBJECT_Type.PLAYER && Config.moveing) return true;
    // A waiting spell is cast at once: the next hit that the player takes would delay it again.
    const isReady = (actor.cur_state === STATE_STAND || actor.cur_state === STATE_GUARD) && !actor.paralysis_state;
    if (isReady && ownPlay.isSpellPending()) return true;
    // With the joystick held, the player goes on right after a charge.
    return consumeChargeEnd();
  }
}

/** Whether a charge has ended while the player steers with the joystick. True only once for each charge. */
function consumeChargeEnd() {
  if (!Config.g_rocker_moving || Config.g_furious_collision_ing || !Config.g_furious_collision_end) return false;
  Config.g_furious_collision_end = false;
  return true;
}

export const heartbeat = new Heartbeat();
