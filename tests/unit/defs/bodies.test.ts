import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { tell } from '../../../sandbox/tell';
import type { Heard } from '../../../src/defs/bodies';
import { SM } from '../../../src/defs/ids';
import { Message, type Packet } from '../../../src/net/message';
import { encode6Bit } from '../../../src/net/sixbit';

const heard = <Ident extends keyof Heard>(ident: Ident, body: string, header: Partial<Packet> = {}) => {
  const { record = 0, param = 0, tag = 0, series = 0 } = header;
  return new Message<Heard[Ident]>(ident, record, param, tag, series, body);
};

/** Two items with the numbers 7 and 8, each after `before` bytes. */
function itemBytes(before = 0) {
  const bytes = Buffer.alloc(2 * (1160 + before));
  bytes.writeInt32LE(7, before + 258);
  bytes.writeInt32LE(8, 1160 + 2 * before + 258);
  return bytes;
}

test('a list is read from the bytes of a server, as a whole or not at all', () => {
  const raw = encode6Bit(deflateSync(itemBytes()));
  const list = (param: number, series: number) => heard(SM.BAGITEMS, raw, { param, series }).body;
  expect(list(raw.length, 2).map((item) => item.MakeIndex)).toEqual([7, 8]);
  expect(() => list(raw.length, 3)).toThrow(RangeError);
  expect(() => list(raw.length + 1, 2)).toThrow(RangeError);
  expect(heard(SM.BAGITEMS, '').body).toEqual([]);
});

test('worn items follow their slots', () => {
  const bytes = itemBytes(1);
  bytes[1161] = 4;
  const raw = encode6Bit(deflateSync(bytes));
  const { body } = heard(SM.SENDUSEITEMS, raw, { param: raw.length, series: 2 });
  expect(body.map(({ tag, MakeIndex }) => [tag, MakeIndex])).toEqual([
    [0, 7],
    [4, 8],
  ]);
});

test('the sandbox writes what the client reads, with the header that goes with it', () => {
  const { body, ...header } = tell('BAGITEMS', { tag: 3, body: [{ MakeIndex: 7 }, { MakeIndex: 8 }] });
  expect(header).toEqual({ ident: SM.BAGITEMS, record: 0, param: body.length, tag: 3, series: 2 });
  expect(heard(SM.BAGITEMS, body, header).body[1]?.MakeIndex).toBe(8);
  // @ts-expect-error one item is no list
  expect(() => tell('BAGITEMS', { body: { MakeIndex: 7 } })).toThrow();
});
