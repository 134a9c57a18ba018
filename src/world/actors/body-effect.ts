import type { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ComAnim } from '../../res/animation/com-anim';

const NAME = 'HumBodyEffect';

/** Removes a single animation. `removeAni` works by name, so it gets a unique one first. */
export function removeOnly(ani: ComAnim) {
  ani.name = `${ani.name}@${ani.node.id}`;
  Animationmodule.removeAni(ani);
}

/** Starts or stops the looping effect around a player's body. */
export function showBodyEffect(actor: Node, on: boolean) {
  const shown = actor.children.length > 0 ? Animationmodule.getAni(actor, NAME) : null;
  if (shown && !on) removeOnly(shown);
  if (shown || !on) return;
  const ani = Animationmodule.playframe({
    root: actor,
    path: 'data/effect/',
    start: 352,
    end: 371,
    time: 280,
    blend: true,
  });
  if (ani) ani.name = NAME;
}
