import { Config } from '../../defs/config';
import { ParticleSystem } from '../../engine/pictures/particles';
import { Node } from '../../engine/tree/node';
import { worldView } from '../world-view';
import { particleEffects } from './particles.data';

/** One effect at a time, above the own actor. */
export const particleMgr = {
  addPartical(name: string) {
    particleMgr.removePartical();
    const spec = particleEffects.get(name);
    const actor = worldView.ownActor();
    if (!spec || !actor) return;
    const node = new Node('particleNode');
    node.layer = Config.canvas_19;
    node.setPosition(0, 280);
    actor.addChild(node).add(ParticleSystem).play(spec);
  },

  removePartical() {
    worldView.ownActor()?.child('particleNode')?.destroy();
  },
};
