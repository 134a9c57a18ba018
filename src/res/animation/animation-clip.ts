import type { SpriteFrame } from '../../engine/pictures/frame';
import type { SpriteAtlas } from './sprite-atlas';

/** A frame animation, shared by all nodes that play it. */
export interface AnimationClip {
  readonly pictures: readonly SpriteFrame[];
  /** The node's position for each picture, relative to its base position. */
  readonly places: readonly { readonly x: number; readonly y: number }[];
  /** Seconds of one run. */
  readonly duration: number;
  /** Sheets or pictures that it is made of. */
  readonly path: readonly string[];
}

/** Frame times are in 640ths of a second. */
const seconds = (frameTime: number, count: number) => (frameTime * count) / 640;

/** The pictures of an actor's animations are drawn around its foot point. */
export const ON_ACTOR = { x: -25, y: 20 };

/** Pictures that the sheets lack are left out. The run still takes as long as with them. */
export function sheetClip(
  sheets: readonly SpriteAtlas[],
  names: readonly string[],
  frameTime: number,
  onActor: boolean,
  path: readonly string[],
): AnimationClip {
  const found = new Map(sheets.flatMap((sheet) => [...sheet.frames]));
  const pictures = names.flatMap((name) => found.get(name) ?? []);
  const base = onActor ? ON_ACTOR : { x: 0, y: 0 };
  const places = pictures.map(({ offsetX, offsetY, width, height }) => ({
    x: base.x + offsetX + width / 2,
    y: base.y - (offsetY + height / 2),
  }));
  return { pictures, places, duration: seconds(frameTime, names.length), path };
}

export const pictureClip = (
  pictures: readonly SpriteFrame[],
  frameTime: number,
  path: readonly string[],
): AnimationClip => ({
  pictures,
  places: pictures.map(({ offsetX, offsetY }) => ({ x: offsetX, y: offsetY })),
  duration: seconds(frameTime, pictures.length),
  path,
});
