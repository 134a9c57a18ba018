import type { IncomingMessage } from 'node:http';

const HERE = new Set(['127.0.0.1', 'localhost', '[::1]']);
const isHere = (url: string) => URL.canParse(url) && HERE.has(new URL(url).hostname);

/**
 * Whether the request comes from a program or a page on this machine. `origin` gives away a foreign page, `host` one
 * whose domain name points to this machine (DNS rebinding).
 */
export const isFromHere = ({ headers: { host, origin } }: Pick<IncomingMessage, 'headers'>): boolean =>
  isHere(`http://${host}`) && (origin === undefined || isHere(origin));
