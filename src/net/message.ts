import { bodyCodecOf } from '../defs/bodies';
import { Config } from '../defs/config';
import { sessionKey } from '../defs/provisional/cipher';
import type { Received } from '../defs/wire/body';
import { decodeGbk, encodeGbk } from '../defs/wire/gbk';
import { i32, record, seq, u16 } from '../defs/wire/record';
import { bytesToChars } from './bytes';
import { decryStringK } from './cipher';
import { WireError } from './errors';
import { inflate } from './inflate';
import { DecodeString, decode6Bit, EncodeString, encode6Bit } from './sixbit';

/** The header of every request and reply. */
const DefaultMessage = record(
  'DefaultMessage',
  12,
  seq({ ident: u16, record: i32, param: u16, tag: u16, series: u16 }),
);

/** Characters of the coded header. A server text that is shorter is an action reply. */
export const HEADER_CHARS = 16;

/** Limit in bytes for an inflated text. Texts are split into many small strings, which take far more memory. */
const MAX_TEXT_BYTES = 512 * 1024;

/** Recognises compressed data by its first byte, whose lower half is the number of the method. */
const isDeflated = (bytes: Uint8Array) => ((bytes[0] ?? 0) & 15) === 8;

export interface Packet {
  readonly ident: number;
  readonly record: number;
  readonly param: number;
  readonly tag: number;
  readonly series: number;
  /** The body as it is sent, one character for each byte. */
  readonly body: string;
}

interface PacketFields {
  record?: number;
  param?: number;
  tag?: number;
  series?: number;
  /** The body as text, to be sent in 6-bit code. */
  text?: string;
  /** The body as bytes, to be sent in 6-bit code. */
  bytes?: Uint8Array;
  /** The body without 6-bit code: it is coded already, or plain text that is sent in GBK. */
  raw?: string;
}

/** A message with an optional body. Missing fields are 0; a number that is too large for its field is truncated. */
export function packet(ident: number, options: PacketFields = {}): Packet {
  const { record = 0, param = 0, tag = 0, series = 0, text, bytes, raw } = options;
  let body = '';
  if (raw !== undefined) body = bytesToChars(encodeGbk(raw));
  else if (bytes) body = encode6Bit(bytes);
  else if (text !== undefined) body = EncodeString(text);
  return { ident, record, param, tag, series, body };
}

/** The coded header and the body, in the form that `sendLine` sends. */
export const encodePacket = (packet: Packet): string => encode6Bit(DefaultMessage.write(packet)) + packet.body;

/** A received message. A body that cannot be read throws: the dispatcher then drops the message. */
export class Message<Body = unknown> implements Received {
  private cachedBody: { body: Body } | undefined;

  /** `ident` is the kind of message. What the next four numbers mean depends on it. */
  constructor(
    readonly ident: number,
    readonly record: number,
    readonly param: number,
    readonly tag: number,
    readonly series: number,
    /** The body as it came, one character a byte. */
    readonly raw: string = '',
  ) {}

  /** The decoded body, in the form that `defs/bodies` describes. */
  get body(): Body {
    this.cachedBody ??= { body: bodyCodecOf(this.ident).read(this) as Body };
    return this.cachedBody.body;
  }

  /** The body, or a part of it, from 6-bit code to bytes. */
  decode(coded = this.raw): Uint8Array {
    const bytes = decode6Bit(coded);
    if (!bytes) throw new WireError('not in 6-bit code');
    return bytes;
  }

  /** The body, or a part of it, from 6-bit code to text. */
  decodeText(coded = this.raw): string {
    return decodeGbk(this.decode(coded));
  }

  /** The body as an integer, whether it is in 6-bit code or plain digits: that code contains no digits. */
  get numericBody(): number {
    return Number.parseInt(DecodeString(this.raw) ?? this.raw, 10) || 0;
  }

  /** The bytes of a compressed body. */
  decompress(coded = this.raw, maxBytes?: number): Uint8Array {
    const bytes = inflate(this.decode(coded), maxBytes);
    if (!bytes) throw new WireError('cannot be inflated');
    return bytes;
  }

  /** The text of a compressed body. */
  decompressText(coded = this.raw): string {
    return coded && decodeGbk(this.decompress(coded, MAX_TEXT_BYTES));
  }

  /** The bytes of an enciphered body, inflated where they were compressed. */
  decrypt(coded = this.raw): Uint8Array {
    const deciphered = decryStringK(coded, sessionKey(Config.MsgFromLogin));
    const bytes = deciphered && isDeflated(deciphered) ? inflate(deciphered) : deciphered;
    if (!bytes) throw new WireError('cannot be deciphered');
    return bytes;
  }
}

/** Reads a received text. Null when it is too short or its header is not in 6-bit code. */
export function readMessage(text: string): Message | null {
  if (text.length < HEADER_CHARS) return null;
  const header = decode6Bit(text.slice(0, HEADER_CHARS));
  if (!header) return null;
  const { ident, record, param, tag, series } = DefaultMessage.read(header);
  return new Message(ident, record, param, tag, series, text.slice(HEADER_CHARS));
}
