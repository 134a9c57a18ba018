import type { GOLD_TYPE } from '../../src/defs/enums';
import type { Item } from '../items/item';

/** The currencies that players trade in. */
export type Money = GOLD_TYPE.g_GameCionNum | GOLD_TYPE.g_GameGoldNum;

export interface Order {
  id: number;
  item: Item;
  owner: string;
  money: Money;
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
  money?: Money;
  amount?: number;
}

/** Lasts over a restart, with the rest of what the world shares. */
export const freshAuction = () => ({ orders: [] as Order[], parcels: [] as Parcel[], lastId: 0 });
export type AuctionHouse = ReturnType<typeof freshAuction>;

/** The highest `MakeIndex` of all that lies there. */
export const lastItemOf = ({ orders, parcels }: AuctionHouse) =>
  Math.max(0, ...[...orders, ...parcels].map(({ item }) => item?.id ?? 0));
