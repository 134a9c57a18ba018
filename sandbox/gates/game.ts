import { deflateSync } from 'node:zlib';
import type { WebSocket } from 'ws';
import { CM } from '../../src/defs/ids';
import { KEEP_ALIVE, readRunLogin } from '../../src/defs/provisional/lines';
import { charsToBytes } from '../../src/net/bytes';
import { FRAME, writeFrame } from '../../src/net/frame';
import { readMessage } from '../../src/net/message';
import { DecodeString } from '../../src/net/sixbit';
import { rolesOf } from '../accounts';
import type { Sandbox } from '../sandbox';
import { tell } from '../tell';
import type { Player } from '../world/player';
import { Connection } from './connection';

const LONG = 1024;
const PACE = { atOnce: 300, aSecond: 60 };
/** Why a session ends: the account has entered the world from somewhere else, or has to log in anew. */
const REPLACED = 1;
const FORGOTTEN = 4;
/** Close code that browsers send when the user closes the page. */
const PAGE_CLOSED = 1001;

/** Long texts travel compressed. */
function frameText(text: string): Uint8Array {
  const body = charsToBytes(text);
  return body.length > LONG ? writeFrame(FRAME.zlibText, deflateSync(body)) : writeFrame(FRAME.text, body);
}

/** Answers the game gate: the first text logs a character in, every other one is a request to the world. */
export function gameGate(sandbox: Sandbox, socket: WebSocket): Connection {
  const { accounts, faults, world, players, choices, lastLogins } = sandbox;
  const client = new Connection(socket, faults, frameText, PACE);
  const openedAt = performance.now();
  let player: Player | undefined;
  const dismissReplaced = () =>
    client.dismiss(
      tell('SERVERCLOSE', { record: REPLACED, body: '你的账号在别处登录了。在这里重新登录，那边就会断开。' }),
    );

  const enter = (text: string) => {
    const line = readRunLogin(DecodeString(text) ?? '');
    const account = line && accounts.accountWithCode(line.uid, line.code);
    const role = account && rolesOf(account).find(({ name }) => name === line.name);
    if (!line || line.portKey !== sandbox.portKey) return client.cut();
    // An older login that reconnects doesn't push out a newer one, unless it has chosen a character since.
    const last = lastLogins.get(line.uid);
    if (last && line.code !== last.code && line.code !== choices.get(line.uid)) return dismissReplaced();
    // After a restart of the sandbox no login code is valid any more.
    if (!role) return client.dismiss(tell('SERVERCLOSE', { record: FORGOTTEN }));
    // The page has replaced this connection by a newer one; its first message was only delayed on the way.
    if (line.code === last?.code && openedAt < last.openedAt) return client.cut();
    player = {
      account,
      role,
      macKey: line.code,
      send: (news) => client.send(news),
      cut: dismissReplaced,
    };
    players.set(account.name, player);
    lastLogins.set(account.name, { code: line.code, openedAt });
    world.enter(player);
  };

  client.onText(
    (text) => {
      if (!player) return enter(text);
      const message = readMessage(text);
      if (!message) return client.cut();
      // After a player has left on purpose, an older login of the account may reconnect.
      if (message.ident === CM.SOFTCLOSE) lastLogins.delete(player.account.name);
      world.answer(player, message);
    },
    (text) => {
      if (text === KEEP_ALIVE) client.send(KEEP_ALIVE);
    },
  );
  client.onClose((reason) => {
    if (!player) return;
    world.leave(player);
    if (players.get(player.account.name) !== player) return;
    players.delete(player.account.name);
    if (reason === PAGE_CLOSED) lastLogins.delete(player.account.name);
  });
  return client;
}
