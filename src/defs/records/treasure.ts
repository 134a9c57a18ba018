import { type BodyCodec, type BodyCodecs, compressedJson, parseJsonLike, singleRecord } from '../wire/body';
import { type ClientItemInput, TClientItem } from './item';

/** What the treasure hunt shows when it opens. Ids of items are their `nIdx`. */
const huntSample = {
  /** The big prize. */
  bigId: 0,
  ticketId: 0,
  /** Tickets owned. */
  ticketNum: 0,
  /** Diamonds owned. */
  diamond: 0,
  diamondId: 0,
  /** Score. */
  point: 0,
  /** Price of a draw in diamonds, and in tickets. */
  diamondCost: 0,
  ticketCost: 0,
  /** The prizes shown. */
  previewIds: [0],
};
export type TreasureHunt = typeof huntSample;

const logEntrySample = { itemId: 0, playerName: '', time: 0 };
export type TreasureLogEntry = typeof logEntrySample;

/** What the player owns after a draw, and the log of who has won what. */
const drawSample = { diamond: 0, point: 0, ticketNum: 0, sysLog: [logEntrySample], log: [logEntrySample] };
export type TreasureDraw = typeof drawSample;

/** An item that the player can buy with his score. */
const scoreGoodSample = {
  itemId: 0,
  /** Price. */
  point: 0,
  /** Pieces given. */
  count: 0,
  /** Exchanges left. */
  num: 0,
};
export type ScoreGood = typeof scoreGoodSample;

/** Score and exchanges that are left. */
const scoreExchangeSample = { point: 0, itemId: 0, num: 0 };
export type ScoreExchange = typeof scoreExchangeSample;

/** The number of items, their compressed records, and compressed JSON that is like the sample, separated by "/". */
export const itemsAndJson = <T>(
  sample: T,
): BodyCodec<
  { items: TClientItem[]; info: T | null },
  { readonly items: readonly ClientItemInput[]; readonly info?: T }
> => ({
  read(message) {
    const [count = '', items = '', info = ''] = message.raw.split('/');
    return {
      items: Number(count) ? TClientItem.readMany(message.decompress(items), Number(count)) : [],
      info: parseJsonLike(message.decompressText(info), sample),
    };
  },
  write({ items, info }, encoder) {
    const parts = [items.length, encoder.compress(TClientItem.writeMany(items))];
    if (info !== undefined) parts.push(encoder.compress(JSON.stringify(info)));
    return { raw: parts.join('/') };
  },
});

export const treasureBodies = {
  HERO_TREASURE_FIND_LIST: itemsAndJson(huntSample),
  HERO_TREASURE_FIND_EXCHANGE: compressedJson(drawSample),
  HERO_TREASURE_WAREHOUSE_LIST: itemsAndJson({}),
  HERO_TREASURE_SOCRE_LIST: itemsAndJson([scoreGoodSample]),
  HERO_TREASURE_SCORE_EXCHANGE: compressedJson(scoreExchangeSample),
  DELETE_XUNBAOITEM: singleRecord(TClientItem),
  UPDATE_XUNBAOITEM: singleRecord(TClientItem),
} satisfies BodyCodecs;
