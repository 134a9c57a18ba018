import { deflate } from 'pako';
import { bodyCodecOf, type SentBody } from '../src/defs/bodies';
import { SM } from '../src/defs/ids';
import type { BodyEncoder } from '../src/defs/wire/body';
import { encodeGbk } from '../src/defs/wire/gbk';
import { encryStringK } from '../src/net/cipher';
import { type Packet, packet } from '../src/net/message';
import { encode6Bit } from '../src/net/sixbit';

const toBytes = (content: Uint8Array | string) => (typeof content === 'string' ? encodeGbk(content) : content);
/** The ways to write a message's body: plain, compressed, or enciphered with the receiver's key. */
const bodyCoder = (key: string): BodyEncoder => ({
  encode: (content) => encode6Bit(toBytes(content)),
  compress: (content) => encode6Bit(deflate(toBytes(content))),
  encrypt: (content) => encryStringK(deflate(content), key),
});

interface PacketOptions<Body> {
  readonly record?: number;
  readonly param?: number;
  readonly tag?: number;
  readonly series?: number;
  readonly body?: Body;
  /** `macKey` of the player who receives the message, for an enciphered body. */
  readonly key?: string;
}

/** A message for the client. Counts and lengths that go with its body are filled in. */
export function serverPacket<Name extends keyof typeof SM>(
  name: Name,
  { body, key = '', ...fields }: PacketOptions<SentBody<Name>> = {},
): Packet {
  if (body === undefined) return packet(SM[name], fields);
  return packet(SM[name], { ...bodyCodecOf(SM[name]).write(body as never, bodyCoder(key)), ...fields });
}
