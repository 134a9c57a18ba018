// Makes the production build and opens it once with the sandbox, under a strict content security policy. The page must
// reach the server list, and load the files that the world needs.
import { build, preview } from 'vite';
import { ensureArt } from '../sandbox/art/build';
import { startSandbox } from '../sandbox/main';
import { launchChromium } from './chromium';

const outDir = '.cache/build';
const sandbox = await startSandbox({ resources: await ensureArt(), port: 'any' });
process.env['VITE_RESOURCE_URL'] = sandbox.url;
await build({ logLevel: 'warn', build: { outDir, emptyOutDir: true } });
const headers = { 'Content-Security-Policy': "script-src 'self'; frame-ancestors 'none'" };
const buildServer = await preview({
  logLevel: 'warn',
  build: { outDir },
  preview: { host: '127.0.0.1', port: 0, headers },
});

const browser = await launchChromium();
const page = await browser.newPage({ viewport: { width: 568, height: 300 } });
const errors: string[] = [];
page.on('pageerror', (error) => errors.push(String(error)));
page.on('console', (message) => {
  if (message.type() === 'error') errors.push(message.text());
});
const worldScript = page.waitForResponse(/features/, { timeout: 60_000 });
const serverList = page.waitForResponse(/GameList/, { timeout: 60_000 });
await page.goto(buildServer.resolvedUrls?.local[0] ?? '');
await serverList;
await worldScript;
// Some errors only come once the world's files run.
await page.waitForTimeout(2000);

await Promise.all([browser.close(), buildServer.close(), sandbox.close()]);
for (const error of errors) console.error(error);
console.log(errors.length ? '✗ production build' : '✓ production build');
process.exit(errors.length ? 1 : 0);
