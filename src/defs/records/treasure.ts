import { type Bodies, type Body, one, packedJson, parsed } from '../wire/body';
import { type ClientItemInput, TClientItem } from './item';

/** What the treasure hunt shows when it opens. Ids of items are their `nIdx`. */
const hunt = {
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
export type TreasureHunt = typeof hunt;

const logEntry = { itemId: 0, playerName: '', time: 0 };
export type TreasureLogEntry = typeof logEntry;

/** What the player owns after a draw, and the log of who has won what. */
const draw = { diamond: 0, point: 0, ticketNum: 0, sysLog: [logEntry], log: [logEntry] };
export type TreasureDraw = typeof draw;

/** An item that the player can buy with his score. */
const scoreGood = {
  itemId: 0,
  /** Price. */
  point: 0,
  /** Pieces given. */
  count: 0,
  /** Exchanges left. */
  num: 0,
};
export type ScoreGood = typeof scoreGood;

/** Score and exchanges that are left. */
const scoreExchange = { point: 0, itemId: 0, num: 0 };
export type ScoreExchange = typeof scoreExchange;

/** The number of items, their compressed records, and compressed JSON that is like the sample, separated by "/". */
export const itemsWith = <T>(
  sample: T,
): Body<
  { items: TClientItem[]; info: T | null },
  { readonly items: readonly ClientItemInput[]; readonly info?: T }
> => ({
  read(message) {
    const [count = '', items = '', info = ''] = message.raw.split('/');
    return {
      items: Number(count) ? TClientItem.readMany(message.inflated(items), Number(count)) : [],
      info: parsed(message.inflatedText(info), sample),
    };
  },
  write({ items, info }, code) {
    const parts = [items.length, code.packed(TClientItem.writeMany(items))];
    if (info !== undefined) parts.push(code.packed(JSON.stringify(info)));
    return { raw: parts.join('/') };
  },
});

export const treasureBodies = {
  HERO_TREASURE_FIND_LIST: itemsWith(hunt),
  HERO_TREASURE_FIND_EXCHANGE: packedJson(draw),
  HERO_TREASURE_WAREHOUSE_LIST: itemsWith({}),
  HERO_TREASURE_SOCRE_LIST: itemsWith([scoreGood]),
  HERO_TREASURE_SCORE_EXCHANGE: packedJson(scoreExchange),
  DELETE_XUNBAOITEM: one(TClientItem),
  UPDATE_XUNBAOITEM: one(TClientItem),
} satisfies Bodies;
