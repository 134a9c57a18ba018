import { isSafe } from '../data/maps';
import { guildOf } from '../guild/guild';
import { MODE } from '../scene/scene-state';
import { teammates } from '../social/team';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import { Fighter } from '../world/fighter';
import { Guard } from '../world/guards';

/** Which players an attack mode spares; other modes spare nobody. Nobody has a red name here. */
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

/** Whether somebody is in the safe area, where players can't hurt each other. Pets are as safe as their owners. */
const isSheltered = (one: Fighter) => [one, one.master].some(({ map, x, y }) => isSafe(map, x, y));

const isHere = ({ realm, id }: Fighter) => realm.actors.has(id);

/**
 * Whether a player, his pet or his hero may harm somebody: never his own side or the guards, and other players with
 * their pets and heroes only outside the safe area and when his attack mode allows it.
 */
export function canHarm(attacker: Fighter, other: Actor): other is Fighter {
  const { master } = attacker;
  if (!(other instanceof Fighter) || other instanceof Guard || other.dead || !isHere(other) || !isHere(master))
    return false;
  if (!(master instanceof Character && other.master instanceof Character)) return master !== other.master;
  return !isSpared(master, other.master) && !isSheltered(attacker) && !isSheltered(other);
}

/**
 * Whether a pet or hero can strike an enemy from its cell. Against other players and their companions, it has to leave
 * the safe area first.
 */
export const canStrike = (companion: Fighter, enemy: Actor): enemy is Fighter =>
  distance(companion, enemy) <= 1 && canHarm(companion, enemy);

/**
 * Whether a player may help somebody, alive or dead: players, their pets and heroes. They must not have attacked
 * him lately, and his attack mode must spare them unless both are in the safe area.
 */
export function canHelp(helper: Character, other: Actor): other is Fighter {
  if (!(other instanceof Fighter && other.master instanceof Character) || helper.isAttackedBy(other)) return false;
  return isSpared(helper, other.master) || (isSheltered(helper) && isSheltered(other));
}
