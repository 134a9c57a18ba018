import { bind } from '../engine/bind';
import { appEvents } from '../engine/device/app-events';
import type { Prefab } from '../engine/tree/prefab';
import { GameMessage } from '../net/dispatcher';
import { worldView } from '../res/world-view';
import { chargeTrail } from './actions/charge-trail';
import { ObjectRole, objectRole } from './actors/object-role';
import { surroundings } from './actors/surroundings';
import { getMapLayerScript } from './map/map-layer';
import { actorHandlers } from './net/actor-handlers';
import { itemHandlers } from './net/item-handlers';
import { lookHandlers } from './net/look-handlers';
import { mapHandlers } from './net/map-handlers';
import { speechHandlers } from './net/speech-handlers';
import { stateHandlers } from './net/state-handlers';
import { rebuildFrames } from './registry/actor-updates';
import { queueForActor, skipQueuedActions } from './registry/message-queue';

export const prefabs: readonly Prefab[] = [objectRole];

export const handlers = [mapHandlers, lookHandlers, actorHandlers, stateHandlers, itemHandlers, speechHandlers];

/** Implements the functions of the world that lower folders, and its own actors, have declared but can't import. */
export function start() {
  bind(GameMessage, { queueForActor });
  appEvents.on('show', skipQueuedActions);
  bind(worldView, {
    ownActor: () => ObjectRole.own?.node ?? null,
    dressActors: () => rebuildFrames(),
    redrawMap() {
      const cell = ObjectRole.own?.grid;
      if (cell) getMapLayerScript()?.drawmap(cell.x, cell.y);
    },
  });
  bind(surroundings, {
    cellFlag: (cell) => getMapLayerScript()?.getFlagByGridPos(cell) ?? 0,
    resetCollisionValueOnStanding: (id, toStand) => chargeTrail.onStateChange(id, toStand),
  });
}
