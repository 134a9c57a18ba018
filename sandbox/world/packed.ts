import { deflateSync } from 'node:zlib';
import { encodeGbk } from '../../src/defs/wire/gbk';
import { encode6Bit } from '../../src/net/sixbit';

/** Compressed, and in the characters of a message body. */
export const packed = (content: Uint8Array | string): string =>
  encode6Bit(deflateSync(typeof content === 'string' ? encodeGbk(content) : content));
