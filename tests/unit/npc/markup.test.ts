import { describe, expect, test } from 'vitest';
import { rgbCode } from '../../../src/defs/palette';
import type { TClientItem } from '../../../src/defs/records/item';
import type { Instruction } from '../../../src/npc/markup/instructions';
import { layPage } from '../../../src/npc/markup/page';
import type { Surroundings } from '../../../src/npc/markup/pen';
import { segmentsOf } from '../../../src/npc/markup/segments';

const [LINK, RED] = ['#e1f408', '#f40d0d'];
const palette = rgbCode.Get2RGB;

const item = (MakeIndex: number) => ({ MakeIndex, s: { Looks: MakeIndex } }) as TClientItem;
/** Letters are 10 wide, pictures 40. */
const around: Surroundings = {
  textSize: 14,
  packs: ['zero', 'one', 'items'],
  npcPacks: ['Icon', ''],
  measure: (text) => 10 * text.length,
  sizeOf: () => ({ width: 40, height: 30 }),
  globalOf: (name) => ({ gold: '500' })[name] ?? '',
  itemOf: (id) => (id > 100 ? null : { item: item(id), isShown: id < 50 }),
};
const draw = (page: string) => layPage(page, around);
/** Texts with their place and colour: "text@x,y#colour". */
const texts = (page: string) =>
  draw(page).flatMap((one) => (one.kind === 'text' ? `${one.text}@${one.x},${one.y}${one.color}` : []));
const tapsOf = (page: string) => draw(page).map((one) => ('taps' in one ? one.taps : []));

test.each([
  ['a{b/FCOLOR=1}c', ['a', '<b,FCOLOR=1>', 'c']],
  ['<a/@b>{c}', ['<a,@b>', '{c}']],
  ['{IMG:1:0}', ['[IMG:1:0]']],
  ['{IMG:1:0}/', ['[IMG:1:0]', '/']],
  ['{a/b}{c/SCOLOR=2}', ['{a/b}', '<c,SCOLOR=2>']],
  ['>a<b', ['>a', '<b']],
  ['x<a<b>c', ['x', '[a<b]', 'c']],
  ['<QRCode:0:9|http://a/b>', ['(QRCode:0:9|http://a/b)']],
])('the line %s is cut', (line, expected) => {
  const marks = { text: ['', ''], tag: ['[', ']'], code: ['(', ')'], link: ['<', '>'] };
  const shown = segmentsOf(line).map((one) => {
    const [open, close] = marks[one.kind];
    return `${open}${one.kind === 'link' ? one.parts : one.text}${close}`;
  });
  expect(shown).toEqual(expected);
});

test('a global that names itself does not hold the page up', () => {
  const page = layPage('{#NEW(a)}', { ...around, globalOf: () => 'x{#NEW(a)}' });
  expect(page).toHaveLength(1);
});

describe('texts', () => {
  test.each([
    ['an empty line takes no room', 'a\\\\b', ['a@30,16#ffffff', 'b@30,32#ffffff']],
    ['a blank is wider than its letter', 'a b<c/@d>', ['a b@30,16#ffffff', `c@63,16${LINK}`]],
    ['tags without parts are red', '<a>\\{b}', [`a@30,16${RED}`, `b@30,32${RED}`]],
    ['a link keeps its own colour', '<a{FCOLOR=250}/@b>', [`a@30,16${palette(250)}`]],
    ['a colour tag wraps after 255', '<a/FCOLOR=300>', [`a@30,16${palette(44)}`]],
    [
      'hexadecimal colours',
      '<a/FCOLOR=$0102030>\\<b/FCOLOR=$102030>\\<c/FCOLOR=$1>',
      ['a@30,16#302010', 'b@30,32#302010', 'c@30,48#ffffff'],
    ],
    [
      'a global beside a tag',
      '<a/@b>{#NEW(gold)}{#NEW(gold)7}{#NEW()}',
      [`a@30,16${LINK}`, '500500{#NEW()}@40,16#ffffff'],
    ],
    ['a global alone in its braces', '{#NEW(gold)}', [`#NEW(gold)@30,16${RED}`]],
    ['a placed text', 'TEXT:ab:5:1<c/@d>', ['ab@35,17#ffffff', `c@55,17${LINK}`]],
    ['a placed text of a colour', '<TEXT:ab:5:0{FCOLOR=4}>', [`AB@35,16${palette(4)}`]],
    ['a link in the corner', '<TEXT:ab/@c>', [`ab@0,0${LINK}`]],
    ['a hint moves its word', '<a|why:5:6/@b>', [`a@35,22${LINK}`]],
    ['a middle dot gets room', '<a·b /@c>', [`a · b@30,16${LINK}`]],
    ['an offset that is no number', '<a|why:x:0/@b>c\\d', [`a@16,30${LINK}`, 'c@16,30#ffffff', 'd@30,32#ffffff']],
    ['nothing in a tag', '<></@a>', []],
  ])('%s', (_case, page, expected) => expect(texts(page)).toEqual(expected));

  test('colours that take turns', () => {
    expect(draw('{a/AUTOCOLOR=10,20,}<b{AUTOCOLOR=1,2}/@c>')).toMatchObject([
      { cycle: [palette(10), palette(20)], color: palette(10) },
      { cycle: [palette(1), palette(2)], color: LINK },
    ]);
  });

  test.each(['sell', 'repair'])('what one may %s is told even without a word to touch', (deed) => {
    expect(draw(`</@${deed}/1,2>`)).toEqual([{ kind: 'offer', types: ['1', '2'] }]);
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
      { kind: 'item', item: item(60), isShown: false },
      { kind: 'command', text: '@LOOK' },
    ],
  ],
])('a touch of %s', (page, taps) => expect(tapsOf(page)[0]).toEqual(taps));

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
  ['ITEMSHOW:101:0:1:0:3', [], 30],
  ['ITEMSHOW:7:0:1', [], 30],
  ['ITEMBOX:2:1:30:40:50:0:0:*:why', [{ kind: 'boxes' }, { box: 2, x: 40, y: 50, accepts: '*', hint: 'why' }], 30],
  ['ITEMBOX:2:-1:30:40:50:0:0:*:why', [{ kind: 'boxes' }], 30],
  ['QRCode:0:a|http://a/b', [{ kind: 'code', size: 0 }], 30],
  ['QRCode:0:-120:10:10|http://a/b', [{ kind: 'code', size: 120, link: 'http://a/b', x: 40, y: 26 }], 30],
])('the element %s', (element, expected, next) => {
  const all = draw(`<${element}><z>`);
  const after = all.at(-1) as Instruction & { x: number };
  expect(all.slice(0, -1)).toMatchObject(expected);
  expect(after.x).toBe(next);
});

test('a free text puts the next line below itself', () => {
  expect(texts('<FONT:a:0:0:20:1:0:$0102030>')).toEqual(['a@30,16#302010']);
  expect(texts('<FONT:a:0:2:20:1:0>\\b')).toEqual(['a@30,18#ffffff', 'b@30,54#ffffff']);
});
