import { expect, test } from 'vitest';
import type { TClientItem } from '../../../src/defs/records/item';
import { readPlist } from '../../../src/engine/pictures/plist';
import { Label } from '../../../src/engine/text/label';
import { breakLines } from '../../../src/engine/text/text-flow';
import { Node } from '../../../src/engine/tree/node';
import { dismantlingItemDescText, itemDescs } from '../../../src/items/descriptions/item-descriptions';
import { cacheItems } from '../../../src/items/lists/item-list';
import { parseLabelMarkup } from '../../../src/ui/label-markup';
import { parseActorName } from '../../../src/world/labels/actor-texts';
import { parseMapDescription } from '../../../src/world/map/map-texts';

const MANY_CHARS = 200_000;

test.each<[string, () => unknown]>([
  ['a very long map description', () => parseMapDescription(`城${'a'.repeat(MANY_CHARS)}城`)],
  ['an actor name with very many brackets', () => parseActorName(`鹿${'('.repeat(MANY_CHARS)}`)],
  ['a picture sheet with very many unclosed comments', () => readPlist(`<plist>${'<!--'.repeat(MANY_CHARS)}`)],
  ['a picture sheet with very many unclosed tags', () => readPlist(`<plist>${'<a '.repeat(MANY_CHARS)}`)],
  [
    'a text with very many wrongly closed tags',
    () => parseLabelMarkup('<b>x'.repeat(MANY_CHARS / 4) + '</i>'.repeat(MANY_CHARS / 4)),
  ],
  ['a list of item descriptions with one very long line', () => dismantlingItemDescText('a'.repeat(MANY_CHARS))],
  [
    'a list with very many descriptions of one item',
    () => {
      dismantlingItemDescText('剑=利\n'.repeat(MANY_CHARS));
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
const MAX_PICTURE_PIXELS = 4096;

test('a very long line of text is split into pictures that a graphics card can draw', () => {
  const text = '公告'.repeat(500);
  const [line] = breakLines([{ text, widthOf: (one) => 16 * one.length }]);
  expect(line?.fragments.map((piece) => piece.text).join('')).toBe(text);
  expect(line?.fragments.map(({ x }) => x)).toEqual([0, 4000, 8000, 12_000]);
  expect(line?.width).toBe(16_000);
});

test.each([
  ['letters', '字'.repeat(MANY_CHARS)],
  ['lines', '字\n'.repeat(MANY_CHARS)],
])('a label with too many %s does not exceed the largest picture size', (_case, text) => {
  const node = new Node('name');
  node.addComponent(Label).text = text;
  expect(Math.max(node.width, node.height)).toBeLessThanOrEqual(MAX_PICTURE_PIXELS);
});

test('only the latest of the items that other players show are kept in memory', () => {
  const list: TClientItem[] = [];
  for (let MakeIndex = 0; MakeIndex < 5000; MakeIndex++)
    cacheItems(list, [{ MakeIndex: 7 }, { MakeIndex }] as TClientItem[]);
  expect(list.length).toBeLessThan(1000);
  expect(list.slice(-2).map(({ MakeIndex }) => MakeIndex)).toEqual([7, 4999]);
});
