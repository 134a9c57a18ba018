import { sha1 } from '@noble/hashes/legacy.js';
import des from 'des.js';
import { CIPHER_KEY_BYTES } from '../defs/provisional/cipher';
import { encodeGbk } from '../defs/wire/gbk';
import { bytesToChars, charsToBytes } from './bytes';

const BLOCK_BYTES = 8;

function runDes(type: 'encrypt' | 'decrypt', data: Uint8Array, macKey: string): Uint8Array {
  const key = sha1(encodeGbk(macKey)).subarray(0, CIPHER_KEY_BYTES);
  const cipher = des.DES.create({ type, key, padding: false });
  return Uint8Array.from([...cipher.update(data), ...cipher.final()]);
}

/** Enciphers bytes for `decryStringK`. This hides a text from a casual look, but doesn't protect it. */
export function encryStringK(bytes: Uint8Array, macKey: string): string {
  const padding = BLOCK_BYTES - (bytes.length % BLOCK_BYTES);
  const padded = new Uint8Array(bytes.length + padding).fill(padding);
  padded.set(bytes);
  return btoa(bytesToChars(runDes('encrypt', padded, macKey)));
}

/** The bytes of an enciphered text; null when the text or the key is wrong. */
export function decryStringK(text: string, macKey: string): Uint8Array | null {
  let coded: Uint8Array;
  try {
    coded = charsToBytes(atob(text));
  } catch {
    return null;
  }
  if (coded.length === 0 || coded.length % BLOCK_BYTES) return null;
  const bytes = runDes('decrypt', coded, macKey);
  const padding = bytes.at(-1) ?? 0;
  const isPadded = padding >= 1 && padding <= BLOCK_BYTES && bytes.subarray(-padding).every((byte) => byte === padding);
  return isPadded ? bytes.subarray(0, -padding) : null;
}
