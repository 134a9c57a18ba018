import { type BodyCodec, type BodyCodecs, encryptedRecord, joinFields, splitFields } from '../wire/body';
import { array, at, i32, nested, type RecordOf, record, serverDate, str, u8 } from '../wire/record';

/** A share of a red packet; free while `sUserName` is empty. */
export const TOpenRedPacket = record('TOpenRedPacket', 97, {
  sUserName: at(0, str(30)),
  /** Amount of the share. */
  nGoldValue: at(31, i32),
  sTime: at(35, str(30)),
  sNote: at(66, str(30)),
});
export type TOpenRedPacket = RecordOf<typeof TOpenRedPacket>;

export const TRedPacketInfo = record('TRedPacketInfo', 9761, {
  sUserName: at(0, str(30)),
  /** The whole amount. */
  nGoldNum: at(31, i32),
  /** Number of shares. */
  nRedPacketCount: at(35, i32),
  /** Currency: an index of `REDPACK_MONEY_TYPE`. */
  nGoldType: at(39, u8),
  /** Who may take a share: 0 guild, 1 team, 2 nation, 3 server, 4 friends. */
  nType: at(40, u8),
  /** The red packet's number. */
  nRedRecog: at(41, i32),
  /** The shares. */
  OpenRedPacket: at(45, array(nested(TOpenRedPacket), 100)),
  nGoldBalance: at(9745, i32),
  nRandomGold: at(9749, i32),
  nRedPacketTime: at(9753, serverDate),
});
export type TRedPacketInfo = RecordOf<typeof TRedPacketInfo>;

/** An announced red packet. The announcement gives the texts, the details the rest. */
export interface RedPackEntry {
  /** The red packet's number. */
  nRedRecog: number;
  /** Who gives it. */
  sUserName: string;
  /** The whole amount. */
  nGoldNum: number;
  /** Currency: an index of `REDPACK_MONEY_TYPE`. */
  nGoldType: number;
  /** Who may take a share: 0 guild, 1 team, 2 nation, 3 server, 4 friends. */
  nType: number;
  /** 0 until the details are known. */
  nRedPacketCount: number;
  /** The shares. */
  OpenRedPacket: TOpenRedPacket[];
  nGoldBalance: number;
  nRandomGold: number;
  nRedPacketTime: string;
  sRedPacketTime: string;
  /** The greeting. */
  sMsg: string;
  ownerJob?: string;
  ownerGender?: string;
  /** Number of shares, as the announcement tells it. */
  redPackNum?: string;
  /** The player has tapped the red packet. */
  bOpened: boolean;
}

const FIELDS_BEFORE_GREETING = ['time', 'shownTime', 'audience', 'sender', 'amount', 'currency'] as const;
const FIELDS_AFTER_GREETING = ['job', 'sex', 'packets'] as const;
type Announcement = {
  readonly [Name in
    | (typeof FIELDS_BEFORE_GREETING)[number]
    | 'greeting'
    | (typeof FIELDS_AFTER_GREETING)[number]]: string;
};

/**
 * The announcement that a player gives away a red packet. His greeting may contain the separator "/": it is everything
 * between the first six fields and the last three.
 */
const announcementBody: BodyCodec<Announcement, { readonly [Name in keyof Announcement]: string | number }> = {
  read(message) {
    const parts = message.decodeText().split('/');
    const minParts = FIELDS_BEFORE_GREETING.length + 1 + FIELDS_AFTER_GREETING.length;
    const endsWithSeparator = parts.length > minParts && parts.at(-1) === '';
    if (endsWithSeparator) parts.pop();
    const greetingEnd = Math.max(FIELDS_BEFORE_GREETING.length + 1, parts.length - FIELDS_AFTER_GREETING.length);
    return {
      ...splitFields(FIELDS_BEFORE_GREETING, parts.slice(0, FIELDS_BEFORE_GREETING.length).join('/'), '/'),
      greeting: parts.slice(FIELDS_BEFORE_GREETING.length, greetingEnd).join('/'),
      ...splitFields(FIELDS_AFTER_GREETING, parts.slice(greetingEnd).join('/'), '/'),
    };
  },
  write: (value, encoder) => ({
    raw: encoder.encode(
      [
        joinFields(FIELDS_BEFORE_GREETING, value, '/'),
        value.greeting,
        joinFields(FIELDS_AFTER_GREETING, value, '/'),
      ].join('/'),
    ),
  }),
};

export const redPacketBodies = {
  /** A red packet is announced. The record field holds its number. */
  REDPACK: announcementBody,
  OPENREDPAC: encryptedRecord(TRedPacketInfo),
} satisfies BodyCodecs;
