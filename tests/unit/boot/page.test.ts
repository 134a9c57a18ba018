import { afterEach, beforeEach, expect, test, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

const reload = vi.fn();
const history = {
  state: null as unknown,
  replaceState(state: unknown) {
    this.state = state;
  },
};

beforeEach(() => {
  reload.mockClear();
  history.state = null;
  vi.stubGlobal('history', history);
  vi.stubGlobal('location', { href: 'http://site/', reload });
  vi.stubGlobal('fetch', async () => new Response('page'));
});

const loadPageModule = async () => {
  vi.resetModules();
  return import('../../../src/boot/page');
};

test('a missing script file reloads the page once, not endlessly', async () => {
  const loadMissingScript = () => Promise.reject(new Error('404'));
  const countReloads = async () => {
    reload.mockClear();
    const { loadScript } = await loadPageModule();
    for (let tries = 0; tries < 5; tries++) await expect(loadScript(loadMissingScript)).rejects.toThrow('404');
    return reload.mock.calls.length;
  };

  // The fake `reload` does nothing, so the test opens the next page itself.
  expect([await countReloads(), await countReloads()]).toEqual([1, 0]);
  // Once a page has loaded a script, a missing one may reload it again: there can be another new release.
  await (await loadPageModule()).loadScript(async () => 'there');
  expect(await countReloads()).toBe(1);
});

test('a script request without an answer reloads the page at the second attempt', async () => {
  const { loadScript } = await loadPageModule();
  // `open` has loaded all modules anew, so the page has another clock than this file.
  const { ManualClock, useClock } = await import('../../../src/engine/time/clock');
  const clock = new ManualClock();
  useClock(clock);
  const waitFor = async (ms: number) => {
    const load = expect(loadScript(() => new Promise(() => {}))).rejects.toThrow('stays away');
    clock.advance(ms);
    await load;
    return reload.mock.calls.length;
  };
  expect([await waitFor(60_000), await waitFor(1000)]).toEqual([0, 1]);
});
