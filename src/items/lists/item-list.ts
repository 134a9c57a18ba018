import type { ItemSlot, TClientItem } from '../../defs/records/item';

/** `MakeIndex` that stands for no item. */
export const NO_ITEM = -1;

/** Index of the item with that `MakeIndex`, −1 for none. */
export const indexOfItem = (list: readonly ItemSlot[], makeIndex: number): number =>
  makeIndex === NO_ITEM ? -1 : list.findIndex((item) => item?.MakeIndex === makeIndex);

export const findItem = (list: readonly ItemSlot[], makeIndex: number): TClientItem | null =>
  list[indexOfItem(list, makeIndex)] ?? null;

/** Puts an item into the first empty place of a list and returns its index; −1 when there is none. */
export function putInFirstEmpty<T>(list: (T | null)[], item: T): number {
  const index = list.indexOf(null);
  if (index >= 0) list[index] = item;
  return index;
}

export const emptyItemList = (count: number): ItemSlot[] => new Array<ItemSlot>(count).fill(null);

/** More items than an NPC's page or the whole chat can show. */
const MAX_CACHED_ITEMS = 500;

/** Keeps the items that the chat or an NPC shows. A newer record replaces an older one, and the oldest are removed. */
export function cacheItems(cache: TClientItem[], items: readonly TClientItem[]) {
  for (const item of items) {
    const cachedIndex = cache.findIndex(({ MakeIndex }) => MakeIndex === item.MakeIndex);
    if (cachedIndex >= 0) cache.splice(cachedIndex, 1);
    cache.push(item);
  }
  cache.splice(0, cache.length - MAX_CACHED_ITEMS);
}
