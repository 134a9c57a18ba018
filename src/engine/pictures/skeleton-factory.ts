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
class SkeletonSlot extends PixiSlot {
  /** The library keeps used slots for reuse under this key. */
  static override toString() {
    return '[class Part]';
  }

  /** Called by the library when this part is blended in another way with what lies below it. */
  protected override _updateBlendMode() {
    const display: Container = this._display;
    display.blendMode = blendModes[this._blendMode] ?? 'inherit';
  }

  /** Called by the library when an animation changes the colour or opacity of this part. */
  protected override _updateColor() {
    const { alphaMultiplier, redMultiplier, greenMultiplier, blueMultiplier } = this._colorTransform;
    const display: Container = this._display;
    display.alpha = alphaMultiplier * this._globalAlpha;
    display.tint = [redMultiplier, greenMultiplier, blueMultiplier];
  }
}

/** Builds skeletons that move only in `advance`. Their parts are frames of one picture and go blank with it. */
export class SkeletonFactory extends PixiFactory {
  /** Gives the library the frames of the skeleton's parts, by their names. */
  constructor(atlas: SkeletonAtlas) {
    super(null, false);
    this._dragonBones = new DragonBones(new PixiArmatureDisplay());
    const atlasData = BaseObject.borrowObject(PixiTextureAtlasData);
    this._dataParser.parseTextureAtlasData(JSON.parse(atlas.json), atlasData, 1);
    for (const textureData of Object.values(atlasData.textures)) {
      const { texture, width, height } = atlas.getFrame(textureData.name, textureData.region, textureData.rotated);
      // The frames are already upright. With `rotated`, meshes would be turned a second time.
      Object.assign(textureData, { renderTexture: texture, rotated: false });
      Object.assign(textureData.region, { width, height });
    }
    this.addTextureAtlasData(atlasData, 'skeleton');
  }

  advance(seconds: number) {
    this._dragonBones.advanceTime(seconds);
  }

  /** Called by the library for each part of a new skeleton. */
  protected override _buildSlot(_from: BuildArmaturePackage, data: SlotData, armature: Armature) {
    const slot = BaseObject.borrowObject(SkeletonSlot);
    slot.init(data, armature, new Sprite(Texture.EMPTY), new MeshSimple({ texture: Texture.EMPTY }));
    return slot;
  }
}
