import type { TClientItem } from '../../../defs/records/item';

/** What a button of a card acts on, as it was when the card opened. Its list may have lost the item meanwhile. */
export interface ActionTarget {
  readonly item: TClientItem;
  /** The slot in which the item would be worn. */
  readonly slot: number;
  /** Number of pieces to buy. */
  readonly count: number;
}

/** For actions that put nothing on. */
export const NO_SLOT = -1;

/** What a button of a card does. The card closes afterwards, unless the result is `KEEP_CARD_OPEN`. */
export type ItemAction = (target: ActionTarget) => unknown;
export const KEEP_CARD_OPEN = Symbol('the item window stays open');
/** Actions by the captions of their buttons. */
export type ActionTable = Readonly<Record<string, ItemAction>>;
