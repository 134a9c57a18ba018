import type { IncomingMessage } from 'node:http';

const LARGEST = 4 * 1024 * 1024;

/** The text that comes with a request; one that is too long throws. */
export async function bodyOf(request: IncomingMessage): Promise<string> {
  let body = '';
  for await (const part of request) {
    body += part;
    if (body.length > LARGEST) throw new Error('too long');
  }
  return body;
}
