import { beforeEach, expect, test } from 'vitest';
import { townspeople } from '../../sandbox/npc/townspeople.data';
import { click, importGameModule, waitUntilShown } from './game';
import { screenshot } from './page';
import { enterWorld, startTestServer, type TestServer } from './world';

/** Timeout in milliseconds, for a busy machine. */
const PATIENCE = 150_000;
const MAP = 'Canvas/UIBox/MiniMapWin';

let server: TestServer;
beforeEach(async () => {
  server = await startTestServer('maps');
});

test.each(['', '&alternate'])(
  'the player walks to an NPC chosen on the big map and talks to it (layout "%s")',
  async (query) => {
    const page = await enterWorld(server, query, { viewport: { width: 568, height: 300 } });
    await click(page, 'Canvas/UIMain/MainTopMiniMap/miniMapNode/btn_map');
    await click(page, `${MAP}/list/content/MiniMapNpcListItem`);
    await screenshot(page, `maps${query.replace('&', '-')}`);
    await click(page, `${MAP}/btn_go`);
    await waitUntilShown(page, 'Canvas/UIBox/publicLayoutNode/NewNpcWin');
    const roles = await importGameModule<typeof import('../../src/world/actors/object-role')>(
      page,
      'world/actors/object-role',
    );
    const { x = 0, y = 0 } = (await roles.evaluate(({ ObjectRole }) => ObjectRole.own?.grid)) ?? {};
    const [person] = townspeople;
    expect(Math.max(Math.abs(x - (person?.x ?? 0)), Math.abs(y - (person?.y ?? 0)))).toBe(1);
  },
  PATIENCE,
);
