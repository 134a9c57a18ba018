import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import { hold, lift, mayAct } from '../../defs/may-act';
import { clock } from '../../engine/clock';
import { GUARD, STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { checkParalysisServer } from '../../world/actors/status-colours';
import type { Cell } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { findlateobject } from '../../world/registry/targets';
import { autoChangeFu, autoChangePoison } from '../auto/supplies';
import { Fightmodule } from '../fight-module';
import { playerActions } from '../player-actions';
import { Objectcontrol, REQUEST } from '../player-control';
import { isCustomMagic } from '../skills/custom-skills';
import { Skillmodule } from '../skills/skill-module';
import { checkFastLightLockRelease, isselfskill } from '../skills/skill-rules';
import { learnedMagic } from './learned';
import { addhalo } from './target-lock';

const CHARGE = 25;
const CHARGE_DELAY = 35;
const SUMMONS = new Set([15, 28]);
/** Cast where the player stands. */
const ON_OWN_CELL = new Set([5, 13, 15, 16, 23, 24, 28, 29, 38, 43, 53]);
const NEAR = 8;

const isWarriorSkill = (effect: number, magic: number) =>
  [13, 23, 24, 43, 53].includes(effect) || (effect === 38 && magic === 43);
const isDoubleFire = (effect: number, magic: number) =>
  Config.g_ClientConfig.boDisabledDoubleFireHitSkill === 1 && effect === 24 && magic === 26;

const NEEDS_AMULET = new Set([10, 11, 12, 15, 16, 17, 28]);
const needsPoison = (effect: number, magic: number) => effect === 4 || (effect === 46 && magic === 38);
/** Rule of the server for amulets and poison: they are put on before the cast. */
const ARE_PUT_ON = 2;

/** Whether the player is ready for a spell. */
export function useskillrule() {
  const { own } = ObjectRole;
  if (!own?.action_over || own.is_die) return false;
  if (own.paralysis_state) return checkParalysisServer(PARALYSISACTIVE_Type.MAGIC);
  return own.cur_state === STAND || own.cur_state === GUARD || own.cur_frame_index > 5;
}

/** The cell that a spell is aimed at. Without a target the nearest enemy becomes it. */
export function getskillpos(effect: number, cell: Cell | null | undefined, magic: number): Cell {
  const { own } = ObjectRole;
  if (!own) return cell ?? { x: 0, y: 0 };
  const aim = cell ?? aimed(own, effect);
  if (isCustomMagic(magic)) return aim;
  // A charge has no goal: its direction travels in the place of x.
  if (effect === CHARGE) return { x: own.cur_dir ?? 0, y: 0 };
  return ON_OWN_CELL.has(effect) ? own.grid : aim;
}

function aimed(own: ObjectRole, effect: number): Cell {
  const dir = own.cur_dir ?? 0;
  const locked = findobject(Config.lockingID);
  const isAtTarget = checkFastLightLockRelease(effect);
  if (locked && !locked.is_die && isAtTarget) return locked.target_pos;
  if (isselfskill(effect)) return getMovePoint(own.grid, dir, 5);
  const nearest = isAtTarget ? findlateobject(own.grid, NEAR) : null;
  if (!nearest) return getMovePoint(own.grid, dir, 6);
  addhalo(nearest);
  return nearest.target_pos;
}

/** The spell waits until the player is ready, unless a blow does. */
function postpone(effect: number, magic: number, cell: Cell | null, level: number | undefined, isDouble: boolean) {
  if (!Objectcontrol.use_attack) {
    Objectcontrol.use_skill = true;
    Config.activate_skilluse = effect;
    Config.activate_skilltype = magic;
    Config.activate_skillpos = cell;
    Objectcontrol.waitingCast = { level, isDouble };
  }
  if (Config.autohookstate && SUMMONS.has(effect)) playerActions.summonAgain();
}

function forgetWaiting() {
  Objectcontrol.use_skill = false;
  Objectcontrol.waitingCast = null;
  Config.activate_skilluse = 0;
  Config.activate_skillpos = null;
}

/** Casts a spell, or arms a warrior's skill. Answers whether the server was asked. */
export function useskill(effect: number, magic: number, cell: Cell | null = null, level?: number, isDouble = false) {
  const { own } = ObjectRole;
  if (!effect || !own || own.rides || !mayAct('cast')) {
    Objectcontrol.use_skill = false;
    return false;
  }
  if (!useskillrule()) {
    postpone(effect, magic, cell, level, isDouble);
    return false;
  }
  // Whatever refuses it from here on, waiting would not help.
  Objectcontrol.use_skill = false;
  const known = level ?? learnedMagic({ effect, magic })?.Level;
  const custom = isCustomMagic(magic) ? Skillmodule.findCustomSkill(magic, known ?? 0) : null;
  const skill = isCustomMagic(magic) ? custom : Skillmodule.getskilldata(effect, magic);
  Config.skill_count_cd = Skillmodule.checklegal(effect, magic);
  const now = clock.now();
  const { SpellIntervalTime = 0 } = Config.g_ClientConfig;
  if (!skill || now - (skill.use_time ?? 0) <= Config.skill_count_cd) return false;
  if (now - Config.G_SkillTime <= SpellIntervalTime) return false;
  if (Config.cdTimerStart && isDoubleFire(effect, magic)) return false;

  Config.G_SkillTime = now;
  skill.use_time = now;
  const goal = getskillpos(effect, cell, magic);
  Fightmodule.AttOff_list.clear();
  putOn(effect, magic);
  forgetWaiting();

  const isRepel = effect === 6 && magic === 8;
  if (isWarriorSkill(effect, magic)) {
    Objectcontrol.controltype = REQUEST.BLOW;
    Fightmodule.lastUse.set(effect, now);
    if (effect === 43 && magic === 41) Skillmodule.playself(effect, magic, own, goal, 0, known);
  } else {
    Objectcontrol.controltype = REQUEST.SPELL;
    if (custom) Skillmodule.playCustomSkillForTarget(custom, own, goal);
    else if (!isRepel) Skillmodule.playself(effect, magic, own, goal, 0, known);
  }

  if (effect === CHARGE || isRepel) charge(own, effect, goal, magic, known);
  else {
    own.currMagicId = magic;
    Skillmodule.sendMsg(effect, goal, own.cur_dir ?? 0, magic, known, isDouble);
  }
  return true;
}

function putOn(effect: number, magic: number) {
  if (!Config.GlobalCfglist.d_autoskill_3 || Config.g_ClientConfig.Params?.[4] !== ARE_PUT_ON) return;
  if (needsPoison(effect, magic)) autoChangePoison();
  if (NEEDS_AMULET.has(effect)) autoChangeFu();
}

function charge(own: ObjectRole, effect: number, goal: Cell, magic: number, level: number | undefined) {
  Config.g_furious_collision_end = false;
  lift('charge');
  own.later(CHARGE_DELAY, () => {
    // The player may have changed the map meanwhile, or died.
    if (!own.isMe || !mayAct('cast')) return;
    if (effect === CHARGE) hold('charge');
    Skillmodule.sendMsg(effect, goal, own.cur_dir ?? 0, magic, level);
  });
}
