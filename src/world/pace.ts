import type { TClientConfig } from '../defs/records/client-config';
import { TICKS_PER_SECOND } from '../engine/time/ticks';

/** The heartbeat's counter grows by this much in each tick. */
export const COUNT_PER_TICK = 20;

/**
 * How long moving actors show each frame: until the heartbeat's counter, which grows by 20 in each tick, has passed this
 * number. Two settings of the server make it smaller, and all steps faster: `nMoveSpeed`, from 0 to 1000, and
 * `speedBonus`. The result is a multiple of ten.
 */
export function moveTick(nMoveSpeed: number, speedBonus: number) {
  const count = Math.max(1, 120 - Math.floor((100 * nMoveSpeed) / 1000)) - speedBonus;
  return count - (count % 10);
}

/** Ticks for which a moving actor shows each frame. `countPerFrame` is the result of `moveTick`. */
export const ticksPerFrame = (countPerFrame: number) => Math.floor(countPerFrame / COUNT_PER_TICK) + 1;

/**
 * The shortest time in which a player can take a step of `frameCount` frames. The first frame may last only one tick.
 * `countPerFrame` is the result of `moveTick`.
 */
export function minStepMs(frameCount: number, countPerFrame: number) {
  const ticks = (frameCount - 1) * ticksPerFrame(countPerFrame) + 1;
  return (ticks * 1000) / TICKS_PER_SECOND;
}

/**
 * Minimum milliseconds between two attacks of a player without speed bonuses. `nAttackSpeed` shortens the usual 540 ms
 * by thousandths. The client attacks 20 ms earlier than the server's settings say.
 */
export const minAttackIntervalMs = ({ nAttackSpeed = 0, AttackIntervalTime = 0 }: Partial<TClientConfig>) =>
  Math.max(540 - (nAttackSpeed / 10) * 5.4, AttackIntervalTime) - 20;
