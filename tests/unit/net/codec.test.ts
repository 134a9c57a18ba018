import { createCipheriv, createHash } from 'node:crypto';
import { deflateSync } from 'node:zlib';
import { expect, test, vi } from 'vitest';
import { CM, SM } from '../../../src/defs/ids';
import { TClientItem } from '../../../src/defs/records/item';
import { encodeGbk } from '../../../src/defs/wire/gbk';
import { i32, record, str } from '../../../src/defs/wire/record';
import { bytesToChars, charsToBytes } from '../../../src/net/bytes';
import { decryStringK, encryStringK } from '../../../src/net/cipher';
import { FRAME_KIND, FrameReader, TextReader, writeFrame } from '../../../src/net/frame';
import { inflate } from '../../../src/net/inflate';
import { describeMessage } from '../../../src/net/log';
import { encodePacket, packet, readMessage } from '../../../src/net/message';
import { DecodeString, decode6Bit, EncodeString, encode6Bit } from '../../../src/net/sixbit';

const utf8 = (text: string) => new TextEncoder().encode(text);

test.each([
  ['a step message', packet(CM.WALK, { record: 330 | (268 << 16), tag: 2 }), 'lliF<Ll=<<<><<<<'],
  [
    'a message with a negative number and a text',
    packet(CM.GUI, { record: -1, text: '充值' }),
    'YmO{{{{{<<<<<<<<hzORiL',
  ],
  ['a login message', packet(CM.IDPASSWORD, { tag: 1, text: 'abc/123' }), 'pLX<<<<<<<<=<<<<TRE_Go@nHl'],
  ['a message with a plain GBK body', packet(CM.STARTBAITAN, { raw: '店' }), ']mp<<<<<<<<<<<<<\xb5\xea'],
])('%s is encoded for the server and decoded again', (_case, sent, wire) => {
  expect(encodePacket(sent)).toBe(wire);
  expect(readMessage(wire)).toMatchObject({ ident: sent.ident, record: sent.record, tag: sent.tag, raw: sent.body });
});

test.each([
  ['hello', 'VBQhWBx'],
  ['中文', 'qi?Jm<'],
  ['', ''],
])('text %j is encoded to 6-bit code and decoded again', (text, coded) => {
  expect(EncodeString(text)).toBe(coded);
  expect(DecodeString(coded)).toBe(text);
});

test.each(['0', '7', '196613', '-1', '1234567890'])(
  'the number %s is read from a coded message body and from a plain one',
  (text) => {
    const numbers = [packet(SM.HIT, { text }), packet(SM.HIT, { raw: text })].map(
      (sent) => readMessage(encodePacket(sent))?.numericBody,
    );
    expect(numbers).toEqual([Number(text), Number(text)]);
  },
);

test('bytes of any length are unchanged after 6-bit encoding and decoding', () => {
  for (const length of [1, 2, 3, 8, 12, 60, 84, 1160]) {
    const bytes = Uint8Array.from({ length }, (_, i) => (i * 89 + 255) & 255);
    const coded = encode6Bit(bytes);
    expect(coded).toHaveLength(Math.ceil((length * 8) / 6));
    expect(decode6Bit(coded)).toEqual(bytes);
  }
  expect(encode6Bit(new Uint8Array(3).fill(255))).toBe('{{{{');
});

test('a record is unchanged after 6-bit encoding and decoding', () => {
  const Role = record('Role', 38, { name: { offset: 0, codec: str(30) }, level: { offset: 32, codec: i32 } });
  const coded = encode6Bit(Role.write({ name: '战神', level: 40 }));
  expect(coded).toHaveLength(51);
  expect(coded.startsWith('=IRyn[@<')).toBe(true);
  expect(Role.read(decode6Bit(coded) ?? new Uint8Array())).toEqual({ name: '战神', level: 40 });
});

test('the cipher is standard DES and returns nothing for a wrong key or a damaged text', () => {
  const text = encodeGbk('中文 abc');
  const coded = encryStringK(text, 'CODE1');
  expect(coded).toBe('zQInIHZNNSQXRJ/eEURekg==');
  expect(decryStringK(coded, 'CODE1')).toEqual(text);

  const key = createHash('sha1').update('CODE1').digest().subarray(0, 8);
  const other = createCipheriv('des-ede3-ecb', Buffer.concat([key, key, key]), null);
  expect(Buffer.concat([other.update(text), other.final()]).toString('base64')).toBe(coded);

  for (const [bad, macKey] of [
    [coded, 'CODE2'],
    [`A${coded.slice(1, -4)}AA==`, 'CODE1'],
    ['', 'CODE1'],
    ['abc', 'CODE1'],
    ['§', 'CODE1'],
  ] as const) {
    expect(decryStringK(bad, macKey)).toBeNull();
  }
});

const validFrame = writeFrame(FRAME_KIND.text, utf8('+GOOD!'));

test('a frame is written with its marker bytes, checksum and length', () => {
  expect(Buffer.from(validFrame).toString('hex')).toBe('55aa55aa010000009aaa9aaac6c8b756060000002b474f4f4421');
});

