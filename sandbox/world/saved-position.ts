import { town } from '../data/maps';
import { DOWN } from './directions';

/** Where a character is, with his health and magic. */
export interface SavedPosition {
  map: string;
  x: number;
  y: number;
  dir: number;
  /** Health and magic are full if these two are left out. */
  hp?: number;
  mp?: number;
}

export const freshPosition = (): SavedPosition => ({ map: town.file, ...town.start, dir: DOWN });
