import { CM, SM } from '../defs/ids';
import { decodeGbk } from '../defs/wire/gbk';
import type { Message, Packet } from './message';
import { decode6Bit } from './sixbit';

let enabled = false;

/** Logs every message to the console, for development. */
export function logMessages(on: boolean) {
  enabled = on;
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

const LONGEST = 200;

const names = (ids: Readonly<Record<string, number>>) =>
  new Map(Object.entries(ids).map(([name, ident]) => [ident, name]));
const sentNames = names(CM);
const receivedNames = names(SM);

/** A body as readable text, or only its length when it is binary. */
function readable(body: string): string {
  const bytes = decode6Bit(body.slice(0, LONGEST));
  const text = bytes ? decodeGbk(bytes) : body.slice(0, LONGEST);
  return /[\0-\x08\x0e-\x1f\ufffd]/.test(text) ? `${body.length} characters` : JSON.stringify(text);
}

/** For example "WALK 3011, record 17563978, tag 2". Exported for its test. */
export function describe({ ident, record, param, tag, series }: Packet | Message, body: string, sent: boolean): string {
  const name = (sent ? sentNames : receivedNames).get(ident) ?? 'unnamed';
  const fields = Object.entries({ record, param, tag, series }).filter(([, value]) => value);
  const secret = (sent ? SECRET_SENT : SECRET_RECEIVED).has(ident);
  const shown = secret ? `${body.length} secret characters` : readable(body);
  return [`${name} ${ident}`, ...fields.map((pair) => pair.join(' ')), ...(body ? [shown] : [])].join(', ');
}

export function logSent(packet: Packet) {
  if (enabled) console.debug('→', describe(packet, packet.body, true));
}
const unheard = new Set<number>();
/** Warns once that a message has no handler. */
export function logUnheard(ident: number) {
  if (!enabled || unheard.has(ident)) return;
  unheard.add(ident);
  console.warn(`nobody handles ${receivedNames.get(ident) ?? 'unnamed'} ${ident}`);
}
export function logReceived(message: Message) {
  if (enabled) console.debug('←', describe(message, message.raw, false));
}
