import { town } from '../data/maps';

/** Where a character is, with his health and magic. */
export interface Place {
  map: string;
  x: number;
  y: number;
  dir: number;
  /** Health and magic are full if these two are left out. */
  hp?: number;
  mp?: number;
}

export const freshPlace = (): Place => ({ map: town.file, ...town.start, dir: 4 });
