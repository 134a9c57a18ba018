import type { ArtJob } from './job';
import { frameName, type SheetFrame, type SheetOptions, sheetJob } from './sheet';

/**
 * Numbered frames of one folder, in sheets. "imageSetRule.json" tells the client on which sheet each lies.
 */
export interface ImageSet {
  /** Folder below the package's root, such as "data/items". */
  folder: string;
  first: number;
  last: number;
  framesPerSheet: number;
  /** Draws one frame, without its name; undefined for numbers without a picture. */
  draw(frame: number): Omit<SheetFrame, 'name'> | undefined;
  options?: SheetOptions;
  /** Rough time of one frame in milliseconds. */
  frameCostMs?: number;
}

/** One job for each sheet of the set. */
export const imageSetJobs = ({
  folder,
  first,
  last,
  framesPerSheet,
  draw,
  options,
  frameCostMs = 5,
}: ImageSet): ArtJob[] => {
  const jobs: ArtJob[] = [];
  for (let start = first; start <= last; start += framesPerSheet) {
    const end = Math.min(start + framesPerSheet, last + 1);
    const drawFrames = () => {
      const frames: SheetFrame[] = [];
      for (let frame = start; frame < end; frame++) {
        const drawn = draw(frame);
        if (drawn) frames.push({ ...drawn, name: frameName(frame) });
      }
      return frames;
    };
    jobs.push(sheetJob(`${folder}/${frameName(start)}`, drawFrames, options, frameCostMs * (end - start)));
  }
  return jobs;
};

interface RuleTree {
  [segment: string]: RuleTree | number;
}

/** The tree of "imageSetRule.json": path segments down to the folder, then frame ranges with the frames per sheet. */
export const createImageSetRule = (sets: readonly ImageSet[]): RuleTree => {
  const root: RuleTree = {};
  for (const { folder, first, last, framesPerSheet } of sets) {
    let node = root;
    for (const segment of folder.split('/')) {
      let next = node[segment];
      if (typeof next !== 'object') {
        next = {};
        node[segment] = next;
      }
      node = next;
    }
    node[`${first}-${last}`] = framesPerSheet;
  }
  return root;
};
