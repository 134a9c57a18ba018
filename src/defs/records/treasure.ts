import { type Bodies, type Body, one, packedJson, parsed } from '../wire/body';
import { type ClientItemInput, TClientItem } from './item';

/** The treasure hunt as it opens. Items are named by their `nIdx`. */
export interface TreasureHunt {
  /** The big prize. */
  bigId: number;
  ticketId: number;
  /** Tickets owned. */
  ticketNum: number;
  /** Diamonds owned. */
  diamond: number;
  diamondId: number;
  /** Score. */
  point: number;
  /** Price of a draw in diamonds, and in tickets. */
  diamondCost: number;
  ticketCost: number;
  /** The prizes shown. */
  previewIds: number[];
}

export interface TreasureLogEntry {
  itemId: number;
  playerName: string;
  time: number;
}

/** What one owns after a draw, and who has won what. */
export interface TreasureDraw {
  diamond: number;
  point: number;
  ticketNum: number;
  sysLog: TreasureLogEntry[];
  log: TreasureLogEntry[];
}

/** Something that score buys. */
export interface ScoreGood {
  itemId: number;
  /** Price. */
  point: number;
  /** Pieces given. */
  count: number;
  /** Exchanges left. */
  num: number;
}

export interface ScoreExchange {
  /** Score left. */
  point: number;
  itemId: number;
  num: number;
}

/** The number of items, their compressed records and a compressed JSON text, between "/". */
export const itemsWith = <T>(): Body<
  { items: TClientItem[]; info: T | null },
  { readonly items: readonly ClientItemInput[]; readonly info?: T }
> => ({
  read(message) {
    const [count = '', items = '', info = ''] = message.raw.split('/');
    return {
      items: Number(count) ? TClientItem.readMany(message.inflated(items), Number(count)) : [],
      info: parsed<T>(message.inflatedText(info)),
    };
  },
  write({ items, info }, code) {
    const parts = [items.length, code.packed(TClientItem.writeMany(items))];
    return { raw: [...parts, ...(info === undefined ? [] : [code.packed(JSON.stringify(info))])].join('/') };
  },
});

export const treasureBodies = {
  HERO_TREASURE_FIND_LIST: itemsWith<TreasureHunt>(),
  HERO_TREASURE_FIND_EXCHANGE: packedJson<TreasureDraw>(),
  HERO_TREASURE_WAREHOUSE_LIST: itemsWith<never>(),
  HERO_TREASURE_SOCRE_LIST: itemsWith<ScoreGood[]>(),
  HERO_TREASURE_SCORE_EXCHANGE: packedJson<ScoreExchange>(),
  DELETE_XUNBAOITEM: one(TClientItem),
  UPDATE_XUNBAOITEM: one(TClientItem),
} satisfies Bodies;