test('frames come out whole and in order wherever the stream is cut', () => {
  const packed = deflateSync('aw<<');
  const second = writeFrame(FRAME_KIND.zlibText, packed);
  const stream = Uint8Array.from([...validFrame, ...second]);
  for (let cut = 0; cut <= stream.length; cut++) {
    const reader = new FrameReader();
    const frames = [stream.subarray(0, cut), stream.subarray(cut)].flatMap((part) =>
      [...reader.push(part)].map(({ kind, body }) => [kind, bytesToChars(body)]),
    );
    expect(frames).toEqual([
      [FRAME_KIND.text, '+GOOD!'],
      [FRAME_KIND.zlibText, bytesToChars(packed)],
    ]);
  }
});

test('a frame with a wrong checksum is skipped, and data that is not a frame causes an error', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const damaged = validFrame.slice();
  damaged[damaged.length - 1] = 0;
  const reader = new FrameReader();
  expect([...reader.push(Uint8Array.from([...damaged, ...validFrame]))].map(({ body }) => bytesToChars(body))).toEqual([
    '+GOOD!',
  ]);

  const huge = validFrame.slice();
  new DataView(huge.buffer).setUint32(16, 0xffffffff, true);
  expect(() => [...reader.push(huge)]).toThrow();
  expect(() => [...reader.push(utf8('GET / HTTP/1.1 200 and so on'))]).toThrow();
  expect([...reader.push(validFrame)]).toHaveLength(1);
});

test.each([
  [['#A!#B!'], ['A', 'B']],
  [['#A!#B'], ['A']],
  [
    ['#A!#B', '#C!'],
    ['A', 'C'],
  ],
  [
    ['#A!#B', 'C!'],
    ['A', 'BC'],
  ],
  [['A!#B!'], ['B']],
  [
    ['#', 'A', '!', '', '#B!'],
    ['A', 'B'],
  ],
])('the text stream %j is split into the messages %j', (texts, pieces) => {
  const reader = new TextReader();
  expect(texts.flatMap((text) => [...reader.push(text)])).toEqual(pieces);
});

test('compressed data is refused if it grows beyond the size limit', () => {
  const bomb = deflateSync(Buffer.alloc(64 * 1024 * 1024));
  expect(bomb.length).toBeLessThan(70_000);
  expect(inflate(bomb)).toBeNull();
  const list = deflateSync(Buffer.alloc(1_500 * TClientItem.size));
  expect(inflate(list)).toHaveLength(1_740_000);
  const text = readMessage(encodePacket(packet(SM.NAVIGATIONINFO, { bytes: list })));
  expect(() => text?.decompressText()).toThrow();
  expect(inflate(deflateSync('abc'))).toEqual(utf8('abc'));
  expect(inflate(deflateSync('abc').subarray(0, -3))).toBeNull();
});

test('the development log shows the names of messages but hides passwords and other secrets', () => {
  const describeSent = (sent: ReturnType<typeof packet>) => describeMessage(sent, sent.body, 'sent');
  expect(describeSent(packet(CM.SAY, { text: '你好' }))).toBe('SAY 3030, "你好"');
  const { IDPASSWORD, ADDNEWUSER, WECHATANDQQ, CM_TEST, QUERYCHR, BUYCRISTAL, SELLCRISTAL } = CM;
  for (const ident of [IDPASSWORD, ADDNEWUSER, WECHATANDQQ, CM_TEST, QUERYCHR, BUYCRISTAL, SELLCRISTAL]) {
    expect(describeSent(packet(ident, { tag: 1, text: 'abc/123' }))).toMatch(/ \d+, tag 1, 10 secret characters$/);
  }
});

/** For any input, a parser quickly returns a value or throws an ordinary error. Then it still reads valid input. */
test('no parser of network data crashes on random input', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  let seed = 1;
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  const crashes: string[] = [];
  const reader = new FrameReader();
  const parsers: [string, (bytes: Uint8Array) => unknown][] = [
    ['6-bit code', (bytes) => decode6Bit(bytesToChars(bytes))],
    ['inflate', (bytes) => inflate(bytes)],
    ['cipher', (bytes) => decryStringK(btoa(bytesToChars(bytes)), 'key')],
    ['header', (bytes) => readMessage(bytesToChars(bytes))],
    ['texts', (bytes) => [...new TextReader().push(bytesToChars(bytes))]],
    [
      'frames',
      (bytes) => {
        try {
          return [...reader.push(bytes)];
        } catch {
          return reader.reset();
        }
      },
    ],
  ];
  const validInputs = [
    validFrame,
    deflateSync('hello hello'),
    charsToBytes(`#${encodePacket(packet(CM.SAY, { text: 'x' }))}!`),
  ];
  for (let round = 0; round < 3000; round++) {
    const bytes = Uint8Array.from(validInputs[random(validInputs.length)] ?? validFrame);
    for (let i = random(4); i >= 0; i--) bytes[random(bytes.length)] = random(256);
    const input = random(3) ? bytes.subarray(0, random(bytes.length + 1)) : bytes;
    for (const [name, parse] of parsers) {
      try {
        parse(input);
      } catch (error) {
        crashes.push(`${name}: ${error}`);
      }
    }
  }
  expect(crashes).toEqual([]);
  reader.reset();
  expect([...reader.push(validFrame)]).toHaveLength(1);
});
