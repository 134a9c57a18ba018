import { isSafe } from '../data/maps';
import { guildOfMember } from '../guild/guild';
import { ATTACK_MODE } from '../scene/scene-state';
import { teammates } from '../social/team';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import { Fighter } from '../world/fighter';
import { Guard } from '../world/guards';

/**
 * Which players an attack mode spares; other modes spare nobody. The mode `redNames` is for attacks on players with a red
 * name. There are none here, so it spares everyone.
 */
const sparedByAttackMode = new Map<number, (attacker: Character, target: Character) => boolean>([
  [ATTACK_MODE.peace, () => true],
  [ATTACK_MODE.team, (attacker, target) => teammates(attacker).includes(target)],
  [
    ATTACK_MODE.guild,
    ({ realm, name }, target) => {
      const guild = guildOfMember(realm.shared.guilds, name);
      return guild !== undefined && guild === guildOfMember(realm.shared.guilds, target.name);
    },
  ],
  [ATTACK_MODE.redNames, () => true],
]);

const isSpared = (attacker: Character, target: Character) =>
  attacker === target || sparedByAttackMode.get(attacker.savedData.scene.attackMode)?.(attacker, target) === true;

/** Whether somebody is in the safe area, where players can't hurt each other. Pets are as safe as their owners. */
const isInSafeZone = (fighter: Fighter) => [fighter, fighter.master].some(({ map, x, y }) => isSafe(map, x, y));

const isInWorld = ({ realm, id }: Fighter) => realm.actors.has(id);

/**
 * Whether a player, his pet or his hero may harm somebody: never his own side or the guards, and other players with
 * their pets and heroes only outside the safe area and when his attack mode allows it.
 */
export function canHarm(attacker: Fighter, target: Actor): target is Fighter {
  const { master } = attacker;
  if (
    !(target instanceof Fighter) ||
    target instanceof Guard ||
    target.dead ||
    !isInWorld(target) ||
    !isInWorld(master)
  )
    return false;
  if (!(master instanceof Character && target.master instanceof Character)) return master !== target.master;
  return !isSpared(master, target.master) && !isInSafeZone(attacker) && !isInSafeZone(target);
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
export function canHelp(helper: Character, target: Actor): target is Fighter {
  if (!(target instanceof Fighter && target.master instanceof Character) || helper.wasAttackedBy(target)) return false;
  return isSpared(helper, target.master) || (isInSafeZone(helper) && isInSafeZone(target));
}
