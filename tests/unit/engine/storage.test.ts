import { afterEach, expect, test, vi } from 'vitest';
import { pageStorage, storage } from '../../../src/engine/device/storage';

afterEach(() => vi.unstubAllGlobals());

test('a value that the browser cannot store is kept until the page is closed', () => {
  const device = new Map([['rule', 'old']]);
  let isFull = true;
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => device.get(key) ?? null,
    setItem(key: string, value: string) {
      if (isFull) throw new Error('QuotaExceededError');
      device.set(key, value);
    },
    removeItem: (key: string) => device.delete(key),
  });
  storage.set('rule', 'new');
  expect([storage.get('rule'), device.get('rule')]).toEqual(['new', 'old']);
  storage.remove('rule');
  expect(storage.get('rule')).toBeNull();
  storage.set('rule', 'held');
  isFull = false;
  storage.set('rule', 'kept');
  expect([storage.get('rule'), device.get('rule')]).toEqual(['kept', 'kept']);
});

test('an open page keeps its own server and account, and a new page starts with the latest choice', () => {
  const over = (kept: Map<string, string>) => ({
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => kept.set(key, value),
    removeItem: (key: string) => kept.delete(key),
  });
  const pages = { first: over(new Map()), second: over(new Map()), third: over(new Map()) };
  const seenIn = (page: keyof typeof pages) => {
    vi.stubGlobal('sessionStorage', pages[page]);
    return ['server', 'account'].map(pageStorage.get);
  };
  vi.stubGlobal('localStorage', over(new Map([['server', 'A']])));
  seenIn('first');
  pageStorage.hold(['server', 'account']);
  seenIn('second');
  pageStorage.set('server', 'B');
  pageStorage.set('account', 'bob');
  expect([seenIn('first'), seenIn('third')]).toEqual([
    ['A', null],
    ['B', 'bob'],
  ]);
  pageStorage.remove('server');
  expect([seenIn('third'), seenIn('second')]).toEqual([
    [null, 'bob'],
    ['B', 'bob'],
  ]);
});
