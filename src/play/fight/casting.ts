import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import { holdPlayer, mayAct, releasePlayer } from '../../defs/may-act';
import { EFFECT, MAGIC_ID } from '../../defs/skill-numbers';
import { clock } from '../../engine/time/clock';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { STATE_GUARD, STATE_STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { checkParalysisServer } from '../../world/actors/status-colours';
import type { Cell } from '../../world/map/directions';
import { autoChangeFu, autoChangePoison, SUPPLY_RULE, supplyRule } from '../auto/supplies';
import { Fightmodule } from '../fight-module';
import { LAST_BUSY_FRAME, player, REQUEST_KIND } from '../player';
import { Skillmodule } from '../skills/skill-module';
import { getskillpos } from './aiming';
import { findLearnedMagic } from './learned';

/** The request for a charge is sent this long after the player's order. */
const CHARGE_DELAY_MS = 35;

/** Skills that only arm a blow or switch one on or off. */
const ARMING_EFFECTS: readonly number[] = [
  EFFECT.THRUST,
  EFFECT.WIDE_BLOW,
  EFFECT.FIRE_BLOW,
  EFFECT.SKY_BLOW,
  EFFECT.SUN_BLOW,
];

/** Whether a skill only arms a blow or switches one on or off. It needs no target cell. */
export const isWarriorSkill = (effect: number, magicId: number) =>
  ARMING_EFFECTS.includes(effect) || (effect === EFFECT.DRAGON_BLOW && magicId === MAGIC_ID.DRAGON_BLOW);

/** Whether this is the blow with fire, on a server where its cooldown begins only when the blow strikes. */
export const hasDelayedCooldown = (effect: number, magicId: number) =>
  Config.g_ClientConfig.boDisabledDoubleFireHitSkill === 1 &&
  effect === EFFECT.FIRE_BLOW &&
  magicId === MAGIC_ID.FIRE_BLOW;

/** Skills that use up an amulet. */
const AMULET_EFFECTS = new Set<number>([
  EFFECT.SOUL_CHARM,
  EFFECT.MAGIC_WARD,
  EFFECT.ARMOUR_WARD,
  EFFECT.SUMMON_SKELETON,
  EFFECT.HIDING,
  EFFECT.GROUP_HIDING,
  EFFECT.SUMMON_BEAST,
]);
const needsPoison = (effect: number, magicId: number) =>
  effect === EFFECT.POISON || (effect === EFFECT.POISON_CLOUD && magicId === MAGIC_ID.POISON_CLOUD);

/** Whether the player is ready for a spell. */
export function useskillrule() {
  const { own } = ObjectRole;
  if (!own?.action_over || own.is_die) return false;
  if (own.paralysis_state) return checkParalysisServer(PARALYSISACTIVE_Type.MAGIC);
  return own.cur_state === STATE_STAND || own.cur_state === STATE_GUARD || own.cur_frame_index > LAST_BUSY_FRAME;
}

/** Finds the table row of a skill. It also holds the time of the last cast. */
function findSkillRow(effect: number, magicId: number, level = findLearnedMagic({ effect, magicId })?.Level ?? 0) {
  return isCustomMagic(magicId)
    ? Skillmodule.findCustomSkill(magicId, level)
    : Skillmodule.getskilldata(effect, magicId);
}

/**
 * Whether a skill's cooldown is over and at least `minPauseMs` have passed since its last cast. An attempt that the
 * client refused, or that still waits, doesn't count as a cast.
 */
export function isCooledDown(effect: number, magicId: number, minPauseMs = 0) {
  const cooldownMs = Skillmodule.checklegal(effect, magicId);
  const lastCast = findSkillRow(effect, magicId)?.use_time ?? Number.NEGATIVE_INFINITY;
  return clock.now() - lastCast > Math.max(minPauseMs, cooldownMs);
}

/** Whether a skill can be cast now: both its own cooldown and the one between any two spells are over. */
export function isReadyToCast(effect: number, magicId: number, minPauseMs = 0) {
  const { SpellIntervalTime = 0 } = Config.g_ClientConfig;
  return isCooledDown(effect, magicId, minPauseMs) && clock.now() - Config.G_SkillTime > SpellIntervalTime;
}

/** Keeps a spell, which is cast as soon as the player is ready. If a blow is already waiting, the spell is dropped. */
function storePendingCast(
  effect: number,
  magicId: number,
  cell: Cell | null,
  level: number | undefined,
  delaysCooldown: boolean,
) {
  if (player.use_attack) return;
  player.use_skill = true;
  Config.activate_skilluse = effect;
  Config.activate_skilltype = magicId;
  Config.activate_skillpos = cell;
  player.pendingCast = { level, delaysCooldown };
}

/** Forgets the spell that waited until the player was ready. */
function clearPendingCast() {
  player.use_skill = false;
  player.pendingCast = null;
  Config.activate_skilluse = 0;
  Config.activate_skillpos = null;
}

/**
 * Casts a spell or arms a warrior's skill. Returns whether a request goes to the server. With `delaysCooldown`, the
 * skill pad shows the cooldown only when the blow strikes.
 */
export function useskill(
  effect: number,
  magicId: number,
  cell: Cell | null = null,
  level?: number,
  delaysCooldown = false,
) {
  const { own } = ObjectRole;
  if (!effect || !own || own.rides || !mayAct('cast')) {
    player.use_skill = false;
    return false;
  }
  if (!useskillrule()) {
    storePendingCast(effect, magicId, cell, level, delaysCooldown);
    return false;
  }
  // If the cast fails from here on, it would not help to wait and try again.
  player.use_skill = false;
  const skillLevel = level ?? findLearnedMagic({ effect, magicId })?.Level;
  const skill = findSkillRow(effect, magicId, skillLevel);
  Config.skill_count_cd = Skillmodule.checklegal(effect, magicId);
  if (!skill || !isReadyToCast(effect, magicId)) return false;
  const now = clock.now();
  if (hasDelayedCooldown(effect, magicId) && now - Config.cdTimerStart <= Config.skill_count_cd) return false;

  Config.G_SkillTime = now;
  skill.use_time = now;
  const targetCell = getskillpos(effect, cell, magicId);
  Fightmodule.AttOff_list.clear();
  equipSupplies(effect, magicId);
  clearPendingCast();

  const isRepel = effect === EFFECT.REPEL && magicId === MAGIC_ID.REPEL;
  if (isWarriorSkill(effect, magicId)) {
    player.controltype = REQUEST_KIND.BLOW;
    Fightmodule.lastArmedAt.set(effect, now);
    // Skill 41 has the effect of the sky blow too. It is shown when it is armed, and not only when it strikes.
    const isShownWhenArmed = effect === EFFECT.SKY_BLOW && magicId === 41;
    if (isShownWhenArmed) Skillmodule.playself(effect, magicId, own, targetCell, 0, skillLevel);
  } else {
    player.controltype = REQUEST_KIND.SPELL;
    if ('isCustomSkill' in skill) Skillmodule.playCustomSkillForTarget(skill, own, targetCell);
    else if (!isRepel) Skillmodule.playself(effect, magicId, own, targetCell, 0, skillLevel);
  }

  if (effect === EFFECT.CHARGE || isRepel) requestCharge(own, effect, targetCell, magicId, skillLevel);
  else {
    own.currMagicId = magicId;
    Skillmodule.sendMsg(effect, targetCell, own.cur_dir ?? 0, magicId, skillLevel, delaysCooldown);
  }
  return true;
}

/** Puts on the amulet or the poison that a spell uses up, if the player and the server want this. */
function equipSupplies(effect: number, magicId: number) {
  const putsOnSupplies = Config.GlobalCfglist.d_autoskill_3;
  if (!putsOnSupplies || supplyRule() !== SUPPLY_RULE.PUT_ON_BEFORE_CAST) return;
  if (needsPoison(effect, magicId)) autoChangePoison();
  if (AMULET_EFFECTS.has(effect)) autoChangeFu();
}

/** Asks, after a short delay, for a charge or for the spell that pushes others away. */
function requestCharge(own: ObjectRole, effect: number, targetCell: Cell, magicId: number, level: number | undefined) {
  Config.g_furious_collision_end = false;
  releasePlayer('charge');
  own.runLater(CHARGE_DELAY_MS, () => {
    // The player may have changed the map meanwhile, or died.
    if (!own.isMe || !mayAct('cast')) return;
    if (effect === EFFECT.CHARGE) holdPlayer('charge');
    Skillmodule.sendMsg(effect, targetCell, own.cur_dir ?? 0, magicId, level);
  });
}
