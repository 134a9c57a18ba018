import { Config } from '../../defs/config';
import { OffsetSprite } from '../../engine/pictures/offset-sprite';
import { tween } from '../../engine/time/tween';
import { Node } from '../../engine/tree/node';
import type { ActorPart } from '../actors/actor-part';
import type { ObjectRole } from '../actors/object-role';
import type { Cell } from '../map/directions';
import { mapLayer } from '../map/map-layers';
import { findobject } from '../registry/object-list';

const TICKS_BETWEEN_GHOSTS = 5;

/** Draws fading copies of a charging actor behind him. */
class ChargeTrail {
  /** Id of the charging actor and his goal. */
  collisionPoint: (Cell & { objID: number }) | null = null;
  /** Counts the ticks between the copies. */
  private collisionCount = 0;

  start(objID: number, { x, y }: Cell) {
    this.collisionPoint = { objID, x, y };
  }

  /** Called in each tick in which an actor glides on. Adds copies of the charging actor. */
  onGlide(actor: ObjectRole) {
    const goal = this.collisionPoint;
    if (goal?.objID !== actor.id) return;
    if (actor.grid.x === goal.x && actor.grid.y === goal.y) return this.end();
    if (this.collisionCount % TICKS_BETWEEN_GHOSTS === 0) {
      const { sp, obj_hair, obj_weapon } = actor.parts;
      for (const part of [sp, obj_hair, obj_weapon]) this.addGhost(actor, part);
    }
    this.collisionCount = this.collisionCount > TICKS_BETWEEN_GHOSTS ? 1 : this.collisionCount + 1;
  }

  /** Adds a fading copy of one sprite. */
  private addGhost({ node }: ObjectRole, { currentFrame }: ActorPart) {
    const layer = mapLayer('roleImgLayer');
    if (!currentFrame || !layer) return;
    const ghost = new Node('ghost');
    ghost.layer = Config.canvas_19;
    ghost.opacity = 128;
    ghost.addComponent(OffsetSprite).setFrame(currentFrame.frame, currentFrame.x, currentFrame.y);
    layer.addChild(ghost).setPosition(node.x, node.y);
    tween(ghost)
      .to(1, { opacity: 0 }, { easing: 'cubicInOut' })
      .call(() => ghost.destroy())
      .start();
  }

  /** Ends the trail when the charging actor stands. Actors call it as `resetCollisionValueOnStanding`. */
  onStateChange(id: number, isStanding: boolean) {
    if (!isStanding || id !== this.collisionPoint?.objID) return;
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
