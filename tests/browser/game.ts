import type { Frame, JSHandle, Page } from 'playwright-core';

/** The running game's own instance of a module. */
export const importGameModule = <M>(page: Page | Frame, path: string) =>
  // A string, since the test runner would rewrite a real import.
  page.evaluateHandle(`import('/src/${path}.ts')`) as Promise<JSHandle<M>>;

const importDirector = (page: Page | Frame) =>
  importGameModule<typeof import('../../src/engine/tree/director')>(page, 'engine/tree/director');

/** Waits until a node of the running scene is shown, or, with "!" before its path, until it is not. */
export const waitUntilShown = async (page: Page | Frame, path: string) =>
  (await importDirector(page)).evaluate(async ({ director }, wanted) => {
    const isHidden = wanted.startsWith('!');
    const isShown = () => director.find(wanted.replace('!', ''))?.activeInHierarchy ?? false;
    while (isShown() === isHidden) await new Promise((next) => setTimeout(next, 20));
  }, path);

export const isShown = async (page: Page | Frame, path: string) =>
  (await importDirector(page)).evaluate(({ director }, path) => director.find(path)?.activeInHierarchy ?? false, path);

/** The texts at and below a node. */
export async function readTexts(page: Page | Frame, path: string) {
  const labels = await importGameModule<typeof import('../../src/engine/text/label')>(page, 'engine/text/label');
  return (await importDirector(page)).evaluate(
    ({ director }, [{ Label }, wanted]) =>
      (director.find(wanted)?.findComponents(Label) ?? []).map((label) => label.text),
    [labels, path] as const,
  );
}

/** The middle of a node, in pixels of the page. */
export const findCenter = async (page: Page | Frame, path: string) =>
  (await importDirector(page)).evaluate(({ director }, wanted) => {
    const node = director.find(wanted);
    if (!node) throw new Error(`${wanted} has gone`);
    const { x, y } = node.toWorld({ x: (node.left + node.right) / 2, y: (node.bottom + node.top) / 2 });
    const scale = window.innerHeight / director.root.height;
    return { x: x * scale, y: window.innerHeight - y * scale };
  }, path);

/** Where the last click was, in pixels of the page. */
let lastClick = { x: 0, y: 0 };

/** Clicks in the middle of a node, as a person would. */
export async function click(page: Page | Frame, path: string) {
  await waitUntilShown(page, path);
  const { x, y } = await findCenter(page, path);
  // A button that has just appeared under the mouse ignores a quick second click.
  if (Math.hypot(x - lastClick.x, y - lastClick.y) < 30) await page.waitForTimeout(450);
  // The node may have moved meanwhile.
  const place = await findCenter(page, path);
  lastClick = place;
  const isFrame = 'frameElement' in page;
  const frameBox = isFrame ? await (await page.frameElement()).boundingBox() : null;
  const { x: left, y: top } = frameBox ?? { x: 0, y: 0 };
  const { mouse } = isFrame ? page.page() : page;
  await mouse.click(left + place.x, top + place.y, { delay: 50 });
}

export type Place = { x: number; y: number };

/**
 * Returns a function that presses, moves and releases the mouse or a finger. It sends all events at once: if it waited
 * for each one, the pointer would stand still in between on a slow machine.
 */
export async function createPointer(page: Page, isFinger = false) {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Place[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints });
  const mouse = (type: 'mousePressed' | 'mouseMoved' | 'mouseReleased', place: Place, buttons = 1) =>
    session.send('Input.dispatchMouseEvent', { type, ...place, button: 'left', buttons, clickCount: 1 });
  return (from: Place, ...way: Place[]) =>
    Promise.all(
      isFinger
        ? [touch('touchStart', from), ...way.map((place) => touch('touchMove', place)), touch('touchEnd')]
        : [
            mouse('mousePressed', from),
            ...way.map((place) => mouse('mouseMoved', place)),
            mouse('mouseReleased', way.at(-1) ?? from, 0),
          ],
    );
}

/** Replaces the text of an edit box. */
export async function replaceText(page: Page, path: string, text: string) {
  await click(page, path);
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type(text);
}

export const ALERT_PATH = 'Canvas/UIBox/alert';

/** Waits for the next notice, closes it and returns its text. */
export async function readNotice(page: Page) {
  await waitUntilShown(page, `${ALERT_PATH}/content`);
  const [text] = await readTexts(page, `${ALERT_PATH}/content`);
  await click(page, `${ALERT_PATH}/sure`);
  await waitUntilShown(page, `!${ALERT_PATH}`);
  return text;
}
