import { serverConfigPerLogin } from '../../src/defs/state/server-config';
import { leastStep, leastSwing, moveTick } from '../../src/world/pace';
import { personFrames } from '../art/world/frame-table';
import type { Character } from '../world/character';
import { clientConfig } from '../world/server-config';

/** How soon a client's own figure can do the same again, in milliseconds. */
const PAUSES = {
  step: leastStep(personFrames.ActRun.frame, moveTick(clientConfig.nMoveSpeed, serverConfigPerLogin().g_rolemovespeed)),
  blow: leastSwing(clientConfig),
  spell: clientConfig.SpellIntervalTime,
} as const;

/** A slow line holds requests up for so long, and then delivers them in a bunch. */
const HELD_UP = 2500;

/** Whether the pause after the last time is over, or would be if this had not been held up. The next one begins. */
export function isRested({ realm: { now }, busy }: Character, after: string | number, pause: number): boolean {
  const begins = Math.max(now, busy.get(after) ?? 0);
  if (begins - now > HELD_UP) return false;
  busy.set(after, begins + pause);
  return true;
}

/** Nobody acts faster than the client's own figure can. */
export const hasBreath = (character: Character, act: keyof typeof PAUSES) => isRested(character, act, PAUSES[act]);
