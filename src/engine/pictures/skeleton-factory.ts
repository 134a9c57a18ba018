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

/** As the library numbers them. */
const blendModes: Readonly<Record<number, BLEND_MODES>> = { 1: 'add', 10: 'multiply', 12: 'screen' };

/** A picture, a mesh or a smaller skeleton. The library blends the first alone, and breaks at colours beyond white. */
class Part extends PixiSlot {
  /** The library keeps used parts under this text. */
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

/** Builds skeletons that move only when told. Their pictures are frames of one, and go blank with it. */
export class SkeletonFactory extends PixiFactory {
  constructor(atlas: SkeletonAtlas) {
    super(null, false);
    this._dragonBones = new DragonBones(new PixiArmatureDisplay());
    const data = BaseObject.borrowObject(PixiTextureAtlasData);
    this._dataParser.parseTextureAtlasData(JSON.parse(atlas.json), data, 1);
    for (const part of Object.values(data.textures)) {
      const { texture, width, height } = atlas.part(part.name, part.region, part.rotated);
      // Frames stand upright; meshes would be turned once more.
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
