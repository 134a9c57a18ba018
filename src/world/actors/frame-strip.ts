import { Config } from '../../defs/config';
import type { imageData } from '../../defs/records/ui';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { ifOpenBlend } from '../../res/animation/blend';
import { getImageSetNameByPath } from '../../res/animation/image-sets';
import { resourcesMgr, type SheetPath } from '../../res/loading/resources-mgr';
import { getresfilename, type LayerFrames } from '../looks/frames';

/** A frame and the offset of its centre from the actor's position. */
export interface Pose {
  readonly frame: SpriteFrame;
  readonly x: number;
  readonly y: number;
  readonly glows: boolean;
  /** Path of the picture, for effects that replay body frames. */
  readonly path: string;
}

type Frames = Pick<LayerFrames, 'file' | 'frames'>;

/** With `byPack`, the list of blended packs decides. */
export type Blending = 'additive' | 'normal' | 'byPack';

/** Frames of one layer for one action. Finds their pictures in the loaded sheets. */
export class FrameStrip {
  readonly file: string;
  readonly frames: readonly string[];
  private readonly poses: (Pose | undefined)[] = [];

  constructor(
    { file, frames }: Frames,
    private readonly blending: Blending,
    private readonly root: string,
  ) {
    this.file = file;
    this.frames = frames;
  }

  /** The picture of a frame; null for an empty frame name or while its sheet is not loaded. */
  at(index: number): Pose | null {
    const known = this.poses[index];
    if (known && !known.frame.picture.isReleased) return known;
    const found = this.find(this.frames[index]);
    if (found) this.poses[index] = found;
    return found;
  }

  /** A strip of the same pack with a single frame. */
  only(frame: string) {
    return stripOf({ file: this.file, frames: [frame] }, this.blending, this.root);
  }

  /** Sheet and name of a frame, whether it is loaded or not. */
  placeOf(index: number): imageData | null {
    const img = this.frames[index];
    const plist = img && getImageSetNameByPath(getresfilename(this.file) + img);
    return plist ? { plist, img } : null;
  }

  private find(name: string | undefined): Pose | null {
    if (!name) return null;
    const folder = getresfilename(this.file);
    const sheet = getImageSetNameByPath(folder + name);
    if (!sheet) return null;
    const atlas = resourcesMgr.getRes(sheet.replace(/^data\//, this.root) as SheetPath);
    const frame = atlas ? atlas.getSpriteFrame(name) : null;
    if (!frame) return null;
    return {
      frame,
      x: -25 + frame.offsetX + frame.width / 2,
      y: 20 - (frame.offsetY + frame.height / 2),
      glows: this.isAdditive(folder, Number(name)),
      path: `${sheet.replace('.plist', '/')}${name}.png`,
    };
  }

  private isAdditive(folder: string, frame: number) {
    if (this.blending !== 'byPack') return this.blending === 'additive';
    return Config.g_sprite_force_blend && ifOpenBlend(folder, frame);
  }
}

const strips = new Map<string, FrameStrip>();
const MOST_STRIPS = 5000;

/** Returns the shared strip for a run of frames. `root` replaces "data/". */
export function stripOf(run: Frames, blending: Blending = 'byPack', root = 'data/') {
  const { file, frames } = run;
  const key = `${root}${file}/${frames[0]}-${frames.at(-1)}*${frames.length}${blending}`;
  let strip = strips.get(key);
  if (!strip) {
    if (strips.size >= MOST_STRIPS) strips.clear();
    strip = new FrameStrip(run, blending, root);
    strips.set(key, strip);
  }
  return strip;
}

export const noFrames = stripOf({ file: '', frames: [] });
