import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Media } from '../../dev/media';
import { measureColorShare, openPage, screenshot } from './page';
import { skeletonFiles } from './skeleton-file';

declare const media: Media;

/** One second of a tone. */
function tone() {
  const samples = 8000;
  const file = Buffer.alloc(44 + samples, 128);
  file.write('RIFF');
  file.writeUInt32LE(36 + samples, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(8000, 24);
  file.writeUInt32LE(8000, 28);
  file.writeUInt16LE(1, 32);
  file.writeUInt16LE(8, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples, 40);
  for (let i = 0; i < samples; i++) file[44 + i] = 128 + Math.round(60 * Math.sin(i / 3));
  return file;
}

async function addFiles(page: Page) {
  const headers = { 'Access-Control-Allow-Origin': '*' };
  for (const [ending, body] of skeletonFiles())
    await page.route(`**/test/man${ending}*`, (route) => route.fulfill({ body, headers }));
  await page.route('**/wav/test.wav', (route) => route.fulfill({ body: tone(), headers }));
}

test('pictures, animations and music are loaded and played', async () => {
  const page = await openPage('dev/?page=media');
  await addFiles(page);
  await page.waitForFunction(() => 'media' in window);

  const kinds = await page.evaluate(async () => {
    const paths = ['data/hum/000000.plist', 'map/town.bin', 'json/serverconfig.txt', 'json/objectconfig.json'];
    return (await Promise.all([...paths, 'wav/test.wav'].map(media.loadResource))).map((result) => result !== false);
  });
  expect(kinds).toEqual([true, true, true, true, true]);

  // Releases a picture that is still shown. Nothing is drawn in its place.
  await page.evaluate(async () => {
    await media.loadResource('LoginScene/login2.png');
    media.showPicture('LoginScene/login2.png');
  });
  await page.waitForTimeout(200);
  await page.evaluate(() => media.releaseResource('LoginScene/login2.png'));
  await page.waitForTimeout(200);

  await page.evaluate(async () => {
    media.showPicture('LoginScene/login2.png');
    media.showParticles('gold');
    media.showCameraView();
    Object.assign(window, { frame: await media.playAnimation('data/hum/', 0, 5) });
  });
  expect(await page.evaluate(() => media.playSkeleton('test/man.dragon', 'Armature', 'newAnimation'))).toBe(true);

  const seen = new Set<unknown>();
  for (let i = 0; i < 12; i++) {
    seen.add(await page.evaluate('frame()'));
    await page.waitForTimeout(60);
  }
  expect(seen.size).toBeGreaterThan(2);

  // The arm hangs at the man's side, and half a second later points away from him; below its knot the scarf bends.
  for (const [clip, color] of [
    [{ x: 850, y: 180, width: 80, height: 70 }, [0x30, 0x80, 0xc0]],
    [{ x: 660, y: 280, width: 70, height: 50 }, [0x30, 0xa0, 0x50]],
  ] as const) {
    const before = await measureColorShare(page, clip, color);
    const change = async () => Math.abs((await measureColorShare(page, clip, color)) - before);
    await expect.poll(change, { timeout: 10_000 }).toBeGreaterThan(0.02);
  }
  expect(await measureColorShare(page, { x: 742, y: 214, width: 20, height: 10 }, [0xff, 0xff, 0xff])).toBeGreaterThan(
    0.9,
  );
  await screenshot(page, 'media');
  // The small camera picture shows the man's head too.
  expect(await measureColorShare(page, { x: 950, y: 10, width: 180, height: 180 }, [0xe8, 0xb0, 0x80])).toBeGreaterThan(
    0.01,
  );

  const playing = await page.evaluateHandle(() => media.playMusic('test.wav'));
  await page.mouse.click(500, 300);
  await page.waitForFunction((source) => source.isAudible, playing);

  // A hidden page is silent. Its music goes on when the page is shown again.
  for (const hidden of [true, false]) {
    await page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
    await page.waitForFunction(([source, hidden]) => source.isAudible !== hidden, [playing, hidden] as const);
  }
});
