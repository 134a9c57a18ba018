import type { Node } from '../../engine/node';
import { Animationmodule } from '../../res/animation-module';
import type { ComAnim } from '../../res/com-anim';

const NAME = 'HumBodyEffect';

/** Removes one animation. They go by name, and other actors may show one of the same. */
export function removeOnly(ani: ComAnim) {
  ani.name = `${ani.name}@${ani.node.id}`;
  Animationmodule.removeAni(ani);
}

/** `humBodyEffect`: the light around a whole person. */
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
