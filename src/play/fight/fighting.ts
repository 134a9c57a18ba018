import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import { mayAct } from '../../defs/may-act';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { logFailure } from '../../items/messages';
import { send } from '../../net/send';
import { GUARD, PLAYER_ACTION, STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { checkParalysisServer } from '../../world/actors/status-colours';
import { getorientation } from '../../world/map/directions';
import { leastSwing } from '../../world/pace';
import { hasUsefulCorpse } from '../../world/registry/click-npc';
import { findobject } from '../../world/registry/object-list';
import { findlateobject, getStormObject } from '../../world/registry/targets';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { sendButchAnimal } from '../net/requests';
import { player, REQUEST } from '../player';
import { checkUseCiSha } from '../skills/skill-rules';
import { attacking, useattack } from './blows';
import { cellsBetween, startchaseing } from './chase';
import { addhalo, delhalo } from './target-lock';
import { FIRE, longrangeattack, PLAIN } from './warrior-skills';

const DEFAULT_REACH = 2;

/** Least time between two blows, in milliseconds. */
export function getattfasttime() {
  const { btItemSpeed = 0 } = Config.g_ClientConfig;
  const speed = ObjectRole.own?.attsp ?? 0;
  return leastSwing(Config.g_ClientConfig) - (55 * speed) / 10 - Config.rolespeed * btItemSpeed;
}

/** Whether the player is ready for a blow. */
function usefightrule() {
  const { own } = ObjectRole;
  if (!own) return false;
  const { cur_state: state, action_over, cur_frame_index } = own;
  return [STAND, GUARD, PLAYER_ACTION.STRUCK].includes(state) || (action_over && cur_frame_index > 5);
}

const isTooSoon = () => clock.now() - Config.attack_call_time < getattfasttime();

/** The next blow is the one that was armed first. */
function readyNextBlow() {
  player.controltype = REQUEST.BLOW;
  player.atttype = player.skillList.shift() ?? player.atttype;
}

/** Strikes the locked target or takes a step towards it. Returns whether the player did anything. */
export function fight(silent = false) {
  const { own } = ObjectRole;
  if (!own || own.rides || !mayAct('strike')) return false;
  if (!usefightrule() || !player.isAnswered()) {
    if (!player.use_skill && !silent) player.use_attack = true;
    return false;
  }
  if (isTooSoon()) {
    player.use_attack = true;
    return false;
  }
  player.use_attack = false;
  readyNextBlow();
  if (own.paralysis_state && !checkParalysisServer(PARALYSISACTIVE_Type.ATTACK)) return false;
  startattack(own, player.atttype, silent);
  return true;
}

const FAILED_ARMINGS = ['召唤烈火精灵失败', '开启逐日剑法失败', '龙影剑法开启失败', '开天斩开启失败'];

/** Called when the server has reported that it could not arm a skill. The player strikes without it. */
export function fightUnarmed(text: string) {
  if (Config.lockingID && FAILED_ARMINGS.some((failure) => text.includes(failure))) fight();
}

/** Strikes in the direction that the player faces. Returns whether he did anything. */
export function storm() {
  const { own } = ObjectRole;
  if (!own || own.rides || !mayAct('strike')) return false;
  if (!usefightrule() || !player.isAnswered() || isTooSoon()) return false;
  readyNextBlow();
  Fightmodule.leavefight();
  Movemodule.stopmove();
  if (Config.lockingID) delhalo(Config.lockingID);
  const reach = checkUseCiSha() ? 2 : 1;
  const target = getStormObject(own, own.grid, reach) ?? own;
  const blow = { own, target, effect: PLAIN.effect, dir: own.cur_dir ?? 0 };
  // If no thrust from afar is possible, the player strikes as if the target were near.
  return useattack({ ...blow, away: reach }) || useattack({ ...blow, away: 1 });
}

function startattack(own: ObjectRole, effect: number, silent: boolean) {
  const target = findobject(Config.lockingID) ?? lockNearest(own);
  if (!target) return strikeAtNothing(own, effect, silent);
  Config.attackerID = target.id;
  const cellsToGoal = cellsBetween(own.grid, target.target_pos);
  const isUsefulCorpse = target.is_die && target.node.active && hasUsefulCorpse(target);
  if (isUsefulCorpse) {
    if (cellsToGoal <= 1) return excavate(own, target);
  } else {
    const away = cellsToGoal + Config.disAfterTargetMoved;
    longrangeattack(own, target, away);
    const dir = getorientation(own.grid, target.grid) ?? own.cur_dir ?? 0;
    const awayNow = cellsBetween(own.grid, target.grid);
    if (useattack({ own, target, effect, dir, away, awayNow })) return coolDoubleFire(effect);
  }
  Config.chaseing = true;
  startchaseing(own, target);
}

/** Starts the cooldown of the blow with fire, also on the skill pad, if it begins only when the blow strikes. */
function coolDoubleFire(effect: number) {
  const { doubleFirePosIndex: slot, g_ClientConfig } = Config;
  if (g_ClientConfig.boDisabledDoubleFireHitSkill !== 1 || effect !== FIRE.effect || slot === undefined) return;
  EventMgr.raiseEvent('SKILL_CD_ANI', slot);
  Config.doubleFirePosIndex = undefined;
  Config.cdTimerStart = clock.now();
  // The automatic use of skills also checks `lastUse`.
  Fightmodule.lastUse.set(effect, Config.cdTimerStart);
}

function lockNearest(own: ObjectRole) {
  const nearest = findlateobject(own.grid, Config.g_serverconfig.nAtkRange || DEFAULT_REACH);
  if (nearest) addhalo(nearest);
  return nearest;
}

function strikeAtNothing(own: ObjectRole, effect: number, silent: boolean) {
  Fightmodule.leavefight();
  if (!silent) logFailure('当前没有可攻击目标！');
  attacking(PLAIN, own, own, own.cur_dir ?? 0);
  if (effect !== FIRE.effect) return;
  // The fire stays armed until there is a target.
  player.controltype = REQUEST.BLOW;
  player.atttype = effect;
  player.skillList.push(effect);
}

/** Cuts up a corpse. */
function excavate(own: ObjectRole, corpse: ObjectRole) {
  const dir = getorientation(own.grid, corpse.grid) ?? own.cur_dir ?? 0;
  Fightmodule.path_list = [];
  Fightmodule.path = [];
  own.changestate(PLAYER_ACTION.SIT, dir, { endEvent: 'play_over_test' });
  send(sendButchAnimal(own.grid, dir, Config.lockingID));
}
