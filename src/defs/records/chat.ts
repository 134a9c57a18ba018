import { type BodyCodecs, compressedList } from '../wire/body';
import { at, type RecordOf, record, str } from '../wire/record';

/** A chat command that the server offers. */
export const TClientCMD = record('TClientCMD', 52, { sCmd: at(0, str(25)), sCaption: at(26, str(25)) });
export type TClientCMD = RecordOf<typeof TClientCMD>;

export const chatBodies = { SPECIALCMD: compressedList(TClientCMD, { count: 'series' }) } satisfies BodyCodecs;

/** What a chat line says; colours are palette indices. */
export interface ChatMsgData {
  info: string;
  front: number;
  bg: number;
  /** A `CHAT_TYPE`; 5 for team chat. */
  type: number;
  /** A line at the top stays this long, in seconds. */
  time?: number;
}

/** A chat line as the panes draw it. */
export interface ChatData {
  strArray: string[];
  front: number;
  bg: number;
  type: number;
  isTopInfo: boolean;
  args?: ChatMsgData;
  time?: number;
}

/** An announcement of a banner channel. */
export interface RollMsgEntry {
  txt: string;
  fcolor: number;
  bcolor: number;
  /** The channel, which also says where its banner stands. */
  y: number;
  /** How often the announcement is repeated after its first pass. */
  count?: number;
}

/** A line that rises near the top of the screen; colours are palette indices. */
export interface RisingLine {
  text: string;
  fcolor: number;
  bcolor: number;
  size: number;
}
