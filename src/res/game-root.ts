import { AudioSource } from '../engine/audio';
import { Component } from '../engine/component';
import { director } from '../engine/director';
import { audioManager } from './audio-manager';

/** Sits in the first scene and outlives it, so that music goes on from scene to scene. */
export class GameRoot extends Component {
  protected override onLoad() {
    director.addPersistRootNode(this.node);
    audioManager.init(this.node.need(AudioSource));
  }
}
