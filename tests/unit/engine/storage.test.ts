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
  const storageOf = (values: Map<string, string>) => ({
    getItem: (key: string) => values.get(key) ?? null,
    setItem: (key: string, value: string) => values.set(key, value),
    removeItem: (key: string) => values.delete(key),
  });
  const pages = { first: storageOf(new Map()), second: storageOf(new Map()), third: storageOf(new Map()) };
  const seenIn = (page: keyof typeof pages) => {
    vi.stubGlobal('sessionStorage', pages[page]);
    return ['server', 'account'].map(pageStorage.get);
  };
  vi.stubGlobal('localStorage', storageOf(new Map([['server', 'A']])));
  seenIn('first');
  pageStorage.pinValues(['server', 'account']);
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
