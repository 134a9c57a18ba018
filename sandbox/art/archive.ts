import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { preloadLists } from '../../src/boot/preload-list.data';
import type { ArchiveList } from '../../src/defs/archive';

/** Path of the file that holds the pictures which the client needs at its start. */
export const START_ARCHIVE_PATH = 'resources/start.archive';

/** Packs the pictures that the client needs at its start. `packageFolder` holds the resource package. */
export const createStartArchive = (packageFolder: string) => {
  // Frames and buttons of all windows. If they came later, the first windows would show their texts without a frame.
  const kitPictures = readdirSync(join(packageFolder, 'resources/kit')).map((name) => `kit/${name}`);
  const pictures = new Set([...Object.values(preloadLists).flat(), ...kitPictures]);
  const paths = [...pictures].map((path) => `resources/${path}`);
  return packArchive(paths, (path) => readFileSync(join(packageFolder, path)));
};

/** Packs files into one: the length of the list (4 bytes), the list of paths and lengths as JSON, then the contents. */
export function packArchive(paths: readonly string[], readFile: (path: string) => Uint8Array): Buffer<ArrayBuffer> {
  const files = paths.map(readFile);
  const list: ArchiveList = paths.map((path, index) => [path, files[index]?.length ?? 0]);
  const listBytes = Buffer.from(JSON.stringify(list));
  const listLength = Buffer.alloc(4);
  listLength.writeUInt32LE(listBytes.length);
  return Buffer.concat([listLength, listBytes, ...files]);
}
