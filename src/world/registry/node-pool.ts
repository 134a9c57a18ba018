import { clock } from '../../engine/time/clock';
import { ObjectRole, objectRole } from '../actors/object-role';
import { RoleLabels } from '../labels/role-labels';
import { mapLayer } from '../map/map-layers';

const LONGEST_REST = 120_000;

/** Pool of actor nodes. Prefers the node that the same actor had before. */
class NodePool {
  private idle: ObjectRole[] = [];

  get size() {
    return this.idle.length;
  }

  take(id: number): ObjectRole {
    const same = this.idle.findIndex((actor) => actor.id === id);
    const [actor] = this.idle.splice(Math.max(0, same), 1);
    if (!actor?.isValid) return this.make();
    actor.node.active = true;
    actor.isFirstCreate = true;
    return actor;
  }

  make(): ObjectRole {
    const node = objectRole.make();
    mapLayer('roleImgLayer')?.addChild(node);
    const actor = node.need(ObjectRole);
    actor.labels = new RoleLabels(actor);
    return actor;
  }

  put(actor: ObjectRole) {
    actor.removeSelf(false);
    actor.is_die = false;
    this.idle.push(actor);
  }

  /** Destroys nodes that were idle for too long. */
  clearNodeHandler() {
    const now = clock.now();
    const isOld = (actor: ObjectRole) => now - actor.inactiveTime > LONGEST_REST;
    const old = this.idle.filter(isOld);
    this.idle = this.idle.filter((actor) => !isOld(actor));
    for (const { node } of old) node.destroy();
    console.log('>>clearNodeHandler:', this.idle.length);
  }

  /** Empties the pool when the scene is destroyed. */
  forget() {
    this.idle = [];
  }
}

export const nodePool = new NodePool();
