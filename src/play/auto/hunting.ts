import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { mayAct } from '../../defs/may-act';
import type { TClientMagic } from '../../defs/records/magic';
import { EventMgr } from '../../engine/event-bus';
import { GUARD, PLAYER_ACTION, STAND } from '../../world/actors/actor-fields';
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
import { player } from '../player';
import { getMapItem } from './pick-up';
import { roaming } from './roaming';
import { hastriggerskill, setSkill } from './spells';
import { canuseAmulet, canusePoison } from './supplies';

/** Distances in cells at which hunting sees a monster, casts at it, and runs from it. */
const SIGHT = 12;
const REACH = 9;
const TOO_NEAR = 4;
/** Monsters less than this many cells away from the target form a crowd with it. */
const CROWD = 4;
const SUMMON_PAUSE = 5000;
const POISONINGS = 2;
const RUN = 3;

const nearbyenemynum = (target: ObjectRole) =>
  object_list.filter(
    ({ type, is_die, OwnerID, grid }) =>
      type === OBJECT_Type.MONSTER &&
      !is_die &&
      OwnerID !== Config.playerID &&
      Math.abs(grid.x - target.grid.x) < CROWD &&
      Math.abs(grid.y - target.grid.y) < CROWD,
  ).length;

const hassubordinates = () =>
  object_list.some(({ isMe, OwnerID, is_die }) => !isMe && !is_die && OwnerID === Config.playerID);

/** Heals the player if he needs it. Returns whether it did: then nothing else is done. */
export function cureIfNeeded(own: ObjectRole): boolean {
  const { ds_cure, ds_cure_list, ds_limit_slider = 0, ds_time_slider = 0 } = Config.GlobalCfglist;
  const { HP = 0, MaxHP = 0 } = own.m_Abil;
  if (!ds_cure || own.is_die || HP > (MaxHP * ds_limit_slider) / 100) return false;
  const cure = hastriggerskill(own, ds_cure_list);
  if (!cure || !isCooledDown(cure.Def.btEffect, cure.Def.wMagicId, 1000 * ds_time_slider)) return false;
  setSkill(cure, own.grid);
  return true;
}

const needsAmulet = ({ Def }: TClientMagic) => Def.wMagicId === 13 || Def.btEffect === 10;

/** Attacks the locked target with the skills that the player has chosen for his job. */
function autoskill(own: ObjectRole) {
  const target = findobject(Config.lockingID);
  if (!target) {
    Config.lockingID = 0;
    return;
  }
  if (cureIfNeeded(own)) return;
  // Each skill has a switch, such as `group_ds`, and the name that the player has chosen, such as `group_ds_list`.
  const options = Config.GlobalCfglist;
  const usable = (isOn: boolean | undefined, name: string | undefined) => (isOn ? hastriggerskill(own, name) : null);
  const single = hastriggerskill(own, options.single_ds_list);
  const isInReach = distance(own.grid, target.grid) < REACH;
  const isFrozen = target.ddl_state !== 0;
  const approach = () => Movemodule.startmove(own.grid, target.grid);
  const cast = (magic: TClientMagic) => (isInReach ? setSkill(magic) : approach());

  const summon = usable(options.ds_summon, options.ds_summon_list);
  const group = usable(options.group_ds, options.group_ds_list);
  const poison = usable(options.poison_ds, '施毒术');
  if (
    summon &&
    isCooledDown(summon.Def.btEffect, summon.Def.wMagicId, SUMMON_PAUSE) &&
    !hassubordinates() &&
    canuseAmulet()
  )
    setSkill(summon);
  else if (group && nearbyenemynum(target) >= (options.group_skill_num ?? 0)) cast(group);
  else if (poison && Config.g_autohookpoison < POISONINGS && canusePoison()) cast(poison);
  else if (isFrozen) approach();
  else if (options.single_ds && single && (!needsAmulet(single) || canuseAmulet())) cast(single);
  else fight();

  const isBusy = player.use_skill || player.use_attack;
  if (single && !isBusy && options.auto_dodge) escaperule(own, target);
}

/** Runs from a target that has come too near. */
function escaperule(own: ObjectRole, target: ObjectRole) {
  if (distance(own.grid, target.grid) >= TOO_NEAR || Config.chaseing) return;
  const toTarget = getorientation(own.grid, target.grid);
  if (toTarget === undefined) return;
  const { grid } = own;
  const isFree = (dir: number) => getMapLayerScript()?.CanMove(grid, dir, 2) && !has2obstacle(grid, dir, RUN);
  const way = escapedir(toTarget).find((dir) => dir !== toTarget && isFree(dir));
  if (way !== undefined) player.executemove(getMovePoint(grid, way, 2), way, RUN);
}

/** Locks the nearest monster if there is no target. Returns whether there is one now. */
function findMonster(own: ObjectRole) {
  if (Config.lockingID) return true;
  const monster = findlateobject(own.grid, SIGHT);
  if (!monster) return false;
  const isBeside = Math.floor(distance(own.grid, monster.grid)) <= 1;
  if (!isBeside && AStart.find2path(own.grid, monster.grid).length === 0) return false;
  Fightmodule.leavefight();
  addhalo(monster);
  Movemodule.stopmove();
  Config.g_autohookpoison = 0;
  return true;
}

function roam(own: ObjectRole) {
  if (!roaming.randPos) roaming.getPos(own);
  else if (own.cur_state === STAND || own.cur_state === GUARD) roaming.countRest();
  if (!roaming.randPos || Config.moveing) return;
  Fightmodule.leavefight();
  Movemodule.startmove(own.grid, roaming.randPos);
}

/** Takes one decision of automatic hunting: to pick up an item, attack a target or walk elsewhere. */
export function autoflow() {
  const { own } = ObjectRole;
  if (!own || !Config.autohookstate || Config.rockerfirst || own.cur_state === PLAYER_ACTION.CHARGE) return;
  if (Config.roledielock) return EventMgr.raiseEvent('ONHOOK', '0');
  if (!mayAct('tap')) return;
  const hasActed = getMapItem(Number.POSITIVE_INFINITY, true);
  if (hasActed) return;
  const hasTarget = findMonster(own);
  if (!hasTarget) return roam(own);
  if (own.humLook) autoskill(own);
  roaming.randPos = null;
}
