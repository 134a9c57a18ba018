import { afterEach, expect, test, vi } from 'vitest';
import { storage } from '../../../src/engine/device/storage';

afterEach(() => vi.unstubAllGlobals());

test('what the device refuses holds until the end of the run', () => {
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
