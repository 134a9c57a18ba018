import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject } from '../../world/registry/object-list';
import { resetLockID } from '../../world/registry/targets';
import { Fightmodule } from '../fight-module';
import { player } from '../player';

const HALO_NAME = 'halo';
const HALO_FOLDER = 'Animation/halo/';
/** First and last picture of the halo around a target. NPCs have none. */
const HALO_FRAMES = new Map<number, { start: number; end: number }>([
  [OBJECT_Type.MONSTER, { start: 550, end: 555 }],
  [OBJECT_Type.PLAYER, { start: 556, end: 561 }],
]);

/** Loads the halos in advance, so that they show at once even while a map is loading. */
export const preloadHalos = () => {
  for (const frames of HALO_FRAMES.values()) Animationmodule.preload({ path: HALO_FOLDER, ...frames });
};

/** Shows or hides the button and the panel for the locked target. */
function showLockState(isLocked: boolean) {
  const button = Config.CurScene?.btn_lock;
  if (button) button.active = isLocked;
  EventMgr.raiseEvent('show_target_head', isLocked);
}

/** Locks an actor as the player's only target, and shows a halo around it. */
export function addhalo(actor: ObjectRole) {
  delhalo(Config.lockingID);
  actor.is_halo = true;
  // The assistant doesn't repeat the last spell on the new target.
  Object.assign(Config, { g_magicId: -1, g_magicType: 0, g_boMagicGood: false });
  if (!actor.data) return;
  const frames = HALO_FRAMES.get(actor.type);
  if (frames) {
    const animation = { path: HALO_FOLDER, ...frames, time: 100, off: { x: 0, y: 10 } };
    const halo = Animationmodule.playframe({ root: actor.node, ...animation });
    if (halo) halo.name = HALO_NAME;
  }
  actor.labels?.visibleObjectBlood();
  Config.lockingID = actor.id;
  Config.backupLockID = actor.id; // never read
  Config.lockingList.push(actor.id);
  showLockState(true);
}

/** Releases the target and ends the fight with it. */
export function delhalo(id: number) {
  const actor = findobject(id);
  if (!actor) return;
  actor.is_halo = false;
  Animationmodule.removeAniname(HALO_NAME);
  Config.backupLockID = undefined;
  Config.lockingList = [];
  Config.lockingID = 0;
  Config.attackerID = 0;
  Config.chaseing = false;
  Fightmodule.path_list = [];
  player.use_attack = false;
  actor.labels?.visibleObjectBlood();
  showLockState(false);
}

/** Called when the player wants no target any more. The next one will be the nearest again. */
export function releaseTarget() {
  delhalo(Config.lockingID);
  resetLockID();
  Config.backupLockID = undefined;
  // The assistant no longer repeats the last spell.
  Config.g_boMagicGood = false;
}
