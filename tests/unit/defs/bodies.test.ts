import { deflateSync } from 'node:zlib';
import { beforeEach, expect, test } from 'vitest';
import { tell } from '../../../sandbox/tell';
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

const KEY = 'CODE1';
beforeEach(() => {
  Config.MsgFromLogin = ['', '', KEY];
});

const heard = <Ident extends keyof ReceivedBodies>(
  ident: Ident,
  raw: string,
  header: Header = {},
): ReceivedBodies[Ident] => {
  const { record = 0, param = 0, tag = 0, series = 0 } = header;
  return new Message<ReceivedBodies[Ident]>(ident, record, param, tag, series, raw).body;
};

/** Bytes as a server writes them: texts after their length, numbers in four bytes, or in one if marked `byte`. */
function wire(size: number, places: Readonly<Record<number, string | number | { byte: number }>>): Buffer {
  const bytes = Buffer.alloc(size);
  for (const [at, value] of Object.entries(places)) {
    if (typeof value === 'number') bytes.writeInt32LE(value, Number(at));
    else if (typeof value === 'object') bytes[Number(at)] = value.byte;
    else bytes.set([encodeGbk(value).length, ...encodeGbk(value)], Number(at));
  }
  return bytes;
}
const plain = (content: Buffer | string) => encode6Bit(typeof content === 'string' ? encodeGbk(content) : content);
const packed = (content: Buffer | string) =>
  encode6Bit(deflateSync(typeof content === 'string' ? encodeGbk(content) : content));

const item = (makeIndex: number, more = {}) => wire(1160, { 258: makeIndex, ...more });
/** A text in GBK without further encoding. */
const gbk = (text: string) => bytesToChars(encodeGbk(text));

test('a list of items is refused as a whole if its length or count is wrong', () => {
  const raw = packed(Buffer.concat([item(7), item(8)]));
  const list = (param: number, series: number) => heard(SM.BAGITEMS, raw, { param, series });
  expect(list(raw.length, 2).map(({ MakeIndex }) => MakeIndex)).toEqual([7, 8]);
  expect(() => list(raw.length, 3)).toThrow(RangeError);
  expect(() => list(raw.length + 1, 2)).toThrow(RangeError);
  expect(heard(SM.BAGITEMS, '')).toEqual([]);
  // @ts-expect-error one item is no list
  expect(() => tell('BAGITEMS', { body: { MakeIndex: 7 } })).toThrow();
});

type Name = keyof typeof SM;
/** In a header, stands for the number of characters of the body. */
const LENGTH = -1;
type Telling<N extends Name> = NonNullable<Parameters<typeof tell<N>>[1]>;

/** One case: a body in a server's bytes, what the client reads from it, and what the sandbox writes it from. */
const told = <N extends Name>(name: N, header: Header, raw: string, read: unknown, said: Telling<N>) => ({
  name,
  header,
  raw,
  read,
  said,
});

