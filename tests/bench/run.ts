import { mkdirSync } from 'node:fs';
import { createServer } from 'vite';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';
import { launchChromium } from '../../scripts/chromium';
import type { Bench } from './page';
import { recordLapTimes } from './stopwatch';

declare const bench: Bench;

const SCREENSHOT_FOLDER = '.cache/screenshots';

const mean = (numbers: readonly number[]) => numbers.reduce((sum, number) => sum + number, 0) / numbers.length;
/** The number that is greater than this share of all numbers. */
const quantile = (numbers: readonly number[], share: number) =>
  [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length * share)] ?? 0;
const median = (numbers: readonly number[]) => quantile(numbers, 0.5);
const percentile95 = (numbers: readonly number[]) => quantile(numbers, 0.95);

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
  const laps = await recordLapTimes(browser, page, async () => {
    result = await page.evaluate(() => bench());
  });
  await page.waitForTimeout(2000);
  mkdirSync(SCREENSHOT_FOLDER, { recursive: true });
  await page.screenshot({ path: `${SCREENSHOT_FOLDER}/bench.png` });

  if (!result) throw new Error('no result');
  const { actors, pictures, draws, rounds } = result;
  const lapTimes = (name: string) => laps.get(name) ?? [];
  const formatMs = (time: number) => `${time.toFixed(2)} ms`;
  const reportRatio = (what: string, value: number, goal: number, detail: string) =>
    console.log(`${value <= goal ? '✓' : '✗'} ${what}: ${value.toFixed(2)} (goal: at most ${goal}) – ${detail}`);

  /**
   * Compares client and bare scene round by round. Both did the same work right after each other, so other load on the
   * machine slowed down both.
   */
  const reportComparison = (
    what: string,
    goal: number,
    lap: keyof typeof rounds,
    summarize: (times: readonly number[]) => number,
  ) => {
    const pairs = Array.from({ length: rounds[lap] }, (_none, round) => ({
      real: summarize(lapTimes(`${lap} ${round}`)),
      bare: summarize(lapTimes(`bare ${lap} ${round}`)),
    }));
    const ratio = median(pairs.map(({ real, bare }) => real / bare));
    const realTime = median(pairs.map(({ real }) => real));
    const bareTime = median(pairs.map(({ bare }) => bare));
    reportRatio(what, ratio, goal, `${formatMs(realTime)} to ${formatMs(bareTime)}`);
  };

  console.log(`${actors} actors, ${pictures} pictures; the same in a bare scene of the drawing library`);
  reportComparison('Processor time of a frame, ratio', 1.5, 'frame', mean);
  reportComparison('Processor time of a frame in a fight of all, ratio', 1.5, 'fight', mean);
  reportRatio('Draw calls, ratio', draws.real / draws.bare, 2, `${draws.real} to ${draws.bare}`);
  reportComparison('A frame while 200 arrive, ratio', 1.5, 'arrival', mean);
  reportComparison('The slowest twentieth of these frames, ratio', 1.5, 'arrival', percentile95);
  reportComparison('200 blows in one frame, ratio to 200 changed labels', 1.5, 'blows', mean);
  const mapTime = formatMs(median(lapTimes('map moves')));
  const loadTime = formatMs(Math.max(...lapTimes('cold arrival')));
  console.log(`Besides: while the map moves ${mapTime}, the longest while the first 100 load ${loadTime}.`);
} finally {
  await browser.close();
  await server.close();
  await sandbox.close();
}
