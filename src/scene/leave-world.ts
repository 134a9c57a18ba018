import { Config } from '../defs/config';
import { JOB_MODE } from '../defs/enums';
import { EventMgr } from '../engine/event-bus';
import { Component } from '../engine/tree/component';
import { director } from '../engine/tree/director';
import type { Node } from '../engine/tree/node';
import { netHost } from '../net/host';
import { ReconnectionLogic } from '../net/relogin';
import { send } from '../net/send';
import { saveGlobalCfglist } from '../play/settings/role-settings';
import { Animationmodule } from '../res/animation/animation-module';
import { frameMgr } from '../res/animation/frame-mgr';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { mapItems } from '../world/ground/map-items';
import { ObjectManage } from '../world/registry/object-manage';
import { fillParent } from './entry-cover';
import { sceneHost } from './host';
import type { MainScene } from './main-scene';
import { SendExitToLogin } from './net/requests';

const COVER_PICTURES = ['LoginScene/bj_ds.png', 'LoginScene/bj_fs.png', 'LoginScene/bj_zs.png'] as const;
const WARRIOR_COVER = COVER_PICTURES[2];
const ROLE_PICTURES = ['RoleScene/z.png', 'RoleScene/f.png', 'RoleScene/d.png'];

/** Releases the pictures that cover the screen while the player leaves the world. */
export const releaseCoverPictures = () => resourcesMgr.resClean(COVER_PICTURES);

/** Ends everything that belongs to this stay in the world. Called exactly once, however the player leaves it. */
export function leaveWorld() {
  saveGlobalCfglist();
  EventMgr.raiseEvent('LEAVES_WORLD');
  Config.playerID = 0;
  frameMgr.clear();
  Config.resetConfig();
  mapItems.ClearItem();
  Animationmodule.clearAniCacheAssets(true);
  EventMgr.resetEventMgr();
}

/** Stops all that happens in the world. The screen itself stays for a while. */
function stopWorld(canvas: Node, windows: MainScene) {
  send(SendExitToLogin());
  // Without a player id, no actor is the own one, so `delobject` removes all of them.
  Config.playerID = 0;
  ObjectManage.delobject();
  for (const component of canvas.findComponents(Component)) component.unscheduleAllCallbacks();
  windows.closeAll();
}

/** Leaves the world for role select. Meanwhile, a picture covers the screen. */
export function exitgame(canvas: Node, windows: MainScene, cover: Node) {
  stopWorld(canvas, windows);
  leaveWorld();
  // Nothing below the cover can be pressed any more.
  cover.active = true;
  cover.bringToFront();
  const randomIndex = Math.floor((100 * Math.random()) % COVER_PICTURES.length);
  const randomCover = COVER_PICTURES[randomIndex] ?? WARRIOR_COVER;
  Config.g_backToRole = true;
  resourcesMgr.resClean(ROLE_PICTURES);
  const isForMaleWarriors = Config.g_serverconfig.nJobmode === JOB_MODE.men;
  const picture = isForMaleWarriors ? WARRIOR_COVER : randomCover;
  resourcesMgr.handleLoad(picture, (frame) => {
    if (frame && cover.isValid) fillParent(cover.child('Sprite'), frame);
  });

  // The login scene doesn't call `Config.init` itself when the player comes from the world.
  const openRoleSelect = () => sceneHost.prepareRoles(() => director.loadScene('LoginScene', () => Config.init()));
  ReconnectionLogic.linkLoginSvr(openRoleSelect, () => netHost.backToLogin());
}
