import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { preloadLists } from '../../src/boot/preload-list.data';
import type { ArchiveList } from '../../src/defs/archive';

/** Path of the file that holds all pictures which the client fetches at its start. */
export const ARCHIVE = 'resources/start.archive';

export const startArchive = (root: string) => {
  const pictures = new Set(Object.values(preloadLists).flat());
  const paths = [...pictures].map((path) => `resources/${path}`);
  return pack(paths, (path) => readFileSync(join(root, path)));
};

export function pack(paths: readonly string[], read: (path: string) => Uint8Array): Buffer<ArrayBuffer> {
  const files = paths.map(read);
  const list: ArchiveList = paths.map((path, index) => [path, files[index]?.length ?? 0]);
  const head = Buffer.from(JSON.stringify(list));
  const length = Buffer.alloc(4);
  length.writeUInt32LE(head.length);
  return Buffer.concat([length, head, ...files]);
}
