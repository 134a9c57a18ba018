import { Component } from '../../engine/tree/component';
import { Node, type Point } from '../../engine/tree/node';
import { Animationmodule, type AnimationSpec } from '../../res/animation/animation-module';
import type { ComAnim } from '../../res/animation/com-anim';
import { getMapLayerNode } from '../../res/scene-nodes';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, distance } from '../../world/map/directions';
import { cellToPixels } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';

/** Consecutive pictures of one folder. */
export interface FrameRange {
  path: string;
  start: number;
  count: number;
}

/** Finds the pictures for one direction. Between the pictures of two directions, `skip` numbers are left out. */
export const framesOfDirection = ({ start, count, ...rest }: FrameRange, skip: number, dir: number): FrameRange => ({
  ...rest,
  count,
  start: start + dir * (count + skip),
});

type AnimationOptions = Omit<Partial<AnimationSpec>, 'root' | 'path' | 'start' | 'end'>;

/** Plays the frames on a node, once if nothing else is said. */
export function playFrames(
  root: Node | null,
  { path, start, count }: FrameRange,
  options: AnimationOptions = {},
): ComAnim | null {
  if (!path || count <= 0) return null;
  const ani = Animationmodule.playframe({
    root,
    path,
    start,
    end: start + count - 1,
    loop: false,
    blend: true,
    ...options,
  });
  // Animations with the same name end together. A unique name keeps this one when the same spell ends elsewhere.
  if (ani) ani.name += `#${ani.node.id}`;
  return ani;
}

/** Plays the frames at a cell, above the actors. */
export const playFramesOnGround = (cell: Cell, frames: FrameRange, options: AnimationOptions = {}) =>
  playFrames(getMapLayerNode(), frames, { position: cellToPixels(cell), ...options });

const FLIGHT_SECONDS_PER_CELL = 0.06;

interface Flight {
  from: Cell;
  to: Cell;
  frames: FrameRange;
  options: AnimationOptions;
  /** How far above the ground the frames fly. */
  heightPixels?: number;
  onArrival: () => void;
}

/** Delayed and flying effects. They end with the map on which they began. */
class DelayedEffects extends Component {
  /** Calls `callback` after a delay, if the actor is still there. */
  runLater(actor: ObjectRole, delayMs: number, callback: () => void) {
    const { id } = actor;
    this.after(delayMs, () => {
      if (findobject(id) === actor) callback();
    });
  }

  /** Moves frames over the actors from cell to cell. */
  playFlight({ from, to, frames, options, heightPixels = 0, onArrival }: Flight) {
    const pixelsOf = (cell: Cell): Point => ({ x: cellToPixels(cell).x, y: cellToPixels(cell).y + heightPixels });
    const carrier = new Node('flight');
    const { x, y } = pixelsOf(from);
    carrier.setPosition(x, y);
    getMapLayerNode()?.addChild(carrier);
    const ani = playFrames(carrier, frames, options);
    const removeCarrier = this.whenDestroyed(() => {
      if (ani?.isValid) Animationmodule.removeAni(ani);
      carrier.destroy();
    });
    const seconds = FLIGHT_SECONDS_PER_CELL * distance(from, to);
    const onEnd = () => {
      removeCarrier();
      onArrival();
    };
    this.tween(carrier).to(seconds, pixelsOf(to)).call(onEnd).start();
  }
}

let currentEffects = new DelayedEffects();

/** The effects of the map that is shown. */
export const delayedEffects = () => currentEffects;

/** Cancels all delayed and flying effects, because the map has changed. */
export function cancelDelayedEffects() {
  currentEffects.destroy();
  currentEffects = new DelayedEffects();
}
