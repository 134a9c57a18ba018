import { Sprite } from '../engine/pictures/sprite';
import { clock } from '../engine/time/clock';
import type { NodeSource } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';

interface Idle {
  node: Node;
  since: number;
}

/** Pools that are swept from time to time: items on the ground, the trail of a path, floating numbers. */
const SWEPT = [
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

function warnOfMissing(parameter: string): undefined {
  console.warn(`>>${parameter}为空！`);
}

/** Pools of nodes that come and go all the time, so that they can be used again. */
class NodeMgr {
  private readonly pools = new Map<string, Idle[]>();
  private readonly sweeps = new Map<string, () => void>();

  init() {
    for (const name of SWEPT) this.setClearRule(name);
  }

  /** Returns an idle node of the pool, or a new one. If `condition` returns false, the node is always new. */
  getNode(prefab: NodeSource, parent: Node, name: string, condition: () => boolean = () => true): Node | undefined {
    if (!prefab) return warnOfMissing('prefab');
    if (!parent) return warnOfMissing('parent');
    if (!name) return warnOfMissing('type');
    const pool = this.pools.get(name) ?? [];
    let idle = condition() ? pool.pop()?.node : undefined;
    while (idle && (!idle.isValid || idle.active)) idle = pool.pop()?.node;
    const node = idle ?? prefab.make();
    parent.addChild(node);
    node.active = true;
    return node;
  }

  /** Hides the node and adds it to the pool. It keeps its parent until `getNode` uses it again. */
  putNode(node: Node | null | undefined, name: string) {
    if (!node) return warnOfMissing('node');
    const sprite = name === 'dropItemImg' ? node.get(Sprite) : null;
    if (sprite) sprite.frame = null;
    node.active = false;
    const pool = this.pools.get(name) ?? [];
    this.pools.set(name, pool);
    pool.push({ node, since: clock.now() });
  }

  /** Every `period` milliseconds, nodes that lay idle for longer than `limit` are destroyed. */
  setClearRule(name: string, period = 240_000, limit = 120_000, condition: () => boolean = () => true) {
    this.sweeps.get(name)?.();
    const sweep = () => {
      const isOld = ({ node, since }: Idle) => !node.active && clock.now() - since > limit && condition();
      const pool = this.pools.get(name) ?? [];
      for (const idle of pool) if (idle.node.isValid && isOld(idle)) idle.node.destroy();
      this.pools.set(
        name,
        pool.filter(({ node }) => node.isValid),
      );
    };
    this.sweeps.set(name, clock.every(period, sweep));
  }
}

export const nodeMgr = new NodeMgr();
