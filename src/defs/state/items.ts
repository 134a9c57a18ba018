import type { ItemSlot, TClientItem } from '../records/item';
import type { TClientItemItemScore, TItemScoreRecord } from '../records/item-score';
import type { TClientMagic } from '../records/magic';
import type { BaiTanSlot } from '../records/trade';

/** How many places a bag has, before the server adds any. */
export const MAXBAGITEM = 46;
/** The highest worn slot. */
export const HighTUseItems = 52;

/** Price and currency of an item on its way to the stall. */
export interface Price {
  nGold?: string;
  nType?: string;
}

/** An item with which something is being done, and its place or slot. */
export interface PendingItem extends Price {
  Items: TClientItem | null;
  Index: number;
}

/** A request about an item that the server has not answered yet. */
export interface ItemRequest extends Price {
  /** Message id of the request. */
  ident: number;
  item: TClientItem;
  /** The slot in which the item is or will be worn, or its place in its list. */
  index: number;
  /** When it was sent, and how many lists of the bag had been asked for by then. */
  sentAt: number;
  bagListsRequestedBefore: number;
  /** The item was in the bag when the request was sent. */
  isFromBag: boolean;
  /** The server answers only if it refuses. */
  isAnsweredOnlyWhenRefused?: boolean;
  /** The answer took so long that a new list from the server has put the item back into the bag. */
  isBack?: boolean;
  /** The deal that the item was part of has ended meanwhile: the answer changes nothing. */
  hasDealEnded?: boolean;
  /** `MakeIndex` of the stack on which the item is laid. */
  targetStack?: number;
}

const noPendingItem = (): PendingItem => ({ Items: null, Index: -1 });

const emptyPlaces = <T>(count: number): (T | null)[] => Array<T | null>(count).fill(null);

const POTION_SLOTS = 6;
const SKILL_SLOTS = 8;
const STALL_PLACES = 20;
const DEAL_PLACES = 12;
const DIALOG_BOXES = 8;

/** Lists that keep their empty places, as null. */
export const fixedLists = () => ({
  /** The bag. */
  g_BagItemsList: emptyPlaces<TClientItem>(MAXBAGITEM),
  /** What the player wears, by slot (`U_Type`). */
  g_UserItemList: emptyPlaces<TClientItem>(HighTUseItems + 1),
  /** Potions on the main screen. */
  g_DrugItemsList: emptyPlaces<TClientItem>(POTION_SLOTS),
  /** Skills on the skill pad. */
  g_SetupMagicList: emptyPlaces<TClientMagic>(SKILL_SLOTS),
  /** Items at the player's own stall. */
  g_MyShopList: emptyPlaces<BaiTanSlot>(STALL_PLACES),
  /** What the player offers in a deal. */
  g_MyJiaoYiList: emptyPlaces<TClientItem>(DEAL_PLACES),
  /** What the other player offers in a deal. */
  g_HumJiaoYiList: emptyPlaces<TClientItem>(DEAL_PLACES),
  /** Items in the boxes of an NPC dialog. */
  g_boxItemArr: emptyPlaces<TClientItem>(DIALOG_BOXES),
});

/** Scores of equipment: by attributes, and for single items by a list that only grows. */
export const lastingItemsState = () => ({
  /** How much each attribute counts for an item's score; null until the server has sent it. */
  g_ItemScoreRecord: null as TItemScoreRecord | null,
  /** Extra scores of single items. */
  g_EquipScoreExList: [] as TClientItemItemScore[],
});

/** Items and skills, and what is being done with them. */
export const itemsStatePerLogin = () => ({
  ...fixedLists(),
  /** The first list of the bag has arrived. */
  BagDataIsInit: false,
  /** How many places the server has added to the bag. */
  g_extendBagItemCount: 0,
  /** The last use of an item is answered: the next one may be sent. */
  CanUserItem: true,
  /** What the item window shows and acts on. */
  g_MoveItems: noPendingItem(),
  /** The latest item whose request waits for its answer. */
  g_WaitItems: noPendingItem(),
  /** All requests that wait for an answer, the oldest first. */
  g_itemRequests: [] as ItemRequest[],
  /** Unanswered requests that no longer count: their item has gone, or a newer request is about it. */
  g_droppedRequests: [] as { ident: number; makeIndex: number }[],
  /** How many pieces there were of an item before a request took some of them, by `MakeIndex`. */
  g_stackCounts: new Map<number, number>(),
  /** How many lists of the bag were asked for on this connection, and how many have come. */
  g_bagLists: { asked: 0, received: 0 },
  /** `MakeIndex` of the item that an NPC was last asked to repair: his answer doesn't name it. */
  g_repairedItem: -1,
  /** The item that the assistant is using. */
  g_AutoItems: noPendingItem(),
  /** Worn items that the player has dragged off, until the server answers; by slot. */
  g_takeoffData: new Map<number, TClientItem>(),
  /** `MakeIndex` of the items that the player has dropped. */
  g_selfdropitem: [] as number[],
  /** New items that the player wants to wear, and the slot of each. They are put on one after the other. */
  g_autoEquipItemList: [] as [item: TClientItem, slot: number][],

  /** Context of the item window, an `OPEN_ITEMINFO_WIN_TYPE`. */
  g_OpenIdx: -1,
  /** Slot of the worn item or empty slot that was last tapped. */
  g_SelectIndex: -1,
  g_nBagIdx: -1, // never read
  /** Slot of the main screen's potion that the player is using or replacing, −1 for none. */
  g_DrugButNumber: -1,
  /** Slot of the main screen for which a potion is being chosen, −1 for none. */
  g_setDrugNumber: -1,
  g_MoveSkill: null as TClientMagic | null, // never read
  /** Kinds of items (`StdMode`) that the NPC buys or repairs; null for all. */
  SELL_ITEM_TYPE: null as string[] | null,
  /** What an NPC pays or asks for the chosen item; empty until the server has sent it, -1 when he refuses. */
  G_Show_Item_Price: 0 as number | string,

  /** The warehouse. */
  g_StoreItemList: [] as ItemSlot[],
  /** How many places of the warehouse are open. */
  g_StoreMaxCount: -1,
  /** How many places the warehouse can have, 0 if the server doesn't tell. */
  g_StoreLimitCount: 0,
  /** How many items are in the warehouse. */
  g_StoreCount: -1,
  /** Which warehouse is open, 1 or 2. */
  g_StoreType: -1,
  /** A single tap moves an item between bag and warehouse. */
  g_fastaccess: false,

  /** Skills that the player has learned. */
  g_UserMagicList: [] as TClientMagic[],
  /** Layout of the skill pad, a `SKILLPAN_Type`; empty until the pad starts. */
  useingSkillType: '',

  /** `Suittextlist` describes the sets, in place of `Allsuitlist`. */
  SuitTextOpen: false,
  /** Sets of items: name, number of pieces, pieces, and description. */
  Suittextlist: [] as { suitname: string; suitnum: string; suititem: string; suitdesc: string }[],
  /** Sets of items on servers that send each as one text. */
  Allsuitlist: [] as string[],
  /** Names of the effects that sets can have, in the server's order. */
  Suitelementlist: [] as string[],
});
