import { isSafe } from '../data/maps';
import { guildOf } from '../guild/guild';
import { MODE } from '../scene/scene-state';
import { teammates } from '../social/team';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import { Fighter } from '../world/fighter';
import { Guard } from '../world/guards';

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

const isSpared = (own: Character, other: Character) =>
  own === other || spared.get(own.parts.scene.attackMode)?.(own, other) === true;

/** In the safe area players neither hurt others nor are hurt; whoever goes with a player is as safe as he. */
const isSheltered = (one: Fighter) => [one, one.master].some(({ map, x, y }) => isSafe(map, x, y));

const isHere = ({ realm, id }: Fighter) => realm.actors.has(id);

/**
 * Whether a player, or one who goes with him, may do anything to somebody that is not for his good: not to his own side
 * or the guards, and to other players and theirs only where and when it is allowed.
 */
export function canHarm(attacker: Fighter, other: Actor): other is Fighter {
  const { master } = attacker;
  if (!(other instanceof Fighter) || other instanceof Guard || other.dead || !isHere(other) || !isHere(master))
    return false;
  if (!(master instanceof Character && other.master instanceof Character)) return master !== other.master;
  return !isSpared(master, other.master) && !isSheltered(attacker) && !isSheltered(other);
}

/** Whether a companion reaches his enemy from where he stands. Out of the safe area he has to come first. */
export const canStrike = (companion: Fighter, enemy: Actor): enemy is Fighter =>
  distance(companion, enemy) <= 1 && canHarm(companion, enemy);

/**
 * Whether what does good may be for somebody, alive or dead: players, and theirs, whom the helper is at peace with and
 * who are not fighting him.
 */
export function canHelp(helper: Character, other: Actor): other is Fighter {
  if (!(other instanceof Fighter && other.master instanceof Character) || helper.isAttackedBy(other)) return false;
  return isSpared(helper, other.master) || (isSheltered(helper) && isSheltered(other));
}
