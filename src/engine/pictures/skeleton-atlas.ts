import type { Picture, SpriteFrame } from './frame';

/** The picture of a skeleton's parts, and where each lies in it. */
export class SkeletonAtlas {
  private readonly frames = new Map<string, SpriteFrame>();

  /** `json` tells where the skeleton's parts lie in the picture. */
  constructor(
    readonly json: string,
    readonly picture: Picture,
  ) {}

  /** The frame of a part. `region` is its place in the picture; a part that lies on its side is turned upright. */
  getFrame(name: string, region: { x: number; y: number; width: number; height: number }, rotated: boolean) {
    const cachedFrame = this.frames.get(name);
    if (cachedFrame) return cachedFrame;
    const { x, y } = region;
    const [width, height] = rotated ? [region.height, region.width] : [region.width, region.height];
    const frame = this.picture.createFrame({ x, y, width, height, rotated });
    this.frames.set(name, frame);
    return frame;
  }
}
