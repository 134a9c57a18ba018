import type { AnyCodec, Codec, InputOf, ValueOf } from './codecs';

export * from './codecs';

interface PlacedField<C extends AnyCodec = AnyCodec> {
  readonly offset: number;
  readonly codec: C;
}
type Fields = Readonly<Record<string, PlacedField>>;
type Values<F extends Fields> = { -readonly [K in keyof F]: ValueOf<F[K]['codec']> };
type Inputs<F extends Fields> = { readonly [K in keyof F]?: InputOf<F[K]['codec']> };

/** A fixed-size record of the wire: its reader, its writer and, through `RecordOf`, its type. */
export interface WireRecord<T, I> {
  readonly name: string;
  readonly size: number;
  /** Throws a RangeError when the record does not lie wholly inside `bytes`. */
  read(bytes: Uint8Array, offset?: number): T;
  /** Fields that are left out are 0. */
  write(values: I): Uint8Array;
  /** Throws a RangeError, before anything is read, when the last record would end outside `bytes`. */
  readMany(bytes: Uint8Array, count: number, stride?: number): T[];
  writeMany(list: readonly I[], stride?: number): Uint8Array;
  /** The record as a field of another one. */
  readonly codec: Codec<T, I>;
}
export type RecordOf<R> = R extends WireRecord<infer T, never> ? T : never;
/** What the writer of a record takes. */
export type RecordInput<R> = R extends { write(values: infer I): Uint8Array } ? I : never;

/** A field at a given offset. */
export const at = <C extends AnyCodec>(offset: number, codec: C): PlacedField<C> => ({ offset, codec });

/** Fields one after the other without gaps. */
export function seq<const S extends Readonly<Record<string, AnyCodec>>>(
  codecs: S,
  start = 0,
): { readonly [K in keyof S]: PlacedField<S[K]> } {
  let offset = start;
  const placed: Record<string, PlacedField> = {};
  for (const [name, codec] of Object.entries(codecs)) {
    placed[name] = { offset, codec };
    offset += codec.size;
  }
  return placed as { readonly [K in keyof S]: PlacedField<S[K]> };
}

/** A record as a field of another one. */
export const nested = <T, I>(record: WireRecord<T, I>): Codec<T, I> => record.codec;

/** Declares a record. At the program's start this throws if a field overlaps another one or ends outside the record. */
export function record<const F extends Fields>(
  name: string,
  size: number,
  fields: F,
): WireRecord<Values<F>, Inputs<F>> {
  const entries = Object.entries(fields);
  let end = 0;
  for (const [field, { offset, codec }] of [...entries].sort((a, b) => a[1].offset - b[1].offset)) {
    if (offset < end) throw new Error(`${name}.${field} overlaps the field before it`);
    end = offset + codec.size;
  }
  if (end > size) throw new Error(`${name} needs ${end} bytes, not ${size}`);

  const codec: Codec<Values<F>, Inputs<F>> = {
    size,
    read(view, start) {
      const values: Record<string, unknown> = {};
      for (const [field, { offset, codec }] of entries) values[field] = codec.read(view, start + offset);
      return values as Values<F>;
    },
    write(view, start, values) {
      for (const [field, { offset, codec }] of entries) {
        const value = values[field];
        if (value !== undefined) codec.write(view, start + offset, value as never);
      }
    },
  };

  const viewOf = (bytes: Uint8Array, offset: number, length: number) => {
    if (!(offset >= 0 && length >= 0 && offset + length <= bytes.length)) {
      throw new RangeError(`${name}: ${length} bytes at ${offset} do not fit into ${bytes.length}`);
    }
    return new DataView(bytes.buffer, bytes.byteOffset + offset, length);
  };
  const writeMany = (list: readonly Inputs<F>[], stride = size) => {
    const bytes = new Uint8Array(stride * list.length);
    const view = new DataView(bytes.buffer);
    for (const [i, values] of list.entries()) codec.write(view, i * stride, values);
    return bytes;
  };
  return {
    name,
    size,
    codec,
    read: (bytes, offset = 0) => codec.read(viewOf(bytes, offset, size), 0),
    write: (values) => writeMany([values]),
    readMany(bytes, count, stride = size) {
      const length = count === 0 ? 0 : (count - 1) * stride + size;
      const view = viewOf(bytes, 0, length);
      return Array.from({ length: count }, (_, i) => codec.read(view, i * stride));
    },
    writeMany,
  };
}

/** The same record, with functions that convert its values after reading and before writing. */
export const adjusted = <T, I>(
  { codec, ...record }: WireRecord<T, I>,
  afterReading: (value: T) => T,
  beforeWriting: (value: I) => I = (value) => value,
): WireRecord<T, I> => ({
  ...record,
  codec: {
    size: codec.size,
    read: (view, offset) => afterReading(codec.read(view, offset)),
    write: (view, offset, value) => codec.write(view, offset, beforeWriting(value)),
  },
  read: (bytes, offset) => afterReading(record.read(bytes, offset)),
  write: (value) => record.write(beforeWriting(value)),
  readMany: (bytes, count, stride) => record.readMany(bytes, count, stride).map(afterReading),
  writeMany: (list, stride) => record.writeMany(list.map(beforeWriting), stride),
});
