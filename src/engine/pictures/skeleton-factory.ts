import { type BLEND_MODES, type Container, MeshSimple, Sprite, Texture } from 'pixi.js';
import {
  type Armature,
  BaseObject,
  type BuildArmaturePackage,
  DragonBones,
  PixiArmatureDisplay,
  PixiFactory,
  PixiSlot,
  PixiTextureAtlasData,
  type SlotData,
} from 'pixi-dragonbones-runtime';
import type { SkeletonAtlas } from './skeleton-atlas';

/** Blend modes by the numbers that the library gives them. */
const blendModes: Readonly<Record<number, BLEND_MODES>> = { 1: 'add', 10: 'multiply', 12: 'screen' };

/**
 * A picture, a mesh or a smaller skeleton. The library's own class can blend only pictures, and fails at colours
 * brighter than white.
 */
class Part extends PixiSlot {
  /** The library keeps used parts for reuse under this key. */
  static override toString() {
    return '[class Part]';
  }

  protected override _updateBlendMode() {
    const shown: Container = this._display;
    shown.blendMode = blendModes[this._blendMode] ?? 'inherit';
  }

  protected override _updateColor() {
    const { alphaMultiplier, redMultiplier, greenMultiplier, blueMultiplier } = this._colorTransform;
    const shown: Container = this._display;
    shown.alpha = alphaMultiplier * this._globalAlpha;
    shown.tint = [redMultiplier, greenMultiplier, blueMultiplier];
  }
}

/** Builds skeletons that move only in `advance`. Their parts are frames of one picture and go blank with it. */
export class SkeletonFactory extends PixiFactory {
  constructor(atlas: SkeletonAtlas) {
    super(null, false);
    this._dragonBones = new DragonBones(new PixiArmatureDisplay());
    const data = BaseObject.borrowObject(PixiTextureAtlasData);
    this._dataParser.parseTextureAtlasData(JSON.parse(atlas.json), data, 1);
    for (const part of Object.values(data.textures)) {
      const { texture, width, height } = atlas.part(part.name, part.region, part.rotated);
      // The frames are already upright. With `rotated`, meshes would be turned a second time.
      Object.assign(part, { renderTexture: texture, rotated: false });
      Object.assign(part.region, { width, height });
    }
    this.addTextureAtlasData(data, 'skeleton');
  }

  advance(seconds: number) {
    this._dragonBones.advanceTime(seconds);
  }

  protected override _buildSlot(_from: BuildArmaturePackage, data: SlotData, armature: Armature) {
    const part = BaseObject.borrowObject(Part);
    part.init(data, armature, new Sprite(Texture.EMPTY), new MeshSimple({ texture: Texture.EMPTY }));
    return part;
  }
}
