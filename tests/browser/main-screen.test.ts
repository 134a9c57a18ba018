import { expect, test } from 'vitest';
import { importGameModule, waitUntilShown } from './game';
import { openPage, screenshot } from './page';

/** Timeout in milliseconds, for a busy machine. */
const PATIENCE = 150_000;
const SERVER_BUTTONS = 15;
/** These may lie over others: buff signs on a portrait's corner, and names in the chat, which scroll out of view. */
const ELSEWHERE = ['btn_selfbuff', 'btn_tarbuff', 'link'];
const SCREENS = { phone: [844, 390], tablet: [800, 600], window: [1136, 600], monitor: [1920, 1080] } as const;

/** Lists the visible buttons of the main screen that overlap each other or are cut off. */
const faultsOf = async (page: Awaited<ReturnType<typeof openPage>>) => {
  const engine = await importGameModule<typeof import('../../src/engine/tree/director')>(page, 'engine/tree/director');
  const buttons = await importGameModule<typeof import('../../src/engine/controls/button')>(
    page,
    'engine/controls/button',
  );
  return engine.evaluate(
    ({ director }, [{ Button }, elsewhere]) => {
      const screen = director.find('Canvas/UIMain');
      const { width, height } = director.root;
      const boxes = (screen?.findComponents(Button) ?? [])
        .filter(({ node }) => node.activeInHierarchy && !elsewhere.includes(node.name))
        .map(({ node }) => {
          const { x: left, y: bottom } = node.toWorld({ x: node.left, y: node.bottom });
          const { x: right, y: top } = node.toWorld({ x: node.right, y: node.top });
          return { node, left, bottom, right, top };
        })
        // Buttons of the closed drawer wait beyond the right edge.
        .filter(({ left }) => left < width);
      const isOut = ({ left, bottom, right, top }: (typeof boxes)[0]) =>
        left < 0 || bottom < 0 || right > width + 1 || top > height + 1;
      // Round pictures may touch with their corners.
      const overlap = (a: (typeof boxes)[0], b: (typeof boxes)[0]) =>
        Math.min(a.right, b.right) - Math.max(a.left, b.left) > 4 &&
        Math.min(a.top, b.top) - Math.max(a.bottom, b.bottom) > 4;
      return boxes.flatMap((one, index) => [
        ...(isOut(one) ? [`${one.node.name} is cut off`] : []),
        ...boxes
          .slice(index + 1)
          .filter((other) => !other.node.isChildOf(one.node) && !one.node.isChildOf(other.node) && overlap(one, other))
          .map((other) => `${one.node.name} / ${other.node.name}`),
      ]);
    },
    [buttons, ELSEWHERE] as const,
  );
};

test.each(['', '&desktop', '&alternate', '&desktop&alternate'])(
  'no buttons of the main screen overlap or are cut off, at any window size (layout "%s")',
  async (layout) => {
    const page = await openPage(`dev/?page=world${layout}`);
    await waitUntilShown(page, 'Canvas/UIMain');
    await waitUntilShown(page, '!Canvas/mask');
    const events = await importGameModule<typeof import('../../src/engine/event-bus')>(page, 'engine/event-bus');
    await events.evaluate(({ EventMgr }, SERVER_BUTTONS) => {
      for (const kind of ['red', 'friend', 'team', 'guild']) EventMgr.raiseEvent('REDHINTCHECK', kind);
      EventMgr.raiseEvent('NEW_MAIL_NOTICE', 1);
      EventMgr.raiseEvent('SHOWBONUS', true);
      EventMgr.raiseEvent('show_target_head', true);
      EventMgr.raiseEvent('HEROCALL_OK', [{ ident: 0, record: 0, param: 0, tag: 0, series: 0 }, '60%\\随行侠女']);
      for (let number = 0; number < SERVER_BUTTONS; number++)
        for (const name of ['TOPEFFECT', 'OTHERBTNHANDLER'] as const) EventMgr.raiseEvent(name, [number, 1, 1]);
    }, SERVER_BUTTONS);
    const faults: Record<string, string[]> = {};
    for (const [name, [width, height]] of Object.entries(SCREENS)) {
      await page.setViewportSize({ width, height });
      await page.waitForTimeout(500);
      faults[name] = await faultsOf(page);
      await screenshot(page, `main-screen-${name}${layout}`);
    }
    expect(faults).toEqual({ phone: [], tablet: [], window: [], monitor: [] });
  },
  PATIENCE,
);
