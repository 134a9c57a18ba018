import { expect, test } from 'vitest';
import { rgbCode } from '../../../src/defs/palette';
import {
  check_showItem,
  checkStrYuanBao,
  type MessageRun,
  parseMessage,
} from '../../../src/ui/messages/message-markup';

const colour = (index: number) => rgbCode.Get2RGB(index);
const white = '#ffffff';
const defaultOutline = { outline: { color: '#000000', width: 1 } };

test.each<[string, MessageRun[]]>([
  ['{a} b', [{ text: '<a> b', color: colour(5), ...defaultOutline }]],
  [
    'ab<cd|250:0:0>ef',
    [
      { text: 'ab', color: colour(5) },
      { text: 'cd', color: colour(250) },
      { text: 'ef', color: colour(5) },
    ],
  ],
  ['{a|250:16:1}', [{ text: 'a', color: colour(250), outline: { color: colour(16), width: 2 } }]],
  ['<a|250>', [{ text: 'a' }]],
  ['<a|1:2>', [{ text: 'a' }]],
  ['<a|999:0:0>', [{ text: 'a', color: white }]],
  ['<x/fcolor=70>', [{ text: 'X', color: colour(70) }]],
  [
    'x>y<z|1:2:0',
    [
      { text: 'x>y', color: colour(5) },
      { text: '<z', color: colour(1) },
    ],
  ],
  [
    '<><b|1:0:0>',
    [
      { text: '', color: colour(5) },
      { text: 'b', color: colour(1) },
    ],
  ],
])('an announcement is split into coloured pieces: %s', (text, runs) => {
  expect(parseMessage(text, 5)).toEqual(runs);
});

test('text without markup has the default colours of its message', () => {
  expect(parseMessage('a', 250, 16)).toEqual([
    { text: 'a', color: colour(250), outline: { color: colour(16), width: 1 } },
  ]);
  expect(parseMessage('a')).toEqual([{ text: 'a', ...defaultOutline }]);
  expect(parseMessage('a<b|1:0:0>')[0]).toEqual({ text: 'a', color: white });
});

test('links to items become separate pieces of a chat text', () => {
  expect(check_showItem(['A<ring\\1>B', 'C', ''])).toEqual(['A', '<ring\\1>', 'B', 'C', '']);
  expect(check_showItem(['<a>b'])).toEqual(['<a>b']);
  // Text behind the last link isn't cut.
  expect(check_showItem(['<ring\\1>a<b>c'])).toEqual(['<ring\\1>', 'a<b>c']);
});

test.each([
  [
    ['{x|250}', '{y|251}'],
    ['x', 'y'],
  ],
  [
    ['{x|250}', '{y|250:0:0}'],
    ['{x|250}', '{y|250:0:0}'],
  ],
  [
    ['{x|250}', 'plain', '{y|251}'],
    ['x', '', 'y'],
  ],
])('a message about the premium currency loses its colours only if it has several: %j', (segments, expected) => {
  expect(checkStrYuanBao(segments)).toEqual(expected);
});
