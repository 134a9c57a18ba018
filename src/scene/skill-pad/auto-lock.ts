import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { addhalo } from '../../play/fight/target-lock';
import { isAimedByHand } from '../../play/skills/skill-rules';
import { ObjectRole } from '../../world/actors/object-role';
import { findlateobject1 } from '../../world/registry/targets';

/** Skills that need no target. */
const WITHOUT_TARGET = new Set([2, 11, 12, 15, 16, 17, 20, 26, 27, 28, 29, 41, 47, 99]);

/** Locks the next actor of a kind within `range` cells. Returns whether there was one. */
export function lockNext(range: number, kind: OBJECT_Type) {
  const { own } = ObjectRole;
  const next = own && findlateobject1(own.grid, range, kind);
  if (next) addhalo(next);
  return Boolean(next);
}

/** If no target is locked, locks the next monster or, if there is none, the next player. */
export function lockAny(range: number) {
  if (!Config.lockingID && !lockNext(range, OBJECT_Type.MONSTER)) lockNext(range, OBJECT_Type.PLAYER);
}

/** Locks a target for a skill that needs one, unless the player aims the skill by hand. */
export function checkUseNewLockMechanism(effect: number, range = 10) {
  if (!WITHOUT_TARGET.has(effect) && !isAimedByHand(effect)) lockAny(range);
}
