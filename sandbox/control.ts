import type { IncomingMessage, ServerResponse } from 'node:http';
import { deflateSync } from 'node:zlib';
import { CM, SM } from '../src/defs/ids';
import { encodeGbk } from '../src/defs/wire/gbk';
import { type Packet, packet } from '../src/net/message';
import type { RefusalRule } from './faults';
import { readBody } from './request-body';
import { GATE_NAMES, type GateName, type Sandbox } from './sandbox';
import type { WorldOrders } from './world/orders';

/** A message id by name or number. */
type MessageId = string | number;

interface MessageToSend {
  ident: MessageId;
  record?: number;
  param?: number;
  tag?: number;
  series?: number;
  /** One of these is the body: text, text to compress, bytes as Base64, or characters that are sent as they are. */
  text?: string;
  zipped?: string;
  base64?: string;
  raw?: string;
}

/** What a test may ask for, as JSON sent to "/control". */
interface ControlOrders extends WorldOrders {
  /** Sends a message to a player; without an account, to everyone in the world. */
  send?: MessageToSend & { account?: string };
  /** Sends a short reply such as "+GOOD!" to all players. */
  reply?: string;
  /** Refuses requests by name: the next one, the next `times` or every n-th. Without `ident`, requests of all kinds. */
  refuse?: { ident?: MessageId | MessageId[] } & RefusalRule;
  /** Delays the answers to these requests, or to all, by `ms` milliseconds; 0 ends it. */
  wait?: { ident?: MessageId | MessageId[]; ms: number };
  /** Delays every message to the clients by so many milliseconds; 0 ends it. */
  delay?: number;
  /** Cuts all connections of a gate. */
  cut?: GateName;
}

/** The id of a message for which a test has given a name or a number. */
function messageIdOf(ident: MessageId, idByName: Readonly<Record<string, number>>): number {
  const isName = typeof ident !== 'number' && Object.hasOwn(idByName, ident);
  const id = isName ? idByName[ident] : Number(ident);
  if (!id) throw new Error(`no message is called ${ident}`);
  return id;
}

const requestIdsOf = (ident: MessageId | MessageId[] = []) => [ident].flat().map((id) => messageIdOf(id, CM));

/** The message that a test wants to send: with a text, a text to compress, bytes, or characters sent as they are. */
function createPacket({ ident, text, zipped, base64, raw, ...fields }: MessageToSend): Packet {
  const id = messageIdOf(ident, SM);
  if (zipped !== undefined) return packet(id, { ...fields, bytes: deflateSync(encodeGbk(zipped)) });
  if (base64 !== undefined) return packet(id, { ...fields, bytes: Buffer.from(base64, 'base64') });
  return packet(id, { ...fields, ...(text !== undefined && { text }), ...(raw !== undefined && { raw }) });
}

/** Carries out what a test has asked for. */
export function applyOrders({ players, faults, connections, world }: Sandbox, orders: ControlOrders) {
  const { send: message, reply: shortReply, refuse, wait: answerDelay, delay: messageDelayMs, cut: gateToCut } = orders;
  world.carryOutOrders(orders);
  if (message) {
    const { account, ...messageToSend } = message;
    const packet = createPacket(messageToSend);
    for (const player of players.values()) {
      if (!account || player.account.name === account) player.send(packet);
    }
  }
  if (shortReply) for (const player of players.values()) player.send(shortReply);
  if (refuse) faults.refuseRequests(requestIdsOf(refuse.ident), refuse);
  if (answerDelay) faults.delayAnswers(requestIdsOf(answerDelay.ident), answerDelay.ms);
  if (messageDelayMs !== undefined) faults.delayMs = messageDelayMs;
  // The gates are the three servers of the game: for the login, for the characters and for the world.
  if (gateToCut && GATE_NAMES.includes(gateToCut))
    for (const connection of connections[gateToCut]) connection.disconnect();
}

/** Answers a request to "/control", by which tests give their orders. It accepts only JSON. */
export async function handleControlRequest(sandbox: Sandbox, request: IncomingMessage, response: ServerResponse) {
  if (request.method !== 'POST' || request.headers['content-type'] !== 'application/json') {
    response.writeHead(415).end();
    return;
  }
  try {
    applyOrders(sandbox, JSON.parse(await readBody(request)));
    response.writeHead(204).end();
  } catch (error) {
    response.writeHead(400).end(String(error));
  }
}
