import { Config } from '../defs/config';
import { holdPlayer } from '../defs/may-act';
import { EventMgr } from '../engine/event-bus';
import { send } from '../net/send';
import { Fightmodule } from '../play/fight-module';
import { Movemodule } from '../play/move-module';
import { player } from '../play/player';
import { joysticks } from '../play/rockers/rocker';
import { Animationmodule } from '../res/animation/animation-module';
import { clearImageSetCache } from '../res/animation/image-sets';
import { particleMgr } from '../res/animation/particle-mgr';
import { clearMapItemCacheAssets } from '../res/loading/release';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { STATE_STAND } from '../world/actors/actor-fields';
import { ObjectRole } from '../world/actors/object-role';
import { ownPlay } from '../world/actors/own-play';
import { ALL_ITEMS_ID, mapItems } from '../world/ground/map-items';
import type { MapLayer } from '../world/map/map-layer';
import { ObjectManage } from '../world/registry/object-manage';
import { sendOpenMinimap } from './net/requests';

/** Shows the map or the place to which the server has moved the player, and stops all that he was doing. */
export function changeMap(map: MapLayer, file: string, x: number, y: number) {
  clearImageSetCache();
  particleMgr.removePartical();
  resourcesMgr.cleanLoadList();
  map.clearMapImage();
  map.clearMapEveEff();
  // The answer draws the small map in the corner instead of opening the big one.
  Config.open_minimap = false;
  send(sendOpenMinimap());

  const { own } = ObjectRole;
  Movemodule.stopmove(true);
  if (own) {
    own.is_moveing = false;
    // Queued steps belong to the old map.
    own.msg_list.length = 0;
    // The end of a charge may have been among them.
    player.allowNextAction();
  }
  Movemodule.end_point = null;
  EventMgr.raiseEvent('DELETE_MAP_ITEMS', [ALL_ITEMS_ID]);
  mapItems.DelItemFromMap();

  Config.attackerID = 0;
  // Until the new map is ready.
  holdPlayer('map');
  Config.chaseing = false;
  // The joystick counts as released.
  Config.rockerfirst = false;
  if (Config.lockingID) ownPlay.delhalo(Config.lockingID);
  Config.g_cannotPick.clear();
  Fightmodule.path_list = [];
  joysticks.release();

  const isSameMap = file === map.sceneid;
  if (!isSameMap) player.leaveNpc();
  // It was grey if the player had died.
  map.node.grey = false;
  ObjectManage.delobject(undefined, isSameMap);
  Animationmodule.clearAniCacheAssets();
  clearMapItemCacheAssets();
  map.enterMap(file, x, y);
  if (!own) return;
  own.grid = { x, y };
  own.target_pos = { x, y };
  own.updateskin({ dir: own.cur_dir, state: STATE_STAND, loop: true });
}
