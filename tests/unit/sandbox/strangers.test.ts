import { once } from 'node:events';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { request } from 'node:http';
import { connect, Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { startSandbox } from '../../../sandbox/main';
import { Pet } from '../../../sandbox/play/pets';
import { onlineCharacters } from '../../../sandbox/world/online-characters';
import { CM, SM } from '../../../src/defs/ids';
import { formatRunLogin } from '../../../src/defs/provisional/lines';
import { bytesToChars } from '../../../src/net/bytes';
import { FrameReader } from '../../../src/net/frame';
import { encodePacket, packet, readMessage } from '../../../src/net/message';
import { EncodeString } from '../../../src/net/sixbit';

let server: Awaited<ReturnType<typeof startSandbox>>;
beforeAll(async () => {
  server = await startSandbox({ port: 'any', isClockStopped: true });
});
afterAll(() => server.close());

/** Sends a request that `fetch` would change or refuse. Returns the status of the answer. */
async function ask(path: string, headers: Record<string, string> = {}, body?: string) {
  const method = body === undefined ? 'GET' : 'POST';
  const sent = request({ host: '127.0.0.1', port: server.ports.http, path, method, headers });
  sent.end(body);
  const [{ statusCode }] = await once(sent, 'response');
  return statusCode;
}

test.each([
  ['an empty path', '//', 404],
  ['a file name that is too long', `/${'a'.repeat(300)}.png`, 404],
  ['a wrongly encoded path', '/%ff', 400],
  ['an invalid address', '@[', 400],
])('the web server survives a request for %s', async (_case, path, status) => {
  expect([await ask(path), await ask('/GameList')]).toEqual([status, 200]);
});

const [inUse, kept] = ['EADDRINUSE', 'EACCES'];
test.each<[name: string, taken: Record<number, string | undefined>, file: string]>([
  ['8101.json if port 8100 is in use', { 8100: inUse }, '8101.json'],
  ['8100.json even if the system has reserved port 8100', { 8100: kept }, '8100.json'],
  ['8102.json if port 8100 is reserved and port 8101 is in use', { 8100: kept, 8101: inUse }, '8102.json'],
  ['8101.json if port 8100 is in use and port 8101 is reserved', { 8100: inUse, 8101: kept }, '8101.json'],
])('the sandbox saves its characters in %s', async (_case, taken, file) => {
  const folder = mkdtempSync(join(tmpdir(), 'kept-'));
  const { listen } = Server.prototype;
  const ports = vi.spyOn(Server.prototype, 'listen').mockImplementation(function (this: Server, port: unknown) {
    const code = taken[Number(port)];
    if (!code) return listen.call(this, { port: 0, host: '127.0.0.1' });
    process.nextTick(() => this.emit('error', Object.assign(new Error('taken'), { code })));
    return this;
  });
  const other = await startSandbox({ port: { http: 8100 }, isClockStopped: true, saveFolder: folder });
  await other.close();
  ports.mockRestore();
  expect(readdirSync(folder)).toEqual([file]);
  rmSync(folder, { recursive: true });
});

test('the sandbox keeps running after an order that is cut off', async () => {
  const socket = connect(server.ports.http, '127.0.0.1');
  socket.write(
    'POST /control HTTP/1.1\r\nHost: localhost\r\nContent-Type: application/json\r\nContent-Length: 99\r\n\r\n{',
  );
  await new Promise((done) => setTimeout(done, 50));
  socket.destroy();
  await new Promise((done) => setTimeout(done, 50));
  expect(await ask('/GameList')).toBe(200);
});

test('a request with a phone number or a body that is too long is refused', async () => {
  const body = (length: number) => JSON.stringify({ phone: '1'.repeat(length) });
  const path = '/wallet/api/user/v1.0/smsCode';
  expect([await ask(path, {}, body(11)), await ask(path, {}, body(21)), await ask(path, {}, body(70_000))]).toEqual([
    200, 400, 400,
  ]);
});

/** Results of creating a character. */
const results = { accepted: undefined, malformed: 0, taken: 2 };

test.each<[name: string, result: keyof typeof results]>([
  ['新人', 'accepted'],
  ...[...':=><{[/\\'].map((sign): [string, 'malformed'] => [`新${sign}人`, 'malformed']),
  ...['战神\0', '战\u200b神', ' 战神'].map((name): [string, 'malformed'] => [name, 'malformed']),
  ...['沈七娘', '云中鹤', '铁匠', '战神', 'GONE'].map((name): [string, 'taken'] => [name, 'taken']),
])('the name %j for a new character is %s', (name, result) => {
  const { accounts } = server.sandbox;
  accounts.find('test')?.roles.push({ name: 'Gone', job: 0, sex: 0, level: 9, deleted: true });
  accounts.register(`for ${name}`, '123456');
  const account = accounts.find(`for ${name}`);
  expect(account && accounts.createRole(account, { name, job: 0, sex: 0 })).toBe(results[result]);
});

test('no malformed request stops the login, role or game gate', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const account = server.sandbox.accounts.find('test3');
  if (!account) throw new Error('no account');
  const entry = `test3/${server.sandbox.accounts.newLoginCode(account)}`;
  const bodies = [
    {},
    { raw: '\x01é~' },
    { text: '' },
    { text: '////////' },
    { text: 'test3/甲/9/1e999/-1' },
    { text: '1'.repeat(9000) },
  ];
  const before = structuredClone(account);
  for (const gate of ['login', 'role', 'game'] as const) {
    for (const ident of [...Object.values(CM), 0]) {
      const socket = new WebSocket(`ws://127.0.0.1:${server.ports[gate]}`);
      await once(socket, 'open');
      socket.send(`#1${encodePacket(packet(CM.QUERYCHR, { text: entry }))}!`);
      for (const fields of bodies) socket.send(`#1${encodePacket(packet(ident, fields))}!`);
      socket.close();
      await once(socket, 'close');
    }
  }
  expect(account).toEqual(before);
}, 60_000);

