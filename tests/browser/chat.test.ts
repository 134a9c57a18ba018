import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { click, importGameModule, isShown, replaceText } from './game';
import { screenshot } from './page';
import { enterWorld, startTestServer, type TestServer } from './world';

/** Timeout in milliseconds: two pages draw the game at once, perhaps on a busy machine. */
const PATIENCE = 300_000;
const PANE = 'Canvas/UIMain/typeH5/chat_node/Sprite-002/chatContentNode/MainChatItem';
const INPUT = 'Canvas/UIBox/ChatWin/bgNode/ChatInput';
const DESKTOP = 'Canvas/UIMain/typePC/pcBottom/chat/chatContentPCNode/MainChatPCItem';

let server: TestServer;
beforeEach(async () => {
  server = await startTestServer('chat');
});

/** Waits until a view shows a text. Returns the place of the text's last link, in pixels of the page. */
async function linkIn(page: Page, path: string, text: string) {
  const engine = await importGameModule<typeof import('../../src/engine/tree/director')>(page, 'engine/tree/director');
  const texts = await importGameModule<typeof import('../../src/engine/text/rich-text')>(page, 'engine/text/rich-text');
  return engine.evaluate(
    async ({ director }, [{ RichText }, path, text]) => {
      const find = () =>
        director
          .find(path)
          ?.findComponents(RichText)
          .find((one) => one.text.includes(text));
      while (!find()) await new Promise((next) => setTimeout(next, 20));
      const { x = 0, y = 0 } = find()?.node.children.at(-1)?.worldPosition ?? {};
      return { x, y: window.innerHeight - y };
    },
    [texts, path, text] as const,
  );
}

test(
  'players on a phone and on a desktop chat in Chinese and open a linked item',
  async () => {
    const touch = await enterWorld(server);
    const desktop = await enterWorld(server, '&desktop&account=test2&role=焚云子');

    await desktop.keyboard.press('Enter');
    const keys = await desktop.context().newCDPSession(desktop);
    await keys.send('Input.imeSetComposition', { text: 'ni hao', selectionStart: 6, selectionEnd: 6 });
    await desktop.keyboard.press('Enter');
    await keys.send('Input.insertText', { text: '你好，青云' });
    await desktop.keyboard.press('Enter');
    await linkIn(touch, PANE, '焚云子:你好，青云');

    await click(touch, `${PANE}/chatScrollView`);
    await replaceText(touch, `${INPUT}/enditboxBGNode`, '/焚云子 ');
    await click(touch, `${INPUT}/itemBtn`);
    await click(touch, `${INPUT}/itemNode/items/content/item`);
    // The second click lies on the code of the link, which the next letters must not tear.
    await click(touch, `${INPUT}/enditboxBGNode`);
    await click(touch, `${INPUT}/enditboxBGNode`);
    await touch.keyboard.type('怎么样');
    await click(touch, `${INPUT}/sendBtn`);
    // Each new message moves the line up, so a click can miss the link.
    while (!(await isShown(desktop, 'Canvas/UIBox/dragLayer/comparison'))) {
      const { x, y } = await linkIn(desktop, DESKTOP, '小红药怎么样');
      await desktop.mouse.click(x, y, { delay: 50 });
      await desktop.waitForTimeout(1000);
    }
    await screenshot(touch, 'chat');
    await screenshot(desktop, 'chat-desktop');
    expect(await desktop.evaluate(() => document.activeElement?.tagName)).toBe('BODY');
  },
  PATIENCE,
);
