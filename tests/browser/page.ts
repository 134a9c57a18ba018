import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, afterEach, expect, inject } from 'vitest';
import { launchChromium } from '../../scripts/chromium';

const SCREENSHOT_FOLDER = fileURLToPath(new URL('../../.cache/screenshots/', import.meta.url));

let browser: Promise<Browser> | null = null;
let openPages: { page: Page; errors: string[] }[] = [];

/** Opens a page of the client. The test fails if the page reports an error. */
export async function openPage(path: string, options: BrowserContextOptions = {}) {
  browser ??= launchChromium();
  const context = await (await browser).newContext({ viewport: { width: 1136, height: 600 }, ...options });
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on(
    'console',
    (message) => message.type() === 'error' && errors.push(`${message.text()} ${message.location().url}`),
  );
  openPages.push({ page, errors });
  await page.goto(new URL(path, inject('pageUrl')).href);
  return page;
}

/** Saves a screenshot in .cache/screenshots, for people to look at. */
export function screenshot(page: Page, name: string) {
  mkdirSync(SCREENSHOT_FOLDER, { recursive: true });
  return page.screenshot({ path: `${SCREENSHOT_FOLDER}${name}.png` });
}

/** The share of pixels in an area of the page, from 0 to 1, that have about this colour. */
export async function measureColorShare(
  page: Page,
  clip: { x: number; y: number; width: number; height: number },
  color: readonly number[],
) {
  const image = (await page.screenshot({ clip })).toString('base64');
  return page.evaluate(
    async ([data, wanted]) => {
      const bitmap = await createImageBitmap(await (await fetch(`data:image/png;base64,${data}`)).blob());
      const g = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d');
      if (!g) return 0;
      g.drawImage(bitmap, 0, 0);
      const pixels = g.getImageData(0, 0, bitmap.width, bitmap.height).data;
      let matches = 0;
      for (let i = 0; i < pixels.length; i += 4) {
        const isMatch = wanted.every((part, index) => Math.abs((pixels[i + index] ?? 0) - part) < 24);
        if (isMatch) matches += 1;
      }
      return matches / (pixels.length / 4);
    },
    [image, color] as const,
  );
}

afterEach(async () => {
  const pages = openPages;
  openPages = [];
  await Promise.all(pages.map(({ page }) => page.context().close()));
  expect(pages.flatMap(({ errors }) => errors)).toEqual([]);
});

afterAll(async () => {
  await (await browser)?.close();
});
