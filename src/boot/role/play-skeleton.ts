import type { Node } from '../../engine/tree/node';
import { resourcesMgr } from '../../res/loading/resources-mgr';

/** Shows a moving figure on a node, which stays empty when the figure cannot be had. */
export function playSkeleton(node: Node, path: `${string}.dragon`, armature: string, animation: string) {
  node.active = true;
  // The code that moves figures is large, and the login does not need it.
  const skeletonModule = import('../../engine/pictures/skeleton');
  resourcesMgr.handleLoad(path, (record) => {
    const playFigure = ({ Skeleton }: Awaited<typeof skeletonModule>) => {
      if (record && node.isValid) node.ensureComponent(Skeleton).play(record, armature, animation);
    };
    skeletonModule.then(playFigure, (error) => console.error(`no figure ${armature}`, error));
  });
}
