import { Config } from '../../defs/config';
import { Cutout } from '../../engine/pictures/cutout';
import { tween } from '../../engine/time/tween';
import { Node } from '../../engine/tree/node';
import type { ActorPart } from '../actors/actor-part';
import type { ObjectRole } from '../actors/object-role';
import type { Cell } from '../map/directions';
import { mapLayer } from '../map/map-layers';
import { findobject } from '../registry/object-list';

const STEPS_BETWEEN = 5;

/** Draws fading copies of a charging actor. */
class ChargeTrail {
  /** Id of the charging actor and his goal. */
  collisionPoint: (Cell & { objID: number }) | null = null;
  private collisionCount = 0;

  begin(objID: number, { x, y }: Cell) {
    this.collisionPoint = { objID, x, y };
  }

  /** Called for each interpolation step of an actor. */
  follow(actor: ObjectRole) {
    const goal = this.collisionPoint;
    if (goal?.objID !== actor.id) return;
    if (actor.grid.x === goal.x && actor.grid.y === goal.y) return this.end();
    if (this.collisionCount % STEPS_BETWEEN === 0) {
      const { sp, obj_hair, obj_weapon } = actor.parts;
      for (const part of [sp, obj_hair, obj_weapon]) this.leaveGhost(actor, part);
    }
    this.collisionCount = this.collisionCount > STEPS_BETWEEN ? 1 : this.collisionCount + 1;
  }

  private leaveGhost({ node }: ObjectRole, { shown }: ActorPart) {
    const layer = mapLayer('roleImgLayer');
    if (!shown || !layer) return;
    const ghost = new Node('ghost');
    ghost.layer = Config.canvas_19;
    ghost.opacity = 128;
    ghost.add(Cutout).show(shown.frame, shown.x, shown.y);
    layer.addChild(ghost).setPosition(node.x, node.y);
    tween(ghost)
      .to(1, { opacity: 0 }, { easing: 'cubicInOut' })
      .call(() => ghost.destroy())
      .start();
  }

  /** Ends the trail when the charging actor stands. Actors call it as `resetCollisionValueOnStanding`. */
  stand(id: number, toStand: boolean) {
    if (!toStand || id !== this.collisionPoint?.objID) return;
    const actor = findobject(id);
    if (actor) actor.is_springback = false;
    this.end();
  }

  end() {
    this.collisionPoint = null;
    this.collisionCount = 0;
  }
}

export const chargeTrail = new ChargeTrail();
