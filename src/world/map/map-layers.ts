import { Config } from '../../defs/config';
import type { Tag } from '../../engine/text/tag';
import { TagLayer } from '../../engine/text/tag-layer';
import { Node } from '../../engine/tree/node';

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
  'roleValueLayer',
  'groundTopLayer',
  'roleMarkLayer',
] as const;
export type MapLayerName = (typeof MAP_LAYERS)[number];

/** Layers for the tags over the actors: bars, names and numbers. */
const TAG_LAYERS = ['roleBloodLayer', 'roleLabLayer', 'roleValueLayer'] as const;

/** Creates the layers for everything that is drawn on the map. */
export function addMapLayers(mapLayer: Node) {
  // In a fight pictures come and go all the time. Each layer has its own drawing list, so the others keep theirs.
  for (const name of MAP_LAYERS) mapLayer.addChild(new Node(name)).isRenderGroup = true;
  for (const name of TAG_LAYERS) mapLayer.child(name)?.addComponent(TagLayer);
}

/** A layer of the map that is on screen. */
export const mapLayer = (name: MapLayerName) => Config.CurScene?.maplayer?.child(name) ?? null;

export const tagLayer = (name: (typeof TAG_LAYERS)[number]) => mapLayer(name)?.getComponent(TagLayer<Tag>) ?? null;
