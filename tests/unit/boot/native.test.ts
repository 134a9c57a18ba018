import { beforeEach, expect, test, vi } from 'vitest';
import { checkResUpdate } from '../../../src/boot/native/check-res-update';
import { hotUpdate } from '../../../src/boot/native/hot-update';
import { type NativePlatform, platform } from '../../../src/boot/native/platform';
import { sendHttp } from '../../../src/boot/native/save-res-to-device';
import type { UpdateEvent, UpdateManager } from '../../../src/boot/native/update-manager';
import { resourcesMgr } from '../../../src/res/loading/resources-mgr';
import { stage, useStage } from '../stage';

useStage();

const shownTexts: string[] = [];
const onFinished = vi.fn();
const restart = vi.fn();
let manager: UpdateManager & { retries: number };

beforeEach(() => {
  shownTexts.length = 0;
  onFinished.mockReset();
  restart.mockReset();
  const makeManager = () => {
    manager = {
      localVersion: '1.2',
      retries: 0,
      onEvent: null,
      verify: () => false,
      checkUpdate() {},
      update() {},
      downloadFailedFiles: () => void manager.retries++,
    };
    return manager;
  };
  platform.native = { writablePath: '/w/', makeUpdateManager: makeManager, restart } as unknown as NativePlatform;
  const tell = (text: string) => shownTexts.push(text);
  hotUpdate.init(
    { showMessage: tell, showVersion: tell, handleProgress: (stageName, ratio) => tell(`${stageName} ${ratio}`) },
    onFinished,
  );
});

const emitEvents = (...events: UpdateEvent[]) => {
  for (const event of events) manager.onEvent?.(event);
};
const newVersion: UpdateEvent = { kind: 'new-version', totalBytes: 1500 };
const failed: UpdateEvent = { kind: 'failed', message: 'x' };
const finished: UpdateEvent = { kind: 'finished', message: 'ok' };
const simpleEvent = (kind: 'no-local-manifest' | 'manifest-not-readable' | 'up-to-date'): UpdateEvent => ({ kind });

test.each([
  [
    'starts at once if it is up to date',
    [simpleEvent('up-to-date'), simpleEvent('up-to-date')],
    0,
    1,
    0,
    '已经是最新版本',
  ],
  [
    'starts without an update if the manifest is not readable',
    [simpleEvent('manifest-not-readable')],
    0,
    1,
    0,
    '检查更新文件失败，跳过更新',
  ],
  [
    'starts without an update if it has no manifest of its own',
    [simpleEvent('no-local-manifest'), simpleEvent('no-local-manifest')],
    0,
    1,
    0,
    'No local manifest file found, hot update skipped.',
  ],
  [
    'restarts after an update that succeeded at the third attempt',
    [newVersion, failed, failed, finished, finished],
    2,
    0,
    1,
    '更新完成 ok',
  ],
  [
    'starts without the update after three failed attempts',
    [newVersion, failed, failed, failed, finished],
    2,
    1,
    0,
    '更新失败 x',
  ],
] as const)('a native build %s', (_name, events, retries, completions, restarts, last) => {
  emitEvents(...events);
  stage.run(0.9);
  expect(restart).not.toHaveBeenCalled();
  stage.run(0.2);
  expect([manager.retries, onFinished.mock.calls.length, restart.mock.calls.length, shownTexts.at(-1)]).toEqual([
    retries,
    completions,
    restarts,
    last,
  ]);
});

test('an update shows its size and progress, and checks each file by its digest', () => {
  emitEvents(newVersion, { kind: 'progress', bytes: 1, totalBytes: 4 });
  expect(shownTexts.slice(-2)).toEqual(['发现新版本准备更新 (2kb)', '加载更新 0.25']);
  const file = { path: 'a.js', md5: '900150983CD24FB0D6963F7D28E17F72', compressed: false };
  const bytes = new TextEncoder().encode('abc');
  expect([manager.verify(bytes, file), manager.verify(bytes, { ...file, md5: '0' })]).toEqual([true, false]);
});

test('the device deletes its copies of files that the server has changed', async () => {
  const device = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => device.get(key) ?? null,
    setItem: (key: string, value: string) => device.set(key, value),
  });
  const dropped: string[] = [];
  let written = '';
  const writeFile = (_path: string, bytes: Uint8Array) => {
    written = new TextDecoder().decode(bytes);
  };
  const readFile = vi.fn(() => written);
  const downloadCache = { drop: (url: string) => dropped.push(url) };
  platform.native = { writablePath: '/w/', writeFile, readFile, downloadCache } as unknown as NativePlatform;
  resourcesMgr.httpUrl = 'http://server';
  const fetched = vi.fn(async () => Response.json({ resPathList: ['a b.png', 7] }));
  vi.stubGlobal('fetch', fetched);
  const next = vi.fn();

  readFile.mockImplementationOnce(() => 'cut off');
  await checkResUpdate(next);
  expect(dropped).toEqual([]);
  await checkResUpdate(next);
  await checkResUpdate(next);
  expect([dropped, [...device.keys()]]).toEqual([
    ['http://server/a%20b.png'],
    ['http://server/hotupdate/resPathList.json'],
  ]);
  fetched.mockRejectedValueOnce(new Error('no line'));
  await checkResUpdate(next);
  expect(next).toHaveBeenCalledTimes(4);
  vi.unstubAllGlobals();
});

test.each([
  [200, true],
  [304, false],
  [404, false],
])('a download with status %i succeeds: %s', async (status, succeeds) => {
  vi.stubGlobal('fetch', async () => new Response(null, { status }));
  const download = sendHttp('http://x', 'GET').then(
    () => true,
    () => false,
  );
  expect(await download).toBe(succeeds);
  vi.unstubAllGlobals();
});
