import type { IncomingMessage } from 'node:http';

/** Most bytes that a request may have, on any port. */
export const MAX_REQUEST_BYTES = 64 * 1024;

/** The body of a request as text. Throws when it is too long. */
export async function readBody(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  let byteCount = 0;
  for await (const chunk of request) {
    byteCount += chunk.length;
    if (byteCount > MAX_REQUEST_BYTES) throw new Error('too long');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks).toString();
}
