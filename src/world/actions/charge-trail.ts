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

  /** Called in each tick in which an actor glides on. While he charges, adds a fading copy of him every few ticks. */
  onGlide(actor: ObjectRole) {
    const goal = this.collisionPoint;
    const isCharging = goal?.objID === actor.id;
    if (!isCharging) return;
    if (actor.grid.x === goal.x && actor.grid.y === goal.y) return this.end();
    if (this.collisionCount % TICKS_BETWEEN_GHOSTS === 0) {
      const { sp, obj_hair, obj_weapon } = actor.parts;
      for (const part of [sp, obj_hair, obj_weapon]) this.addGhost(actor, part);
    }
    this.collisionCount = this.collisionCount > TICKS_BETWEEN_GHOSTS ? 1 : this.collisionCount + 1;
  }

  /** Leaves a fading copy of one of the charging actor's sprites on the map. */
  private addGhost({ node }: ObjectRole, { currentFrame }: ActorPart) {
    const layer = mapLayer('roleImgLayer');
    if (!currentFrame || !layer) return;
    const ghost = new Node('ghost');
    // The layer bit of what is drawn on the map.
    ghost.layer = Config.canvas_19;
    ghost.opacity = 128;
    ghost.addComponent(OffsetSprite).setFrame(currentFrame.frame, currentFrame.x, currentFrame.y);
    layer.addChild(ghost).setPosition(node.x, node.y);
    tween(ghost)
      .to(1, { opacity: 0 }, { easing: 'cubicInOut' })
      .call(() => ghost.destroy())
      .start();
  }

  /** Called when an actor changes its action. If it is the charging one and now stands, its charge has ended. */
  onStateChange(id: number, isStanding: boolean) {
    if (!isStanding || id !== this.collisionPoint?.objID) return;
    const actor = findobject(id);
    if (actor) actor.is_springback = false;
    this.end();
  }

  /** Forgets the charging actor, so that he leaves no more fading copies behind him. */
  end() {
    this.collisionPoint = null;
    this.collisionCount = 0;
  }
}

export const chargeTrail = new ChargeTrail();
