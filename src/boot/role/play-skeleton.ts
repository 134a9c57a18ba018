import type { Node } from '../../engine/tree/node';
import { resourcesMgr } from '../../res/loading/resources-mgr';

/** Shows a moving figure on a node, which stays empty when the figure cannot be had. */
export function playSkeleton(node: Node, path: `${string}.dragon`, armature: string, animation: string) {
  node.active = true;
  // The code that moves figures is large, and the login does not need it.
  const engine = import('../../engine/pictures/skeleton');
  resourcesMgr.handleLoad(path, (record) => {
    const show = ({ Skeleton }: Awaited<typeof engine>) => {
      if (record && node.isValid) node.need(Skeleton).play(record, armature, animation);
    };
    engine.then(show, (error) => console.error(`no figure ${armature}`, error));
  });
}
