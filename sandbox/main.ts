import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Connection } from './gates/connection';
import { gameGate } from './gates/game';
import { loginGate } from './gates/login';
import { roleGate } from './gates/role';
import { answerHttp } from './http';
import { GATES, type GateName, type Ports, Sandbox } from './sandbox';

const HOST = '127.0.0.1';
const PORTS: Ports = { http: 8100, login: 7000, role: 7100, game: 7200 };
const ANY: Ports = { http: 0, login: 0, role: 0, game: 0 };
const LARGEST_REQUEST = 64 * 1024;

const gates: Record<GateName, (sandbox: Sandbox, socket: WebSocket) => Connection> = {
  login: loginGate,
  role: roleGate,
  game: gameGate,
};

/** Listens on the port or, when it is taken, on the next free one; 0 takes any. */
function listen(server: Server, port: number): Promise<number> {
  return new Promise((resolve, reject) => {
    const retry = (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE' && port < 65534) server.listen(++port, HOST);
      else reject(error);
    };
    server.on('error', retry);
    server.on('listening', () => {
      server.off('error', retry);
      resolve((server.address() as AddressInfo).port);
    });
    server.listen(port, HOST);
  });
}

interface Options {
  /** Where to listen; each taken port is followed by the next free one. Tests take any. */
  port?: Partial<Ports> | 'any';
  resources?: string;
  alternate?: boolean;
  /** With the same seed, chances fall the same way. */
  seed?: number | string;
  /** Time stands still until a test lets some of it go by. */
  still?: boolean;
}

/** Starts the whole sandbox in this process. */
export async function startSandbox({ port, resources, alternate = false, seed, still }: Options = {}) {
  const root = resources ?? fileURLToPath(new URL('../.cache/resources', import.meta.url));
  const sandbox = new Sandbox(root, alternate, seed);
  const wanted = port === 'any' ? ANY : { ...PORTS, ...port };
  const servers: Server[] = [];

  for (const name of GATES) {
    const server = createServer();
    const sockets = new WebSocketServer({ server, maxPayload: LARGEST_REQUEST });
    // The web server tells of its own errors; unheard here they would end the process.
    sockets.on('error', () => {});
    sockets.on('connection', (socket) => {
      const open = sandbox.connections[name];
      const connection = gates[name](sandbox, socket);
      open.add(connection);
      connection.onClose(() => open.delete(connection));
    });
    servers.push(server);
    sandbox.ports[name] = await listen(server, wanted[name]);
  }
  const web = createServer();
  servers.push(web);
  sandbox.ports.http = await listen(web, wanted.http);
  web.on('request', answerHttp(sandbox));
  if (!still) sandbox.world.start();

  return {
    /** Address of the resource package. */
    url: `http://${HOST}:${sandbox.ports.http}/`,
    ports: sandbox.ports,
    sandbox,
    async close() {
      sandbox.world.stop();
      for (const name of GATES) for (const connection of sandbox.connections[name]) connection.cut();
      for (const server of servers) server.closeAllConnections();
      await Promise.all(servers.map((server) => new Promise((done) => server.close(done))));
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
  const { ports } = await startSandbox({ port, resources, alternate: process.argv.includes('--alternate') });
  console.log(`Sandbox on http://${HOST}:${ports.http}/, gates on ${GATES.map((name) => ports[name]).join(', ')}`);
  console.log('Account: test, password: 123456');
}
