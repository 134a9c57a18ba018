import { once } from 'node:events';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket as NodeSocket } from 'ws';
import {
  chooseServer,
  createGateViews,
  createRoleHandlers,
  loginHandlers,
  openRoleGate,
  sendLoginRequest,
} from '../../../dev/gates';
import { startSandbox } from '../../../sandbox/main';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import type { SceneSlot } from '../../../src/defs/state/slots';
import { bind } from '../../../src/engine/bind';
import { GameMessage } from '../../../src/net/dispatcher';
import { gameSocket } from '../../../src/net/game-gate';
import { type SocketLike, setSocketFactory } from '../../../src/net/gate';
import { sessionHandlers } from '../../../src/net/handlers';
import { netHost } from '../../../src/net/host';
import { loginSocket } from '../../../src/net/login-gate';
import { encodePacket, packet } from '../../../src/net/message';
import { ReconnectionLogic } from '../../../src/net/relogin';
import { runLogin } from '../../../src/net/requests';
import { roleSocket } from '../../../src/net/role-gate';
import { send } from '../../../src/net/send';
import { _MAKELONG } from '../../../src/net/words';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
const receivedIdents: number[] = [];
const cell = { x: 0, y: 0 };
const notices: { text: string; confirm: () => void }[] = [];
const backToLogin = vi.fn();
const scene = {
  onSvrConnect() {
    const { uid, name, code } = Config.dataFromRoleScene;
    gameSocket.sendRunLogin(uid, name, code);
  },
  getDataForRoleScene() {
    roleSocket.activeClose(() => gameSocket.createSocket(Config.GAME_IP, Number(Config.dataFromRoleScene.port)));
  },
};

const url = (path: string) => `http://127.0.0.1:${sandbox.ports.http}/${path}`;
const orderSandbox = (orders: object) =>
  fetch(url('control'), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(orders),
  });
/** Waits until the message has come `times` times since the list was emptied. */
const waitForMessage = (ident: number, times = 1) =>
  vi.waitFor(() => expect(receivedIdents.filter((one) => one === ident)).toHaveLength(times), {
    timeout: 5000,
    interval: 5,
  });

beforeAll(async () => {
  sandbox = await startSandbox({ port: 'any' });
  setSocketFactory((address) => new NodeSocket(address) as unknown as SocketLike);
  const record = (ident: number) => receivedIdents.push(ident);
  GameMessage.add(sessionHandlers);
  GameMessage.add({
    [SM.SENDNOTICE]: ({ ident }) => {
      record(ident);
      send(packet(CM.NOTICE_REPLY));
    },
    [SM.SERVERCONFIG]: ({ ident, body }) => {
      expect(body.config.nMyShopType).toBe(1);
      expect(body.own?.DiyCurrencyName).toHaveLength(9);
      record(ident);
    },
    [SM.LOGON]: ({ ident }) => record(ident),
    [SM.NEWMAP]: ({ ident, param, tag }) => {
      Object.assign(cell, { x: param, y: tag });
      record(ident);
    },
  });
  bind(netHost, { showNotice: (text, confirm) => notices.push({ text, confirm }), backToLogin });
  Config.CurScene = scene as unknown as SceneSlot;
});

afterAll(async () => {
  gameSocket.activeClose();
  setSocketFactory();
  await sandbox.close();
});

test('the client finds the addresses of the gates through the server list', async () => {
  const files = await fetch(url('json/serverconfig.txt'));
  expect(files.headers.get('access-control-allow-origin')).toBe('*');
  const text = await files.text();
  const gamelist = /^gamelist=(.*)$/m.exec(text)?.[1]?.trim() ?? '';
  await chooseServer(gamelist.replace('GameList', ''));
  expect((await fetch(url('%2e%2e%2f%2e%2e%2fpackage.json'))).status).toBe(404);
  expect((await fetch(gamelist, { method: 'OPTIONS' })).headers.get('access-control-allow-headers')).toBe(
    'Content-Type, Authorization',
  );
});

