import { bodyOf } from '../defs/bodies';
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

/** Texts are cut into many small pieces, which take far more room than the text itself. */
const LARGEST_TEXT = 512 * 1024;

/** Compressed blocks tell so in their first byte. */
const isDeflated = (bytes: Uint8Array) => ((bytes[0] ?? 0) & 15) === 8;

export interface Packet {
  readonly ident: number;
  readonly record: number;
  readonly param: number;
  readonly tag: number;
  readonly series: number;
  /** As it goes out, one character a byte. */
  readonly body: string;
}

interface PacketFields {
  record?: number;
  param?: number;
  tag?: number;
  series?: number;
  /** The body as text, in 6-bit code. */
  text?: string;
  /** The body as bytes, in 6-bit code. */
  bytes?: Uint8Array;
  /** The body as it stands: coded already, or plain text that goes out in GBK. */
  raw?: string;
}

/** A message with an optional body. Fields that are left out are 0; longer numbers are cut to their field. */
export function packet(ident: number, fields: PacketFields = {}): Packet {
  const { record = 0, param = 0, tag = 0, series = 0, text, bytes, raw } = fields;
  let body = '';
  if (raw !== undefined) body = bytesToChars(encodeGbk(raw));
  else if (bytes) body = encode6Bit(bytes);
  else if (text !== undefined) body = EncodeString(text);
  return { ident, record, param, tag, series, body };
}

/** Header and body as they stand between the marks of a frame. */
export const messageText = (packet: Packet): string => encode6Bit(DefaultMessage.write(packet)) + packet.body;

/** A received message. A body that cannot be read throws: the dispatcher then drops the message. */
export class Message<Body = unknown> implements Received {
  private read: { body: Body } | undefined;

  constructor(
    readonly ident: number,
    readonly record: number,
    readonly param: number,
    readonly tag: number,
    readonly series: number,
    /** The body as it came, one character a byte. */
    readonly raw: string = '',
  ) {}

  /** What a message of the server carries, as `defs/bodies` describes it. */
  get body(): Body {
    this.read ??= { body: bodyOf(this.ident).read(this) as Body };
    return this.read.body;
  }

  /** The body, or a part of it, from 6-bit code to bytes. */
  bytes(coded = this.raw): Uint8Array {
    const bytes = decode6Bit(coded);
    if (!bytes) throw new WireError('not in 6-bit code');
    return bytes;
  }

  /** `DecodeString`: the body, or a part of it, as text. */
  text(coded = this.raw): string {
    return decodeGbk(this.bytes(coded));
  }

  /** The body as a whole number, in 6-bit code or as it stands: digits are no characters of that code. */
  get number(): number {
    return Number.parseInt(DecodeString(this.raw) ?? this.raw, 10) || 0;
  }

  /** The bytes of a compressed body. */
  inflated(coded = this.raw, limit?: number): Uint8Array {
    const bytes = inflate(this.bytes(coded), limit);
    if (!bytes) throw new WireError('cannot be inflated');
    return bytes;
  }

  /** `zDecodeString`: the text of a compressed body. */
  inflatedText(coded = this.raw): string {
    return coded && decodeGbk(this.inflated(coded, LARGEST_TEXT));
  }

  deciphered(coded = this.raw): Uint8Array {
    const plain = decryStringK(coded, sessionKey(Config.MsgFromLogin));
    const bytes = plain && isDeflated(plain) ? inflate(plain) : plain;
    if (!bytes) throw new WireError('cannot be deciphered');
    return bytes;
  }
}

/** Null when the text is too short or its header is not in 6-bit code. */
export function readMessage(text: string): Message | null {
  const header = text.length >= HEADER_CHARS && decode6Bit(text.slice(0, HEADER_CHARS));
  if (!header) return null;
  const { ident, record, param, tag, series } = DefaultMessage.read(header);
  return new Message(ident, record, param, tag, series, text.slice(HEADER_CHARS));
}
