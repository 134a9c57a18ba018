import { Sprite } from '../engine/pictures/sprite';
import { clock } from '../engine/time/clock';
import type { NodeFactory } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';

interface IdleNode {
  node: Node;
  idleSince: number;
}

/** Pools whose old nodes are destroyed: items on the ground, points of a path, and floating numbers by their pictures. */
const AUTO_CLEARED_POOLS = [
  'dropItemImg',
  'dropItemLab',
  'xunluPoint',
  '130-141',
  '150-161',
  '170-181',
  '190-201',
  '210-221',
  '230-241',
];

function warnMissing(parameter: string): undefined {
  console.warn(`>>${parameter}为空！`);
}

/** Pools of nodes that come and go all the time, so that they can be used again. */
class NodeMgr {
  private readonly pools = new Map<string, IdleNode[]>();
  /** Functions that end the regular clearing of a pool. */
  private readonly stopTimers = new Map<string, () => void>();

  /** Called when the game screen opens. From then on, nodes that lie idle for too long are destroyed. */
  init() {
    for (const name of AUTO_CLEARED_POOLS) this.setClearRule(name);
  }

  /** Returns an idle node of the pool, or a new one. If `canReuse` returns false, the node is always new. */
  getNode(prefab: NodeFactory, parent: Node, poolName: string, canReuse: () => boolean = () => true): Node | undefined {
    if (!prefab) return warnMissing('prefab');
    if (!parent) return warnMissing('parent');
    if (!poolName) return warnMissing('type');
    const pool = this.pools.get(poolName) ?? [];
    let idleNode = canReuse() ? pool.pop()?.node : undefined;
    // Meanwhile it may have been destroyed together with its old parent, or shown again by other code.
    while (idleNode && (!idleNode.isValid || idleNode.active)) idleNode = pool.pop()?.node;
    const node = idleNode ?? prefab.instantiate();
    parent.addChild(node);
    node.active = true;
    return node;
  }

  /** Hides the node and adds it to the pool. It keeps its parent until `getNode` uses it again. */
  putNode(node: Node | null | undefined, poolName: string) {
    if (!node) return warnMissing('node');
    // The node may next show another item, whose picture takes a while to load.
    const sprite = poolName === 'dropItemImg' ? node.getComponent(Sprite) : null;
    if (sprite) sprite.frame = null;
    node.active = false;
    const pool = this.pools.get(poolName) ?? [];
    this.pools.set(poolName, pool);
    pool.push({ node, idleSince: clock.now() });
  }

  /** Regularly destroys the nodes of a pool that lay idle for too long, while `mayClear` returns true. */
  setClearRule(poolName: string, periodMs = 240_000, maxIdleMs = 120_000, mayClear: () => boolean = () => true) {
    this.stopTimers.get(poolName)?.();
    const clearOldNodes = () => {
      const isExpired = ({ node, idleSince }: IdleNode) =>
        !node.active && clock.now() - idleSince > maxIdleMs && mayClear();
      const pool = this.pools.get(poolName) ?? [];
      for (const idleNode of pool) if (idleNode.node.isValid && isExpired(idleNode)) idleNode.node.destroy();
      this.pools.set(
        poolName,
        pool.filter(({ node }) => node.isValid),
      );
    };
    this.stopTimers.set(poolName, clock.every(periodMs, clearOldNodes));
  }
}

export const nodeMgr = new NodeMgr();
