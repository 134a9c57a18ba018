import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject } from '../../world/registry/object-list';
import { resetLockID } from '../../world/registry/targets';
import { Fightmodule } from '../fight-module';
import { player } from '../player';

const HALO = 'halo';
const PICTURES = 'Animation/halo/';
/** First and last picture. NPCs have none. */
const HALOS = new Map<number, { start: number; end: number }>([
  [OBJECT_Type.MONSTER, { start: 550, end: 555 }],
  [OBJECT_Type.PLAYER, { start: 556, end: 561 }],
]);

/** Loads the halos in advance, so that they show at once even while a map is loading. */
export const prepareHalos = () => {
  for (const pictures of HALOS.values()) Animationmodule.prepare({ path: PICTURES, ...pictures });
};

function showLock(isLocked: boolean) {
  const button = Config.CurScene?.btn_lock;
  if (button) button.active = isLocked;
  EventMgr.raiseEvent('show_target_head', isLocked);
}

/** Locks the player's one target, who gets a halo. */
export function addhalo(actor: ObjectRole) {
  delhalo(Config.lockingID);
  actor.is_halo = true;
  Object.assign(Config, { g_magicId: -1, g_magicType: 0, g_boMagicGood: false });
  if (!actor.data) return;
  const pictures = HALOS.get(actor.type);
  if (pictures) {
    const look = { path: PICTURES, ...pictures, time: 100, off: { x: 0, y: 10 } };
    const halo = Animationmodule.playframe({ root: actor.node, ...look });
    if (halo) halo.name = HALO;
  }
  actor.labels?.visibleObjectBlood();
  Config.lockingID = actor.id;
  Config.backupLockID = actor.id;
  Config.lockingList.push(actor.id);
  showLock(true);
}

/** Releases the target and ends the fight with it. */
export function delhalo(id: number) {
  const actor = findobject(id);
  if (!actor) return;
  actor.is_halo = false;
  Animationmodule.removeAniname(HALO);
  Config.backupLockID = undefined;
  Config.lockingList = [];
  Config.lockingID = 0;
  Config.attackerID = 0;
  Config.chaseing = false;
  Fightmodule.path_list = [];
  player.use_attack = false;
  actor.labels?.visibleObjectBlood();
  showLock(false);
}

/** The player wants no target any more: the next one is the nearest again. */
export function releaseTarget() {
  delhalo(Config.lockingID);
  resetLockID();
  Config.backupLockID = undefined;
  Config.g_boMagicGood = false;
}
