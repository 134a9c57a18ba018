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
  at: number;
  lists: number;
  /** The item was in the bag when the request was sent. */
  isFromBag: boolean;
  /** The server answers only if it refuses. */
  isSilent?: boolean;
  /** The answer took so long that a new list from the server has put the item back into the bag. */
  isBack?: boolean;
  /** The deal that the item was part of has ended meanwhile: the answer changes nothing. */
  isOver?: boolean;
  /** `MakeIndex` of the stack on which the item is laid. */
  onto?: number;
}

const nothing = (): PendingItem => ({ Items: null, Index: -1 });

const empty = <T>(count: number): (T | null)[] => Array<T | null>(count).fill(null);

/** Lists that keep their empty places, as null. */
export const fixedLists = () => ({
  g_BagItemsList: empty<TClientItem>(MAXBAGITEM),
  g_UserItemList: empty<TClientItem>(HighTUseItems + 1),
  g_DrugItemsList: empty<TClientItem>(6),
  /** The skill pad. */
  g_SetupMagicList: empty<TClientMagic>(8),
  g_MyShopList: empty<BaiTanSlot>(20),
  g_MyJiaoYiList: empty<TClientItem>(12),
  g_HumJiaoYiList: empty<TClientItem>(12),
  /** Items in the boxes of an NPC dialog. */
  g_boxItemArr: empty<TClientItem>(8),
});

/** Scores of equipment: by attributes, and for single items by a list that only grows. */
export const itemsLasting = () => ({
  g_ItemScoreRecord: null as TItemScoreRecord | null,
  g_EquipScoreExList: [] as TClientItemItemScore[],
});

/** Items and skills, and what is being done with them. */
export const itemsPerLogin = () => ({
  ...fixedLists(),
  BagDataIsInit: false,
  g_extendBagItemCount: 0,
  CanUserItem: true,
  /** What the item window shows and acts on. */
  g_MoveItems: nothing(),
  /** The latest item whose request waits for its answer. */
  g_WaitItems: nothing(),
  /** All requests that wait for an answer, the oldest first. */
  g_itemRequests: [] as ItemRequest[],
  /** Unanswered requests that no longer count: their item has gone, or a newer request is about it. */
  g_droppedRequests: [] as { ident: number; makeIndex: number }[],
  /** How many pieces there were of an item before a request took some of them, by `MakeIndex`. */
  g_stackCounts: new Map<number, number>(),
  /** How many lists of the bag were asked for on this connection, and how many have come. */
  g_bagLists: { asked: 0, told: 0 },
  /** `MakeIndex` of the item that an NPC was last asked to repair: his answer doesn't name it. */
  g_repairedItem: -1,
  /** The item that the assistant is using. */
  g_AutoItems: nothing(),
  /** Worn items that the player has dragged off, until the server answers; by slot. */
  g_takeoffData: new Map<number, TClientItem>(),
  /** `MakeIndex` of the items that the player has dropped. */
  g_selfdropitem: [] as number[],
  g_autoEquipItemList: [] as [item: TClientItem, slot: number][],

  /** Context of the item window, an `OPEN_ITEMINFO_WIN_TYPE`. */
  g_OpenIdx: -1,
  g_SelectIndex: -1,
  g_nBagIdx: -1, // unread
  g_DrugButNumber: -1,
  g_setDrugNumber: -1,
  g_MoveSkill: null as TClientMagic | null, // unread
  SELL_ITEM_TYPE: null as string[] | null,
  /** What an NPC pays or asks for the chosen item; empty until the server has sent it, -1 when he refuses. */
  G_Show_Item_Price: 0 as number | string,

  g_StoreItemList: [] as ItemSlot[],
  g_StoreMaxCount: -1,
  g_StoreLimitCount: 0,
  g_StoreCount: -1,
  g_StoreType: -1,
  g_fastaccess: false,

  g_UserMagicList: [] as TClientMagic[],
  /** Layout of the skill pad, a `SKILLPAN_Type`; empty until the pad starts. */
  useingSkillType: '',

  SuitTextOpen: false,
  Suittextlist: [] as { suitname: string; suitnum: string; suititem: string; suitdesc: string }[],
  Allsuitlist: [] as string[],
  Suitelementlist: [] as string[],
});
