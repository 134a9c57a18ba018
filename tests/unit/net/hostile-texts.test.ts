import { expect, test } from 'vitest';
import type { TClientItem } from '../../../src/defs/records/item';
import { readPlist } from '../../../src/engine/pictures/plist';
import { Label } from '../../../src/engine/text/label';
import { flow } from '../../../src/engine/text/text-flow';
import { Node } from '../../../src/engine/tree/node';
import { dismantlingItemDescText, itemDescs } from '../../../src/items/descriptions/item-descriptions';
import { rememberItems } from '../../../src/items/lists/item-list';
import { readLabelMarkup } from '../../../src/ui/label-markup';
import { readActorName } from '../../../src/world/labels/actor-texts';
import { readMapDescription } from '../../../src/world/map/map-texts';

const MANY = 200_000;

test.each<[string, () => unknown]>([
  ['a very long map description', () => readMapDescription(`城${'a'.repeat(MANY)}城`)],
  ['an actor name with very many brackets', () => readActorName(`鹿${'('.repeat(MANY)}`)],
  ['a picture sheet with very many unclosed comments', () => readPlist(`<plist>${'<!--'.repeat(MANY)}`)],
  ['a picture sheet with very many unclosed tags', () => readPlist(`<plist>${'<a '.repeat(MANY)}`)],
  [
    'a text with very many wrongly closed tags',
    () => readLabelMarkup('<b>x'.repeat(MANY / 4) + '</i>'.repeat(MANY / 4)),
  ],
  ['a list of item descriptions with one very long line', () => dismantlingItemDescText('a'.repeat(MANY))],
  [
    'a list with very many descriptions of one item',
    () => {
      dismantlingItemDescText('剑=利\n'.repeat(MANY));
      itemDescs({ s: { DBName: '剑' } } as TClientItem);
    },
  ],
])('%s is parsed quickly', (_case, read) => {
  const start = performance.now();
  try {
    read();
  } catch {
    // An error is fine too, if it comes quickly.
  }
  // The limit is high enough for a busy machine.
  expect(performance.now() - start).toBeLessThan(10_000);
});

/** Pixels. Graphics cards draw a longer picture as a black bar. */
const LARGEST = 4096;

test('a very long line of text is split into pictures that a graphics card can draw', () => {
  const text = '公告'.repeat(500);
  const [line] = flow([{ text, widthOf: (one) => 16 * one.length }]);
  expect(line?.pieces.map((piece) => piece.text).join('')).toBe(text);
  expect(line?.pieces.map(({ x }) => x)).toEqual([0, 4000, 8000, 12_000]);
  expect(line?.width).toBe(16_000);
});

test.each([
  ['letters', '字'.repeat(MANY)],
  ['lines', '字\n'.repeat(MANY)],
])('a label with too many %s does not exceed the largest picture size', (_case, text) => {
  const node = new Node('name');
  node.add(Label).text = text;
  expect(Math.max(node.width, node.height)).toBeLessThanOrEqual(LARGEST);
});

test('only the latest of the items that other players show are kept in memory', () => {
  const list: TClientItem[] = [];
  for (let MakeIndex = 0; MakeIndex < 5000; MakeIndex++)
    rememberItems(list, [{ MakeIndex: 7 }, { MakeIndex }] as TClientItem[]);
  expect(list.length).toBeLessThan(1000);
  expect(list.slice(-2).map(({ MakeIndex }) => MakeIndex)).toEqual([7, 4999]);
});
