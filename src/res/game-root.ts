import { AudioSource } from '../engine/device/audio';
import { Component } from '../engine/tree/component';
import { director } from '../engine/tree/director';
import { audioManager } from './sound/audio-manager';

/** Sits in the first scene and outlives it, so that music goes on from scene to scene. */
export class GameRoot extends Component {
  /** Makes this node outlive its scene, and plays all music and sounds through it. */
  protected override onLoad() {
    director.addPersistRootNode(this.node);
    audioManager.init(this.node.ensureComponent(AudioSource));
  }
}
