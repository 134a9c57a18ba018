import { type Bodies, type Body, fieldsOf, lineOf, secretOne } from '../wire/body';
import { array, at, i32, nested, type RecordOf, record, serverDate, str, u8 } from '../wire/record';

/** A share of a red packet; free while `sUserName` is empty. */
export const TOpenRedPacket = record('TOpenRedPacket', 97, {
  sUserName: at(0, str(30)),
  nGoldValue: at(31, i32),
  sTime: at(35, str(30)),
  sNote: at(66, str(30)),
});
export type TOpenRedPacket = RecordOf<typeof TOpenRedPacket>;

export const TRedPacketInfo = record('TRedPacketInfo', 9761, {
  sUserName: at(0, str(30)),
  nGoldNum: at(31, i32),
  nRedPacketCount: at(35, i32),
  nGoldType: at(39, u8),
  nType: at(40, u8),
  nRedRecog: at(41, i32),
  OpenRedPacket: at(45, array(nested(TOpenRedPacket), 100)),
  nGoldBalance: at(9745, i32),
  nRandomGold: at(9749, i32),
  nRedPacketTime: at(9753, serverDate),
});
export type TRedPacketInfo = RecordOf<typeof TRedPacketInfo>;

/** An announced red packet. The announcement gives the texts, the details the rest. */
export interface RedPackEntry {
  nRedRecog: number;
  sUserName: string;
  nGoldNum: number;
  /** Currency: an index of `REDPACK_MONEY_TYPE`. */
  nGoldType: number;
  /** Who may take a share: 0 guild, 1 team, 2 nation, 3 server, 4 friends. */
  nType: number;
  /** 0 until the details are known. */
  nRedPacketCount: number;
  OpenRedPacket: TOpenRedPacket[];
  nGoldBalance: number;
  nRandomGold: number;
  nRedPacketTime: string;
  sRedPacketTime: string;
  sMsg: string;
  ownerJob?: string;
  ownerGender?: string;
  redPackNum?: string;
  bOpened: boolean;
}

const HEAD = ['time', 'shownTime', 'audience', 'sender', 'amount', 'currency'] as const;
const TAIL = ['job', 'sex', 'packets'] as const;
type News = { readonly [Name in (typeof HEAD)[number] | 'greeting' | (typeof TAIL)[number]]: string };

/** A greeting may contain the separator "/". It is everything between the first six fields and the last three. */
const news: Body<News, { readonly [Name in keyof News]: string | number }> = {
  read(message) {
    const parts = message.text().split('/');
    const fewest = HEAD.length + 1 + TAIL.length;
    const endsWithSeparator = parts.length > fewest && parts.at(-1) === '';
    if (endsWithSeparator) parts.pop();
    const end = Math.max(HEAD.length + 1, parts.length - TAIL.length);
    return {
      ...fieldsOf(HEAD, parts.slice(0, HEAD.length).join('/'), '/'),
      greeting: parts.slice(HEAD.length, end).join('/'),
      ...fieldsOf(TAIL, parts.slice(end).join('/'), '/'),
    };
  },
  write: (value, code) => ({
    raw: code.plain([lineOf(HEAD, value, '/'), value.greeting, lineOf(TAIL, value, '/')].join('/')),
  }),
};

export const redPacketBodies = {
  /** A red packet is announced. The record field holds its number. */
  REDPACK: news,
  OPENREDPAC: secretOne(TRedPacketInfo),
} satisfies Bodies;
