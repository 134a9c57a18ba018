import { decodeGbk, encodeGbk } from './gbk';

/** How one value is stored, little-endian. `I` is what the writer takes, which may be less than the reader gives. */
export interface Codec<T, I = T> {
  readonly size: number;
  read(view: DataView, at: number): T;
  write(view: DataView, at: number, value: I): void;
}
export type AnyCodec = Codec<unknown, never>;
export type ValueOf<C> = C extends Codec<infer T, never> ? T : never;
export type InputOf<C> = C extends { write(view: DataView, at: number, value: infer I): void } ? I : never;

const number = (
  size: number,
  read: (view: DataView, at: number) => number,
  write: (view: DataView, at: number, value: number) => void,
): Codec<number> => ({ size, read, write });

export const u8 = number(
  1,
  (view, at) => view.getUint8(at),
  (view, at, value) => view.setUint8(at, value),
);
export const i8 = number(
  1,
  (view, at) => view.getInt8(at),
  (view, at, value) => view.setInt8(at, value),
);
export const u16 = number(
  2,
  (view, at) => view.getUint16(at, true),
  (view, at, value) => view.setUint16(at, value, true),
);
export const i16 = number(
  2,
  (view, at) => view.getInt16(at, true),
  (view, at, value) => view.setInt16(at, value, true),
);
export const u32 = number(
  4,
  (view, at) => view.getUint32(at, true),
  (view, at, value) => view.setUint32(at, value, true),
);
export const i32 = number(
  4,
  (view, at) => view.getInt32(at, true),
  (view, at, value) => view.setInt32(at, value, true),
);
/** `ServerDate8`: days with their fraction; see `server-date`. */
export const serverDate = number(
  8,
  (view, at) => view.getFloat64(at, true),
  (view, at, value) => view.setFloat64(at, value, true),
);

/** The field itself, not a copy. */
const slice = (view: DataView, at: number, length: number) => new Uint8Array(view.buffer, view.byteOffset + at, length);

function text(max: number, { usesLength }: { usesLength: boolean }): Codec<string> {
  return {
    size: max + 1,
    read(view, at) {
      const field = slice(view, at + 1, usesLength ? Math.min(view.getUint8(at), max) : max);
      const end = field.indexOf(0);
      // A server that cuts a text to its field may leave half a character.
      return decodeGbk(end < 0 ? field : field.subarray(0, end)).replace(/\ufffd$/, '');
    },
    write(view, at, value) {
      const coded = encodeGbk(value, max);
      const field = slice(view, at, max + 1).fill(0);
      field[0] = coded.length;
      field.set(coded, 1);
    },
  };
}
/** A length byte and up to `max` bytes of GBK text. */
export const str = (max: number) => text(max, { usesLength: true });
/** Like `str`, for fields whose length byte cannot be trusted: the text ends at the first 0. */
export const zstr = (max: number) => text(max, { usesLength: false });

/** `count` values in a row; a shorter list leaves zeros behind it. */
export const array = <T, I>(codec: Codec<T, I>, count: number): Codec<T[], readonly I[]> => ({
  size: codec.size * count,
  read: (view, at) => Array.from({ length: count }, (_, i) => codec.read(view, at + i * codec.size)),
  write(view, at, values) {
    for (const [i, value] of values.slice(0, count).entries()) codec.write(view, at + i * codec.size, value);
  },
});

/** A value that has another form in the program than on the wire. */
export const mapped = <W, T>(codec: Codec<W>, read: (wire: W) => T, write: (value: T) => W): Codec<T> => ({
  size: codec.size,
  read: (view, at) => read(codec.read(view, at)),
  write: (view, at, value) => codec.write(view, at, write(value)),
});

/** 16 bits whose highest value means "none", −1 in the program. */
export const u16OrNone = mapped(
  u16,
  (wire) => (wire === 0xffff ? -1 : wire),
  (value) => value & 0xffff,
);
