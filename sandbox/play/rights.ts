import { isSafe } from '../data/maps';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { Fighter } from '../world/fighter';
import { Guard } from '../world/guards';

/** Attack mode in which other players can be hurt. */
const EVERYONE = 0;

/** Whether a player may hurt someone: not himself, his pets or the guards, and other players only where and when it is allowed. */
export function canHarm(attacker: Character, other: Actor): other is Fighter {
  if (!(other instanceof Fighter) || other.dead || other.master === attacker || other instanceof Guard) return false;
  if (!(other.master instanceof Character)) return true;
  return attacker.parts.scene.attackMode === EVERYONE && !isSafe(other.map, other.x, other.y);
}
