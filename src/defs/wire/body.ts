import type { SM } from '../ids';
import { decodeGbk } from './gbk';
import { convertToSample } from './json-sample';
import { i32, record, seq, type WireRecord } from './record';

type HeaderField = 'record' | 'param' | 'tag' | 'series';
type Header = { readonly [F in HeaderField]: number };

/** A received message. A body that can't be read throws. */
export interface Received extends Header {
  /** The body, one character for each byte. The functions below decode the given part of it, or else all of it. */
  readonly raw: string;
  decode(coded?: string): Uint8Array;
  decodeText(coded?: string): string;
  decompress(coded?: string): Uint8Array;
  decompressText(coded?: string): string;
  /** The bytes of an enciphered body, inflated where they were compressed. */
  decrypt(coded?: string): Uint8Array;
}

/** Encodes bytes or text for a body. */
export interface BodyEncoder {
  /** In 6-bit code. */
  encode(content: Uint8Array | string): string;
  /** Compressed, in 6-bit code. */
  compress(content: Uint8Array | string): string;
  /** Compressed and enciphered. */
  encrypt(content: Uint8Array): string;
}

/** A body, and the fields of the header that go with it. */
type EncodedBody = { readonly raw: string } & Partial<Header>;

/** How the body of one message is read and written. `I` is what the writer takes. */
export interface BodyCodec<T, I = T> {
  read(message: Received): T;
  write(value: I, encoder: BodyEncoder): EncodedBody;
}
/** How bodies are read and written, by the names of their messages. */
export type BodyCodecs = { readonly [Name in keyof typeof SM]?: BodyCodec<unknown, never> };

const TNumber = record('TNumber', 4, seq({ value: i32 }));

/** Anything that turns rows into bytes: a record, or functions around one. */
type Rows<T, I> = Pick<WireRecord<T, I>, 'readMany' | 'writeMany'>;

/** Fields of the header that tell the number of rows, and the length of the body in characters. */
interface SizeFields {
  readonly count?: HeaderField;
  readonly length?: HeaderField;
}

/** Throws when the header gives another length than the body has. */
function checkLength({ raw, ...header }: Received, field: HeaderField | undefined) {
  if (field && header[field] !== raw.length) throw new RangeError(`${raw.length} characters, not ${header[field]}`);
}

/** A body with the fields of the header that tell its sizes. */
const withSizes = (raw: string, { count, length }: SizeFields, rowCount = 0): EncodedBody => ({
  raw,
  ...(count && { [count]: rowCount }),
  ...(length && { [length]: raw.length }),
});

/** A list of plain numbers. */
export const numberRecords: Rows<number, number> = {
  readMany: (bytes, count) => TNumber.readMany(bytes, count).map(({ value }) => value),
  writeMany: (list) => TNumber.writeMany(list.map((value) => ({ value }))),
};

/** One record. */
export const singleRecord = <T, I>(record: WireRecord<T, I>): BodyCodec<T, I> => ({
  read: (message) => record.read(message.decode()),
  write: (value, encoder) => ({ raw: encoder.encode(record.write(value)) }),
});

/** One record, compressed. `sizeFields` may name a field of the header that tells the body's length. */
export const compressedRecord = <T, I>(
  record: WireRecord<T, I>,
  sizeFields: Pick<SizeFields, 'length'> = {},
): BodyCodec<T, I> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    return record.read(message.decompress());
  },
  write: (value, encoder) => withSizes(encoder.compress(record.write(value)), sizeFields),
});

/** One enciphered record. `sizeFields` may name a field of the header that tells the body's length. */
export const encryptedRecord = <T, I>(
  record: WireRecord<T, I>,
  sizeFields: Pick<SizeFields, 'length'> = {},
): BodyCodec<T, I> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    return record.read(message.decrypt());
  },
  write: (value, encoder) => withSizes(encoder.encrypt(record.write(value)), sizeFields),
});

/** A list of rows. The header field `count` holds their number. */
export const recordList = <T, I>(rows: Rows<T, I>, count: HeaderField): BodyCodec<T[], readonly I[]> => ({
  read: (message) => (message[count] ? rows.readMany(message.decode(), message[count]) : []),
  write: (list, encoder) => withSizes(encoder.encode(rows.writeMany(list)), { count }, list.length),
});

