import type { Item } from '../items/item';

export interface Order {
  id: number;
  item: Item;
  owner: string;
  /** The owner is only a name: no player gets the price, or the item back. */
  isMerchants: boolean;
  /** A `GOLD_TYPE`. */
  money: number;
  start: number;
  buyOut: number;
  /** The highest bid, and the name of the bidder. He has paid it already. */
  bid: number;
  bidder: string;
  /** Milliseconds since 1970. */
  since: number;
}

/** An item or money that the auction house has for a player. */
export interface Parcel {
  to: string;
  why: string;
  item?: Item;
  money?: number;
  amount?: number;
}

/** Saved in the file, with the other data that the world shares. */
export const freshAuction = () => ({ orders: [] as Order[], parcels: [] as Parcel[], lastId: 0 });
export type AuctionHouse = ReturnType<typeof freshAuction>;

/** The highest `MakeIndex` of all items in the auction house. */
export const lastItemOf = ({ orders, parcels }: AuctionHouse) =>
  Math.max(0, ...[...orders, ...parcels].map(({ item }) => item?.id ?? 0));
