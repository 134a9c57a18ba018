import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { clock } from '../../engine/time/clock';
import { weaponAttackSound } from '../../res/sound/sounds';
import { PLAYER_ACTION, WALK } from '../../world/actors/actor-fields';
import type { ObjectRole } from '../../world/actors/object-role';
import { isWalkable, neighbours } from '../../world/map/cells';
import { type Cell, getorientation, isSameCell } from '../../world/map/directions';
import { object_list } from '../../world/registry/object-list';
import { hasobstacleID } from '../../world/registry/obstacles';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { player } from '../player';
import { Skillmodule } from '../skills/skill-module';
import { canuseskill, learnedMagic, type Skill } from './learned';
import { addhalo } from './target-lock';
import { canCiSha, FIRE, hasquadis, LONG, LONG_REACH, PLAIN, POWER, THRUST, WIDE } from './warrior-skills';

/** Who strikes whom, and how far apart they are. */
export interface Blow {
  own: ObjectRole;
  /** The player himself when he strikes at nothing. */
  target: ObjectRole;
  /** The skill that is armed, 0 for none. */
  effect: number;
  dir: number;
  /** Cells to where the target is going, and more if it runs away. */
  away: number;
  /** Cells to where the target stands, if it is known. */
  awayNow?: number;
}

/** The blow for this distance, the strongest first; null when the target is out of reach. */
function chooseBlow({ own, target, effect, away, awayNow }: Blow): Skill | null {
  const isInLine = hasquadis(own.grid, target.grid);
  const isNear = away <= 1;
  const { is_open_by, is_open_cs } = player;
  if (isNear && effect === FIRE.effect && canuseskill(FIRE)) return FIRE;
  const long = LONG.find((skill) => skill.effect === effect);
  if (long && away <= LONG_REACH && isInLine && canuseskill(long)) return long;
  if (isNear && effect === POWER.effect && isInLine && canuseskill(POWER)) return POWER;
  if (isNear && effect === PLAIN.effect && is_open_by && canuseskill(WIDE)) return WIDE;
  const isThrust = canCiSha(isInLine, awayNow, away, effect) && is_open_cs && canuseskill(THRUST);
  if (isThrust && (effect === PLAIN.effect || effect === POWER.effect)) return THRUST;
  if (isNear || (effect === PLAIN.effect && isCaughtUp(own, target, away))) return PLAIN;
  return null;
}

/** Both run, and the target is only ahead because he has just set out. */
function isCaughtUp(own: ObjectRole, target: ObjectRole, away: number) {
  const ahead = Config.disAfterTargetMoved;
  const runs = ({ cur_state }: ObjectRole) => cur_state === WALK || cur_state === PLAYER_ACTION.RUN;
  const isChase = ahead > 0 && runs(own) && runs(target) && own.cur_dir !== target.cur_dir;
  return isChase && away !== ahead && away - ahead <= 1;
}

/** Strikes if the target is in reach. Returns whether it was. */
export function useattack(blow: Blow) {
  if (!Config.autohookstate && blow.away === 0) return false;
  const skill = chooseBlow(blow);
  if (skill) attacking(skill, blow.own, blow.target, blow.dir);
  return skill !== null;
}

/** Sends one blow and shows it. */
export function attacking(skill: Skill, own: ObjectRole, struck: ObjectRole, facing: number) {
  if (Config.autohookstate && isSameCell(own.grid, struck.grid) && stepAside(own)) return;
  let target = struck;
  let dir = facing;
  if (Config.attack_lock_state && Config.rocker_move_dir !== -1) {
    dir = Config.rocker_move_dir;
    const inTheWay = hasobstacleID(own.grid, dir);
    if (inTheWay) {
      target = inTheWay;
      addhalo(target);
    }
  }
  const { humLook } = own;
  if (humLook) weaponAttackSound(SM.HIT, humLook.wWeapon, humLook.btGender);
  const goal = target.target_pos;
  Skillmodule.openMsg(skill.effect, own.target_pos, getorientation(own.grid, goal) ?? dir);
  Skillmodule.playself(skill.effect, skill.magic, own, goal, target.id, learnedMagic(skill)?.Level);
  Config.attack_call_time = clock.now();
  Movemodule.stopmove();
  player.atttype = 0;
}

/** Walks to a free cell beside the target: two actors on the same cell can't fight. */
function stepAside(own: ObjectRole) {
  const isFree = (cell: Cell) =>
    isWalkable(cell) && !object_list.some((one) => !one.is_die && isSameCell(one.grid, cell));
  const free = neighbours(own.grid).find(isFree);
  if (!free) return false;
  Fightmodule.leavefight();
  Movemodule.startmove(own.grid, free);
  return true;
}
