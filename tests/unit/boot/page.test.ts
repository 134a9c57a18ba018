import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

test('a script that has gone brings a new page once, not for ever', async () => {
  const reload = vi.fn();
  const history = {
    state: null as unknown,
    replaceState(state: unknown) {
      this.state = state;
    },
  };
  vi.stubGlobal('history', history);
  vi.stubGlobal('location', { href: 'http://site/', reload });
  vi.stubGlobal('fetch', async () => new Response('page'));
  const open = async () => {
    vi.resetModules();
    return import('../../../src/boot/page');
  };
  const gone = () => Promise.reject(new Error('404'));
  const reloadsOf = async () => {
    reload.mockClear();
    const { loadScript } = await open();
    for (let tries = 0; tries < 5; tries++) await expect(loadScript(gone)).rejects.toThrow('404');
    return reload.mock.calls.length;
  };

  // The test's page stays as it is when it is told to go.
  expect([await reloadsOf(), await reloadsOf()]).toEqual([1, 0]);
  // After a page that had all its scripts the next release may replace them.
  await (await open()).loadScript(async () => 'there');
  expect(await reloadsOf()).toBe(1);
});
