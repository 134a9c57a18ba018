import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { clock } from '../../engine/time/clock';
import { chargeTrail } from '../actions/charge-trail';
import { GUARD, PLAYER_ACTION, STAND, WALK } from '../actors/actor-fields';
import { breakOffStep } from '../actors/actor-steps';
import { frameRest } from '../actors/frame-rest';
import type { ObjectRole } from '../actors/object-role';
import { ownPlay } from '../actors/own-play';
import { isSameCell } from '../map/directions';
import { grid_x, grid_y } from '../map/grid';
import { COUNT_PER_TICK, moveTick, ticksPerFrame } from '../pace';
import { object_list } from './object-list';

const { RUN, HEAVY_HIT, SPELL } = PLAYER_ACTION;
/** For this many milliseconds after the swing interval the own actor advances on every heartbeat, to attack again. */
const SWING_WINDOW = 50;
/** Longest time of the first standing frame after a step, in milliseconds. */
const AFTER_STEP = 80;

/** Milliseconds per frame by action; 0 and missing ones use the frame table's time. */
const stateFrameTime = [0, 200, 80, 100, 100, 100, 200, 90, 80, 90, 60, 50, 300, 60, 120];

/** How many milliseconds a player's frame is shorter than usual. */
export function analyspeed(state: number, type: number, ms: number, actor: ObjectRole): number {
  if (type !== OBJECT_Type.PLAYER) return 0;
  const { nAttackSpeed = 0, nSpellSpeed = 0, nMoveSpeed = 0, btItemSpeed = 0 } = Config.g_ClientConfig;
  if (state >= GUARD && state <= HEAVY_HIT) {
    const shortened = Math.floor((ms * (1000 - nAttackSpeed)) / 1000);
    const savedByItems = ((actor.realSpeed ?? Config.rolespeed) * btItemSpeed) / 6;
    return ms - shortened + Math.floor((shortened * actor.attsp) / 100) + savedByItems;
  }
  if (state === SPELL) {
    const shortened = Math.max(0, ms - Math.floor((ms * actor.skillsp) / 100));
    return ms - shortened + Math.floor((shortened * nSpellSpeed) / 1000);
  }
  return Math.floor((ms * nMoveSpeed) / 1000);
}

/** How long the actor shows its frame. */
function frameTime(actor: ObjectRole) {
  const { cur_state: state, type, lastState } = actor;
  const base = stateFrameTime[state] || actor.ftime;
  const saved = analyspeed(state, type, base, actor);
  const time = Math.max(1, base - saved);
  const beginsToStand = type === OBJECT_Type.PLAYER && state === STAND && actor.cur_frame_index === 0;
  const endsStep = beginsToStand && (lastState === WALK || lastState === RUN);
  return endsStep ? Math.min(AFTER_STEP, time) : time;
}

/** Whether the actor has nothing to do until its next frame. */
const waitsForFrame = (actor: ObjectRole) =>
  !actor.is_moveing && !actor.super_time && actor.msg_list.length === 0 && !actor.isMe;

/** Advances the frames of all actors. */
class Heartbeat {
  /** Grows by 20 a tick; moving actors advance each time it passes `moveTick`. */
  play_count = 0;
  private beats = 0;

  run() {
    const { g_ClientConfig: server, g_rolemovespeed } = Config;
    // A configuration without this field means full speed.
    const { nMoveSpeed = Object.keys(server).length === 0 ? 0 : 1000 } = server;
    const countPerFrame = moveTick(nMoveSpeed, g_rolemovespeed);
    this.play_count += COUNT_PER_TICK;
    const isMoveTick = this.play_count > countPerFrame;
    if (isMoveTick) this.play_count = 0;
    const now = clock.now();
    this.beats += 1;
    // Removals during the loop shift the list; `beat` keeps an actor from advancing twice.
    for (let i = object_list.length - 1; i >= 0; i--) {
      const actor = object_list[i];
      if (!actor || frameRest.lasts(i, actor, now) || actor.beat === this.beats) continue;
      actor.beat = this.beats;
      this.advance(actor, ticksPerFrame(countPerFrame), isMoveTick, now);
      if (object_list[i] === actor && waitsForFrame(actor))
        frameRest.begin(i, actor, actor.play_time + frameTime(actor));
    }
  }

  private advance(actor: ObjectRole, perFrame: number, isMoveTick: boolean, now: number) {
    const onlyWaits = waitsForFrame(actor);
    if (onlyWaits && !this.isDue(actor, now)) return;
    if (actor.obj_frames.length === 0) {
      // Without frames a step would never come to its end.
      if (actor.is_moveing) breakOffStep(actor);
      return;
    }
    const stands = actor.cur_state === STAND || actor.cur_state === GUARD;
    if (stands && actor.msg_list.length > 0) return actor.playorder();
    if (actor.is_moveing) {
      if (Config.GlobalCfglist.smooth) this.glide(actor, perFrame);
      if (!isMoveTick && !actor.super_time) return;
      actor.trans_count = Math.max(actor.trans_count, perFrame);
      actor.play_time = now;
      return actor.updateselfskin(true);
    }
    if (!onlyWaits && !this.isDue(actor, now)) return;
    if (actor.cur_state === STAND) actor.lastState = STAND;
    actor.play_time = now;
    actor.updateselfskin(false);
  }

  /** Moves an actor by one interpolation step between two cells. */
  private glide(actor: ObjectRole, perFrame: number) {
    const { grid, target_pos: target } = actor;
    const count = perFrame * actor.obj_frames.length;
    const lastCount = actor.is_backstep ? Math.floor(count / 2) : count;
    if (isSameCell(grid, target) || actor.trans_count >= lastCount) return;
    actor.trans_count += 1;
    const progress = actor.trans_count / lastCount;
    actor.node.setPosition(
      Math.floor(grid_x * (grid.x + (target.x - grid.x) * progress)),
      -Math.floor(grid_y * (grid.y + (target.y - grid.y) * progress)),
    );
    chargeTrail.follow(actor);
  }

  private isDue(actor: ObjectRole, now: number) {
    if (now - actor.play_time >= frameTime(actor)) return true;
    if (!actor.isMe) return actor.super_time;
    const sinceSwing = now - Config.attack_call_time - ownPlay.swingInterval();
    if (sinceSwing > 0 && sinceSwing < SWING_WINDOW) return true;
    if (actor.type === OBJECT_Type.PLAYER && Config.moveing) return true;
    // A waiting spell is cast at once: the next hit that the player takes would delay it again.
    const isReady = (actor.cur_state === STAND || actor.cur_state === GUARD) && !actor.paralysis_state;
    if (isReady && ownPlay.castWaits()) return true;
    return takeChargeEnd();
  }
}

/** Whether a charge has ended while the player steers with the joystick. True only once for each charge. */
function takeChargeEnd() {
  if (!Config.g_rocker_moving || Config.g_furious_collision_ing || !Config.g_furious_collision_end) return false;
  Config.g_furious_collision_end = false;
  return true;
}

export const heartbeat = new Heartbeat();
