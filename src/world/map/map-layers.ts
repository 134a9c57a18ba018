import { Config } from '../../defs/config';
import { Node } from '../../engine/node';

/** Children of the map layer, the lowest first. An actor's parts lie in several of them. */
export const MAP_LAYERS = [
  'mapBlockLayer',
  'groundBottomLayer',
  'xunluLayer',
  'mapItemImgLayer',
  'mapItemLabLayer',
  'horseLayer',
  'weaponDownLayer',
  'roleSpLayer',
  'weaponUpLayer',
  'roleImgLayer',
  'roleBloodLayer',
  'roleLabLayer',
  'roleTitelLayer',
  'groundTopLayer',
  'roleMarkLayer',
] as const;
export type MapLayerName = (typeof MAP_LAYERS)[number];

export function addMapLayers(mapLayer: Node) {
  for (const name of MAP_LAYERS) mapLayer.addChild(new Node(name));
}

/** A layer of the map that is on screen. */
export const mapLayer = (name: MapLayerName) => Config.CurScene?.maplayer?.child(name) ?? null;
