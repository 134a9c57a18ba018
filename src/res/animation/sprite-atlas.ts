import type { Picture, SpriteFrame } from '../../engine/pictures/frame';
import type { SheetFrame } from './sheet';

/** The frames of a sprite sheet by name; of an image set, by six-digit number. */
export class SpriteAtlas {
  readonly frames = new Map<string, SpriteFrame>();

  /** Cuts the picture of the sheet into frames, as the description says. */
  constructor(
    /** Full path of the sheet. */
    readonly name: string,
    readonly picture: Picture,
    description: ReadonlyMap<string, SheetFrame>,
  ) {
    for (const [key, { rect, rotated, offset }] of description)
      this.frames.set(key, picture.createFrame({ ...rect, rotated, offsetX: offset.x || 0, offsetY: offset.y || 0 }));
  }

  getSpriteFrame(name: string) {
    return this.frames.get(name) ?? null;
  }
}
