import { createReadStream, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, resolve, sep } from 'node:path';
import { handleControlRequest } from './control';
import { configurationFiles } from './files/index';
import { serverConfigResponse, serverListResponse } from './files/servers';
import { isLocalRequest } from './local-request';
import { readBody } from './request-body';
import type { Sandbox } from './sandbox';
import { answerWallet } from './trade/wallet-service';

const CONTENT_TYPES = new Map(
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
const CORS_HEADERS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, HEAD, POST, OPTIONS',
  'Access-Control-Allow-Headers': 'Content-Type, Authorization',
  'Access-Control-Max-Age': '86400',
};

/** The browser shows cached artwork at once, and checks in the background whether it has changed. */
const ARTWORK_CACHE_CONTROL = 'max-age=60, stale-while-revalidate=604800';

/** Path of the wallet's web service. */
const WALLET_PATH = '/wallet';
const walletHtml =
  '<!doctype html><meta charset="utf-8"><title>砂贝钱包</title><p>这里只是钱包的门面，没有人交易。</p>';

/** A file of the resource package; nothing outside its root. */
function findPackageFile(root: string, path: string): { file: string; size: number; etag: string } | undefined {
  const file = resolve(root, `.${path}`);
  if (!file.startsWith(resolve(root) + sep)) return undefined;
  try {
    const stats = statSync(file);
    return stats.isFile() ? { file, size: stats.size, etag: `"${stats.size}-${stats.mtimeMs}"` } : undefined;
  } catch {
    // The file doesn't exist, or its name isn't valid.
    return undefined;
  }
}

/** Server list, per-server configuration, start-up files and the resource package. */
export function createHttpHandler(sandbox: Sandbox) {
  const files = configurationFiles(sandbox.ports);

  const handleRequest = async (request: IncomingMessage, response: ServerResponse) => {
    if (!isLocalRequest(request)) return response.writeHead(403).end();
    const { pathname, searchParams } = new URL(`http://sandbox${request.url}`);
    if (pathname === '/control') return handleControlRequest(sandbox, request, response);
    if (request.method === 'OPTIONS') return response.writeHead(204, CORS_HEADERS).end();
    const contentHeaders = (type: string, length: number) => ({
      ...CORS_HEADERS,
      'Content-Type': type,
      'Content-Length': length,
      'Cache-Control': 'no-cache',
    });
    const sendBody = (type: string, body: string | Uint8Array) => {
      const bytes = Buffer.from(body as string);
      response.writeHead(200, contentHeaders(type, bytes.length)).end(request.method === 'HEAD' ? undefined : bytes);
    };
    const sendJson = (value: unknown) => sendBody('application/json; charset=utf-8', JSON.stringify(value));

    if (pathname.startsWith(WALLET_PATH) && request.method === 'POST') {
      const token = request.headers.authorization?.replace('Bearer ', '') ?? '';
      const reply = answerWallet(
        sandbox.shared.wallet,
        pathname.slice(WALLET_PATH.length),
        await readBody(request),
        token,
      );
      return response.writeHead(reply?.status ?? 404, CORS_HEADERS).end(JSON.stringify(reply?.body ?? {}));
    }
    if (pathname === `${WALLET_PATH}/home`) return sendBody('text/html; charset=utf-8', walletHtml);
    if (pathname === '/GameList') return sendJson(serverListResponse(sandbox));
    if (pathname === '/GameConfig') return sendJson(serverConfigResponse(sandbox, searchParams.get('gameId')));

    let path: string;
    try {
      path = decodeURIComponent(pathname);
    } catch {
      return response.writeHead(400, CORS_HEADERS).end();
    }
    const type = CONTENT_TYPES.get(extname(path)) ?? 'application/octet-stream';
    const configuration = files.get(path.slice(1));
    if (configuration !== undefined) return sendBody(type, configuration);
    const artwork = path.includes('\0') ? undefined : findPackageFile(sandbox.resources, path);
    if (!artwork) return response.writeHead(404, CORS_HEADERS).end();
    const cacheHeaders = { ...CORS_HEADERS, 'Cache-Control': ARTWORK_CACHE_CONTROL, ETag: artwork.etag };
    if (request.headers['if-none-match'] === artwork.etag) return response.writeHead(304, cacheHeaders).end();
    response.writeHead(200, { ...contentHeaders(type, artwork.size), ...cacheHeaders });
    if (request.method === 'HEAD') return response.end();
    return createReadStream(artwork.file)
      .on('error', () => response.destroy())
      .pipe(response);
  };

  /** An error in one request doesn't stop the web server. */
  return (request: IncomingMessage, response: ServerResponse) => {
    handleRequest(request, response).catch(() => {
      if (response.headersSent) response.destroy();
      else response.writeHead(400, CORS_HEADERS).end();
    });
  };
}
