import { Config } from '../defs/config';
import { Node } from '../engine/node';
import { ParticleSystem } from '../engine/particles';
import { particleEffects } from './particles.data';
import { worldView } from './world-view';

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
