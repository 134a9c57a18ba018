import type { ArchiveList } from '../../defs/archive';
import { Config } from '../../defs/config';
import { cacheFile } from '../../engine/device/loader';
import { clock } from '../../engine/time/clock';
import { toUrl } from '../../res/loading/resource-path';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { SERVER_CONFIG_PATH } from '../config-files/config-files';
import { applyServerConfigText } from '../config-files/server-config-text';
import { platform } from '../native/platform';

/** A connection that brings no data for this time is given up. */
const MAX_SILENCE_MS = 8000;

/** Archives that are loading or loaded, by address, so that a restarted launch scene does not fetch them again. */
const archiveLoads = new Map<string, Promise<void>>();
/** Reports the progress to the launch scene that waits now. */
let reportProgress: (ratio: number) => void = () => {};

/**
 * Fetches the archive that the server's configuration may name: one request in place of hundreds. Files that it lacks,
 * or that do not arrive, are fetched one by one later.
 */
export async function fetchArchive(onProgress: (ratio: number) => void, done: () => void) {
  const urlPath = toUrl(Config.g_serverconfigtxt['archive'] ?? '');
  // A native build needs no archive, because it stores each single file.
  if (urlPath && !platform.native) {
    reportProgress = onProgress;
    const url = resourcesMgr.httpUrl + urlPath;
    const loading = archiveLoads.get(url) ?? loadArchive(url);
    archiveLoads.set(url, loading);
    await loading;
  }
  done();
}

const noop = () => {};

/** Starts to fetch the archive of game files while the connection is idle. The start-up waits for it later. */
export function fetchArchiveAhead() {
  resourcesMgr.handleLoad(SERVER_CONFIG_PATH, (text) => {
    if (!text) return;
    applyServerConfigText(text);
    fetchArchive(noop, noop);
  });
}

/** Loads an archive of game files. After a failure it can be loaded again. */
async function loadArchive(url: string) {
  const controller = new AbortController();
  const withTimeout = async <T>(operation: Promise<T>) => {
    const cancelTimeout = clock.after(MAX_SILENCE_MS, () => controller.abort());
    return operation.finally(cancelTimeout);
  };
  try {
    const response = await withTimeout(fetch(url, { signal: controller.signal }));
    if (!response.ok || !response.body) throw new Error(`${response.status} for ${url}`);
    const reader = response.body.getReader();
    const readNext = async () => (await withTimeout(reader.read())).value;
    await unpack(readNext);
    // The browser keeps for the next visit only what was read to its end.
    readNext().catch(() => {});
  } catch (error) {
    console.warn('the archive is not whole', error);
    archiveLoads.delete(url);
  }
}

/** Reads the list of files, which comes after its length, then the files. Each is usable as soon as it has arrived. */
async function unpack(readNext: () => Promise<Uint8Array<ArrayBuffer> | undefined>) {
  /** Length of the archive, as soon as it is known. */
  let totalBytes = 0;
  let takenBytes = 0;
  let unreadBytes = new Uint8Array();
  const takeBytes = async (length: number) => {
    while (unreadBytes.length < length) {
      const chunk = await readNext();
      if (!chunk) throw new Error('cut short');
      const joined = new Uint8Array(unreadBytes.length + chunk.length);
      joined.set(unreadBytes);
      joined.set(chunk, unreadBytes.length);
      unreadBytes = joined;
      if (totalBytes) reportProgress(Math.min(1, (takenBytes + unreadBytes.length) / totalBytes));
    }
    const content = unreadBytes.slice(0, length);
    unreadBytes = unreadBytes.subarray(length);
    takenBytes += length;
    return content;
  };

  const listLength = new DataView((await takeBytes(4)).buffer).getUint32(0, true);
  const files = JSON.parse(new TextDecoder().decode(await takeBytes(listLength))) as ArchiveList;
  totalBytes = files.reduce((sum, [, length]) => sum + length, takenBytes);
  for (const [path, length] of files) {
    const content = await takeBytes(length);
    const urlPath = toUrl(path);
    // Null for a path that leads out of the folder of the resources.
    if (urlPath !== null) cacheFile(resourcesMgr.httpUrl + urlPath, content);
  }
}
