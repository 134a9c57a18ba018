import { SIXBIT_FIRST } from '../defs/provisional/alphabet';
import { decodeGbk, encodeGbk } from '../defs/wire/gbk';

/** Bytes as printable text, six bits a character. */
export function encode6Bit(bytes: Uint8Array): string {
  let text = '';
  let bits = 0;
  let held = 0;
  for (const byte of bytes) {
    bits = ((bits << 8) | byte) & 0xffff;
    for (held += 8; held >= 6; ) {
      held -= 6;
      text += String.fromCharCode(SIXBIT_FIRST + ((bits >> held) & 63));
    }
  }
  if (held) text += String.fromCharCode(SIXBIT_FIRST + ((bits << (6 - held)) & 63));
  return text;
}

/** Decodes 6-bit text into bytes; null when it contains a character outside the alphabet. */
export function decode6Bit(text: string): Uint8Array | null {
  const bytes = new Uint8Array((text.length * 6) >> 3);
  let at = 0;
  let bits = 0;
  let held = 0;
  for (let i = 0; i < text.length; i++) {
    const value = text.charCodeAt(i) - SIXBIT_FIRST;
    if (value < 0 || value > 63) return null;
    bits = ((bits << 6) | value) & 0xffff;
    held += 6;
    if (held >= 8) {
      held -= 8;
      bytes[at++] = bits >> held;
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
