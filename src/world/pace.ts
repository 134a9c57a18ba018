import type { TClientConfig } from '../defs/records/client-config';
import { TICKS_PER_SECOND } from '../engine/time/ticks';

/** The heartbeat's counter grows by this much in each tick. */
export const COUNT_PER_TICK = 20;

/**
 * The heartbeat's count at which moving actors show their next frame: 120 if `nMoveSpeed` is 0, 20 if it is 1000.
 * `adjustment` comes from the server's configuration.
 */
export function moveTick(nMoveSpeed: number, adjustment: number) {
  const tick = Math.max(1, 120 - Math.floor((100 * nMoveSpeed) / 1000)) - adjustment;
  return tick - (tick % 10);
}

/** Ticks for which a moving actor shows each frame. */
export const ticksPerFrame = (countPerFrame: number) => Math.floor(countPerFrame / COUNT_PER_TICK) + 1;

/** Minimum milliseconds between two steps of `frameCount` frames each. The first frame may last only one tick. */
export function minStepMs(frameCount: number, countPerFrame: number) {
  const ticks = (frameCount - 1) * ticksPerFrame(countPerFrame) + 1;
  return (ticks * 1000) / TICKS_PER_SECOND;
}

/**
 * Minimum milliseconds between two attacks of a player without speed bonuses. `nAttackSpeed` shortens the usual 540 ms
 * by thousandths.
 */
export const minAttackIntervalMs = ({ nAttackSpeed = 0, AttackIntervalTime = 0 }: Partial<TClientConfig>) =>
  Math.max(540 - (nAttackSpeed / 10) * 5.4, AttackIntervalTime) - 20;
