import type { BrowserContextOptions, Page } from 'playwright-core';
import { inject, onTestFinished } from 'vitest';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';
import { importGameModule, waitUntilShown } from './game';
import { openPage } from './page';

export type TestServer = Awaited<ReturnType<typeof startSandbox>>;

/** Starts a sandbox for a single test, with one warrior. Orders to it disturb no other test. */
export async function startTestServer(seed: string): Promise<TestServer> {
  const server = await startSandbox({ resources: await ensureArt(), port: 'any', seed });
  onTestFinished(() => server.close());
  server.sandbox.accounts.find('test')?.roles.push({ name: '青云', job: 0, sex: 0, level: 60 });
  return server;
}

/** Directs every login on this page to that sandbox. The client asks `GameConfig` where to log in. */
export const redirectLogins = (server: TestServer, page: Page) =>
  page.route(`${inject('sandboxUrl')}GameConfig*`, (route) =>
    route.continue({ url: `${server.url}GameConfig${new URL(route.request().url()).search}` }),
  );

/** Opens a page of the client whose logins lead to that sandbox. */
export async function openGame(server: TestServer, path = '', options: BrowserContextOptions = {}) {
  const page = await openPage('about:blank', options);
  await redirectLogins(server, page);
  await page.goto(`${inject('pageUrl')}${path}`);
  return page;
}

/** Opens a page that enters the world at once, without the login screen. */
export async function enterWorld(server: TestServer, query = '', options: BrowserContextOptions = {}) {
  const page = await openGame(server, `dev/?page=world${query}`, options);
  const roles = await importGameModule<typeof import('../../src/world/actors/object-role')>(
    page,
    'world/actors/object-role',
  );
  const config = await importGameModule<typeof import('../../src/defs/config')>(page, 'defs/config');
  await page.waitForFunction(
    ({ roles, config }) => roles.ObjectRole.own && !config.Config.Actionlock,
    { roles, config },
    { timeout: 0 },
  );
  await waitUntilShown(page, '!Canvas/mask');
  return page;
}
