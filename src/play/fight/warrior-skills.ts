import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EFFECT, MAGIC_ID } from '../../defs/skill-numbers';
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

export const PLAIN_BLOW: Skill = { effect: EFFECT.PLAIN_BLOW, magicId: 0 };
export const POWER_BLOW: Skill = { effect: EFFECT.POWER_BLOW, magicId: 7 };
export const THRUST: Skill = { effect: EFFECT.THRUST, magicId: MAGIC_ID.THRUST };
export const WIDE_BLOW: Skill = { effect: EFFECT.WIDE_BLOW, magicId: 25 };
export const FIRE_BLOW: Skill = { effect: EFFECT.FIRE_BLOW, magicId: MAGIC_ID.FIRE_BLOW };
/** Blows that reach along a line, the strongest first. If the `setting` is on, they are armed automatically. */
export const LONG_RANGE_BLOWS: readonly (Skill & { readonly setting: 'zs_zrjf' | 'z_autoskill_4' | 'zs_lyjf' })[] = [
  { effect: EFFECT.SUN_BLOW, magicId: MAGIC_ID.SUN_BLOW, setting: 'zs_zrjf' },
  { effect: EFFECT.SKY_BLOW, magicId: MAGIC_ID.SKY_BLOW, setting: 'z_autoskill_4' },
  { effect: EFFECT.DRAGON_BLOW, magicId: MAGIC_ID.DRAGON_BLOW, setting: 'zs_lyjf' },
];
export const LONG_RANGE_CELLS = 4;

/** The server adds this time to the cooldown of a skill. */
const EXTRA_COOLDOWN_MS = 1000;
/** Directions that the wide blow reaches, in eighths of a turn from the player's own. */
const WIDE_BLOW_TURNS = [-1, 0, 1, 2];

/** Whether two cells lie in one row, column or diagonal. */
export function hasquadis(a: Cell, b: Cell) {
  const dx = Math.abs(a.x - b.x);
  const dy = Math.abs(a.y - b.y);
  return dx === 0 || dy === 0 || dx === dy;
}

/** Whether a skill can be armed again. */
export function checkcd({ effect, magicId }: Skill) {
  // The wide blow stays armed until it is switched off.
  if (effect === WIDE_BLOW.effect) return !player.is_open_by;
  const lastUse = Fightmodule.lastArmedAt.get(effect);
  return lastUse === undefined || clock.now() > lastUse + Skillmodule.checklegal(effect, magicId) + EXTRA_COOLDOWN_MS;
}

/** Whether a thrust from afar may come next. It must not take the place of a wide blow or one with fire. */
export function noRagingFire(effect: number) {
  const isFireNext = canuseskill(FIRE_BLOW) && (effect === FIRE_BLOW.effect || checkcd(FIRE_BLOW));
  return effect !== WIDE_BLOW.effect && !isFireNext;
}

/**
 * Whether a blow may be a thrust, which reaches two cells in a line. `goalDistance` counts the cells to where the target
 * is going, `currentDistance` those to where it stands, if it is known. This also notes in `firstGWCS` whether the target
 * comes from farther away.
 */
export function canCiSha(isInLine: boolean, currentDistance: number | undefined, goalDistance: number, effect: number) {
  const { z_autoskill_1: thrustsAlways, z_autoskill_2: usesFireBlow, zs_gwcs: thrustsFromAfar } = Config.GlobalCfglist;
  if (!isInLine) return false;
  const mayThrustNear = thrustsAlways === true && goalDistance <= 1;
  const mayThrust = mayThrustNear || (thrustsFromAfar === true && goalDistance === 2);
  if (!currentDistance || !usesFireBlow) return mayThrust;
  const isOutOfReach = currentDistance > 2;
  if (isOutOfReach) Fightmodule.firstGWCS = true;
  // A target that comes near gets a thrust first, then the blow with fire.
  if (currentDistance === 2 && Fightmodule.firstGWCS) {
    Fightmodule.firstGWCS = false;
    return mayThrust;
  }
  return mayThrustNear || (thrustsFromAfar === true && currentDistance === 2 && noRagingFire(effect));
}

/** Whether more than one enemy stands where the wide blow reaches. */
export function can_auto_by(own: ObjectRole) {
  const cells = WIDE_BLOW_TURNS.map((turn) => getMovePoint(own.grid, ((own.cur_dir ?? 0) + turn + 8) % 8, 1));
  const isEnemy = ({ isMe, is_die, type }: ObjectRole) => !isMe && !is_die && type !== OBJECT_Type.NPC;
  const isReached = ({ grid }: ObjectRole) => cells.some((cell) => isSameCell(cell, grid));
  return object_list.filter((actor) => isEnemy(actor) && isReached(actor)).length > 1;
}

/** Arms one of the skills that the player wants to be used automatically. Returns whether a request was sent. */
export function longrangeattack(own: ObjectRole, target: ObjectRole, goalDistance: number) {
  const settings = Config.GlobalCfglist;
  const { z_autoskill_2: usesFireBlow, z_autoskill_3: usesWideBlow } = settings;
  const isReady = (skill: Skill) => canuseskill(skill) && checkcd(skill);
  const cast = ({ effect, magicId }: Skill) => useskill(effect, magicId);
  if (usesFireBlow && goalDistance <= 1 && isReady(FIRE_BLOW)) return cast(FIRE_BLOW);
  if (goalDistance <= LONG_RANGE_CELLS && hasquadis(own.grid, target.grid)) {
    const skill = LONG_RANGE_BLOWS.find((longRangeBlow) => settings[longRangeBlow.setting] && isReady(longRangeBlow));
    if (skill) return cast(skill);
  }
  if (!usesWideBlow || goalDistance > 1 || !canuseskill(WIDE_BLOW)) return false;
  // Each request makes the server switch the wide blow on or off.
  const hitsSeveral = can_auto_by(own);
  const isWideBlowOn = player.is_open_by;
  return hitsSeveral !== isWideBlowOn && cast(WIDE_BLOW);
}
