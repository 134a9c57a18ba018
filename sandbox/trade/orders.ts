import type { Item } from '../items/item';

/** An item that is up for auction. */
export interface Order {
  id: number;
  item: Item;
  owner: string;
  /** The owner is only a name: no player gets the price, or the item back. */
  isMerchants: boolean;
  /** A `GOLD_TYPE`. */
  money: number;
  /** The lowest first bid, and the price for which a buyer gets the item at once. */
  start: number;
  buyOut: number;
  /** The highest bid, and the name of the bidder. He has paid it already. */
  bid: number;
  bidder: string;
  /** When it was put up, in milliseconds since 1970. */
  since: number;
}

/** An item or money that the auction house has for a player. */
export interface Parcel {
  /** Name of the player. */
  to: string;
  /** What the player reads when he gets it. */
  why: string;
  item?: Item;
  money?: number;
  amount?: number;
}

/** Saved in the file, with the other data that the world shares. */
export const freshAuction = () => ({ orders: [] as Order[], parcels: [] as Parcel[], lastId: 0 });
export type AuctionHouse = ReturnType<typeof freshAuction>;

/** The highest `MakeIndex` of all items in the auction house. */
export const highestItemIdOf = ({ orders, parcels }: AuctionHouse) =>
  Math.max(0, ...[...orders, ...parcels].map(({ item }) => item?.id ?? 0));
