import { deflateSync } from 'node:zlib';
import type { WebSocket } from 'ws';
import { CM } from '../../src/defs/ids';
import { KEEP_ALIVE_TEXT, parseRunLogin } from '../../src/defs/provisional/lines';
import { charsToBytes } from '../../src/net/bytes';
import { FRAME_KIND, writeFrame } from '../../src/net/frame';
import { readMessage } from '../../src/net/message';
import { DecodeString } from '../../src/net/sixbit';
import { rolesOf } from '../accounts';
import type { Sandbox } from '../sandbox';
import { serverPacket } from '../server-packet';
import type { Session } from '../world/session';
import { Connection } from './connection';

const MAX_PLAIN_BYTES = 1024;
const REQUEST_LIMIT = { burst: 300, perSecond: 60 };
/** Why a session ends: the account has entered the world from somewhere else, or has to log in anew. */
const CLOSED_BY_OTHER_LOGIN = 1;
const LOGIN_EXPIRED = 4;
/** Close code that browsers send when the user closes the page. */
const PAGE_CLOSED = 1001;

/** Long texts travel compressed. */
function frameText(text: string): Uint8Array {
  const body = charsToBytes(text);
  return body.length > MAX_PLAIN_BYTES
    ? writeFrame(FRAME_KIND.zlibText, deflateSync(body))
    : writeFrame(FRAME_KIND.text, body);
}

/** Answers the game gate: the first text logs a character in, every other one is a request to the world. */
export function serveGameGate(sandbox: Sandbox, socket: WebSocket): Connection {
  const { accounts, faults, world, players, lastChoiceCodes, lastLogins } = sandbox;
  const client = new Connection(socket, faults, frameText, REQUEST_LIMIT);
  const openedAt = performance.now();
  let session: Session | undefined;
  const closeAsReplaced = () =>
    client.closeWith(
      serverPacket('SERVERCLOSE', {
        record: CLOSED_BY_OTHER_LOGIN,
        body: '你的账号在别处登录了。在这里重新登录，那边就会断开。',
      }),
    );

  const enterWorld = (text: string) => {
    const login = parseRunLogin(DecodeString(text) ?? '');
    const account = login && accounts.accountWithCode(login.uid, login.code);
    const role = account && rolesOf(account).find(({ name }) => name === login.name);
    if (!login || login.portKey !== sandbox.portKey) return client.disconnect();
    // An older login that reconnects doesn't push out a newer one, unless it has chosen a character since.
    const lastLogin = lastLogins.get(login.uid);
    if (lastLogin && login.code !== lastLogin.code && login.code !== lastChoiceCodes.get(login.uid))
      return closeAsReplaced();
    // After a restart of the sandbox no login code is valid any more.
    if (!role) return client.closeWith(serverPacket('SERVERCLOSE', { record: LOGIN_EXPIRED }));
    // The page has replaced this connection by a newer one; its first message was only delayed on the way.
    if (login.code === lastLogin?.code && openedAt < lastLogin.openedAt) return client.disconnect();
    session = {
      account,
      role,
      macKey: login.code,
      send: (message) => client.send(message),
      disconnect: closeAsReplaced,
    };
    players.set(account.name, session);
    lastLogins.set(account.name, { code: login.code, openedAt });
    world.enter(session);
  };

  client.onText(
    (text) => {
      if (!session) return enterWorld(text);
      const message = readMessage(text);
      if (!message) return client.disconnect();
      // After a player has left on purpose, an older login of the account may reconnect.
      if (message.ident === CM.SOFTCLOSE) lastLogins.delete(session.account.name);
      world.answer(session, message);
    },
    (text) => {
      if (text === KEEP_ALIVE_TEXT) client.send(KEEP_ALIVE_TEXT);
    },
  );
  client.onClose((reason) => {
    if (!session) return;
    world.leave(session);
    if (players.get(session.account.name) !== session) return;
    players.delete(session.account.name);
    if (reason === PAGE_CLOSED) lastLogins.delete(session.account.name);
  });
  return client;
}
