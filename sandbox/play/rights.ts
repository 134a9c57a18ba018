import { isSafe } from '../data/maps';
import { guildOf } from '../guild/guild';
import { teammates } from '../social/team';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { Fighter } from '../world/fighter';
import { Guard } from '../world/guards';

const MODE = { peace: 1, team: 4, guild: 5, redNames: 6 } as const;

/** Which other players the attack modes leave alone; a mode that is not here spares nobody. Red names there are none. */
const spared = new Map<number, (attacker: Character, other: Character) => boolean>([
  [MODE.peace, () => true],
  [MODE.team, (attacker, other) => teammates(attacker).includes(other)],
  [
    MODE.guild,
    ({ realm, name }, other) => {
      const guild = guildOf(realm.shared.guilds, name);
      return guild !== undefined && guild === guildOf(realm.shared.guilds, other.name);
    },
  ],
  [MODE.redNames, () => true],
]);

/** Whether a player may hurt someone: not himself, his pets or the guards, and other players only where and when it is allowed. */
export function canHarm(attacker: Character, other: Actor): other is Fighter {
  if (!(other instanceof Fighter) || other.dead || other.master === attacker || other instanceof Guard) return false;
  const { master } = other;
  if (!(master instanceof Character)) return true;
  return !spared.get(attacker.parts.scene.attackMode)?.(attacker, master) && !isSafe(other.map, other.x, other.y);
}
