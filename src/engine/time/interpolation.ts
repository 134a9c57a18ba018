import type { Container } from 'pixi.js';

/** A node that can be drawn between its last two positions. */
interface InterpolatedNode {
  readonly view: Container;
  readonly x: number;
  readonly y: number;
  readonly motionState: MotionState;
  setViewPosition(x: number, y: number): void;
}

/** Where a node was before the tick in which it last moved. */
export interface MotionState {
  previousX: number;
  previousY: number;
  /** The tick of that movement, 0 for none. */
  movedAtTick: number;
  /** The tick in which the node was put at a new position directly, so that no movement is drawn. */
  placedAtTick: number;
}

export const createMotionState = (): MotionState => ({ previousX: 0, previousY: 0, movedAtTick: 0, placedAtTick: 0 });

/** In design units. A longer way in one tick is a jump: the node appears at its new position at once. */
const MAX_INTERPOLATED_DISTANCE = 64;

/**
 * The game ticks at a fixed pace, the screen draws at its own. What moved during the last tick is drawn on its way
 * between the two positions, so that 59 ticks look smooth on any screen.
 */
class MotionInterpolation {
  private movedNodes: InterpolatedNode[] = [];
  /** Nodes that moved in the tick before. The next frame draws them at their final position. */
  private previouslyMovedNodes: InterpolatedNode[] = [];
  private currentTick = 1;
  private isTicking = false;

  /** Until `endTick`, movements are only recorded. The next frames draw the nodes on their way. */
  beginTick() {
    this.drawFinalPositions();
    [this.previouslyMovedNodes, this.movedNodes] = [this.movedNodes, this.previouslyMovedNodes];
    this.currentTick += 1;
    this.isTicking = true;
  }

  endTick() {
    this.isTicking = false;
  }

  /**
   * Records a movement away from `x`, `y`, so that the next frames draw the node on its way. If this returns false, the
   * caller has to draw it at its new position at once.
   */
  recordMove(node: InterpolatedNode, x: number, y: number) {
    const { motionState } = node;
    if (!this.isTicking || motionState.placedAtTick === this.currentTick) return false;
    if (motionState.movedAtTick === this.currentTick) return true;
    motionState.previousX = x;
    motionState.previousY = y;
    motionState.movedAtTick = this.currentTick;
    this.movedNodes.push(node);
    return true;
  }

  /**
   * Draws the node at its position at once, for example when it has just appeared there. Until the end of the tick, it
   * jumps to new positions and doesn't glide.
   */
  stopGliding(node: InterpolatedNode) {
    const { view, x, y, motionState } = node;
    if (motionState.movedAtTick === this.currentTick && !view.destroyed) node.setViewPosition(x, y);
    motionState.movedAtTick = 0;
    if (this.isTicking) motionState.placedAtTick = this.currentTick;
  }

  /**
   * Draws moved nodes between their last two positions. `ratio` is how much of the time to the next tick has passed.
   */
  interpolate(ratio: number) {
    this.drawFinalPositions();
    for (const node of this.movedNodes) {
      const { view, x, y, motionState } = node;
      if (motionState.movedAtTick !== this.currentTick || view.destroyed) continue;
      const dx = x - motionState.previousX;
      const dy = y - motionState.previousY;
      const isJump = Math.abs(dx) > MAX_INTERPOLATED_DISTANCE || Math.abs(dy) > MAX_INTERPOLATED_DISTANCE;
      if (isJump) node.setViewPosition(x, y);
      else node.setViewPosition(motionState.previousX + dx * ratio, motionState.previousY + dy * ratio);
    }
  }

  /** Draws nodes that have come to rest where they are. The last frame still showed them on their way there. */
  private drawFinalPositions() {
    for (const node of this.previouslyMovedNodes)
      if (node.motionState.movedAtTick !== this.currentTick && !node.view.destroyed)
        node.setViewPosition(node.x, node.y);
    this.previouslyMovedNodes.length = 0;
  }
}

export const interpolation = new MotionInterpolation();
