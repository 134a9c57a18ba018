import type { Container } from 'pixi.js';

/** What can be drawn between its last two places. */
interface Moving {
  readonly view: Container;
  readonly x: number;
  readonly y: number;
  readonly way: Way;
}

/** Where a thing was before the tick in which it moved last. */
export interface Way {
  x: number;
  y: number;
  /** The tick of that movement, 0 for none. */
  tick: number;
  /** The tick in which it was put somewhere anew: there is no way to draw. */
  placed: number;
}

export const noWay = (): Way => ({ x: 0, y: 0, tick: 0, placed: 0 });

/** A longer way in one tick is a jump, not a movement. */
const JUMP = 64;

/**
 * The game ticks at a fixed pace, the screen draws at its own. What moved during the last tick is drawn
 * on its way between the two places, so that 59 ticks look smooth on any screen.
 */
class Motion {
  private moving: Moving[] = [];
  private tick = 1;
  private ticking = false;

  beginTick() {
    for (const { view, x, y, way } of this.moving)
      if (way.tick === this.tick && !view.destroyed) view.position.set(x, -y);
    this.moving.length = 0;
    this.tick += 1;
    this.ticking = true;
  }

  endTick() {
    this.ticking = false;
  }

  moved(node: Moving, x: number, y: number) {
    const { way } = node;
    if (!this.ticking || way.tick === this.tick || way.placed === this.tick) return;
    way.x = x;
    way.y = y;
    way.tick = this.tick;
    this.moving.push(node);
  }

  /** The node stands where it is, without a way to it. */
  snap({ way }: Moving) {
    way.tick = 0;
    if (this.ticking) way.placed = this.tick;
  }

  /** `ratio` of the time from the last tick to the next has passed. */
  draw(ratio: number) {
    for (const { view, x, y, way } of this.moving) {
      if (way.tick !== this.tick || view.destroyed) continue;
      const dx = x - way.x;
      const dy = y - way.y;
      if (Math.abs(dx) <= JUMP && Math.abs(dy) <= JUMP) view.position.set(way.x + dx * ratio, -(way.y + dy * ratio));
    }
  }
}

export const motion = new Motion();
