import { Config } from '../../defs/config';
import { EFFECT } from '../../defs/skill-numbers';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { ObjectRole } from '../../world/actors/object-role';
import type { Cell } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { findlateobject } from '../../world/registry/targets';
import { checkFastLightLockRelease, isselfskill } from '../skills/skill-rules';
import { addhalo } from './target-lock';

/** Skills that are cast on the player's own cell. */
const OWN_CELL_EFFECTS = new Set<number>([
  EFFECT.POWER_BLOW,
  EFFECT.THRUST,
  EFFECT.SUMMON_SKELETON,
  EFFECT.HIDING,
  EFFECT.WIDE_BLOW,
  EFFECT.FIRE_BLOW,
  EFFECT.SUMMON_BEAST,
  EFFECT.SHIELD,
  EFFECT.DRAGON_BLOW,
  EFFECT.SKY_BLOW,
  EFFECT.SUN_BLOW,
]);
/** If no target is locked, the skills of `isselfskill` are aimed at a cell this far ahead. */
const STRAIGHT_AIM_CELLS = 5;
/** Other skills are then aimed at the nearest enemy within this distance, or else at a cell straight ahead. */
const TARGET_SEARCH_CELLS = 8;
const DEFAULT_AIM_CELLS = 6;

/** The cell that a spell is aimed at. If no target is locked, the nearest enemy is locked. */
export function getskillpos(effect: number, cell: Cell | null | undefined, magicId: number): Cell {
  const { own } = ObjectRole;
  if (!own) return cell ?? { x: 0, y: 0 };
  const aimedCell = cell ?? chooseAimedCell(own, effect);
  if (isCustomMagic(magicId)) return aimedCell;
  // A charge has no goal. Its direction is sent in place of x.
  if (effect === EFFECT.CHARGE) return { x: own.cur_dir ?? 0, y: 0 };
  return OWN_CELL_EFFECTS.has(effect) ? own.grid : aimedCell;
}

/** The cell that a spell is aimed at when the player has chosen none. */
function chooseAimedCell(own: ObjectRole, effect: number): Cell {
  const dir = own.cur_dir ?? 0;
  const lockedTarget = findobject(Config.lockingID);
  const isAimedAtTarget = checkFastLightLockRelease(effect);
  if (lockedTarget && !lockedTarget.is_die && isAimedAtTarget) return lockedTarget.target_pos;
  const isAimedAhead = isselfskill(effect);
  if (isAimedAhead) return getMovePoint(own.grid, dir, STRAIGHT_AIM_CELLS);
  const nearestEnemy = isAimedAtTarget ? findlateobject(own.grid, TARGET_SEARCH_CELLS) : null;
  if (!nearestEnemy) return getMovePoint(own.grid, dir, DEFAULT_AIM_CELLS);
  addhalo(nearestEnemy);
  return nearestEnemy.target_pos;
}
