import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { clock } from '../../engine/time/clock';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, isSameCell } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { object_list } from '../../world/registry/object-list';
import { Fightmodule } from '../fight-module';
import { player } from '../player';
import { Skillmodule } from '../skills/skill-module';
import { useskill } from './casting';
import { canuseskill, type Skill } from './learned';

export const PLAIN: Skill = { effect: 0, magic: 0 };
export const POWER: Skill = { effect: 5, magic: 7 };
export const THRUST: Skill = { effect: 13, magic: 12 };
export const WIDE: Skill = { effect: 23, magic: 25 };
export const FIRE: Skill = { effect: 24, magic: 26 };
/** Blows that reach along a line, the strongest first. If the `setting` is on, they are armed automatically. */
export const LONG = [
  { effect: 53, magic: 76, setting: 'zs_zrjf' },
  { effect: 43, magic: 95, setting: 'z_autoskill_4' },
  { effect: 38, magic: 43, setting: 'zs_lyjf' },
] as const;
export const LONG_REACH = 4;

/** Milliseconds that the server adds to the cooldown of a skill. */
const GRACE = 1000;
/** Directions that the wide blow reaches, in eighths of a turn from the player's own. */
const ARC = [-1, 0, 1, 2];

/** Whether two cells lie in one row, column or diagonal. */
export function hasquadis(a: Cell, b: Cell) {
  const dx = Math.abs(a.x - b.x);
  const dy = Math.abs(a.y - b.y);
  return dx === 0 || dy === 0 || dx === dy;
}

/** Whether a skill can be armed again. */
export function checkcd({ effect, magic }: Skill) {
  if (effect === WIDE.effect) return !player.is_open_by;
  const lastUse = Fightmodule.lastUse.get(effect);
  return lastUse === undefined || clock.now() > lastUse + Skillmodule.checklegal(effect, magic) + GRACE;
}

/** The next blow will not be one with fire. */
export function noRagingFire(effect: number) {
  const isFireNext = canuseskill(FIRE) && (effect === FIRE.effect || checkcd(FIRE));
  return effect !== WIDE.effect && !isFireNext;
}

/**
 * Whether a blow may be a thrust. `away` counts the cells to where the target is going, `awayNow` those to where it
 * stands, if it is known. This also notes in `firstGWCS` whether the target comes from farther away.
 */
export function canCiSha(isInLine: boolean, awayNow: number | undefined, away: number, effect: number) {
  const { z_autoskill_1: always, z_autoskill_2: burns, zs_gwcs: fromAfar } = Config.GlobalCfglist;
  if (!isInLine) return false;
  const mayThrustNear = always === true && away <= 1;
  const mayThrust = mayThrustNear || (fromAfar === true && away === 2);
  if (!awayNow || !burns) return mayThrust;
  if (awayNow > 2) Fightmodule.firstGWCS = true;
  // A target that comes near gets a thrust first, then the blow with fire.
  if (awayNow === 2 && Fightmodule.firstGWCS) {
    Fightmodule.firstGWCS = false;
    return mayThrust;
  }
  return mayThrustNear || (fromAfar === true && awayNow === 2 && noRagingFire(effect));
}

/** More than one enemy stands where the wide blow reaches. */
export function can_auto_by(own: ObjectRole) {
  const cells = ARC.map((turn) => getMovePoint(own.grid, ((own.cur_dir ?? 0) + turn + 8) % 8, 1));
  const isEnemy = ({ isMe, is_die, type }: ObjectRole) => !isMe && !is_die && type !== OBJECT_Type.NPC;
  const isReached = ({ grid }: ObjectRole) => cells.some((cell) => isSameCell(cell, grid));
  return object_list.filter((one) => isEnemy(one) && isReached(one)).length > 1;
}

/** Arms the skill that the player has set to be used automatically. */
export function longrangeattack(own: ObjectRole, target: ObjectRole, away: number) {
  const settings = Config.GlobalCfglist;
  const { z_autoskill_2: usesFire, z_autoskill_3: usesWide } = settings;
  const isReady = (skill: Skill) => canuseskill(skill) && checkcd(skill);
  const cast = ({ effect, magic }: Skill) => useskill(effect, magic);
  if (usesFire && away <= 1 && isReady(FIRE)) return cast(FIRE);
  if (away <= LONG_REACH && hasquadis(own.grid, target.grid)) {
    const skill = LONG.find((one) => settings[one.setting] && isReady(one));
    if (skill) return cast(skill);
  }
  if (!usesWide || away > 1 || !canuseskill(WIDE)) return false;
  // Each request makes the server switch the wide blow on or off.
  return can_auto_by(own) !== player.is_open_by && cast(WIDE);
}
