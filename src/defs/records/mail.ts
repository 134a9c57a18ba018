import { type BodyCodec, type BodyCodecs, compressedList, compressedRecord, numberRecords } from '../wire/body';
import {
  at,
  i32,
  nested,
  type RecordInput,
  type RecordOf,
  record,
  seq,
  serverDate,
  str,
  u8,
  zstr,
} from '../wire/record';
import { TClientItem } from './item';

/** Values of a mail's `btState`. It is finished when its attachments are taken, or when it was read and has none. */
export const MAIL_STATE = { unread: 0, read: 1, finished: 2 } as const;

/** The head of a mail. */
export const TClientMailViewInf = record('TClientMailViewInf', 79, {
  /** The mail's number. */
  nMailIdx: at(0, i32),
  sSendName: at(4, zstr(30)),
  sCaption: at(35, zstr(30)),
  btState: at(66, u8),
  SendDate: at(67, serverDate),
  /** How many days the mail is kept. */
  nLimited: at(75, i32),
});
export type TClientMailViewInf = RecordOf<typeof TClientMailViewInf> & {
  /** The body, once it was fetched. */
  content?: MailContent;
};

/** The body of a mail; its attachments follow. */
export const TClientMailInf = record('TClientMailInf', 293, {
  sCharName: at(0, str(30)),
  /** The text. */
  sMemo: at(31, str(255)),
  btType: at(287, u8),
  btState: at(288, u8),
});

export const TClientMailItemInfo = record(
  'TClientMailItemInfo',
  1169,
  seq({ btIndex: u8, nCount: i32, nCurrentCount: i32, item: nested(TClientItem) }),
);
export type TClientMailItemInfo = RecordOf<typeof TClientMailItemInfo>;

export interface MailContent extends RecordOf<typeof TClientMailInf> {
  items: TClientMailItemInfo[];
}

/** A mail, and after it as many attachments as the header tells. */
const mailContentBody: BodyCodec<
  MailContent,
  RecordInput<typeof TClientMailInf> & { readonly items: readonly RecordInput<typeof TClientMailItemInfo>[] }
> = {
  read(message) {
    const bytes = message.decompress();
    const { param: attachmentCount } = message;
    const items = TClientMailItemInfo.readMany(bytes.subarray(TClientMailInf.size), attachmentCount);
    return { ...TClientMailInf.read(bytes), items };
  },
  write({ items, ...mail }, encoder) {
    const parts = [TClientMailInf.write(mail), TClientMailItemInfo.writeMany(items)];
    return { param: items.length, raw: encoder.compress(Uint8Array.from(parts.flatMap((part) => [...part]))) };
  },
};

export const mailBodies = {
  SENDUSERMAIL: compressedList(TClientMailViewInf, { count: 'record' }),
  SENDUSERMAILCONTENT: mailContentBody,
  /** How many pieces of each attachment are left. */
  UPDATEUSERMAILITEM: compressedList(numberRecords, { count: 'param' }),
  /** Numbers of the deleted mails. */
  DELETEALLMAIL: compressedList(numberRecords, { count: 'record' }),
  ADDNEWMAIL: compressedRecord(TClientMailViewInf),
} satisfies BodyCodecs;
