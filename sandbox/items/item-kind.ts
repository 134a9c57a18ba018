import type { ClientItemInput, TStdItem } from '../../src/defs/records/item';
import type { RecordInput } from '../../src/defs/wire/record';
import type { ItemIcon } from '../data/item-icons';

/** What all items of a kind have in common, under the names of the item record. */
export interface ItemKind extends RecordInput<typeof TStdItem> {
  Name: string;
  StdMode: number;
  /** Its picture, when it has none of its own name. */
  icon?: ItemIcon;
  /** How a new one differs from a whole one: charges used up, sockets, a maker's mark. */
  fresh?: Omit<ClientItemInput, 's' | 'MakeIndex'>;
}

/** Titles are worn like things, and kept apart from them. */
export const isTitle = ({ StdMode }: ItemKind) => StdMode >= 70 && StdMode <= 74;

/** Every wearable thing shows its durability in thousands. */
export const FULL = 10_000;

/** Kinds of one `StdMode`. */
export const mode = (StdMode: number, kinds: readonly Omit<ItemKind, 'StdMode'>[]): ItemKind[] =>
  kinds.map((kind) => ({ ...kind, StdMode }) as ItemKind);
