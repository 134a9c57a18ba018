import { describe, expect, test } from 'vitest';
import { rgbCode } from '../../../src/defs/palette';
import type { TClientItem } from '../../../src/defs/records/item';
import type { Instruction } from '../../../src/npc/markup/instructions';
import { layOutPage } from '../../../src/npc/markup/page';
import type { PageContext } from '../../../src/npc/markup/pen';
import { splitLine } from '../../../src/npc/markup/segments';

const [LINK, RED] = ['#e1f408', '#f40d0d'];
const palette = rgbCode.Get2RGB;

const createItem = (MakeIndex: number) => ({ MakeIndex, s: { Looks: MakeIndex } }) as TClientItem;
/** Letters are 10 wide, pictures 40. */
const context: PageContext = {
  textSize: 14,
  packs: ['zero', 'one', 'items'],
  npcPacks: ['Icon', ''],
  measure: (text) => 10 * text.length,
  pictureSize: () => ({ width: 40, height: 30 }),
  globalValue: (name) => ({ gold: '500' })[name] ?? '',
  findItem: (id) => (id > 100 ? null : { item: createItem(id), isDisplayOnly: id < 50 }),
};
const layOut = (page: string) => layOutPage(page, context);
/** Texts with their place and colour: "text@x,y#colour". */
const drawnTexts = (page: string) =>
  layOut(page).flatMap((one) => (one.kind === 'text' ? `${one.text}@${one.x},${one.y}${one.color}` : []));
const drawnTaps = (page: string) => layOut(page).map((one) => ('taps' in one ? one.taps : []));

test.each([
  ['a{b/FCOLOR=1}c', ['a', '<b,FCOLOR=1>', 'c']],
  ['<a/@b>{c}', ['<a,@b>', '{c}']],
  ['{IMG:1:0}', ['[IMG:1:0]']],
  ['{IMG:1:0}/', ['[IMG:1:0]', '/']],
  ['{a/b}{c/SCOLOR=2}', ['{a/b}', '<c,SCOLOR=2>']],
  ['>a<b', ['>a', '<b']],
  ['x<a<b>c', ['x', '[a<b]', 'c']],
  ['<QRCode:0:9|http://a/b>', ['(QRCode:0:9|http://a/b)']],
])('the line "%s" is split into texts and tags', (line, expected) => {
  const marks = { text: ['', ''], tag: ['[', ']'], code: ['(', ')'], link: ['<', '>'] };
  const shown = splitLine(line).map((one) => {
    const [open, close] = marks[one.kind];
    return `${open}${one.kind === 'link' ? one.parts : one.text}${close}`;
  });
  expect(shown).toEqual(expected);
});

test('a page with a variable that refers to itself is still laid out', () => {
  const page = layOutPage('<a/@b>{#NEW(a)}', { ...context, globalValue: () => 'x{#NEW(a)}' });
  expect(page).toHaveLength(2);
});

describe('texts', () => {
  test.each([
    ['an empty line takes no room', 'a\\\\b', ['a@30,16#ffffff', 'b@30,32#ffffff']],
    ['a space is wider than in the font', 'a b<c/@d>', ['a b@30,16#ffffff', `c@63,16${LINK}`]],
    ['tags without a command or colour are red', '<a>\\{b}', [`a@30,16${RED}`, `b@30,32${RED}`]],
    ['a link keeps its own colour', '<a{FCOLOR=250}/@b>', [`a@30,16${palette(250)}`]],
    ['colour numbers above 255 start again at 0', '<a/FCOLOR=300>', [`a@30,16${palette(44)}`]],
    [
      'hexadecimal colours are read in the order blue, green, red',
      '<a/FCOLOR=$0102030>\\<b/FCOLOR=$102030>\\<c/FCOLOR=$1>',
      ['a@30,16#302010', 'b@30,32#302010', 'c@30,48#ffffff'],
    ],
    [
      'a variable on a line with a tag is replaced by its value',
      '<a/@b>{#NEW(gold)}{#NEW(gold)7}{#NEW()}',
      [`a@30,16${LINK}`, '500500{#NEW()}@40,16#ffffff'],
    ],
    ['a variable on a line without other tags is not replaced', '{#NEW(gold)}', [`#NEW(gold)@30,16${RED}`]],
    [
      'the offset of a text element moves it and the text behind it',
      'TEXT:ab:5:1<c/@d>',
      ['ab@35,17#ffffff', `c@55,17${LINK}`],
    ],
    ['a text element with a colour is drawn in capitals', '<TEXT:ab:5:0{FCOLOR=4}>', [`AB@35,16${palette(4)}`]],
    ['a link on a text element without an offset is in the upper left corner', '<TEXT:ab/@c>', [`ab@0,0${LINK}`]],
    ['the offset in a hint moves its word', '<a|why:5:6/@b>', [`a@35,22${LINK}`]],
    ['a middle dot gets a space on both sides', '<a·b /@c>', [`a · b@30,16${LINK}`]],
    [
      'an invalid offset moves the rest of the line to a fixed position',
      '<a|why:x:0/@b>c\\d',
      [`a@16,30${LINK}`, 'c@16,30#ffffff', 'd@30,32#ffffff'],
    ],
    ['an empty tag draws nothing', '<></@a>', []],
  ])('%s', (_case, page, expected) => expect(drawnTexts(page)).toEqual(expected));

  test('a text with several colours changes between them', () => {
    expect(layOut('{a/AUTOCOLOR=10,20,}<b{AUTOCOLOR=1,2}/@c>')).toMatchObject([
      { colourCycle: [palette(10), palette(20)], color: palette(10) },
      { colourCycle: [palette(1), palette(2)], color: LINK },
    ]);
  });

  test.each(['sell', 'repair'])('a tag without a text still says which items the player can %s', (deed) => {
    expect(layOut(`</@${deed}/1,2>`)).toEqual([{ kind: 'offer', types: ['1', '2'] }]);
  });
});

