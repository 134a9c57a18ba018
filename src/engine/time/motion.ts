import type { Container } from 'pixi.js';

/** A node that can be drawn between its last two positions. */
interface Moving {
  readonly view: Container;
  readonly x: number;
  readonly y: number;
  readonly way: Way;
  drawAt(x: number, y: number): void;
}

/** Where a node was before the tick in which it last moved. */
export interface Way {
  x: number;
  y: number;
  /** The tick of that movement, 0 for none. */
  tick: number;
  /** The tick in which the node was put at a new position directly, so that no movement is drawn. */
  placed: number;
}

export const noWay = (): Way => ({ x: 0, y: 0, tick: 0, placed: 0 });

/** Design units. A longer way in one tick is a jump and isn't drawn as a movement. */
const JUMP = 64;

/**
 * The game ticks at a fixed pace, the screen draws at its own. What moved during the last tick is drawn on its way
 * between the two places, so that 59 ticks look smooth on any screen.
 */
class Motion {
  private moving: Moving[] = [];
  /** Nodes that moved in the tick before. The next frame draws them at their final position. */
  private arriving: Moving[] = [];
  private tick = 1;
  private ticking = false;

  beginTick() {
    this.settle();
    [this.arriving, this.moving] = [this.moving, this.arriving];
    this.tick += 1;
    this.ticking = true;
  }

  endTick() {
    this.ticking = false;
  }

  /** Notes a movement away from `x`, `y`. If false is returned, the caller has to draw the node at once. */
  noteMove(node: Moving, x: number, y: number) {
    const { way } = node;
    if (!this.ticking || way.placed === this.tick) return false;
    if (way.tick === this.tick) return true;
    way.x = x;
    way.y = y;
    way.tick = this.tick;
    this.moving.push(node);
    return true;
  }

  /** Draws the node at its position at once, without a movement to it. */
  snap(node: Moving) {
    const { view, x, y, way } = node;
    if (way.tick === this.tick && !view.destroyed) node.drawAt(x, y);
    way.tick = 0;
    if (this.ticking) way.placed = this.tick;
  }

  /** `ratio` of the time from the last tick to the next has passed. */
  draw(ratio: number) {
    this.settle();
    for (const node of this.moving) {
      const { view, x, y, way } = node;
      if (way.tick !== this.tick || view.destroyed) continue;
      const dx = x - way.x;
      const dy = y - way.y;
      if (Math.abs(dx) > JUMP || Math.abs(dy) > JUMP) node.drawAt(x, y);
      else node.drawAt(way.x + dx * ratio, way.y + dy * ratio);
    }
  }

  private settle() {
    for (const node of this.arriving)
      if (node.way.tick !== this.tick && !node.view.destroyed) node.drawAt(node.x, node.y);
    this.arriving.length = 0;
  }
}

export const motion = new Motion();
