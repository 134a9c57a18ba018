import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { addhalo } from '../../play/fight/target-lock';
import { isAimedManually } from '../../play/skills/skill-rules';
import { ObjectRole } from '../../world/actors/object-role';
import { findlateobject1 } from '../../world/registry/targets';

/** Effects of skills that need no target, such as healing (2, 27), wards (11, 12, 29) and summoning (15, 28). */
const EFFECTS_WITHOUT_TARGET = new Set([2, 11, 12, 15, 16, 17, 20, 26, 27, 28, 29, 41, 47, 99]);

/** Locks the next actor of a kind within `range` cells. Returns whether there was one. */
export function lockNextActor(range: number, kind: OBJECT_Type) {
  const { own } = ObjectRole;
  const actor = own && findlateobject1(own.grid, range, kind);
  if (actor) addhalo(actor);
  return Boolean(actor);
}

/** If no target is locked, locks the next monster or, if there is none, the next player. */
export function ensureTarget(range: number) {
  if (!Config.lockingID && !lockNextActor(range, OBJECT_Type.MONSTER)) lockNextActor(range, OBJECT_Type.PLAYER);
}

/** Locks a target for a skill that needs one, unless the player aims the skill by hand. */
export function checkUseNewLockMechanism(effect: number, range = 10) {
  if (!EFFECTS_WITHOUT_TARGET.has(effect) && !isAimedManually(effect)) ensureTarget(range);
}
