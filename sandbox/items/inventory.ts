import type { Item } from './item';

/** What a character owns. Plain data, as it is kept in the file. */
export interface Inventory {
  /** In no order: only the client knows which item lies in which slot of the bag. */
  bag: Item[];
  /** By slot. */
  worn: { [slot: number]: Item };
  warehouse: Item[];
  /** Titles stay here while one of them is worn. */
  titles: Item[];
  gold: number;
  ingots: number;
  diamonds: number;
  /** Currency for the tokens of the wallet. */
  ore: number;
  /** Slots in addition to those that every character has. */
  extraBag: number;
  extraWarehouse: number;
}

/** What a new character owns, before it gets the items that everyone starts with. */
export const freshInventory = (): Inventory => ({
  bag: [],
  worn: {},
  warehouse: [],
  titles: [],
  gold: 1000,
  ingots: 0,
  diamonds: 3000,
  ore: 0,
  extraBag: 0,
  extraWarehouse: 0,
});

export const BASE_BAG_SLOTS = 46;
const BASE_WAREHOUSE_SLOTS = 40;
/** Most slots that a character can have, including those that he can buy. */
export const MAX_SLOTS = { bag: 120, warehouse: 108 } as const;

export const bagSize = ({ extraBag }: Inventory): number => BASE_BAG_SLOTS + extraBag;
export const warehouseSize = ({ extraWarehouse }: Inventory): number => BASE_WAREHOUSE_SLOTS + extraWarehouse;
export const hasBagSpace = (inventory: Inventory, slotCount = 1): boolean =>
  inventory.bag.length + slotCount <= bagSize(inventory);

/** All items, wherever they are kept. */
export const allItemsOf = ({ bag, worn, warehouse, titles }: Inventory): Item[] => [
  ...titles,
  ...bag,
  ...Object.values(worn),
  ...warehouse,
];

/** Takes an item out of a list. */
export function removeById(list: Item[], id: number): Item | undefined {
  const index = list.findIndex((item) => item.id === id);
  return index < 0 ? undefined : list.splice(index, 1)[0];
}
