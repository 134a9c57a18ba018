import type { TreasureLogEntry } from '../../src/defs/records/treasure';
import type { Item } from '../items/item';

/** What the treasure hunt keeps of a player. Plain data, as it is kept in the file. */
export interface TreasureState {
  score: number;
  /** What he has won and not taken yet. */
  warehouse: Item[];
  /** What he has won, the latest first. */
  log: TreasureLogEntry[];
  /** How often he has exchanged score for each of the goods. */
  exchanged: { [name: string]: number };
}

export const freshTreasureState = (): TreasureState => ({ score: 0, warehouse: [], log: [], exchanged: {} });
