import type { Prefab } from '../engine/prefab';
import type { Handlers } from '../net/dispatcher';
import { worldView } from '../res/world-view';
import { ObjectRole, objectRole } from './actors/object-role';
import { surroundings } from './actors/surroundings';
import { getMapLayerScript } from './map-layer';
import { mapHandlers } from './net/map-handlers';

export const prefabs: readonly Prefab[] = [objectRole];

export const handlers: Handlers = { ...mapHandlers };

export function start() {
  worldView.ownActor = () => ObjectRole.own?.node ?? null;
  worldView.redrawMap = () => {
    const cell = ObjectRole.own?.grid;
    if (cell) getMapLayerScript()?.drawmap(cell.x, cell.y);
  };
  surroundings.flagOf = (cell) => getMapLayerScript()?.getFlagByGridPos(cell) ?? 0;
}
