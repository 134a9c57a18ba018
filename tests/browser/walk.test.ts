import type { Page } from 'playwright-core';
import { beforeEach, test } from 'vitest';
import { applyOrders } from '../../sandbox/control';
import { SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import { importGameModule } from './game';
import { screenshot } from './page';
import { enterWorld, startTestServer, type TestServer } from './world';

/** Timeout in milliseconds, for a busy machine. */
const PATIENCE = 150_000;
const VIEW = { width: 568, height: 300 };
/** Design units per CSS pixel of the window. */
const SHRUNK = 2;
const DESKTOP_SCALE = 0.7;

let server: TestServer;
beforeEach(async () => {
  server = await startTestServer('walk');
});

/** Enters the world on a slow connection. The server refuses every fifth step. */
async function enter(query: string, map: string, x: number, y: number) {
  const page = await enterWorld(server, query, { viewport: VIEW });
  const player = await playerOf(page);
  applyOrders(server.sandbox, {
    place: { map, x, y },
    delay: 150,
    peace: true,
    refuse: { ident: ['WALK', 'RUN'], every: 5 },
  });
  await player.reaches(map, x, y);
  return { page, player };
}

async function playerOf(page: Page) {
  const roles = await importGameModule<typeof import('../../src/world/actors/object-role')>(
    page,
    'world/actors/object-role',
  );
  const maps = await importGameModule<typeof import('../../src/world/map/a-start')>(page, 'world/map/a-start');
  const control = await importGameModule<typeof import('../../src/play/player-control')>(page, 'play/player-control');
  const films = await importGameModule<typeof import('../../src/res/animation/animation-module')>(
    page,
    'res/animation/animation-module',
  );
  const config = await importGameModule<typeof import('../../src/defs/config')>(page, 'defs/config');
  return {
    /** Waits until the player stands on this cell and may act again. */
    reaches: (map: string, x: number, y: number) =>
      page.waitForFunction(
        ({ roles, maps, config, map, x, y }) => {
          const { grid, cur_state } = roles.ObjectRole.own ?? {};
          const isThere = maps.AStart.cur_id === map && !config.Config.Actionlock;
          return isThere && grid?.x === x && grid.y === y && cur_state === 1;
        },
        { roles, maps, config, map, x, y },
        { timeout: 0 },
      ),
    /** Waits until the own actor is walking although the server hasn't answered yet. */
    setsOut: () =>
      page.waitForFunction(
        ({ roles, control }) => roles.ObjectRole.own?.is_moveing && !control.Objectcontrol.move_call_result,
        { roles, control },
        { timeout: 0 },
      ),
    /** Waits until the player is so many cells away from where he is now, in this direction. */
    comesFar: async (cells: number, dx: number, dy: number) => {
      const from = await roles.evaluate(({ ObjectRole }) => ({ ...ObjectRole.own?.grid }));
      await page.waitForFunction(
        ({ roles, from, cells, dx, dy }) => {
          const { x = 0, y = 0 } = roles.ObjectRole.own?.grid ?? {};
          return (x - (from.x ?? 0)) * dx + (y - (from.y ?? 0)) * dy >= cells;
        },
        { roles, from, cells, dx, dy },
        { timeout: 0 },
      );
    },
    /** Waits until an animation of this name is playing and has its pictures. */
    shows: (name: string) =>
      page.waitForFunction(
        ({ films, name }) => films.Animationmodule.ani_list.some((film) => film.name === name && film.currentClip),
        { films, name },
        { timeout: 0 },
      ),
    id: () => config.evaluate(({ Config }) => Config.playerID),
  };
}

/** Where the middle of a cell is in the window. The cell is counted from the player's own. */
const cellAt = (dx: number, dy: number, scale = 1) =>
  [VIEW.width / 2 + (48 * dx * scale) / SHRUNK, VIEW.height / 2 + (32 * dy * scale) / SHRUNK] as const;

test(
  'the player walks by tap, by joystick and automatically, even if some steps are refused',
  async () => {
    const { page, player } = await enter('', 'town', 72, 14);
    // Both last only a moment, so the test waits for them before it clicks.
    const seen = [player.shows('mousefloor'), player.setsOut()];
    await page.mouse.click(...cellAt(2, -3));
    await Promise.all(seen);
    await player.reaches('cave', 26, 26);
    await page.mouse.click(...cellAt(0, 1));
    await player.reaches('town', 73, 13);

    applyOrders(server.sandbox, { place: { map: 'town', x: 50, y: 44 } });
    await player.reaches('town', 50, 44);
    await page.mouse.move(60, 205);
    await page.mouse.down();
    await page.mouse.move(20, 205);
    await player.setsOut();
    await player.comesFar(4, -1, 0);
    await screenshot(page, 'walk-joystick');
    await page.mouse.up();

    const goal = packet(SM.AUTOGOTOXY, { record: await player.id(), param: 58, tag: 44 });
    for (const one of server.sandbox.players.values()) one.send(goal);
    await player.shows('moveing');
    await screenshot(page, 'walk-dots');
    await player.reaches('town', 58, 44);
  },
  PATIENCE,
);

test(
  'holding the right mouse button makes the player run towards the mouse',
  async () => {
    const { page, player } = await enter('&desktop', 'cave', 26, 22);
    for (const [dx, dy] of [
      [-1, 0],
      [1, 0],
      [0, -1],
      [0, 1],
    ] as const) {
      await page.mouse.move(...cellAt(4 * dx, 4 * dy, DESKTOP_SCALE));
      // The next wall can be only two cells away.
      const isThere = player.comesFar(2, dx, dy);
      await page.mouse.down({ button: 'right' });
      await isThere;
      await page.mouse.up({ button: 'right' });
    }
    await screenshot(page, 'walk-mouse');
  },
  PATIENCE,
);
