import type { IncomingMessage } from 'node:http';

/** Bytes that one request may bring, on any port. */
export const LARGEST_REQUEST = 64 * 1024;

/** The text that comes with a request; one that is too long throws. */
export async function bodyOf(request: IncomingMessage): Promise<string> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of request) {
    size += part.length;
    if (size > LARGEST_REQUEST) throw new Error('too long');
    parts.push(part);
  }
  return Buffer.concat(parts).toString();
}
