import { afterEach, expect, test, vi } from 'vitest';
import { loadFile } from '../../../src/engine/device/loader';
import { stage, useStage } from '../stage';

useStage();
afterEach(() => vi.unstubAllGlobals());

const TEXT = 'slow but sure';

/** A server whose file arrives letter by letter, with so many seconds between them. */
const serveEvery = (seconds: number) => {
  const asked = vi.fn(async (_url: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({
      async start(line) {
        signal?.addEventListener('abort', () => line.error(new Error('given up')));
        for (const letter of new TextEncoder().encode(TEXT)) {
          await new Promise<void>((next) => stage.clock.after(seconds * 1000, next));
          if (signal?.aborted) return;
          line.enqueue(Uint8Array.of(letter));
        }
        line.close();
      },
    });
    return new Response(body);
  });
  vi.stubGlobal('fetch', asked);
  return asked;
};

test.each([
  ['a slow line is waited for', 10, TEXT, 1],
  ['a silent one is given up after a second try', 60, undefined, 2],
])('%s', async (_name, seconds, content, tries) => {
  const asked = serveEvery(seconds);
  const done = vi.fn();
  loadFile('file.txt', 'text', done);
  for (let second = 0; second < 200 && !done.mock.calls.length; second++) {
    stage.clock.advance(1000);
    await new Promise((next) => setImmediate(next));
  }
  expect(done).toHaveBeenCalledExactlyOnceWith(content);
  expect(asked).toHaveBeenCalledTimes(tries);
});
