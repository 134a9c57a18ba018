import type { SpriteFrame } from '../../engine/pictures/frame';
import type { SpriteAtlas } from './sprite-atlas';

/** A frame animation, shared by all nodes that play it. */
export interface AnimationClip {
  readonly frames: readonly SpriteFrame[];
  /** The node's position for each picture, relative to its base position. */
  readonly positions: readonly { readonly x: number; readonly y: number }[];
  /** Seconds of one run. */
  readonly duration: number;
  /** Sheets or pictures that it is made of. */
  readonly path: readonly string[];
}

/** The unit in which callers give the time of a frame. */
const FRAME_TIME_UNITS_PER_SECOND = 640;
const clipSeconds = (frameTime: number, frameCount: number) => (frameTime * frameCount) / FRAME_TIME_UNITS_PER_SECOND;

/** Moves the pictures of an actor's animations, which are drawn around its foot point. */
export const ACTOR_OFFSET = { x: -25, y: 20 };

/** A clip of pictures in sheets. Pictures that the sheets lack are left out; the run still takes as long as with them. */
export function createSheetClip(
  sheets: readonly SpriteAtlas[],
  frameNames: readonly string[],
  frameTime: number,
  isOnActor: boolean,
  path: readonly string[],
): AnimationClip {
  const framesByName = new Map(sheets.flatMap((sheet) => [...sheet.frames]));
  const pictures = frameNames.flatMap((name) => framesByName.get(name) ?? []);
  const baseOffset = isOnActor ? ACTOR_OFFSET : { x: 0, y: 0 };
  const places = pictures.map(({ offsetX, offsetY, width, height }) => ({
    x: baseOffset.x + offsetX + width / 2,
    y: baseOffset.y - (offsetY + height / 2),
  }));
  return { frames: pictures, positions: places, duration: clipSeconds(frameTime, frameNames.length), path };
}

/** A clip of pictures that are single files. */
export const createPictureClip = (
  pictures: readonly SpriteFrame[],
  frameTime: number,
  path: readonly string[],
): AnimationClip => ({
  frames: pictures,
  positions: pictures.map(({ offsetX, offsetY }) => ({ x: offsetX, y: offsetY })),
  duration: clipSeconds(frameTime, pictures.length),
  path,
});
