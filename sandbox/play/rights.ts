import { isSafe } from '../data/maps';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { Fighter } from '../world/fighter';

/** Attack mode in which other players can be hurt. */
const EVERYONE = 0;

/** Whether a player may hurt someone: not himself, not his pets, and other players only where and when it is allowed. */
export function canHarm(attacker: Character, other: Actor): other is Fighter {
  if (!(other instanceof Fighter) || other.dead || other.master === attacker) return false;
  if (!(other.master instanceof Character)) return true;
  return attacker.parts.scene.attackMode === EVERYONE && !isSafe(other.map, other.x, other.y);
}
