import { deflateSync } from 'node:zlib';
import { beforeEach, expect, test } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import type { ReceivedBodies } from '../../../src/defs/bodies';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import type { GeneralAttributes } from '../../../src/defs/records/general';
import type { TreasureHunt } from '../../../src/defs/records/treasure';
import { encodeGbk } from '../../../src/defs/wire/gbk';
import { bytesToChars } from '../../../src/net/bytes';
import { encryStringK } from '../../../src/net/cipher';
import { Message, type Packet } from '../../../src/net/message';
import { encode6Bit } from '../../../src/net/sixbit';

type Header = Partial<Omit<Packet, 'ident' | 'body'>>;

const SESSION_KEY = 'CODE1';
beforeEach(() => {
  Config.MsgFromLogin = ['', '', SESSION_KEY];
});

const readBody = <Ident extends keyof ReceivedBodies>(
  ident: Ident,
  raw: string,
  header: Header = {},
): ReceivedBodies[Ident] => {
  const { record = 0, param = 0, tag = 0, series = 0 } = header;
  return new Message<ReceivedBodies[Ident]>(ident, record, param, tag, series, raw).body;
};

/** Bytes as a server writes them: texts after their length, numbers in four bytes, or in one if marked `byte`. */
function recordBytes(
  size: number,
  valuesByOffset: Readonly<Record<number, string | number | { byte: number }>>,
): Buffer {
  const bytes = Buffer.alloc(size);
  for (const [offset, value] of Object.entries(valuesByOffset)) {
    if (typeof value === 'number') bytes.writeInt32LE(value, Number(offset));
    else if (typeof value === 'object') bytes[Number(offset)] = value.byte;
    else bytes.set([encodeGbk(value).length, ...encodeGbk(value)], Number(offset));
  }
  return bytes;
}
const encoded = (content: Buffer | string) => encode6Bit(typeof content === 'string' ? encodeGbk(content) : content);
const compressed = (content: Buffer | string) =>
  encode6Bit(deflateSync(typeof content === 'string' ? encodeGbk(content) : content));

const itemBytes = (makeIndex: number, otherValues = {}) => recordBytes(1160, { 258: makeIndex, ...otherValues });
/** A text in GBK without further encoding. */
const gbkChars = (text: string) => bytesToChars(encodeGbk(text));

test('a list of items is refused as a whole if its length or count is wrong', () => {
  const raw = compressed(Buffer.concat([itemBytes(7), itemBytes(8)]));
  const list = (param: number, series: number) => readBody(SM.BAGITEMS, raw, { param, series });
  expect(list(raw.length, 2).map(({ MakeIndex }) => MakeIndex)).toEqual([7, 8]);
  expect(() => list(raw.length, 3)).toThrow(RangeError);
  expect(() => list(raw.length + 1, 2)).toThrow(RangeError);
  expect(readBody(SM.BAGITEMS, '')).toEqual([]);
  // @ts-expect-error one item is no list
  expect(() => serverPacket('BAGITEMS', { body: { MakeIndex: 7 } })).toThrow();
});

type Name = keyof typeof SM;
/** In a header, stands for the number of characters of the body. */
const BODY_LENGTH = -1;
type TellFields<N extends Name> = NonNullable<Parameters<typeof serverPacket<N>>[1]>;

/** One case: a body in a server's bytes, what the client reads from it, and what the sandbox writes it from. */
const messageCase = <N extends Name>(
  name: N,
  header: Header,
  raw: string,
  expected: unknown,
  sandboxFields: TellFields<N>,
) => ({ name, header, raw, expected, sandboxFields });

const twoItemBytes = Buffer.concat([itemBytes(7), itemBytes(8)]);
const twoItems = [{ MakeIndex: 7 }, { MakeIndex: 8 }];
const skillBytes = recordBytes(172, { 0: 5 });
const attri: GeneralAttributes = {
  name: '木兰',
  job: 1,
  level: 9,
  maxHP: 90,
  maxHandWeight: 8,
  maxWeight: 7,
  DC: 1,
  maxDC: 2,
  MC: 3,
  maxMC: 4,
  SC: 5,
  maxSC: 6,
  AC: 1,
  maxAC: 2,
  MAC: 3,
  maxMAC: 4,
};
const compressedAttributes = compressed(JSON.stringify(attri));
const general = { itemArr: twoItems, skillArr: [{ Def: { wMagicId: 5 } }], attri };
const bonusRecord = (number: number) => encoded(recordBytes(60, { 56: number }));
const event = { kind: 2, A: '甲', B: '乙' };
const eventBytes = recordBytes(104, { 0: { byte: 2 }, 1: '甲', 32: '乙' });
const friend = { name: '小青', job: '2', level: '31', online: '1', guild: '' };
const enciphered = (bytes: Buffer) => encryStringK(deflateSync(bytes), SESSION_KEY);
const hunt: TreasureHunt = {
  bigId: 4,
  previewIds: [4, 5],
  ticketId: 1,
  ticketNum: 2,
  ticketCost: 1,
  diamond: 9,
  diamondId: 2,
  diamondCost: 3,
  point: 0,
};

