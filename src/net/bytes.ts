const CHUNK_BYTES = 0x8000;

/** One character for each byte, so that a text body in any encoding stays intact. */
export function bytesToChars(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += CHUNK_BYTES)
    text += String.fromCharCode(...bytes.subarray(i, i + CHUNK_BYTES));
  return text;
}

export function charsToBytes(text: string): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(text.length);
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
  return bytes;
}

/** What a socket delivers, whichever kind of frame it came in. */
export type SocketData = string | ArrayBuffer;

export const dataToChars = (data: SocketData): string =>
  typeof data === 'string' ? data : bytesToChars(new Uint8Array(data));

export const dataToBytes = (data: SocketData): Uint8Array =>
  typeof data === 'string' ? charsToBytes(data) : new Uint8Array(data);
