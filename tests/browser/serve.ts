import { createServer } from 'vite';
import type { TestProject } from 'vitest/node';
import { ensureArt } from '../../sandbox/art/build';
import { startSandbox } from '../../sandbox/main';

declare module 'vitest' {
  export interface ProvidedContext {
    /** Where the page is served; ends with a slash. */
    pageUrl: string;
    /** Address of the sandbox's web server, where the client also asks for the addresses of the gates. */
    sandboxUrl: string;
  }
}

/** The servers that all browser tests share, each on a free port. */
export default async function serve(project: TestProject) {
  const sandbox = await startSandbox({ resources: await ensureArt(), port: 'any' });
  const sandboxUrl = `http://127.0.0.1:${sandbox.ports.http}/`;
  process.env['VITE_RESOURCE_URL'] = sandboxUrl;
  // Some tests embed the game in a page of the sandbox's web server.
  process.env['VITE_PARENT_ORIGIN'] = new URL(sandboxUrl).origin;
  const page = await createServer({ logLevel: 'error', server: { port: 0, hmr: false, watch: null } });
  await page.listen();
  project.provide('pageUrl', page.resolvedUrls?.local[0] ?? '');
  project.provide('sandboxUrl', sandboxUrl);
  return async () => {
    await Promise.all([page.close(), sandbox.close()]);
  };
}
