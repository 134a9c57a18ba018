import { Config } from '../defs/config';
import { director } from '../engine/tree/director';
import type { Node, Point } from '../engine/tree/node';

/**
 * Finds a node of the running scene by its path, such as "Canvas/UIBox".
 * @public
 */
export function findNodeByRes(path: string) {
  const node = director.find(path);
  if (!node) console.error(`未找到路径为${path}的节点`);
  return node;
}

/** The map layer under the actors if `layer` is 1, otherwise the one above them. */
export const getMapLayerNode = (layer?: number) =>
  Config.CurScene?.maplayer?.child(layer === 1 ? 'groundBottomLayer' : 'groundTopLayer') ?? null;

/**
 * Whether a world point lies in a node's box, its edges included. The node's scale is ignored.
 * @public
 */
export function hitArea(point: Point | null | undefined, node: Node | null | undefined) {
  if (!point || !node) return false;
  const { x, y } = node.worldPosition;
  const dx = point.x - x;
  const dy = point.y - y;
  return dx >= node.left && dx <= node.right && dy >= node.bottom && dy <= node.top;
}
