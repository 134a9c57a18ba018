import type { PixiArmatureDisplay } from 'pixi-dragonbones-runtime';
import { Component } from '../tree/component';
import type { SkeletonAtlas } from './skeleton-atlas';
import { SkeletonFactory } from './skeleton-factory';

export interface SkeletonRecord {
  /** Bones and animations, in the library's binary format. */
  readonly asset: Uint8Array;
  readonly atlasAsset: SkeletonAtlas;
}

/** Plays a skeletal animation: a figure whose pictures are attached to bones. */
export class Skeleton extends Component {
  private factory: SkeletonFactory | null = null;
  private view: PixiArmatureDisplay | null = null;

  /**
   * Returns false if the file is broken or lacks this figure or animation; the node then stays empty. `times` is the
   * number of runs, 0 for endless.
   */
  play(record: SkeletonRecord, armature: string, animation: string, times = 0): boolean {
    this.clear();
    try {
      this.factory = new SkeletonFactory(record.atlasAsset);
      this.factory.parseDragonBonesData(new Uint8Array(record.asset).buffer, 'skeleton');
      this.view = this.factory.buildArmatureDisplay(armature);
    } catch (error) {
      console.error(`skeleton ${armature}`, error);
    }
    if (!this.view?.animation.play(animation, times)) {
      this.clear();
      return false;
    }
    // Puts the figure into the animation's first pose before it is seen.
    this.view.armature.advanceTime(0);
    this.node.addView(this.view);
    return true;
  }

  /** Removes the animated figure. */
  clear() {
    const { factory, view } = this;
    this.factory = null;
    this.view = null;
    if (!view) return;
    this.node.removeView(view);
    view.dispose();
    // The library frees what was disposed of only at its next step.
    factory?.advance(0);
  }

  protected override update(dt: number) {
    this.factory?.advance(dt);
  }

  protected override onDestroy() {
    this.clear();
  }
}
