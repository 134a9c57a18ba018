import { Component } from '../../engine/tree/component';
import { Node, type Point } from '../../engine/tree/node';
import { type Animation, Animationmodule } from '../../res/animation/animation-module';
import type { ComAnim } from '../../res/animation/com-anim';
import { getMapLayerNode } from '../../res/scene-nodes';
import type { ObjectRole } from '../../world/actors/object-role';
import { type Cell, distance } from '../../world/map/directions';
import { pointOf } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';

/** Consecutive pictures of one folder. */
export interface Frames {
  path: string;
  start: number;
  count: number;
}

/** The pictures for one direction. The groups of all directions follow each other with `skip` numbers in between. */
export const groupOf = ({ start, count, ...rest }: Frames, skip: number, dir: number): Frames => ({
  ...rest,
  count,
  start: start + dir * (count + skip),
});

type Manner = Omit<Partial<Animation>, 'root' | 'path' | 'start' | 'end'>;

/** Plays the frames on a node, once if nothing else is said. */
export function show(root: Node | null, { path, start, count }: Frames, manner: Manner = {}): ComAnim | null {
  if (!path || count <= 0) return null;
  const ani = Animationmodule.playframe({
    root,
    path,
    start,
    end: start + count - 1,
    loop: false,
    blend: true,
    ...manner,
  });
  // Animations with the same name end together. A unique name keeps this one when the same spell ends elsewhere.
  if (ani) ani.name += `#${ani.node.id}`;
  return ani;
}

/** Plays the frames at a cell, above the actors. */
export const showOnGround = (cell: Cell, frames: Frames, manner: Manner = {}) =>
  show(getMapLayerNode(), frames, { position: pointOf(cell), ...manner });

const SECONDS_A_CELL = 0.06;

interface Flight {
  from: Cell;
  to: Cell;
  frames: Frames;
  manner: Manner;
  /** Pixels above the ground. */
  raise?: number;
  onArrival: () => void;
}

/** Delayed and flying effects. They end with the map on which they began. */
class EffectPlans extends Component {
  /** Runs after so many milliseconds, if the actor is still there. */
  later(actor: ObjectRole, ms: number, run: () => void) {
    const { id } = actor;
    this.after(ms, () => {
      if (findobject(id) === actor) run();
    });
  }

  /** Moves frames over the actors from cell to cell. */
  fly({ from, to, frames, manner, raise = 0, onArrival }: Flight) {
    const place = (cell: Cell): Point => ({ x: pointOf(cell).x, y: pointOf(cell).y + raise });
    const carrier = new Node('flight');
    const { x, y } = place(from);
    carrier.setPosition(x, y);
    getMapLayerNode()?.addChild(carrier);
    const ani = show(carrier, frames, manner);
    const end = this.whenDestroyed(() => {
      if (ani?.isValid) Animationmodule.removeAni(ani);
      carrier.destroy();
    });
    const seconds = SECONDS_A_CELL * distance(from, to);
    const arrive = () => {
      end();
      onArrival();
    };
    this.tween(carrier).to(seconds, place(to)).call(arrive).start();
  }
}

let plans = new EffectPlans();

/** The plans of the map that is shown. */
export const effectPlans = () => plans;

/** Cancels all delayed and flying effects, because the map has changed. */
export function dropPlans() {
  plans.destroy();
  plans = new EffectPlans();
}
