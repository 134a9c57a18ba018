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

const open = async () => {
  vi.resetModules();
  return import('../../../src/boot/page');
};

test('a script that has gone brings a new page once, not for ever', async () => {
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

test('a script whose request stays silent brings a new page as soon as it is asked for again', async () => {
  const { loadScript } = await open();
  // The page's own modules are new ones.
  const { HandClock, useClock } = await import('../../../src/engine/time/clock');
  const clock = new HandClock();
  useClock(clock);
  const waitFor = async (ms: number) => {
    const load = expect(loadScript(() => new Promise(() => {}))).rejects.toThrow('stays away');
    clock.advance(ms);
    await load;
    return reload.mock.calls.length;
  };
  expect([await waitFor(60_000), await waitFor(1000)]).toEqual([0, 1]);
});
