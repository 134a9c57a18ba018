import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import { holdPlayer, mayAct, releasePlayer } from '../../defs/may-act';
import { clock } from '../../engine/time/clock';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { GUARD, STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { checkParalysisServer } from '../../world/actors/status-colours';
import type { Cell } from '../../world/map/directions';
import { autoChangeFu, autoChangePoison } from '../auto/supplies';
import { Fightmodule } from '../fight-module';
import { player, REQUEST } from '../player';
import { Skillmodule } from '../skills/skill-module';
import { CHARGE, getskillpos } from './aiming';
import { learnedMagic } from './learned';

const CHARGE_DELAY = 35;

/** Whether a skill only arms a blow or switches one on or off. It needs no target cell. */
export const isWarriorSkill = (effect: number, magic: number) =>
  [13, 23, 24, 43, 53].includes(effect) || (effect === 38 && magic === 43);
/** Whether this is the blow with fire, on a server where its cooldown begins only when the blow strikes. */
export const isDoubleFire = (effect: number, magic: number) =>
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

/** The table row of a skill. It also holds the time of the last cast. */
function rowOf(effect: number, magic: number, level = learnedMagic({ effect, magic })?.Level ?? 0) {
  return isCustomMagic(magic) ? Skillmodule.findCustomSkill(magic, level) : Skillmodule.getskilldata(effect, magic);
}

/**
 * Whether a skill's cooldown is over and at least `pause` milliseconds have passed since its last cast. An attempt that
 * the client refused, or that still waits, doesn't count as a cast.
 */
export function isCooledDown(effect: number, magic: number, pause = 0) {
  const cooldown = Skillmodule.checklegal(effect, magic);
  const lastCast = rowOf(effect, magic)?.use_time ?? Number.NEGATIVE_INFINITY;
  return clock.now() - lastCast > Math.max(pause, cooldown);
}

/** Whether a skill can be cast now: both its own cooldown and the one between any two spells are over. */
export function isReadyToCast(effect: number, magic: number, pause = 0) {
  const { SpellIntervalTime = 0 } = Config.g_ClientConfig;
  return isCooledDown(effect, magic, pause) && clock.now() - Config.G_SkillTime > SpellIntervalTime;
}

/** Keeps a spell until the player is ready, unless a blow is already waiting. */
function postpone(effect: number, magic: number, cell: Cell | null, level: number | undefined, coolsLater: boolean) {
  if (player.use_attack) return;
  player.use_skill = true;
  Config.activate_skilluse = effect;
  Config.activate_skilltype = magic;
  Config.activate_skillpos = cell;
  player.waitingCast = { level, coolsLater };
}

function forgetWaitingCast() {
  player.use_skill = false;
  player.waitingCast = null;
  Config.activate_skilluse = 0;
  Config.activate_skillpos = null;
}

/**
 * Casts a spell or arms a warrior's skill. Returns whether a request goes to the server. With `coolsLater`, the
 * skill pad shows the cooldown only when the blow strikes.
 */
export function useskill(effect: number, magic: number, cell: Cell | null = null, level?: number, coolsLater = false) {
  const { own } = ObjectRole;
  if (!effect || !own || own.rides || !mayAct('cast')) {
    player.use_skill = false;
    return false;
  }
  if (!useskillrule()) {
    postpone(effect, magic, cell, level, coolsLater);
    return false;
  }
  // If the cast fails from here on, it would not help to wait and try again.
  player.use_skill = false;
  const knownLevel = level ?? learnedMagic({ effect, magic })?.Level;
  const skill = rowOf(effect, magic, knownLevel);
  Config.skill_count_cd = Skillmodule.checklegal(effect, magic);
  if (!skill || !isReadyToCast(effect, magic)) return false;
  const now = clock.now();
  if (isDoubleFire(effect, magic) && now - Config.cdTimerStart <= Config.skill_count_cd) return false;

  Config.G_SkillTime = now;
  skill.use_time = now;
  const goal = getskillpos(effect, cell, magic);
  Fightmodule.AttOff_list.clear();
  putOnSupplies(effect, magic);
  forgetWaitingCast();

  const isRepel = effect === 6 && magic === 8;
  if (isWarriorSkill(effect, magic)) {
    player.controltype = REQUEST.BLOW;
    Fightmodule.lastUse.set(effect, now);
    if (effect === 43 && magic === 41) Skillmodule.playself(effect, magic, own, goal, 0, knownLevel);
  } else {
    player.controltype = REQUEST.SPELL;
    if ('isCustomSkill' in skill) Skillmodule.playCustomSkillForTarget(skill, own, goal);
    else if (!isRepel) Skillmodule.playself(effect, magic, own, goal, 0, knownLevel);
  }

  if (effect === CHARGE || isRepel) charge(own, effect, goal, magic, knownLevel);
  else {
    own.currMagicId = magic;
    Skillmodule.sendMsg(effect, goal, own.cur_dir ?? 0, magic, knownLevel, coolsLater);
  }
  return true;
}

function putOnSupplies(effect: number, magic: number) {
  if (!Config.GlobalCfglist.d_autoskill_3 || Config.g_ClientConfig.Params?.[4] !== ARE_PUT_ON) return;
  if (needsPoison(effect, magic)) autoChangePoison();
  if (NEEDS_AMULET.has(effect)) autoChangeFu();
}

function charge(own: ObjectRole, effect: number, goal: Cell, magic: number, level: number | undefined) {
  Config.g_furious_collision_end = false;
  releasePlayer('charge');
  own.later(CHARGE_DELAY, () => {
    // The player may have changed the map meanwhile, or died.
    if (!own.isMe || !mayAct('cast')) return;
    if (effect === CHARGE) holdPlayer('charge');
    Skillmodule.sendMsg(effect, goal, own.cur_dir ?? 0, magic, level);
  });
}
