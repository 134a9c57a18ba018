import { beforeEach, expect, test, vi } from 'vitest';
import { applyOrders } from '../../sandbox/control';
import type { ItemSlot } from '../../src/defs/records/item';
import {
  ALERT_PATH,
  click,
  createPointer,
  findCenter,
  importGameModule,
  isShown,
  type Place,
  waitUntilShown,
} from './game';
import { screenshot } from './page';
import { enterWorld, startTestServer, type TestServer } from './world';

const PATIENCE = 150_000;
const VIEW = { width: 568, height: 300 };
const BAG = 'Canvas/UIBox/BagWin/itemsLayout';
const BUTTONS = 'Canvas/UIBox/BagWin/customBtns';
const STORE = 'Canvas/UIBox/warehouseBg/itemContainer';

let server: TestServer;
beforeEach(async () => {
  server = await startTestServer('items');
});

const belongings = () => {
  const own = server.sandbox.accounts.find('test')?.roles.find(({ parts }) => parts)?.parts?.items;
  if (!own) throw new Error('he owns nothing');
  return own;
};

test.each([
  ['the mouse', '&desktop', false],
  ['a finger', '', true],
])(
  'items can be moved, worn, stored and dropped with %s although some requests are refused',
  async (_name, query, isFinger) => {
    const page = await enterWorld(server, query, { viewport: VIEW, hasTouch: isFinger });
    const press = await createPointer(page, isFinger);
    const config = await importGameModule<typeof import('../../src/defs/config')>(page, 'defs/config');
    await config.evaluate(({ Config }) => void Config.MainScene?.open('BagWin'));

    const lists = () =>
      config.evaluate(({ Config }) => {
        const read = (list: readonly ItemSlot[]) => list.map((one) => one && { id: one.MakeIndex, name: one.s.Name });
        return {
          bag: read(Config.g_BagItemsList),
          warehouse: read(Config.g_StoreItemList),
          worn: read(Config.g_UserItemList),
        };
      });
    const ids = (list: readonly ({ id: number } | null)[]) => list.flatMap((one) => one?.id ?? []).sort();
    /** Waits until client and server have the same items. */
    const agree = () =>
      vi.waitFor(
        async () => {
          const mine = await lists();
          const { bag, warehouse, worn } = belongings();
          expect([mine.bag, mine.warehouse, mine.worn].map(ids)).toEqual(
            [bag, warehouse, Object.values(worn)].map(ids),
          );
        },
        { timeout: 10_000, interval: 100 },
      );
    const placeIn = async (list: 'bag' | 'warehouse', name: string) =>
      (await lists())[list].findIndex((one) => (name ? one?.name === name : one === null));
    const cell = async (list: 'bag' | 'warehouse', name: string) =>
      findCenter(page, `${list === 'bag' ? BAG : STORE}/${await placeIn(list, name)}`);
    const drag = async (from: Place, to: Place) => press(from, { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }, to);
    /** Repeats an action until the server grants it. Closes the notices about refusals. */
    const insist = async (deed: () => Promise<unknown>, isDone: () => boolean) => {
      do {
        await deed();
        await agree();
        if (await isShown(page, ALERT_PATH)) await click(page, `${ALERT_PATH}/sure`);
      } while (!isDone());
    };
    const has = (list: { name: string }[], name: string) => list.some((one) => one.name === name);

    applyOrders(server.sandbox, { peace: true });
    await click(page, `${BUTTONS}/仓库`);
    await waitUntilShown(page, STORE);
    await agree();
    applyOrders(server.sandbox, { refuse: { every: 2 } });

    const last = await findCenter(page, `${BAG}/45`);
    const first = (await lists()).bag[0];
    await drag(await findCenter(page, `${BAG}/0`), last);
    expect((await lists()).bag[45]).toEqual(first);

    /** Opens or closes the warehouse. While it is open, a double click stores an item instead of putting it on. */
    const showWarehouse = (on: boolean) =>
      config.evaluate(({ Config }, on) => {
        if (on) Config.MainScene?.open('warehouseBg');
        else Config.MainScene?.closeWindow('warehouseBg');
      }, on);
    await showWarehouse(false);
    const ring = '翡翠戒指';
    await insist(
      async () => {
        const place = await cell('bag', ring);
        await Promise.all([press(place), press(place)]);
      },
      () => has(Object.values(belongings().worn), ring),
    );
    // If the taps were too slow for a double tap, they have opened the ring's card. A press on an empty slot closes it.
    await press(await cell('bag', ''));
    await waitUntilShown(page, '!Canvas/UIBox/comparison');
    await showWarehouse(true);
    await waitUntilShown(page, `${STORE}/0`);
    const knife = '赤炎刀';
    // The first page of the warehouse is full, so an item has to leave it first.
    const stored = belongings().warehouse[0]?.name ?? '';
    await insist(
      async () => drag(await cell('warehouse', stored), await cell('bag', '')),
      () => has(belongings().bag, stored),
    );
    await insist(
      async () => drag(await cell('bag', knife), await cell('warehouse', '')),
      () => has(belongings().warehouse, knife),
    );
    await screenshot(page, `items-${isFinger ? 'finger' : 'mouse'}`);
    await insist(
      async () => drag(await cell('warehouse', knife), await cell('bag', '')),
      () => has(belongings().bag, knife),
    );
    await insist(
      async () => {
        await drag(await cell('bag', knife), { x: VIEW.width - 4, y: 4 });
        await click(page, `${ALERT_PATH}/sure`);
      },
      () => !has(belongings().bag, knife),
    );
    const order = () => belongings().bag.map(({ name }) => name);
    const before = `${order()}`;
    await insist(
      () => click(page, `${BUTTONS}/整理`),
      () => `${order()}` !== before,
    );
    await vi.waitFor(async () => expect((await lists()).bag.flatMap((one) => one?.name ?? [])).toEqual(order()));
  },
  PATIENCE,
);
