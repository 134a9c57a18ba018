import { clock } from '../../engine/time/clock';
import { ObjectRole, objectRole } from '../actors/object-role';
import { RoleLabels } from '../labels/role-labels';
import { mapLayer } from '../map/map-layers';

const MAX_IDLE_MS = 120_000;

/** Pool of actor nodes. Prefers the node that the same actor had before. */
class NodePool {
  private idleActors: ObjectRole[] = [];

  get size() {
    return this.idleActors.length;
  }

  /** Takes a node from the pool for the actor with this id, or makes one. */
  acquire(id: number): ObjectRole {
    // The node that the same actor had before, or else the oldest one.
    const sameActorIndex = this.idleActors.findIndex((actor) => actor.id === id);
    const [actor] = this.idleActors.splice(Math.max(0, sameActorIndex), 1);
    if (!actor?.isValid) return this.create();
    actor.node.active = true;
    actor.isFirstCreate = true;
    return actor;
  }

  /** Makes an actor with a new node and labels. */
  create(): ObjectRole {
    const node = objectRole.instantiate();
    mapLayer('roleImgLayer')?.addChild(node);
    const actor = node.ensureComponent(ObjectRole);
    actor.labels = new RoleLabels(actor);
    return actor;
  }

  /** Removes an actor from the map and keeps its node for another one. */
  release(actor: ObjectRole) {
    actor.removeSelf(false);
    actor.is_die = false;
    this.idleActors.push(actor);
  }

  /** Destroys nodes that were idle for too long. */
  clearNodeHandler() {
    const now = clock.now();
    const isIdleTooLong = (actor: ObjectRole) => now - actor.inactiveTime > MAX_IDLE_MS;
    const expired = this.idleActors.filter(isIdleTooLong);
    this.idleActors = this.idleActors.filter((actor) => !isIdleTooLong(actor));
    for (const { node } of expired) node.destroy();
    console.log('>>clearNodeHandler:', this.idleActors.length);
  }

  /** Empties the pool when the scene is destroyed. */
  clear() {
    this.idleActors = [];
  }
}

export const nodePool = new NodePool();
