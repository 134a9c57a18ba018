import type { Item } from './item';

/** What a character owns. Plain data, as it is kept in the file. */
export interface Belongings {
  /** In no order: where things lie in the bag is the client's own affair. */
  bag: Item[];
  /** By slot. */
  worn: { [slot: number]: Item };
  warehouse: Item[];
  /** Titles stay here while one of them is worn. */
  titles: Item[];
  gold: number;
  ingots: number;
  diamonds: number;
  /** What the wallet takes for its tokens. */
  ore: number;
  /** Places beyond those that everyone has. */
  extraBag: number;
  extraWarehouse: number;
}

export const freshBelongings = (): Belongings => ({
  ...{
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
  },
});

export const BAG = 46;
const WAREHOUSE = 40;
/** All places, those that can still be bought among them. */
export const MOST = { bag: 120, warehouse: 108 } as const;

export const bagSize = ({ extraBag }: Belongings): number => BAG + extraBag;
export const warehouseSize = ({ extraWarehouse }: Belongings): number => WAREHOUSE + extraWarehouse;
export const hasRoom = (own: Belongings, places = 1): boolean => own.bag.length + places <= bagSize(own);

/** Every single thing, wherever it is kept. */
export const everything = ({ bag, worn, warehouse, titles }: Belongings): Item[] => [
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
