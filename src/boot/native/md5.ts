import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';

/** The digest as lower-case hexadecimal text. */
export const md5Text = (bytes: Uint8Array) => bytesToHex(md5(bytes));