test.each([
  messageCase(
    'SENDUSEITEMS',
    { param: BODY_LENGTH, series: 1 },
    compressed(Buffer.concat([Buffer.of(4), itemBytes(7)])),
    [{ tag: 4, MakeIndex: 7 }],
    { body: [{ slot: 4, item: { MakeIndex: 7 } }] },
  ),
  messageCase(
    'SENDUSERICON',
    { param: BODY_LENGTH, series: 2 },
    compressed(recordBytes(58, { 1: 3, 25: 120, 30: 65535, 46: 5 })),
    [
      { nFileIndex: 3, nPlayTimeTick: 120 },
      { nFileIndex: -1, nMode: -1, nPlayTimeTick: 10 },
    ],
    { body: [{ nFileIndex: 3, nPlayTimeTick: 120 }, { nFileIndex: -1 }] },
  ),
  messageCase('DELITEMS', {}, encoded('剑/7/刀/8/'), [7, 8], {
    body: [
      { name: '剑', id: 7 },
      { name: '刀', id: 8 },
    ],
  }),
  messageCase(
    'STORAGEVIEW',
    { param: BODY_LENGTH, series: 2 },
    `80;${compressed(twoItemBytes)}`,
    { maxSlots: 80, items: twoItems },
    { body: { maxSlots: 80, items: twoItems } },
  ),
  messageCase(
    'BOXITEM',
    { record: 2 },
    encoded(itemBytes(7)),
    { item: { MakeIndex: 7 }, text: '' },
    { body: { item: { MakeIndex: 7 } } },
  ),
  messageCase(
    'BOXITEM',
    { record: 3 },
    encoded('0/剑/1'),
    { item: null, text: '0/剑/1' },
    { body: { text: '0/剑/1' } },
  ),
  messageCase(
    'GETITEMINFO',
    { param: BODY_LENGTH },
    enciphered(itemBytes(7)),
    { MakeIndex: 7 },
    { body: { MakeIndex: 7 } },
  ),
  messageCase(
    'NPCITEMSHOW',
    { param: BODY_LENGTH, series: 1 },
    compressed(itemBytes(7, { 131: 2400 })),
    [{ s: { NeedLevel: 40 } }],
    {
      body: [{ MakeIndex: 7, s: { NeedLevel: 40 } }],
    },
  ),
  messageCase('ITEMDESCLIST', { param: 6 }, encoded('木剑') + encoded('很旧'), '木剑很旧', { body: '木剑很旧' }),

  messageCase(
    'ADJUST_BONUS',
    {},
    [1, 2, 3].map(bonusRecord).join('/'),
    { step: { X2: 1 }, invested: { X2: 2 }, base: { X2: 3 } },
    { body: { step: { X2: 1 }, invested: { X2: 2 }, base: { X2: 3 } } },
  ),
  messageCase(
    'NEWRANKING',
    { param: 2 },
    encoded(recordBytes(136, { 68: '小青', 100: 31, 104: '青溪' })),
    [{ level: 0 }, { name: '小青', level: 31, guildName: '青溪' }],
    { body: [{}, { name: '小青', level: 31, guildName: '青溪' }] },
  ),

  messageCase(
    'ARMY_ATTR',
    { param: 2, tag: 1 },
    [compressed(twoItemBytes), compressed(skillBytes), compressedAttributes].join('/'),
    general,
    { body: general },
  ),
  messageCase(
    'ARMY_TAKEON_ITEM_LIST',
    {},
    `2/${compressed(twoItemBytes)}/1/${compressed(skillBytes)}/${compressedAttributes}/12|0//0/|`,
    [
      { ...general, armyID: 12 },
      { itemArr: [], skillArr: [] },
    ],
    {
      body: [
        { ...general, armyID: 12 },
        { itemArr: [], skillArr: [] },
      ],
    },
  ),
  messageCase(
    'ARMY_PROPERTY_CHANGE',
    {},
    `${compressedAttributes}|12`,
    { attri, armyID: 12 },
    { body: { attri, armyID: 12 } },
  ),
  messageCase(
    'HERO_TREASURE_FIND_LIST',
    {},
    `2/${compressed(twoItemBytes)}/${compressed(JSON.stringify(hunt))}`,
    { items: twoItems, info: hunt },
    { body: { items: twoItems, info: hunt } },
  ),
  messageCase(
    'HERO_TREASURE_WAREHOUSE_LIST',
    {},
    `2/${compressed(twoItemBytes)}`,
    { items: twoItems, info: null },
    { body: { items: twoItems } },
  ),

  messageCase(
    'NEWTASKLIST',
    {},
    compressed('3\x02{}\x02a\x02 b \x02c\x022|7\x02x\x01x\x02{}'),
    [[3, '{}', 'a', 'b', 'c', [2, 0, 0], 0]],
    { body: [[3, '{}', 'a', 'b', 'c', [2, 0, 0], 0]] },
  ),
  messageCase(
    'FRIENDS',
    { record: 0 },
    encoded('小青,2,,31,1,|'),
    { list: [friend], name: '' },
    { body: { list: [friend] } },
  ),
  messageCase(
    'FRIENDS',
    { record: 1, tag: 12 },
    gbkChars('小青,2,,31,1,'),
    { list: [friend], name: '小青' },
    { body: { added: friend } },
  ),
  messageCase(
    'FRIENDS',
    { record: 3 },
    gbkChars('小青'),
    { list: [], name: '小青' },
    { record: 3, body: { name: '小青' } },
  ),
  messageCase(
    'GROUPMEMBERS',
    {},
    encoded('小青;31;0;2;;1;town;2//阿石;9'),
    [
      { name: '小青', captain: '1', map: 'town' },
      { name: '阿石', guild: '' },
    ],
    {
      body: [
        { name: '小青', level: 31, sex: 0, job: 2, captain: 1, map: 'town', members: 2 },
        { name: '阿石', level: 9 },
      ],
    },
  ),
  messageCase(
    'SENDUSERMAILCONTENT',
    { param: 1 },
    compressed(Buffer.concat([recordBytes(293, { 31: '请查收' }), recordBytes(1169, { 1: 2, 267: 7 })])),
    { sMemo: '请查收', items: [{ nCount: 2, item: { MakeIndex: 7 } }] },
    { body: { sMemo: '请查收', items: [{ nCount: 2, item: { MakeIndex: 7 } }] } },
  ),
  messageCase('UPDATEUSERMAILITEM', { param: 2 }, compressed(recordBytes(8, { 0: 3, 4: -1 })), [3, -1], {
    body: [3, -1],
  }),
  messageCase(
    'OPENREDPAC',
    {},
    enciphered(recordBytes(9761, { 0: '小青', 41: 6, 142: '阿石' })),
    { sUserName: '小青', nRedRecog: 6 },
    { body: { sUserName: '小青', nRedRecog: 6, OpenRedPacket: [{}, { sUserName: '阿石' }] } },
  ),
  messageCase(
    'OPENNEWGUILDDLG',
    { tag: 1, series: 4, param: 1 },
    compressed(eventBytes),
    { text: '', events: [event] },
    { tag: 1, series: 4, body: { events: [event] } },
  ),
  messageCase(
    'OPENNEWGUILDDLG',
    { tag: 1 },
    encoded('青溪;1'),
    { text: '青溪;1', events: [] },
    { tag: 1, body: { text: '青溪;1' } },
  ),

  messageCase(
    'SENGSHOPITEMS',
    { series: 2 },
    compressed(recordBytes(880, { 515: 9, 567: 101, 571: 2, 698: { byte: 2 } })),
    [{}, { DuraMax: 9, GameMoney: 2, s: { NeedLevel: 120 } }],
    { body: [{}, { GameMoney: 2, s: { DuraMax: 9, Need: 101, NeedLevel: 120 } }] },
  ),
  messageCase(
    'AUCTIONLIST',
    { record: 2 },
    compressed(recordBytes(272, { 84: 50, 220: 50, 224: 70 })),
    [{ nCurrentPrice: 50 }, { nCurrentPrice: 70 }],
    { body: [{ nAuctionPrice: 50 }, { nAuctionPrice: 50, nCurrentPrice: 70 }] },
  ),
  messageCase('CRISTALINFO', {}, gbkChars('{"a":"贝"}'), '{"a":"贝"}', { body: '{"a":"贝"}' }),
])(
  'the client reads the message $name from a server and from the sandbox in the same way',
  ({ name, header, raw, expected, sandboxFields }) => {
    const whole = Object.fromEntries(
      Object.entries(header).map(([field, value]) => [field, value === BODY_LENGTH ? raw.length : value]),
    );
    const received = readBody(SM[name], raw, whole);
    if (typeof expected === 'string') expect(received).toBe(expected);
    else expect(received).toMatchObject(expected as object);
    const { body, ...written } = serverPacket(name, { ...sandboxFields, key: SESSION_KEY } as never);
    expect(readBody(SM[name], body, written)).toEqual(received);
  },
);

test('picture layers that a custom NPC lacks are taken from its standing figure', () => {
  const raw = compressed(recordBytes(500, { 24: 700, 83: 0x80004, 96: 65535, 109: 5, 122: 65535 }));
  const [look] = readBody(SM.BIGDATA, raw, { param: raw.length, series: 1 });
  expect([look?.Index, look?.ImgFrames[0]]).toMatchObject([
    700,
    { StandAddImg: { FileID: 4, ImageID: 8 }, ActBaseImg: { FileID: 5 }, ActAddImg: { FileID: 4, ImageID: 8 } },
  ]);
});
