import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPage, screenshot } from './page';

test('look', async () => {
  const page = await openPage('dev/controls.html');
  await page.waitForTimeout(2500);
  await screenshot(page, 'controls-1');
  await page.waitForTimeout(100);
});
