// Starts the game with the sandbox: artwork, servers and page. Prints the address to open. Ctrl-C ends all of it.
import { createServer } from 'vite';
import { ensureArt } from '../sandbox/art/build';
import { charactersFolder, PREFERRED_PORTS, startSandbox } from '../sandbox/main';

const sandbox = await startSandbox({ resources: await ensureArt(), saveFolder: charactersFolder });
const { http: httpPort } = sandbox.ports;
if (sandbox.intendedHttpPort !== PREFERRED_PORTS.http)
  console.log(
    `Port ${PREFERRED_PORTS.http} is taken, perhaps by a game that runs already: these servers use ${httpPort} and have characters of their own.`,
  );
process.env['VITE_RESOURCE_URL'] ??= sandbox.url;
for (const name of ['VITE_WALLET_URL', 'VITE_WALLET_PAGE']) process.env[name] ??= `${sandbox.url}wallet`;
const pageServer = await createServer({ logLevel: 'warn' });
// This must be read first, because `listen` replaces it by the port that it has found.
const preferredPort = pageServer.config.server.port;
await pageServer.listen().catch((error) => {
  // Vite tries the next port if one is in use, but not if Windows has reserved it.
  if (error.code !== 'EACCES') throw error;
  return pageServer.listen(httpPort + 1);
});

const address = pageServer.resolvedUrls?.local[0];
if (address && preferredPort && !address.includes(`:${preferredPort}`))
  console.log(`Port ${preferredPort} is taken; using the next free one.`);
console.log(
  `\n  Play at ${address}\n  Accounts: test (warrior), test2 (wizard), test3 (Taoist); password: 123456. Ctrl-C ends the game and its servers.\n`,
);

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, async () => {
    await Promise.allSettled([pageServer.close(), sandbox.close()]);
    process.exit(0);
  });
