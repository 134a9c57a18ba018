import { type BodyCodecs, compressedList, compressedRecord, gbkText, singleRecord } from '../wire/body';
import {
  adjusted,
  array,
  at,
  i32,
  nested,
  type RecordInput,
  type RecordOf,
  record,
  serverDate,
  str,
  u8,
  u16,
} from '../wire/record';
import { convertNeedLevel, TClientItem, TStdItem } from './item';

/** A player's stall. */
export const TBaiTanData = record('TBaiTanData', 23304, {
  /** The owner's actor id. */
  nRecogId: at(0, i32),
  Item: at(4, array(nested(TClientItem), 20)),
  /** A `GOLD_TYPE` for each slot. */
  PriceGold: at(23204, array(u8, 20)),
  Price: at(23224, array(i32, 20)),
});
export type TBaiTanData = RecordOf<typeof TBaiTanData>;

/** A slot of the own stall. */
export interface BaiTanSlot {
  Items: TClientItem | null;
  Index: number;
  /** Price. */
  nGold: string;
  /** Currency. */
  nType: string;
}

export const TShopClientItem = record('TShopClientItem', 440, {
  s: at(0, nested(TStdItem)),
  /** A `SHOP_MONEY_TYPE`. */
  GameMoney: at(258, u8),
  ImageIndex: at(260, i32),
  ImageCount: at(264, i32),
  Memo1: at(268, str(18)),
  Memo2: at(287, str(150)),
});
export type TShopClientItem = RecordOf<typeof TShopClientItem> & { Dura: number; DuraMax: number };

/**
 * Goods of the shop are new: they have the full durability of their kind. If an item has a time limit, its `NeedLevel` is
 * that limit. It comes in minutes, and the client uses seconds.
 */
const shopGoodsBody = compressedList<TShopClientItem, RecordInput<typeof TShopClientItem>>(
  {
    readMany: (bytes, count) =>
      TShopClientItem.readMany(bytes, count)
        .map((item) => convertNeedLevel(item, 'timeLimited', (minutes) => minutes * 60))
        .map((item) => ({ ...item, Dura: item.s.DuraMax, DuraMax: item.s.DuraMax })),
    writeMany: (list) =>
      TShopClientItem.writeMany(list.map((item) => convertNeedLevel(item, 'timeLimited', (seconds) => seconds / 60))),
  },
  { count: 'series' },
);

/** An order of the auction house. */
export const TSimpleAuctionItemInfo = record('TSimpleAuctionItemInfo', 136, {
  /** The order's id. */
  nRecog: at(0, i32),
  sOwner: at(4, str(30)),
  /** Empty while nobody has bid. */
  sHighestBidder: at(35, str(30)),
  ShelvesDate: at(72, serverDate),
  /** A `GOLD_TYPE`. */
  btMoneyType: at(80, u8),
  nAuctionPrice: at(84, i32),
  /** 0 while nobody has bid. */
  nCurrentPrice: at(88, i32),
  nBuyOutPrice: at(92, i32),
  btStdMode: at(96, u8),
  wShape: at(98, u16),
  Looks: at(100, u16),
  wCount: at(102, u16),
  sItemName: at(104, str(30)),
});
export type TSimpleAuctionItemInfo = RecordOf<typeof TSimpleAuctionItemInfo>;

export type AuctionOrderInput = RecordInput<typeof TSimpleAuctionItemInfo>;

/** Orders as the auction house uses them: without a bid, the current price is the starting price. */
const TOrder = adjusted(TSimpleAuctionItemInfo, (order) => ({
  ...order,
  nCurrentPrice: order.nCurrentPrice || order.nAuctionPrice,
}));

export const tradeBodies = {
  SENGSHOPITEMS: shopGoodsBody,
  VIEWBAITAN: singleRecord(TBaiTanData),
  AUCTIONLIST: compressedList(TOrder, { count: 'record' }),
  /** One new order. */
  AUCTIONITEMADD: compressedRecord(TOrder),
  AUCTIONCLIENTITEM: singleRecord(TClientItem),
  /** The wallet's JSON text. */
  CRISTALINFO: gbkText,
} satisfies BodyCodecs;
