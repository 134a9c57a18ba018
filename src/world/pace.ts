import type { TClientConfig } from '../defs/records/client-config';
import { TICKS } from '../engine/time/ticks';

/** The heartbeat counts so much in each tick. */
export const BEAT = 20;

/** How far it counts before moving figures show their next frame; `adjustment` comes from the server's files. */
export function moveTick(nMoveSpeed: number, adjustment: number) {
  const tick = Math.max(1, 120 - Math.floor((100 * nMoveSpeed) / 1000)) - adjustment;
  return tick - (tick % 10);
}

/** Ticks for which moving figures show a frame. */
export const ticksPerFrame = (beat: number) => Math.floor(beat / BEAT) + 1;

/** Least milliseconds between two steps of so many frames: the first one may be over with the next tick. */
export const leastStep = (frames: number, beat: number) => (((frames - 1) * ticksPerFrame(beat) + 1) * 1000) / TICKS;

/** Least milliseconds between two blows of somebody whom nothing makes faster. */
export const leastSwing = ({ nAttackSpeed = 0, AttackIntervalTime = 0 }: Partial<TClientConfig>) =>
  Math.max(540 - (nAttackSpeed / 10) * 5.4, AttackIntervalTime) - 20;
