import type { ActionFrames } from '../../defs/state/server-config.types';

/** Models ("HA" for players, "MA…" for monsters and NPCs), each with its actions. */
export type FrameTable = Readonly<Record<string, Readonly<Record<string, ActionFrames>>>>;

/** Where the frames of a look begin. */
export interface Look {
  /** A folder under "data/", or a path that begins with "graphics/". */
  file: string;
  base: number;
}

/** The frames of one layer of an actor for one action and direction. */
export interface LayerFrames {
  file: string;
  /** Milliseconds per frame. */
  ftime: number;
  frames: string[];
  /** A second picture, drawn on top. Only custom looks have one. */
  sub_file?: string;
  sub_frames?: string[];
}

/** Number of frames that each player look takes up in a pack. */
export const FRAMES_PER_LOOK = 600;

/** The folder of a layer's frames, or an empty string for a layer without a file. */
export function getresfilename(file: string) {
  if (!file) return '';
  return file.startsWith('graphics/') ? `${file}/` : `data/${file}/`;
}
