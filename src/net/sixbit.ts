import { SIXBIT_FIRST } from '../defs/provisional/alphabet';
import { decodeGbk, encodeGbk } from '../defs/wire/gbk';

/** Bytes as printable text, six bits a character. */
export function encode6Bit(bytes: Uint8Array): string {
  let text = '';
  let bits = 0;
  let bitsLeft = 0;
  for (const byte of bytes) {
    bits = ((bits << 8) | byte) & 0xffff;
    bitsLeft += 8;
    while (bitsLeft >= 6) {
      bitsLeft -= 6;
      text += String.fromCharCode(SIXBIT_FIRST + ((bits >> bitsLeft) & 63));
    }
  }
  if (bitsLeft > 0) text += String.fromCharCode(SIXBIT_FIRST + ((bits << (6 - bitsLeft)) & 63));
  return text;
}

/** Decodes 6-bit text into bytes; null when it contains a character outside the alphabet. */
export function decode6Bit(text: string): Uint8Array | null {
  const bytes = new Uint8Array(Math.floor((text.length * 6) / 8));
  let count = 0;
  let bits = 0;
  let bitsLeft = 0;
  for (let i = 0; i < text.length; i++) {
    const value = text.charCodeAt(i) - SIXBIT_FIRST;
    if (value < 0 || value > 63) return null;
    bits = ((bits << 6) | value) & 0xffff;
    bitsLeft += 6;
    if (bitsLeft >= 8) {
      bitsLeft -= 8;
      bytes[count] = bits >> bitsLeft;
      count += 1;
    }
  }
  return bytes;
}

export const EncodeString = (text: string): string => encode6Bit(encodeGbk(text));

/** Null when the text isn't in 6-bit code. */
export function DecodeString(text: string): string | null {
  const bytes = decode6Bit(text);
  return bytes && decodeGbk(bytes);
}
