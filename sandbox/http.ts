import { createReadStream, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, resolve, sep } from 'node:path';
import { control } from './control';
import { configurationFiles } from './files/index';
import { gameConfig, serverList } from './files/servers';
import { isFromHere } from './from-here';
import { bodyOf } from './request-body';
import type { Sandbox } from './sandbox';
import { answerWallet } from './trade/wallet-service';

const TYPES = new Map(
  Object.entries({
    '.json': 'application/json; charset=utf-8',
    '.html': 'text/html; charset=utf-8',
    '.txt': 'text/plain; charset=utf-8',
    '.plist': 'text/plain; charset=utf-8',
    '.png': 'image/png',
    '.jpg': 'image/jpeg',
    '.mp3': 'audio/mpeg',
    '.woff2': 'font/woff2',
  }),
);

/** Lets pages on other ports of this machine read the answers. Foreign pages are refused before anything is read. */
const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, HEAD, POST, OPTIONS',
  'Access-Control-Allow-Headers': 'Content-Type, Authorization',
  'Access-Control-Max-Age': '86400',
};

/** The browser shows cached artwork at once, and checks in the background whether it has changed. */
const CACHED = 'max-age=60, stale-while-revalidate=604800';

/** Path of the wallet's web service. */
const WALLET = '/wallet';
const walletPage =
  '<!doctype html><meta charset="utf-8"><title>砂贝钱包</title><p>这里只是钱包的门面，没有人交易。</p>';

/** A file of the resource package; nothing outside its root. */
function packageFile(root: string, path: string): { file: string; size: number; tag: string } | undefined {
  const file = resolve(root, `.${path}`);
  if (!file.startsWith(resolve(root) + sep)) return undefined;
  try {
    const found = statSync(file);
    return found.isFile() ? { file, size: found.size, tag: `"${found.size}-${found.mtimeMs}"` } : undefined;
  } catch {
    // The file doesn't exist, or its name isn't valid.
    return undefined;
  }
}

/** Server list, per-server configuration, start-up files and the resource package. */
export function answerHttp(sandbox: Sandbox) {
  const files = configurationFiles(sandbox.ports);

  const answer = async (request: IncomingMessage, response: ServerResponse) => {
    if (!isFromHere(request)) return response.writeHead(403).end();
    const { pathname, searchParams } = new URL(`http://sandbox${request.url}`);
    if (pathname === '/control') return control(sandbox, request, response);
    if (request.method === 'OPTIONS') return response.writeHead(204, CORS).end();
    const headers = (type: string, length: number) => ({
      ...CORS,
      'Content-Type': type,
      'Content-Length': length,
      'Cache-Control': 'no-cache',
    });
    const give = (type: string, body: string | Uint8Array) => {
      const bytes = Buffer.from(body as string);
      response.writeHead(200, headers(type, bytes.length)).end(request.method === 'HEAD' ? undefined : bytes);
    };
    const json = (value: unknown) => give('application/json; charset=utf-8', JSON.stringify(value));

    if (pathname.startsWith(WALLET) && request.method === 'POST') {
      const token = request.headers.authorization?.replace('Bearer ', '') ?? '';
      const reply = answerWallet(sandbox.shared.wallet, pathname.slice(WALLET.length), await bodyOf(request), token);
      return response.writeHead(reply?.status ?? 404, CORS).end(JSON.stringify(reply?.body ?? {}));
    }
    if (pathname === `${WALLET}/home`) return give('text/html; charset=utf-8', walletPage);
    if (pathname === '/GameList') return json(serverList(sandbox));
    if (pathname === '/GameConfig') return json(gameConfig(sandbox, searchParams.get('gameId')));

    let path: string;
    try {
      path = decodeURIComponent(pathname);
    } catch {
      return response.writeHead(400, CORS).end();
    }
    const type = TYPES.get(extname(path)) ?? 'application/octet-stream';
    const configuration = files.get(path.slice(1));
    if (configuration !== undefined) return give(type, configuration);
    const artwork = path.includes('\0') ? undefined : packageFile(sandbox.resources, path);
    if (!artwork) return response.writeHead(404, CORS).end();
    const cacheHeaders = { ...CORS, 'Cache-Control': CACHED, ETag: artwork.tag };
    if (request.headers['if-none-match'] === artwork.tag) return response.writeHead(304, cacheHeaders).end();
    response.writeHead(200, { ...headers(type, artwork.size), ...cacheHeaders });
    if (request.method === 'HEAD') return response.end();
    return createReadStream(artwork.file)
      .on('error', () => response.destroy())
      .pipe(response);
  };

  /** An error in one request doesn't stop the web server. */
  return (request: IncomingMessage, response: ServerResponse) => {
    answer(request, response).catch(() => {
      if (response.headersSent) response.destroy();
      else response.writeHead(400, CORS).end();
    });
  };
}
