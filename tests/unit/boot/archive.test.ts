import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { createStartArchive, packArchive } from '../../../sandbox/art/archive';
import { fetchArchive } from '../../../src/boot/preload/archive';
import { preloadLists } from '../../../src/boot/preload-list.data';
import { Config } from '../../../src/defs/config';
import { loadFile } from '../../../src/engine/device/loader';
import { ManualClock, useClock } from '../../../src/engine/time/clock';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { backgrounds } from '../../../src/ui/kit/pictures';

afterEach(() => {
  vi.unstubAllGlobals();
  useClock();
  Config.g_serverconfigtxt = {};
});

/** Serves these files by address. Returns the list of requested addresses. */
function serveFiles(files: Record<string, Uint8Array<ArrayBuffer>>) {
  const requestedUrls: string[] = [];
  vi.stubGlobal('fetch', async (url: string) => {
    requestedUrls.push(url);
    return new Response(files[url], { status: files[url] ? 200 : 404 });
  });
  return requestedUrls;
}
const openArchive = () => new Promise<void>((done) => void fetchArchive(() => {}, done));
const readResource = (path: string) =>
  new Promise((done) => loadFile(resourcesMgr.httpUrl + path, 'text', (text) => done(text)));

const contents = new Map([
  ['resources/a (2).png', 'first'],
  ['../secret.png', 'outside'],
  ['resources/b.png', 'the second one'],
]);
const archive = packArchive([...contents.keys()], (path) => Buffer.from(contents.get(path) ?? ''));

test('files in the archive need no request, and missing ones are fetched one by one', async () => {
  Config.g_serverconfigtxt = { archive: 'all.archive' };
  const { httpUrl } = resourcesMgr;
  const lone = Buffer.from('by itself');
  const asked = serveFiles({
    // Its last file is cut short.
    [`${httpUrl}all.archive`]: archive.subarray(0, -3),
    [`${httpUrl}resources/b.png`]: lone,
  });
  await openArchive();
  expect(await readResource('resources/a%20(2).png')).toBe('first');
  expect(await readResource('resources/b.png')).toBe('by itself');
  expect(await readResource('../secret.png')).toBeUndefined();
  expect(asked[1]).toBe(`${httpUrl}resources/b.png`);
});

test('the first window has its frame at once, since the start has brought it', async () => {
  const framePath = `resources/${backgrounds.frame.image}`;
  const packageFolder = mkdtempSync(join(tmpdir(), 'package-'));
  const startPaths = Object.values(preloadLists).flatMap((paths) => paths.map((path) => `resources/${path}`));
  for (const path of [framePath, ...startPaths]) {
    mkdirSync(dirname(join(packageFolder, path)), { recursive: true });
    writeFileSync(join(packageFolder, path), path);
  }
  const startArchive = createStartArchive(packageFolder);
  rmSync(packageFolder, { recursive: true });
  Config.g_serverconfigtxt = { archive: 'start.archive' };
  const requestedUrls = serveFiles({ [`${resourcesMgr.httpUrl}start.archive`]: startArchive });
  await openArchive();
  expect(await readResource(framePath)).toBe(framePath);
  expect(requestedUrls).toHaveLength(1);
});

test.each([
  ['no archive is named', {}, []],
  ['the archive is missing', { archive: 'none.archive' }, ['none.archive']],
])('the start goes on when %s', async (_when, config, requests) => {
  Config.g_serverconfigtxt = config;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const asked = serveFiles({});
  await openArchive();
  expect(asked).toEqual(requests.map((place) => resourcesMgr.httpUrl + place));
});

test('after a stalled archive download, only missing and damaged files are fetched again', async () => {
  Config.g_serverconfigtxt = { archive: 'silent.archive' };
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const clock = new ManualClock();
  useClock(clock);
  const all = packArchive(['a.json', 'b.json', 'c.json'], (path) => Buffer.from(path === 'b.json' ? '[1' : '[1]'));
  let abort: AbortSignal | null | undefined;
  vi.stubGlobal('fetch', async (url: string, options?: RequestInit) => {
    if (!url.endsWith('archive')) return new Response('[2]');
    abort = options?.signal;
    const body = new ReadableStream({
      start(line) {
        line.enqueue(all.subarray(0, -1));
        abort?.addEventListener('abort', () => line.error(new Error('aborted')));
      },
    });
    return new Response(body);
  });
  const ended = openArchive();
  await vi.waitUntil(() => {
    clock.advance(1000);
    return abort?.aborted;
  });
  await ended;
  const values = ['a.json', 'b.json', 'c.json'].map(
    (place) => new Promise((done) => loadFile(resourcesMgr.httpUrl + place, 'json', done)),
  );
  expect(await Promise.all(values)).toEqual([[1], [2], [2]]);
});
