import { Component } from '../tree/component';
import type { SkeletonAtlas } from './skeleton-atlas';
import { SkeletonFactory, type SkeletonView } from './skeleton-factory';

export interface SkeletonRecord {
  /** Bones and movements, in the binary form. */
  readonly asset: Uint8Array;
  readonly atlasAsset: SkeletonAtlas;
}

/** Shows a figure whose pictures hang on bones. */
export class Skeleton extends Component {
  private factory: SkeletonFactory | null = null;
  private view: SkeletonView | null = null;

  /** False when the file is broken or has no such figure or movement; the node then stays empty. `times` 0 never ends. */
  play(record: SkeletonRecord, armature: string, animation: string, times = 0): boolean {
    this.clear();
    const factory = new SkeletonFactory();
    try {
      const { asset, atlasAsset } = record;
      factory.parseTextureAtlasData(JSON.parse(atlasAsset.json), atlasAsset, 'skeleton');
      factory.parseDragonBonesData(new Uint8Array(asset).buffer, 'skeleton');
      this.view = factory.make(armature);
    } catch (error) {
      console.error(`skeleton ${armature}`, error);
    }
    this.factory = factory;
    if (!this.view?.animation.play(animation, times)) {
      this.clear();
      return false;
    }
    factory.advance(0);
    this.node.addView(this.view);
    return true;
  }

  clear() {
    const { factory, view } = this;
    this.factory = null;
    this.view = null;
    if (!factory) return;
    if (view) {
      this.node.removeView(view);
      view.dispose();
    }
    // What was disposed of goes back to its pool with the next step.
    factory.advance(0);
    factory.clear();
  }

  protected override update(dt: number) {
    this.factory?.advance(dt);
  }

  protected override onDestroy() {
    this.clear();
  }
}
