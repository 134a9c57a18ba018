import type { Picture, SpriteFrame } from './frame';

/** The picture of a skeleton's parts, and where each lies in it. */
export class SkeletonAtlas {
  private readonly parts = new Map<string, SpriteFrame>();

  constructor(
    readonly json: string,
    readonly picture: Picture,
  ) {}

  /** `region` is the place in the picture; a part that lies on its side is turned upright. */
  part(name: string, region: { x: number; y: number; width: number; height: number }, rotated: boolean) {
    const known = this.parts.get(name);
    if (known) return known;
    const { x, y } = region;
    const [width, height] = rotated ? [region.height, region.width] : [region.width, region.height];
    const made = this.picture.frame({ x, y, width, height, rotated });
    this.parts.set(name, made);
    return made;
  }
}
