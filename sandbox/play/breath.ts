import type { Character } from '../world/character';

/** So many steps, blows and spells may come at once, after a slow connection for example; then one more in each such time. */
const AT_ONCE = 4;
const RECOVERY = 250;

/** Nobody acts faster than the client's own figure can. */
export function hasBreath(character: Character): boolean {
  const { now } = character.realm;
  character.breath = Math.min(AT_ONCE, character.breath + (now - character.breathedAt) / RECOVERY);
  character.breathedAt = now;
  if (character.breath < 1) return false;
  character.breath--;
  return true;
}
