import type { ActionFrames } from '../../defs/state/server-config.types';

/** Models ("HA" for people, "MA…" for monsters and NPCs), each with its actions. */
export type FrameTable = Readonly<Record<string, Readonly<Record<string, ActionFrames>>>>;

/** Where the frames of a look begin. */
export interface Look {
  /** A folder under "data/", or a path that begins with "graphics/". */
  file: string;
  base: number;
}

/** What a layer shows, one frame after another, for one state and direction. */
export interface LayerFrames {
  file: string;
  ftime: number;
  frames: string[];
  /** A second picture on top, which only looks made by the server have. */
  sub_file?: string;
  sub_frames?: string[];
}

/** Looks of people lie this many frames apart. */
export const LOOK_SIZE = 600;

/** The folder of a layer's frames, or nothing for a layer without one. */
export function getresfilename(file: string) {
  if (!file) return '';
  return file.startsWith('graphics/') ? `${file}/` : `data/${file}/`;
}
