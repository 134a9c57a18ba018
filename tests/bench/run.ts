import { mkdirSync } from 'node:fs';
import { createServer } from 'vite';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';
import { launchChromium } from '../../scripts/chromium';
import type { Bench } from './page';
import { timeLaps } from './stopwatch';

declare const bench: Bench;

const PICTURES = '.cache/screenshots';

const median = (numbers: readonly number[]) => [...numbers].sort((a, b) => a - b)[numbers.length >> 1] ?? 0;

const sandbox = await startSandbox({ resources: await ensureArt(), port: 'any' });
process.env['VITE_RESOURCE_URL'] = sandbox.url;
const server = await createServer({
  logLevel: 'error',
  cacheDir: '.cache/vite-bench',
  server: { port: 0, hmr: false, watch: null },
});
await server.listen();
const browser = await launchChromium();

try {
  const page = await browser.newPage({ viewport: { width: 1136, height: 600 } });
  page.on('pageerror', (error) => console.error(error));
  page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
  await page.goto(new URL('dev/?page=bench', server.resolvedUrls?.local[0]).href);
  await page.waitForFunction(() => 'bench' in globalThis, undefined, { timeout: 120_000 });
  let result: Awaited<ReturnType<Bench>> | undefined;
  const laps = await timeLaps(browser, page, async () => {
    result = await page.evaluate(() => bench());
  });
  await page.waitForTimeout(2000);
  mkdirSync(PICTURES, { recursive: true });
  await page.screenshot({ path: `${PICTURES}/bench.png` });

  if (!result) throw new Error('no result');
  const { actors, pictures, draws } = result;
  const middle = (name: string) => median(laps.get(name) ?? []);
  const longest = (name: string) => Math.max(...(laps.get(name) ?? []));
  const ms = (time: number) => `${time.toFixed(2)} ms`;
  const line = (what: string, value: number, goal: number, detail: string) =>
    console.log(`${value <= goal ? '✓' : '✗'} ${what}: ${value.toFixed(2)} (goal: at most ${goal}) – ${detail}`);

  const frame = middle('real');
  // All of it, so that what comes only now and then counts as well.
  const [real, bare] = ['real', 'bare'].map((name) => {
    const times = laps.get(name) ?? [];
    const rounds = Array.from({ length: 5 }, (_none, i) => times.slice(i * 100, i * 100 + 100));
    return median(rounds.map((round) => round.reduce((sum, time) => sum + time, 0) / round.length));
  }) as [number, number];
  const arrivals = [0, 1, 2].map((round) => longest(`arrival ${round}`));
  const messages = middle('messages');
  console.log(`${actors} actors, ${pictures} pictures; the same in a bare scene of the drawing library`);
  line('Processor time of a frame, ratio', real / bare, 3, `${ms(real)} to ${ms(bare)}, median ${ms(frame)}`);
  line('Draw calls, ratio', draws.real / draws.bare, 2, `${draws.real} to ${draws.bare}`);
  line('Longest frame while 200 arrive, in median frames', median(arrivals) / frame, 3, arrivals.map(ms).join(', '));
  line('200 messages at once, in median frames', messages / frame, 1, ms(messages));
  const others = [
    ['the frame after them', middle('after messages')],
    ['while the map moves', middle('map moves')],
    ['the longest while the first 100 load', longest('cold arrival')],
  ] as const;
  console.log(`Besides: ${others.map(([what, time]) => `${what} ${ms(time)}`).join(', ')}.`);
} finally {
  await browser.close();
  await server.close();
  await sandbox.close();
}
