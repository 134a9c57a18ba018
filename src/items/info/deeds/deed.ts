import type { TClientItem } from '../../../defs/records/item';

/** What a button of the item window acts on, as it was when the window opened. Its list may have lost it meanwhile. */
export interface Held {
  readonly item: TClientItem;
  /** Where it would be worn. */
  readonly slot: number;
  /** How many are to be bought. */
  readonly count: number;
}

/** For deeds that put nothing on. */
export const NO_SLOT = -1;

/** What a button does. The window closes afterwards, unless the answer is `STAY`. */
export type Deed = (held: Held) => unknown;
export const STAY = Symbol('the item window stays open');
/** By the words on the buttons. */
export type Deeds = Readonly<Record<string, Deed>>;