const two = Buffer.concat([item(7), item(8)]);
const both = [{ MakeIndex: 7 }, { MakeIndex: 8 }];
const skill = wire(172, { 0: 5 });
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
const json = packed(JSON.stringify(attri));
const general = { itemArr: both, skillArr: [{ Def: { wMagicId: 5 } }], attri };
const bonus = (number: number) => plain(wire(60, { 56: number }));
const event = { kind: 2, A: '甲', B: '乙' };
const eventBytes = wire(104, { 0: { byte: 2 }, 1: '甲', 32: '乙' });
const friend = { name: '小青', job: '2', level: '31', online: '1', guild: '' };
const secret = (bytes: Buffer) => encryStringK(deflateSync(bytes), KEY);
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
  told(
    'SENDUSEITEMS',
    { param: LENGTH, series: 1 },
    packed(Buffer.concat([Buffer.of(4), item(7)])),
    [{ tag: 4, MakeIndex: 7 }],
    { body: [{ slot: 4, item: { MakeIndex: 7 } }] },
  ),
  told(
    'SENDUSERICON',
    { param: LENGTH, series: 2 },
    packed(wire(58, { 1: 3, 25: 120, 30: 65535, 46: 5 })),
    [
      { nFileIndex: 3, nPlayTimeTick: 120 },
      { nFileIndex: -1, nMode: -1, nPlayTimeTick: 10 },
    ],
    { body: [{ nFileIndex: 3, nPlayTimeTick: 120 }, { nFileIndex: -1 }] },
  ),
  told('DELITEMS', {}, plain('剑/7/刀/8/'), [7, 8], {
    body: [
      { name: '剑', id: 7 },
      { name: '刀', id: 8 },
    ],
  }),
  told(
    'STORAGEVIEW',
    { param: LENGTH, series: 2 },
    `80;${packed(two)}`,
    { most: 80, items: both },
    { body: { most: 80, items: both } },
  ),
  told(
    'BOXITEM',
    { record: 2 },
    plain(item(7)),
    { item: { MakeIndex: 7 }, text: '' },
    { body: { item: { MakeIndex: 7 } } },
  ),
  told('BOXITEM', { record: 3 }, plain('0/剑/1'), { item: null, text: '0/剑/1' }, { body: { text: '0/剑/1' } }),
  told('GETITEMINFO', { param: LENGTH }, secret(item(7)), { MakeIndex: 7 }, { body: { MakeIndex: 7 } }),
  told('NPCITEMSHOW', { param: LENGTH, series: 1 }, packed(item(7, { 131: 2400 })), [{ s: { NeedLevel: 40 } }], {
    body: [{ MakeIndex: 7, s: { NeedLevel: 40 } }],
  }),
  told('ITEMDESCLIST', { param: 6 }, plain('木剑') + plain('很旧'), '木剑很旧', { body: '木剑很旧' }),

  told(
    'ADJUST_BONUS',
    {},
    [1, 2, 3].map(bonus).join('/'),
    { step: { X2: 1 }, invested: { X2: 2 }, base: { X2: 3 } },
    { body: { step: { X2: 1 }, invested: { X2: 2 }, base: { X2: 3 } } },
  ),
  told(
    'NEWRANKING',
    { param: 2 },
    plain(wire(136, { 68: '小青', 100: 31, 104: '青溪' })),
    [{ level: 0 }, { name: '小青', level: 31, guildName: '青溪' }],
    { body: [{}, { name: '小青', level: 31, guildName: '青溪' }] },
  ),

  told('ARMY_ATTR', { param: 2, tag: 1 }, [packed(two), packed(skill), json].join('/'), general, { body: general }),
  told(
    'ARMY_TAKEON_ITEM_LIST',
    {},
    `2/${packed(two)}/1/${packed(skill)}/${json}/12|0//0/|`,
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
  told('ARMY_PROPERTY_CHANGE', {}, `${json}|12`, { attri, armyID: 12 }, { body: { attri, armyID: 12 } }),
  told(
    'HERO_TREASURE_FIND_LIST',
    {},
    `2/${packed(two)}/${packed(JSON.stringify(hunt))}`,
    { items: both, info: hunt },
    { body: { items: both, info: hunt } },
  ),
  told('HERO_TREASURE_WAREHOUSE_LIST', {}, `2/${packed(two)}`, { items: both, info: null }, { body: { items: both } }),

  told(
    'NEWTASKLIST',
    {},
    packed('3\x02{}\x02a\x02 b \x02c\x022|7\x02x\x01x\x02{}'),
    [[3, '{}', 'a', 'b', 'c', [2, 0, 0], 0]],
    { body: [[3, '{}', 'a', 'b', 'c', [2, 0, 0], 0]] },
  ),
  told('FRIENDS', { record: 0 }, plain('小青,2,,31,1,|'), { list: [friend], name: '' }, { body: { list: [friend] } }),
  told(
    'FRIENDS',
    { record: 1, tag: 12 },
    gbk('小青,2,,31,1,'),
    { list: [friend], name: '小青' },
    { body: { added: friend } },
  ),
  told('FRIENDS', { record: 3 }, gbk('小青'), { list: [], name: '小青' }, { record: 3, body: { name: '小青' } }),
  told(
    'GROUPMEMBERS',
    {},
    plain('小青;31;0;2;;1;town;2//阿石;9'),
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
  told(
    'SENDUSERMAILCONTENT',
    { param: 1 },
    packed(Buffer.concat([wire(293, { 31: '请查收' }), wire(1169, { 1: 2, 267: 7 })])),
    { sMemo: '请查收', items: [{ nCount: 2, item: { MakeIndex: 7 } }] },
    { body: { sMemo: '请查收', items: [{ nCount: 2, item: { MakeIndex: 7 } }] } },
  ),
  told('UPDATEUSERMAILITEM', { param: 2 }, packed(wire(8, { 0: 3, 4: -1 })), [3, -1], { body: [3, -1] }),
  told(
    'OPENREDPAC',
    {},
    secret(wire(9761, { 0: '小青', 41: 6, 142: '阿石' })),
    { sUserName: '小青', nRedRecog: 6 },
    { body: { sUserName: '小青', nRedRecog: 6, OpenRedPacket: [{}, { sUserName: '阿石' }] } },
  ),
  told(
    'OPENNEWGUILDDLG',
    { tag: 1, series: 4, param: 1 },
    packed(eventBytes),
    { text: '', events: [event] },
    { tag: 1, series: 4, body: { events: [event] } },
  ),
  told(
    'OPENNEWGUILDDLG',
    { tag: 1 },
    plain('青溪;1'),
    { text: '青溪;1', events: [] },
    { tag: 1, body: { text: '青溪;1' } },
  ),

  told(
    'SENGSHOPITEMS',
    { series: 2 },
    packed(wire(880, { 515: 9, 567: 101, 571: 2, 698: { byte: 2 } })),
    [{}, { DuraMax: 9, GameMoney: 2, s: { NeedLevel: 120 } }],
    { body: [{}, { GameMoney: 2, s: { DuraMax: 9, Need: 101, NeedLevel: 120 } }] },
  ),
  told(
    'AUCTIONLIST',
    { record: 2 },
    packed(wire(272, { 84: 50, 220: 50, 224: 70 })),
    [{ nCurrentPrice: 50 }, { nCurrentPrice: 70 }],
    { body: [{ nAuctionPrice: 50 }, { nAuctionPrice: 50, nCurrentPrice: 70 }] },
  ),
  told('CRISTALINFO', {}, gbk('{"a":"贝"}'), '{"a":"贝"}', { body: '{"a":"贝"}' }),
])(
  'the client reads the message $name from a server and from the sandbox in the same way',
  ({ name, header, raw, read, said }) => {
    const whole = Object.fromEntries(
      Object.entries(header).map(([field, value]) => [field, value === LENGTH ? raw.length : value]),
    );
    const received = heard(SM[name], raw, whole);
    if (typeof read === 'string') expect(received).toBe(read);
    else expect(received).toMatchObject(read as object);
    const { body, ...written } = tell(name, { ...said, key: KEY } as never);
    expect(heard(SM[name], body, written)).toEqual(received);
  },
);

test('picture layers that a custom NPC lacks are taken from its standing figure', () => {
  const raw = packed(wire(500, { 24: 700, 83: 0x80004, 96: 65535, 109: 5, 122: 65535 }));
  const [look] = heard(SM.BIGDATA, raw, { param: raw.length, series: 1 });
  expect([look?.Index, look?.ImgFrames[0]]).toMatchObject([
    700,
    { StandAddImg: { FileID: 4, ImageID: 8 }, ActBaseImg: { FileID: 5 }, ActAddImg: { FileID: 4, ImageID: 8 } },
  ]);
});
