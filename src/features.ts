import { GameSdk } from './boot/host/game-sdk';
import { reportLevel } from './boot/host/level-report';
import { hostPayment } from './boot/host/payment';
import { preloadRolePictures } from './boot/role/role-pictures';
import * as character from './character/index';
import * as companions from './companions/index';
import { bind } from './engine/bind';
import * as guild from './guild/index';
import { type Feature, installFeatures } from './install';
import * as items from './items/index';
import { launchFeatures } from './launch-features';
import * as npc from './npc/index';
import * as play from './play/index';
import { sceneHost } from './scene/host';
import * as scene from './scene/index';
import * as social from './social/index';
import * as trade from './trade/index';
import { payment } from './trade/recharge/payment';
import { walletHost } from './trade/wallet/host';
import { ObjectRole } from './world/actors/object-role';
import * as world from './world/index';

/** All features, in the order in which they start. Those after `launchFeatures` load while the player logs in. */
export const features: readonly Feature[] = [
  ...launchFeatures,
  world,
  items,
  play,
  scene,
  character,
  companions,
  npc,
  social,
  guild,
  trade,
];

/** Starts all features that have not been started yet. */
export function install() {
  installFeatures(features);
  bind(sceneHost, {
    prepareRoles: preloadRolePictures,
    abilityChanged: (level, isNewLevel) => reportLevel(level, isNewLevel, ObjectRole.own?.playerLook),
    loadingComplete: () => GameSdk.loadingComplete(),
  });
  bind(payment, hostPayment);
  bind(walletHost, { openDeal: (kind) => GameSdk.openDeal(kind) });
}
