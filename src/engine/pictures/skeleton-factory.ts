import { Texture } from 'pixi.js';
import {
  DragonBones,
  PixiArmatureDisplay,
  PixiFactory,
  type PixiTextureAtlasData,
  type TextureAtlasData,
  type TextureData,
} from 'pixi-dragonbones-runtime';
import type { SkeletonAtlas } from './skeleton-atlas';

/** Builds skeletons that move only when told. Their parts are frames of one picture, and go blank with it. */
export class SkeletonFactory extends PixiFactory {
  constructor(private readonly atlas: SkeletonAtlas) {
    super(null, false);
    this._dragonBones = new DragonBones(new PixiArmatureDisplay());
    this.parseTextureAtlasData(JSON.parse(atlas.json), Texture.EMPTY, 'skeleton');
  }

  advance(seconds: number) {
    this._dragonBones.advanceTime(seconds);
  }

  protected override _buildTextureAtlasData(known: PixiTextureAtlasData | null) {
    const data = super._buildTextureAtlasData(known, null) as PixiTextureAtlasData;
    this.paint(data, ({ name, region, rotated }) => this.atlas.part(name, region, rotated).texture);
    return data;
  }

  /** The picture keeps its parts for the next time. */
  override clear() {
    for (const data of Object.values(this._textureAtlasDataMap).flat()) this.paint(data, () => null);
    super.clear();
  }

  private paint({ textures }: TextureAtlasData, pictureOf: (part: TextureData) => Texture | null) {
    for (const part of Object.values(textures)) Object.assign(part, { renderTexture: pictureOf(part) });
  }
}
