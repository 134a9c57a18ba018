import { ImageSource } from 'pixi.js';
import { Picture } from '../pictures/frame';
import { type PlistDict, readPlist } from '../pictures/plist';
import { uploadQueue } from '../pictures/upload-queue';
import { decodeSound, type Sound } from './audio';
import { download } from './download';

/** What a file on a server can be read as. */
export interface FileKinds {
  text: string;
  json: unknown;
  bytes: Uint8Array;
  picture: Picture;
  plist: PlistDict;
  sound: Sound;
}
export type FileKind = keyof FileKinds;

/** Calls `done` once, with `undefined` if the file couldn't be fetched or read. */
export type FileLoader = <K extends FileKind>(
  url: string,
  kind: K,
  done: (content: FileKinds[K] | undefined) => void,
) => void;

/** Contents of files that have been downloaded already, by URL. */
const cachedFiles = new Map<string, Uint8Array<ArrayBuffer>>();
export const isFileCached = (url: string) => cachedFiles.has(url);
/** From now on, the file at this URL is loaded from `content`, without a request. */
export function cacheFile(url: string, content: Uint8Array<ArrayBuffer>) {
  cachedFiles.set(url, content);
}

/** Text files are in UTF-8, or in GBK if the operator of the server has saved them that way. */
async function decodeText(response: Response) {
  const bytes = await response.arrayBuffer();
  const text = new TextDecoder().decode(bytes);
  // A damaged file in UTF-8 still shows most of its Chinese; GBK read as UTF-8 shows hardly any.
  const unreadableCount = text.split('\ufffd').length - 1;
  const chineseCount = text.match(/[\u0800-\ufffc]/g)?.length ?? 0;
  const isGbk = unreadableCount > chineseCount;
  return isGbk ? new TextDecoder('gbk').decode(bytes) : text;
}

const fileReaders: { readonly [K in FileKind]: (response: Response) => Promise<FileKinds[K]> } = {
  text: decodeText,
  json: async (response) => JSON.parse(await decodeText(response)),
  bytes: async (response) => new Uint8Array(await response.arrayBuffer()),
  async picture(response) {
    const bitmap = await createImageBitmap(await response.blob());
    const source = new ImageSource({ resource: bitmap });
    source.once('destroy', () => bitmap.close());
    await uploadQueue.add(source);
    return new Picture(source);
  },
  plist: async (response) => readPlist(await response.text()),
  sound: async (response) => decodeSound(await response.arrayBuffer()),
};

/** Tries again after a failed connection or an error of the server. */
async function fetchWithRetry(url: string): Promise<Response> {
  const tryDownload = () => download(url);
  let response = await tryDownload().catch(tryDownload);
  const isServerError = response.status >= 500;
  if (isServerError) response = await tryDownload();
  if (!response.ok) throw new Error(`${response.status} for ${url}`);
  return response;
}

/** Missing files are normal in this game. `done` therefore receives `undefined`, and no error is thrown. */
const loadFromServer: FileLoader = (url, kind, done) => {
  const cachedContent = cachedFiles.get(url);
  const response = cachedContent ? Promise.resolve(new Response(cachedContent)) : fetchWithRetry(url);
  response.then(fileReaders[kind]).then(done, () => {
    if (!cachedContent) return done(undefined);
    // The downloaded copy is damaged: fetch the file again.
    cachedFiles.delete(url);
    loadFromServer(url, kind, done);
  });
};

let activeLoader = loadFromServer;

/** Fetches a file; the browser's own cache may answer. */
export const loadFile: FileLoader = (url, kind, done) => activeLoader(url, kind, done);

/** Replaces the source of all files; without an argument, they come from the servers again. */
export function useFileLoader(replacement: FileLoader = loadFromServer) {
  activeLoader = replacement;
}
