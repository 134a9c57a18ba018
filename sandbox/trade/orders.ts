import type { Item } from '../items/item';

export interface Order {
  id: number;
  item: Item;
  owner: string;
  /** Its owner only stands in the list: nobody gets it back, or its price. */
  isMerchants: boolean;
  /** A `GOLD_TYPE`. */
  money: number;
  start: number;
  buyOut: number;
  /** The highest bid, and whose it is. Its money has been taken. */
  bid: number;
  bidder: string;
  /** Milliseconds since 1970. */
  since: number;
}

/** Something that has come out of the auction house for someone. */
export interface Parcel {
  to: string;
  why: string;
  item?: Item;
  money?: number;
  amount?: number;
}

/** Lasts over a restart, with the rest of what the world shares. */
export const freshAuction = () => ({ orders: [] as Order[], parcels: [] as Parcel[], lastId: 0 });
export type AuctionHouse = ReturnType<typeof freshAuction>;

/** The highest `MakeIndex` of all that lies there. */
export const lastItemOf = ({ orders, parcels }: AuctionHouse) =>
  Math.max(0, ...[...orders, ...parcels].map(({ item }) => item?.id ?? 0));
