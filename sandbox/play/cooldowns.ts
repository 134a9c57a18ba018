import { serverConfigStatePerLogin } from '../../src/defs/state/server-config';
import { minAttackIntervalMs, minStepMs, moveTick } from '../../src/world/pace';
import { personFrames } from '../art/world/frame-table';
import type { Character } from '../world/character';
import { clientConfig } from '../world/server-config';

/** How soon a client lets its own actor do the same again. */
const ACTION_COOLDOWNS_MS = {
  step: minStepMs(
    personFrames.ActRun.frame,
    moveTick(clientConfig.nMoveSpeed, serverConfigStatePerLogin().g_rolemovespeed),
  ),
  blow: minAttackIntervalMs(clientConfig),
  spell: clientConfig.SpellIntervalTime,
} as const;

/** A slow connection may hold requests up for so many milliseconds, and then deliver them all at once. */
const MAX_REQUEST_DELAY_MS = 2500;

/**
 * Starts a cooldown. False when more than `MAX_REQUEST_DELAY_MS` is left of the last one. Less doesn't matter, because
 * the last request may have been late.
 */
export function startCooldown(
  { realm: { now }, cooldowns }: Character,
  key: string | number,
  durationMs: number,
): boolean {
  const startsAt = Math.max(now, cooldowns.get(key) ?? 0);
  if (startsAt - now > MAX_REQUEST_DELAY_MS) return false;
  cooldowns.set(key, startsAt + durationMs);
  return true;
}

/** Starts the cooldown of an act; false when the character would act faster than his client lets him. */
export const startActionCooldown = (character: Character, action: keyof typeof ACTION_COOLDOWNS_MS) =>
  startCooldown(character, action, ACTION_COOLDOWNS_MS[action]);
