import { Config } from '../../defs/config';
import { ParticleSystem } from '../../engine/pictures/particles';
import { Node } from '../../engine/tree/node';
import { worldView } from '../world-view';
import { particleEffects } from './particles.data';

const HEIGHT_ABOVE_ACTOR = 280;

/** One effect at a time, above the own actor. */
export const particleMgr = {
  /** Starts an effect, such as falling snow, in place of the former one. */
  addPartical(name: string) {
    particleMgr.removePartical();
    const spec = particleEffects.get(name);
    const actor = worldView.ownActor();
    if (!spec || !actor) return;
    const node = new Node('particleNode');
    node.layer = Config.canvas_19;
    node.setPosition(0, HEIGHT_ABOVE_ACTOR);
    actor.addChild(node).addComponent(ParticleSystem).play(spec);
  },

  /** Ends the particle effect that plays above the own actor. */
  removePartical() {
    worldView.ownActor()?.child('particleNode')?.destroy();
  },
};
