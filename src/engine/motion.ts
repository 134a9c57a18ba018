import type { Container } from 'pixi.js';

/** What can be drawn between its last two places. */
interface Moving {
  readonly view: Container;
  readonly x: number;
  readonly y: number;
}

/** A longer way in one tick is a jump, not a movement. */
const JUMP = 64;

/**
 * The game ticks at a fixed pace, the screen draws at its own. What moved during the last tick is drawn
 * on its way between the two places, so that 59 ticks look smooth on any screen.
 */
class Motion {
  private readonly from = new Map<Moving, { x: number; y: number }>();
  /** Put somewhere anew during this tick: there is no way to draw. */
  private readonly placed = new Set<Moving>();
  private ticking = false;

  beginTick() {
    for (const node of this.from.keys()) if (!node.view.destroyed) node.view.position.set(node.x, -node.y);
    this.from.clear();
    this.placed.clear();
    this.ticking = true;
  }

  endTick() {
    this.ticking = false;
  }

  moved(node: Moving, x: number, y: number) {
    if (this.ticking && !this.from.has(node) && !this.placed.has(node)) this.from.set(node, { x, y });
  }

  /** The node stands where it is, without a way to it. */
  snap(node: Moving) {
    this.from.delete(node);
    if (this.ticking) this.placed.add(node);
  }

  /** `ratio` of the time from the last tick to the next has passed. */
  draw(ratio: number) {
    for (const [node, from] of this.from) {
      const dx = node.x - from.x;
      const dy = node.y - from.y;
      if (node.view.destroyed || Math.abs(dx) > JUMP || Math.abs(dy) > JUMP) continue;
      node.view.position.set(from.x + dx * ratio, -(from.y + dy * ratio));
    }
  }
}

export const motion = new Motion();