test('a player logs in, creates a character and enters the world', async () => {
  const wrongAtFirst = {
    ...loginHandlers,
    [SM.WEBH5VERSION]: () => sendLoginRequest('wrong'),
    [SM.PASSWD_FAIL]: () => sendLoginRequest(),
  };
  bind(
    netHost,
    createGateViews(wrongAtFirst, createRoleHandlers(scene.getDataForRoleScene), (ident) => receivedIdents.push(ident)),
  );
  loginSocket.createSocket(Config.GAME_IP, Config.GAME_PORT);
  await waitForMessage(SM.NEWMAP);
  expect(receivedIdents).toEqual([
    SM.WEBH5VERSION,
    SM.PASSWD_FAIL,
    SM.PASSOK_SELECTSERVER,
    SM.SELECTSERVER_OK,
    SM.QUERYCHR,
    SM.NEWCHR_SUCCESS,
    SM.QUERYCHR,
    SM.STARTPLAY,
    SM.SENDNOTICE,
    SM.SERVERCONFIG,
    SM.LOGON,
    SM.NEWMAP,
  ]);
});

/** Cuts the connection. It comes back into the world by itself. */
async function cutConnection() {
  receivedIdents.length = 0;
  await orderSandbox({ cut: 'game' });
  await waitForMessage(SM.NEWMAP);
  expect(notices).toEqual([]);
}

test('after a cut connection the client returns to the world by itself', cutConnection);

test('after the server has closed the session, the client logs in again through all gates', async () => {
  receivedIdents.length = 0;
  const { code } = Config.dataFromRoleScene;
  await orderSandbox({ send: { ident: 'SERVERCLOSE', record: 4 } });
  await waitForMessage(SM.NEWMAP);
  expect(Config.dataFromRoleScene).toMatchObject({ name: '青云', uid: 'test' });
  expect(Config.dataFromRoleScene.code).not.toBe(code);
  expect(notices).toEqual([]);
  await cutConnection();
});

test('to return to the character selection, the client logs in again at the login gate only', async () => {
  receivedIdents.length = 0;
  Config.g_backToRole = true;
  const { code } = Config.dataFromRoleScene;
  await new Promise<void>((done) => ReconnectionLogic.linkLoginSvr(done));
  expect(gameSocket.isConnected || loginSocket.isConnected || roleSocket.isConnected).toBe(false);
  expect(Config.MsgFromLogin[2]).not.toBe(code);
  Config.g_backToRole = false;
  openRoleGate();
  await waitForMessage(SM.NEWMAP);
});

test.each([
  ['login', 'a wrongly encoded message', encodePacket(packet(CM.IDPASSWORD, { raw: '""""' }))],
  ['login', 'an incomplete registration', encodePacket(packet(CM.ADDNEWUSER, { text: 'x' }))],
  ['role', 'a wrongly encoded message', encodePacket(packet(CM.QUERYCHR, { raw: '""""' }))],
  ['game', 'an invalid login', 'x'],
] as const)('the %s gate disconnects the sender of %s and keeps running', async (gate, _case, text) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const open = () => new NodeSocket(`ws://127.0.0.1:${sandbox.ports[gate]}`);
  const socket = open();
  socket.on('open', () => socket.send(`#1${text}!`));
  await once(socket, 'close');
  const next = open();
  await once(next, 'open');
  next.terminate();
});

test('the sandbox can be ordered to refuse every second step', async () => {
  const replies: string[] = [];
  GameMessage.sendresult = (reply) => {
    replies.push(reply);
  };
  await orderSandbox({ refuse: { ident: 'WALK', every: 2 } });
  // The second step is the refused one, so the third repeats it.
  for (const steps of [1, 2, 2]) send(packet(CM.WALK, { record: _MAKELONG(cell.x + steps, cell.y) }));
  await vi.waitFor(() => expect(replies).toEqual(['+GOOD!', '+FAIL!', '+GOOD!']));
});

test('the player is asked to reconnect if the automatic login is refused', async () => {
  await orderSandbox({ refuse: { ident: 'IDPASSWORD' } });
  await orderSandbox({ send: { ident: 'SERVERCLOSE', record: 4 } });
  await vi.waitFor(() => expect(notices.map(({ text }) => text)).toEqual(['连接已中断请重连']));
  notices.length = 0;
  receivedIdents.length = 0;
  ReconnectionLogic.linkLoginSvr();
  await waitForMessage(SM.NEWMAP);
});

test('a second login of the same account sends this client back to the login screen', async () => {
  const { uid, name, code } = Config.dataFromRoleScene;
  const other = new NodeSocket(`ws://127.0.0.1:${sandbox.ports.game}`);
  other.on('open', () => other.send(`#1${runLogin(uid, name, code, false)}!`));
  await vi.waitFor(() => expect(notices).toHaveLength(1));
  notices[0]?.confirm();
  expect(backToLogin).toHaveBeenCalledOnce();
  expect(gameSocket.isConnected).toBe(false);
});
