import type { IncomingMessage, ServerResponse } from 'node:http';
import { deflateSync } from 'node:zlib';
import { CM, SM } from '../src/defs/ids';
import { encodeGbk } from '../src/defs/wire/gbk';
import { type Packet, packet } from '../src/net/message';
import type { RefusalOrder } from './faults';
import { bodyOf } from './request-body';
import { GATES, type GateName, type Sandbox } from './sandbox';
import type { WorldOrders } from './world/orders';

/** A message id by name or number. */
type Id = string | number;

interface MessageOrder {
  ident: Id;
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
interface Orders extends WorldOrders {
  /** Sends a message to a player; without an account, to everyone in the world. */
  send?: MessageOrder & { account?: string };
  /** Sends a short reply such as "+GOOD!" to all players. */
  reply?: string;
  /** Refuses requests by name: the next one, the next `times` or every n-th. Without `ident`, requests of all kinds. */
  refuse?: { ident?: Id | Id[] } & RefusalOrder;
  /** Delays the answers to these requests, or to all, by `ms` milliseconds; 0 ends it. */
  wait?: { ident?: Id | Id[]; ms: number };
  /** Delays every message to the clients by so many milliseconds; 0 ends it. */
  delay?: number;
  /** Cuts all connections of a gate. */
  cut?: GateName;
}

function idOf(ident: Id, ids: Readonly<Record<string, number>>): number {
  const isName = typeof ident !== 'number' && Object.hasOwn(ids, ident);
  const id = isName ? ids[ident] : Number(ident);
  if (!id) throw new Error(`no message is called ${ident}`);
  return id;
}

const requestsOf = (ident: Id | Id[] = []) => [ident].flat().map((one) => idOf(one, CM));

function packetFor({ ident, text, zipped, base64, raw, ...fields }: MessageOrder): Packet {
  const id = idOf(ident, SM);
  if (zipped !== undefined) return packet(id, { ...fields, bytes: deflateSync(encodeGbk(zipped)) });
  if (base64 !== undefined) return packet(id, { ...fields, bytes: Buffer.from(base64, 'base64') });
  return packet(id, { ...fields, ...(text !== undefined && { text }), ...(raw !== undefined && { raw }) });
}

export function obey({ players, faults, connections, world }: Sandbox, orders: Orders) {
  const { send, reply, refuse, wait, delay, cut } = orders;
  world.order(orders);
  if (send) {
    const { account, ...order } = send;
    const message = packetFor(order);
    for (const player of players.values()) {
      if (!account || player.account.name === account) player.send(message);
    }
  }
  if (reply) for (const player of players.values()) player.send(reply);
  if (refuse) faults.refuse(requestsOf(refuse.ident), refuse);
  if (wait) faults.wait(requestsOf(wait.ident), wait.ms);
  if (delay !== undefined) faults.delay = delay;
  if (cut && GATES.includes(cut)) for (const connection of connections[cut]) connection.cut();
}

/** The control route. It accepts only JSON. */
export async function control(sandbox: Sandbox, request: IncomingMessage, response: ServerResponse) {
  if (request.method !== 'POST' || request.headers['content-type'] !== 'application/json') {
    response.writeHead(415).end();
    return;
  }
  try {
    obey(sandbox, JSON.parse(await bodyOf(request)));
    response.writeHead(204).end();
  } catch (error) {
    response.writeHead(400).end(String(error));
  }
}
