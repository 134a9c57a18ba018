import { SIXBIT_ZERO_CODE } from '../defs/provisional/alphabet';
import { decodeGbk, encodeGbk } from '../defs/wire/gbk';

/** Encodes bytes as printable text, six bits a character. */
export function encode6Bit(bytes: Uint8Array): string {
  let text = '';
  let buffer = 0;
  let bufferedBits = 0;
  for (const byte of bytes) {
    buffer = ((buffer << 8) | byte) & 0xffff;
    bufferedBits += 8;
    while (bufferedBits >= 6) {
      bufferedBits -= 6;
      text += String.fromCharCode(SIXBIT_ZERO_CODE + ((buffer >> bufferedBits) & 63));
    }
  }
  if (bufferedBits > 0) text += String.fromCharCode(SIXBIT_ZERO_CODE + ((buffer << (6 - bufferedBits)) & 63));
  return text;
}

/** Decodes 6-bit text into bytes; null when it contains a character outside the alphabet. */
export function decode6Bit(text: string): Uint8Array | null {
  const bytes = new Uint8Array(Math.floor((text.length * 6) / 8));
  let byteCount = 0;
  let buffer = 0;
  let bufferedBits = 0;
  for (let i = 0; i < text.length; i++) {
    const value = text.charCodeAt(i) - SIXBIT_ZERO_CODE;
    if (value < 0 || value > 63) return null;
    buffer = ((buffer << 6) | value) & 0xffff;
    bufferedBits += 6;
    if (bufferedBits >= 8) {
      bufferedBits -= 8;
      bytes[byteCount] = buffer >> bufferedBits;
      byteCount += 1;
    }
  }
  return bytes;
}

/** Encodes a text in GBK, and then in 6-bit code. */
export const EncodeString = (text: string): string => encode6Bit(encodeGbk(text));

/** Decodes a text that `EncodeString` has encoded. Null when it isn't in 6-bit code. */
export function DecodeString(text: string): string | null {
  const bytes = decode6Bit(text);
  return bytes && decodeGbk(bytes);
}
