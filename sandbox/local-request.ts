import type { IncomingMessage } from 'node:http';

const LOCAL_HOSTS = new Set(['127.0.0.1', 'localhost', '[::1]']);
const isLocalUrl = (url: string) => URL.canParse(url) && LOCAL_HOSTS.has(new URL(url).hostname);

/**
 * Whether the request comes from a program or a page on this machine. `origin` gives away a foreign page, `host` one
 * whose domain name points to this machine (DNS rebinding).
 */
export const isLocalRequest = ({ headers: { host, origin } }: Pick<IncomingMessage, 'headers'>): boolean =>
  isLocalUrl(`http://${host}`) && (origin === undefined || isLocalUrl(origin));
