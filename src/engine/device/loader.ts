import { ImageSource } from 'pixi.js';
import { Picture } from '../pictures/frame';
import { type PlistDict, readPlist } from '../pictures/plist';
import { uploads } from '../pictures/uploads';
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
export type Fetch = <K extends FileKind>(
  url: string,
  kind: K,
  done: (content: FileKinds[K] | undefined) => void,
) => void;

/** Contents of files that have been downloaded already, by address. */
const atHand = new Map<string, Uint8Array<ArrayBuffer>>();
export const isAtHand = (url: string) => atHand.has(url);
/** From now on the address gives this content, without a request. */
export function keepAtHand(url: string, content: Uint8Array<ArrayBuffer>) {
  atHand.set(url, content);
}

/** Text files are in UTF-8, or in GBK if the operator of the server has saved them that way. */
async function textOf(answer: Response) {
  const bytes = await answer.arrayBuffer();
  const text = new TextDecoder().decode(bytes);
  // A damaged file in UTF-8 still shows most of its Chinese; GBK read as UTF-8 shows hardly any.
  const unreadable = text.split('\ufffd').length - 1;
  const chinese = text.match(/[\u0800-\ufffc]/g)?.length ?? 0;
  const isGbk = unreadable > chinese;
  return isGbk ? new TextDecoder('gbk').decode(bytes) : text;
}

const readers: { readonly [K in FileKind]: (answer: Response) => Promise<FileKinds[K]> } = {
  text: textOf,
  json: async (answer) => JSON.parse(await textOf(answer)),
  bytes: async (answer) => new Uint8Array(await answer.arrayBuffer()),
  async picture(answer) {
    const bitmap = await createImageBitmap(await answer.blob());
    const source = new ImageSource({ resource: bitmap });
    source.once('destroy', () => bitmap.close());
    await uploads.add(source);
    return new Picture(source);
  },
  plist: async (answer) => readPlist(await answer.text()),
  sound: async (answer) => decodeSound(await answer.arrayBuffer()),
};

async function request(url: string): Promise<Response> {
  const ask = () => download(url);
  let answer = await ask().catch(ask);
  if (answer.status >= 500) answer = await ask();
  if (!answer.ok) throw new Error(`${answer.status} for ${url}`);
  return answer;
}

/** Missing files are normal in this game. `done` therefore receives `undefined`, and no error is thrown. */
const fromServer: Fetch = (url, kind, done) => {
  const kept = atHand.get(url);
  const answer = kept ? Promise.resolve(new Response(kept)) : request(url);
  answer.then(readers[kind]).then(done, () => {
    if (!kept) return done(undefined);
    // The downloaded copy is damaged: fetch the file again.
    atHand.delete(url);
    fromServer(url, kind, done);
  });
};

let current = fromServer;

/** Fetches a file; the browser's own cache may answer. */
export const loadFile: Fetch = (url, kind, done) => current(url, kind, done);

/** Replaces the source of all files; without an argument, they come from the servers again. */
export function useFiles(other: Fetch = fromServer) {
  current = other;
}
