import type { ClientItemInput, TStdItem } from '../../src/defs/records/item';
import type { RecordInput } from '../../src/defs/wire/record';
import type { ItemIcon } from '../data/item-icons';

/** What all items of a kind have in common, under the names of the item record. */
export interface ItemKind extends RecordInput<typeof TStdItem> {
  Name: string;
  StdMode: number;
  /** Name of its icon, when that differs from the item's own name. */
  icon?: ItemIcon;
  /** Special fields of a new item: charges used up, sockets, a maker's mark. */
  initialFields?: Omit<ClientItemInput, 's' | 'MakeIndex'>;
}

/** `Need` is the number of an ability, plus this if the item is for one job only. */
export const NEED_ONE_JOB = 10;

/** Titles are worn like items, but kept in a list of their own. */
export const isTitle = ({ StdMode }: ItemKind) => StdMode >= 70 && StdMode <= 74;

/** Durability of new items that can be worn. The client shows it in thousands. */
export const FULL_DURABILITY = 10_000;

/** Gives several kinds of items the same `StdMode`. */
export const withStdMode = (StdMode: number, kinds: readonly Omit<ItemKind, 'StdMode'>[]): ItemKind[] =>
  kinds.map((kind) => ({ ...kind, StdMode }) as ItemKind);
