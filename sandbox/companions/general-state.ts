import type { GeneralName } from '../data/generals';
import type { Item } from '../items/item';

/** A general of a player's army. Plain data, as it is kept in the file. */
export interface GeneralState {
  id: number;
  name: GeneralName;
  level: number;
  exp: number;
  /** He belongs to the formation, which the player's button calls out. */
  isOnStage: boolean;
  worn: { [slot: number]: Item };
}
