// Measures how long a first and a second visit take until the login can be used, over a connection of 20 Mbit/s with
// 50 ms latency, and the size of the script that the login waits for.
import { build, preview } from 'vite';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';
import { launchChromium } from '../../scripts/chromium';
import { buildDrawingLibrary, firstScriptSize } from './script-size';

/** Seconds until the login can be used. */
const MAX_LOGIN_SECONDS = { first: 4, second: 2.5 };
const MAX_SCRIPT_SIZE_RATIO = 2;
const NETWORK_CONDITIONS = { offline: false, latency: 50, downloadThroughput: 2_500_000, uploadThroughput: 2_500_000 };
const outDir = '.cache/build';

const sandbox = await startSandbox({ resources: await ensureArt(), port: 'any' });
process.env['VITE_RESOURCE_URL'] = sandbox.url;
const scriptSize = firstScriptSize(await build({ logLevel: 'error', build: { outDir, emptyOutDir: true } }));
const librarySize = firstScriptSize(await buildDrawingLibrary());
const ratio = scriptSize / librarySize;
const kilobytes = [scriptSize, librarySize].map((size) => `${Math.round(size / 1000)} kB`).join(' to ');
console.log(
  `${ratio <= MAX_SCRIPT_SIZE_RATIO ? '✓' : '✗'} First script to the drawing library alone: ${ratio.toFixed(2)} (goal: at most ${MAX_SCRIPT_SIZE_RATIO}) – ${kilobytes}`,
);
const site = await preview({ logLevel: 'error', build: { outDir }, preview: { host: '127.0.0.1', port: 0 } });
const browser = await launchChromium();

try {
  const context = await browser.newContext({ viewport: { width: 1136, height: 600 } });
  for (const visit of ['first', 'second'] as const) {
    const maxSeconds = MAX_LOGIN_SECONDS[visit];
    const page = await context.newPage();
    const devTools = await context.newCDPSession(page);
    await devTools.send('Network.enable');
    await devTools.send('Network.emulateNetworkConditions', NETWORK_CONDITIONS);
    let bytes = 0;
    let files = 0;
    devTools.on('Network.loadingFinished', ({ encodedDataLength }) => {
      bytes += encodedDataLength;
      files += 1;
    });
    const startTime = performance.now();
    // The login's music is requested when the login can be used.
    const music = page.waitForRequest(/log-in-long2/, { timeout: 120_000 });
    await page.goto(site.resolvedUrls?.local[0] ?? '');
    await music;
    const loginSeconds = (performance.now() - startTime) / 1000;
    const loaded = `${files} files, ${(bytes / 1e6).toFixed(1)} MB`;
    console.log(
      `${loginSeconds <= maxSeconds ? '✓' : '✗'} Login, ${visit} visit: ${loginSeconds.toFixed(1)} s (goal: at most ${maxSeconds} s) – ${loaded}`,
    );
    await page.close();
  }
} finally {
  await browser.close();
  await site.close();
  await sandbox.close();
}
