import type { TClientItem } from '../defs/records/item';
import type { TUserStateInfo } from '../defs/records/user-state';
import type { GameEvents } from '../engine/event-bus';
import type { Node } from '../engine/node';

/** Where the windows come from that the window manager opens itself. */
export const WINDOWS = {
  HumWin: 'prefab/HumWin',
  RankWin: 'prefab/RankWin',
  NewRankWin: 'prefab/NewRankWin',
  ShopWin: 'prefab/ShopWin',
  NewShopWin: 'prefab/NewShopWin',
  RechargeWin: 'prefab/RechargeWin',
  GuildWin: 'prefab/GuildWin',
  GuildWorldWin: 'prefab/GuildWorldWin',
  ScreenWin: 'prefab/ScreenWin',
  AuctionhouseWin: 'prefab/AuctionhouseWin',
  AltAuctionhouseWin: 'prefab/AltAuctionhouseWin',
  LookHum: 'prefab/LookHum',
  DrugSetupWin: 'prefab/DrugSetupWin',
  HeroTreasureWin: 'prefab/HeroTreasureWin',
  StatebonusWin: 'prefab/StatebonusWin',
} as const;
export type WindowName = keyof typeof WINDOWS;

/** What the window manager tells the windows of the features. They bind themselves here at start. */
export interface WindowContents {
  /** `update2Money`: a product to pay for; with `tab` the shop opens there. */
  update2Money(window: Node, product: string, tab?: number): void;
  /** `SearchItems` of the item picker. */
  SearchItems(window: Node, slot: number, mode: number, extra?: string[]): void;
  /** `updateData` or, in a new window, `init`. */
  showPlayer(window: Node, state: TUserStateInfo): void;
  initFindView(window: Node, items: TClientItem[], info: unknown): void;
  /** Tab of an open character window; without one only the shown items are drawn again. */
  showHum(window: Node, tab?: number): void;
  /** The item window, with its place and what it is compared with. */
  openNewItemInfoWin(data: GameEvents['OPEN_NEW_ITEM_INFO']): void;
  showNewBag(open: boolean): void;
}

const nothing = () => {};

export const windowContents: WindowContents = {
  update2Money: nothing,
  SearchItems: nothing,
  showPlayer: nothing,
  initFindView: nothing,
  showHum: nothing,
  openNewItemInfoWin: nothing,
  showNewBag: nothing,
};
