import { describe, expect, test, vi } from 'vitest';
import { decodeGbk, encodeGbk } from '../../../src/defs/wire/gbk';
import { array, at, i32, nested, record, seq, str, u8, u16, u16OrNone, zstr } from '../../../src/defs/wire/record';
import { formatServerDate, msToServerDate, serverDateToMs } from '../../../src/defs/wire/server-date';

const toHex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
const fromHex = (text: string) => Uint8Array.from(Buffer.from(text.replaceAll(' ', ''), 'hex'));

test.each([
  ['ASCII and Chinese are kept', 'a中文', 'a中文'],
  ['a character outside of GBK becomes a question mark', 'é😀x', 'é?x'],
  ['an empty text stays empty', '', ''],
])('after encoding and decoding in GBK, %s', (_case, text, back) => {
  expect(decodeGbk(encodeGbk(text))).toBe(back);
});

const NameRecord = record('Name', 6, { name: at(0, str(5)) });
const ZeroEndedRecord = record('Loose', 6, { name: at(0, zstr(5)) });

describe('short texts', () => {
  test('a text that is too long ends before the character that does not fit', () => {
    expect(toHex(NameRecord.write({ name: '中文字' }))).toBe('04d6d0cec400');
  });

  test.each([
    ['a text ends where its length byte says', NameRecord, '02 61 62 63 64 65', 'ab'],
    ['a text ends at a zero byte, even if its length byte is greater', NameRecord, '05 61 62 00 64 65', 'ab'],
    ['a text whose length byte is too great ends with its field', NameRecord, 'ff 61 62 63 64 65', 'abcde'],
    ['a text that is declared as zero-terminated ignores its length byte', ZeroEndedRecord, '00 61 62 63 00 65', 'abc'],
    ['half a character at the end of a text is left out', NameRecord, '05 d6 d0 ce c4 d7', '中文'],
  ])('%s', (_case, type, wire, name) => {
    expect(type.read(fromHex(wire)).name).toBe(name);
  });
});

describe('records', () => {
  const Inner = record('Inner', 3, seq({ kind: u8, file: u16OrNone }));
  const Outer = record('Outer', 16, { count: at(2, u16), parts: at(4, array(nested(Inner), 2)), id: at(12, i32) });

  test('are little-endian, and missing fields are zero', () => {
    const wire = Outer.write({ id: -2, count: 513, parts: [{ file: -1 }] });
    expect(toHex(wire)).toBe('0000 0102 00ffff 000000 0000 feffffff'.replaceAll(' ', ''));
    expect(Outer.read(wire)).toEqual({
      count: 513,
      parts: [
        { kind: 0, file: -1 },
        { kind: 0, file: 0 },
      ],
      id: -2,
    });
  });

  test('are read from the middle of a larger buffer, with their stride', () => {
    const wire = Inner.writeMany([{ kind: 1 }, { kind: 2 }], 5);
    const inside = Uint8Array.from([9, 9, ...wire]).subarray(2);
    expect(Inner.readMany(inside, 2, 5).map((one) => one.kind)).toEqual([1, 2]);
    expect(Inner.read(inside, 5).kind).toBe(2);
  });

  test.each([
    ['one more than there are', 3],
    ['a number that would fill the memory', 0x7fffffff],
    ['a negative number', -1],
  ])('a hostile count is refused at once: %s', (_case, count) => {
    expect(() => Inner.readMany(new Uint8Array(6), count)).toThrow(RangeError);
  });

  test('a record with too few bytes is refused', () => {
    expect(() => Outer.read(new Uint8Array(15))).toThrow(RangeError);
    expect(() => Outer.read(new Uint8Array(32), 17)).toThrow(RangeError);
  });

  test('a record whose fields overlap or do not fit is refused when it is declared', () => {
    expect(() => record('Overlap', 8, { a: at(0, i32), b: at(3, u8) })).toThrow('overlaps');
    expect(() => record('Short', 3, { a: at(0, i32) })).toThrow('needs 4 bytes');
  });
});

test('server dates count days at UTC+8', () => {
  expect(new Date(serverDateToMs(45292.75)).toISOString()).toBe('2024-01-01T10:00:00.000Z');
  expect(serverDateToMs(msToServerDate(1_700_000_000_000))).toBeCloseTo(1_700_000_000_000, 0);
  // The time of day is cut to milliseconds, as the server does it.
  expect(new Date(serverDateToMs(msToServerDate(1_699_999_999_999.9))).getTime()).toBe(1_699_999_999_999);
  expect(formatServerDate(Number.NaN)).toBe('');
});

test.each([
  ['Asia/Shanghai', '2024-01-01 18:00:00'],
  ['America/New_York', '2024-01-01 05:00:00'],
])('in the time zone %s, a server date is shown as %s', (zone, text) => {
  vi.stubEnv('TZ', zone);
  expect(formatServerDate(45292.75)).toBe(text);
  vi.unstubAllEnvs();
});
