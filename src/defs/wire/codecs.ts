import { decodeGbk, encodeGbk } from './gbk';

/** How one value is stored, little-endian. `I` is what the writer takes, which may be less than the reader gives. */
export interface Codec<T, I = T> {
  readonly size: number;
  read(view: DataView, offset: number): T;
  write(view: DataView, offset: number, value: I): void;
}
export type AnyCodec = Codec<unknown, never>;
export type ValueOf<C> = C extends Codec<infer T, never> ? T : never;
export type InputOf<C> = C extends { write(view: DataView, offset: number, value: infer I): void } ? I : never;

const numberCodec = (
  size: number,
  read: (view: DataView, offset: number) => number,
  write: (view: DataView, offset: number, value: number) => void,
): Codec<number> => ({ size, read, write });

export const u8 = numberCodec(
  1,
  (view, offset) => view.getUint8(offset),
  (view, offset, value) => view.setUint8(offset, value),
);
export const i8 = numberCodec(
  1,
  (view, offset) => view.getInt8(offset),
  (view, offset, value) => view.setInt8(offset, value),
);
export const u16 = numberCodec(
  2,
  (view, offset) => view.getUint16(offset, true),
  (view, offset, value) => view.setUint16(offset, value, true),
);
export const i16 = numberCodec(
  2,
  (view, offset) => view.getInt16(offset, true),
  (view, offset, value) => view.setInt16(offset, value, true),
);
export const u32 = numberCodec(
  4,
  (view, offset) => view.getUint32(offset, true),
  (view, offset, value) => view.setUint32(offset, value, true),
);
export const i32 = numberCodec(
  4,
  (view, offset) => view.getInt32(offset, true),
  (view, offset, value) => view.setInt32(offset, value, true),
);
/** `ServerDate8`: days with their fraction; see `server-date`. */
export const serverDate = numberCodec(
  8,
  (view, offset) => view.getFloat64(offset, true),
  (view, offset, value) => view.setFloat64(offset, value, true),
);

/** The field itself, not a copy. */
const fieldBytes = (view: DataView, offset: number, length: number) =>
  new Uint8Array(view.buffer, view.byteOffset + offset, length);

/** A text field: a length byte, and GBK text up to the first 0. Without `trustsLength`, the length byte isn't used. */
function textCodec(maxBytes: number, { trustsLength }: { trustsLength: boolean }): Codec<string> {
  return {
    size: maxBytes + 1,
    read(view, offset) {
      const field = fieldBytes(view, offset + 1, trustsLength ? Math.min(view.getUint8(offset), maxBytes) : maxBytes);
      const end = field.indexOf(0);
      // A server that cuts a text to its field may leave half a character.
      return decodeGbk(end < 0 ? field : field.subarray(0, end)).replace(/\ufffd$/, '');
    },
    write(view, offset, value) {
      const coded = encodeGbk(value, maxBytes);
      const field = fieldBytes(view, offset, maxBytes + 1).fill(0);
      field[0] = coded.length;
      field.set(coded, 1);
    },
  };
}
/** A length byte and up to `maxBytes` bytes of GBK text. */
export const str = (maxBytes: number) => textCodec(maxBytes, { trustsLength: true });
/** Like `str`, for fields whose length byte cannot be trusted: the text ends at the first 0. */
export const zstr = (maxBytes: number) => textCodec(maxBytes, { trustsLength: false });

/** `count` values in a row; a shorter list leaves zeros behind it. */
export const array = <T, I>(codec: Codec<T, I>, count: number): Codec<T[], readonly I[]> => ({
  size: codec.size * count,
  read: (view, offset) => Array.from({ length: count }, (_, i) => codec.read(view, offset + i * codec.size)),
  write(view, offset, values) {
    for (const [i, value] of values.slice(0, count).entries()) codec.write(view, offset + i * codec.size, value);
  },
});

/** A value that has another form in the program than on the wire. */
export const mapped = <W, T>(codec: Codec<W>, read: (wire: W) => T, write: (value: T) => W): Codec<T> => ({
  size: codec.size,
  read: (view, offset) => read(codec.read(view, offset)),
  write: (view, offset, value) => codec.write(view, offset, write(value)),
});

/** 16 bits whose highest value means "none", −1 in the program. */
export const u16OrNone = mapped(
  u16,
  (wire) => (wire === 0xffff ? -1 : wire),
  (value) => value & 0xffff,
);