const newCode = ({ sandbox: { accounts } } = server) => {
  const account = accounts.find('test');
  return `${account && accounts.newLoginCode(account)}`;
};

/** Chooses a character at the role gate, with the code of this login. */
async function choose(code: string, { ports } = server) {
  const socket = new WebSocket(`ws://127.0.0.1:${ports.role}`);
  await once(socket, 'open');
  for (const [ident, text] of [
    [CM.QUERYCHR, `test/${code}`],
    [CM.SELCHR, 'test/战神'],
  ] as const) {
    socket.send(`#1${encodePacket(packet(ident, { text }))}!`);
    await once(socket, 'message');
  }
  socket.close();
  return code;
}

/** Logs in at the game gate. Returns its first answer. */
async function logIn(socket: WebSocket, code: string) {
  const line = { uid: 'test', name: '战神', code, portKey: 'sandbox', version: 1, relink: false };
  socket.send(`#1${EncodeString(formatRunLogin(line))}!`);
  const [bytes] = await once(socket, 'message');
  const [frame] = new FrameReader().push(bytes);
  return readMessage(bytesToChars(frame?.body ?? new Uint8Array()));
}

test('a player who is logged out by a second login receives the reason from the server', async () => {
  const [first, second] = [0, 1].map(() => new WebSocket(`ws://127.0.0.1:${server.ports.game}`));
  if (!first || !second) return;
  await Promise.all([once(first, 'open'), once(second, 'open')]);
  await logIn(first, await choose(newCode()));
  const reader = new FrameReader();
  const heard: string[] = [];
  first.on('message', (bytes: Buffer) => {
    for (const { body } of reader.push(bytes)) heard.push(readMessage(bytesToChars(body))?.decodeText() ?? '');
  });
  const code = await choose(newCode());
  await Promise.all([once(first, 'close'), logIn(second, code)]);
  expect(heard).toEqual([expect.stringContaining('你的账号在别处登录了。')]);
  second.close();
});

test('the pets of a player who is in the world when the sandbox stops are saved', async () => {
  const saveFolder = mkdtempSync(join(tmpdir(), 'kept-'));
  const other = await startSandbox({ port: 'any', isClockStopped: true, saveFolder });
  const { realm } = other.sandbox.world;
  const socket = new WebSocket(`ws://127.0.0.1:${other.ports.game}`);
  await once(socket, 'open');
  await logIn(socket, await choose(newCode(other), other));
  socket.send(`#1${encodePacket(packet(CM.NOTICE_REPLY))}!`);
  await once(socket, 'message');
  for (const owner of onlineCharacters(realm)) realm.add(new Pet(realm, 'skeleton', owner));
  await other.close();
  const [file = ''] = readdirSync(saveFolder);
  expect(readFileSync(join(saveFolder, file), 'utf8')).toContain('"pets":["skeleton"]');
  rmSync(saveFolder, { recursive: true });
});

test('a late login on an abandoned connection does not log the player out', async () => {
  const slow = new WebSocket(`ws://127.0.0.1:${server.ports.game}`);
  await once(slow, 'open');
  const next = new WebSocket(`ws://127.0.0.1:${server.ports.game}`);
  await once(next, 'open');
  const code = await choose(newCode());
  await logIn(next, code);
  const player = server.sandbox.players.get('test');
  logIn(slow, code);
  await once(slow, 'close');
  expect(server.sandbox.players.get('test')).toBe(player);
  next.close();
});

