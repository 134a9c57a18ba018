import { Config } from '../../defs/config';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { ObjectRole } from '../../world/actors/object-role';
import type { Cell } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { findlateobject } from '../../world/registry/targets';
import { checkFastLightLockRelease, isselfskill } from '../skills/skill-rules';
import { addhalo } from './target-lock';

export const CHARGE = 25;
/** Effects that are cast on the player's own cell. */
const ON_OWN_CELL = new Set([5, 13, 15, 16, 23, 24, 28, 29, 38, 43, 53]);
/** How many cells ahead the skills of `isselfskill` are aimed if no target is locked. */
const AHEAD = 5;
/** Other skills are aimed at the nearest enemy within `NEAR` cells, or else so many cells ahead. */
const WITHOUT_TARGET = 6;
const NEAR = 8;

/** The cell that a spell is aimed at. If no target is locked, the nearest enemy is locked. */
export function getskillpos(effect: number, cell: Cell | null | undefined, magic: number): Cell {
  const { own } = ObjectRole;
  if (!own) return cell ?? { x: 0, y: 0 };
  const aim = cell ?? chooseAim(own, effect);
  if (isCustomMagic(magic)) return aim;
  // A charge has no goal. Its direction is sent in place of x.
  if (effect === CHARGE) return { x: own.cur_dir ?? 0, y: 0 };
  return ON_OWN_CELL.has(effect) ? own.grid : aim;
}

function chooseAim(own: ObjectRole, effect: number): Cell {
  const dir = own.cur_dir ?? 0;
  const locked = findobject(Config.lockingID);
  const isAtTarget = checkFastLightLockRelease(effect);
  if (locked && !locked.is_die && isAtTarget) return locked.target_pos;
  if (isselfskill(effect)) return getMovePoint(own.grid, dir, AHEAD);
  const nearest = isAtTarget ? findlateobject(own.grid, NEAR) : null;
  if (!nearest) return getMovePoint(own.grid, dir, WITHOUT_TARGET);
  addhalo(nearest);
  return nearest.target_pos;
}
