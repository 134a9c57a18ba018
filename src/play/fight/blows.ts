import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { clock } from '../../engine/time/clock';
import { weaponAttackSound } from '../../res/sound/sounds';
import { PLAYER_STATE, STATE_WALK } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import { isWalkable, neighbourCells } from '../../world/map/cells';
import { type Cell, getorientation, isSameCell } from '../../world/map/directions';
import { object_list } from '../../world/registry/object-list';
import { hasobstacleID } from '../../world/registry/obstacles';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { player } from '../player';
import { Skillmodule } from '../skills/skill-module';
import { canuseskill, findLearnedMagic, type Skill } from './learned';
import { addhalo } from './target-lock';
import {
  canCiSha,
  FIRE_BLOW,
  hasquadis,
  LONG_RANGE_BLOWS,
  LONG_RANGE_CELLS,
  PLAIN_BLOW,
  POWER_BLOW,
  THRUST,
  WIDE_BLOW,
} from './warrior-skills';

/** Skills that are armed for a single blow. */
const ARMED_BLOWS: readonly Skill[] = [FIRE_BLOW, POWER_BLOW, ...LONG_RANGE_BLOWS];

/** Who strikes whom, and how far apart they are. */
export interface Blow {
  own: ObjectRole;
  /** The player himself when he strikes at nothing. */
  target: ObjectRole;
  /** The skill that is armed, 0 for none. */
  effect: number;
  dir: number;
  /** Cells to where the target is going, and more if it runs away. */
  goalDistance: number;
  /** Cells to where the target stands, if it is known. */
  currentDistance?: number;
}

/** Chooses the strongest blow that reaches the target. Null if the target is out of reach. */
function chooseBlow({ own, target, effect: armedEffect, goalDistance, currentDistance }: Blow): Skill | null {
  // As long as he has no mana for the armed skill, the player strikes as if none were armed.
  const armedSkill = ARMED_BLOWS.find((skill) => skill.effect === armedEffect && canuseskill(skill));
  const isInLine = hasquadis(own.grid, target.grid);
  const isNear = goalDistance <= 1;
  const { is_open_by: isWideBlowOn, is_open_cs: isThrustOn } = player;
  if (isNear && armedSkill === FIRE_BLOW) return FIRE_BLOW;
  const isLongRange = LONG_RANGE_BLOWS.some((skill) => skill === armedSkill);
  if (armedSkill && isLongRange && goalDistance <= LONG_RANGE_CELLS && isInLine) return armedSkill;
  if (isNear && armedSkill === POWER_BLOW && isInLine) return POWER_BLOW;
  if (isNear && !armedSkill && isWideBlowOn && canuseskill(WIDE_BLOW)) return WIDE_BLOW;
  const { effect } = armedSkill ?? PLAIN_BLOW;
  const isThrust = canCiSha(isInLine, currentDistance, goalDistance, effect) && isThrustOn && canuseskill(THRUST);
  if (isThrust && (!armedSkill || armedSkill === POWER_BLOW)) return THRUST;
  if (isNear || (!armedSkill && hasCaughtUp(own, target, goalDistance))) return PLAIN_BLOW;
  return null;
}

/** Whether both are moving, and the target is only out of reach because it has just taken a step. */
function hasCaughtUp(own: ObjectRole, target: ObjectRole, goalDistance: number) {
  const fleeDistance = Config.disAfterTargetMoved;
  const isMoving = ({ cur_state }: ObjectRole) => cur_state === STATE_WALK || cur_state === PLAYER_STATE.RUN;
  // If both go in the same direction, the target really stays out of reach.
  const isChase = fleeDistance > 0 && isMoving(own) && isMoving(target) && own.cur_dir !== target.cur_dir;
  const cellsToGoal = goalDistance - fleeDistance;
  return isChase && cellsToGoal !== 0 && cellsToGoal <= 1;
}

/** Strikes if the target is in reach. Returns whether it was. */
export function useattack(blow: Blow) {
  // Nobody can strike a target on his own cell. Automatic hunting steps aside first.
  if (!Config.autohookstate && blow.goalDistance === 0) return false;
  const skill = chooseBlow(blow);
  if (skill) attacking(skill, blow.own, blow.target, blow.dir);
  return skill !== null;
}

/** Sends one blow and shows it. */
export function attacking(skill: Skill, own: ObjectRole, intendedTarget: ObjectRole, intendedDir: number) {
  // Nobody can strike a target on his own cell. During automatic hunting, the player steps aside first.
  if (Config.autohookstate && isSameCell(own.grid, intendedTarget.grid) && stepAside(own)) return;
  let target = intendedTarget;
  let dir = intendedDir;
  // After quick presses of the attack button, the player strikes where his joystick points.
  if (Config.attack_lock_state && Config.rocker_move_dir !== -1) {
    dir = Config.rocker_move_dir;
    const actorAhead = hasobstacleID(own.grid, dir);
    if (actorAhead) {
      target = actorAhead;
      addhalo(target);
    }
  }
  const { playerLook } = own;
  if (playerLook) weaponAttackSound(SM.HIT, playerLook.wWeapon, playerLook.btGender);
  const targetCell = target.target_pos;
  Skillmodule.openMsg(skill.effect, own.target_pos, getorientation(own.grid, targetCell) ?? dir);
  Skillmodule.playself(skill.effect, skill.magicId, own, targetCell, target.id, findLearnedMagic(skill)?.Level);
  Config.attack_call_time = clock.now();
  Movemodule.stopmove();
  // An armed skill is used up only by its own blow.
  if (player.atttype === skill.effect) player.atttype = 0;
}

/** Walks to a free cell beside the target: two actors on the same cell can't fight. */
function stepAside(own: ObjectRole) {
  const isFree = (cell: Cell) =>
    isWalkable(cell) && !object_list.some((actor) => !actor.is_die && isSameCell(actor.grid, cell));
  const freeCell = neighbourCells(own.grid).find(isFree);
  if (!freeCell) return false;
  Fightmodule.leavefight();
  Movemodule.startmove(own.grid, freeCell);
  return true;
}
