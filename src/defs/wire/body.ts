import type { SM } from '../ids';
import type { WireRecord } from './record';

type Field = 'record' | 'param' | 'tag' | 'series';
type Header = { readonly [F in Field]: number };

/** A message as it came. What cannot be read throws. */
export interface Received extends Header {
  /** The body, one character a byte. The functions below take a part of it or, without one, all of it. */
  readonly raw: string;
  bytes(coded?: string): Uint8Array;
  text(coded?: string): string;
  inflated(coded?: string): Uint8Array;
  inflatedText(coded?: string): string;
}

/** Puts bytes or text into the characters of a body, as they are or compressed. */
export interface Coder {
  plain(content: Uint8Array | string): string;
  packed(content: Uint8Array | string): string;
}

/** A body, and the fields of the header that go with it. */
type Written = { readonly raw: string } & Partial<Header>;

/** What the body of one message holds, and how. `I` is what the writer takes. */
export interface Body<T, I = T> {
  read(message: Received): T;
  write(value: I, code: Coder): Written;
}
/** Bodies by the names of their messages. */
export type Bodies = { readonly [Name in keyof typeof SM]?: Body<unknown, never> };

/** Anything that turns rows into bytes: a record, or functions around one. */
type Rows<T, I> = Pick<WireRecord<T, I>, 'readMany' | 'writeMany'>;

/** Fields of the header that tell the number of rows, and the length of the body in characters. */
interface Told {
  readonly count?: Field;
  readonly length?: Field;
}

function checkLength({ raw, ...header }: Received, field: Field | undefined) {
  if (field && header[field] !== raw.length) throw new RangeError(`${raw.length} characters, not ${header[field]}`);
}

const written = (raw: string, { count, length }: Told, rows = 0): Written => ({
  raw,
  ...(count && { [count]: rows }),
  ...(length && { [length]: raw.length }),
});

/** One record. */
export const one = <T, I>(record: WireRecord<T, I>): Body<T, I> => ({
  read: (message) => record.read(message.bytes()),
  write: (value, code) => ({ raw: code.plain(record.write(value)) }),
});

/** One record, compressed. */
export const packedOne = <T, I>(record: WireRecord<T, I>, told: Pick<Told, 'length'> = {}): Body<T, I> => ({
  read(message) {
    checkLength(message, told.length);
    return record.read(message.inflated());
  },
  write: (value, code) => written(code.packed(record.write(value)), told),
});

/** Rows, as many as `count` tells. */
export const many = <T, I>(rows: Rows<T, I>, count: Field): Body<T[], readonly I[]> => ({
  read: (message) => (message[count] ? rows.readMany(message.bytes(), message[count]) : []),
  write: (list, code) => written(code.plain(rows.writeMany(list)), { count }, list.length),
});

/** Rows, compressed. A body with fewer than the header tells throws, so that a list is replaced as a whole. */
export const packedMany = <T, I>(
  rows: Rows<T, I>,
  told: Told & { count: Field } = { count: 'series', length: 'param' },
): Body<T[], readonly I[]> => ({
  read(message) {
    checkLength(message, told.length);
    const count = message[told.count];
    return count ? rows.readMany(message.inflated(), count) : [];
  },
  write: (list, code) => written(code.packed(rows.writeMany(list)), told, list.length),
});

/** Plain text: the body of every message that has no other. */
export const text: Body<string> = {
  read: (message) => message.text(),
  write: (value, code) => ({ raw: code.plain(value) }),
};

/** Text, compressed. */
export const packedText: Body<string> = {
  read: (message) => message.inflatedText(),
  write: (value, code) => ({ raw: code.packed(value) }),
};
