import { expect, test } from 'vitest';
import { installPolyfills } from '../../../src/engine/device/older-browsers';

const ages = [30, 4, 100, 4];
const bytes = new Uint8Array([7, 8, 9]);
const isFour = (age: number) => age === 4;

const polyfilled: readonly (readonly [object, string, () => unknown])[] = [
  [Array.prototype, 'at', () => [ages.at(0), ages.at(-1), ages.at(4), ages.at(-5)]],
  [String.prototype, 'at', () => ['剑客'.at(0), '剑客'.at(-1), ''.at(-1)]],
  [Object.getPrototypeOf(Uint8Array.prototype), 'at', () => [bytes.at(1), bytes.at(-1), bytes.at(3)]],
  [Array.prototype, 'findLastIndex', () => [ages.findLastIndex(isFour), [].findLastIndex(isFour)]],
  [Array.prototype, 'findLast', () => [ages.findLast((age, index) => age > 4 && index < 2), [].findLast(isFour)]],
  [Array.prototype, 'toSorted', () => [ages.toSorted(), ages.toSorted((a, b) => a - b), ages]],
  [Array.prototype, 'toReversed', () => [ages.toReversed(), ages]],
  [Array.prototype, 'with', () => [ages.with(0, 1), ages.with(-1, 1), ages]],
  [Object, 'hasOwn', () => [Object.hasOwn({ a: undefined }, 'a'), Object.hasOwn({}, 'toString')]],
  [URL, 'canParse', () => [URL.canParse('https://example.org/1.png'), URL.canParse('1.png')]],
  [
    AbortSignal,
    'timeout',
    () => new Promise((done) => AbortSignal.timeout(1).addEventListener('abort', () => done(''))),
  ],
];

test('functions that an older browser lacks are added, and give the same results as in a newer one', async () => {
  const results = () => polyfilled.map(([, , getResult]) => getResult());
  const expected = results();
  const originals = polyfilled.map(
    ([target, name]) => [target, name, Object.getOwnPropertyDescriptor(target, name) ?? {}] as const,
  );
  let polyfilledResults: unknown[] = [];
  try {
    for (const [target, name] of polyfilled) Reflect.deleteProperty(target, name);
    installPolyfills();
    polyfilledResults = results();
  } finally {
    for (const [target, name, value] of originals) Object.defineProperty(target, name, value);
  }
  expect(await Promise.all(polyfilledResults)).toEqual(await Promise.all(expected));
});
