import type { IncomingMessage } from 'node:http';

const HERE = new Set(['127.0.0.1', 'localhost', '[::1]']);
const isHere = (url: string) => URL.canParse(url) && HERE.has(new URL(url).hostname);

/**
 * Whether a program or a page of this machine asks. A foreign page tells its origin; one that has given its own name the
 * address of this machine still asks for that name.
 */
export const isFromHere = ({ headers: { host, origin } }: Pick<IncomingMessage, 'headers'>): boolean =>
  isHere(`http://${host}`) && (origin === undefined || isHere(origin));
