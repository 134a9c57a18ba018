import type { IncomingMessage } from 'node:http';

/** Most bytes that a request may have, on any port. */
export const LARGEST_REQUEST = 64 * 1024;

/** The body of a request as text. Throws when it is too long. */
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
