import { serverConfigPerLogin } from '../../src/defs/state/server-config';
import { leastStep, leastSwing, moveTick } from '../../src/world/pace';
import { personFrames } from '../art/world/frame-table';
import type { Character } from '../world/character';
import { clientConfig } from '../world/server-config';

/** Milliseconds after which a client lets its own actor do the same again. */
const PAUSES = {
  step: leastStep(personFrames.ActRun.frame, moveTick(clientConfig.nMoveSpeed, serverConfigPerLogin().g_rolemovespeed)),
  blow: leastSwing(clientConfig),
  spell: clientConfig.SpellIntervalTime,
} as const;

/** A slow connection may hold requests up for so many milliseconds, and then deliver them all at once. */
const HELD_UP = 2500;

/**
 * Starts a cooldown. False when more than `HELD_UP` is left of the last one. Less doesn't matter, because the last
 * request may have been late.
 */
export function startCooldown({ realm: { now }, busy }: Character, after: string | number, pause: number): boolean {
  const begins = Math.max(now, busy.get(after) ?? 0);
  if (begins - now > HELD_UP) return false;
  busy.set(after, begins + pause);
  return true;
}

/** Starts the cooldown of an act; false when the character would act faster than his client lets him. */
export const startAct = (character: Character, act: keyof typeof PAUSES) => startCooldown(character, act, PAUSES[act]);
