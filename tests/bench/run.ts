import { mkdirSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';
import { needChromium } from '../../scripts/chromium';
import type { Bench } from './page';

declare const bench: Bench;

const PICTURES = '.cache/screenshots';

const sandbox = await startSandbox({ resources: await ensureArt(), port: { http: 0, login: 0, role: 0, game: 0 } });
process.env['VITE_RESOURCE_URL'] = sandbox.url;
const server = await createServer({
  logLevel: 'error',
  server: {
    ...{ port: 0, hmr: false, watch: null },
    // Without these the page's clock is too coarse.
    headers: { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'credentialless' },
  },
});
await server.listen();
const browser = await chromium.launch({
  executablePath: needChromium(),
  args: ['--enable-unsafe-swiftshader', '--no-sandbox', '--mute-audio'],
});

try {
  // The whole scene in few pixels: painting them would take a graphics card's time, not the processor's.
  const page = await browser.newPage({ viewport: { width: 284, height: 150 } });
  page.on('pageerror', (error) => console.error(error));
  page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
  await page.goto(new URL('tests/bench/page.html', server.resolvedUrls?.local[0]).href);
  await page.waitForFunction(() => 'bench' in globalThis, undefined, { timeout: 120_000 });
  const result = await page.evaluate(() => bench.run());
  await page.setViewportSize({ width: 1136, height: 600 });
  await page.waitForTimeout(2000);
  mkdirSync(PICTURES, { recursive: true });
  await page.screenshot({ path: `${PICTURES}/bench.png` });

  const { real, bare, still, arrival, messages } = result;
  const ms = (time: number) => `${time.toFixed(2)} ms`;
  const line = (what: string, value: number, goal: number, detail: string) =>
    console.log(`${value <= goal ? '✓' : '✗'} ${what}: ${value.toFixed(2)} (goal: at most ${goal}) – ${detail}`);
  console.log(`${result.actors} actors, ${result.pictures} pictures; the same in a bare scene of the drawing library`);
  line('Processor time of a frame, ratio', real.time / bare.time, 3, `${ms(real.time)} to ${ms(bare.time)}`);
  line('Draw calls, ratio', real.draws / bare.draws, 2, `${real.draws} to ${bare.draws}`);
  line('Longest frame while 200 arrive, in median frames', arrival.longest / real.time, 3, ms(arrival.longest));
  line('200 messages at once, in median frames', messages / real.time, 1, ms(messages));
  console.log(`With their frame: ${ms(result.messagesWithFrame)}. The bare scene standing still: ${ms(still.time)}.`);
} finally {
  await browser.close();
  await server.close();
  await sandbox.close();
}
