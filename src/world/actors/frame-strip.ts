import { Config } from '../../defs/config';
import type { imageData } from '../../defs/records/ui';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { ifOpenBlend } from '../../res/animation/blend';
import { getImageSetNameByPath } from '../../res/animation/image-sets';
import { resourcesMgr, type SheetPath } from '../../res/loading/resources-mgr';
import { getresfilename, type LayerFrames } from '../looks/frames';

/** A frame and the offset of its centre from the actor's position. */
export interface PlacedFrame {
  readonly frame: SpriteFrame;
  readonly x: number;
  readonly y: number;
  /** Drawn with additive blending, so that it glows. */
  readonly isAdditive: boolean;
  /** Path of the picture, for effects that replay body frames. */
  readonly path: string;
}

type FrameRun = Pick<LayerFrames, 'file' | 'frames'>;

/** With `byPack`, the list of blended packs decides. */
export type Blending = 'additive' | 'normal' | 'byPack';

/** Where the artwork measures its offsets from, relative to the actor's position. */
const ARTWORK_ORIGIN = { x: -25, y: 20 };

/** Frames of one layer for one action. Finds their pictures in the loaded sheets. */
export class FrameStrip {
  readonly file: string;
  readonly frames: readonly string[];
  private readonly placedFrames: (PlacedFrame | undefined)[] = [];

  /** `rootFolder` takes the place of "data/" in the paths of the sheets. */
  constructor(
    { file, frames }: FrameRun,
    private readonly blending: Blending,
    private readonly rootFolder: string,
  ) {
    this.file = file;
    this.frames = frames;
  }

  /** The picture of a frame; null for an empty frame name or while its sheet is not loaded. */
  frameAt(index: number): PlacedFrame | null {
    const cached = this.placedFrames[index];
    if (cached && !cached.frame.picture.isReleased) return cached;
    const found = this.findFrame(this.frames[index]);
    if (found) this.placedFrames[index] = found;
    return found;
  }

  /** A strip of the same pack with a single frame. */
  withSingleFrame(frame: string) {
    return getFrameStrip({ file: this.file, frames: [frame] }, this.blending, this.rootFolder);
  }

  /** In which sheet a frame is, and its name. For windows that load the picture themselves, such as portraits. */
  sheetLocation(index: number): imageData | null {
    const img = this.frames[index];
    const plist = img && getImageSetNameByPath(getresfilename(this.file) + img);
    return plist ? { plist, img } : null;
  }

  /** Finds a frame in its sheet, and where to draw it; null while the sheet is not loaded. */
  private findFrame(name: string | undefined): PlacedFrame | null {
    if (!name) return null;
    const folder = getresfilename(this.file);
    const sheet = getImageSetNameByPath(folder + name);
    if (!sheet) return null;
    // Default clothes can lie in another folder.
    const atlas = resourcesMgr.getRes(sheet.replace(/^data\//, this.rootFolder) as SheetPath);
    const frame = atlas ? atlas.getSpriteFrame(name) : null;
    if (!frame) return null;
    return {
      frame,
      x: ARTWORK_ORIGIN.x + frame.offsetX + frame.width / 2,
      y: ARTWORK_ORIGIN.y - (frame.offsetY + frame.height / 2),
      isAdditive: this.isAdditive(folder, Number(name)),
      path: `${sheet.replace('.plist', '/')}${name}.png`,
    };
  }

  /** Whether a frame is drawn with additive blending, so that it glows. */
  private isAdditive(folder: string, frame: number) {
    if (this.blending !== 'byPack') return this.blending === 'additive';
    return Config.g_sprite_force_blend && ifOpenBlend(folder, frame);
  }
}

const stripCache = new Map<string, FrameStrip>();
const MAX_CACHED_STRIPS = 5000;

/** Returns the strip, a row of pictures to show one after another, for these frames. Actors that look alike share it. */
export function getFrameStrip(run: FrameRun, blending: Blending = 'byPack', rootFolder = 'data/') {
  const { file, frames } = run;
  const key = `${rootFolder}${file}/${frames[0]}-${frames.at(-1)}*${frames.length}${blending}`;
  let strip = stripCache.get(key);
  if (!strip) {
    if (stripCache.size >= MAX_CACHED_STRIPS) stripCache.clear();
    strip = new FrameStrip(run, blending, rootFolder);
    stripCache.set(key, strip);
  }
  return strip;
}

export const emptyStrip = getFrameStrip({ file: '', frames: [] });
