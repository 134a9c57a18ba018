// Starts the game with the sandbox: artwork, servers and page. Prints the address to open. Ctrl-C ends all of it.
import { createServer } from 'vite';
import { ensureArt } from '../sandbox/art/build';
import { charactersFolder, PREFERRED_PORTS, startSandbox } from '../sandbox/main';

const sandbox = await startSandbox({ resources: await ensureArt(), saveFolder: charactersFolder });
const { http } = sandbox.ports;
if (sandbox.intendedHttpPort !== PREFERRED_PORTS.http)
  console.log(
    `Port ${PREFERRED_PORTS.http} is taken, perhaps by a game that runs already: these servers use ${http} and have characters of their own.`,
  );
process.env['VITE_RESOURCE_URL'] ??= sandbox.url;
for (const name of ['VITE_WALLET_URL', 'VITE_WALLET_PAGE']) process.env[name] ??= `${sandbox.url}wallet`;
const page = await createServer({ logLevel: 'warn' });
// This must be read first, because `listen` replaces it by the port that it has found.
const wanted = page.config.server.port;
await page.listen().catch((error) => {
  // Vite tries the next port if one is in use, but not if Windows has reserved it.
  if (error.code !== 'EACCES') throw error;
  return page.listen(http + 1);
});

const address = page.resolvedUrls?.local[0];
if (address && wanted && !address.includes(`:${wanted}`))
  console.log(`Port ${wanted} is taken; using the next free one.`);
console.log(
  `\n  Play at ${address}\n  Accounts: test (warrior), test2 (wizard), test3 (Taoist); password: 123456. Ctrl-C ends the game and its servers.\n`,
);

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, async () => {
    await Promise.allSettled([page.close(), sandbox.close()]);
    process.exit(0);
  });
