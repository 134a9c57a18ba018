import { CM, SM } from '../defs/ids';
import { decodeGbk } from '../defs/wire/gbk';
import type { Message, Packet } from './message';
import { decode6Bit } from './sixbit';

let isEnabled = false;

/** Logs every message to the console, for development. */
export function logMessages(isOn: boolean) {
  isEnabled = isOn;
}

/** Messages whose bodies hold passwords, tokens or certify codes: only the length of these is logged. */
const SECRET_SENT = new Set<number>([
  CM.IDPASSWORD,
  CM.ADDNEWUSER,
  CM.WECHATANDQQ,
  CM.CM_TEST,
  CM.QUERYCHR,
  CM.BUYCRISTAL,
  CM.SELLCRISTAL,
]);
const SECRET_RECEIVED = new Set<number>([SM.SELECTSERVER_OK, SM.WECHATANDQQ, SM.BUYCRISTAL, SM.SELLCRISTAL]);

const MAX_LOGGED_CHARS = 200;

const namesByIdent = (ids: Readonly<Record<string, number>>) =>
  new Map(Object.entries(ids).map(([name, ident]) => [ident, name]));
const sentNames = namesByIdent(CM);
const receivedNames = namesByIdent(SM);

/** A body as readable text, or only its length when it is binary. */
function describeBody(body: string): string {
  const bytes = decode6Bit(body.slice(0, MAX_LOGGED_CHARS));
  const text = bytes ? decodeGbk(bytes) : body.slice(0, MAX_LOGGED_CHARS);
  return /[\0-\x08\x0e-\x1f\ufffd]/.test(text) ? `${body.length} characters` : JSON.stringify(text);
}

/** For example "WALK 3011, record 17563978, tag 2". Exported for its test. */
export function describeMessage(message: Packet | Message, body: string, direction: 'sent' | 'received'): string {
  const { ident, record, param, tag, series } = message;
  const name = (direction === 'sent' ? sentNames : receivedNames).get(ident) ?? 'unnamed';
  const isSecret = (direction === 'sent' ? SECRET_SENT : SECRET_RECEIVED).has(ident);
  const parts = [`${name} ${ident}`];
  for (const [field, value] of Object.entries({ record, param, tag, series }))
    if (value) parts.push(`${field} ${value}`);
  if (body) parts.push(isSecret ? `${body.length} secret characters` : describeBody(body));
  return parts.join(', ');
}

export function logSent(packet: Packet) {
  if (isEnabled) console.debug('→', describeMessage(packet, packet.body, 'sent'));
}
/** Logs a request that was not sent, with the reason. */
export function logUnsent({ ident }: Packet, reason: string) {
  if (isEnabled) console.debug('✗', `${sentNames.get(ident) ?? 'unnamed'} ${ident} not sent: ${reason}`);
}

export function logReceived(message: Message) {
  if (isEnabled) console.debug('←', describeMessage(message, message.raw, 'received'));
}

const reportedIdents = new Set<number>();
/** Logs once for each kind of message that it has no handler. */
export function logUnhandled(ident: number) {
  if (!isEnabled || reportedIdents.has(ident)) return;
  reportedIdents.add(ident);
  console.debug('✗', `${receivedNames.get(ident) ?? 'unnamed'} ${ident} has no handler`);
}
