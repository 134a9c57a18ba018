import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { ControlsPage } from '../../dev/controls';
import { createPointer, importGameModule } from './game';
import { measureColorShare, openPage, screenshot } from './page';

declare const controls: ControlsPage;

/** The page is small, since drawing without a graphics card takes most of the time. */
const SMALL = { viewport: { width: 568, height: 300 } };

const open = async (options: Parameters<typeof openPage>[1] = SMALL) => {
  const page = await openPage('dev/?page=controls', options);
  await page.waitForFunction(() => 'controls' in globalThis && controls.isReady());
  return page;
};
const place = (page: Page, path: string) => page.evaluate((path) => controls.locateNode(path), path);
const value = (page: Page, key: Parameters<ControlsPage['readValue']>[0]) =>
  page.evaluate((key) => controls.readValue(key), key);
const state = (page: Page, text: string) => page.waitForFunction((text) => controls.statusText() === text, text);

async function tap(page: Page, path: string) {
  const { x, y } = await place(page, path);
  await page.mouse.click(x, y);
}

async function drag(page: Page, path: string, dx: number, dy: number) {
  const { x, y } = await place(page, path);
  const press = await createPointer(page);
  await press({ x, y }, ...[0.25, 0.5, 0.75, 1].map((part) => ({ x: x + dx * part, y: y + dy * part })));
}

test.each([
  ['at pixel ratio 1', 'ratio-1', { viewport: { width: 1136, height: 600 } }],
  ['at pixel ratio 2', 'ratio-2', { viewport: { width: 852, height: 450 }, deviceScaleFactor: 2 }],
  ['in a large window', 'large', { viewport: { width: 1420, height: 750 } }],
])('a person can use every control %s', async (_case, name, options) => {
  const page = await open(options);
  await tap(page, 'widgets/attack');
  await state(page, '按下 attack');
  await tap(page, 'widgets/locked');
  await tap(page, 'widgets/tabs/mage');
  await state(page, '选择 mage');
  await tap(page, 'widgets/sound');
  await state(page, '音效 关');
  await drag(page, 'widgets/volume/Handle', 60, 0);
  expect(await value(page, 'volume')).toBeGreaterThan(0.5);

  await drag(page, 'lists/ranks', 0, -150);
  const dragged = Number(await value(page, 'ranks'));
  expect(dragged).toBeGreaterThan(80);
  // The fling goes on after the finger has left.
  await page.waitForFunction((from) => Number(controls.readValue('ranks')) > from + 20, dragged);
  // The list can stop anywhere, but one of these two places lies on a row, not between two rows.
  const { x, y } = await place(page, 'lists/ranks');
  for (const lower of [0, 10]) await page.mouse.click(x, y + lower);
  await page.waitForFunction(() => controls.statusText().startsWith('名次 '));
  await tap(page, 'lists/next');
  await state(page, '按下 next');

  const before = Number(await value(page, 'window'));
  await drag(page, 'widgets/field/window/title', -50, 10);
  expect(Number(await value(page, 'window'))).toBeLessThan(before - 20);
  const [first, third] = [await place(page, 'widgets/bag/ruby'), await place(page, 'widgets/bag/sapphire')];
  await drag(page, 'widgets/bag/ruby', third.x - first.x, 0);
  await state(page, '放到第 3 格');
  await tap(page, 'widgets/field/below');
  await state(page, '按下 below');
  await screenshot(page, `controls-${name}`);
});

