import type { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ComAnim } from '../../res/animation/com-anim';

const EFFECT_NAME = 'HumBodyEffect';

/** Removes a single animation. `removeAni` works by name, so it gets a unique one first. */
export function removeSingleAni(ani: ComAnim) {
  ani.name = `${ani.name}@${ani.node.id}`;
  Animationmodule.removeAni(ani);
}

/** Starts or stops the looping effect that some clothes have around the player's body. */
export function showBodyEffect(actorNode: Node, isShown: boolean) {
  const currentEffect = actorNode.children.length > 0 ? Animationmodule.getAni(actorNode, EFFECT_NAME) : null;
  if (currentEffect && !isShown) removeSingleAni(currentEffect);
  if (currentEffect || !isShown) return;
  const ani = Animationmodule.playframe({
    root: actorNode,
    path: 'data/effect/',
    start: 352,
    end: 371,
    time: 280,
    blend: true,
  });
  if (ani) ani.name = EFFECT_NAME;
}
