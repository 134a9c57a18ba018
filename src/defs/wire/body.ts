import type { SM } from '../ids';
import { decodeGbk } from './gbk';
import { convertLike } from './like';
import { i32, record, seq, type WireRecord } from './record';

type Field = 'record' | 'param' | 'tag' | 'series';
type Header = { readonly [F in Field]: number };

/** A received message. A body that can't be read throws. */
export interface Received extends Header {
  /** The body, one character for each byte. The functions below decode the given part of it, or else all of it. */
  readonly raw: string;
  bytes(coded?: string): Uint8Array;
  text(coded?: string): string;
  inflated(coded?: string): Uint8Array;
  inflatedText(coded?: string): string;
  /** The bytes of an enciphered body, inflated where they were compressed. */
  deciphered(coded?: string): Uint8Array;
}

/** Encodes bytes or text for a body: as they are, compressed, or compressed and enciphered. */
export interface Coder {
  plain(content: Uint8Array | string): string;
  packed(content: Uint8Array | string): string;
  secret(content: Uint8Array): string;
}

/** A body, and the fields of the header that go with it. */
type Written = { readonly raw: string } & Partial<Header>;

/** How the body of one message is read and written. `I` is what the writer takes. */
export interface Body<T, I = T> {
  read(message: Received): T;
  write(value: I, code: Coder): Written;
}
/** Bodies by the names of their messages. */
export type Bodies = { readonly [Name in keyof typeof SM]?: Body<unknown, never> };

const TNumber = record('TNumber', 4, seq({ value: i32 }));

/** Anything that turns rows into bytes: a record, or functions around one. */
type Rows<T, I> = Pick<WireRecord<T, I>, 'readMany' | 'writeMany'>;

/** Fields of the header that tell the number of rows, and the length of the body in characters. */
interface SizeFields {
  readonly count?: Field;
  readonly length?: Field;
}

function checkLength({ raw, ...header }: Received, field: Field | undefined) {
  if (field && header[field] !== raw.length) throw new RangeError(`${raw.length} characters, not ${header[field]}`);
}

const withSizes = (raw: string, { count, length }: SizeFields, rows = 0): Written => ({
  raw,
  ...(count && { [count]: rows }),
  ...(length && { [length]: raw.length }),
});

/** A list of plain numbers. */
export const numbers: Rows<number, number> = {
  readMany: (bytes, count) => TNumber.readMany(bytes, count).map(({ value }) => value),
  writeMany: (list) => TNumber.writeMany(list.map((value) => ({ value }))),
};

/** One record. */
export const one = <T, I>(record: WireRecord<T, I>): Body<T, I> => ({
  read: (message) => record.read(message.bytes()),
  write: (value, code) => ({ raw: code.plain(record.write(value)) }),
});

/** One record, compressed. */
export const packedOne = <T, I>(record: WireRecord<T, I>, sizeFields: Pick<SizeFields, 'length'> = {}): Body<T, I> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    return record.read(message.inflated());
  },
  write: (value, code) => withSizes(code.packed(record.write(value)), sizeFields),
});

/** One record, enciphered for the player who receives it. */
export const secretOne = <T, I>(record: WireRecord<T, I>, sizeFields: Pick<SizeFields, 'length'> = {}): Body<T, I> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    return record.read(message.deciphered());
  },
  write: (value, code) => withSizes(code.secret(record.write(value)), sizeFields),
});

/** A list of rows. The header field `count` holds their number. */
export const many = <T, I>(rows: Rows<T, I>, count: Field): Body<T[], readonly I[]> => ({
  read: (message) => (message[count] ? rows.readMany(message.bytes(), message[count]) : []),
  write: (list, code) => withSizes(code.plain(rows.writeMany(list)), { count }, list.length),
});

/** A compressed list of rows. A body with fewer rows than the header says throws, so that no half list is used. */
export const packedMany = <T, I>(
  rows: Rows<T, I>,
  sizeFields: SizeFields & { count: Field } = { count: 'series', length: 'param' },
): Body<T[], readonly I[]> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    const count = message[sizeFields.count];
    return count ? rows.readMany(message.inflated(), count) : [];
  },
  write: (list, code) => withSizes(code.packed(rows.writeMany(list)), sizeFields, list.length),
});

/** Plain text: the body of every message that has no other. */
export const text: Body<string> = {
  read: (message) => message.text(),
  write: (value, code) => ({ raw: code.plain(value) }),
};

/** A text in plain GBK, without 6-bit code. */
export const uncoded: Body<string> = {
  read: ({ raw }) => decodeGbk(Uint8Array.from(raw, (character) => character.charCodeAt(0))),
  write: (value) => ({ raw: value }),
};

/** A compressed text. */
export const packedText = (sizeFields: Pick<SizeFields, 'length'> = {}): Body<string> => ({
  read(message) {
    checkLength(message, sizeFields.length);
    return message.inflatedText();
  },
  write: (value, code) => withSizes(code.packed(value), sizeFields),
});

/** Parses JSON whose value must be like the sample; null when the text is empty. */
export function parsed<T>(json: string, sample?: T): T | null {
  if (!json) return null;
  return convertLike<T | undefined>(JSON.parse(json), sample) ?? null;
}

export const json = <T>(sample: T): Body<T | null, T> => ({
  read: (message) => parsed(message.text(), sample),
  write: (value, code) => ({ raw: code.plain(JSON.stringify(value)) }),
});

export const packedJson = <T>(sample: T): Body<T | null, T> => ({
  read: (message) => parsed(message.inflatedText(), sample),
  write: (value, code) => ({ raw: code.packed(JSON.stringify(value)) }),
});

type Fields<Name extends string> = { readonly [N in Name]: string };
type FieldsInput<Name extends string> = { readonly [N in Name]?: string | number };

/** Splits a text into named fields, in their order. A field ends at its first 0 byte; missing ones are empty. */
export function fieldsOf<Name extends string>(names: readonly Name[], line: string, separator: string): Fields<Name> {
  const parts = line.split(separator);
  return Object.fromEntries(names.map((name, index) => [name, parts[index]?.split('\0')[0] ?? ''])) as Fields<Name>;
}
export const lineOf = <Name extends string>(names: readonly Name[], values: FieldsInput<Name>, separator: string) =>
  names.map((name) => values[name] ?? '').join(separator);

/** A text of named fields. */
export const fields = <const Name extends string>(
  names: readonly Name[],
  separator: string,
): Body<Fields<Name>, FieldsInput<Name>> => ({
  read: (message) => fieldsOf(names, message.text(), separator),
  write: (value, code) => ({ raw: code.plain(lineOf(names, value, separator)) }),
});

/** A text of rows, each with the same fields. Empty rows are left out. */
export const table = <const Name extends string>(
  names: readonly Name[],
  separators: { readonly fields: string; readonly rows: string },
): Body<Fields<Name>[], readonly FieldsInput<Name>[]> => ({
  read: (message) =>
    message
      .text()
      .split(separators.rows)
      .filter((line) => line)
      .map((line) => fieldsOf(names, line, separators.fields)),
  write(rows, code) {
    const lines = rows.map((row) => lineOf(names, row, separators.fields));
    return { raw: code.plain(lines.join(separators.rows)) };
  },
});

/** The same body for several messages. */
export const sameBody = <const Name extends keyof typeof SM, One extends Body<unknown, never>>(
  names: readonly Name[],
  body: One,
) => Object.fromEntries(names.map((name) => [name, body])) as { readonly [N in Name]: One };
