import { deflate } from 'pako';
import { bodyOf, type SentBody } from '../src/defs/bodies';
import { SM } from '../src/defs/ids';
import type { Coder } from '../src/defs/wire/body';
import { encodeGbk } from '../src/defs/wire/gbk';
import { encryStringK } from '../src/net/cipher';
import { type Packet, packet } from '../src/net/message';
import { encode6Bit } from '../src/net/sixbit';

const bytes = (content: Uint8Array | string) => (typeof content === 'string' ? encodeGbk(content) : content);
const coder = (key: string): Coder => ({
  plain: (content) => encode6Bit(bytes(content)),
  packed: (content) => encode6Bit(deflate(bytes(content))),
  secret: (content) => encryStringK(deflate(content), key),
});

interface Fields<Body> {
  readonly record?: number;
  readonly param?: number;
  readonly tag?: number;
  readonly series?: number;
  readonly body?: Body;
  /** `macKey` of the player who receives the message, for an enciphered body. */
  readonly key?: string;
}

/** A message for the client. Counts and lengths that go with its body are filled in. */
export function tell<Name extends keyof typeof SM>(
  name: Name,
  { body, key = '', ...fields }: Fields<SentBody<Name>> = {},
): Packet {
  if (body === undefined) return packet(SM[name], fields);
  return packet(SM[name], { ...bodyOf(SM[name]).write(body as never, coder(key)), ...fields });
}