test('Enter does not close an edit box while Chinese text is being composed in it', async () => {
  const page = await open();
  const keyboard = await page.context().newCDPSession(page);
  const compose = async (keys: string) => {
    const steps = Array.from(keys, (_, i) => i + 1);
    await Promise.all(
      steps.map((end) =>
        keyboard.send('Input.imeSetComposition', { text: keys.slice(0, end), selectionStart: end, selectionEnd: end }),
      ),
    );
  };
  await tap(page, 'texts/nick');
  await compose('tulong');
  await page.keyboard.press('Enter');
  expect([await value(page, 'nick'), await page.locator('input').count()]).toEqual(['', 1]);
  await keyboard.send('Input.insertText', { text: '斩浪勇士' });
  await state(page, '输入 斩浪勇士');
  await screenshot(page, 'controls-typing');
  await compose('wudi');
  await keyboard.send('Input.insertText', { text: '天下无敌' });
  // Seven characters are allowed.
  await state(page, '输入 斩浪勇士天下无');
  // In Safari the Enter that confirms a word follows its end.
  await page
    .locator('input')
    .evaluate((field) => field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', keyCode: 229 })));
  expect(await page.locator('input').count()).toBe(1);
  await page.keyboard.press('Enter');
  await state(page, '完成 斩浪勇士天下无');
  expect(await page.locator('input').count()).toBe(0);

  await tap(page, 'texts/count');
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('1x9');
  // Types two digits in the middle of the text, the first one in full width.
  await page.keyboard.press('ArrowLeft');
  await compose('２');
  await keyboard.send('Input.insertText', { text: '２' });
  await page.keyboard.type('3');
  await tap(page, 'widgets/attack');
  expect([await value(page, 'count'), await page.locator('input').count()]).toEqual(['1239', 0]);
});

test('a node that covers the end of an edit box can be pressed while the player types', async () => {
  const page = await open();
  await tap(page, 'texts/nick');
  await page.keyboard.type('ab');
  const nodes = await importGameModule<typeof import('../../src/engine/tree/node')>(page, 'engine/tree/node');
  const tree = await importGameModule<typeof import('../../src/engine/tree/director')>(page, 'engine/tree/director');
  const question = await nodes.evaluateHandle(({ Node }, { director }) => {
    const box = director.find('Canvas/texts/nick');
    const node = director.root.addChild(new Node('question'));
    node.setSize(60, 60);
    if (box) node.worldPosition = box.toWorld({ x: box.right, y: 0 });
    node.on('touch-start', () => node.destroy());
    return node;
  }, tree);
  const { x, y, width, height } = (await page.locator('input').boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const end = { x: x + width - 5, y: y + height / 2 };
  await page.waitForFunction(({ x, y }) => document.elementFromPoint(x, y)?.tagName === 'CANVAS', end);
  await page.keyboard.type('c');
  await page.mouse.click(end.x, end.y);
  expect([await question.evaluate(({ isValid }) => isValid), await value(page, 'nick')]).toEqual([false, 'abc']);
});

test('after a lost WebGL context is restored, the page shows the same picture as before', async () => {
  const page = await open();
  const { x, y } = await place(page, 'widgets/attack');
  await page.mouse.move(x, y);
  for (const button of ['left', 'right'] as const) await page.mouse.down({ button });
  await page.mouse.up({ button: 'left' });
  await state(page, '按下 attack');
  await page.mouse.up({ button: 'right' });

  const frames = () => page.evaluate(() => controls.waitFrames(3));
  const loseCard = (name = '') =>
    page.evaluate(async (name) => {
      const card = document.querySelector('canvas')?.getContext('webgl2');
      const cable = card?.getExtension('WEBGL_lose_context');
      cable?.loseContext();
      if (name) controls.addTag(name);
      await controls.waitFrames(2);
      cable?.restoreContext();
      while (card?.isContextLost()) await controls.waitFrames(1);
      await controls.waitFrames(3);
    }, name);
  await page.evaluate(() => controls.addGems(40));
  await frames();
  const before = await page.screenshot();
  await loseCard();
  expect(before.equals(await page.screenshot())).toBe(true);

  // Adds the page's first tag while the card is lost.
  await loseCard('青云');
  const tag = await place(page, 'tag');
  await screenshot(page, 'controls-card');
  const clip = { x: tag.x - 30, y: tag.y - 15, width: 60, height: 30 };
  expect(await measureColorShare(page, clip, [255, 255, 255])).toBeGreaterThan(0.1);
});

test('a drag ends if the mouse button was released outside the page', async () => {
  const page = await open();
  const session = await page.context().newCDPSession(page);
  const { x, y } = await place(page, 'widgets/field/window/title');
  const mouse = (type: 'mousePressed' | 'mouseMoved' | 'mouseReleased', button: 'none' | 'left' | 'back', way = 0) =>
    session.send('Input.dispatchMouseEvent', { type, x: x - way, y, button, clickCount: 1 });
  await mouse('mousePressed', 'back');
  await mouse('mouseReleased', 'back');
  await page.waitForTimeout(500);
  const before = await value(page, 'window');
  await mouse('mousePressed', 'left');
  await mouse('mouseMoved', 'none', 50);
  expect(await value(page, 'window')).toBe(before);
});

test('the renderer does not search the node tree at every pointer event', async () => {
  const page = await open();
  await page.mouse.move(200, 100);
  const tree = await importGameModule<typeof import('../../src/engine/tree/director')>(page, 'engine/tree/director');
  const looks = await tree.evaluateHandle(({ director }) => {
    const looks: string[] = [];
    const get = () => looks.push('root') > 0;
    Object.defineProperty(director.root.view, 'interactiveChildren', { get });
    return looks;
  });
  await page.mouse.move(240, 120, { steps: 3 });
  await page.mouse.click(240, 120);
  expect(await looks.jsonValue()).toEqual([]);
});

test('releasing a key is noticed even while the player types in an edit box', async () => {
  const page = await open({ viewport: { width: 1136, height: 600 } });
  const { x, y } = await place(page, 'widgets/field/map');
  const clip = { x: x - 50, y: y - 25, width: 100, height: 50 };
  expect(await measureColorShare(page, clip, [0xd8, 0x40, 0x38])).toBeGreaterThan(0.003);

  const input = await importGameModule<typeof import('../../src/engine/controls/input')>(page, 'engine/controls/input');
  const keys = await input.evaluateHandle(({ input }) => {
    const heard: string[] = [];
    for (const kind of ['key-down', 'key-up'] as const) input.on(kind, ({ key }) => heard.push(`${kind} ${key}`));
    return heard;
  });
  await page.keyboard.down('Shift');
  await tap(page, 'texts/nick');
  await page.keyboard.up('Shift');
  await page.keyboard.press('b');
  expect(await keys.jsonValue()).toEqual(['key-down Shift', 'key-up Shift', 'key-up b']);
});

test('the resolution of the canvas follows the pixel ratio of the monitor', async () => {
  const page = await open();
  const emulation = await page.context().newCDPSession(page);
  const metrics = { width: 568, height: 300, deviceScaleFactor: 2, mobile: false };
  await emulation.send('Emulation.setDeviceMetricsOverride', metrics);
  await page.waitForFunction(() => document.querySelector('canvas')?.width === 1136);
});

test('the game fits a phone screen, also with the on-screen keyboard and after a rotation', async () => {
  const page = await open({ viewport: { width: 740, height: 500 }, hasTouch: true, isMobile: true });
  const sides = [await place(page, 'texts/nick'), await place(page, 'lists/ranks')];
  for (const { x } of sides) expect(x > 0 && x < 740).toBe(true);

  const height = () => page.locator('canvas').evaluate((canvas) => canvas.clientHeight);
  await tap(page, 'texts/nick');
  // The on-screen keyboard takes half of the window.
  await page.setViewportSize({ width: 740, height: 250 });
  await page.waitForFunction(() => innerHeight === 250);
  expect(await height()).toBe(500);
  // However the page is scrolled, the game covers it down to the keyboard.
  const lowest = () => document.elementFromPoint(700, innerHeight - 5)?.tagName;
  expect(await page.evaluate(lowest)).toBe('CANVAS');
  await page.evaluate(() => scrollTo(0, 250));
  expect(await page.evaluate(lowest)).toBe('CANVAS');
  // Closing the keyboard moves the page, so the edit box keeps it open until the finger is lifted.
  const finger = await page.context().newCDPSession(page);
  const { x, y } = await place(page, 'lists/next');
  const press = async () => {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y: y - 250 }] });
    const during = await page.locator('input').count();
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    return [during, await page.locator('input').count()];
  };
  expect(await press()).toEqual([1, 0]);
  // The button's event comes after the event for the end of the typing.
  await state(page, '按下 next');
  // An edit box that the press itself has opened stays open.
  const tree = await importGameModule<typeof import('../../src/engine/tree/director')>(page, 'engine/tree/director');
  const boxes = await importGameModule<typeof import('../../src/engine/controls/edit-box')>(
    page,
    'engine/controls/edit-box',
  );
  await tree.evaluate(({ director }, { EditBox }) => {
    const [box] = director.root.findComponents(EditBox);
    director.find('Canvas/lists/next')?.on('touch-start', () => box?.focus());
  }, boxes);
  expect(await press()).toEqual([1, 1]);

  await page.setViewportSize({ width: 740, height: 450 });
  await page.waitForFunction(() => document.querySelector('canvas')?.clientHeight === 450);

  const sign = page.getByText('请将手机横过来');
  expect(await sign.isVisible()).toBe(false);
  await page.setViewportSize({ width: 400, height: 800 });
  await sign.waitFor({ state: 'visible' });

  // When some phones are turned, the resize event comes before the window has its new size.
  await page.evaluate(() => {
    const { innerWidth, innerHeight } = Object.getOwnPropertyDescriptors(window);
    const former = { value: window.innerWidth, configurable: true };
    Object.defineProperties(window, { innerWidth: former, innerHeight: { ...former, value: window.innerHeight } });
    // Sets both sizes at once, or a frame could run in between.
    addEventListener('resize', () =>
      setTimeout(() => Object.defineProperties(window, { innerWidth, innerHeight }), 100),
    );
  });
  await page.setViewportSize({ width: 740, height: 400 });
  await page.waitForFunction(() => document.querySelector('canvas')?.clientHeight === 400);
});
