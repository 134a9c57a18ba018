import { createServer, type IncomingMessage, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type WebSocket, WebSocketServer } from 'ws';
import { isFromHere } from './from-here';
import type { Connection } from './gates/connection';
import { gameGate } from './gates/game';
import { loginGate } from './gates/login';
import { roleGate } from './gates/role';
import { answerHttp } from './http';
import { LARGEST_REQUEST } from './request-body';
import { GATES, type GateName, type Ports, Sandbox } from './sandbox';

const HOST = '127.0.0.1';
/** Ports that are tried first. */
export const PORTS: Ports = { http: 8100, login: 7000, role: 7100, game: 7200 };
const ANY: Ports = { http: 0, login: 0, role: 0, game: 0 };

const gates: Record<GateName, (sandbox: Sandbox, socket: WebSocket) => Connection> = {
  login: loginGate,
  role: roleGate,
  game: gameGate,
};

/**
 * Listens on the port or, when it is taken, on the next free one; 0 takes any. `meant` is the first port after those
 * in use, even if Windows has reserved it: it stays the same from day to day, and each server has its own.
 */
function listen(server: Server, port: number): Promise<{ port: number; meant: number }> {
  let meant = port;
  return new Promise((resolve, reject) => {
    const retry = (error: NodeJS.ErrnoException) => {
      // Windows keeps whole ranges of ports for itself, other ones after each start, and says EACCES there.
      const isTaken = error.code === 'EADDRINUSE' || error.code === 'EACCES';
      if (error.code === 'EADDRINUSE') meant = port + 1;
      if (isTaken && port < 65534) server.listen(++port, HOST);
      else reject(error);
    };
    server.on('error', retry);
    server.on('listening', () => {
      server.off('error', retry);
      const { port } = server.address() as AddressInfo;
      resolve({ port, meant: meant || port });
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
  still?: boolean;
  /**
   * Folder in which accounts and characters are saved. Sandboxes that run side by side have a file each, named after
   * the web port that was `meant`. Without a folder nothing is saved.
   */
  kept?: string;
}

const cache = fileURLToPath(new URL('../.cache', import.meta.url));
/** Folder with the accounts and characters of `npm start`. */
export const keptCharacters = join(cache, 'characters');
const SAVES_EVERY = 5000;

/** Starts the whole sandbox in this process. */
export async function startSandbox({ port, resources, still, kept, ...rest }: Options = {}) {
  const wanted = port === 'any' ? ANY : { ...PORTS, ...port };
  const web = createServer();
  const login = createServer();
  const role = createServer();
  const game = createServer();
  const servers = { http: web, login, role, game };
  const ports: Ports = { ...ANY };
  for (const name of GATES) ports[name] = (await listen(servers[name], wanted[name])).port;
  const { port: http, meant } = await listen(web, wanted.http);
  ports.http = http;

  const file = kept && join(kept, `${meant}.json`);
  const sandbox = new Sandbox(ports, { resources: resources ?? join(cache, 'resources'), file, ...rest });
  for (const name of GATES) {
    const sockets = new WebSocketServer({
      server: servers[name],
      maxPayload: LARGEST_REQUEST,
      verifyClient: ({ req }: { req: IncomingMessage }) => isFromHere(req),
    });
    // The socket server repeats the errors of its web server. Without a listener they would end the process.
    sockets.on('error', () => {});
    sockets.on('connection', (socket) => {
      const open = sandbox.connections[name];
      const connection = gates[name](sandbox, socket);
      open.add(connection);
      connection.onClose(() => open.delete(connection));
    });
  }
  web.on('request', answerHttp(sandbox));
  if (!still) sandbox.world.start();
  const saving = setInterval(() => sandbox.save(), SAVES_EVERY);

  return {
    /** Address of the resource package. */
    url: `http://${HOST}:${ports.http}/`,
    ports,
    /** The web port that the file with accounts and characters is named after. */
    meant,
    sandbox,
    async close() {
      clearInterval(saving);
      sandbox.world.stop();
      sandbox.save();
      for (const name of GATES) for (const connection of sandbox.connections[name]) connection.cut();
      const all = Object.values(servers);
      for (const server of all) server.closeAllConnections();
      await Promise.all(all.map((server) => new Promise((done) => server.close(done))));
    },
  };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const { ensureArt } = await import('./art/build');
  const resources = await ensureArt();
  const port = Object.fromEntries(
    Object.keys(PORTS).flatMap((name) => {
      const value = process.env[`SANDBOX_${name.toUpperCase()}_PORT`];
      return value ? [[name, Number(value)]] : [];
    }),
  );
  const alternate = process.argv.includes('--alternate');
  const { ports, close } = await startSandbox({ port, resources, alternate, kept: keptCharacters });
  console.log(`Sandbox on http://${HOST}:${ports.http}/, gates on ${GATES.map((name) => ports[name]).join(', ')}`);
  console.log('Accounts: test, test2 and test3, password: 123456');
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => close().then(() => process.exit(0)));
}