test('an automatic reconnection does not log out a later login from another device', async () => {
  const open = async () => {
    const socket = new WebSocket(`ws://127.0.0.1:${server.ports.game}`);
    await once(socket, 'open');
    return socket;
  };
  const enter = async (code: string) => {
    const answer = await logIn(await open(), code);
    return answer?.ident === SM.SENDNOTICE || [answer?.ident, answer?.record, answer?.decodeText()];
  };
  const elsewhere = [SM.SERVERCLOSE, 1, expect.stringContaining('你的账号在别处登录了。')];
  const [phone, pc] = [newCode(), newCode()];

  await choose(pc);
  expect([await enter(pc), await enter(pc)]).toEqual([true, true]);
  // The phone has been at the role selection since before that.
  await choose(phone);
  // Its player takes his time. Until he is in the world, the PC may reconnect.
  expect([await enter(pc), await enter(phone), await enter(pc)]).toEqual([true, true, elsewhere]);
  // Now the PC chooses, but its first connection is lost, so the phone may still reconnect. The code "1" at the end is
  // from before a restart of the server.
  await choose(pc);
  expect([await enter(phone), await enter(pc), await enter(phone)]).toEqual([true, true, elsewhere]);
  expect(await enter('1')).toEqual(elsewhere);

  // When a player leaves the world or closes the page, his other device may enter.
  const leaves = {
    world: (socket: WebSocket) => {
      socket.send(`#1${encodePacket(packet(CM.SOFTCLOSE))}!`);
      socket.close();
    },
    page: (socket: WebSocket) => socket.close(1001),
  };
  for (const leave of Object.values(leaves)) {
    const socket = await open();
    await logIn(socket, await choose(pc));
    leave(socket);
    await once(socket, 'close');
    expect(await enter(phone)).toBe(true);
  }
});

test.each([
  ['login', { text: 'test/wrong' }, CM.IDPASSWORD],
  ['game', {}, CM.QUERYBAGITEMS],
] as const)('a client that floods the %s gate with requests is disconnected', async (gate, fields, ident) => {
  const socket = new WebSocket(`ws://127.0.0.1:${server.ports[gate]}`);
  await once(socket, 'open');
  if (gate === 'game') {
    await logIn(socket, await choose(newCode()));
    socket.send(`#1${encodePacket(packet(CM.NOTICE_REPLY))}!`);
  }
  socket.send(`#1${encodePacket(packet(ident, fields))}!`.repeat(1000));
  await once(socket, 'close');
  expect(await ask('/GameList')).toBe(200);
});

test('many logins of one account do not invalidate the login codes of other accounts', () => {
  const { accounts } = server.sandbox;
  const [own, other] = [accounts.find('test'), accounts.find('test2')];
  if (!own || !other) throw new Error('no account');
  const mine = accounts.newLoginCode(own);
  const codes = Array.from({ length: 30 }, () => accounts.newLoginCode(other));
  expect(accounts.accountWithCode('test', mine)).toBe(own);
  expect(codes.filter((code) => accounts.accountWithCode('test2', code)).length).toBeLessThan(15);
  expect(accounts.accountWithCode('test2', codes.at(-1) ?? '')).toBe(other);
});

test.each([
  ['accepts requests and connections from a program', {}, true],
  ['accepts requests and connections from the page of the game', { Origin: 'http://localhost:5173' }, true],
  ['refuses requests and connections from another website', { Origin: 'https://example.org' }, false],
  ['refuses requests and connections from a page without an origin', { Origin: 'null' }, false],
  [
    'refuses requests and connections through a foreign host name',
    { Host: 'example.org', Origin: 'http://example.org' },
    false,
  ],
] as const)('the sandbox %s', async (_case, headers, isHeard) => {
  const json = { 'Content-Type': 'application/json' };
  expect(await ask('/control', { ...json, ...headers }, '{}')).toBe(isHeard ? 204 : 403);
  expect(await ask('/wallet', { 'Content-Type': 'text/plain', ...headers }, '{}')).toBe(isHeard ? 400 : 403);
  expect(await ask('/GameList', headers)).toBe(isHeard ? 200 : 403);
  for (const gate of ['login', 'role', 'game'] as const) {
    const socket = new WebSocket(`ws://127.0.0.1:${server.ports[gate]}`, { headers });
    const [end] = await Promise.race([
      once(socket, 'open').then(() => ['open']),
      once(socket, 'unexpected-response').then(() => ['refused']),
    ]);
    expect(end).toBe(isHeard ? 'open' : 'refused');
    socket.on('error', () => {});
    socket.terminate();
  }
});
