import type { ArtJob } from './job';
import { frameName, type SheetFrame, type SheetOptions, sheet } from './sheet';

/**
 * Numbered frames of one folder, cut into sheets of `step` frames; "imageSetRule.json" tells the client where each
 * lies.
 */
export interface ImageSet {
  /** Folder below the package's root, such as "data/items". */
  folder: string;
  first: number;
  last: number;
  /** Frames in one sheet. */
  step: number;
  /** Draws one frame, without its name; undefined for numbers without a picture. */
  draw(frame: number): Omit<SheetFrame, 'name'> | undefined;
  options?: SheetOptions;
  /** Rough time of one frame in milliseconds. */
  frameCost?: number;
}

/** One job for each sheet of the set. */
export const imageSetJobs = ({ folder, first, last, step, draw, options, frameCost = 5 }: ImageSet): ArtJob[] =>
  Array.from({ length: Math.ceil((last - first + 1) / step) }, (_, index) => {
    const start = first + index * step;
    const count = Math.min(step, last - start + 1);
    const frames = () =>
      Array.from({ length: count }, (_, i) => start + i).flatMap((frame) => {
        const drawn = draw(frame);
        return drawn ? [{ ...drawn, name: frameName(frame) }] : [];
      });
    return sheet(`${folder}/${frameName(start)}`, frames, options, frameCost * count);
  });

interface RuleTree {
  [segment: string]: RuleTree | number;
}

/** The tree of "imageSetRule.json": path segments down to the folder, then frame ranges with the frames per sheet. */
export const imageSetRule = (sets: readonly ImageSet[]): RuleTree => {
  const root: RuleTree = {};
  for (const { folder, first, last, step } of sets) {
    let node = root;
    for (const segment of folder.split('/')) {
      const next = node[segment];
      if (typeof next === 'object') node = next;
      else {
        const made: RuleTree = {};
        node[segment] = made;
        node = made;
      }
    }
    node[`${first}-${last}`] = step;
  }
  return root;
};
