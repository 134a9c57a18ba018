import type { Item } from './item';

/** What a character owns. Plain data, as it is kept in the file. */
export interface Belongings {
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

export const freshBelongings = (): Belongings => ({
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

export const BAG = 46;
const WAREHOUSE = 40;
/** Most slots that a character can have, including those that he can buy. */
export const MOST_SLOTS = { bag: 120, warehouse: 108 } as const;

export const bagSize = ({ extraBag }: Belongings): number => BAG + extraBag;
export const warehouseSize = ({ extraWarehouse }: Belongings): number => WAREHOUSE + extraWarehouse;
export const hasRoom = (own: Belongings, places = 1): boolean => own.bag.length + places <= bagSize(own);

/** All items, wherever they are kept. */
export const allItemsOf = ({ bag, worn, warehouse, titles }: Belongings): Item[] => [
  ...titles,
  ...bag,
  ...Object.values(worn),
  ...warehouse,
];

/** Takes an item out of a list. */
export function takeOut(list: Item[], id: number): Item | undefined {
  const at = list.findIndex((item) => item.id === id);
  return at < 0 ? undefined : list.splice(at, 1)[0];
}
