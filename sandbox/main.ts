import { createServer, type IncomingMessage, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Connection } from './gates/connection';
import { serveGameGate } from './gates/game';
import { serveLoginGate } from './gates/login';
import { serveRoleGate } from './gates/role';
import { createHttpHandler } from './http';
import { isLocalRequest } from './local-request';
import { MAX_REQUEST_BYTES } from './request-body';
import { GATE_NAMES, type GateName, type Ports, Sandbox } from './sandbox';

const HOST = '127.0.0.1';
/** The highest port that is tried when lower ones are taken. */
const MAX_PORT = 65534;
/** Ports that are tried first. */
export const PREFERRED_PORTS: Ports = { http: 8100, login: 7000, role: 7100, game: 7200 };
/** Port 0 lets the system choose any free port. */
const ANY_PORTS: Ports = { http: 0, login: 0, role: 0, game: 0 };

/** Serves a client that has just connected to a gate. */
const serveClient: Record<GateName, (sandbox: Sandbox, socket: WebSocket) => Connection> = {
  login: serveLoginGate,
  role: serveRoleGate,
  game: serveGameGate,
};

/**
 * Listens on the port or, when it is taken, on the next free one; 0 takes any. `intendedPort` is the first port after
 * those in use. The file with the saved characters is named after it, and not after `port`, because Windows reserves
 * other ports after each start.
 */
function listen(server: Server, port: number): Promise<{ port: number; intendedPort: number }> {
  let intendedPort = port;
  return new Promise((resolve, reject) => {
    const retry = (error: NodeJS.ErrnoException) => {
      // Windows keeps whole ranges of ports for itself, other ones after each start, and says EACCES there.
      const isTaken = error.code === 'EADDRINUSE' || error.code === 'EACCES';
      if (error.code === 'EADDRINUSE') intendedPort = port + 1;
      if (isTaken && port < MAX_PORT) server.listen(++port, HOST);
      else reject(error);
    };
    server.on('error', retry);
    server.on('listening', () => {
      server.off('error', retry);
      const { port } = server.address() as AddressInfo;
      resolve({ port, intendedPort: intendedPort || port });
    });
    server.listen(port, HOST);
  });
}

interface Options {
  /** Ports to listen on; a taken one is replaced by the next free one. Tests use any free ports. */
  port?: Partial<Ports> | 'any';
  resources?: string;
  alternate?: boolean;
  /** The same seed gives the same random numbers. */
  seed?: number | string;
  /** The world's clock doesn't run; a test moves it forward itself. */
  isClockStopped?: boolean;
  /**
   * Folder in which accounts and characters are saved. Sandboxes that run side by side have a file each, named after
   * the `intendedPort` of the web server. Without a folder nothing is saved.
   */
  saveFolder?: string;
}

const cacheFolder = fileURLToPath(new URL('../.cache', import.meta.url));
/** Folder with the accounts and characters of `npm start`. */
export const charactersFolder = join(cacheFolder, 'characters');
const SAVE_INTERVAL_MS = 5000;

/** Starts the whole sandbox in this process. */
export async function startSandbox({ port, resources, isClockStopped, saveFolder, ...options }: Options = {}) {
  const preferredPorts = port === 'any' ? ANY_PORTS : { ...PREFERRED_PORTS, ...port };
  const httpServer = createServer();
  const servers = { http: httpServer, login: createServer(), role: createServer(), game: createServer() };
  const ports: Ports = { ...ANY_PORTS };
  for (const name of GATE_NAMES) ports[name] = (await listen(servers[name], preferredPorts[name])).port;
  const { port: httpPort, intendedPort } = await listen(httpServer, preferredPorts.http);
  ports.http = httpPort;

  const file = saveFolder && join(saveFolder, `${intendedPort}.json`);
  const sandbox = new Sandbox(ports, { resources: resources ?? join(cacheFolder, 'resources'), file, ...options });
  for (const name of GATE_NAMES) {
    const socketServer = new WebSocketServer({
      server: servers[name],
      maxPayload: MAX_REQUEST_BYTES,
      verifyClient: ({ req }: { req: IncomingMessage }) => isLocalRequest(req),
    });
    // The socket server repeats the errors of its web server. Without a listener they would end the process.
    socketServer.on('error', () => {});
    socketServer.on('connection', (socket) => {
      const openConnections = sandbox.connections[name];
      const connection = serveClient[name](sandbox, socket);
      openConnections.add(connection);
      connection.onClose(() => openConnections.delete(connection));
    });
  }
  httpServer.on('request', createHttpHandler(sandbox));
  if (!isClockStopped) sandbox.world.start();
  const saveTimer = setInterval(() => sandbox.save(), SAVE_INTERVAL_MS);

  return {
    /** Address of the resource package. */
    url: `http://${HOST}:${ports.http}/`,
    ports,
    /** The web port that the file with accounts and characters is named after. */
    intendedHttpPort: intendedPort,
    sandbox,
    async close() {
      clearInterval(saveTimer);
      sandbox.world.stop();
      // A player's pets are stored when he leaves.
      for (const player of sandbox.players.values()) sandbox.world.leave(player);
      sandbox.save();
      for (const name of GATE_NAMES) for (const connection of sandbox.connections[name]) connection.disconnect();
      const allServers = Object.values(servers);
      for (const server of allServers) server.closeAllConnections();
      await Promise.all(allServers.map((server) => new Promise((done) => server.close(done))));
    },
  };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const { ensureArt } = await import('./art/build');
  const resources = await ensureArt();
  const portsFromEnvironment = Object.fromEntries(
    Object.keys(PREFERRED_PORTS).flatMap((name) => {
      const value = process.env[`SANDBOX_${name.toUpperCase()}_PORT`];
      return value ? [[name, Number(value)]] : [];
    }),
  );
  const alternate = process.argv.includes('--alternate');
  const { ports, close } = await startSandbox({
    port: portsFromEnvironment,
    resources,
    alternate,
    saveFolder: charactersFolder,
  });
  console.log(`Sandbox on http://${HOST}:${ports.http}/, gates on ${GATE_NAMES.map((name) => ports[name]).join(', ')}`);
  console.log('Accounts: test, test2 and test3, password: 123456');
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => close().then(() => process.exit(0)));
}