/** A compressed list of rows. A body with fewer rows than the header says throws, so that no half list is used. */
export const compressedList = <T, I>(
  rows: Rows<T, I>,
  sizeFields: SizeFields & { count: HeaderField } = { count: 'series', length: 'param' },
): BodyCodec<T[], readonly I[]> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    const count = message[sizeFields.count];
    return count ? rows.readMany(message.decompress(), count) : [];
  },
  write: (list, encoder) => withSizes(encoder.compress(rows.writeMany(list)), sizeFields, list.length),
});

/** Plain text: the body of every message that has no other. */
export const encodedText: BodyCodec<string> = {
  read: (message) => message.decodeText(),
  write: (value, encoder) => ({ raw: encoder.encode(value) }),
};

/** A text in plain GBK, without 6-bit code. When it is sent, `packet` turns it into GBK. */
export const gbkText: BodyCodec<string> = {
  read: ({ raw }) => decodeGbk(Uint8Array.from(raw, (character) => character.charCodeAt(0))),
  write: (value) => ({ raw: value }),
};

/** A compressed text. `sizeFields` may name a field of the header that tells the body's length. */
export const compressedText = (sizeFields: Pick<SizeFields, 'length'> = {}): BodyCodec<string> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    return message.decompressText();
  },
  write: (value, encoder) => withSizes(encoder.compress(value), sizeFields),
});

/** Parses JSON, and throws if the value lacks something that the sample has. Null when the text is empty. */
export function parseJsonLike<T>(jsonText: string, sample?: T): T | null {
  if (!jsonText) return null;
  return convertToSample<T | undefined>(JSON.parse(jsonText), sample) ?? null;
}

/** JSON. A body that lacks something which the sample has is refused. */
export const json = <T>(sample: T): BodyCodec<T | null, T> => ({
  read: (message) => parseJsonLike(message.decodeText(), sample),
  write: (value, encoder) => ({ raw: encoder.encode(JSON.stringify(value)) }),
});

/** Compressed JSON. A body that lacks something which the sample has is refused. */
export const compressedJson = <T>(sample: T): BodyCodec<T | null, T> => ({
  read: (message) => parseJsonLike(message.decompressText(), sample),
  write: (value, encoder) => ({ raw: encoder.compress(JSON.stringify(value)) }),
});

type Fields<Name extends string> = { readonly [N in Name]: string };
type FieldsInput<Name extends string> = { readonly [N in Name]?: string | number };

/** Splits a text into named fields, in their order. A field ends at its first 0 byte; missing ones are empty. */
export function splitFields<Name extends string>(
  names: readonly Name[],
  line: string,
  separator: string,
): Fields<Name> {
  const parts = line.split(separator);
  return Object.fromEntries(names.map((name, index) => [name, parts[index]?.split('\0')[0] ?? ''])) as Fields<Name>;
}
/** Joins named fields into a text, in their order. */
export const joinFields = <Name extends string>(names: readonly Name[], values: FieldsInput<Name>, separator: string) =>
  names.map((name) => values[name] ?? '').join(separator);

/** A text of named fields. */
export const textFields = <const Name extends string>(
  names: readonly Name[],
  separator: string,
): BodyCodec<Fields<Name>, FieldsInput<Name>> => ({
  read: (message) => splitFields(names, message.decodeText(), separator),
  write: (value, encoder) => ({ raw: encoder.encode(joinFields(names, value, separator)) }),
});

/** A text of rows, each with the same fields. Empty rows are left out. */
export const textTable = <const Name extends string>(
  names: readonly Name[],
  separators: { readonly fields: string; readonly rows: string },
): BodyCodec<Fields<Name>[], readonly FieldsInput<Name>[]> => ({
  read: (message) =>
    message
      .decodeText()
      .split(separators.rows)
      .filter((line) => line)
      .map((line) => splitFields(names, line, separators.fields)),
  write(rows, encoder) {
    const lines = rows.map((row) => joinFields(names, row, separators.fields));
    return { raw: encoder.encode(lines.join(separators.rows)) };
  },
});

/** The same body for several messages. */
export const sameBodyFor = <const Name extends keyof typeof SM, One extends BodyCodec<unknown, never>>(
  names: readonly Name[],
  body: One,
) => Object.fromEntries(names.map((name) => [name, body])) as { readonly [N in Name]: One };
