import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import { mayAct } from '../../defs/may-act';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { logFailure } from '../../items/messages';
import { send } from '../../net/send';
import { END_EVENT, PLAYER_STATE, STATE_GUARD, STATE_STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { checkParalysisServer } from '../../world/actors/status-colours';
import { getorientation } from '../../world/map/directions';
import { minAttackIntervalMs } from '../../world/pace';
import { isCorpseClickable } from '../../world/registry/click-npc';
import { findobject } from '../../world/registry/object-list';
import { findlateobject, getStormObject } from '../../world/registry/targets';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { sendButchAnimal } from '../net/requests';
import { LAST_BUSY_FRAME, player, REQUEST_KIND } from '../player';
import { checkUseCiSha } from '../skills/skill-rules';
import { attacking, useattack } from './blows';
import { cellsBetween, startchaseing } from './chase';
import { addhalo, delhalo } from './target-lock';
import { FIRE_BLOW, longrangeattack, PLAIN_BLOW } from './warrior-skills';

const DEFAULT_REACH_CELLS = 2;
/** Ten points of attack speed shorten the time between two blows by this. */
const MS_PER_TEN_SPEED_POINTS = 55;

/** The least time between two blows, in milliseconds. The player's speeds shorten it. */
export function getattfasttime() {
  const { btItemSpeed: msPerItemPoint = 0 } = Config.g_ClientConfig;
  const { rolespeed: speedPointsOfItems } = Config;
  const speed = ObjectRole.own?.attsp ?? 0;
  return (
    minAttackIntervalMs(Config.g_ClientConfig) -
    (MS_PER_TEN_SPEED_POINTS * speed) / 10 -
    speedPointsOfItems * msPerItemPoint
  );
}

/** Whether the player is ready for a blow. */
function usefightrule() {
  const { own } = ObjectRole;
  if (!own) return false;
  const { cur_state: state, action_over, cur_frame_index } = own;
  // The last frames of an action that is over can be left out.
  const isAlmostShown = action_over && cur_frame_index > LAST_BUSY_FRAME;
  return [STATE_STAND, STATE_GUARD, PLAYER_STATE.STRUCK].includes(state) || isAlmostShown;
}

const isAttackTooSoon = () => clock.now() - Config.attack_call_time < getattfasttime();

/** Makes the skill that was armed first the next blow. */
function takeArmedBlow() {
  player.controltype = REQUEST_KIND.BLOW;
  player.atttype = player.skillList.shift() ?? player.atttype;
}

/**
 * Strikes the locked target or takes a step towards it. Returns whether the player did anything. With `isSilent`, a
 * missing target isn't reported.
 */
export function fight(isSilent = false) {
  const { own } = ObjectRole;
  if (!own || own.rides || !mayAct('strike')) return false;
  // With `use_attack`, the blow waits until the player is ready.
  if (!usefightrule() || !player.canSendAction()) {
    if (isSilent) return false;
    // If a spell waits too, the fight goes on after it.
    if (player.use_skill) Config.attackerID = Config.lockingID;
    else player.use_attack = true;
    return false;
  }
  if (isAttackTooSoon()) {
    player.use_attack = true;
    return false;
  }
  player.use_attack = false;
  if (own.paralysis_state && !checkParalysisServer(PARALYSISACTIVE_Type.ATTACK)) return false;
  takeArmedBlow();
  startattack(own, player.atttype, isSilent);
  // An armed skill that was not used yet, for example because no target is in reach, waits behind the others.
  if (player.atttype) player.skillList.push(player.atttype);
  return true;
}

/** How the server reports that it could not arm a skill. */
const SKILL_FAILURE_TEXTS = ['召唤烈火精灵失败', '开启逐日剑法失败', '龙影剑法开启失败', '开天斩开启失败'];

/** Called with each report of the server. If it could not arm a skill, the player strikes without it. */
export function attackIfSkillFailed(text: string) {
  if (Config.lockingID && SKILL_FAILURE_TEXTS.some((failure) => text.includes(failure))) fight();
}

/** Strikes in the direction that the player faces. Returns whether he did anything. */
export function storm() {
  const { own } = ObjectRole;
  if (!own || own.rides || !mayAct('strike')) return false;
  if (!usefightrule() || !player.canSendAction() || isAttackTooSoon()) return false;
  // This blow is a plain one. Armed skills wait for the next `fight`.
  player.controltype = REQUEST_KIND.BLOW;
  Fightmodule.leavefight();
  Movemodule.stopmove();
  if (Config.lockingID) delhalo(Config.lockingID);
  const prefersThrust = checkUseCiSha();
  const reachCells = prefersThrust ? 2 : 1;
  // With himself as target, the player strikes at nothing.
  const target = getStormObject(own, own.grid, reachCells) ?? own;
  const blow = { own, target, effect: PLAIN_BLOW.effect, dir: own.cur_dir ?? 0 };
  // If no thrust from afar is possible, the player strikes as if the target were near.
  return useattack({ ...blow, goalDistance: reachCells }) || useattack({ ...blow, goalDistance: 1 });
}

/** Attacks the locked target, or else the nearest enemy. If the target is out of reach, the chase begins. */
function startattack(own: ObjectRole, effect: number, isSilent: boolean) {
  const target = findobject(Config.lockingID) ?? lockNearestEnemy(own);
  if (!target) return strikeAtNothing(own, isSilent);
  // The player has turned to another target. How far the former one has fled no longer counts.
  if (Config.attackerID !== target.id) Config.disAfterTargetMoved = 0;
  Config.attackerID = target.id;
  const cellsToGoal = cellsBetween(own.grid, target.target_pos);
  const isUsefulCorpse = target.is_die && target.node.active && isCorpseClickable(target);
  if (isUsefulCorpse) {
    if (cellsToGoal <= 1) return excavate(own, target);
  } else {
    // A target that runs away counts as farther off.
    const goalDistance = cellsToGoal + Config.disAfterTargetMoved;
    // This only arms a skill for a later blow, if the player wants it to be used automatically.
    longrangeattack(own, target, goalDistance);
    const dir = getorientation(own.grid, target.grid) ?? own.cur_dir ?? 0;
    const currentDistance = cellsBetween(own.grid, target.grid);
    if (useattack({ own, target, effect, dir, goalDistance, currentDistance })) return startDelayedCooldown(effect);
  }
  Config.chaseing = true;
  startchaseing(own, target);
}

/** Starts the cooldown of the blow with fire, also on the skill pad, if it begins only when the blow strikes. */
function startDelayedCooldown(effect: number) {
  const { doubleFirePosIndex: padSlot, g_ClientConfig } = Config;
  if (g_ClientConfig.boDisabledDoubleFireHitSkill !== 1 || effect !== FIRE_BLOW.effect || padSlot === undefined) return;
  EventMgr.raiseEvent('SKILL_CD_ANI', padSlot);
  Config.doubleFirePosIndex = undefined;
  Config.cdTimerStart = clock.now();
  // The automatic use of skills checks this too.
  Fightmodule.lastArmedAt.set(effect, Config.cdTimerStart);
}

/** Locks the nearest enemy in reach as the player's target. Null if there is none. */
function lockNearestEnemy(own: ObjectRole) {
  const nearestEnemy = findlateobject(own.grid, Config.g_serverconfig.nAtkRange || DEFAULT_REACH_CELLS);
  if (nearestEnemy) addhalo(nearestEnemy);
  return nearestEnemy;
}

/** Strikes into the air, because there is no enemy in reach. */
function strikeAtNothing(own: ObjectRole, isSilent: boolean) {
  Fightmodule.leavefight();
  if (!isSilent) logFailure('当前没有可攻击目标！');
  attacking(PLAIN_BLOW, own, own, own.cur_dir ?? 0);
}

/** Cuts up the locked target, a dead animal, for its meat. */
function excavate(own: ObjectRole, corpse: ObjectRole) {
  const dir = getorientation(own.grid, corpse.grid) ?? own.cur_dir ?? 0;
  Fightmodule.path_list = [];
  Fightmodule.path = [];
  own.changestate(PLAYER_STATE.SIT, dir, { endEvent: END_EVENT.GUARD });
  send(sendButchAnimal(own.grid, dir, Config.lockingID));
}
