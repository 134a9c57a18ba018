import { beforeEach, test } from 'vitest';
import { applyOrders } from '../../sandbox/control';
import { CM } from '../../src/defs/ids';
import { createPointer, importGameModule } from './game';
import { screenshot } from './page';
import { enterWorld, startTestServer, type TestServer } from './world';

/** Timeout in milliseconds, for a busy machine. */
const PATIENCE = 150_000;
const ENDLESS = { timeout: 0 };

let server: TestServer;
beforeEach(async () => {
  server = await startTestServer('fight');
});

test(
  'a player kills a monster by double tap, and revives after being killed',
  async () => {
    const page = await enterWorld(server);
    const press = await createPointer(page);
    const list = await importGameModule<typeof import('../../src/world/registry/object-list')>(
      page,
      'world/registry/object-list',
    );
    const roles = await importGameModule<typeof import('../../src/world/actors/object-role')>(
      page,
      'world/actors/object-role',
    );
    const config = await importGameModule<typeof import('../../src/defs/config')>(page, 'defs/config');
    const ask = await importGameModule<typeof import('../../src/net/send')>(page, 'net/send');
    const messages = await importGameModule<typeof import('../../src/net/message')>(page, 'net/message');

    applyOrders(server.sandbox, { place: { map: 'cave' }, peace: true, hunt: { kind: 'skeleton', count: 4 } });
    const state = () =>
      roles.evaluate(({ ObjectRole }, { Config }) => [ObjectRole.own?.m_Abil.Exp ?? 0, Config.attackerID], config);
    // Repeats the double tap, since the monster can walk away from under the finger, or behind a wall.
    for (let [won, target] = await state(); !won; [won, target] = await state()) {
      const breast = await list.evaluate(({ object_list }) => {
        const isSeen = ({ fl_name, node }: (typeof object_list)[number]) =>
          fl_name && Math.abs(node.toWorld().x - window.innerWidth / 2) < 250;
        const prey = object_list.find((one) => one.labels?.text === '骷髅兵' && !one.is_die && isSeen(one));
        const place = prey?.node.toWorld({ x: 0, y: 30 });
        return place && { x: place.x, y: window.innerHeight - place.y };
      });
      if (breast && !target) await Promise.all([press(breast), press(breast)]);
      await page.waitForTimeout(400);
    }
    await screenshot(page, 'fight');

    applyOrders(server.sandbox, { peace: false, hunt: { kind: 'chief', count: 3 }, hurt: { power: 940 } });
    await page.waitForFunction(({ Config }) => Config.roledielock, config, ENDLESS);
    await screenshot(page, 'fight-lost');
    applyOrders(server.sandbox, { peace: true });
    await ask.evaluate(({ send }, [{ packet }, ident]) => send(packet(ident, { text: '@原地复活' })), [
      messages,
      CM.MERCHANTDLGSELECT,
    ] as const);
    await page.waitForFunction(({ Config }) => !Config.roledielock, config, ENDLESS);
  },
  PATIENCE,
);