test.each([
  ['<a/@b>', [{ kind: 'command', text: '@b' }]],
  ['<a|why/@b>', [{ kind: 'hint', text: 'why/@b' }]],
  ['<a|4#why:1:2/@b>', [{ kind: 'hint', text: '4#why:1:2/@b' }]],
  ['a|why', [{ kind: 'hint', text: 'why' }]],
  ['<IMGEX:1:5:0:5:0:0|why/@b>', [{ kind: 'hint', text: 'why/@b' }]],
  ['<IMGEX:1:5:0:5:0:0:own/@b>', [{ kind: 'hint', text: 'own/@b' }]],
  ['<IMGEX:1:5:0:5:0/@b>', [{ kind: 'command', text: '@b' }]],
  [
    '<IMG:1:0|why/@b>',
    [
      { kind: 'hint', text: 'why' },
      { kind: 'command', text: '@b' },
    ],
  ],
  ['<FONT:a|why:0:0:20:1:0>', [{ kind: 'tip', text: 'why' }]],
  [
    '<ITEMSHOW:60:1:0:0:0/@look>',
    [
      { kind: 'item', item: createItem(60), isDisplayOnly: false },
      { kind: 'command', text: '@LOOK' },
    ],
  ],
])('the actions of a tap are read from %s', (page, taps) => expect(drawnTaps(page)[0]).toEqual(taps));

test.each<[string, object[], number]>([
  ['IMGEX:1:5:0:6:3:4', [{ picture: { pack: 'one', frame: 5 }, pressed: { frame: 6 }, x: 33, y: 20 }], 70],
  ['IMGEX:9:5:0:5:0:0', [{ picture: null }], 30],
  ['IMG:7:0:10:10', [{ picture: { pack: 'icon', frame: 7 }, centred: true, x: 40, y: 26 }], 70],
  ['IMG:7:1:10:10', [{ picture: null }], 30],
  [
    'PLAYIMG:1:50:4:120:1:2:0:3',
    [{ first: { pack: 'one', frame: 50 }, count: 4, time: 120, plays: 3, x: 31, y: 18 }],
    70,
  ],
  ['PLAYIMG:1:50:4:120:0:0:0:0|why', [{ plays: 0, taps: [{ kind: 'hint', text: 'why' }] }], 70],
  ['PLAYIMG:1:50:4:120:0:0:0:-1', [], 70],
  ['PLAYIMG:3:50:4:120:0:0', [], 30],
  ['GIMG:95~105:1:0:0', [{ first: { frame: 95 }, count: 11, time: 80, plays: 0 }], 70],
  ['FONTEX:a:100:50:20:1:0:250', [{ text: 'a', x: 100, y: 50, size: 20, bold: true, color: palette(250) }], 30],
  [
    'ITEMSHOW:7:5:1:2:1',
    [{ picture: { pack: 'items', frame: 7 }, count: '5', x: 31, y: 18, ground: { x: 0, y: 0 } }],
    70,
  ],
  ['ITEMSHOW:7:0:1:0:3', [{ count: '', ground: 'middle' }], 73],
  ['ITEMSHOW:7:0:1:0:constructor', [expect.not.objectContaining({ ground: expect.anything() })], 70],
  ['ITEMSHOW:101:0:1:0:3', [], 30],
  ['ITEMSHOW:7:0:1', [], 30],
  ['ITEMBOX:2:1:30:40:50:0:0:*:why', [{ kind: 'boxes' }, { box: 2, x: 40, y: 50, accepts: '*', hint: 'why' }], 30],
  ['ITEMBOX:2:-1:30:40:50:0:0:*:why', [{ kind: 'boxes' }], 30],
  ['QRCode:0:a|http://a/b', [{ kind: 'code', size: 0 }], 30],
  ['QRCode:0:-120:10:10|http://a/b', [{ kind: 'code', size: 120, link: 'http://a/b', x: 40, y: 26 }], 30],
])('the element %s gives the expected drawing steps', (element, expected, next) => {
  const all = layOut(`<${element}><z>`);
  const after = all.at(-1) as Instruction & { x: number };
  expect(all.slice(0, -1)).toMatchObject(expected);
  expect(after.x).toBe(next);
});

test('the next line starts below a text with its own size and offset', () => {
  expect(drawnTexts('<FONT:a:0:0:20:1:0:$0102030>')).toEqual(['a@30,16#302010']);
  expect(drawnTexts('<FONT:a:0:2:20:1:0>\\b')).toEqual(['a@30,18#ffffff', 'b@30,54#ffffff']);
});
