import type { Node } from '../../engine/node';
import { Skeleton } from '../../engine/skeleton';
import { resourcesMgr } from '../../res/resources-mgr';

/** Shows a moving figure on a node, which stays empty when the figure cannot be had. */
export function playSkeleton(node: Node, path: `${string}.dragon`, armature: string, animation: string) {
  const display = node.need(Skeleton);
  node.active = true;
  display.clear();
  resourcesMgr.handleLoad(path, (record) => {
    if (record && display.isValid) display.play(record, armature, animation);
  });
}
