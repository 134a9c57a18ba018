import type { BrowserContextOptions, Page } from 'playwright-core';
import { inject, onTestFinished } from 'vitest';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';
import { moduleOf, untilShown } from './game';
import { openPage } from './page';

export type World = Awaited<ReturnType<typeof startSandbox>>;

/** Starts a sandbox for a single test, with one warrior. Orders to it disturb no other test. */
export async function startWorld(seed: string): Promise<World> {
  const server = await startSandbox({ resources: await ensureArt(), port: 'any', seed });
  onTestFinished(() => server.close());
  server.sandbox.accounts.find('test')?.roles.push({ name: '青云', job: 0, sex: 0, level: 60 });
  return server;
}

/** Directs every login on this page to that sandbox. */
export const leadLoginsTo = (server: World, page: Page) =>
  page.route(`${inject('sandboxUrl')}GameConfig*`, (route) =>
    route.continue({ url: `${server.url}GameConfig${new URL(route.request().url()).search}` }),
  );

/** Opens a page of the client whose logins lead to that sandbox. */
export async function openGame(server: World, path = '', options: BrowserContextOptions = {}) {
  const page = await openPage('about:blank', options);
  await leadLoginsTo(server, page);
  await page.goto(`${inject('pageUrl')}${path}`);
  return page;
}

/** Opens a page that enters the world at once, without the login screen. */
export async function enterWorld(server: World, query = '', options: BrowserContextOptions = {}) {
  const page = await openGame(server, `dev/?page=world${query}`, options);
  const roles = await moduleOf<typeof import('../../src/world/actors/object-role')>(page, 'world/actors/object-role');
  const config = await moduleOf<typeof import('../../src/defs/config')>(page, 'defs/config');
  await page.waitForFunction(
    ({ roles, config }) => roles.ObjectRole.own && !config.Config.Actionlock,
    { roles, config },
    { timeout: 0 },
  );
  await untilShown(page, '!Canvas/mask');
  return page;
}
