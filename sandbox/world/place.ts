import { town } from '../data/maps';

/** Where a character is, and how well. */
export interface Place {
  map: string;
  x: number;
  y: number;
  dir: number;
  /** Full health and magic when they are left out. */
  hp?: number;
  mp?: number;
}

export const freshPlace = (): Place => ({ map: town.file, ...town.start, dir: 4 });
