import type { ItemSlot, TClientItem } from '../../defs/records/item';

/** What stands for no item. */
const NO_ITEM = -1;

/** Place of the first entry with that `MakeIndex`, −1 for none. */
export const placeOf = (list: readonly ItemSlot[], makeIndex: number): number =>
  makeIndex === NO_ITEM ? -1 : list.findIndex((item) => item?.MakeIndex === makeIndex);

export const findItem = (list: readonly ItemSlot[], makeIndex: number): TClientItem | null =>
  list[placeOf(list, makeIndex)] ?? null;

/** Puts a thing into the first empty place; −1 when there is none. */
export function putInFirstEmpty<T>(list: (T | null)[], thing: T): number {
  const place = list.indexOf(null);
  if (place >= 0) list[place] = thing;
  return place;
}

export const emptyPlaces = (count: number): ItemSlot[] => new Array<ItemSlot>(count).fill(null);

/** More items than an NPC's page or the whole chat can show. */
const MOST_KEPT = 500;

/** Items that are shown to the player: a later record of one takes the place of the earlier, and the oldest go. */
export function rememberItems(list: TClientItem[], items: readonly TClientItem[]) {
  for (const item of items) {
    const known = list.findIndex(({ MakeIndex }) => MakeIndex === item.MakeIndex);
    if (known >= 0) list.splice(known, 1);
    list.push(item);
  }
  list.splice(0, list.length - MOST_KEPT);
}
