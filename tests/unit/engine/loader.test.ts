import { afterEach, expect, test, vi } from 'vitest';
import { encodeGbk } from '../../../src/defs/wire/gbk';
import { loadFile } from '../../../src/engine/device/loader';
import { stage, useStage } from '../stage';

useStage();
afterEach(() => vi.unstubAllGlobals());

const TEXT = 'slow but sure';

/** A server whose file arrives letter by letter, with so many seconds between them. */
const serveSlowly = (seconds: number) => {
  const fetchMock = vi.fn(async (_url: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({
      async start(streamController) {
        signal?.addEventListener('abort', () => streamController.error(new Error('given up')));
        for (const letter of new TextEncoder().encode(TEXT)) {
          await new Promise<void>((next) => stage.clock.after(seconds * 1000, next));
          if (signal?.aborted) return;
          streamController.enqueue(Uint8Array.of(letter));
        }
        streamController.close();
      },
    });
    return new Response(body);
  });
  vi.stubGlobal('fetch', fetchMock);
  return fetchMock;
};

test.each([
  ['a file that arrives slowly is loaded to its end', 10, TEXT, 1],
  ['a file that stops arriving is given up after a second try', 60, undefined, 2],
])('%s', async (_name, seconds, content, expectedRequests) => {
  const fetchMock = serveSlowly(seconds);
  // Firefox has it only since version 102.
  vi.stubGlobal('TransformStream', undefined);
  const done = vi.fn();
  loadFile('file.txt', 'text', done);
  for (let second = 0; second < 200 && !done.mock.calls.length; second++) {
    stage.clock.advance(1000);
    await new Promise((next) => setImmediate(next));
  }
  expect(done).toHaveBeenCalledExactlyOnceWith(content);
  expect(fetchMock).toHaveBeenCalledTimes(expectedRequests);
});

const utf8 = (text: string) => new TextEncoder().encode(text);
const NOTE = '欢迎来到岚石';
test.each([
  ['GBK', 'text', encodeGbk(`1=${NOTE}\r\n`), `1=${NOTE}\r\n`],
  ['GBK', 'json', encodeGbk(`{"title":"${NOTE}"}`), { title: NOTE }],
  ['UTF-8 with a byte order mark', 'json', utf8(`\ufeff["${NOTE}"]`), [NOTE]],
  ['UTF-8 that was cut off', 'text', utf8(NOTE).subarray(0, -1), NOTE.replace('石', '\ufffd')],
  ['UTF-8 with an invalid byte', 'text', Uint8Array.of(0xa9, ...utf8(NOTE)), `\ufffd${NOTE}`],
] as const)('a file in %s is read as %s', async (_name, kind, bytes, content) => {
  vi.stubGlobal('fetch', async () => new Response(Uint8Array.from(bytes)));
  expect(await new Promise((done) => loadFile('file', kind, done))).toEqual(content);
});
