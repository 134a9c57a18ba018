import { Config } from '../../defs/config';
import { HOOK_STATE, OBJECT_Type } from '../../defs/enums';
import { mayAct } from '../../defs/may-act';
import type { TClientMagic } from '../../defs/records/magic';
import { EFFECT, MAGIC_ID } from '../../defs/skill-numbers';
import { EventMgr } from '../../engine/event-bus';
import { PLAYER_STATE, STATE_GUARD, STATE_STAND } from '../../world/actors/actor-fields';
import { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { distance, escapedir, getorientation } from '../../world/map/directions';
import { getMovePoint } from '../../world/map/grid';
import { getMapLayerScript } from '../../world/map/map-layer';
import { findobject, object_list } from '../../world/registry/object-list';
import { has2obstacle } from '../../world/registry/obstacles';
import { findlateobject } from '../../world/registry/targets';
import { isCooledDown } from '../fight/casting';
import { fight } from '../fight/fighting';
import { addhalo } from '../fight/target-lock';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { player, RUN_CELLS, STEP_STATE } from '../player';
import { getMapItem } from './pick-up';
import { roaming } from './roaming';
import { hastriggerskill, setSkill } from './spells';
import { canuseAmulet, canusePoison } from './supplies';

/** Distances at which hunting sees a monster, casts at it, and runs from it. */
const SIGHT_CELLS = 12;
const CAST_RANGE_CELLS = 9;
const ESCAPE_DISTANCE_CELLS = 4;
/** Monsters less than this many cells away from the target form a crowd with it. */
const CROWD_DISTANCE_CELLS = 4;
const MIN_SUMMON_INTERVAL_MS = 5000;
/** A target is poisoned at most this often, because there are two kinds of poison. */
const MAX_POISONINGS = 2;

/** Counts the monsters around a target. */
const nearbyenemynum = (target: ObjectRole) =>
  object_list.filter(
    ({ type, is_die, OwnerID, grid }) =>
      type === OBJECT_Type.MONSTER &&
      !is_die &&
      OwnerID !== Config.playerID &&
      Math.abs(grid.x - target.grid.x) < CROWD_DISTANCE_CELLS &&
      Math.abs(grid.y - target.grid.y) < CROWD_DISTANCE_CELLS,
  ).length;

/** Whether a creature that the player has summoned is alive. */
const hassubordinates = () =>
  object_list.some(({ isMe, OwnerID, is_die }) => !isMe && !is_die && OwnerID === Config.playerID);

/** Casts the chosen healing spell if the player needs it. Returns whether it did: then nothing else is done. */
export function cureIfNeeded(own: ObjectRole): boolean {
  const { ds_cure: isOn, ds_cure_list: spellName } = Config.GlobalCfglist;
  const { ds_limit_slider: thresholdPercent = 0, ds_time_slider: minPauseSeconds = 0 } = Config.GlobalCfglist;
  const { HP = 0, MaxHP = 0 } = own.m_Abil;
  if (!isOn || own.is_die || HP > (MaxHP * thresholdPercent) / 100) return false;
  const cure = hastriggerskill(own, spellName);
  if (!cure || !isCooledDown(cure.Def.btEffect, cure.Def.wMagicId, 1000 * minPauseSeconds)) return false;
  setSkill(cure, own.grid);
  return true;
}

const needsAmulet = ({ Def }: TClientMagic) =>
  Def.wMagicId === MAGIC_ID.SOUL_CHARM || Def.btEffect === EFFECT.SOUL_CHARM;

/** Attacks the locked target with the skills that the player has chosen for his job. */
function autoskill(own: ObjectRole) {
  const target = findobject(Config.lockingID);
  if (!target) {
    Config.lockingID = 0;
    return;
  }
  if (cureIfNeeded(own)) return;
  // Each skill has a switch, such as `group_ds`, and the name that the player has chosen, such as `group_ds_list`.
  const settings = Config.GlobalCfglist;
  const findEnabledMagic = (isOn: boolean | undefined, name: string | undefined) =>
    isOn ? hastriggerskill(own, name) : null;
  const singleSkill = hastriggerskill(own, settings.single_ds_list);
  const isInReach = distance(own.grid, target.grid) < CAST_RANGE_CELLS;
  const isFrozen = target.ddl_state !== 0;
  const approach = () => Movemodule.startmove(own.grid, target.grid);
  const cast = (magic: TClientMagic) => (isInReach ? setSkill(magic) : approach());

  const summonSkill = findEnabledMagic(settings.ds_summon, settings.ds_summon_list);
  const groupSkill = findEnabledMagic(settings.group_ds, settings.group_ds_list);
  const poisonSkill = findEnabledMagic(settings.poison_ds, '施毒术');
  if (
    summonSkill &&
    isCooledDown(summonSkill.Def.btEffect, summonSkill.Def.wMagicId, MIN_SUMMON_INTERVAL_MS) &&
    !hassubordinates() &&
    canuseAmulet()
  )
    setSkill(summonSkill);
  else if (groupSkill && nearbyenemynum(target) >= (settings.group_skill_num ?? 0)) cast(groupSkill);
  else if (poisonSkill && Config.g_autohookpoison < MAX_POISONINGS && canusePoison()) cast(poisonSkill);
  else if (isFrozen) approach();
  else if (settings.single_ds && singleSkill && (!needsAmulet(singleSkill) || canuseAmulet())) cast(singleSkill);
  else fight();

  const isBusy = player.use_skill || player.use_attack;
  if (singleSkill && !isBusy && settings.auto_dodge) escaperule(own, target);
}

/** Runs from a target that has come too near, unless the player is running after it to strike it. */
function escaperule(own: ObjectRole, target: ObjectRole) {
  if (distance(own.grid, target.grid) >= ESCAPE_DISTANCE_CELLS || Config.chaseing) return;
  const toTarget = getorientation(own.grid, target.grid);
  if (toTarget === undefined) return;
  const { grid } = own;
  const isFree = (dir: number) =>
    getMapLayerScript()?.CanMove(grid, dir, RUN_CELLS) && !has2obstacle(grid, dir, STEP_STATE.RUN);
  const escapeDir = escapedir(toTarget).find((dir) => dir !== toTarget && isFree(dir));
  if (escapeDir === undefined) return;
  player.executemove(getMovePoint(grid, escapeDir, RUN_CELLS), escapeDir, STEP_STATE.RUN);
}

/** Locks the nearest monster if there is no target. Returns whether there is one now. */
function findMonster(own: ObjectRole) {
  if (Config.lockingID) return true;
  const monster = findlateobject(own.grid, SIGHT_CELLS);
  if (!monster) return false;
  const isBeside = Math.floor(distance(own.grid, monster.grid)) <= 1;
  if (!isBeside && AStart.find2path(own.grid, monster.grid).length === 0) return false;
  Fightmodule.leavefight();
  addhalo(monster);
  Movemodule.stopmove();
  // The new target has not been poisoned yet.
  Config.g_autohookpoison = 0;
  return true;
}

/** Walks to a random place, because there is no monster in sight. */
function roam(own: ObjectRole) {
  if (!roaming.randPos) roaming.getPos(own);
  // The player stands although he has a place to go to. After several such checks, he gets another one.
  else if (own.cur_state === STATE_STAND || own.cur_state === STATE_GUARD) roaming.countIdleCheck();
  if (!roaming.randPos || Config.moveing) return;
  Fightmodule.leavefight();
  Movemodule.startmove(own.grid, roaming.randPos);
}

/** Takes one decision of automatic hunting: to pick up an item, attack a target or walk elsewhere. */
export function autoflow() {
  const { own } = ObjectRole;
  const { autohookstate: isHunting, rockerfirst: isSteering, roledielock: isDead } = Config;
  if (!own || !isHunting || isSteering || own.cur_state === PLAYER_STATE.CHARGE) return;
  if (isDead) return EventMgr.raiseEvent('ONHOOK', HOOK_STATE.OFF);
  if (!mayAct('tap')) return;
  const hasActed = getMapItem(Number.POSITIVE_INFINITY, true);
  if (hasActed) return;
  const hasTarget = findMonster(own);
  if (!hasTarget) return roam(own);
  if (own.playerLook) autoskill(own);
  roaming.randPos = null;
}
